#pragma once

#include "model/Model.h"

/// The guild's fights with bosses and rival guilds.
class GuildBossModel : public Model {};
