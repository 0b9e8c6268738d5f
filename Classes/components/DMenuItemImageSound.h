#pragma once

#include "layout/Loaders.h"

/// A menu item that names its own click sound; without a name it has the usual one.
class DMenuItemImageSound : public eng::ImageMenuItem {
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

    /// As "play sfx" wants it.
    virtual const std::string& getSound() const { return m_sound; }
    virtual void setSound(std::string_view sound) { m_sound = sound; }

protected:
    void playSound() override;

private:
    std::string m_sound;
};

class DMenuItemImageSoundLoader : public eng::ImageMenuItemLoader<DMenuItemImageSound> {
public:
    static DMenuItemImageSoundLoader* loader() { return eng::make<DMenuItemImageSoundLoader>(); }
    void onString(eng::Node* node, const eng::PropertyName& name, std::string_view value) override {
        if (name == "sound") return of(node)->setSound(value);
        ImageMenuItemLoader::onString(node, name, value);
    }
};
