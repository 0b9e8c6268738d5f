#pragma once

#include "model/Model.h"

/// The alchemy pills.
class AlchemyModel : public Model {};
