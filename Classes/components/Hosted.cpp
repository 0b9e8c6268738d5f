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

void DList::Rows::tableCellTouched(TableView*, TableCell* cell) {
    if (tapped && cell->getIdx() < count()) tapped(cell->getIdx());
}

DList* DList::create(Node* host, Rows* rows, FlyInStyle flyIn) {
    auto list = eng::create<DList>(&DList::initWithSource, nullptr, hostSize(host), nullptr);
    list->m_rows = rows;
    setUpTable(list, host, rows, rows, flyIn);
    return list;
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
