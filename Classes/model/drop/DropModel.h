#pragma once

#include "model/Model.h"
#include "model/drop/Drop.h"
#include "utils/Json.h"

namespace eng {
class Sprite;
}

/// Gives the player the rewards of an answer, and keeps their list under the request's uuid until a screen
/// takes it to show them.
class DropModel : public Model {
public:
    /// A reward of the server's, not yet the player's. Null for what is none.
    drop::Drop* parseDrop(JsonView reward) const;
    /// Applies the rewards and keeps them under the key, in place of what was there.
    void addDrops(JsonView rewards, uint32_t key, bool noMerge = false);
    void addDrop(JsonView reward, uint32_t key);
    /// Adds to a list. Items, souls, pills, coins, points and power join their like unless `noMerge` is set.
    void inDrops(drop::Drop* reward, eng::Array* list, bool noMerge = false) const;
    /// Makes the rewards the player's.
    void saveDrops(const eng::Array* list);

    /// Null when there is no such list. One that is taken comes sorted by grade and is kept no longer.
    eng::Array* getDropArray(uint32_t key, bool take = true);
    /// Keeps a new, empty list under the key.
    eng::Array* resetDrop(uint32_t key);
    void removeDrop(uint32_t key) { m_lists.remove(int32_t(key)); }
    /// Gathers the lists of several keys (eng::Integer) under one.
    void mergeDrops(const eng::Array* keys, uint32_t targetKey);

    // --- for showing; the reward may be null ---
    /// "Bronze Keyx3"
    static std::string dropContent(const drop::Drop* reward);
    /// The number on its icon: 1 for pills, and 0 for a VIP level, arena score, chi and ling.
    static uint32_t getDropCount(const drop::Drop* reward);
    static uint32_t getGrade(const drop::Drop* reward) { return reward ? reward->getGrade() : 0; }
    static bool dropSort(const drop::Drop* a, const drop::Drop* b) { return getGrade(a) > getGrade(b); }
    /// At 40 hundredths; null for kinds without a picture.
    static eng::Sprite* getDropIconSprite(const drop::Drop* reward);

private:
    eng::Dictionary m_lists;
};
