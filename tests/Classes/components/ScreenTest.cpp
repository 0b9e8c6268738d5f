/*
 * Plays a whole screen through from tap to server answer: a list of heroes, a button in each row,
 * a question, a request and a fighter that is animated throughout. A tap stores the hero's id and
 * opens the question, OK sends the request, and only a successful answer removes the hero and
 * reloads the list. The screen closes itself with its last hero. The test drives it by the texts
 * on the buttons and sets the server's answer before each request.
 */
#include "scenes/game/common/Screen.h"

#include "network/HttpClient.h"
#include "support/FeatureTest.h"
#include "utils/Json.h"

using testing::Contains;
using testing::ElementsAre;
using testing::IsEmpty;
using testing::UnorderedElementsAre;

namespace {

class HeroCell : public TableCell, public LayoutOwner {
public:
    bool init() override { return addLayout(this, "ui/ccb/barracks_row"); }
    // Sets everything that depends on the hero, so a cell can be filled again for another one.
    void setHero(int id, const eng::SenderCallback& onDismiss) {
        fill(m_iconPlace, resources()->getWarriorHeadIcon(id, {70, 70}));
        setLabel(m_caption, "dismiss %d", id);
        // The id travels with the button and comes back through tagOf(sender).
        whenTapped(m_dismiss, onDismiss, id);
    }

private:
    // Each member is tied to a node of the layout by the name in the string, so the two must be
    // kept the same.
    Member<Node> m_iconPlace{this, "m_iconPlace"};
    Member<Label> m_caption{this, "m_caption"};
    Member<DButton> m_dismiss{this, "m_dismiss"};
};

/// A screen as features build them: a list with a button in each row, a question before anything is lost, and
/// a fighter who never rests.
class Barracks : public DLayer, public LayoutOwner {
public:
    static Barracks* create() { return eng::create<Barracks>(); }
    bool init() override {
        // The layout has to be loaded before the places below are used, as it is what fills them.
        if (!DLayer::init() || !addLayout(this, "ui/ccb/barracks")) return false;
        m_list = addList<HeroCell>(
            m_listPlace, layoutSize("ui/ccb/barracks_row"), [this] { return m_heroes.size(); },
            [this](HeroCell* cell, unsigned i) {
                cell->setHero(m_heroes[i], {this, &Barracks::onDismiss});
            });
        m_fighter = resources()->getUnitAnimate(1);
        if (!m_fighter) return false;
        m_fighter->getAnimation()->play("walk");
        fill(m_fighterPlace, m_fighter);
        return true;
    }
    /// Where the fighter holds an arm: it swings as long as the animation runs.
    float swing() const { return m_fighter->getBone("armFront")->getTween()->getRotation(); }

private:
    void onDismiss(Object* sender) {
        // Kept for the answer to the question, which does not carry the id.
        m_leaving = tagOf(sender);
        DMessageBox::showMessageBox(eng::format("Dismiss hero %d?", m_leaving), {this, &Barracks::onAnswer});
    }
    void onAnswer(MessageType type, DMessageBox*) {
        if (type != kMessageTypeOk) return;
        gameServer()->doRequset({this, &Barracks::onDismissed}, true, "Army", "dismiss",
                                json_serializer() << "id" << m_leaving, true);
    }
    void onDismissed(const Json::Value& request, const Json::Value& answer) {
        if (!succeeded(answer)) return;
        // The id comes from the request that was answered and not from m_leaving, which a later
        // tap may have changed.
        std::erase(m_heroes, JsonView(request)["id"].value<int>());
        m_list->reloadData();
        // Stays the last statement, since the parent's reference may be what keeps this screen
        // alive.
        if (m_heroes.empty()) removeFromParent();
    }

    std::vector<int> m_heroes{7, 8, 9};
    int m_leaving = 0;
    Ref<DList> m_list;
    Ref<sp::Armature> m_fighter;

    Member<Node> m_listPlace{this, "m_listPlace"};
    Member<Node> m_fighterPlace{this, "m_fighterPlace"};
};

struct ScreenTest : FeatureTest {};

}  // namespace

TEST_F(ScreenTest, ListQuestionRequestAndAnimationWorkTogether) {
    Ref<Barracks> barracks = Barracks::create();
    show(barracks);
    tap("dismiss 8");
    // The box is open now, so this tap must not reach the row beneath it.
    tap("dismiss 7");
    tap("Cancel");
    EXPECT_THAT(sent("Army_dismiss"), IsEmpty()) << "the box keeps touches from the list";
    // The server says no, so the row for hero 8 has to remain.
    refuse("Army_dismiss", "1001");
    tap("dismiss 8");
    tap("OK");
    EXPECT_THAT(stage.texts(), Contains("dismiss 8"));
    answer("Army_dismiss", "{}");
    tap("dismiss 8");
    tap("OK");
    // Both tries were sent, the refused one and the one that succeeded.
    EXPECT_THAT(sent("Army_dismiss"), ElementsAre(R"({"id":8})", R"({"id":8})"));
    EXPECT_THAT(stage.texts(), UnorderedElementsAre("Barracks", "dismiss 7", "dismiss 9"));

    // Without cleanup the animation stays attached and can go on when the screen returns.
    barracks->removeFromParentAndCleanup(false);
    stage.step(1);
    show(barracks);
    float before = barracks->swing();
    stage.step(10.1f);
    EXPECT_NE(barracks->swing(), before) << "it still moves, after the screen was away and many rounds later";

    for (const char* hero : {"dismiss 7", "dismiss 9"}) {
        tap(hero);
        tap("OK");
    }
    // The reference held above keeps the screen valid after it has removed itself.
    EXPECT_FALSE(barracks->isRunning()) << "closed by its own answer";
}
