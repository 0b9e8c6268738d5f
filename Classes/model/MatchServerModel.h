#pragma once

#include "model/Model.h"

/// The cup across servers.
class MatchServerModel : public Model {};
