#pragma once

#include "model/Model.h"

/// The contest of the factions.
class ForceModel : public Model {};
