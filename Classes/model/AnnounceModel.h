#pragma once

#include "model/Model.h"

/// The announcements and the bulletin.
class AnnounceModel : public Model {};
