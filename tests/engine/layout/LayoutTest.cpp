/*
 * Compiles layouts written as XML into bytes, reads those back into node trees and checks the
 * result. Most tests go through read(), which joins the two steps; the LayoutFiles tests store the
 * bytes in a temporary folder so that one layout can name another. Names in a layout end up in the
 * fields and callbacks of an owner, of the root node itself or of the reader's helpers, and small
 * owner classes stand ready for each case. The animation tests then put a tree on a Stage and move
 * time by hand, so the expected values follow from the keys by arithmetic.
 */
#include "LayoutCompiler.h"
#include "common/LogCatcher.h"
#include "common/Stage.h"
#include "common/TestFolder.h"
#include "core/Format.h"
#include "files/Files.h"
#include "gmock/gmock.h"
#include "layout/LayoutReader.h"
#include "scene/ColorNode.h"
#include "scene/Layer.h"

using namespace eng;
using testing::AllOf;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

namespace {

// Gives null when the source does not compile. Without a reader it makes a fresh one, so callers
// that want to ask the reader something afterwards pass their own. The 640 by 960 container is
// what percentages at the root refer to. Callers that go on using the tree hold it in a Ref.
Node* read(std::string_view source, Object* owner = nullptr, Ref<LayoutReader> reader = nullptr) {
    auto bytes = compileLayout(source, "test.xml");
    if (!bytes) return nullptr;
    if (!reader) reader = make<LayoutReader>();
    return reader->readNodeGraphFromData(*bytes, owner, {640, 960});
}

/// A button piece that binds its own parts.
class Piece : public Node, public LayoutOwner {
public:
    Member<Node> m_inner{this, "m_inner"};
    // Filled from the attribute custom.flash, not from a node: the value arrives as a Bool object
    // under the name "flash".
    Member<Bool> m_flash{this, "flash"};
    SenderCallback m_callback;
    void onPiece(Object*) {}
    // Ties the name used in onClick to a method, so a layout can ask for it as text.
    Callbacks m_callbacks{this, {{"onPiece", &Piece::onPiece}}};
};

/// Writes down the calls it gets for its properties.
class RecordingLoader : public LoaderOf<Piece> {
public:
    std::vector<std::string> calls;

    void onText(Node*, const PropertyName& n, std::string_view v) override { add("text", n, v); }
    void onString(Node*, const PropertyName& n, std::string_view v) override { add("string", n, v); }
    void onFont(Node*, const PropertyName& n, std::string_view v) override { add("font", n, v); }
    void onFloat(Node*, const PropertyName& n, float v) override { add("float", n, format("%.1f", v)); }
    void onScaledFloat(Node*, const PropertyName& n, float v) override {
        add("scaled", n, format("%.1f", v));
    }
    void onInteger(Node*, const PropertyName& n, int v) override { add("integer", n, format("%d", v)); }
    void onIntegerLabeled(Node*, const PropertyName& n, int v) override { add("label", n, format("%d", v)); }
    void onPoint(Node*, const PropertyName& n, Point v) override {
        add("point", n, format("%.1f %.1f", v.x, v.y));
    }
    void onSize(Node*, const PropertyName& n, Size v) override {
        add("size", n, format("%.1f %.1f", v.width, v.height));
    }
    void onColor(Node*, const PropertyName& n, Color3 v) override {
        add("color", n, format("%d %d %d", v.r, v.g, v.b));
    }
    void onByte(Node*, const PropertyName& n, uint8_t v) override { add("byte", n, format("%d", v)); }
    void onCheck(Node*, const PropertyName& n, bool v) override { add("check", n, v ? "true" : "false"); }
    void onBlendFunc(Node*, const PropertyName& n, BlendFunction v) override {
        add("blend", n, format("%d %d", v.source, v.destination));
    }
    void onMenuCallback(Node* node, const PropertyName& n, const SenderCallback& v) override {
        // A callback has no text to write down, so it is compared with one bound to this very
        // node. A wrong target or a wrong method both give "other".
        add("callback", n, v == SenderCallback(of(node), &Piece::onPiece) ? "onPiece" : "other");
    }
    // Recorded like a property, so the list also shows that this call comes after all values are
    // set.
    void onPropertiesSet(Node*) override { calls.push_back("set"); }

private:
    // Makes one entry of kind, name and value, such as "float speed -1.5".
    void add(const char* kind, const PropertyName& name, std::string_view value) {
        calls.push_back(format("%s %s %s", kind, name.text(), value));
    }
};

// Adds Piece to what create() provides; the tests read plain Node elements through the same
// library. A test passes its own loader when it wants to see the calls.
Ref<LoaderLibrary> pieces(NodeLoader* loader = LoaderOf<Piece>::loader()) {
    Ref<LoaderLibrary> library = LoaderLibrary::create();
    library->registerLoader("Piece", loader);
    return library;
}

}  // namespace

