#pragma once

#include "model/Model.h"

/// The sign-in calendar.
class SigninModel : public Model {};
