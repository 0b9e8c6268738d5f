#pragma once

#include "core/Array.h"
#include "scenes/game/common/Screen.h"
#include "scenes/game/match/MatchDelegate.h"

/// The matches of this server's players in the cup of all servers, each round under its heading.
class MatchServerView : public DLayer, public LayoutOwner {
public:
    static MatchServerView* create(MatchDelegate* delegate) {
        return eng::create<MatchServerView>(&MatchServerView::initWithDelegate, delegate);
    }
    bool initWithDelegate(MatchDelegate* delegate);
    void onEnter() override;

private:
    void updateMatchServerInfo();
    TableCell* makeRow(TableView* table, unsigned index);
    void signCallBack();

    WeakRef<MatchDelegate> m_delegate;
    /// As match::VSInfo.
    Ref<eng::Array> m_matches = eng::Array::create();
    Ref<DList> m_list;

    Member<Node> m_pContainer{this, "m_pContainer"};
    /// Shown when nobody of this server takes part.
    Member<Node> m_pTitle{this, "m_pTitle"};
    Callbacks m_callbacks{this, {{"signCallBack", &MatchServerView::signCallBack}}};
};