TEST(Layout, EachKindOfValueReachesItsCall) {
    // Held here as well as in the library, because its calls are read after the layout is done.
    auto loader = make<RecordingLoader>();
    Ref<Node> root = read(R"(<Piece names="root" string="12" sound="tap" fontName="Sans" fontSize="20.5"
        speed="-1.5" tag="-7" verticalAlignment="bottom" position="50%,100%-10" size="10,25%+5"
        strokeColor="#ff8000" color="1,2,300" opacity="128" loop="true" blendFunc="additive" shadowColor="0xff333333"
        level.integer="3" onClick="onPiece"/>)",
                          nullptr, make<LayoutReader>(pieces(loader)));
    ASSERT_TRUE(root);
    // Percentages refer to the 640 by 960 container: 50% is 320, 100%-10 is 950 and 25%+5 is 245.
    // The colour part 300 is cut to 255, and 0xff333333 becomes -13421773 as a signed 32-bit
    // number. The suffix in level.integer picks the kind and is dropped from the name. The text
    // comes last before "set" although it stands second in the source, so calls do not simply
    // follow the order of the attributes.
    EXPECT_THAT(loader->calls,
                ElementsAre("string sound tap", "font fontName Sans", "scaled fontSize 20.5",
                            "float speed -1.5", "integer tag -7", "label verticalAlignment 2",
                            "point position 320.0 950.0", "size size 10.0 245.0",
                            "color strokeColor 255 128 0", "color color 1 2 255", "byte opacity 128",
                            "check loop true", "blend blendFunc 770 1", "integer shadowColor -13421773",
                            "integer level 3", "callback onClick onPiece", "text string 12", "set"));
}

TEST(Layout, NodesStandAsTheFileSays) {
    Ref<Node> root = read(R"(
        <Layer size="100,200">
            <Node position="50%,10" scale="2" rotation="30" anchor="0.5,1" tag="5" zOrder="3" visible="false"/>
            <ColorNode tag="6" color="#102030" opacity="7"><Node tag="7" position="1,2"/></ColorNode>
        </Layer>)");
    ASSERT_TRUE(as<Layer>(root.get()));
    EXPECT_EQ(root->getContentSize(), (Size{100, 200}));
    Node* first = root->getChildByTag(5);
    // 50% of the parent's width of 100. The parent's size has to be known before its children are
    // placed.
    EXPECT_EQ(first->getPosition(), (Point{50, 10}));
    // One number for the scale counts for both axes, so the vertical one is asked for.
    EXPECT_EQ(first->getScaleY(), 2);
    EXPECT_EQ(first->getRotation(), 30);
    EXPECT_EQ(first->getZOrder(), 3);
    EXPECT_FALSE(first->isVisible());
    auto second = as<ColorNode>(root->getChildByTag(6));
    EXPECT_EQ(second->getColor(), (Color3{0x10, 0x20, 0x30}));
    EXPECT_EQ(second->getOpacity(), 7);
    EXPECT_EQ(second->getChildByTag(7)->getPosition(), (Point{1, 2}));
}

