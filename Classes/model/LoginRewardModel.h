#pragma once

#include "model/Model.h"

/// The rewards for logging in day after day.
class LoginRewardModel : public Model {};
