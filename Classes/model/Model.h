#pragma once

#include "utils/Notification.h"

/// Base of every model: the state of one feature, which screens observe.
class Model : public eng::Object, public Notification {
public:
    virtual bool getInited() const { return m_inited; }
    /// Subclasses load their tables first and call this last.
    bool init() override;
    /// Runs `init` unless it has run or is running: a model that is loading may be asked for by its records.
    void prepare();
    /// Drops what the server has sent; the model stays usable.
    virtual void reset() { isSynced = false; }

    /// The server's data has arrived.
    bool isSynced = false;

private:
    bool m_inited = false;
    bool m_loading = false;
};