namespace {

class Screen : public Node, public LayoutOwner {
public:
    Member<ColorNode> m_title{this, "m_title"};
    // Numbering starts at 1 while places start at 0: m_star1 goes to place 0 and m_star2 to place
    // 1.
    Members<Node, 2> m_stars{this, "m_star", 1};
    void onClose(Object*) {}
    Callbacks m_callbacks{this, {{"onClose", &Screen::onClose}}};
};

// Adds fields to an owner that already has some. Names of the base class must still be found
// through the derived object.
class RichScreen : public Screen {
public:
    Member<Node> m_more{this, "m_more"};
    // Place 1 has a name of its own, "m_bar", where counting would give m_bar2. Its neighbours
    // keep m_bar1 and m_bar3.
    Members<Node, 3> m_bars{this, "m_bar", 1, {1, "m_bar"}};
    // The number stands inside the name and starts at 0, so m_item1Name goes to place 1.
    Members<Node, 2> m_names{this, "m_item%dName", 0};
    // The names are listed one by one. The second is also the name of the single field above, and
    // one node then fills both.
    Members<Node, 2> m_marks{this, {"m_white", "m_more"}};
};

}  // namespace

TEST(LayoutMembers, FieldsAreFilledByName) {
    Ref<RichScreen> screen = make<RichScreen>();
    // m_star3 is past the end of its row and m_star has no number, so neither fits a field. Names
    // that nobody takes do not stop the reading.
    Ref<Node> root = read(R"(
        <Node>
            <ColorNode name="m_title" tag="1"/>
            <ColorNode name="m_title" tag="2"/>
            <Node name="m_star2"/><Node name="m_star3"/><Node name="m_star"/>
            <Node name="m_more"/>
            <Node name="m_pNobodyWantsThis"/>
        </Node>)",
                          screen);
    EXPECT_EQ(screen->m_title, root->getChildByTag(2)) << "the later one counts";
    EXPECT_FALSE(screen->m_stars[0]);
    EXPECT_TRUE(screen->m_stars[1]);
    EXPECT_TRUE(screen->m_more);
}

TEST(LayoutMembers, RowsGoByNumbersOrNames) {
    Ref<RichScreen> screen = make<RichScreen>();
    Ref<Node> root = read(R"(<Node><Node name="m_bar" tag="1"/><Node name="m_bar3" tag="2"/>
                             <Node name="m_item1Name" tag="3"/><Node name="m_more" tag="4"/></Node>)",
                          screen);
    EXPECT_EQ(screen->m_bars.indexOf(root->getChildByTag(1)), 1);
    EXPECT_EQ(screen->m_bars.indexOf(root->getChildByTag(2)), 2);
    EXPECT_EQ(screen->m_names.indexOf(root->getChildByTag(3)), 1);
    EXPECT_EQ(screen->m_marks.indexOf(screen->m_more), 1) << "one name may serve two fields";
    // Place 0 is empty because the layout has no m_bar1, yet looking for null must not find that
    // empty place.
    EXPECT_EQ(screen->m_bars.indexOf(nullptr), -1);
}

TEST(LayoutMembers, MistakesAreReportedAndHarmless) {
    Ref<Screen> screen = make<Screen>(), other = make<Screen>();
    LogCatcher log;
    // A plain Node cannot go into a field for a ColorNode. The field stays empty, the mistake is
    // logged and the rest, m_star1 included, is read as usual.
    EXPECT_TRUE(read(R"(<Node name="m_title"><Node name="m_star1"/></Node>)", screen));
    EXPECT_THAT(log.take(),
                ElementsAre(AllOf(HasSubstr("wrong kind: m_title"), HasSubstr("LayoutTest.cpp"))));
    // Calls through an empty field are caught and logged. Both owners lack m_title but the log
    // names it once, so the same complaint is not repeated for another object.
    screen->m_title->setOpacity(7);
    other->m_title->setOpacity(7);
    screen->m_stars[1]->setVisible(false);
    // The largest possible index is outside the row and is answered like an empty place, with a
    // message of its own.
    screen->m_stars[size_t(-1)]->setVisible(false);
    EXPECT_FALSE(screen->m_title);
    // The calls above must not land on the one star that exists.
    EXPECT_TRUE(screen->m_stars[0]->isVisible());
    EXPECT_THAT(log.take(),
                ElementsAre(HasSubstr("no m_title"), HasSubstr("no m_star2"), HasSubstr("no such place")));
}

