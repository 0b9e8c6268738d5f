#pragma once

#include "app/Application.h"

/// Starts the game.
class AppDelegate : public eng::Application {
public:
    bool onLaunch() override;
    void onBackground() override;
    void onForeground() override;
};
