/*
 * Maps a view type to its page, which the holder keeps, so that a later request meets the same
 * object with new contents. Most types go through unitPage, which sets the host and then the
 * warrior. The info page needs its mode chosen beforehand, and the skill page is filled by hand.
 */
#include "scenes/game/warrior/WarriorPages.h"

#include "model/warrior/WarriorModel.h"
#include "scenes/game/skill/SkillInfoView.h"
#include "scenes/game/skill/SkillUpgradeView.h"
#include "scenes/game/warrior/Promotion.h"
#include "scenes/game/warrior/WarriorDevelopView.h"
#include "scenes/game/warrior/WarriorInfoView.h"
#include "scenes/game/warrior/WarriorSettle.h"
#include "scenes/game/warrior/WarriorUpgradeView.h"

Node* warriorPage(DetailHolder* holder, WarriorDelegate* host, WarriorViewType type,
                  warrior::WarriorCurInfo* warrior, Object* object) {
    switch (type) {
        case kWarriorInfo: {
            auto exchanges = eng::as<eng::Bool>(object);
            // Must come before unitPage hands over the warrior, because the mode takes effect with
            // the next one set. Without an object, or with a false one, the page gets
            // kTypeOperate.
            holder->kept<WarriorInfoView>()->setWarriorInfoType(exchanges && exchanges->get()
                                                                    ? WarriorInfoView::kTypeSoulExchange
                                                                    : WarriorInfoView::kTypeOperate);
            return unitPage<WarriorInfoView>(holder, host, warrior);
        }
        case kPromotionView:
            return unitPage<PromotionView>(holder, host, warrior);
        case kDevelopView:
            return unitPage<WarriorDevelopView>(holder, host, warrior);
        case kUpgradeView:
            return unitPage<WarriorUpgradeView>(holder, host, warrior);
        case kTransSettleView:
            return unitPage<WarriorTransForceSettleView>(holder, host, warrior);
        case kRecruitSettleView:
            return unitPage<RecruitSettleView>(holder, host, warrior);
        case kSkillInfoView: {
            // Filled here because setSkillInfo takes the warrior together with the object. The
            // page is kept, so view-only is set each time, or it would carry over from the last
            // warrior.
            auto skill = holder->kept<SkillInfoView>();
            skill->setDelegate(host);
            skill->setSkillViewOnly(!warriors()->isMyWarrior(warrior));
            skill->setSkillInfo(warrior, object);
            return skill;
        }
        case kSkillUpgradeView:
            return unitPage<SkillUpgradeView>(holder, host, warrior);
        default:
            return nullptr;
    }
}
