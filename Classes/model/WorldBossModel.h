#pragma once

#include "model/Model.h"

/// The world boss.
class WorldBossModel : public Model {};
