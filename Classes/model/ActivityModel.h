#pragma once

#include "model/Model.h"

/// The activities that scripts show.
class ActivityModel : public Model {};
