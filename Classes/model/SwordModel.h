#pragma once

#include "model/Model.h"

/// The super weapon.
class SwordModel : public Model {};
