#pragma once

#include "scenes/game/common/Screen.h"

/// A path of two to five steps, with a marker on the present one and the kind of the fight at its end.
class MapProgress : public Node, public LayoutOwner {
public:
    /// Any other number than 2 to 5 changes nothing.
    void setTotalStep(int steps);
    void setIsBoss(bool isBoss) { showOnly({m_pFight, m_pBoss}, isBoss); }
    /// Steps count from 0; animated, the marker comes from the step before.
    void moveToNthStep(int step, bool animated);

private:
    static constexpr int kFewestSteps = 2, kMostSteps = 5;

    /// Null for a step that the chosen path lacks.
    Node* stepAt(int step) const;

    /// 0 until a path is chosen.
    int m_steps = 0;

    Members<Node, kMostSteps - kFewestSteps + 1> m_pPaths{this, "m_pNodeMap?", kFewestSteps};
    Members<Node, kMostSteps> m_pSteps[kMostSteps - kFewestSteps + 1]{{this, "m_pMap2Step?", 1},
                                                                      {this, "m_pMap3Step?", 1},
                                                                      {this, "m_pMap4Step?", 1},
                                                                      {this, "m_pMap5Step?", 1}};
    Member<Node> m_pPoint{this, "m_pPoint"};
    Member<Node> m_pBoss{this, "m_pBoss"};
    Member<Node> m_pFight{this, "m_pFight"};
};

inline OwnLoader mapProgressLoader() {
    return loaderOf<MapProgress>("MapProgress");
}
