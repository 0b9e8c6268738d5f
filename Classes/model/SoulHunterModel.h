#pragma once

#include "model/Model.h"

/// The hunt for souls.
class SoulHunterModel : public Model {};
