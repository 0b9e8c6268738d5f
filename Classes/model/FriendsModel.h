#pragma once

#include "model/Model.h"

/// The friends' dungeon.
class FriendsModel : public Model {};
