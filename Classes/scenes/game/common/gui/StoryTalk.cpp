/*
 * Shows one line of a story dialogue: the text goes into the bubble for the line's direction and
 * the speaker's figure into a container beside it.
 */
#include "scenes/game/common/gui/StoryTalk.h"

#include "model/battle/BattleTables.h"
#include "model/warrior/WarriorModel.h"
#include "utils/UIUtil.h"

void StoryTalk::showInfo(const battle::BattleDialogInfo* line) {
    // Each label is replaced once, on the first call, even if that call has no line.
    for (size_t i = 0; i < kDirections; ++i)
        if (!m_texts[i]) m_texts[i] = UIUtil::replaceByRichLabel(m_pLabels[i]);
    fill(m_pContainerLeft, nullptr);
    fill(m_pContainerRight, nullptr);
    // The direction comes from data and is used as an index, so values past the last one are
    // dropped here.
    if (!line || size_t(line->getDirection()) >= kDirections) return;

    const auto direction = Direction(line->getDirection());
    showOnly(m_pBubbles, direction);
    setLabel(m_texts[direction], line->getContent());
    fill(direction == kLeft ? m_pContainerLeft : m_pContainerRight, makeSpeaker(*line));
}

Sprite* StoryTalk::makeSpeaker(const battle::BattleDialogInfo& line) {
    const uint32_t id = line.getWarriorId();
    if (line.getDirection() != kRight) return resources()->getWarriorIcon(int(id));
    // On the right a figure faces left: by a picture of its own, or else mirrored.
    auto warrior = warriors()->getWarriorBaseByWID(id);
    const uint32_t turned = warrior ? warrior->getFlipDialogRes() : 0;
    Sprite* figure = resources()->getWarriorIcon(int(turned ? turned : id));
    // With a turned picture, its id is used unmirrored; with 0, the usual picture is mirrored.
    if (figure) figure->setFlipX(!turned);
    return figure;
}
