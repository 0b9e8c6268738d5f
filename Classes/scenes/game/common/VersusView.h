#pragma once

#include "scenes/game/common/Screen.h"
#include "scenes/game/common/gui/WarriorHeads.h"

/// Two players with their line-ups, side by side. They are filled from the records of any contest:
///
///     showPlayer(kLeft, name, level);
///     showLineUp(kLeft, side->formation, &Force::FormationInfo::wid);
class VersusSides : public LayoutOwner {
protected:
    enum Place : uint8_t { kLeft, kRight };

    /// The layout numbers the levels from there on.
    explicit VersusSides(int firstLevel = 0) : m_firstLevel(firstLevel) {}
    void showPlayer(Place place, const std::string& name, uint32_t level) const;
    /// Empties that side.
    void showNobody(Place place) const;

    /// `warriorId` is the records' member with the number of the warrior.
    template <class Warrior>
    void showLineUp(Place place, const eng::Array* lineUp, uint32_t Warrior::*warriorId) const {
        for (size_t i = 0; i < kHeads; ++i) {
            // The layout tells in its tag which position a head stands for.
            const auto position = uint8_t(tagOf(getHead(place, i)));
            auto* warrior = lineUp->find<Warrior>([=](Warrior* other) { return other->pid == position; });
            warrior ? showWarrior(place, i, warrior->*warriorId, warrior->lv) : showNobody(place, i);
        }
    }

private:
    static constexpr size_t kHeads = 9;

    WarriorHeadSmall* getHead(Place place, size_t index) const { return m_pWarriors[place][index]; }
    void showWarrior(Place place, size_t index, uint32_t warriorId, uint32_t level) const;
    void showNobody(Place place, size_t index) const;

    int m_firstLevel;
    Members<Label, 2> m_pTfNames{this, {"m_pTfNameLeft", "m_pTfNameRight"}};
    Members<BitmapLabel, 2> m_pTfLevels{this, {"m_pTfLevelLeft", "m_pTfLevelRight"}};
    Members<WarriorHeadSmall, kHeads> m_pWarriors[2]{{this, "m_pWarriorLeft", 0},
                                                     {this, "m_pWarriorRight", 0}};
    Members<BitmapLabel, kHeads> m_pWarriorLevels[2]{{this, "m_pLL", m_firstLevel},
                                                     {this, "m_pLR", m_firstLevel}};
};

/// A layer over a screen that shows them.
class VersusView : public DLayer, public VersusSides {
protected:
    bool initWithLayout(const char* layout);
    void closeCallBack() { removeFromParent(); }

private:
    Member<DButton> m_pCloseButton{this, "m_pCloseButton"};
};