TEST(LayoutMembers, AFileCanKeepItsNamesToItself) {
    Ref<Screen> screen = make<Screen>();
    // With names="root" the names belong to the root node of the file and not to the owner passed
    // in. The Piece therefore gets m_inner and the flag.
    Ref<Node> root = read(R"(<Piece names="root" custom.flash="true"><Node name="m_inner"/>
                             <Node name="m_star1"/></Piece>)",
                          screen, make<LayoutReader>(pieces()));
    auto piece = as<Piece>(root.get());
    EXPECT_TRUE(piece->m_inner);
    ASSERT_TRUE(piece->m_flash);
    EXPECT_TRUE(piece->m_flash->get());
    // Piece has no m_star1, and the name is not offered to the screen instead.
    EXPECT_FALSE(screen->m_stars[0]);
}

namespace {

// Plays all three helpers of a reader in one object, so that a single list shows the order between
// their calls.
class Outsider : public MemberAssigner, public CallbackResolver, public NodeLoadedListener {
public:
    std::vector<std::string> heard;
    bool assignMember(Object*, std::string_view name, Node*) override {
        // The comma notes the call first and then returns true, which tells the reader that the
        // member is taken.
        return heard.push_back("member " + std::string(name)), true;
    }
    SenderCallback resolveMenuCallback(Object*, std::string_view name) override {
        // Notes the name but offers no callback for it.
        return heard.push_back("callback " + std::string(name)), nullptr;
    }
    void onNodeLoaded(Node* node, NodeLoader*) override {
        heard.push_back(format("loaded %d", node->getTag()));
    }
};

}  // namespace

TEST(Layout, WhatTheOwnerDoesNotTakeGoesToTheReadersOwnHelpers) {
    Ref<Screen> screen = make<Screen>();
    Outsider outsider;
    // The same object is passed once for each of its three roles.
    auto reader = make<LayoutReader>(pieces(make<RecordingLoader>()), &outsider, &outsider, &outsider);
    EXPECT_TRUE(read(R"(<Node tag="1"><Node tag="2" name="m_star1"/><Piece onClick="onClose"/>
                        <Piece name="m_pOther" onClick="onOther"/></Node>)",
                     screen, reader));
    EXPECT_TRUE(screen->m_stars[0]);
    // m_star1 and onClose are missing because the screen took them; the helpers hear only what is
    // left over. Children are reported before their parents, so the root with tag 1 comes last. A
    // node without a tag reports -1. For the second Piece the callback is looked up first, then
    // the member is assigned, and then it counts as loaded.
    EXPECT_THAT(outsider.heard, ElementsAre("loaded 2", "loaded -1", "callback onOther", "member m_pOther",
                                            "loaded -1", "loaded 1"));
}

TEST(Layout, ScriptsGetTheNamesOfTheirLayouts) {
    Ref<Screen> screen = make<Screen>();
    auto reader = make<LayoutReader>(pieces(make<RecordingLoader>()));
    EXPECT_TRUE(read(R"(<Node script="true"><Node name="m_star1"/><Piece onClick="onClose"/></Node>)", screen,
                     reader));
    // The screen has a fitting field, but with script="true" the names are collected in the reader
    // and not assigned.
    EXPECT_FALSE(screen->m_stars[0]);
    ASSERT_EQ(reader->getOwnerOutlets().size(), 1u);
    EXPECT_EQ(reader->getOwnerOutlets()[0].name, "m_star1");
    ASSERT_EQ(reader->getOwnerCallbacks().size(), 1u);
    EXPECT_EQ(reader->getOwnerCallbacks()[0].name, "onClose");
}

// Points the shared Files at a temporary folder for each test. The folder is a member, so it
// exists before the constructor's body uses its path and is still there when the destructor sets
// the root again.
class LayoutFiles : public testing::Test {
protected:
    LayoutFiles() { Files::shared().setResourceRoot(m_folder.path()); }
    ~LayoutFiles() override { Files::shared().setResourceRoot(""); }
    void write(const std::string& name, std::string_view source) {
        // The result is dereferenced unchecked, so the sources given here must compile.
        Files::shared().writeFile(m_folder / name, *compileLayout(source, name));
    }
    TestFolder m_folder;
};

