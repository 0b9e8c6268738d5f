// The lists of the equipment bag and of the jiwu bag.
#pragma once

#include "model/equip/EquipModel.h"
#include "model/matrix/MatrixModel.h"
#include "scenes/game/equip/EquipDelegate.h"
#include "scenes/game/equip/PieceRow.h"

/// Hears which row of a list is to stand open.
class EquipViewSelectDelegate {
public:
    virtual ~EquipViewSelectDelegate() = default;
    /// -1 for none.
    virtual void setSelected(int index) = 0;
};

/// Lets a row stand open over what lies beneath it. `Host` shows the views that the row leads to.
template <class Row, class Host>
class BagRow : public Row {
public:
    enum CellStatus : uint8_t { kCellNormal, kCellLast };

    /// Under the last row, where a bar may lie over the list.
    static constexpr float kRoomBelow = 50;
    static Size sizeFor(CellStatus status, bool isOpen) {
        constexpr float kRow = 135, kOpened = 80;
        return {614, kRow + (isOpen ? kOpened : 0) + (status == kCellLast ? kRoomBelow : 0)};
    }

    void setDelegates(Host* host, EquipViewSelectDelegate* list) {
        m_host = host;
        m_list = list;
    }
    void adjust(CellStatus status, bool isOpen) {
        m_isOpen = isOpen;
        m_pInfoContainer->setPositionY(sizeFor(status, isOpen).height - sizeFor(kCellNormal, false).height);
        showIf(m_pBottom, isOpen);
    }

protected:
    void open(EquipViewType view) {
        if (m_host) m_host->showInfoView(view, this->m_piece, nullptr);
    }
    void viewCallBack() { open(kEquipInfo); }
    void bottomCallBack() {
        if (m_list) m_list->setSelected(m_isOpen ? -1 : int(this->getIdx()));
    }

private:
    WeakRef<Host> m_host;
    WeakRef<EquipViewSelectDelegate> m_list;
    bool m_isOpen = false;

    Member<Node> m_pInfoContainer{this, "m_pInfoContainer"};
    Member<Node> m_pBottom{this, "m_pBottom"};
};

/// The player's pieces of one type. One row at most stands open.
template <class Row, class Host>
class BagList : public DLayer, public EquipViewSelectDelegate {
public:
    bool initWithHost(Host* host, equip::EquipType type, Size size) {
        if (!DLayer::init()) return false;
        m_host = host;
        m_type = type;
        ListHost place(this);
        place.size = size;
        m_table = addList<Row>(
            place, [this](unsigned i) { return Row::sizeFor(statusOf(i), isOpen(i)); },
            [this] { return m_pieces->count(); }, [this](Row* row, unsigned i) { showRow(row, i); },
            eng::FlyInStyle::OnReload);
        return true;
    }

    void onEnter() override {
        DLayer::onEnter();
        battleArrays()->listenOnScene(this, &BagList::updateEquipView, "matrix_get");
        equips()->observeOnScene(this, &BagList::updateEquipView, "sell equip");
    }

    void updateEquipView() {
        if (!equips()->isSynced) return;
        updateEquipList();
        m_table->reloadData();
    }

    void setSelected(int index) override {
        const int changed = index >= 0 ? index : m_selectedIndex;
        m_selectedIndex = index;
        m_table->updateCellPositions(m_table->cellAtIndex(unsigned(changed)), Row::kRoomBelow);
        m_table->setFlyInStyle(eng::FlyInStyle::Never);
        m_table->reloadData();
        m_table->setFlyInStyle(eng::FlyInStyle::OnReload);
    }

protected:
    /// Fills `m_pieces` from the model.
    virtual void updateEquipList() = 0;

    equip::EquipType m_type = equip::kEquipTypeALL;
    Ref<eng::Array> m_pieces = eng::Array::create();

private:
    auto statusOf(unsigned i) const { return i + 1 == m_pieces->count() ? Row::kCellLast : Row::kCellNormal; }
    bool isOpen(unsigned i) const { return int(i) == m_selectedIndex; }
    void showRow(Row* row, unsigned i) {
        row->setDelegates(m_host, this);
        row->setEquipInfo(m_pieces->at<typename Row::Record>(i));
        row->adjust(statusOf(i), isOpen(i));
    }

    WeakRef<Host> m_host;
    DListOf<DTableView>* m_table = nullptr;
    int m_selectedIndex = -1;
};
