#pragma once

#include "model/Model.h"

/// The tower: floors, points and ranks.
class TowerModel : public Model {};
