/*
 * A black overlay that shows each skill's name in a plain font and beside it in a chosen bitmap
 * font. Touching a row of FontsLayer only stores that font's file; the "Show Skill Name" item
 * passes it to SkillNameLayer, which reloads its rows. Until then that list is empty. The fonts
 * come from outside through setFileList and setFontNames, whose lists must match index by index. A
 * text box apart from this logs character codes.
 */
#include "debug/SkillDebugLayer.h"

#include <algorithm>

#include "core/Format.h"
#include "core/Log.h"
#include "core/Text.h"
#include "graphics/ColorLayer.h"
#include "managers/DataManager.h"
#include "model/skill/SkillModel.h"
#include "scene/Director.h"
#include "ui/Menu.h"
#include "ui/MenuItem.h"
#include "utils/DesignSize.h"
#include "utils/Lang.h"

using namespace eng;

namespace {

constexpr const char* kFont = "Helvetica";
constexpr float kFontSize = 20;
// Both the height of the skill list and the bottom of the font list, so the 200 high font list
// fills 850 to 1050 right above it.
constexpr float kListHeight = 850;

DTableView* createTable(TableViewDataSource* source, TableViewDelegate* delegate, float height) {
    auto table = DTableView::create(source, {kDesignSize.width, height});
    table->setVerticalFillOrder(FillOrder::TopDown);
    table->setFlyInStyle(FlyInStyle::OnEnter);
    table->setDelegate(delegate);
    // Asks the source for its rows at once, while the caller's m_table is still unset. The
    // callbacks must not use m_table, and the data they need has to be ready before createTable.
    table->reloadData();
    return table;
}

}  // namespace

// --- fonts ---

bool SkillDebugLayer::FontsLayer::init() {
    if (!Node::init()) return false;
    m_table = createTable(this, this, 200);
    m_table->setPosition(0, kListHeight);
    addChild(m_table);
    return true;
}

void SkillDebugLayer::FontsLayer::setFontNames(std::vector<std::string> names) {
    m_names = std::move(names);
    // The rows show names only, so this reloads and setFileList has no need to.
    m_table->reloadData();
}

TableCell* SkillDebugLayer::FontsLayer::tableCellAtIndex(TableView*, unsigned index) {
    auto cell = TableCell::create();
    auto label = Label::create(m_names[index], kFont, kFontSize);
    label->setAnchorPoint({0, 0});
    cell->addChild(label);
    return cell;
}

void SkillDebugLayer::FontsLayer::tableCellTouched(TableView*, TableCell* cell) {
    // The row count comes from the names, so a row may have no file when the lists differ in
    // length; touching it changes nothing.
    if (cell->getIdx() < m_files.size()) setCurrentFont(m_files[cell->getIdx()]);
}

// --- skills ---

bool SkillDebugLayer::SkillNameCell::init() {
    if (!TableCell::init()) return false;
    m_label = Label::create("", kFont, kFontSize);
    m_label->setAnchorPoint({0, 0});
    addChild(m_label);
    return true;
}

// Cells are reused for other skills, so this has to replace all that an earlier call left behind.
void SkillDebugLayer::SkillNameCell::setSkillName(unsigned id, std::string_view name, std::string_view font) {
    m_label->setString(format("%d: %s", id, name));
    // Otherwise the former skill's name would stay under the new one.
    if (m_bitmapLabel) m_bitmapLabel->removeFromParent();
    m_bitmapLabel = nullptr;
    if (font.empty()) return;
    m_bitmapLabel = BitmapLabel::create(name, font);
    m_bitmapLabel->setAnchorPoint({0, 0});
    // Needs the plain label's new text to be set already, as its width decides the place: a width
    // of 120 puts the bitmap text at 170.
    m_bitmapLabel->setPosition(m_label->getContentSize().width + 50, 0);
    addChild(m_bitmapLabel);
}

bool SkillDebugLayer::SkillNameLayer::init() {
    if (!Node::init()) return false;
    m_skills = Array::create();
    // Copied into an array because the table asks for rows by index. Skills that the model gains
    // later do not show up.
    for (auto& entry : models()->getSkillModel()->getSkills()) m_skills->add(entry.value);
    m_table = createTable(this, this, kListHeight);
    addChild(m_table);
    return true;
}

void SkillDebugLayer::SkillNameLayer::setFontName(std::string_view file) {
    m_fontName = file;
    m_table->reloadData();
}

unsigned SkillDebugLayer::SkillNameLayer::numberOfCellsInTableView(TableView*) {
    // Without a font there are no rows, so tableCellAtIndex is not asked for any.
    return m_fontName.empty() ? 0 : unsigned(m_skills->count());
}

TableCell* SkillDebugLayer::SkillNameLayer::tableCellAtIndex(TableView* table, unsigned index) {
    // The table may have no spare cell to give, and then a new one is made; either way
    // setSkillName fills it completely.
    auto cell = as<SkillNameCell>(table->dequeueCell());
    if (!cell) cell = eng::create<SkillNameCell>();
    auto skill = m_skills->at<skill::Skill>(index);
    cell->setSkillName(skill->getSid(), skill->getSkillName(), m_fontName);
    return cell;
}

// --- the overlay ---

bool SkillDebugLayer::init() {
    if (!DLayerModal::init()) return false;
    // Added first to lie beneath the rest, and opaque to cover what is behind the overlay.
    addChild(ColorLayer::create({0, 0, 0, 255}));
    m_fonts = eng::create<FontsLayer>();
    m_fonts->setPositionX(20);
    addChild(m_fonts);
    m_skillNames = eng::create<SkillNameLayer>();
    m_skillNames->setPositionX(20);
    addChild(m_skillNames);

    auto show = TextMenuItem::create("Show Skill Name", {this, &SkillDebugLayer::showSkillName});
    show->setAnchorPoint({0.5f, 1});
    show->setPosition(kDesignSize.width / 2, kDesignSize.height);
    auto close = TextMenuItem::create("Close", {this, &SkillDebugLayer::closeCallBack});
    close->setAnchorPoint({1, 1});
    close->setPosition(kDesignSize.width, kDesignSize.height);
    auto menu = Menu::create({show, close});
    menu->setPosition(0, 0);
    addChild(menu);

    auto background = NineSliceSprite::create({0, 0, 198, 68}, "SN_ui/all/all_btn_fanhui_up.png");
    auto box = DEditBox::create({200, 100}, background);
    box->setFont("Arial", scaledFontSize(14));
    box->setPlaceHolder(Lang::getLocalString("点我输入"));
    box->setMaxLength(500);
    box->setPosition(440, 1000);
    // Makes the box report to editBoxReturn when typing ends.
    box->setDelegate(this);
    addChild(box);
    return true;
}

void SkillDebugLayer::closeCallBack() {
    // This may release the last reference to the layer, so nothing may use its members afterwards.
    removeFromParentAndCleanup(true);
}

void SkillDebugLayer::showSkillName() {
    // Read at the press, not at the touch of a font; with none chosen yet it is empty and the list
    // stays so.
    m_fontName = m_fonts->getCurrentFont();
    m_skillNames->setFontName(m_fontName);
}

void SkillDebugLayer::editBoxReturn(EditBox* box) {
    std::u16string units;
    toUtf16(box->getText(), units);
    // One line for each UTF-16 unit: "AB" logs 65 and 66.
    for (char16_t unit : units) {
        std::string character;
        toUtf8(std::u16string_view(&unit, 1), character);
        log("%s       %d", character.c_str(), int(unit));
    }
}
