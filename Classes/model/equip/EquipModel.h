#pragma once

#include <array>
#include <optional>
#include <string>

#include "model/Model.h"
#include "model/equip/EquipCurInfo.h"
#include "model/equip/EquipTables.h"
#include "model/equip/Grid.h"
#include "model/equip/PieceList.h"

class DMessageBox;
enum MessageType : int;

/// The equipment and the jiwu pieces: what the tables say and what the player has. What is unknown is null or
/// 0. Functions that are given a list empty it first.
///
/// Posts "update equipList", "update equipedList", "sell equip" and "equip upstar autolist"; a piece posts
/// "update equipInfo".
class EquipModel : public Model {
public:
    using EquipCurInfo = equip::EquipCurInfo;
    using JiwuCurInfo = equip::JiwuCurInfo;
    using Answer = eng::Callback<void(const Json::Value&, const Json::Value&)>;

    static constexpr uint32_t kWashSlots = 4, kWashItemId = 10208, kUpStarMaterials = 4;

    bool init() override;
    void reset() override;

    // The tables: EquipModel.cpp

    equip::EquipBaseInfo* getEquipBaseInfoByID(uint32_t equipId) const;
    eng::Dictionary* getEquipBaseInfoMap() const { return m_bases; }
    eng::Color3 getEquipColorByGrade(uint32_t grade) const;
    /// The bonuses of a set level, as avatar::AvatarPropertyInfo.
    eng::Array* getEquipSuitProperty(uint32_t suitLevel) const;

    equip::EquipRefineExpInfo* getRefineExpInfo(uint32_t level) const;
    uint32_t getRefineMaxLevel() const { return uint32_t(m_refineLevels->count()); }
    equip::EquipRefineItemInfo* getRefineItemInfo(uint32_t itemId) const;
    /// The experience that one such item gives.
    uint32_t getRefineValueById(uint32_t itemId) const;
    eng::Array* getEquipRefineItemInfoVec() const { return m_refineItems; }
    eng::Array* getEquipRefineExpInfoVec() const { return m_refineLevels; }
    eng::Dictionary* getEquipWashCostMap() const { return m_washCosts; }

    uint32_t getEquipUpStarNeedExp(uint32_t star, uint32_t quality) const;
    /// What a piece of that quality gives as material.
    uint32_t getEquipUpStarExp(uint32_t quality) const;

    equip::JiwuBaseInfo* getJiwuBaseInfoByID(uint32_t jiwuId, uint32_t level) const;
    /// By id, then by level.
    eng::Dictionary* getJiwuBaseInfoMap() const { return m_jiwuBases.getLines(); }
    /// The number of the piece's icon.
    uint32_t getResIDByJwIdLvl(uint32_t jiwuId, uint32_t level) const;
    equip::JiwuUpInfo* getJiwuUpInfo(equip::EquipType type, uint32_t level) const;

    // What a piece is worth: equip/EquipValues.cpp

    /// A `level` other than 0 stands for the piece's own, and `nextLevel` then adds nothing.
    float computeEquipInfo(const EquipCurInfo* piece, equip::EquipPropType kind, bool nextLevel = false,
                           uint32_t level = 0, bool nextRefine = false) const;
    /// The value of the main property.
    float computeEquipInfo(const EquipCurInfo* piece) const;
    bool compareProperty(const EquipCurInfo* a, const EquipCurInfo* b) const;
    /// The main property.
    equip::EquipPropType getEquipPropType(const EquipCurInfo* piece) const;
    /// Also replaces `unit` by "%" or by nothing, unless it is empty.
    equip::EquipPropType getEquipPropType(const EquipCurInfo* piece, std::string& unit) const;
    uint32_t computeEquipFight(const EquipCurInfo* piece) const;
    uint32_t getEquipSuitLevel(uint32_t positionId) const;

