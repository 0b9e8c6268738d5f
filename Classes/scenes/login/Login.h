#pragma once

#include "scenes/BaseScenes.h"

/// The scene in which the player picks an account and a server.
class Login : public BaseScenes {
public:
    void onEnter() override;
};
