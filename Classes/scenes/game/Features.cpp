#include "scenes/game/Features.h"

#include <algorithm>

#include "managers/DataManager.h"
#include "model/matrix/MatrixModel.h"
#include "model/weekly/WeeklyModel.h"
#include "scenes/game/account/Account.h"
#include "scenes/game/achievement/Achievement.h"
#include "scenes/game/activeness/Activeness.h"
#include "scenes/game/activity/Activity.h"
#include "scenes/game/alchemy/AlchemyMakeView.h"
#include "scenes/game/burn/Burn.h"
#include "scenes/game/burn/BurnPet.h"
#include "scenes/game/burn/EquipInherit.h"
#include "scenes/game/burn/MatrixBurn.h"
#include "scenes/game/burn/RebirthView.h"
#include "scenes/game/common/League.h"
#include "scenes/game/common/Manor.h"
#include "scenes/game/common/Weekly.h"
#include "scenes/game/common/Wonder.h"
#include "scenes/game/destiny/Destiny.h"
#include "scenes/game/equip/Equip.h"
#include "scenes/game/equip/EquipBurn.h"
#include "scenes/game/equip/JiwuEquip.h"
#include "scenes/game/expedition/Expedition.h"
#include "scenes/game/force/ForceView.h"
#include "scenes/game/formation/Formation.h"
#include "scenes/game/friend/Friend.h"
#include "scenes/game/guild/Guild.h"
#include "scenes/game/home/HomeView.h"
#include "scenes/game/inventory/Inventory.h"
#include "scenes/game/lottery/Lottery.h"
#include "scenes/game/mail/Mail.h"
#include "scenes/game/mall/Mall.h"
#include "scenes/game/match/Match.h"
#include "scenes/game/matrix/Matrix.h"
#include "scenes/game/prize/Prize.h"
#include "scenes/game/pve/Pve.h"
#include "scenes/game/pvp/Pvp.h"
#include "scenes/game/pvp/WorldBoss.h"
#include "scenes/game/rank/Rank.h"
#include "scenes/game/signin/Signin.h"
#include "scenes/game/soulhunter/SoulHunter.h"
#include "scenes/game/strategy/Strategy.h"
#include "scenes/game/team/Team.h"
#include "scenes/game/tower/Tower.h"
#include "scenes/game/warrior/Warrior.h"
#include "scenes/game/wish/Wish.h"

using namespace navigation;

