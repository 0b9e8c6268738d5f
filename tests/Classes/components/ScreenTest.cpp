#include "SPArmature.h"
#include "components/DButton.h"
#include "components/DCCBReader.h"
#include "components/DLayer.h"
#include "components/DMessageBox.h"
#include "components/DTableView.h"
#include "core/Format.h"
#include "managers/ResourceManager.h"
#include "network/HttpClient.h"
#include "scenes/game/common/SharedLoaders.h"
#include "support/FeatureTest.h"
#include "utils/Json.h"

using namespace eng;
using testing::Contains;
using testing::ElementsAre;
using testing::IsEmpty;
using testing::UnorderedElementsAre;

namespace {

class HeroCell : public TableCell, public LayoutOwner {
public:
    static HeroCell* create(const Data* layout, const SenderCallback& onDismiss) {
        return eng::create<HeroCell>([&](HeroCell* cell) {
            if (!addLayout(cell, layout)) return false;
            cell->m_dismiss->getButton()->setTarget(onDismiss);
            return true;
        });
    }
    void setHero(int id) {
        m_iconPlace->removeAllChildren();
        m_iconPlace->addChild(ResourceManager::sharedResourceManager()->getWarriorHeadIcon(id, {70, 70}));
        m_caption->setString(format("dismiss %d", id));
        m_dismiss->getButton()->setTag(id);
    }

protected:
    LayoutMembers layoutMembers() const override {
        return {{"m_iconPlace", &HeroCell::m_iconPlace},
                {"m_caption", &HeroCell::m_caption},
                {"m_dismiss", &HeroCell::m_dismiss}};
    }

private:
    Ref<Node> m_iconPlace;
    Ref<Label> m_caption;
    Ref<DButton> m_dismiss;
};

/// A screen as features build them: a list with a button in each row, a question before anything is lost, and
/// a fighter who never rests.
class Barracks : public DLayer, public LayoutOwner, public TableViewDataSource {
public:
    static Barracks* create() { return eng::create<Barracks>(); }
    bool init() override {
        if (!DLayer::init() || !addLayout(this, "ui/ccb/barracks")) return false;
        m_rowLayout = DCCBReader::load("ui/ccb/barracks_row");
        m_table = DTableView::create(this, m_listPlace->getContentSize());
        m_table->setVerticalFillOrder(FillOrder::TopDown);
        m_listPlace->addChild(m_table);

        m_fighter = ResourceManager::sharedResourceManager()->getUnitAnimate(1);
        if (!m_fighter) return false;
        m_fighter->getAnimation()->play("walk");
        m_fighterPlace->addChild(m_fighter);
        return true;
    }
    /// Where the fighter holds an arm: it swings as long as the animation runs.
    float swing() const { return m_fighter->getBone("armFront")->getTween()->getRotation(); }

protected:
    LayoutMembers layoutMembers() const override {
        return {{"m_listPlace", &Barracks::m_listPlace}, {"m_fighterPlace", &Barracks::m_fighterPlace}};
    }

private:
    unsigned numberOfCellsInTableView(TableView*) override { return unsigned(m_heroes.size()); }
    Size cellSizeForTable(TableView*) override { return {600, 100}; }
    TableCell* tableCellAtIndex(TableView* table, unsigned index) override {
        auto cell = table->reuseOrCreate<HeroCell>(m_rowLayout, SenderCallback(this, &Barracks::onDismiss));
        cell->setHero(m_heroes[index]);
        return cell;
    }

    void onDismiss(Object* sender) {
        m_leaving = as<MenuItem>(sender)->getTag();
        DMessageBox::showMessageBox(format("Dismiss hero %d?", m_leaving), {this, &Barracks::onAnswer});
    }
    void onAnswer(MessageType type, DMessageBox*) {
        if (type != kMessageTypeOk) return;
        gameServer()->doRequset({this, &Barracks::onDismissed}, true, "Army", "dismiss",
                                json_serializer() << "id" << m_leaving, true);
    }
    void onDismissed(const Json::Value& request, const Json::Value& answer) {
        if (!succeeded(answer)) return;
        std::erase(m_heroes, JsonView(request)["id"].value<int>());
        m_table->reloadData();
        if (m_heroes.empty()) removeFromParent();
    }

    std::vector<int> m_heroes{7, 8, 9};
    int m_leaving = 0;
    Ref<Node> m_listPlace, m_fighterPlace;
    Ref<Data> m_rowLayout;
    Ref<DTableView> m_table;
    Ref<sp::Armature> m_fighter;
};

struct ScreenTest : FeatureTest {};

}  // namespace

TEST_F(ScreenTest, ListQuestionRequestAndAnimationWorkTogether) {
    Ref<Barracks> barracks = Barracks::create();
    show(barracks);
    tap("dismiss 8");
    tap("dismiss 7");
    tap("Cancel");
    EXPECT_THAT(sent("Army_dismiss"), IsEmpty()) << "the box keeps touches from the list";
    refuse("Army_dismiss", "1001");
    tap("dismiss 8");
    tap("OK");
    EXPECT_THAT(stage.texts(), Contains("dismiss 8"));
    answer("Army_dismiss", "{}");
    tap("dismiss 8");
    tap("OK");
    EXPECT_THAT(sent("Army_dismiss"), ElementsAre(R"({"id":8})", R"({"id":8})"));
    EXPECT_THAT(stage.texts(), UnorderedElementsAre("Barracks", "dismiss 7", "dismiss 9"));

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
    EXPECT_FALSE(barracks->isRunning()) << "closed by its own answer";
}
