#include "network/actions/ActivityActions.h"

#include "managers/GameManager.h"
