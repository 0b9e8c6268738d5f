#pragma once

#include <json/value.h>

#include <vector>

#include "model/Model.h"
#include "model/ValueObjcet.h"

namespace battle {

/// The place of a battle.
class SceneInfo : public ValueObjcet {
public:
    void load(const TableRow& row);

    int id = 0;
    /// The effect in the middle of the battlefield.
    int effectId = 0;
    int backgroundId = 0;
};

/// A battle as the server has computed it, in the form in which it came.
class BattleInfo : public ValueObjcet {
public:
    std::vector<uint8_t> bytes;
    Json::Value json;
};

}  // namespace battle

/// The battle to be shown.
class BattleModel : public Model {
public:
    bool init() override;
    /// Null for an unknown scene.
    battle::SceneInfo* getSceneInfo(int sceneId) const { return m_scenes.get<battle::SceneInfo>(sceneId); }

    /// Makes a battle the current one. Without content the current one stays.
    void parseInfo(const std::vector<uint8_t>& record);
    void parseInfo(const Json::Value& record);
    /// The current battle, null before the first.
    virtual battle::BattleInfo* getBattleInfo() const { return m_battleInfo; }

    /// 0 for an ordinary battle, 1 for one that the player has bet on.
    int getBattleType() const { return m_battleType; }
    void setBattleType(int type) { m_battleType = type; }

    /// Whether the fates are shown before the battle.
    virtual bool getShowFateAni() const { return m_showFateAni; }
    virtual void setShowFateAni(bool show) { m_showFateAni = show; }

private:
    eng::Dictionary m_scenes;
    eng::Ref<battle::BattleInfo> m_battleInfo;
    int m_battleType = 0;
    bool m_showFateAni = false;
};
