#pragma once

#include "model/Model.h"

/// The dresses of warriors.
class AvatarModel : public Model {};
