#pragma once

#include <string>

#include "layout/Loaders.h"

/// A menu item with a click sound of its own; without one it has the usual sound.
class DMenuItemImageSound : public eng::SpriteMenuItem {
public:
    /// Pictures are files; empty names leave them out.
    static DMenuItemImageSound* create(std::string_view normal, std::string_view selected,
                                       std::string_view disabled = {}, eng::SenderCallback target = nullptr);
    static DMenuItemImageSound* create(std::string_view normal, std::string_view selected,
                                       eng::SenderCallback target) {
        return create(normal, selected, {}, std::move(target));
    }
    static DMenuItemImageSound* create(eng::SenderCallback target = nullptr) {
        return create({}, {}, {}, std::move(target));
    }

    /// Named as "play sfx" wants it.
    virtual const std::string& getSound() const { return m_sound; }
    virtual void setSound(std::string_view sound) { m_sound = sound; }

protected:
    void playSound() override;

private:
    std::string m_sound;
};

class DMenuItemImageSoundLoader : public eng::SpriteMenuItemLoader<DMenuItemImageSound> {
public:
    static DMenuItemImageSoundLoader* loader() { return eng::make<DMenuItemImageSoundLoader>(); }
    void onString(eng::Node* node, const eng::PropertyName& name, std::string_view value) override {
        if (name == "sound") return of(node)->setSound(value);
        SpriteMenuItemLoader::onString(node, name, value);
    }
};
