// All that a screen is written with, apart from its models and the server's actions.
#pragma once

#include "SPArmature.h"
#include "action/Actions.h"
#include "components/DButton.h"
#include "components/DLayer.h"
#include "components/DMessageBox.h"
#include "components/DPopup.h"
#include "components/DProgressBar.h"
#include "components/DTableView.h"
#include "components/Hosted.h"
#include "components/NodeHelpers.h"
#include "components/Timing.h"
#include "components/gui/UIAnimate.h"
#include "components/label/RichLabelTTF.h"
#include "core/Format.h"
#include "core/Text.h"
#include "core/Values.h"
#include "graphics/BitmapLabel.h"
#include "graphics/Label.h"
#include "graphics/NineSliceSprite.h"
#include "graphics/Sprite.h"
#include "layout/LayoutOwner.h"
#include "managers/ResourceManager.h"
#include "managers/Shortcuts.h"
#include "scenes/game/common/Layouts.h"
#include "ui/ControlButton.h"
#include "ui/Menu.h"
#include "utils/DesignSize.h"
#include "utils/TimeUtil.h"
#include "utils/TimerUtil.h"

// The words in which a screen's header lists its layout.
using eng::BitmapLabel, eng::Label, eng::NineSliceSprite, eng::Node, eng::Sprite;
using eng::Callbacks, eng::LayoutOwner, eng::Member, eng::Members;
using eng::ControlButton, eng::ImageMenuItem, eng::Menu, eng::MenuItem, eng::TableCell, eng::TableView;
using eng::Object, eng::Point, eng::Ref, eng::Size, eng::WeakRef;
