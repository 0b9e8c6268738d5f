/*
 * Shows, fills and empties the boxes of pieces to be used up, with the model's dictionary keyed by
 * box number.
 */
#include "scenes/game/equip/MaterialBoxes.h"

using equip::EquipCurInfo;

void MaterialBoxes::showEmpty() const {
    for (EquipBox* box : m_boxes)
        if (box) m_show(box, nullptr);
}

void MaterialBoxes::showChosen() const {
    for (size_t i = 0; i < kBoxes; ++i)
        if (auto* piece = m_chosen->get<EquipCurInfo>(int32_t(i))) m_show(m_boxes[i], piece);
}

bool MaterialBoxes::takeOut(Object* box) {
    const int number = tagOf(box);
    // Remembered even for an empty box, because add starts there.
    m_tapped = size_t(number);
    if (!m_chosen->get(number)) return false;
    m_show(m_boxes[m_tapped], nullptr);
    m_chosen->remove(number);
    return true;
}

void MaterialBoxes::add(const eng::Array* pieces) const {
    size_t next = 0;
    for (size_t i = 0; i < kBoxes && next < pieces->count(); ++i) {
        // After a tap on box 2 the order is 2, 3, 0, 1.
        const size_t number = (m_tapped + i) % kBoxes;
        if (m_boxes[number]->getEquipInfo()) continue;
        auto* piece = pieces->at<EquipCurInfo>(next++);
        m_chosen->set(int32_t(number), piece);
        m_show(m_boxes[number], piece);
    }
}