    float computeEquipUpStarPro(equip::EquipType type, uint32_t star, uint32_t quality, bool breach = false,
                                uint32_t breachCount = 0) const;
    /// The mark that screens show beside the bonus.
    int getEquipUpStarPro(equip::EquipType type, uint32_t star, bool breach) const;

    /// The progress within the present refine level, from 0 to 1.
    float getEquipRefineExpPercent(const EquipCurInfo* piece) const;
    /// The part of a total experience that lies within its refine level.
    uint32_t getEquipRefineCurExp(uint32_t exp, equip::EquipGrade grade) const;
    uint16_t getRefineLevelByExpGrade(uint32_t exp, equip::EquipGrade grade) const;
    /// In percent: 100 for a piece that is not refined.
    float getRefineAdditionByLevel(uint32_t refineLevel) const;

    // What may be done with a piece, and at what price: equip/EquipCosts.cpp

    /// Tells the player why not.
    bool doEnhanceCheck(const EquipCurInfo* piece, bool automatic) const;
    /// Whether a worn piece can still be enhanced.
    bool needToEnhance() const;
    uint32_t getEquipEnhanceCost(const EquipCurInfo* piece) const;
    uint32_t getTreasureEnhanceCostItem(const EquipCurInfo* piece) const;
    uint32_t getPriceForSell(const EquipCurInfo* piece) const;
    /// `kind` is an equip::EquipBurnKind.
    uint32_t getEquipBurnCount(const EquipCurInfo* piece, uint32_t kind) const;
    uint32_t getEquipBurnItemId(const EquipCurInfo* piece) const;
    bool getEquipRefineIsCanUpLevel(const EquipCurInfo* piece, bool showsTip) const;

    /// True when the slot is open.
    bool getWashLockState(const EquipCurInfo* piece, uint32_t slot) const;
    float getWashMaxValue(const EquipCurInfo* piece, uint32_t washedType) const;
    uint32_t getPropertyWashCost(const EquipCurInfo* piece) const;
    /// What is missing for so many washes; the player is told.
    equip::WashLack getWashLockStateByItems(uint32_t washType, uint32_t count) const;

    // The player's equipment: equip/OwnedEquips.cpp

    /// Pieces that the list does not name stay.
    void parseEquips(JsonView records);
    void parseOneEquip(JsonView record, bool notify, float delay = 0);
    /// Fills the piece, or a new one, without owning it.
    EquipCurInfo* parseEquip(JsonView record, EquipCurInfo* piece = nullptr) const;
    /// Another player's piece: a battle array does not become one of the player's.
    EquipCurInfo* parseOtherEquip(JsonView record) const;

    void addEquip(EquipCurInfo* piece, bool notify = true);
    void removeEquip(uint32_t id, bool notify = true);
    void removeEquipArray(eng::Array*) {}
    void addEquipInorder(EquipCurInfo* piece);
    void checkEquipOrder(EquipCurInfo* piece, bool notify = true);
    /// Posts "equip amount tip", and is true, the first time that the bag is found full.
    bool checkEquipAountLimit();
    bool getIsAutoCheckAmount() const { return m_checksAmount; }
    void setIsAutoCheckAmount(bool checks) { m_checksAmount = checks; }

    /// In display order, as of this call.
    const eng::Array* getEquipList() const { return m_equipList.all(); }
    EquipCurInfo* getEquipCurInfoByID(uint32_t id) const;
    bool isEquipExist(uint32_t id) const { return getEquipCurInfoByID(id); }
    bool isMyEquip(const EquipCurInfo* piece) const { return piece && isEquipExist(piece->getId()); }
    eng::Array* getEquipCurInfosByEquipID(uint32_t equipId) const;
    bool hasUnequipedByType(equip::EquipType type) const;

