#pragma once

#include <array>
#include <vector>

#include "core/Values.h"
#include "model/Model.h"
#include "model/warrior/FateInfo.h"
#include "model/warrior/GrowthInfo.h"
#include "model/warrior/LevelTable.h"
#include "model/warrior/Roster.h"
#include "model/warrior/ShowInfo.h"

namespace avatar {
class AvatarBaseInfo;
class AvatarInfo;
}  // namespace avatar

/// The warriors, pets and souls: what the tables say and what the player has. What is not found is null, 0 or
/// black. An array to be filled is emptied first.
///
/// Posts "update warriorList" (for pets too), "update soulList", "warrior reborn", and "finish recruit" with
/// the new warrior.
class WarriorModel : public Model {
public:
    bool init() override;

    // The tables: WarriorModelTables.cpp
    void loadWarriorLocalData();
    warrior::WarriorBaseInfo* getWarriorBaseByWID(uint32_t warriorId) const;
    warrior::PetBaseInfo* getPetBaseByWID(uint32_t petId) const;
    warrior::WarriorDialogInfo* getWarriorDialogInfo(uint32_t warriorId) const;
    /// The type is a `WarriorIconType`.
    warrior::IconsInfo* getWarriorIconInfoByType(uint32_t warriorId, int type) const;
    warrior::IconsInfo* getPetIconInfoByType(uint32_t petId, int type) const;
    warrior::WarriorGrowInfo* getWarriorGrowInfoByGrade(int realGrade) const;
    warrior::WarriorGrowInfo* getWarriorGrowInfoByWid(uint32_t warriorId) const;
    /// The souls that recruit the warrior.
    uint32_t getSoulsToRecruit(uint32_t warriorId) const;
    eng::Color3 getWarriorColorByGrade(uint8_t realGrade) const;
    eng::Color3 getWarriorColorByWid(uint32_t warriorId) const;
    eng::Color3 getWarriorColorByColorGrade(int colorGrade) const;
    uint16_t getWarriorGradeColorByWid(uint32_t warriorId) const;
    /// The percentage of a property that a warrior of this promotion level passes on as a pet's support.
    eng::Integer* getPetHeroFightByLevel(int32_t level) const;
    warrior::PetBurnUpInfo* getPetBurnUpInfo(int colorGrade) const;

    // The player's warriors and pets: WarriorModel.cpp
    /// By colour grade and then by level, the highest first; equals in the order of their arrival.
    const eng::Array* getWarriors() const { return m_warriors.list(); }
    const eng::Array* getPets() const { return m_pets.list(); }
    warrior::WarriorCurInfo* getWarriorCurInfoByWID(uint32_t warriorId) const {
        return m_warriors.find(warriorId);
    }
    warrior::PetCurInfo* getPetCurInfoByNID(uint32_t nid) const { return m_pets.find(nid); }
    bool isWarriorExist(uint32_t warriorId) const { return m_warriors.find(warriorId); }
    /// This very record is the player's, not only one with its id.
    bool isMyWarrior(const warrior::WarriorCurInfo* warrior) const { return m_warriors.holds(warrior); }
    bool isMyPet(const warrior::PetCurInfo* pet) const { return m_pets.holds(pet); }
    /// It stands in the line-up or the engineer formation, or supports a pet.
    bool isWarriorPlaced(uint32_t warriorId) const;
    /// Some warrior does not stand in the line-up.
    bool isHasWarriorsUnBattle() const;
    /// Those that are placed nowhere. Like the next three, it fills the given array or a new one.
    eng::Array* getWarriorsUnBattle(eng::Array* warriors = nullptr) const;
    eng::Array* getPetUnBattle(eng::Array* pets = nullptr) const;
    eng::Array* getWarriorsByWarriorLocationTypeLimitLv(warrior::WarriorLocationType role,
                                                        eng::Array* warriors, uint32_t minLevel) const;
    eng::Array* getWarriorsIgnoreWID(uint32_t warriorId, eng::Array* warriors = nullptr) const;

    /// Refuses an id that the player has already. Posts whatever the flag says.
    void addWarrior(warrior::WarriorCurInfo* warrior, bool notify = true);
    void addPet(warrior::PetCurInfo* pet, bool notify = true);
    void addWarriorInorder(warrior::WarriorCurInfo* warrior);
    void addPetInorder(warrior::PetCurInfo* pet);
    /// Moves one whose level has changed to its new place.
    void checkWarriorOrder(warrior::WarriorCurInfo* warrior, bool notify = true);
    void checkPetOrder(warrior::PetCurInfo* pet, bool notify = true);
    /// A result of their training that waits goes with them.
    void removeWarriors(const eng::Array* warriors);
    /// These two post nothing.
    void removeWarrior(uint32_t warriorId);
    void removePet(uint32_t nid) { m_pets.remove(m_pets.find(nid)); }

