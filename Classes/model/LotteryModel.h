#pragma once

#include "model/Model.h"

/// The card draws.
class LotteryModel : public Model {};