    void addEquiped(EquipCurInfo* piece);
    void removeEquiped(EquipCurInfo* piece);
    /// By type; never null.
    eng::Dictionary* getEquipedsById(uint32_t positionId,
                                     equip::EquipToType target = equip::kEquipToTypeHero);
    EquipCurInfo* getEquipedEquipByIdAndType(uint32_t positionId, equip::EquipType type,
                                             equip::EquipToType target = equip::kEquipToTypeHero) const;
    /// The warrior's pieces and then the pet's, numbered from 0.
    eng::Dictionary* getAllEquipedsById(uint32_t positionId);

    // In display order.
    void getEquipNotEquipedListByType(equip::EquipType type, eng::Array* out) const;
    /// Only pieces that are not worn.
    void getEquipListByEquipId(uint32_t equipId, eng::Array* out, uint32_t ignoredId) const;
    void getEquipListByGradeIgnoreID(equip::EquipGrade grade, uint32_t ignoredId, eng::Array* out) const;
    void getEquipRefineListByType(equip::EquipType type, eng::Array* out) const;
    void getEquiped(eng::Array* out) const;
    // Worn pieces first, then by grade or by strength.
    void getEquipListByTypeLimitLv(equip::EquipType type, uint32_t, eng::Array* out, uint32_t bound,
                                   bool above, equip::EquipGrade grade = equip::kEquipGradeAny) const;
    /// Battle arrays are listed only when they are asked for, the one in use first.
    void getEquipListByTypeIgnoreID(equip::EquipType type, uint32_t ignoredId, eng::Array* out,
                                    equip::EquipGrade grade = equip::kEquipGradeAny,
                                    bool byStrength = false) const;

    // The player's jiwu pieces: equip/OwnedJiwus.cpp

    void parseJiwus(JsonView records);
    void parseOneJiwu(JsonView record, bool notify, float delay = 0);
    JiwuCurInfo* parseJiwu(JsonView record, JiwuCurInfo* piece = nullptr) const;

    void addJiwu(JiwuCurInfo* piece, bool notify = true);
    void addJiwuEquipInorder(JiwuCurInfo* piece);
    void checkJiwuEquipOrder(JiwuCurInfo* piece, bool notify = true);
    const eng::Array* getJiwuList() const { return m_jiwuList.all(); }
    JiwuCurInfo* getJiwuCurInfoByID(uint32_t id) const;
    void getJiwuNotEquipedListByType(equip::EquipType type, eng::Array* out) const;
    void getJiwuListByTypeIgnoreID(equip::EquipType type, uint32_t ignoredId, eng::Array* out,
                                   equip::EquipGrade grade = equip::kEquipGradeAny) const;

    void addJiwued(JiwuCurInfo* piece);
    void removeJiwued(JiwuCurInfo* piece);
    /// Takes off all that the warrior wears.
    void removeJiwuedsByWid(uint32_t warriorId);
    /// By type; never null.
    eng::Dictionary* getJiwuEquipedByWid(uint32_t warriorId);
    JiwuCurInfo* getJiwuEquipedByWidAndType(uint32_t warriorId, equip::EquipType type) const;
    // For when the server has agreed. A piece that rises comes off its wearer.
    void jiwuEquipChange(uint32_t id, uint32_t warriorId);
    void jiwuEquipLevelUp(uint32_t id);

    equip::EquipPropType getJiwuEquipPropType(const JiwuCurInfo* piece) const;
    /// Level 0 stands for the piece's own.
    float computeJiwuEquipInfo(const JiwuCurInfo* piece, equip::EquipPropType kind, uint32_t level = 0) const;
    float computeJiwuEquipInfo(const JiwuCurInfo* piece) const;

    // Using pieces up for stars, selling and decomposing them: equip/EquipRequests.cpp

    /// The chosen materials under the keys 0 to 3; a breach has only 0.
    eng::Dictionary* getEquipUpStarDict() const { return m_materials; }
    /// Fills the free keys with the weakest pieces that will do.
    void makeEquipUpStarAutoList(equip::EquipType type, uint32_t targetId, uint32_t targetEquipId,
                                 bool breach);
    /// Asks first when a material has stars of its own.
    void doEquipUpStar(uint32_t targetId, bool breach, const Answer& answer);
    void confirmUpStar(MessageType type, DMessageBox* box);
    void confirmBreach(MessageType type, DMessageBox* box);
    void parseEquipUpStar(JsonView request, JsonView data);

