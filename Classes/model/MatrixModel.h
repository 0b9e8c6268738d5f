#pragma once

#include "model/Model.h"

/// The battle arrays.
class MatrixModel : public Model {};
