#pragma once

#include "app/Application.h"

/// Starts the game, puts it to sleep and wakes it.
class AppDelegate : public eng::Application {
public:
    /// Only what the first frame needs; the rest follows on that frame.
    bool onLaunch() override;
    void onBackground() override;
    void onForeground() override;

private:
    void initAPP(float);
};
