#pragma once

#include "model/Model.h"

/// The leaderboards.
class RankModel : public Model {};