    /// The `WarriorHandBookInfo`s by warrior id, in the order of the table.
    const eng::Dictionary* getHandBookDic() const { return &m_handBookDic; }
    warrior::WarriorHandBookInfo* getWarriorHandBookInfoByWID(uint32_t warriorId) const;
    /// Lights the entries of the player's warriors, and only those.
    void refreshWarriorHandBookData();
    uint32_t getNewCount() const;

    // Dresses: WarriorModelDresses.cpp
    /// Asks the server to put the dress on its warrior.
    void dressUp(const avatar::AvatarInfo* dress, bool showBusy = true);
    void dressUp(const avatar::AvatarBaseInfo* dress, bool showBusy = true);
    /// Writes the skill and the basic values of the dress into the warrior's row, which all its records
    /// share.
    void changeWarriorBasicValueByDress(warrior::WarriorCurInfo* warrior, uint32_t dressId);
    /// The same for all that the player owns for it, in their order. The one that it wears comes last and
    /// holds.
    void applyDresses(warrior::WarriorCurInfo* warrior);
    /// Undoes that.
    void setWarriorDefaultBasicData(warrior::WarriorCurInfo* warrior);
    /// It wears nothing that changes its basic values.
    bool isWarriorDefaultData(const warrior::WarriorCurInfo* warrior) const;

    // Levels, promotion and potential: WarriorModelGrowth.cpp
    /// The level is the highest that the player's level allows.
    bool checkLevelLimit(uint16_t level) const;
    /// Warriors go by their real grade, pets by their colour grade.
    const warrior::LevelTable& getWarriorLevels() const { return m_warriorTables.levels; }
    const warrior::LevelTable& getPetLevels() const { return m_petTables.levels; }
    /// What it takes to go from the level to the next one.
    int getWarriorUpExp(int level, int grade) const { return getWarriorLevels().upExp(level, grade); }
    int getPetUpExp(int level, int grade) const { return getPetLevels().upExp(level, grade); }
    /// The total with which the level begins.
    int getWarriorAddExp(int level, int grade) const { return getWarriorLevels().startExp(level, grade); }
    int getPetAddExp(int level, int grade) const { return getPetLevels().startExp(level, grade); }
    /// The part of a total that was earned within the level.
    int getWarriorCurExpByGetExp(int exp, int level, int grade) const;
    int getPetCurExpByGetExp(int exp, int level, int grade) const;
    /// The level that a total reaches; never below the given one.
    int getWarriorLevelByExp(int exp, int grade, int level) const;
    int getPetLevelByExp(int exp, int grade, int level) const;

    /// The experience that feeding one such item gives.
    uint32_t getItemExp(uint32_t itemId) const { return m_warriorTables.itemExp(itemId); }
    uint32_t getPetItemExp(uint32_t itemId) const { return m_petTables.itemExp(itemId); }
    void getWarriorUpgradeItemsInfo(eng::Array* items) const { m_warriorTables.listItems(items); }
    void getPetUpgradeItemsInfo(eng::Array* items) const { m_petTables.listItems(items); }
    warrior::UpgradeItemInfo* getWarriorUpgradeItemInfoById(uint32_t itemId) const {
        return m_warriorTables.findItem(itemId);
    }
    warrior::UpgradeItemInfo* getPetUpgradeItemInfoById(uint32_t itemId) const {
        return m_petTables.findItem(itemId);
    }

    /// The row of its next promotion; the last one when there is no such row.
    warrior::WarriorUpSoul* getWarriorUpInfo(const warrior::WarriorCurInfo* warrior) const;
    /// The souls that its next promotion takes.
    uint32_t getWarriorUpSoul(const warrior::WarriorCurInfo* warrior) const;
    /// What its promotions have cost so far; the type is an `UpCostType`.
    uint32_t getWarriorUpTotalAmount(const warrior::WarriorCurInfo* warrior, int type) const;
    /// For the reincarnation too. Mind that it finds nothing in the way of those who are never promoted.
    warrior::UpState canWarriorUpNow(const warrior::WarriorCurInfo* warrior) const;
    /// The next step exists and can be made: what a mark or a button may offer.
    bool isPromotionReady(const warrior::WarriorCurInfo* warrior) const;
    /// By colour grade, an array of two `drop::Drop`s: the item and the coins.
    const eng::Dictionary* getRebornCostDic() const { return &m_rebornCostDic; }
    /// Asks the server for the reincarnation.
    void doReborn(const warrior::WarriorCurInfo* warrior);

