#pragma once

#include "model/Model.h"

/// The player's line-up.
class FormationModel : public Model {};
