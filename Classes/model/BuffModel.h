#pragma once

#include "model/Model.h"

/// The table of buffs.
class BuffModel : public Model {};
