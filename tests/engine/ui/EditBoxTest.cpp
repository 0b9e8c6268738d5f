/*
 * Checks a text box whose typing happens in a dialog outside the scene. Most tests play the
 * dialog's part by calling coverByDialog() and finishDialog() directly, while the last one goes
 * through a Java machine and its event loop. The listener writes delegate calls into one string,
 * so a single comparison covers both which calls came and their order. The fixture also picks out
 * the box's two labels, since what is shown can differ from the text the box holds.
 */
#include "ui/EditBox.h"

#include "common/JavaMachine.h"
#include "common/LogCatcher.h"
#include "common/Stage.h"
#include "graphics/Label.h"
#include "ui/EditBoxImplAndroid.h"

using namespace eng;

namespace {

struct Listener : Object, EditBoxDelegate {
    std::string log;
    std::function<void(EditBox*)> changed;
    void editBoxEditingDidBegin(EditBox*) override { log += "begin "; }
    void editBoxEditingDidEnd(EditBox*) override { log += "end "; }
    void editBoxTextChanged(EditBox* box, const std::string& text) override {
        // Logged before the callback, which may change the text again or remove the box.
        log += "changed:" + text + " ";
        if (changed) changed(box);
    }
    void editBoxReturn(EditBox*) override { log += "return "; }
};

struct EditBoxTest : testing::Test {
    Stage stage;
    Ref<Listener> listener = make<Listener>();
    EditBox* box = EditBox::create({300, 60}, NineSliceSprite::create());
    // Relies on the order of the children: the text comes first, the placeholder second.
    Label* text = as<Label>(box->getChildren().at(0));
    Label* placeholder = as<Label>(box->getChildren().at(1));

    void SetUp() override {
        box->setAnchorPoint({0, 0});
        box->setPosition(10, 100);
        box->setFont("Arial", 28);
        box->setPlaceHolder("Name");
        box->setDelegate(listener);
        box->setTouchEnabled(true);
        stage.add(box);
    }
};

}  // namespace

TEST_F(EditBoxTest, ReportsWhatWasTyped) {
    // With its anchor in the lower left corner the box covers x 10 to 310 and y 100 to 160.
    stage.tap(200, 130);
    EXPECT_EQ(listener->log, "begin ");
    EditBoxImplAndroid::coverByDialog();
    EXPECT_FALSE(text->isVisible() || placeholder->isVisible());
    EditBoxImplAndroid::finishDialog("Ann");
    EXPECT_EQ(listener->log, "begin changed:Ann end return ");
    EXPECT_EQ(box->getText(), "Ann");
    EXPECT_TRUE(text->isVisible() && !placeholder->isVisible());

    // A handler may correct the text while it is being reported, and its correction must win over
    // the typed "Anna".
    listener->changed = [](EditBox* box) { box->setText("An"); };
    EditBoxImplAndroid::finishDialog("Anna");
    EXPECT_EQ(box->getText(), "An");
    EditBoxImplAndroid::finishDialog("");
    // Without this the handler would put "An" back, and the placeholder could not show.
    listener->changed = nullptr;
    EditBoxImplAndroid::finishDialog("");
    EXPECT_EQ(text->getString(), "");
    EXPECT_TRUE(placeholder->isVisible());
}

TEST_F(EditBoxTest, TheAnswerReachesOnlyTheLastOpenBoxAndSurvivesItsEnd) {
    auto other = EditBox::create({300, 60}, NineSliceSprite::create());
    stage.add(other);
    box->attachWithIME();
    other->attachWithIME();
    EditBoxImplAndroid::finishDialog("x");
    EXPECT_EQ(box->getText(), "");
    EXPECT_EQ(other->getText(), "x");
    other->removeFromParent();
    // Lets a frame pass after the removal, so that the next answer comes when its box has left the
    // scene. Both calls below must cope with that.
    stage.frame();
    EditBoxImplAndroid::finishDialog("gone");
    EditBoxImplAndroid::coverByDialog();

    box->attachWithIME();
    listener->changed = [&](EditBox* box) {
        box->removeFromParent();
        // Emptying the pool at once drops references that would otherwise keep the box alive until
        // the frame ends. The end and return calls must still follow, and the test does not touch
        // the box afterwards.
        ReleasePool::emptyFramePool();
    };
    listener->log.clear();
    EditBoxImplAndroid::finishDialog("y");
    EXPECT_EQ(listener->log, "changed:y end return ");
}

