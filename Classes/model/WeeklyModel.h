#pragma once

#include "model/Model.h"

/// The activities of the week.
class WeeklyModel : public Model {};
