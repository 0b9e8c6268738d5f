#pragma once

#include "model/Model.h"

/// The wishes for warriors.
class WishModel : public Model {};