    /// Free and spent together.
    int getWarriorPotentialByLevel(int level, int upLevel, const warrior::WarriorBaseInfo* base) const;
    warrior::PotBuff* getWarriorPotBuff(const warrior::WarriorCurInfo* warrior) const;
    /// Keeps or rejects the result of its training.
    void dealWithPotBuff(warrior::WarriorCurInfo* warrior, bool apply);
    /// Who goes or starts anew leaves no result behind.
    void forgetPotBuff(uint32_t warriorId) { m_potBuffDic.remove(int32_t(warriorId)); }

    // Fates, talents and properties: WarriorModelProps.cpp
    void getWarriorFatesByWID(uint32_t warriorId, eng::Array* fates) const;
    void getWarriorFatesByWIDAndEquipId(uint32_t warriorId, uint32_t equipId, eng::Array* fates) const;
    void getWarriorFatesByEquipId(uint32_t equipId, eng::Array* fates) const;
    bool checkFateActivated(const warrior::FateInfo* fate) const;
    warrior::TalentInfo* getTalentInfoById(uint32_t talentId) const;
    /// The ids of its talents, as `eng::Integer`s, by the promotion level that unlocks them.
    eng::Dictionary* getWarriorTalentsDic(uint32_t warriorId) const;
    /// Calls `visit(const TalentInfo&)` in the order of the table.
    template <class Visit>
    void forEachUnlockedTalent(uint32_t warriorId, int upLevel, Visit visit) const {
        auto talents = m_warriorTalents.find(warriorId);
        if (talents == m_warriorTalents.end()) return;
        for (auto& [unlockLevel, talent] : talents->second.known)
            if (unlockLevel <= upLevel) visit(*talent);
    }

    /// A stored property without training; the type of talent says which one.
    uint32_t computeBasicAddProps(uint32_t warriorId, uint32_t realGrade, uint32_t basic, float grow,
                                  uint32_t level, uint8_t upLevel, warrior::WarriorTalentType type,
                                  uint32_t reborn = 0) const;
    uint32_t computePetBasicAddProps(uint32_t petId, uint32_t basic, float grow, uint32_t level,
                                     uint8_t upLevel, warrior::WarriorTalentType type) const;
    /// The fight. Rates such as dodge and block may follow, and do not count.
    uint32_t computeWarriorForce(float hp, float attack, float defence, float speed, float = 0, float = 0,
                                 float = 0, float = 0) const;

    // Souls: WarriorModelSouls.cpp
    /// By colour grade, the highest first.
    const eng::Array* getSouls() const { return m_souls.list(); }
    warrior::SoulInfo* getSoulInfoByWID(uint32_t warriorId) const { return m_souls.find(warriorId); }
    uint32_t getSoulCount(uint32_t warriorId) const;
    /// The stack joins the player's stack of that warrior, or becomes it.
    void addSoul(warrior::SoulInfo* soul, bool notify = true);
    void addSoulInorder(warrior::SoulInfo* soul);
    /// Takes as many from the player's stack of that warrior, which goes when it is empty.
    void removeSoul(const warrior::SoulInfo* soul, bool notify = true);
    void removeSouls(const eng::Array* souls);
    void notifySoulInfoUpdate(warrior::SoulInfo* soul);
    warrior::SoulExchangeInfo* getSoulExchangeInfoByWID(uint32_t warriorId) const;
    /// The activity in which further souls can be exchanged is running.
    bool getIsSoulExchangeUseItemOpened() const { return m_isSoulExchangeUseItemOpened; }
    void setIsSoulExchangeUseItemOpened(bool isOpened) { m_isSoulExchangeUseItemOpened = isOpened; }

