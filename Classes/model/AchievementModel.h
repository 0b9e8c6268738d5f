#pragma once

#include "model/Model.h"

/// The achievements.
class AchievementModel : public Model {};
