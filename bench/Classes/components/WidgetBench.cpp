/*
 * Sets the cost of table scrolling, dragging and touch routing against simple work on similar
 * nodes. Each comparison builds its scene first and returns two closures, so the building is not
 * part of what they do. The closures own or share what they need after the setup has returned.
 */
#include "Comparison.h"
#include "components/DLayer.h"
#include "components/DRoot.h"
#include "components/DTableView.h"
#include "scene/Director.h"
#include "ui/Menu.h"
#include "ui/MenuItem.h"

using namespace eng;

namespace {

constexpr unsigned kRows = 1000;
constexpr float kRowHeight = 80;

struct Rows : Object, TableViewDataSource {
    unsigned numberOfCellsInTableView(TableView*) override { return kRows; }
    Size cellSizeForTable(TableView*) override { return {600, kRowHeight}; }
    // Hands back a used cell unchanged, whatever the row, so filling in contents is not part of
    // the cost. Only when none is free does it build one, with ten empty children.
    TableCell* tableCellAtIndex(TableView* table, unsigned) override {
        if (TableCell* cell = table->dequeueCell()) return cell;
        auto cell = TableCell::create();
        for (int i = 0; i < 10; ++i) cell->addChild(Node::create());
        return cell;
    }
};

struct List {
    // Must stay above `table`, whose initialiser reads it: members are initialised in the order of
    // their declaration.
    Ref<Rows> rows = make<Rows>();
    Ref<DTableView> table = DTableView::create(rows, {600, 800});

    List() {
        table->setVerticalFillOrder(FillOrder::TopDown);
        show(table);
        // One full pass in advance, so that later ones can find cells to reuse.
        scroll();
    }
    static void show(Node* node) {
        Director::shared().reset();
        Director::shared().replaceScene(Scene::create());
        Director::shared().getRunningScene()->addChild(node);
    }
    /// From end to end, a tenth of a row in each frame.
    void scroll() {
        for (float y = table->minContainerOffset().y; y < 0; y += kRowHeight / 10) {
            table->setContentOffset({0, y});
            // Stands in for the end of a frame; without it, released objects would pile up over
            // the whole scroll.
            ReleasePool::emptyFramePool();
        }
    }
};

void moveRows(const List& list) {
    // 1,000 rows at ten steps each make 10,000 frames, in line with the steps of `scroll`.
    for (unsigned frame = 0; frame < kRows * 10; ++frame)
        for (Node* cell : list.table->getContainer()->getChildren()) cell->setPosition(0, float(frame));
}

const Comparison time("scrolling through 1,000 rows / moving the visible ones", 10, [] {
    auto list = std::make_shared<List>();
    return Sides{[=] { list->scroll(); }, [=] { moveRows(*list); }};
});

const Comparison memory(
    "allocations in 1,000 frames of a drag with no new row / one allocation", 0,
    [] {
        auto list = std::make_shared<List>();
        // The list's constructor has put the table into a scene of its own; it must leave that
        // before it gets a new parent.
        list->table->removeFromParent();
        Ref<DRoot> root = eng::create<DRoot>();
        root->addChild(list->table);
        List::show(root);
        // At 4.5 rows, both edges of the 800 high view cut a row in half, 40 from the next border.
        // The touch starts at 600 and then stays between 620 and 627, at most 27 away, so no new
        // row comes into view.
        list->table->setContentOffset({0, -4.5f * kRowHeight});
        TouchDispatcher& touches = Director::shared().getTouchDispatcher();
        touches.touchBegan(0, {100, 600});
        auto drag = [&touches] {
            for (int i = 0; i < 1000; ++i) {
                touches.touchMoved(0, {100, 620 + float(i % 8)});
                Director::shared().getScheduler().update(1 / 60.f);
                ReleasePool::emptyFramePool();
            }
        };
        // Calls the allocation functions directly, because a compiler may remove an unused `new`
        // expression.
        return Sides{[=] { drag(); }, [] { ::operator delete(::operator new(1)); }};
    },
    Comparison::Cost::Allocations);

/// Ten panels of ten menus with four buttons each.
DLayer* makeScreen() {
    auto screen = eng::create<DLayer>();
    for (int i = 0; i < 10; ++i) {
        auto panel = Node::create();
        for (int j = 0; j < 10; ++j) {
            auto menu = Menu::create();
            for (int k = 0; k < 4; ++k) {
                auto item = MenuItem::create();
                item->setContentSize({50, 20});
                // Columns are 60 apart and buttons 50 wide, so they do not overlap sideways.
                item->setPosition(float(60 * j), float(100 * i + 20 * k));
                menu->addChild(item);
            }
            panel->addChild(menu);
        }
        screen->addChild(panel);
    }
    return screen;
}

bool hitAll(Node* node, Point place) {
    Size size = node->getContentSize();
    bool hit = node->nodeToWorldTransform().apply(Rect(0, 0, size.width, size.height)).contains(place);
    // The recursive call stands first; behind `hit ||` it would be skipped after the first hit,
    // and not every node would be tested.
    for (Node* child : node->getChildren()) hit = hitAll(child, place) || hit;
    return hit;
}

const Comparison routing("a touch through 500 nodes / testing each for a hit", 5, [] {
    Ref<DLayer> screen = makeScreen();
    List::show(screen);
    Ref<Touch> touch = Touch::create(0, {639, 1});
    return Sides{[=] { keep(screen->onTouchBegan(touch, nullptr)); },
                 [=] { keep(hitAll(screen, touch->getLocation())); }};
});

}  // namespace
