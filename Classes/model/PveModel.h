#pragma once

#include "model/Model.h"

/// The campaign: chapters, maps and how far the player has come.
class PveModel : public Model {};
