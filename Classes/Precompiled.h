// What nearly every source of the game needs, compiled once. A change to any of these compiles the whole game
// again, so models and screens stay out. Sources still include what they use.
#pragma once

#include <json/value.h>

#include <algorithm>
#include <array>
#include <cmath>
#include <functional>
#include <map>
#include <optional>
#include <set>
#include <string>
#include <vector>

#include "SPArmature.h"
#include "action/Actions.h"
#include "components/DButton.h"
#include "components/DLayer.h"
#include "components/DPopup.h"
#include "components/DTableView.h"
#include "core/Array.h"
#include "core/Dictionary.h"
#include "core/Format.h"
#include "core/Log.h"
#include "core/Text.h"
#include "core/Values.h"
#include "graphics/BitmapLabel.h"
#include "graphics/Label.h"
#include "graphics/NineSliceSprite.h"
#include "graphics/Sprite.h"
#include "layout/LayoutOwner.h"
#include "layout/Loaders.h"
#include "scene/Director.h"
#include "scenes/game/common/Screen.h"
#include "script/Binding.h"
#include "ui/ControlButton.h"
#include "ui/Menu.h"
#include "utils/CSVDecoder.h"
#include "utils/Json.h"
#include "utils/Lang.h"
#include "utils/Notification.h"
