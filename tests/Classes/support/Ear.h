#pragma once

#include <string>
#include <vector>

#include "core/EventCenter.h"
#include "core/Values.h"
#include "model/SoundModel.h"

/// Hears the effects that are to be played, by name.
///
///     const eng::Ref ear = eng::make<Ear>();
///     tap("Add a star");
///     EXPECT_THAT(ear->heard, Contains("animation/raised"));
struct Ear : eng::Object {
    Ear() { eng::EventCenter::shared().add(this, &Ear::onSound, "play sfx"); }
    ~Ear() override { eng::EventCenter::shared().removeAll(this); }
    void onSound(eng::Object* object) {
        if (auto sound = eng::as<sound::Sound>(object)) heard.push_back(sound->getName());
        if (auto name = eng::as<eng::String>(object)) heard.push_back(name->get());
    }
    std::vector<std::string> heard;
};
