#include "scenes/game/common/Screen.h"
#include "support/FeatureTest.h"

using namespace eng;
using testing::ElementsAre;

namespace {

/// The screen that shows the pieces which the sample's layouts are made of.
class KitScreen : public DLayer, public LayoutOwner {
public:
    bool init() override {
        if (!DLayer::init() || !addLayout(this, "ui/ccb/kit_screen")) return false;
        whenTapped(m_use, {this, &KitScreen::onUse});
        return true;
    }
    std::vector<std::string> heard;

private:
    void onUse(Object*) { heard.push_back("use"); }
    void onBack(Object*) { heard.push_back("back"); }
    void onTab(Object* tab) { heard.push_back(format("tab %d", tagOf(tab))); }
    void onButton(Object* button) { heard.push_back(format("button %d", tagOf(button))); }

    Member<DButton> m_use{this, "m_use"};
    Member<Label> m_attack{this, "m_attack"};
    Callbacks m_callbacks{
        this,
        {{"onBack", &KitScreen::onBack}, {"onTab", &KitScreen::onTab}, {"onButton", &KitScreen::onButton}}};
};

struct KitScreenTest : FeatureTest {};

}  // namespace

TEST_F(KitScreenTest, EveryKindOfButtonAnswers) {
    Ref<KitScreen> screen = eng::create<KitScreen>();
    show(screen);
    for (const char* caption : {"Pets", "Use", "Buy", "SN_ui/kit/back.png"}) tap(caption);
    EXPECT_THAT(screen->heard, ElementsAre("tab 2", "use", "button 1", "back"));
}
