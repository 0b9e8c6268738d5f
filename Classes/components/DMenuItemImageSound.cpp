#include "components/DMenuItemImageSound.h"

#include "core/EventCenter.h"
#include "core/Values.h"

using namespace eng;

DMenuItemImageSound* DMenuItemImageSound::create(std::string_view normal, std::string_view selected,
                                                 std::string_view disabled, SenderCallback target) {
    auto item = eng::create<DMenuItemImageSound>();
    auto picture = [](std::string_view file) { return file.empty() ? nullptr : Sprite::create(file); };
    item->setNormalImage(picture(normal));
    item->setSelectedImage(picture(selected));
    item->setDisabledImage(picture(disabled));
    item->setTarget(std::move(target));
    return item;
}

void DMenuItemImageSound::playSound() {
    EventCenter::shared().post("play sfx", String::create(m_sound));
}
