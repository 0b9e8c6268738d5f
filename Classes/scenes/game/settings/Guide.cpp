/*
 * Lists the guide entries of the settings model, one cell for each, with a title and a text.
 */
#include "scenes/game/settings/Guide.h"

#include "model/settings/SettingModel.h"

using settings::GuideInfo;

bool Guide::init() {
    if (!DLayer::init() || !addLayout(this, "ui/ccb/settings/guide")) return false;
    // Both functions below copy this reference, which keeps the array alive after init returns.
    const Ref<eng::Array> entries = options()->getGuides();
    addList<GuideCell>(
        m_pContainer, {580, 255}, [entries] { return entries->count(); },
        [entries](GuideCell* cell, unsigned i) { cell->setGuideInfo(entries->at<GuideInfo>(i)); });
    return true;
}

void GuideCell::setGuideInfo(const GuideInfo* entry) {
    setLabel(m_pTitleTTF, entry->getTitle());
    setLabel(m_pInfoTTF, entry->getInfo());
}
