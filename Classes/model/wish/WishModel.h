#pragma once

#include "model/Model.h"
#include "model/wish/WishItem.h"
#include "utils/Json.h"

/// The wish slots and what the last wish brought. Posts "wishes get" and "wish res get".
class WishModel : public Model {
public:
    static constexpr uint32_t kSlotCount = 5;

    bool init() override;
    /// Asks for the slots unless they are known.
    void syncFromServer();

    /// The slots by their index.
    eng::Dictionary* getWishes() const { return m_wishes; }
    /// Null for an unknown index.
    wish::WishItem* getWishItem(uint32_t index) const { return m_wishes->get<wish::WishItem>(index); }
    /// The warrior ids of the last answer, as eng::Integer.
    eng::Array* getWishRes() const { return m_results; }
    /// The warrior cannot be picked: it has a slot already, or is too rare.
    bool isWarriorWished(uint32_t warriorId) const;

    /// The player has put another warrior into a slot.
    void setWarriorChanged() { m_warriorsChanged = true; }
    void saveWishWarriors();
    /// Wishes, or tells the player what is missing.
    void doWish(bool isTen);
    /// The item that pays for wishes, and how many of it so many wishes take.
    static uint32_t getSkylightId();
    static int getSkylightCost(size_t wishes);

    void wishesGet(JsonView request, JsonView data);
    void doWishComplete(JsonView request, JsonView data);

private:
    eng::Ref<eng::Dictionary> m_wishes = eng::Dictionary::create();
    eng::Ref<eng::Array> m_results = eng::Array::create();
    bool m_warriorsChanged = false;
};

WishModel* wishes();
