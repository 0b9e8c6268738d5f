#pragma once

#include "managers/DataManager.h"
#include "model/item/ItemModel.h"
#include "model/user/UserModel.h"
#include "model/warrior/WarriorModel.h"
#include "network/HttpRequest.h"
#include "scenes/game/warrior/UnitPage.h"
#include "scenes/game/warrior/UpgradeItemCell.h"
#include "scenes/game/warrior/WarriorLook.h"

/// A page on which a warrior or a pet is fed items. While a button is held, it grows and the coins go at
/// once; the server hears of the whole hold when that has ended, and a refusal undoes it.
template <class Unit>
class FeedingPage : public UnitPage<Unit>, public UpgradeDelegate {
public:
    void onEnter() override {
        m_drawn = {};
        UnitPage<Unit>::onEnter();
        models()->getItemModel()->observeOnScene(this, &FeedingPage::updateItems, "update itemNum");
    }

    void itemUseCallBack(uint32_t itemId) override { send(itemId, 1); }
    void itemKeepUseCallBack(uint32_t itemId, uint32_t count) override {
        if (!m_warrior) return;
        const warrior::UpgradeItemInfo* item = findItem(itemId);
        if (!item) return BaseTips::error("item info error");
        if (!m_hold) {
            m_hold = eng::make<Hold>(m_warrior);
            m_hold->before = m_warrior->getGrowth();
        }
        const int64_t coins = int64_t(count) * item->getCoinConsum();
        m_hold->coins += coins;
        m_warrior->addExp(int32_t(count * item->getExperience()));
        player()->changeCoins(-coins);
    }
    void itemKeepUseEndCallBack(uint32_t itemId, uint32_t count) override { send(itemId, count); }
    bool isLvlLimit(uint32_t) override {
        return m_warrior &&
               (m_warrior->checkLevelMax() ||
                m_warrior->getWarriorLv() > warrior::kLevelsPerUserLevel * player()->getUserLv());
    }

protected:
    using UnitPage<Unit>::m_warrior;

    /// A row of items that stay where they are.
    template <class Cell>
    void addItems(Node* host) {
        m_itemList = addList<Cell>(
            host, {115, 75}, [this] { return m_items->count(); },
            [this](Cell* cell, unsigned i) {
                cell->setDelegate(this);
                cell->setItemId(m_items->at<warrior::UpgradeItemInfo>(i)->getItemId());
            });
        m_itemList->setDirection(eng::ScrollDirection::Horizontal);
        m_itemList->setScrollEnabled(false);
    }
    void updateItems() { m_itemList->reloadData(); }

    virtual const warrior::UpgradeItemInfo* findItem(uint32_t itemId) const = 0;
    virtual void request(Unit* unit, uint32_t itemId, uint32_t count, const AnswerCallback& answer) = 0;
    /// Puts it into its new place among the player's.
    virtual void sortAnew(Unit* unit) = 0;
    virtual void onFed(JsonView) {}

    /// The bar flashes once it has grown under the player's eyes.
    void showProgress(const GradeBars& bars) {
        const auto [exp, level] = m_warrior->getGrowth();
        const bool isSame = m_drawn.unit == m_warrior;
        const bool grows = isSame && (m_drawn.grows || exp != m_drawn.growth.exp);
        const int levels = isSame ? std::max(0, level - m_drawn.growth.level) : 0;
        grows ? showLevelGrowth(bars, m_warrior, levels) : showLevelProgress(bars, m_warrior);
        m_drawn = {m_warrior, {exp, level}, grows};
    }

    /// What comes next has nothing to do with items: the bar stays calm.
    void endGrowth() { m_drawn.grows = false; }

    Ref<eng::Array> m_items = eng::Array::create();

private:
    /// What was fed, and what that has changed in advance, until the server has answered.
    struct Hold : eng::Object {
        explicit Hold(Unit* unit) : unit(unit) {}
        void upgradeResultCallBack(const Json::Value&, const Json::Value& answer) {
            page->onAnswer(*this, answer);
        }

        Ref<FeedingPage> page;
        const Ref<Unit> unit;
        /// Nothing for a tap, which changes nothing in advance.
        std::optional<warrior::UnitCurInfo::Growth> before;
        int64_t coins = 0;
    };
    struct Drawn {
        Ref<Unit> unit;
        warrior::UnitCurInfo::Growth growth{};
        bool grows = false;
    };

    void send(uint32_t itemId, uint32_t count) {
        if (!m_warrior) return;
        Ref<Hold> hold = std::exchange(m_hold, nullptr);
        if (!hold) hold = eng::make<Hold>(m_warrior);
        hold->page = this;
        request(hold->unit, itemId, count, {hold.get(), &Hold::upgradeResultCallBack});
    }
    void onAnswer(const Hold& hold, const Json::Value& answer) {
        updateItems();
        if (succeeded(answer)) {
            sortAnew(hold.unit);
            if (this->isRunning() && hold.unit == m_warrior) onFed(JsonView(answer)["data"]);
            return;
        }
        if (!hold.before) return;
        hold.unit->restoreGrowth(*hold.before);
        player()->changeCoins(hold.coins);
    }

    Ref<DList> m_itemList;
    /// While a button is held.
    Ref<Hold> m_hold;
    Drawn m_drawn;
};
