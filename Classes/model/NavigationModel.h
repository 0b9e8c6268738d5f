#pragma once

#include "model/Model.h"

/// The features, and which of them the player has unlocked.
class NavigationModel : public Model {};
