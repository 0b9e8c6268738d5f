#include "scenes/game/common/SharedLoaders.h"

#include "components/DCCBReader.h"
#include "scenes/game/common/gui/AlchemyBox.h"
#include "scenes/game/common/gui/AwardItemSmall.h"
#include "scenes/game/common/gui/DShareButton.h"
#include "scenes/game/common/gui/EquipBox.h"
#include "scenes/game/common/gui/ItemBox.h"
#include "scenes/game/common/gui/SkillBox.h"
#include "scenes/game/common/gui/StoryTalk.h"
#include "scenes/game/common/gui/WarriorHeads.h"

using namespace eng;

LoaderLibrary* sharedLoaders() {
    LoaderLibrary* library = standardLoaders();
    library->registerLoader("WarriorTypeMark", LoaderOf<WarriorTypeMark>::loader());
    library->registerLoader("SkillBox", LoaderOf<SkillBox>::loader());
    library->registerLoader("AwardItemSmall", LoaderOf<AwardItemSmall>::loader());
    library->registerLoader("WarriorHeadMid", LoaderOf<WarriorHeadMid>::loader());
    library->registerLoader("WarriorHeadSmall", LoaderOf<WarriorHeadSmall>::loader());
    library->registerLoader("ItemBox", LoaderOf<ItemBox>::loader());
    library->registerLoader("EquipBox", LoaderOf<EquipBox>::loader());
    library->registerLoader("AlchemyBox", LoaderOf<AlchemyBox>::loader());
    library->registerLoader("StoryTalk", LoaderOf<StoryTalk>::loader());
    library->registerLoader("DShareButton", LoaderOf<DShareButton>::loader());
    library->registerLoader("WarriorGradeBg", LoaderOf<WarriorGradeBg>::loader());
    library->registerLoader("WarriorHeadUpLevel", LoaderOf<WarriorHeadUpLevel>::loader());
    library->registerLoader("WarriorHeadGradeBg", LoaderOf<WarriorHeadGradeBg>::loader());
    return library;
}
