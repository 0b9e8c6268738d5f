#pragma once

#include "model/Model.h"

/// The player's friends, their gifts and requests.
class FriendModel : public Model {};