TEST_F(LayoutFiles, AFileStandsWhereAnotherNamesIt) {
    write("piece", R"(<Piece names="root" position="1,1" scale="2"><Node name="m_inner" position="100%,0"/>
                      <Node name="m_star1"/></Piece>)");
    write("screen", R"(<Node><Node size="300,400"><LayoutFile ccbFile="piece" name="m_star2" position="10,20"
                       scale="3" tag="9"><Node tag="1"/></LayoutFile></Node></Node>)");
    Ref<Screen> screen = make<Screen>();
    auto reader = make<LayoutReader>(pieces());
    Ref<Node> root = reader->readNodeGraphFromFile("screen", screen);
    ASSERT_TRUE(root);
    auto piece = as<Piece>(screen->m_stars[1].get());
    ASSERT_TRUE(piece);
    EXPECT_FALSE(screen->m_stars[0]) << "the piece keeps its names to itself";
    // The outer file adds to what the inner one says: 1,1 and 10,20 give 11,21. The scales
    // multiply, 2 times 3, while the tag is simply set.
    EXPECT_EQ(piece->getPosition(), (Point{11, 21}));
    EXPECT_EQ(piece->getScale(), 6);
    EXPECT_EQ(piece->getTag(), 9);
    // Nodes written inside the LayoutFile element become children of the root of the named file.
    EXPECT_TRUE(piece->getChildByTag(1));
    // Each file brings its own animation manager, one for the screen and one for the piece.
    EXPECT_EQ(reader->getAnimationManagers()->count(), 2u);
    // The piece's container is the node around it, 300 by 400, so percentages in the piece refer
    // to that and not to the whole screen.
    EXPECT_EQ(reader->getAnimationManagers()->at<AnimationManager>(1)->getRootContainerSize(),
              (Size{300, 400}));
}

TEST_F(LayoutFiles, MissingAndEndlessFilesLeaveAGap) {
    write("gap", R"(<Node><LayoutFile ccbFile="missing"/><Node tag="1"/></Node>)");
    // The file names itself twice. Followed without a limit this would not only never end but
    // double at every level.
    write("mirror", R"(<Node><LayoutFile ccbFile="mirror"/><LayoutFile ccbFile="mirror"/></Node>)");
    auto reader = make<LayoutReader>();
    Ref<Node> root = reader->readNodeGraphFromFile("gap");
    ASSERT_TRUE(root);
    // The missing file leaves no empty node behind, so only the one with tag 1 is there.
    EXPECT_EQ(root->getChildrenCount(), 1u);
    EXPECT_FALSE(make<LayoutReader>()->readNodeGraphFromFile("missing"));
    // Catching starts here, so that whatever the reads above log is not counted.
    LogCatcher log;
    make<LayoutReader>()->readNodeGraphFromFile("mirror");
    // One line for the whole affair, although the file is named twice.
    EXPECT_EQ(log.take().size(), 1u);
}

TEST(Layout, DamagedFilesAreRefusedOrReadWithoutHarm) {
    // Puts many kinds of content into few bytes, such as a sequence, keys, a callback, a custom
    // value and nested nodes, so that the damage below reaches the code for each of them.
    std::string bytes = *compileLayout(R"(
        <Node names="root" position="50%,1"><sequence name="in" duration="0.1" autoPlay="true" next="in"/>
            <Piece name="m_inner" opacity="5" custom.flash="true" onClick="onPiece" tag="3" blendFunc="alpha">
                <keys sequence="in" position="0: 1,2; 1: 3,4 out" color="0: #ffffff"/>
                <Node visible="true"/>
            </Piece>
        </Node>)",
                                       "test.xml");
    LogCatcher log;
    Ref<LoaderLibrary> library = pieces();
    auto read = [&](std::string_view damaged) {
        // Frees the objects of each attempt before the next. Without a pool of its own, every tree
        // of these long loops could stay until the test ends.
        ReleasePool pool;
        return make<LayoutReader>(library)->readNodeGraphFromData(damaged, nullptr, {640, 960}) != nullptr;
    };
    EXPECT_TRUE(read(bytes));
    // Every shorter piece must be refused, from no bytes at all up to all but the last one.
    for (size_t length = 0; length < bytes.size(); ++length) EXPECT_FALSE(read(bytes.substr(0, length)));
    for (size_t at = 0; at < bytes.size(); ++at)
        for (int flip : {1, 2, 4, 8, 16, 32, 64, 128, 255}) {
            std::string damaged = bytes;
            damaged[at] ^= char(flip);
            read(damaged);
        }
}

