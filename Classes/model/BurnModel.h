#pragma once

#include "model/Model.h"

/// What refining, rebirth and inheritance cost and give back.
class BurnModel : public Model {};
