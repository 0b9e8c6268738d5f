#pragma once

#include "model/warrior/WarriorTypes.h"
#include "scenes/game/common/Screen.h"

/// A node for each colour grade, of which one shows.
class GradeFrames : public Node, public LayoutOwner {
public:
    static constexpr int kHighestGrade = warrior::kWarGradeDeepRed;

    void updateView() { showOnly(m_pGrades, m_grade); }

protected:
    Members<Node, kHighestGrade + 1> m_pGrades{
        this,
        {"m_pGradeNone", "m_pGradeGreen", "m_pGradeBlue", "m_pGradePurple", "m_pGradeOrange", "m_pGradeRed"}};
    int m_grade = 0;
};

/// The ground behind a figure, in the colour of its grade.
class WarriorGradeBg : public GradeFrames {
public:
    /// A grade that does not exist changes nothing. The layout's own look is that of grade 0.
    void setWarriorGrade(int grade) {
        if (grade == m_grade || grade < 0 || grade > kHighestGrade) return;
        m_grade = grade;
        updateView();
    }
    void reset() {
        m_grade = 0;
        updateView();
    }
    void hideGradeLabel() { hideAll(m_pGradeLabels); }

private:
    Members<Node, 4> m_pGradeLabels{this, "m_pGradeLabel?", 0};
};

/// The frame of a head or an icon, in the colour of its grade.
class WarriorHeadGradeBg : public GradeFrames {
public:
    /// A grade that does not exist has no frame.
    void setWarriorGrade(int grade) {
        if (grade != 0 && grade == m_grade) return;
        m_grade = grade;
        updateView();
    }
};

/// For a frame of either kind that the layout may lack.
template <class Frame>
void showGrade(const Member<Frame>& frame, int grade) {
    if (frame) frame->setWarriorGrade(grade);
}

using WarriorGradeBgLoader = eng::LoaderOf<WarriorGradeBg>;
using WarriorHeadGradeBgLoader = eng::LoaderOf<WarriorHeadGradeBg>;