TEST(LayoutCompiler, MistakesAreShownWithTheirPlace) {
    struct Case {
        const char* source;
        const char* line;
    } cases[] = {
        {"<Node>\n<Node", "menu.xml:2: "},
        {"<Node\n position='1o,2'/>", "menu.xml:2: no number: \"1o\""},
        {"<Node position='1'/>", "menu.xml:1: no pair of numbers: \"1\""},
        {"<Node color='red'/>", "menu.xml:1: no colour: \"red\""},
        {"<Node><keys sequence='x'/></Node>", "menu.xml:1: no such sequence: x"},
        {"<Node names='me'/>", "menu.xml:1: names=\"me\" makes no sense"},
    };
    LogCatcher log;
    for (auto& one : cases) {
        EXPECT_FALSE(compileLayout(one.source, "menu.xml")) << one.source;
        auto lines = log.take();
        // Each mistake gives a single line. It is an assertion because the next check reads the
        // first entry, and take() leaves the log empty for the next case.
        ASSERT_EQ(lines.size(), 1u) << one.source;
        EXPECT_THAT(lines[0], HasSubstr(one.line));
    }
}

namespace {

// Derives from Object so that it can be held in a Ref, and notes the sequences in the order in
// which they end.
class Listener : public Object, public AnimationDelegate {
public:
    std::vector<std::string> ended;
    void completedAnimationSequence(AnimationManager*, const std::string& name) override {
        ended.push_back(name);
    }
};

}  // namespace

TEST(LayoutAnimation, SequencesPlayAndFollowEachOther) {
    Stage stage;
    auto reader = make<LayoutReader>();
    Ref<Node> root = read(R"(
        <Node>
            <sequence name="in" duration="1" next="idle" autoPlay="true"/>
            <sequence name="idle" duration="0.5" next="idle"/>
            <sequence name="out" duration="1"/>
            <ColorNode tag="1" position="5,5" opacity="200">
                <keys sequence="in" position="0: 0,0; 0.5: 100,0; 1: 100,50 hold" opacity="0: 0; 1: 250"/>
                <keys sequence="idle" rotation="0: 0; 0.5: 90" visible="0: true; 0.25: false"/>
            </ColorNode>
        </Node>)",
                          nullptr, reader);
    auto node = as<ColorNode>(root->getChildByTag(1));
    Ref<AnimationManager> animations = reader->getAnimationManager();
    Ref<Listener> listener = make<Listener>();
    animations->setDelegate(listener);
    // The first key is applied while the layout is read, in place of the 5,5 of the node itself.
    EXPECT_EQ(node->getPosition(), Point()) << "it starts at once";

    // Time that passes before the node is on the stage does not count for the sequence.
    stage.frame(0.3f);
    EXPECT_EQ(node->getPosition(), Point()) << "and waits for the scene";
    stage.add(root);
    // After this empty frame the next quarter of a second counts in full. It is half the way to
    // the key at 0.5, so x is 50.
    stage.frame(0);
    stage.frame(0.25f);
    EXPECT_EQ(node->getPosition(), (Point{50, 0}));
    stage.frame(0.5f);
    // At 0.75 the node is halfway between the keys at 0.5 and 1, so y is 25.
    EXPECT_EQ(node->getPosition(), (Point{100, 25}));
    EXPECT_EQ(animations->getRunningSequenceName(), "in");
    EXPECT_TRUE(listener->ended.empty());

    // This reaches 1.1, a tenth past the end of "in". The rest is not lost but goes to "idle": 0.1
    // of 0.5 seconds towards 90 degrees is 18.
    stage.frame(0.35f);
    EXPECT_THAT(listener->ended, ElementsAre("in"));
    EXPECT_EQ(animations->getRunningSequenceName(), "idle");
    EXPECT_NEAR(node->getRotation(), 18, 0.1);
    // "idle" has no keys for position or opacity, so these go back to the layout's values and do
    // not stay where "in" left them.
    EXPECT_EQ(node->getPosition(), (Point{5, 5})) << "back to what the layout says";
    EXPECT_EQ(node->getOpacity(), 200);
    // Now 0.3 into "idle", past the key at 0.25 that hides the node.
    stage.frame(0.2f);
    EXPECT_FALSE(node->isVisible());

    // "out" has no keys, so over the blend time of 0.5 the rotation goes back to the layout's 0.
    // Half of that time leaves half of the angle.
    animations->runAnimations("out", 0.5f);
    float rotation = node->getRotation();
    stage.frame(0);
    stage.frame(0.25f);
    EXPECT_NEAR(node->getRotation(), rotation / 2, 0.1);
    // A frame far longer than the sequence must still end it just once. Nothing follows "out", so
    // no name and no actions remain.
    stage.frame(3600);
    EXPECT_EQ(node->getRotation(), 0);
    // "idle" is not in the list because it was replaced before its time was up.
    EXPECT_THAT(listener->ended, ElementsAre("in", "out"));
    EXPECT_EQ(animations->getRunningSequenceName(), "");
    EXPECT_EQ(root->getRunningActionsCount(), 0u);
}

