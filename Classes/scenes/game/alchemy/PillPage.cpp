/*
 * Draws what pages about one pill have in common, then calls the subclass through showPill for the
 * rest. The page observes its pill while on the scene; a pill set earlier is merely stored until
 * onEnter calls follow.
 */
#include "scenes/game/alchemy/PillPage.h"

#include "managers/TipsManager.h"

using namespace alchemy;

namespace {

/// By grade. Any other is not tinted.
eng::Color3 tintOf(uint32_t grade) {
    constexpr eng::Color3 kTints[] = {{255, 255, 255}, {0, 255, 0},   {0, 0, 255},
                                      {255, 0, 255},   {255, 127, 0}, {255, 0, 0}};
    // Grade 5 takes the last entry; grade 6 is past the end and falls back to entry 0, white.
    return kTints[grade < std::size(kTints) ? grade : 0];
}

}  // namespace

bool PillPage::initWithLayout(const char* layout) {
    if (!DLayer::init()) return false;
    // Added before the layout, so that it lies beneath the page's own nodes.
    auto touchStop = eng::Layer::create();
    touchStop->setContentSize(kDesignSize);
    addChild(touchStop);
    return addLayout(this, layout, {alchemyPropertyTypeLoader()});
}

void PillPage::onEnter() {
    DLayer::onEnter();
    follow();
}

void PillPage::setAlchemy(AlchemyCurInfo* pill) {
    if (m_pill == pill) return;
    // Otherwise changes of the former pill would still redraw this page.
    if (m_pill) m_pill->removeAllObservers(this);
    m_pill = pill;
    if (isRunning()) follow();
}

void PillPage::follow() {
    if (m_pill)
        m_pill->observeOnScene(this, &PillPage::updateAlchemyInfo, "update alchemyInfo");
    else
        updateAlchemyInfo();
}

void PillPage::updateAlchemyInfo() {
    const AlchemyBaseInfo* kind = m_pill ? m_pill->getBaseInfo() : nullptr;
    if (!kind) return BaseTips::error(tr(errorText()));
    fill(m_pContainer, resources()->getAlchemyIcon80P(int(kind->getResId())));
    setLabel(m_pName, kind->getAlchemyName());
    setLabel(m_pLevel, m_pill->getLevel());
    showGrade(m_pWarriorGradeBg, int(m_pill->getGrade()));
    tint(m_pGrade, tintOf(m_pill->getGrade()));
    showOnly(m_pColorGrades, int64_t(m_pill->getGrade()) - 1);
    showPill();
}
