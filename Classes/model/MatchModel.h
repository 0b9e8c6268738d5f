#pragma once

#include "model/Model.h"

/// The cup of this server.
class MatchModel : public Model {};