TEST(LayoutAnimation, WhatOthersHideStaysHiddenWhileASequenceRepeats) {
    Stage stage;
    Ref<Node> root = read(R"(
        <Node>
            <sequence name="idle" duration="0.5" next="idle" autoPlay="true"/>
            <Node tag="1"><keys sequence="idle" visible="0: true" rotation="0: 0; 0.4: 90"/></Node>
            <Node tag="2"><keys sequence="idle" visible="0: true; 0.2: false; 0.4: true"/></Node>
        </Node>)");
    Node *still = root->getChildByTag(1), *blinking = root->getChildByTag(2);
    stage.add(root);
    stage.frame(0);
    // Done after the first key has been applied, as someone outside the animation would do it.
    still->setVisible(false);
    stage.frame(0.25f);
    EXPECT_FALSE(blinking->isVisible());
    // Now at 0.45, past the key at 0.4 that shows the node again.
    stage.frame(0.2f);
    EXPECT_TRUE(blinking->isVisible());
    blinking->setVisible(false);
    // At 0.49 no key is left in this round, so nothing may undo the hiding from outside.
    stage.frame(0.04f);
    EXPECT_FALSE(blinking->isVisible()) << "its last key is past";
    // At 0.59 the second round has begun. The node with several visibility keys gets its first one
    // again, while the one with a single key stays hidden although its rotation goes on.
    stage.frame(0.1f);
    EXPECT_TRUE(blinking->isVisible()) << "it begins anew";
    EXPECT_FALSE(still->isVisible());
    EXPECT_GT(still->getRotation(), 0);
}

TEST(LayoutAnimation, ManagerNodesAndListenersMayGoInAnyOrder) {
    Stage stage;
    auto reader = make<LayoutReader>();
    Ref<Node> root = read(R"(<Node><sequence name="in" duration="0.1" next="in" autoPlay="true"/>
                             <Node tag="1"><keys sequence="in" scale="0: 0; 0.1: 1,2"/></Node></Node>)",
                          nullptr, reader);
    AnimationManager* animations = reader->getAnimationManager();
    // The root now holds the manager as its user object, and pickFromNode() finds it there.
    root->setUserObject(animations);
    EXPECT_EQ(AnimationManager::pickFromNode(root), animations);
    // The test keeps no hold on this listener once the statement is over.
    animations->setDelegate(make<Listener>());
    stage.add(root);
    // One step covers two and a half rounds of a sequence that lasts 0.1 and follows itself.
    stage.step(0.25f);
    // Takes away the only animated node. The sequence belongs to the manager and keeps running
    // without it.
    root->removeAllChildren();
    stage.step(0.25f);
    EXPECT_EQ(animations->getRunningSequenceName(), "in");
    // Leaving the stage ends the sequence. The plain pointer is asked once more while the root is
    // alive and not used after that.
    root->removeFromParent();
    EXPECT_EQ(animations->getRunningSequenceName(), "");
    root = nullptr;
    // The stage must get through a step after the tree it animated is gone.
    stage.step(0.25f);
}
