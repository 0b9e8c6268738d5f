#pragma once

#include "model/Model.h"

/// The engineers' formation.
class RiravuEngineerFModel : public Model {};
