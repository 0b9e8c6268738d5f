#pragma once

#include "model/Model.h"

/// The mailbox.
class MailModel : public Model {};
