#pragma once

#include "components/DRoot.h"

/// The root layer of a scene. The device's back key ends the application.
class BaseScenes : public DRoot {
public:
    bool init() override;
    void keyBackClicked() override;
};
