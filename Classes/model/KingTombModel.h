#pragma once

#include "model/Model.h"

/// The places of the king tomb and who holds them.
class KingTombModel : public Model {};
