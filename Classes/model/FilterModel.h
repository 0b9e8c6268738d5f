#pragma once

#include "model/Model.h"

/// The words that nobody may write.
class FilterModel : public Model {};
