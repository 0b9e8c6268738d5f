// The shell's popups on each size of screen.
#include "model/drop/Drop.h"
#include "scenes/game/account/LowBalance.h"
#include "scenes/game/account/ShareAward.h"
#include "scenes/game/announce/Announce.h"
#include "scenes/game/announce/GonggaolanView.h"
#include "scenes/game/chat/Chat.h"
#include "scenes/game/common/AwardItemView.h"
#include "scenes/game/common/AwardListView.h"
#include "scenes/game/home/OnlineAward.h"
#include "scenes/game/home/Welcome.h"
#include "scenes/game/inventory/ChangeName.h"
#include "scenes/game/inventory/RecoverEndurance.h"
#include "scenes/game/inventory/UpperLimitEndurance.h"
#include "scenes/game/mall/BuyPopup.h"
#include "scenes/game/prize/Prize.h"
#include "scenes/game/settings/Setting.h"
#include "scenes/game/user/UserDetail.h"
#include "scenes/game/user/UserLevelup.h"
#include "support/HubTest.h"

namespace {

// The parameter is the width and height of the screen. It goes to the constructor of HubTest, so
// one test body serves every size in the list at the end.
struct PopupSizesTest : HubTest, testing::WithParamInterface<std::pair<int, int>> {
    PopupSizesTest() : HubTest(GetParam().first, GetParam().second) {}

    /// Without those in lists, which may be scrolled away.
    static void findButtons(Node* node, std::vector<Ref<MenuItem>>& buttons) {
        // A hidden node or a scroll view ends the descent, so nothing below it is collected,
        // whatever its own visibility says.
        if (!node->isVisible() || eng::as<eng::ScrollView>(node)) return;
        // A disabled button is left out, but the search still goes on among its children.
        if (auto button = eng::as<MenuItem>(node); button && button->isEnabled())
            buttons.emplace_back(button);
        for (Node* child : node->getChildren()) findButtons(child, buttons);
    }

    /// It lies on the screen, and goes down under a finger, which is then taken away without a tap.
    void expectReachable(MenuItem* button) {
        // The rectangle starts as zero to the content size in the button's own space. The
        // transform then brings in the position and scale of its parents, so the box can be
        // compared with the screen.
        const eng::Rect box = button->nodeToWorldTransform().apply(eng::Rect({}, button->getContentSize()));
        const Point middle = box.origin + Point{box.size.width / 2, box.size.height / 2};
        const Size screen = eng::Director::shared().getWinSize();
        SCOPED_TRACE(eng::format("the button at %.0f, %.0f", middle.x, middle.y));
        // Touching the border is allowed: on a screen 640 wide, a box from 600 to 640 passes and
        // one from 601 to 641 fails.
        EXPECT_TRUE(box.minX() >= 0 && box.minY() >= 0 && box.maxX() <= screen.width &&
                    box.maxY() <= screen.height);
        // A button that was selected already would pass the check below without having felt the
        // press.
        button->setSelected(false);
        stage.press(middle.x, middle.y);
        EXPECT_TRUE(button->isSelected());
        // The touch has to be dropped before the release. Otherwise the release would count as a
        // tap, and the button might close the popup while others still wait for their turn.
        game()->dropTouch();
        stage.release(middle.x, middle.y);
    }
};

drop::Drop* someReward() {
    return drop::Drop::create(drop::kDropTypeItem, 2001, 3);
}

template <class Popup>
Node* plain() {
    // The explicit instance, such as plain<Chat>, fits the std::function of the table without a
    // lambda.
    return eng::create<Popup>();
}

DPopup* manyRewards() {
    auto rewards = eng::Array::create();
    for (int i = 0; i < 12; ++i) rewards->add(someReward());
    return AwardListView::create(rewards);
}

}  // namespace

TEST_P(PopupSizesTest, EveryButtonCanBeReached) {
    give(R"({"items":[{"itemId":2002,"num":3},{"itemId":2018,"num":1},{"itemId":2019,"num":1}],
             "onlineGift":{"onlineGift":0,"onlineGiftTs":1}})");
    // The table holds functions and not nodes, so each popup is created only when its turn comes.
    const std::pair<const char*, std::function<Node*()>> popups[] = {
        {"details", plain<UserDetail>},
        {"level", plain<UserLevelup>},
        {"name", plain<ChangeName>},
        {"settings", [] { return Setting::create(game()); }},
        {"chat", plain<Chat>},
        {"online gift", plain<OnlineAward>},
        {"welcome", plain<Welcome>},
        {"prizes", plain<Prize>},
        {"purchase", plain<BuyPopup>},
        {"low balance", plain<LowBalance>},
        {"first recharge", plain<LowBalanceFirst>},
        {"share", [] { return ShareAward::create("Look!", "", nullptr); }},
        {"endurance", plain<RecoverEndurance>},
        {"limits", plain<UpperLimitEndurance>},
        {"news", plain<Announce>},
        {"bulletins", plain<GonggaolanView>},
        {"one reward", [] { return AwardItemView::create(someReward()); }},
        {"many rewards", manyRewards},
    };
    for (auto& [name, create] : popups) {
        SCOPED_TRACE(name);
        // The Ref keeps the popup alive to the end of its turn, so isRunning() can still be asked
        // if a press has removed it.
        Ref<Node> popup = create();
        show(popup);
        std::vector<Ref<MenuItem>> buttons;
        findButtons(popup, buttons);
        // Without a button the loop below would check nothing and the popup would pass unseen.
        EXPECT_FALSE(buttons.empty());
        for (MenuItem* button : buttons) expectReachable(button);
        // The presses alone must not have closed it.
        EXPECT_TRUE(popup->isRunning());
        game()->NavigateTo(navigation::kNavHome, true);
    }
}

// The 18 popups are shown once on each of the 4 sizes, which makes 72 showings.
INSTANTIATE_TEST_SUITE_P(, PopupSizesTest,
                         testing::Values(std::pair{640, 960}, std::pair{640, 1136}, std::pair{640, 1386},
                                         std::pair{768, 1024}));
