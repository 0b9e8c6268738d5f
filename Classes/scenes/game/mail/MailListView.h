#pragma once

#include "core/Array.h"
#include "model/mail/MailInfo.h"
#include "scenes/game/common/Screen.h"

/// The mails of one tab. Whoever sees events or what friends write has read them all.
class MailListView : public DLayer {
public:
    static MailListView* create(mail::MailTag tag, Size size) {
        return eng::create<MailListView>(&MailListView::initWithTag, tag, size);
    }
    bool initWithTag(mail::MailTag tag, Size size);
    void onEnter() override;

private:
    void updateMailList();

    mail::MailTag m_tag{};
    Ref<eng::Array> m_mails = eng::Array::create();
    Ref<DList> m_list;
};
