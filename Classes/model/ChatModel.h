#pragma once

#include "model/Model.h"

/// The chat channels.
class ChatModel : public Model {};