TEST_F(EditBoxTest, ShowsTheTextThatFits) {
    box->setText({});
    box->setText("one");
    box->setText({});
    // An argument made from empty braces leaves the earlier text in place.
    EXPECT_EQ(box->getText(), "one");
    box->setInputFlag(EditBox::kPassword);
    box->setText("ab\u6587");
    // One dot per character, not per byte: the third character takes three bytes in UTF-8 but
    // gives one dot. The box still returns the real text.
    EXPECT_EQ(text->getString(), "\u25CF\u25CF\u25CF");
    EXPECT_EQ(box->getText(), "ab\u6587");
    text->setDimensions({});
    box->setInputFlag(EditBox::kCapitals);
    box->setText(std::string(100, 'm'));
    // The hundred letters are cut at 290, ten less than the width of the box.
    EXPECT_EQ(text->getTextureRect().size.width, 290);
}

TEST_F(EditBoxTest, ABoxThatIsResizedLooksLikeOneThatWasMadeSo) {
    for (Size first : {Size(), Size(100, 90)}) {
        auto resized = EditBox::create(first, NineSliceSprite::create());
        resized->setFont("Arial", 28);
        resized->setText("a long name that wraps at the end of the line");
        // Resized after font and text are set, so a layout already made for the first size has to
        // be redone.
        resized->setContentSize({300, 60});
        box->setText(resized->getText());
        for (size_t i = 0; i < 2; ++i) {
            auto label = as<Label>(resized->getChildren().at(i)), expected = i ? placeholder : text;
            EXPECT_EQ(label->getPosition(), expected->getPosition());
            EXPECT_EQ(label->getDimensions(), expected->getDimensions());
        }
        // Compared for the text label alone, because the resized box was given no placeholder.
        EXPECT_EQ(as<Label>(resized->getChildren().at(0))->getTextureRect(), text->getTextureRect());
    }
}

TEST_F(EditBoxTest, MakesRoomForTheKeyboard) {
    LogCatcher log;
    // The lower edge of the box is at 100: a keyboard 90 high stays below it, one 120 high would
    // cover it and so must not log that message.
    box->keyboardWillShow({{0, 0, 640, 90}, 0.2f});
    EXPECT_THAT(log.take(), testing::ElementsAre("needn't to adjust view layout."));
    box->keyboardWillShow({{0, 0, 640, 120}, 0.2f});
    EXPECT_TRUE(log.take().empty());
}

TEST_F(EditBoxTest, IsEditedInTheApplicationsDialog) {
    JNIEnv* java = JavaMachine::start();
    ASSERT_TRUE(java);
    jclass helper = java->FindClass("zelk/lib/ZelkHelper");
    jfieldID typed = java->GetStaticFieldID(helper, "typedText", "Ljava/lang/String;");
    java->SetStaticObjectField(helper, typed, java->NewStringUTF("Bob"));
    JavaMachine::runEvents(2);
    stage.tap(200, 130);
    JavaMachine::runEvents(2);
    // Cleared once the dialog has read it, so the name does not carry over to a later dialog in
    // the same machine.
    java->SetStaticObjectField(helper, typed, nullptr);
    EXPECT_EQ(box->getText(), "") << "there may be no surface before the next frame";
    stage.frame();
    EXPECT_EQ(box->getText(), "Bob");
    EXPECT_EQ(listener->log, "begin changed:Bob end return ");
}
