#include <gmock/gmock.h>

#include "SPArmature.h"
#include "components/DLayer.h"
#include "components/DMessageBox.h"
#include "components/DRoot.h"
#include "components/DTableView.h"
#include "core/Format.h"
#include "managers/ResourceManager.h"
#include "support/SampleResources.h"
#include "support/Stage.h"
#include "ui/Menu.h"

using namespace eng;
using testing::ElementsAre;

namespace {

class HeroCell : public TableCell {
public:
    static HeroCell* create(const SenderCallback& onDismiss) {
        auto cell = eng::create<HeroCell>();
        cell->m_dismiss = TextMenuItem::create("", onDismiss);
        cell->m_dismiss->setPosition(320, 50);
        cell->addChild(Menu::create({cell->m_dismiss}));
        return cell;
    }
    void setHero(int id) {
        m_dismiss->setTag(id);
        m_dismiss->setString(format("dismiss %d", id));
    }

private:
    Ref<TextMenuItem> m_dismiss;
};

/// A screen as features build them: a list with a button in each row, a question before anything is lost, and
/// a fighter who never rests.
class Barracks : public DLayer, public TableViewDataSource {
public:
    static Barracks* create() { return eng::create<Barracks>(); }
    bool init() override {
        if (!DLayer::init()) return false;
        m_table = DTableView::create(this, {640, 300});
        m_table->setVerticalFillOrder(FillOrder::TopDown);
        addChild(m_table);

        m_fighter = ResourceManager::sharedResourceManager()->getUnitAnimate(1);
        if (!m_fighter) return false;
        m_fighter->getAnimation()->play("walk");
        m_fighter->setPosition(320, 800);
        addChild(m_fighter);
        return true;
    }
    const std::vector<int>& heroes() const { return m_heroes; }
    /// Where the fighter holds an arm: it swings as long as the animation runs.
    float swing() const { return m_fighter->getBone("armFront")->getTween()->getRotation(); }

private:
    unsigned numberOfCellsInTableView(TableView*) override { return unsigned(m_heroes.size()); }
    Size cellSizeForTable(TableView*) override { return {640, 100}; }
    TableCell* tableCellAtIndex(TableView* table, unsigned index) override {
        auto cell = table->reuseOrCreate<HeroCell>(SenderCallback(this, &Barracks::onDismiss));
        cell->setHero(m_heroes[index]);
        return cell;
    }

    void onDismiss(Object* sender) {
        m_leaving = as<MenuItem>(sender)->getTag();
        DMessageBox::showMessageBox(format("Dismiss hero %d?", m_leaving), {this, &Barracks::onAnswer});
    }
    void onAnswer(MessageType type, DMessageBox*) {
        if (type != kMessageTypeOk) return;
        std::erase(m_heroes, m_leaving);
        m_table->reloadData();
        if (m_heroes.empty()) removeFromParent();
    }

    std::vector<int> m_heroes{7, 8, 9};
    int m_leaving = 0;
    Ref<DTableView> m_table;
    Ref<sp::Armature> m_fighter;
};

}  // namespace

TEST(Screen, ListQuestionAndAnimationWorkTogether) {
    SampleResources resources;
    Stage stage;
    DRoot* root = DRoot::create();
    stage.add(root);
    DMessageBox::setContainer(stage.scene());
    Ref<Barracks> barracks = Barracks::create();
    ASSERT_TRUE(barracks);
    root->addChild(barracks);

    const Point ok{440, 480}, cancel{200, 480}, firstRow{320, 250}, secondRow{320, 150};
    auto tap = [&](Point place) { stage.tap(place.x, place.y); };
    tap(secondRow);
    tap(firstRow);
    tap(cancel);
    EXPECT_THAT(barracks->heroes(), ElementsAre(7, 8, 9)) << "the box keeps touches from the list";
    tap(secondRow);
    tap(ok);
    EXPECT_THAT(barracks->heroes(), ElementsAre(7, 9));

    barracks->removeFromParentAndCleanup(false);
    stage.step(1);
    root->addChild(barracks);
    float before = barracks->swing();
    stage.step(10.1f);
    EXPECT_NE(barracks->swing(), before) << "it still moves, after the screen was away and many rounds later";

    for (int i = 0; i < 2; ++i) {
        tap(firstRow);
        tap(ok);
    }
    EXPECT_FALSE(barracks->isRunning()) << "closed by its own answer";
    DMessageBox::setContainer(nullptr);
}
