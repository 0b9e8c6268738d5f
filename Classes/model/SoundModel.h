#pragma once

#include "model/Model.h"

/// Which sound belongs to what.
class SoundModel : public Model {};
