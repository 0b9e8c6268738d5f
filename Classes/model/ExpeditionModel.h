#pragma once

#include "model/Model.h"

/// The expedition.
class ExpeditionModel : public Model {};