namespace {

struct Feature {
    NavigationType id;
    /// As the player knows it.
    const char* name;
    eng::Node* (*create)(const FeatureVisit&);
    /// Its screens hold records that the daily reset drops.
    bool holdsRecords = false;
};

/// For a view that needs only its `init()`.
template <class View>
eng::Node* plain(const FeatureVisit&) {
    return eng::create<View>();
}

/// For a view whose `create` takes the game scene.
template <class View>
eng::Node* withDelegate(const FeatureVisit& visit) {
    return View::create(visit.delegate);
}

template <pve::PveFightType type>
eng::Node* campaign(const FeatureVisit&) {
    return Pve::create(type);
}

/// From the line-up, which sends an object, it follows the array in use and leads back there.
eng::Node* battleArray(const FeatureVisit& visit) {
    auto screen = eng::create<Matrix>();
    if (visit.userObject) screen->setCreateType(kMatrixFromFormation);
    screen->setMatrixInfo(battleArrays()->getCurrentMatrix());
    return screen;
}

/// The line-up and its board are one screen, which stays when the player goes from one to the other.
eng::Node* lineUp(const FeatureVisit& visit) {
    const bool comesFromBoard = visit.previous == kNavChangeFormation;
    auto former = eng::as<Formation>(visit.previousView);
    auto open = comesFromBoard ? former : eng::create<Formation>();
    if (!open) return withDelegate<HomeView>(visit);
    if (comesFromBoard) {
        open->showFormationView();
        return open;
    }
    open->setShowEqu(visit.showEqu);
    if (former) open->goOnFrom(*former);
    return open;
}

eng::Node* board(const FeatureVisit& visit) {
    auto open = visit.previous == kNavFormation ? eng::as<Formation>(visit.previousView) : nullptr;
    if (!open) open = eng::create<Formation>();
    if (open) open->showChangeFormationView();
    return open;
}

eng::Node* cardDraws(const FeatureVisit&) {
    return Lottery::create(nullptr);
}

/// With an object it begins with the battle arrays.
eng::Node* bag(const FeatureVisit& visit) {
    auto screen = eng::create<Inventory>();
    if (screen && visit.userObject) screen->selectArrays();
    return screen;
}

eng::Node* vipPerks(const FeatureVisit&) {
    auto screen = eng::create<Account>();
    if (screen) screen->showInfo(kAccountVip);
    return screen;
}

template <GuildPageType page>
eng::Node* guildOn(const FeatureVisit&) {
    return Guild::create(page);
}

eng::Node* leaderboards(const FeatureVisit&) {
    return Rank::shareRank();
}

/// One screen for all of them, which its user object tells apart.
eng::Node* weeklyFeature(const FeatureVisit& visit) {
    auto screen = eng::create<Weekly>();
    if (screen && !visit.userObject) screen->setUserObject(eng::Integer::create(visit.feature));
    return screen;
}

/// Opened anew, it keeps a player at the card draws.
template <bool openOnCardDraw>
eng::Node* shop(const FeatureVisit& visit) {
    auto open = visit.previous == visit.feature ? eng::as<Mall>(visit.previousView) : nullptr;
    return Mall::create(open ? open->isOnCardDraws() : openOnCardDraw);
}

// A line for each feature, and beside it the server's modules that it asks. A view that needs more gets a
// function above; one that holds equipment or other records past midnight ends with `true`.
constexpr Feature kFeatures[] = {
    {kNavNIL, "Hub", withDelegate<HomeView>},
    {kNavHome, "Hub", withDelegate<HomeView>},         // System
    {kNavFormation, "LineUp", lineUp, true},           // Formation
    {kNavPve, "Campaign", campaign<pve::kPveNormal>},  // Explore
    {kNavExperience, "Experience", plain<Pvp>},        // Challenge
    {kNavWonder, "Encounters", plain<Wonder>, true},   // Wonder
    {kNavMall, "Shop", shop<false>, true},             // Mall
    {kNavTeam, "Dungeon", plain<Team>, true},          // Friend
    {kNavWarrior, "Warriors", plain<Warrior>, true},   // Warrior, Pet, Soul
    {kNavDestiny, "Destinies", plain<Destiny>, true},  // Destiny
    {kNavInventory, "Bag", bag, true},                 // Item
    {kNavEquip, "Equipment", plain<Equip>, true},      // Equip, Gem
    {kNavLadder, "Arena", plain<Pvp>},                 // Challenge
    {NavigationType(13), "Hub", withDelegate<HomeView>},
    {NavigationType(14), "Hub", withDelegate<HomeView>},
    {kNavSetting, "Hub", withDelegate<HomeView>},
    {kNavTreasure, "Hub", withDelegate<HomeView>},
    {kNavLottery, "CardDraws", cardDraws},              // Card
    {kNavMatch, "Cup", plain<Match>},                   // Cup, CrossCup
    {kNavTower, "Tower", plain<Tower>},                 // Tower
    {kNavActiveness, "DailyTasks", plain<Activeness>},  // Activeness
    {kNavChangeFormation, "Positions", board, true},    // Formation
    {kNavSoul, "Hub", withDelegate<HomeView>},
    {kNavActivity, "Activities", plain<Activity>, true},                 // Activity
    {kNavMail, "Mail", withDelegate<Mail>},                              // Mail
    {kNavWish, "Wishes", plain<Wish>},                                   // Wish
    {kNavPrize, "Prizes", plain<Prize>},                                 // Activity
    {kNavStrategy, "Guide", plain<Strategy>},                            // ExCode
    {kNavSoulHunter, "SoulHunt", withDelegate<SoulHunter>, true},        // Hunt
    {kNavGuild, "Guild", guildOn<kGuildPageHall>, true},                 // Guild, GuildMall, GuildElite
    {kNavGuildBoss, "GuildBoss", guildOn<kGuildPageBoss>, true},         // GuildBoss
    {kNavFriends, "Friends", plain<Friend>, true},                       // Friend
    {kNavAchievement, "Achievements", plain<Achievement>},               // Task
    {kNavSignin, "SignIn", plain<Signin>},                               // Activity
    {kNavAccount, "Recharge", plain<Account>},                           // Charge
    {kNavVip, "VipPerks", vipPerks},                                     // Mall
    {kNavElite, "EliteCampaign", campaign<pve::kPveElite>},              // Explore
    {kNavBurn, "Refinery", plain<Burn>, true},                           // RefiningNew
    {kNavRank, "Rankings", leaderboards},                                // Rank
    {kNavKingTomb, "KingTomb", guildOn<kGuildPageKingTomb>, true},       // DragonValley
    {kNavRebirth, "Rebirth", plain<RebirthView>, true},                  // RefiningNew
    {kNavEquipBurn, "Smelting", plain<EquipBurn>, true},                 // Equip
    {kNavPveActivity, "FestivalCampaign", campaign<pve::kPveActivity>},  // Explore
    {kNavMallLottery, "ShopCardDraws", shop<true>, true},                // Card
    {kNavMatrix, "BattleArrays", battleArray},                           // MagicArray
    {kNavAlchemy, "Alchemy", plain<AlchemyMakeView>, true},              // Alchemy
    {kNavMatrixBurn, "ArrayRefining", plain<MatrixBurn>, true},          // MagicArray
    {kNavEquipInherit, "Inheritance", plain<EquipInheritView>, true},    // Equip
    {kNavExpedition, "Expedition", withDelegate<Expedition>},            // ConsciousExpedition
    {kNavManor, "Manor", plain<Manor>, true},
    {kNavWorldBoss, "WorldBoss", plain<WorldBoss>},  // WorldBoss
    {kNavLeague, "League", plain<League>, true},
    {kNavBurnPet, "PetRefining", plain<BurnPet>, true},  // RefiningNew
    {kNavJiwuEquip, "Runes", plain<JiwuEquip>, true},    // Jw
    {kNavForce, "Factions", plain<ForceView>, true},     // Influence
};

const Feature* find(NavigationType id) {
    const Feature* feature = std::ranges::find(kFeatures, id, &Feature::id);
    return feature == std::end(kFeatures) ? nullptr : feature;
}

}  // namespace

bool isOpenedAnewEachDay(NavigationType id) {
    const Feature* feature = find(id);
    return feature && feature->holdsRecords;
}

const char* featureName(NavigationType id) {
    const Feature* feature = find(id);
    return feature ? feature->name : "";
}

eng::Node* createFeatureView(const FeatureVisit& visit) {
    if (models()->getWeeklyModel()->isWeekly(visit.feature)) return weeklyFeature(visit);
    if (const Feature* feature = find(visit.feature)) return feature->create(visit);
    return visit.feature > kNavForce ? withDelegate<HomeView>(visit) : nullptr;
}

std::vector<NavigationType> featuresWithView() {
    std::vector<NavigationType> features{kNavHome};
    for (const Feature& feature : kFeatures)
        if (feature.create != withDelegate<HomeView>) features.push_back(feature.id);
    return features;
}
