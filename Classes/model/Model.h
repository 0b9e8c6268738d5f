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
    /// Called before everything is fetched anew; the model stays usable. There are two kinds:
    /// - One that asks the server when its data is needed goes on showing what it has until the answer. It
    ///   only has to ask again, which this does.
    /// - One that is told its data at the login drops it as well: what is gone by then will not be told.
    virtual void reset() { isSynced = false; }

    /// The server's data has arrived.
    bool isSynced = false;

private:
    bool m_inited = false;
    bool m_loading = false;
};
