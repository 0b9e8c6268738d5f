#include <gmock/gmock.h>

#include "components/DButton.h"
#include "components/DCCBReader.h"
#include "components/DProgressBar.h"
#include "components/DRoot.h"
#include "components/gui/UIAnimate.h"
#include "components/label/RichLabelTTF.h"
#include "core/EventCenter.h"
#include "core/Values.h"
#include "graphics/ShaderCache.h"
#include "support/JavaMachine.h"
#include "support/LogCatcher.h"
#include "support/SampleResources.h"
#include "support/Stage.h"
#include "utils/UIUtil.h"

using namespace eng;
using testing::Contains;
using testing::ElementsAre;
using testing::HasSubstr;

namespace {

/// A scene made of the layout that shows every widget.
class Gallery : public DRoot, public LayoutOwner, public UIAnimateDelegate {
public:
    bool init() override {
        if (!DRoot::init()) return false;
        EventCenter::shared().add(this, &Gallery::onSound, "play sfx");
        Node* root = make<DCCBReader>(standardLoaders())->readNodeGraphFromFile("ui/ccb/gallery", this);
        if (root) addChild(root);
        return root;
    }
    ~Gallery() override { EventCenter::shared().removeAll(this); }
    void animationComplete(UIAnimate* animate) override {
        heard.push_back(animate->getAnimateName() + " ended");
    }

    std::vector<std::string> heard;
    Ref<DButton> m_button;
    Ref<DButtonSelect> m_select;
    Ref<ScrollView> m_scroll;
    Ref<DProgressBar> m_bar;
    Ref<RichLabelTTF> m_plain, m_red;
    Ref<UIAnimate> m_animate, m_still;

protected:
    LayoutMembers layoutMembers() const override {
        return {{"m_button", &Gallery::m_button},   {"m_select", &Gallery::m_select},
                {"m_scroll", &Gallery::m_scroll},   {"m_bar", &Gallery::m_bar},
                {"m_plain", &Gallery::m_plain},     {"m_red", &Gallery::m_red},
                {"m_animate", &Gallery::m_animate}, {"m_still", &Gallery::m_still},
                {"onClick", &Gallery::onClick}};
    }

private:
    void onClick(Object*) { heard.push_back("click"); }
    void onSound(Object* sound) { heard.push_back("sound " + (sound ? as<String>(sound)->get() : "")); }
};

struct GalleryTest : testing::Test {
    JNIEnv* java = JavaMachine::start();
    SampleResources resources;
    Stage stage;
    Ref<Gallery> gallery;

    void SetUp() override {
        UIUtil::shaderForKey("shader_mask", ShaderCache::vertexSource(),
                             Files::shared().readText("shader/mask.fsh"));
        gallery = eng::create<Gallery>();
        ASSERT_TRUE(gallery);
        stage.add(gallery);
        stage.frame();
    }
};

}  // namespace

TEST_F(GalleryTest, ButtonsWorkUnderAFinger) {
    gallery->m_button->getButton()->setTarget(SenderCallback());
    stage.tap(110, 980);
    EXPECT_THAT(gallery->heard, ElementsAre("sound "));
    stage.tap(530, 980);
    EXPECT_THAT(gallery->heard, ElementsAre("sound ", "sound coin", "click"));

    gallery->m_select->setSelected(true);
    EXPECT_GT(stage.pixel(386, 998).r, 200);
    gallery->m_select->setSelected(false);
    EXPECT_LT(stage.pixel(386, 998).r, 100);
    EXPECT_TRUE(gallery->m_select->getButton()->isVisible());
}

TEST_F(GalleryTest, BarsFill) {
    EXPECT_GT(stage.pixel(520, 416).g, 100);
    gallery->m_bar->setPercent(0.3f, 0);
    EXPECT_LT(stage.pixel(520, 416).g, 60);
}

TEST_F(GalleryTest, ListsScroll) {
    EXPECT_EQ(gallery->m_scroll->getContentSize(), (Size{240, 480}));
    stage.drag({170, 760}, {170, 600}, 0.2f);
    float dragged = gallery->m_scroll->getContentOffset().y;
    EXPECT_LT(dragged, -50);
    EXPECT_TRUE(gallery->heard.empty());
}

TEST_F(GalleryTest, LabelsKeepTheirOutlinesToThemselves) {
    RichFontDefinition rich = gallery->m_plain->getTextDefinition(),
                       red = gallery->m_red->getTextDefinition();
    EXPECT_TRUE(rich.shadowEnabled && rich.strokeEnabled);
    EXPECT_EQ(rich.shadowColor, 0xff2060ffu);
    EXPECT_FALSE(red.shadowEnabled || red.strokeEnabled);
    EXPECT_EQ(red.fillColor, (Color3{255, 96, 96}));
}

TEST_F(GalleryTest, AnimationsPlayWhenTold) {
    UIAnimate* animate = gallery->m_animate;
    UIAnimate* still = gallery->m_still;
    ASSERT_TRUE(animate->getArmature() && still->getArmature());
    EXPECT_TRUE(animate->isRunningAnimation());
    EXPECT_FALSE(still->isRunningAnimation());
    still->setDelegate(gallery);
    still->playStill();
    EXPECT_FALSE(still->isRunningAnimation());
    stage.step(0.1f);
    EXPECT_THAT(gallery->heard, ElementsAre("loading ended"));

    still->playWithName("unknown");
    still->playAtIndex(7);
    EXPECT_FALSE(still->isRunningAnimation());
    still->playRandomly();
    EXPECT_TRUE(still->isRunningAnimation());

    animate->setOpacity(100);
    EXPECT_EQ(animate->getArmature()->getOpacity(), 100);
}

TEST_F(GalleryTest, OnlyAnimationsWithoutBatchNodeTakeOtherNodes) {
    LogCatcher log;
    gallery->m_animate->replaceNodeInBone(Node::create(), "star", 0);
    EXPECT_THAT(log.take(), Contains(HasSubstr("Animation should not use batch node. Edit CCB file!!!")));
    gallery->m_animate->replaceNodeInBone(Node::create(), "no such bone", 0);
}

TEST(UIAnimate, DoesNothingWithoutItsFile) {
    auto animate = UIAnimate::create();
    animate->onNodeLoaded(animate, nullptr);
    animate->playAtIndex(0);
    animate->playRandomly();
    animate->stop();
    EXPECT_FALSE(animate->isRunningAnimation());
}
