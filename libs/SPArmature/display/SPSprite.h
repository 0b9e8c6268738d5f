#pragma once

#include "graphics/Sprite.h"

/// The picture that a bone displays.
class SPSprite : public eng::SpriteKind<SPSprite> {};
