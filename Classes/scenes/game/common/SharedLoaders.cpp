/*
 * Puts together the loader library with which the game's layouts are read. It takes the toolkit's
 * standard loaders and adds the widgets that several screens share, such as item boxes and warrior
 * heads, then returns that same library.
 */
#include "scenes/game/common/SharedLoaders.h"

#include "components/DCCBReader.h"
#include "scenes/game/common/gui/AlchemyBox.h"
#include "scenes/game/common/gui/AwardItemSmall.h"
#include "scenes/game/common/gui/DShareButton.h"
#include "scenes/game/common/gui/EquipBox.h"
#include "scenes/game/common/gui/ItemBox.h"
#include "scenes/game/common/gui/SkillBox.h"
#include "scenes/game/common/gui/StoryTalk.h"
#include "scenes/game/common/gui/WarriorHeadMid.h"
#include "scenes/game/common/gui/WarriorHeads.h"

using namespace eng;

LoaderLibrary* sharedLoaders() {
    LoaderLibrary* library = standardLoaders();
    // The string is the class name by which a layout asks for the widget, so it has to match the
    // layout files letter for letter. A new shared widget needs its header above and a line here,
    // or layouts that name it will not find its loader.
    library->registerLoader("WarriorTypeMark", WarriorTypeMarkLoader::loader());
    library->registerLoader("SkillBox", SkillBoxLoader::loader());
    library->registerLoader("AwardItemSmall", AwardItemSmallLoader::loader());
    library->registerLoader("WarriorHeadMid", WarriorHeadMidLoader::loader());
    library->registerLoader("WarriorHeadSmall", WarriorHeadSmallLoader::loader());
    library->registerLoader("ItemBox", ItemBoxLoader::loader());
    library->registerLoader("EquipBox", EquipBoxLoader::loader());
    library->registerLoader("AlchemyBox", AlchemyBoxLoader::loader());
    library->registerLoader("StoryTalk", StoryTalkLoader::loader());
    library->registerLoader("DShareButton", DShareButtonLoader::loader());
    library->registerLoader("WarriorGradeBg", WarriorGradeBgLoader::loader());
    library->registerLoader("WarriorHeadUpLevel", WarriorHeadUpLevelLoader::loader());
    library->registerLoader("WarriorHeadGradeBg", WarriorHeadGradeBgLoader::loader());
    return library;
}
