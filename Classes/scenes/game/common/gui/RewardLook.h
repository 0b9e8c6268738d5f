#pragma once

#include <optional>
#include <string>

#include "core/Geometry.h"
#include "graphics/Sprite.h"
#include "model/drop/Drop.h"

/// What every widget shows of a reward, whatever its kind. Amounts look like the items that stand for them.
struct RewardLook {
    enum class Picture { Item, Fragment, Equip, Jiwu, Soul, Warrior, Pet, Dress, Pill };

    /// None for no reward, for a kind that has no picture, and for a record that the tables lack.
    static std::optional<RewardLook> of(const drop::Drop* reward);

    /// The picture as lists show it.
    eng::Sprite* listIcon() const;

    Picture picture = Picture::Item;
    /// What the resource manager knows the picture by; the level is that of a jiwu piece.
    int pictureId = 0, level = 0;
    std::string name = {}, description = {};
    /// Of the frame; amounts, dresses and pills have none.
    int grade = 0;
    /// Of highlights, for what has a grade.
    std::optional<eng::Color3> color = {};
};
