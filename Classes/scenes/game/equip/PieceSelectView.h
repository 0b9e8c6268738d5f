// The lists from which the player picks one piece to wear.
#pragma once

#include <tuple>
#include <unordered_map>

#include "scenes/game/equip/PieceRow.h"

template <class Piece>
class PiecePicker {
public:
    virtual void pick(Piece* piece) = 0;

protected:
    ~PiecePicker() = default;
};

/// A piece with the button that picks it.
template <class Piece>
class PickRow : public PieceRow<Piece> {
public:
    void setPicker(PiecePicker<Piece>* picker) { m_picker = picker; }

protected:
    bool initWithLayout(const char* layout) {
        if (!TableCell::init() || !addLayout(this, layout)) return false;
        whenTapped(m_pAssignButton, this, &PickRow::menuCallback);
        return true;
    }

private:
    void menuCallback() {
        if (m_picker) m_picker->pick(this->m_piece);
    }

    WeakRef<PiecePicker<Piece>> m_picker;
    Member<DButton> m_pAssignButton{this, "m_pAssignButton"};
};

/// The candidates for one slot of a warrior or pet. The view may be kept; it is given its list each time
/// before it is shown.
template <class Row>
class PieceSelectView : public DLayer, public LayoutOwner, public PiecePicker<typename Row::Record> {
public:
    using Piece = typename Row::Record;

    bool init() override {
        if (!DLayer::init() || !addLayout(this, "SN_ui/ccb/sn_zhenrong/SN_zhenrong_lb")) return false;
        showOnly({m_pChangeEquipLabel, m_pChangeHeroLabel}, 0);
        m_pPageContainerEnd->setContentSize(
            {kDesignSize.width, m_pPageContainer->getPositionY() - m_pPageContainerEnd->getPositionY()});
        m_table = addList<Row>(
            m_pPageContainerEnd, {kDesignSize.width, kRowHeight},
            [this] { return m_pieces ? m_pieces->count() : 0; },
            [this](Row* row, unsigned i) {
                row->setPicker(this);
                showRow(row, i);
            },
            eng::FlyInStyle::OnEnter);
        m_table->setPositionX(kMargin);
        return true;
    }
    void onExit() override {
        m_pieces = nullptr;
        m_picked = nullptr;
        DLayer::onExit();
    }

    /// The best come first, unless there is no warrior to find them for.
    void setEquipList(eng::Array* pieces, uint32_t warriorId) {
        m_pieces = pieces;
        if (pieces) prepare(warriorId);
        if (pieces && warriorId) sortPieces();
        m_table->reloadFromStart();
    }

    /// A second tap on the same piece takes the choice back.
    void pick(Piece* piece) override {
        m_picked = m_picked == piece ? nullptr : piece;
        handOver(m_picked);
    }

protected:
    /// In a fate, grade, value, worn: the first difference decides, and the higher one comes first.
    using Rank = std::tuple<bool, equip::EquipGrade, float, bool>;

    virtual Rank rankOf(const Piece* piece) const = 0;
    virtual void prepare(uint32_t) {}
    virtual void showRow(Row* row, unsigned index) { row->setEquipInfo(m_pieces->at<Piece>(index)); }
    /// Null when the player left without a choice.
    virtual void handOver(Piece* piece) = 0;

    Ref<eng::Array> m_pieces;

private:
    static constexpr float kRowHeight = 129, kMargin = 12;

    void sortPieces() {
        std::unordered_map<const Piece*, Rank> ranks;
        for (const Piece* piece : m_pieces->each<Piece>()) ranks.emplace(piece, rankOf(piece));
        m_pieces->sort<Piece>([&](auto* a, auto* b) { return ranks.at(a) > ranks.at(b); });
    }
    void callbackReturn() { handOver(nullptr); }

    DListOf<DTableView>* m_table = nullptr;
    Ref<Piece> m_picked;

    Member<Node> m_pChangeEquipLabel{this, "m_pChangeEquipLabel"};
    Member<Node> m_pChangeHeroLabel{this, "m_pChangeHeroLabel"};
    /// Where the list begins and where it ends.
    Member<Node> m_pPageContainer{this, "m_pPageContainer"};
    Member<Node> m_pPageContainerEnd{this, "m_pPageContainerEnd"};
    Callbacks m_callbacks{this, {{"callbackReturn", &PieceSelectView::callbackReturn}}};
};
