#pragma once

#include "model/Model.h"

/// The destiny slots of the player's warriors.
class DestinyModel : public Model {};
