#pragma once

#include <json/forwards.h>

#include "scenes/game/friend/FriendPage.h"

/// Who has asked to become a friend, whom the server recommends, and the search for somebody by his id.
class FriendRecommend : public FriendPage, public eng::EditBoxDelegate {
public:
    bool init() override;
    void onEnter() override;
    void editBoxReturn(eng::EditBox*) override {}

private:
    void updateView() override;
    void doMore();
    void doIgnoreAll();
    void doSearch();
    void onSearch(const Json::Value& request, const Json::Value& answer);

    Ref<DEditBox> m_searchBox;

    Member<DButton> m_pMenuItemMore{this, "m_pMenuItemMore"};
    Member<DButton> m_pMenuItemIgnore{this, "m_pMenuItemIgnore"};
    Member<DButton> m_pBtnSearch{this, "m_pBtnSearch"};
    Member<Node> m_pBoxContainer{this, "m_pBoxContainer"};
    Member<Label> m_pMyID{this, "m_pMyID"};
};
