/*
 * Tests widgets that layouts are built from: message boxes, the layout reader, clipping nodes and
 * nodes that adapt to the screen height. The message box tests share a fixture that makes the
 * stage's scene the container for boxes; they tap fixed positions and read the answers that a
 * small listener has collected. The other tests build nodes directly or read them from sample
 * files, then check pixels, positions and sizes.
 */
#include <gmock/gmock.h>

#include <lua.hpp>

#include "common/LogCatcher.h"
#include "common/SampleResources.h"
#include "common/Scripts.h"
#include "common/Stage.h"
#include "common/TestFolder.h"
#include "components/DCCBReader.h"
#include "components/DClippingNode.h"
#include "components/DMenuItemImageSound.h"
#include "components/DMessageBox.h"
#include "components/SNAdaptiveNode.h"
#include "core/EventCenter.h"
#include "files/Settings.h"
#include "graphics/ColorLayer.h"

using namespace eng;
using testing::ElementsAre;
using testing::HasSubstr;

namespace {

/// Hears the sounds that are asked for.
class Ear : public Object {
public:
    Ear() { EventCenter::shared().add(this, &Ear::onSound, "play sfx"); }
    // Without this the event centre would keep calling an object that is gone.
    ~Ear() override { EventCenter::shared().removeAll(this); }
    std::vector<std::string> sounds;

private:
    // An event may come without a sound name; it is noted as "(usual)".
    void onSound(Object* sound) { sounds.push_back(sound ? as<String>(sound)->get() : "(usual)"); }
};

class Asker : public Object {
public:
    std::vector<int> answers;
    void onAnswer(MessageType type, DMessageBox*) { answers.push_back(type); }
};

struct MessageBoxTest : testing::Test {
    SampleResources resources;
    TestFolder folder;
    Stage stage;
    Ref<Asker> asker = make<Asker>();

    MessageBoxTest() {
        // Settings are written below this path, so the tests leave nothing outside their temporary
        // folder.
        Files::shared().setWritablePath(folder.path());
        DMessageBox::setContainer(stage.scene());
    }
    // The body runs before the fields are destroyed: the container is let go while the scene still
    // exists, and the settings are purged while their folder does.
    ~MessageBoxTest() override {
        DMessageBox::setContainer(nullptr);
        Settings::shared().purge();
    }
    // Gives null when no box could be shown.
    DMessageBox* ask(std::string_view text = "Leave the guild?") {
        return DMessageBox::showMessageBox(text, {asker.get(), &Asker::onAnswer});
    }
};

}  // namespace

TEST_F(MessageBoxTest, AnswersOnceAndGoes) {
    Ref<Ear> ear = make<Ear>();
    ASSERT_TRUE(ask());
    // OK lies at x 440 and Cancel at x 200, both at y 480.
    stage.tap(440, 480);
    EXPECT_THAT(asker->answers, ElementsAre(kMessageTypeOk));
    EXPECT_EQ(stage.scene()->getChildrenCount(), 0u);
    EXPECT_THAT(ear->sounds, ElementsAre("tip_button"));
    ask();
    stage.tap(200, 480);
    // The box went with the first tap, so this one finds nothing and adds no third answer.
    stage.tap(200, 480);
    EXPECT_THAT(asker->answers, ElementsAre(kMessageTypeOk, kMessageTypeCancel));
}

TEST_F(MessageBoxTest, StandsBeforeEverythingElse) {
    ask();
    ask();
    // Outside the buttons a tap is neither an answer nor a way to close the box.
    stage.tap(10, 10);
    EXPECT_TRUE(asker->answers.empty());
    stage.tap(440, 480);
    EXPECT_EQ(stage.scene()->getChildrenCount(), 1u) << "one box for each tap";
}

TEST_F(MessageBoxTest, OkAloneStandsInTheMiddle) {
    // The last argument leaves OK as the sole button. It moves to x 320, the middle of a screen
    // 640 wide, and its usual place at 440 is empty.
    Ref<DMessageBox> box = DMessageBox::create("Done.", {asker.get(), &Asker::onAnswer}, true);
    stage.add(box);
    stage.tap(440, 480);
    EXPECT_TRUE(asker->answers.empty());
    stage.tap(320, 480);
    EXPECT_THAT(asker->answers, ElementsAre(kMessageTypeOk));
}

TEST_F(MessageBoxTest, AsksForMoneyUnlessThatIsSwitchedOff) {
    auto ask = [&] {
        return DMessageBox::showMessageForMoney("Buy it?", {asker.get(), &Asker::onAnswer}, asker);
    };
    ASSERT_TRUE(ask());
    EXPECT_TRUE(asker->answers.empty());
    Settings::shared().setBool("KEY_SPEND_STATUS", false);
    // With the question switched off there is no box to return, and OK is reported before the call
    // comes back.
    EXPECT_FALSE(ask());
    EXPECT_THAT(asker->answers, ElementsAre(kMessageTypeOk));
    // This is the box from the first call, which nobody has answered.
    EXPECT_EQ(stage.scene()->getChildrenCount(), 1u);
}

