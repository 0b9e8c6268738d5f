#pragma once

#include "model/Model.h"

/// What the player can share with friends outside the game.
class ShareModel : public Model {};
