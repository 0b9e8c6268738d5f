#pragma once

#include "model/Model.h"

/// The marks that call the player to a feature.
class NoticeModel : public Model {};
