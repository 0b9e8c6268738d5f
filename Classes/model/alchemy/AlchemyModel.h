#pragma once

#include "model/Model.h"
#include "model/alchemy/AlchemyCurInfo.h"
#include "model/alchemy/AlchemyMakeState.h"
#include "utils/OwnedTimer.h"

class DMessageBox;
enum MessageType : int;

/// Pills, chi and the furnace. Posts "update alchemyList", "update alchemy equipedList", "update
/// alchemyChiNum", "update alchemyMakeStage" and "update alchemyVipCount". What a table lacks is null, 0 or
/// black.
class AlchemyModel : public Model {
public:
    using Pill = alchemy::AlchemyCurInfo;

    bool init() override;
    void reset() override;

    // --- tables ---
    alchemy::AlchemyBaseInfo* getAlchemyBaseInfoByID(uint32_t alchemyId) const;
    eng::Color3 getAlchemyColorByGrade(uint32_t grade) const;
    uint32_t getAlchemyMakeCost(uint32_t state) const;
    uint32_t getAlchemyVipCount(uint32_t vipLevel) const;
    float getAlchemyPropGrow(uint32_t alchemyId) const;

    // --- values ---
    // Without a pill the value stays as it is.
    void getAlchemyProp(const Pill* pill, float& value) const;
    void getAlchemyNextLevelProp(const Pill* pill, float& value) const;
    uint32_t getAlchemyEnhanceCostChiMu(const Pill* pill) const { return getEnhanceCost(pill).chi; }
    uint32_t getAlchemyEnhanceCostCoins(const Pill* pill) const { return getEnhanceCost(pill).coins; }

    // --- owned pills ---
    /// Sorts them first: worn ones before the others, then by grade.
    eng::Array* getAlchemyList();
    /// Refills the list with the pills of a grade, but for the one with that id.
    void getAlchemyListByGradeIgnoreID(uint32_t grade, uint32_t ignoredId, eng::Array* pills) const;
    Pill* getAlchemyCurInfoByID(uint32_t id) const;
    bool isAlchemyExist(uint32_t id) const { return getAlchemyCurInfoByID(id) != nullptr; }
    bool isMyAlchemy(const Pill* pill) const { return pill && m_pills->contains(pill); }
    /// There is no room for another.
    bool checkNumberLimit() const;
    void addAlchemy(Pill* pill, bool notify);
    void removeAlchemy(uint32_t id, bool notify);
    void checkAlchemyOrder(Pill* pill, bool notify);

    // --- worn pills ---
    /// The position's pills by their slot; never null.
    eng::Dictionary* getEquipedsById(uint32_t positionId);
    Pill* getEquipedAlchemyByIdAndType(uint32_t positionId, uint32_t slot);
    void addEquiped(Pill* pill);
    void removeEquiped(Pill* pill);
    /// The player owns a pill for a property that the position has none for.
    bool checkUnEquipedAlchemy(uint32_t positionId);

    // --- chi and the furnace ---
    alchemy::AlchemyChiNum* getAlchemyChiNum() const { return m_chi; }
    alchemy::AlchemyMakeState* getAlchemyMakeState() const { return m_makeState; }
    void setAlchemyMakeState(uint32_t lastId, alchemy::AlchemyMakeStage stage);
    /// Turns pills into chi; asks the player first when a precious one is among them.
    void decomposeAlchemy(eng::Array* pills);
    void doDecomposeAlchemy(eng::Array* pills);

    // --- answers ---
    /// Fills the record, or a new one when it is null. The owned pills are not touched.
    Pill* parseAlchemy(JsonView data, Pill* pill = nullptr);
    /// Adds or updates an owned pill. Those who show it hear of that after the delay.
    void parseOneAlchemy(JsonView data, bool notify, float delay);
    /// Pills that the list lacks stay.
    void parseAlchemys(JsonView pills);
    void parseAlchemyMakeState(JsonView data);
    void parseChiNum(JsonView chi);
    void parseDropChiNum(JsonView gained);
    void addChiNum(uint32_t gained);

private:
    alchemy::AlchemyEhanceInfo::Cost getEnhanceCost(const Pill* pill) const;
    /// Whether an answer's pill goes to its place at once, or waits for `placeAlchemys`.
    enum Placing { kPlaceQuietly, kPlaceAndNotify, kPlaceLater };
    Pill* addParsedPill(JsonView data, Placing placing, float delay);
    void updatePill(Pill* pill, JsonView data, Placing placing, float delay);
    void placeAlchemys(size_t formerCount);
    void setChiNum(uint32_t chi);
    void postVipCount(float);
    void confirmDecomposeAlchemy(MessageType answer, DMessageBox* box);
    void decomposeCallBack(const Json::Value& request, const Json::Value& answer);

    eng::Dictionary m_bases, m_colors, m_enhanceCosts, m_makeCosts, m_vipCounts, m_growths;
    eng::Ref<eng::Array> m_pills = eng::Array::create();
    /// By position, then by slot.
    eng::Dictionary m_worn;
    eng::Ref<alchemy::AlchemyMakeState> m_makeState = eng::create<alchemy::AlchemyMakeState>();
    eng::Ref<alchemy::AlchemyChiNum> m_chi = eng::create<alchemy::AlchemyChiNum>();
    OwnedTimer m_vipCountTimer;
};

AlchemyModel* pills();