    // What the server sends: WarriorModelAnswers.cpp
    /// These four fill the given record or a new one, and change no list.
    warrior::WarriorCurInfo* parseWarrior(JsonView object, warrior::WarriorCurInfo* warrior = nullptr);
    warrior::PetCurInfo* parsePet(JsonView object, warrior::PetCurInfo* pet = nullptr);
    warrior::SoulInfo* parseSoul(JsonView object, warrior::SoulInfo* soul = nullptr);
    warrior::PotBuff* parsePotBuff(JsonView object, warrior::PotBuff* buff = nullptr);
    /// These update what the player has, and add what is new.
    void parseOneWarrior(JsonView object, bool notify = true);
    void parseOnePet(JsonView object, bool notify = true);
    void parseOneSoul(JsonView object, bool notify = true);
    void parseOnePotBuff(JsonView object);
    /// The same for many, with one sorting and one post about the list.
    void parseWarriors(JsonView objects);
    void parsePets(JsonView objects);
    void parseSouls(JsonView objects);
    void parsePotBuffs(JsonView objects);
    /// Also removes the stacks that the array does not name.
    void updateSouls(JsonView objects);
    /// Removes what the data of the whole player does not name: he may have lost it by a request that was
    /// never answered.
    void dropUnnamed(JsonView player);
    bool hasSoul(JsonView objects, uint32_t warriorId) const;
    void onReborn(const Json::Value& request, const Json::Value& answer);

private:
    /// The tables that warriors and pets have alike.
    struct UnitTables {
        void loadIcons(std::string_view table);
        void loadItems(std::string_view table);
        void loadCriticals(std::string_view table);
        void loadSpeeds(std::string_view table);
        warrior::IconsInfo* findIcon(uint32_t id, int type) const;
        warrior::UpgradeItemInfo* findItem(uint32_t itemId) const;
        uint32_t itemExp(uint32_t itemId) const;
        void listItems(eng::Array* list) const;

        eng::Dictionary bases, icons;
        /// By the text of their key column.
        eng::Dictionary items, criticals, speeds;
        warrior::LevelTable levels;
    };
    struct Talents {
        eng::Ref<eng::Dictionary> idsByUpLevel = eng::Dictionary::create();
        /// The same, looked up once: every computation of a property walks them.
        std::vector<std::pair<int32_t, eng::Ref<warrior::TalentInfo>>> known;
    };

    void parseWarriorBaseData(std::string_view table);
    void parseWarriorDialogInfoData(std::string_view table);
    void parseWarriorTalentData(std::string_view table);
    void parseWarriorPotentialByUpLevel(std::string_view table);
    void parseSoulExchangeUseItemInfo(std::string_view table);
    void parsePetHeroConfigData(std::string_view table);
    void loadRebornData();

    /// The warrior of the dress, if the player has it and it does not wear the dress yet.
    warrior::WarriorCurInfo* findWearer(const avatar::AvatarBaseInfo* dress) const;
    warrior::WarriorUpSoul* findNextUpRow(const warrior::WarriorCurInfo& warrior) const;
    warrior::UpState canRebornNow(warrior::WarriorGrade grade) const;
    float getRebornIncrease(uint32_t warriorId) const;
    /// False, with a line in the log, for a record that the tables do not know.
    static bool checkRow(const warrior::WarriorCurInfo& warrior);
    static bool checkRow(const warrior::PetCurInfo& pet);
    static bool checkRow(const warrior::SoulInfo& soul);

    /// What an object of an answer has done to a record.
    template <class Record>
    struct Arrival {
        eng::Ref<Record> record;
        bool isNew = false, hasNewRank = false;
    };
    Arrival<warrior::WarriorCurInfo> receiveWarrior(JsonView object);
    Arrival<warrior::PetCurInfo> receivePet(JsonView object);
    Arrival<warrior::SoulInfo> receiveSoul(JsonView object);
    /// Gives the records that were there before.
    template <class Record>
    std::vector<eng::Ref<Record>> receiveAll(JsonView objects, warrior::Roster<Record>& roster,
                                             Arrival<Record> (WarriorModel::*receive)(JsonView));

    UnitTables m_warriorTables, m_petTables;
    eng::Dictionary m_fateDic, m_gradeDic, m_dialogDic, m_talentDic, m_handBookDic, m_soulExchangeDic;
    eng::Dictionary m_rebornCostDic, m_petHeroFightDic, m_petBurnUpDic;
    std::unordered_map<uint32_t, Talents> m_warriorTalents;
    eng::Array m_upSoulList;
    /// By promotion level.
    std::vector<float> m_warriorPotentialFactorVec;
    /// By colour grade, from blue on.
    std::array<float, 4> m_rebornIncrease{};

    warrior::Roster<warrior::WarriorCurInfo> m_warriors;
    warrior::Roster<warrior::PetCurInfo> m_pets;
    warrior::Roster<warrior::SoulInfo> m_souls;
    eng::Dictionary m_potBuffDic;
    bool m_isSoulExchangeUseItemOpened = false;
};

WarriorModel* warriors();
