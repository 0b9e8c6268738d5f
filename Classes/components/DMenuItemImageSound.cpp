/*
 * Builds the item with the inherited initWithImages and, when its sound is due, posts the stored
 * name as an event, so that a listener does the playing.
 */
#include "components/DMenuItemImageSound.h"

#include "core/EventCenter.h"
#include "core/Values.h"

using namespace eng;

DMenuItemImageSound* DMenuItemImageSound::create(std::string_view normal, std::string_view selected,
                                                 std::string_view disabled, SenderCallback target) {
    return eng::create<DMenuItemImageSound>(&DMenuItemImageSound::initWithImages, normal, selected, disabled,
                                            target);
}

void DMenuItemImageSound::playSound() {
    EventCenter::shared().post("play sfx", String::create(m_sound));
}
