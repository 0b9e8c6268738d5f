#pragma once

#include "model/Model.h"

/// The tournament of the guilds.
class GuildWarModel : public Model {};
