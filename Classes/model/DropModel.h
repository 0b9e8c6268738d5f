#pragma once

#include "model/Model.h"

/// Turns what the server gives into rewards that every feature shows the same way.
class DropModel : public Model {};
