#pragma once

#include "core/Array.h"
#include "model/mail/MailInfo.h"
#include "scenes/game/common/Screen.h"

/// The mails of one tab. Whoever sees events or what friends write has read them all.
class MailListView : public DLayer {
public:
    /// The placeholder is shown while there are none; it may be null.
    static MailListView* create(mail::MailTag tag, Size size, Node* placeholder) {
        return eng::create<MailListView>(&MailListView::initWithTag, tag, size, placeholder);
    }
    bool initWithTag(mail::MailTag tag, Size size, Node* placeholder);
    void onEnter() override;

private:
    void updateMailList();

    mail::MailTag m_tag{};
    WeakRef<Node> m_placeholder;
    Ref<eng::Array> m_mails = eng::Array::create();
    Ref<DList> m_list;
};
