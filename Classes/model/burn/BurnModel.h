#pragma once

#include <array>
#include <vector>

#include "core/Array.h"
#include "core/Dictionary.h"
#include "model/Model.h"
#include "utils/CSVDecoder.h"
#include "utils/Json.h"

class DMessageBox;
enum MessageType : int;
namespace equip {
class EquipCurInfo;
}

/// What lies in the slots of the refining screens, which all share it, and what refining it would bring.
///
/// Posts "burn_update" (the expected output is new), "burn_autolist" (an automatic selection is ready) and
/// "burn_icon_update" (the selection has been refined).
class BurnModel : public Model {
public:
    /// Equipment and battle arrays share one list.
    enum BurnType : int { kBurnTypeHero = 1, kBurnTypeEquip, kBurnTypeMatrix, kBurnTypePet };
    /// The two things that the hero kind refines.
    enum HeroType : uint8_t { kHeroWarrior = 1, kHeroSoul };
    /// The places in `burnGain`; the four experience items follow each other.
    enum Gain { kGainCoins, kGainExpItem, kGainUpItems = 5, kGainSkillItems, kGainRareUpItems, kGainCount };
    static constexpr uint32_t kSlots = 5, kTreasureSlots = 4;

    bool init() override;
    /// Empties the selections, but for the treasure slots.
    void reset() override;

    // The selections: BurnModel.cpp

    /// Warriors and soul stacks by warrior id, pets by their own id.
    eng::Dictionary* getBurnDict() const { return m_burnDict; }
    eng::Dictionary* getSoulDict() const { return m_soulDict; }
    eng::Dictionary* getPetDict() const { return m_petDict; }
    eng::Array* getEquipList() const { return m_equipList; }
    /// The ids of the pieces to decompose, as `eng::Integer`s.
    eng::Array* getTreasureList() const { return m_treasureList; }
    /// The treasures to be fed to another, by slot from 0.
    eng::Dictionary* getTreasureDict() const { return m_treasureDict; }

    /// What the player does not own is passed over.
    void addToList(uint32_t id, BurnType kind);
    void addToSoul(uint32_t warriorId);
    void removeFromList(uint32_t id, BurnType kind, uint8_t heroType = 0);
    bool isSelected(uint32_t id, BurnType kind) const;
    bool isSoulSelected(uint32_t warriorId) const { return m_soulDict->get(warriorId); }
    uint32_t getBurnNum() const { return uint32_t(m_burnDict->count() + m_soulDict->count()); }
    /// Something precious is selected.
    bool willShowConfirm(BurnType kind) const;

    /// Has the server choose warriors and souls.
    void getAutoList();
    /// Leaves out the pet that they are to be fed to.
    void getAutoPetList(uint8_t count, uint32_t fedId = 0);
    // These fill the free slots with the lowest grades that are not in use.
    void makeEquipAutoList();
    void makeMatrixAutoList();
    void makeTreasureAutoList(uint32_t fedId);

    // The expected output: burn/BurnGains.cpp

    /// Works it out anew.
    void changeItem(BurnType kind);
    void setBurnGain(uint32_t warriorId, int heroType);
    void setBurnPetGain(uint32_t petId);
    /// Of warriors, souls and pets.
    std::array<uint32_t, kGainCount> burnGain{};
    /// Of equipment and battle arrays: counts by item id, as `eng::Integer`s.
    eng::Dictionary* getEquipPreview() const { return m_equipPreview; }

    /// The experience that a treasure gives when it is fed to another.
    uint32_t getTreasureExpAdd(const equip::EquipCurInfo* treasure) const;
    /// By level, a list with an `eng::Integer` for each grade from 1: total experience, and growth.
    eng::Dictionary* getTreasureLevel() const { return m_treasureLevel; }
    eng::Dictionary* getTreasureResistForLevel() const { return m_treasureResistForLevel; }

    // What the latest sale has brought, for the smelting screen.
    uint32_t getCoinShowNum() const { return m_coinShowNum; }
    void setCoinShowNum(uint32_t coins) { m_coinShowNum = coins; }
    uint32_t getItemShowNum() const { return m_itemShowNum; }
    void setItemShowNum(uint32_t items) { m_itemShowNum = items; }

    // Refining: burn/BurnRequests.cpp

    /// Battle arrays go through `doMatrixBurn`.
    void doBurn(BurnType kind);
    void doMatrixBurn();
    /// Feeds the selected pets to this one.
    void doPetUpBurn(uint32_t petId);
    /// Asks first when a red treasure would be eaten.
    void doTreasureBurn(uint32_t fedId);
    void confirmBurn(MessageType answer, DMessageBox* box);

    void parseAutoList(const Json::Value& request, const Json::Value& answer);
    void parseBurnHero(const Json::Value& request, const Json::Value& answer);
    void parseBurnPet(const Json::Value& request, const Json::Value& answer);
    void parseBurnPetUp(const Json::Value& request, const Json::Value& answer);
    void onMatrixBurn(const Json::Value& request, const Json::Value& answer);
    void parseTreasureBurn(JsonView request, JsonView data);
    void parseBurnTreasure(JsonView request, JsonView data);

private:
    using Rows = std::vector<TableRow>;
    /// A number for each grade from 1; other grades have 0.
    struct ByGrade {
        uint32_t operator[](uint32_t grade) const {
            return grade - 1 < values.size() ? values[grade - 1] : 0;
        }
        std::array<int32_t, 5> values{};
    };

    void LoadBurnData(const Rows& rows);
    void LoadTreasureInitData(const Rows& rows);
    void LoadTreasureLevelData(const Rows& rows);
    void LoadTreasureResistData(const Rows& rows);
    void LoadPetBurnData(const Rows& rows);

    equip::EquipCurInfo* findEquip(uint32_t id) const;
    void fillEquipSlots(const eng::Array* pieces, BurnType kind);
    void finishAutoList(bool isEmpty);
    void previewEquip(const equip::EquipCurInfo* piece);
    void previewMatrix(const equip::EquipCurInfo* piece);
    void addToPreview(uint32_t itemId, uint32_t count);
    void decomposeListed();
    void finishPetBurn(JsonView ids);
    void sendTreasures(uint32_t fedId);

    eng::Ref<eng::Dictionary> m_burnDict = eng::Dictionary::create(), m_soulDict = eng::Dictionary::create(),
                              m_petDict = eng::Dictionary::create(),
                              m_treasureDict = eng::Dictionary::create(),
                              m_equipPreview = eng::Dictionary::create();
    eng::Ref<eng::Array> m_equipList = eng::Array::create(), m_treasureList = eng::Array::create();
    uint32_t m_coinShowNum = 0, m_itemShowNum = 0;

    eng::Ref<eng::Dictionary> m_treasureLevel = eng::Dictionary::create(),
                              m_treasureResistForLevel = eng::Dictionary::create();
    ByGrade m_coinBase, m_expItemBase, m_itemBase, m_soulItemRate, m_treasureBaseExp, m_petReburnBase;
};

BurnModel* refinery();
