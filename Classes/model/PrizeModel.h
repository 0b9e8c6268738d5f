#pragma once

#include "model/Model.h"

/// The prizes for login days and for levels.
class PrizeModel : public Model {};
