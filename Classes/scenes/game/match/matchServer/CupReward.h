#pragma once

#include "model/drop/Drop.h"
#include "model/matchserver/CrossInfo.h"

/// A piece of a round's rewards in the cup of all servers; null for none. Coins grow with the player's level.
drop::Drop* createCupReward(const marchServer::MatchServerConfig* piece);
