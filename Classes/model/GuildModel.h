#pragma once

#include "model/Model.h"

/// The player's guild and the guilds to join.
class GuildModel : public Model {};
