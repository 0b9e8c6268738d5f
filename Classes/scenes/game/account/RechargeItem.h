// Nothing here shows this; it stays for the phone.
#pragma once

#include "model/platform/RechargeInfo.h"
#include "scenes/game/account/AccountDelegate.h"
#include "scenes/game/common/Screen.h"

/// Something that is sold for money, as a node by itself. Its layout binds to it: `addLayout(item, file)`.
class RechargeItem : public Node, public LayoutOwner {
public:
    AccountDelegate* getDelegate() const { return m_delegate; }
    void setDelegate(AccountDelegate* delegate) { m_delegate = delegate; }
    /// Null hides the node.
    void setInfoData(platform::RechargeInfo* product);

private:
    void updateView();
    void menuCallback();

    WeakRef<AccountDelegate> m_delegate;
    Ref<platform::RechargeInfo> m_product;

    Member<DButton> m_pRechageButton{this, "m_pRechageButton"};
    Member<Node> m_PYuanbao{this, "m_PYuanbao"};
    Member<Node> m_pMonthCard{this, "m_pMonthCard"};
    Member<Node> m_pNum{this, "m_pNum"};
    Member<Node> m_pInfoTTF{this, "m_pInfoTTF"};
    Member<Node> m_pAdditionalTf{this, "m_pAdditionalTf"};
    Member<Node> m_pYuanbaoTF{this, "m_pYuanbaoTF"};
    Member<Node> m_pEveryDayYuanbaoTf{this, "m_pEveryDayYuanbaoTf"};
    Member<Node> m_pInfo{this, "m_pInfo"};
    Member<Node> m_pAdditionalIco{this, "m_pAdditionalIco"};
    Member<Node> m_pContainer{this, "m_pContainer"};
};
