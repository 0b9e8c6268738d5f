#include "components/Hosted.h"

#include "utils/DesignSize.h"

using namespace eng;

void setUpTable(DTableView* table, Node* host, TableViewDataSource* source, TableViewDelegate* delegate,
                FlyInStyle flyIn) {
    table->setVerticalFillOrder(FillOrder::TopDown);
    table->setDataSource(source);
    table->reloadFromStart();
    table->setDelegate(delegate);
    table->setFlyInStyle(flyIn);
    if (host) host->addChild(table);
}

ListHost shortened(Node* host) {
    ListHost place(host);
    place.size.height -= heightShortfall();
    return place;
}

void ListRows::tableCellTouched(TableView*, TableCell* cell) {
    if (tapped && cell->getIdx() < count()) tapped(cell->getIdx());
}

DTabView* addTabs(Node* host, Node* area, const TabLook& look, const std::vector<Tab>& tabs,
                  DTabViewDelegate* delegate) {
    const Point corner = area ? area->getPosition() : Point();
    const Size page = shortened(area).size;
    auto view = DTabView::create(
        {corner.x, corner.y + heightShortfall() / 2, page.width, page.height + look.headroom}, look.margin);
    view->setDelegate(delegate);
    view->setGap(look.gap);
    for (const auto& [content, title] : tabs)
        view->addTab(content, "", look.normal, look.selected, "", title);
    if (host) host->addChild(view);
    return view;
}

DEditBox* addEditBox(Node* host, EditBoxDelegate* delegate, const EditBoxLook& look) {
    auto box = DEditBox::create(hostSize(host), NineSliceSprite::create());
    box->setFont("Arial", scaledFontSize(look.fontSize));
    box->setFontColor(look.color);
    box->setPlaceHolder(look.placeholder);
    box->setPlaceholderFontColor(look.placeholderColor);
    if (look.maxLength > 0) box->setMaxLength(look.maxLength);
    box->setReturnType(EditBox::kReturnDone);
    box->setDelegate(delegate);
    box->setAnchorPoint({0, 0});
    if (host) host->addChild(box);
    return box;
}
