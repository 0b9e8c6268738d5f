#pragma once

#include "model/Model.h"

/// The gems in equipment and the gem master.
class GemStoreModel : public Model {};
