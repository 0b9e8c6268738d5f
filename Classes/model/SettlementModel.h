#pragma once

#include "model/Model.h"

/// What the latest battle has brought.
class SettlementModel : public Model {};
