/*
 * Reads the tutorial's steps, dialogs and warriors from table rows by column position, so the
 * column order of the tables is fixed by these load methods. A step holds no progress of its own:
 * whether it is complete or may start is worked out at each call from TutorialModel, the player,
 * the campaign and the navigation.
 */
#include "model/tutorial/TutorialInfo.h"

#include "managers/DataManager.h"
#include "model/navigation/NavigationModel.h"
#include "model/pve/PveModel.h"
#include "model/tutorial/TutorialModel.h"
#include "model/user/UserModel.h"

namespace tutorial {

void StepInfo::load(const TableRow& row) {
    m_id = row[0];
    m_type = row[1];
    m_triggerType = row[2];
    m_triggerCondition = row[3];
    m_steps = row[4];
    m_navId = row[5];
    m_keyStepId = row[6];
}

bool StepInfo::isComplete() const {
    // Compares ids by size, which works because they rise along the table: a last step of 1010
    // makes 510 and 1000 complete but not 1110.
    return models()->getTutorialModel()->getLastStepId() >= m_id;
}

bool StepInfo::isTrigger() const {
    // The meaning of m_triggerCondition hangs on the type: a level, a step id, a chapter or a map.
    // kTriggerWonder ignores it. A chapter or map that is not found counts as not triggered, and
    // so does an unknown type.
    switch (m_triggerType) {
        case kTriggerLevel:
            return player()->getUserLv() >= m_triggerCondition;
        case kTriggerStep:
            return models()->getTutorialModel()->getLastStepId() >= m_triggerCondition;
        case kTriggerPrestigeReward: {
            auto* chapter = models()->getPveModel()->getChapterInfo(m_triggerCondition);
            return chapter && chapter->canGetPrestigeReward();
        }
        case kTriggerAllStarReward: {
            auto* chapter = models()->getPveModel()->getChapterInfo(m_triggerCondition);
            return chapter && chapter->canGetAllStarReward();
        }
        case kTriggerWonder:
            return models()->getTutorialModel()->getHasWonder();
        case kTriggerLevelAtHome:
            return player()->getUserLv() >= m_triggerCondition &&
                   models()->getNavigationModel()->getCurrentFeature() == navigation::kNavHome;
        case kTriggerMapWon: {
            auto* map = models()->getPveModel()->getMapInfo(m_triggerCondition);
            return map && map->isWon();
        }
        default:
            return false;
    }
}

StepInfo* StepInfo::nextStep() const {
    // Relies on the index that TutorialModel sets while loading, since load does not set it.
    return models()->getTutorialModel()->getStepInfoByIndex(m_index + 1);
}

void StepDialog::load(const TableRow& row) {
    auto whole = [&](size_t column) { return float(row[column].value<int32_t>()); };
    // Stays text because dialogs are looked up by string; sub-step 2 of step 510 is "5102".
    m_id = row[0].text();
    m_contents = row[1].text();
    m_resId = row[2].text();
    m_delay = row[3];
    m_emotionId = row[4];
    m_dialogPosition = {whole(5), whole(6)};
    m_touchRect = {whole(7), whole(8), whole(9), whole(10)};
    m_touchAdjustFactor = row[11];
    m_touchType = row[12];
    m_profileSide = row[13];
    m_promptIconPath = row[14].text();
}

void WarriorInfo::load(const TableRow& row) {
    m_id = row[0];
    m_disposition = row[1].text();
    m_feature = row[2].text();
    m_selectedDefault = row[3].value<int>() == 1;
    // An empty column still gives "unit/", so getSound is not empty after a load.
    m_sound = "unit/" + row[4].text();
}

}  // namespace tutorial
