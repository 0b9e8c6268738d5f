/*
 * Writes a piece's three level bonuses and lights those reached, in the order of the levels.
 */
#include "scenes/game/equip/LevelBonuses.h"

void showLevelBonuses(const equip::PieceBase& kind, size_t reached, const Members<Label, 3>& texts,
                      const Members<Node, 3>& marks) {
    constexpr eng::Color3 kReached{255, 255, 0}, kAhead{255, 255, 255};
    const std::pair<uint32_t, uint32_t> bonuses[] = {{kind.levelRate5Type, kind.getLevelRate5()},
                                                     {kind.levelRate10Type, kind.getLevelRate10()},
                                                     {kind.levelRate15Type, kind.getLevelRate15()}};
    for (size_t i = 0; auto [type, rate] : bonuses) {
        // Type 0 means no bonus and leaves the text empty.
        setLabel(texts[i], type ? tr(eng::format("TreasureType%d", type), rate) : "");
        // With 2 reached, the first two texts turn yellow and the third stays white.
        tint(texts[i], i < reached ? kReached : kAhead);
        ++i;
    }
    showFirst(marks, int64_t(reached));
}