    void sellEquip(eng::Array* pieces);
    void doSellEquip(eng::Array* pieces);
    /// For a box whose user object is the list of pieces.
    void confirmSellEquip(MessageType type, DMessageBox* box);
    void sellEquipCallBack(const Json::Value& request, const Json::Value& answer);
    void decomposeEquip(eng::Array* pieces);
    void doDecomposeEquip(eng::Array* pieces);
    void confirmDecomposeEquip(MessageType type, DMessageBox* box);
    void decomposeEquipCallBack(const Json::Value&, const Json::Value&) {}
    void refineEquipCallBack(const Json::Value&, const Json::Value&) {}

private:
    static constexpr char kIllegalPiece[] = "添加非法的装备";

    /// From which enhance and refine level a wash slot is open.
    struct WashUnlock {
        uint32_t level, refineLevel;
    };

    using WashUnlocks = std::array<WashUnlock, kWashSlots>;

    void loadEquipsData();
    void loadSuits();
    void loadWashTables();
    void loadStarTables();
    void loadJiwuTables();

    float computeTablePart(const EquipCurInfo& piece, equip::EquipPropType kind, uint32_t level,
                           uint32_t refineLevel) const;
    equip::EquipUpStarInfo* getUpStarRow(equip::EquipType type, size_t index) const;
    equip::EquipEhanceInfo* getEnhanceRow(uint32_t level) const;
    equip::EquipRefineItemInfo* getRefineItemOf(const EquipCurInfo& piece) const;

    template <class Kind>
    void reorder(equip::PieceList& list, Kind* piece, bool notify) {
        if (!piece) return;
        if (!notify) return list.place(piece);
        if (list.move(piece)) postNotification("update equipList");
    }
    equip::Grid<EquipCurInfo>& wornBy(equip::EquipToType target) {
        return target == equip::kEquipToTypePet ? m_petEquipedMap : m_heroEquipedMap;
    }
    void sortByStrength(eng::Array* pieces) const;
    void updateEquip(EquipCurInfo* piece, JsonView record, bool notify, float delay);
    void updateJiwu(JiwuCurInfo* piece, JsonView record, bool notify, float delay);
    void takeOffJiwu(eng::Ref<JiwuCurInfo> piece);
    void askBeforeUpStar(uint32_t targetId, bool breach);
    void sendUpStar(uint32_t targetId, bool breach);

    eng::Ref<eng::Dictionary> m_bases = eng::Dictionary::create(), m_washCosts = eng::Dictionary::create();
    eng::Ref<eng::Array> m_refineItems = eng::Array::create(), m_refineLevels = eng::Array::create();
    eng::Dictionary m_colorMap, m_enhanceCostMap, m_suitPropertyMap, m_washConfigMap, m_upStarMap,
        m_upStarNeedExpMap, m_upStarExpMap;
    eng::Array m_burnItemList;
    /// By the number of washed lines, from one.
    std::array<uint32_t, kWashSlots> m_washTypeCost{};
    mutable std::optional<WashUnlocks> m_washUnlocks;
    equip::Grid<equip::JiwuBaseInfo> m_jiwuBases;
    equip::Grid<equip::JiwuUpInfo> m_jiwuUpMap;

    equip::PieceList m_equipList, m_jiwuList;
    /// By position and type.
    equip::Grid<EquipCurInfo> m_heroEquipedMap, m_petEquipedMap;
    /// By warrior and type.
    equip::Grid<JiwuCurInfo> m_jiwuEquipedMap;
    bool m_checksAmount = false, m_amountTipShown = false;

    eng::Ref<eng::Dictionary> m_materials = eng::Dictionary::create();
    Answer m_upStarSelector;
};

EquipModel* equips();
