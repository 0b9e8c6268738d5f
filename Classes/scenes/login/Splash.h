#pragma once

#include "scenes/BaseScenes.h"

/// The first scene.
class Splash : public BaseScenes {};