TEST_F(MessageBoxTest, TellsScriptsTheAnswerAsANumber) {
    Scripts scripts;
    auto ask = [&] {
        scripts.run("function handler(answer) print(answer) end");
        lua_getglobal(scripts.state(), "handler");
        // Takes the function from the top of the Lua stack. The value itself stays there, so the
        // pop below is needed to leave the stack as it was.
        ScriptFunction handler(ScriptEngine::keepFunction(scripts.state(), -1));
        lua_pop(scripts.state(), 1);
        DMessageBox::showMessageForMoney("Buy it?", std::move(handler));
    };
    ask();
    stage.tap(440, 480);
    EXPECT_THAT(scripts.printed(), ElementsAre("0"));
    ask();
    stage.tap(200, 480);
    // Only the new line is expected, so printed() has to hand over its lines and forget them.
    EXPECT_THAT(scripts.printed(), ElementsAre("1"));
}

TEST_F(MessageBoxTest, NeedsItsLayoutAndAContainer) {
    DMessageBox::setContainer(nullptr);
    EXPECT_FALSE(ask());
    DMessageBox::setContainer(stage.scene());
    // The container is back, so the missing layout in this empty folder is now the one reason to
    // fail.
    Files::shared().setResourceRoot(folder.path());
    EXPECT_FALSE(ask());
}

namespace {

struct LayoutWidgets : testing::Test {
    SampleResources resources;
    Stage stage;

    static Ref<Node> read(std::string_view file, Object* owner = nullptr) {
        // Returned as a reference, so the nodes outlive the reader that made them. Failure gives
        // null.
        return make<DCCBReader>(standardLoaders())->readNodeGraphFromFile(file, owner);
    }
};

}  // namespace

TEST_F(LayoutWidgets, NamesMayHaveTheirExtension) {
    EXPECT_TRUE(as<DButton>(read("SN_ui/ccb/sn_common/button").get()));
    EXPECT_TRUE(read("SN_ui/ccb/sn_common/button.ccbi"));
    // Just the built form of a layout can be read; its source extension and an empty name give
    // null.
    EXPECT_FALSE(read("SN_ui/ccb/sn_common/button.ccb"));
    EXPECT_FALSE(read(""));
    Ref<Data> layout = DCCBReader::load("SN_ui/ccb/sn_common/button");
    EXPECT_TRUE(make<DCCBReader>(standardLoaders())->readNodeGraphFromData(layout, nullptr, {640, 1136}));
}

TEST(DClippingNode, CutsItsChildrenAtItsEdges) {
    Stage stage(200, 200);
    auto clipped = [](Rect place, Node* child) {
        auto node = eng::create<DClippingNode>();
        node->setPosition(place.origin);
        node->setContentSize(place.size);
        node->addChild(child);
        return node;
    };
    auto white = [] { return ColorLayer::create({255, 255, 255, 255}); };
    auto group = Node::create();
    group->setScale(2);
    // The scales cancel out, 2 * 0.5 = 1, and the position doubles, so the node covers 20 to 40 on
    // the stage. Leaving out either scale would put the edges elsewhere.
    auto small = clipped({10, 10, 20, 20}, white());
    small->setScale(0.5f);
    group->addChild(small);
    stage.add(group);
    // One that lies outside the outer one is cut by that one alone.
    stage.add(clipped({100, 100, 50, 50}, clipped({-90, -90, 20, 20}, white())));

    EXPECT_EQ(stage.pixel(39, 39).r, 255);
    EXPECT_EQ(stage.pixel(41, 39).r, 0);
    EXPECT_EQ(stage.pixel(18, 25).r, 0);
    // The inner node covers 10 to 30 and the outer one 100 to 150, so they share nothing. White
    // still shows at 105 and stops before 95, the outer edge.
    EXPECT_EQ(stage.pixel(105, 105).r, 255);
    EXPECT_EQ(stage.pixel(95, 95).r, 0);
}

TEST(SNAdaptiveNodes, FitThemselvesToTheScreen) {
    struct Case {
        int height;
        float nodeY, panelY, panelHeight;
        // Of those that only follow a taller screen.
        float movedY, grownHeight;
    } cases[] = {{1136, 100, 50, 400, 100, 80},
                 {1048, 37, 60, 370, 100, 80},
                 {960, -26, 70, 340, 100, 80},
                 {1312, 226, 30, 460, 12, 168}};
    for (auto& one : cases) {
        Stage stage(640, one.height);
        auto node = eng::create<SNAdaptiveNode>();
        node->setPosition(0, 100);
        node->setMoveWithResolutionDiff(-1);
        node->setFlexibleHeight(50);
        // Called by hand after the properties are set, in the order a layout reader would keep.
        node->onNodeLoaded(node, nullptr);
        EXPECT_FLOAT_EQ(node->getPositionY(), one.nodeY);

        auto panel = eng::create<SNAdaptiveScale9Sprite>();
        panel->setContentSize({300, 400});
        panel->setPosition(0, 50);
        panel->setFlexibleHeightUp(40);
        panel->setFlexibleHeightDown(20);
        panel->onNodeLoaded(panel, nullptr);
        EXPECT_FLOAT_EQ(panel->getPositionY(), one.panelY);
        EXPECT_FLOAT_EQ(panel->getContentSize().height, one.panelHeight);

        auto moved = eng::create<SNAdaptiveNode>();
        moved->setPosition(0, 100);
        moved->setMoveWhenTaller(-0.5f);
        moved->onNodeLoaded(moved, nullptr);
        EXPECT_FLOAT_EQ(moved->getPositionY(), one.movedY);

        auto grown = eng::create<SNAdaptiveScale9Sprite>();
        grown->setContentSize({300, 80});
        grown->setGrowWhenTaller(0.5f);
        grown->onNodeLoaded(grown, nullptr);
        EXPECT_FLOAT_EQ(grown->getContentSize().height, one.grownHeight);
    }
}
