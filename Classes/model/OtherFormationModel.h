#pragma once

#include "model/Model.h"

/// The line-ups of other players.
class OtherFormationModel : public Model {};
