/*
 * Declares the bulletin board popup and the title row its list uses. The rows only display and
 * highlight; the view holds the choice and passes it to them whenever the list fills a row.
 */
#pragma once

#include "model/announce/AnnounceInfo.h"
#include "scenes/game/common/Screen.h"
#include "ui/ScrollView.h"

/// A title on the bulletin board.
class GonggaolanCell : public TableCell, public LayoutOwner {
public:
    bool init() override;
    // The entry is read at once and not kept, so it must not be null.
    void setAnnounce(const announce::AnnounceInfo* entry) { setLabel(m_pTxt, entry->getTitle()); }
    void setSelected(bool selected) { selectIf(m_pBtn, selected); }

private:
    Member<ImageMenuItem> m_pBtn{this, "m_pBtn"};
    Member<Label> m_pTxt{this, "m_pTxt"};
};

/// The bulletin board: titles on the left, the chosen entry on the right.
class GonggaolanView : public DPopup, public LayoutOwner {
public:
    bool init() override;
    void onEnter() override;

private:
    void selectFirst();
    void select(announce::AnnounceInfo* entry);
    void updateInfo(const announce::AnnounceInfo* entry);
    void imgUpdate(Object*);

    // Null until an entry is chosen; compared by pointer to find the highlighted row.
    Ref<announce::AnnounceInfo> m_selected;
    Ref<DList> m_titles;

    Member<Node> m_pContainer{this, "m_pContainer"};
    Member<eng::ScrollView> m_pScrollView{this, "m_pScrollView"};
    Member<Node> m_pImageContainer{this, "m_pImageContainer"};
    Member<RichLabelTTF> m_pInfo{this, "m_pInfo"};
    Member<Node> m_pArrow{this, "m_pArrow?"};
    Member<DButton> m_pCloseButton{this, "m_pCloseButton"};
    Callbacks m_callbacks{this, {{"closeCallBack", &DPopup::doClosePopup}}};
};
