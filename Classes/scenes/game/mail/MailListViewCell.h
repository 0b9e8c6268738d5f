#pragma once

#include "core/Array.h"
#include "model/mail/MailInfo.h"
#include "scenes/game/common/Screen.h"

/// A mail, as high as its text. Each tab has a layout of its own for its rows.
class MailListViewCell : public TableCell, public LayoutOwner {
public:
    static MailListViewCell* create(mail::MailTag tab) {
        return eng::create<MailListViewCell>(&MailListViewCell::initWithTab, tab);
    }
    bool initWithTab(mail::MailTag tab);

    /// Measures the text. The mail keeps how much higher than usual its row is.
    static Size sizeOf(mail::MailInfo* mail);
    void setMailInfo(mail::MailInfo* mail);

private:
    void updateCellView();
    /// Returns how much higher than usual the text stands in the layout's own letters.
    float showText(float usualWidth);
    void menuCallBack();
    void callBackLeft();
    void callBackRight();

    Ref<mail::MailInfo> m_mail;
    /// As the layout has it. A short text takes the usual one.
    float m_textWidth = 0;
    Ref<eng::Array> m_rewards = eng::Array::create();
    Ref<DList> m_rewardList;

    Member<Label> m_pTTFContent{this, "m_pTTFContent"};
    Member<Label> m_pTimeLabel{this, "m_pTimeLabel"};
    Member<Label> m_pName{this, "m_pName?"};
    Member<DButton> m_pAttachButton{this, "m_pAttachButton?"};
    Member<DButton> m_pConfirmButton{this, "m_pConfirmButton?"};
    Member<DButton> m_pDeleteButton{this, "m_pDeleteButton?"};
    Member<DButton> m_pCallButton{this, "m_pCallButton?"};
    Member<Node> m_pTableContainer{this, "m_pTableContainer?"};
    Member<NineSliceSprite> m_pFateListBg{this, "m_pFateListBg"};
    Member<NineSliceSprite> m_pContentBg{this, "m_pContentBg"};
    Member<Node> m_pTitleNode{this, "m_pTitleNode"};
};
