/*
 * Runs a popup with one ticked row. A tap stores the choice and reloads the list, which moves the
 * tick; confirming passes the choice to the subclass and closes.
 */
#include "scenes/game/warrior/ChoicePopup.h"

void ChoiceCell::show(int choice, bool isChosen) {
    // Choices count from 1 but captions from 0: choice 3 shows caption 2.
    showOnly(m_captions, choice - 1);
    showIf(m_pCheckBox, isChosen);
}

bool ChoicePopup::initWithChoices(const char* layout, const char* rowLayout, unsigned count) {
    if (!DPopup::init() || !addLayout(this, layout)) return false;
    whenTapped(m_pConfirmButton, this, &ChoicePopup::onConfirmClick);
    closes(m_pCloseButton, this);
    m_list = addMixedList(
        m_pContainer, {352, 76}, [count] { return count; },
        [this, rowLayout](TableView* table, unsigned i) {
            auto row = table->reuseOrCreate<ChoiceCell>(rowLayout);
            if (!row) return row;
            const int choice = int(i) + 1;
            row->show(choice, choice == m_choice);
            row->m_whenTapped = [this, choice] {
                m_choice = choice;
                m_list->reloadData();
            };
            return row;
        },
        eng::FlyInStyle::OnEnter);
    return true;
}

void ChoicePopup::onConfirmClick() {
    // choose is the subclass's code and may remove the popup before closePopup runs.
    Ref<ChoicePopup> held(this);
    choose(m_choice);
    closePopup();
}
