// Nothing here shows this; it stays for the phone.
#pragma once

#include <json/forwards.h>

#include "components/DOneArmBandit.h"
#include "model/loginreward/LoginRewardModel.h"
#include "model/user/UserInfo.h"
#include "scenes/game/common/Screen.h"

/// A face of the reels: a picture and an amount.
class LoginRewardNode : public Node {
public:
    static LoginRewardNode* create(std::string_view picture, std::string_view amount) {
        return eng::create<LoginRewardNode>(&LoginRewardNode::initWithFace, picture, amount);
    }
    bool initWithFace(std::string_view picture, std::string_view amount);
};

/// The rewards for the first days of logging in, each drawn by a reel of its own. The popup can be left once
/// there is nothing more to claim, or when the server refuses a claim.
class LoginReward : public DPopup, public LayoutOwner, public DOneArmBanditDelegate {
public:
    using DPopup::init;
    bool init() override;
    void onExit() override;
    void onBackKey() override { onTouchBack(); }

    void onStart(Node* reel) override;
    void onComplete(Node* reel) override;

private:
    static constexpr int kDays = LoginRewardModel::kDayCount;
    struct Day {
        Ref<DOneArmBandit> reel;
        /// What the player's bar does not show until the reel stops.
        Ref<user_zelk::UserInfoDiff> diff;
        bool isRequested = false, isDone = false;
    };

    void UpdateInfo();
    void showDay(int day, bool isClaimable);
    void updateTouchBack();
    void onGetReward(Object* sender);
    void GetRewardResult(const Json::Value& request, const Json::Value& answer);
    /// Gives the amount of the coins or points that were won, or 0.
    uint32_t holdBack(Day& day, uint16_t kind, JsonView reward);
    void releaseDiff(Day& day);
    void onTouchBack();

    std::array<Day, kDays> m_days;

    Members<Node, kDays> m_backgrounds{
        this, {"m_firstDayBackground", "m_secondDayBackground", "m_thridDayBackground"}};
    Members<Node, kDays> m_containers{this,
                                      {"m_firstDayContiner", "m_secondDayContiner", "m_thirdDayContiner"}};
    Members<Node, kDays> m_titles{
        this, {"m_firstDayContinerTitle", "m_secondDayContinerTitle", "m_thridDayContinerTitle"}};
    /// Their tags are the days, from 1.
    Members<ImageMenuItem, kDays> m_buttons{this,
                                            {"m_firstDayReward", "m_secondDayReward", "m_thirdDayReward"}};
    Members<Node, kDays> m_pEffectNodes{this, "m_pEffectNode", 0};
    Member<Node> m_TouchBack{this, "m_TouchBack"};
    Callbacks m_callbacks{
        this, {{"onGetReward", &LoginReward::onGetReward}, {"onTouchBack", &LoginReward::onTouchBack}}};
};
