#pragma once

#include "model/Model.h"

/// The tasks of the day.
class ActivenessModel : public Model {};
