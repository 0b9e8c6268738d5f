#pragma once

#include "model/Model.h"

/// The arena.
class PvpModel : public Model {};
