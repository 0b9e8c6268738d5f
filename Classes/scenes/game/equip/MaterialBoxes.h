#pragma once

#include "core/Array.h"
#include "core/Dictionary.h"
#include "scenes/game/common/gui/EquipBox.h"

/// Four boxes for pieces that are used up for another one. What lies in them is kept by a model, by the
/// number of its box.
class MaterialBoxes {
public:
    using Show = std::function<void(EquipBox* box, equip::EquipCurInfo* piece)>;

    MaterialBoxes(LayoutOwner* owner, eng::Dictionary* chosen, Show show)
        : m_chosen(chosen), m_show(std::move(show)), m_boxes(owner, "m_pBox", 0) {}

    /// The menu item that the function gets has the number of its box as its tag.
    template <class T>
    void whenTapped(T* target, void (T::*function)(Object*)) const {
        for (int number = 0; EquipBox * box : m_boxes)
            if (box) ::whenTapped(box->getTouchMenu(), target, function, number++);
    }

    /// Only for the eye: the server's answer still asks the model for what was used up.
    void showEmpty() const;
    void showChosen() const;
    /// For a tap on a box, by its menu item. False when there was nothing in it.
    bool takeOut(Object* box);
    /// Fills the free boxes, from the one that was tapped last on.
    void add(const eng::Array* pieces) const;
    void forget() const { m_chosen->clear(); }

    const eng::Dictionary* chosen() const { return m_chosen; }
    EquipBox* box(size_t number) const { return &*m_boxes[number]; }

private:
    static constexpr size_t kBoxes = 4;

    Ref<eng::Dictionary> m_chosen;
    Show m_show;
    Members<EquipBox, kBoxes> m_boxes;
    size_t m_tapped = 0;
};
