/*
 * Keeps the player's pills in one sorted list and, beside it, the worn ones by position and slot,
 * along with the chi, the furnace and the tables behind costs and values. Server data comes in
 * through the parse methods: a single pill is updated or added and put in its place at once, while
 * a whole list is taken in unsorted and sorted in one go at the end. A worn pill stands in both
 * collections, the second keyed by the pid and pos that it carries.
 */
#include "model/alchemy/AlchemyModel.h"

#include <map>
#include <tuple>
#include <unordered_map>

#include "components/DMessageBox.h"
#include "core/Log.h"
#include "core/Values.h"
#include "managers/AnalyticsManager.h"
#include "managers/DataManager.h"
#include "managers/GamePosts.h"
#include "managers/Shortcuts.h"
#include "model/ConfigModel.h"
#include "model/KnownRecords.h"
#include "network/HttpClient.h"
#include "utils/Saturate.h"

using namespace alchemy;

namespace {

constexpr std::string_view kListUpdated = "update alchemyList";
constexpr std::string_view kWornUpdated = "update alchemy equipedList";
constexpr float kVipCountDelay = 20;

/// The test for the first pill that this one goes before: by grade and level, and then to its namesakes.
auto placeOf(const AlchemyCurInfo* pill) {
    // Pills with no table entry go before none and so end up last. At equal grade and level, a B
    // put into A, B, C goes before the B; a D matches no name and lands after C, ahead of the next
    // lower level.
    return [pill](const AlchemyCurInfo* other) {
        auto *base = pill->getBaseInfo(), *otherBase = other->getBaseInfo();
        if (!base || !otherBase) return base != nullptr;
        if (pill->getGrade() != other->getGrade()) return pill->getGrade() > other->getGrade();
        if (pill->getLevel() != other->getLevel()) return pill->getLevel() > other->getLevel();
        return base->getAlchemyName() == otherBase->getAlchemyName();
    };
}

float valueAt(const AlchemyBaseInfo* base, int level) {
    // Level 1 has the base value alone: base 50 and growth 5 give 60 at level 3.
    return base ? base->getBaseValue() + float(level - 1) * base->getGrowCaculate() : 0;
}

}  // namespace

AlchemyModel* pills() {
    return models()->getAlchemyModel();
}

bool AlchemyModel::init() {
    m_vipCountTimer.once(kVipCountDelay, {this, &AlchemyModel::postVipCount});
    loadRecords<AlchemyColorConfig>("data/equip/equip_color", m_colors);
    loadRecords<AlchemyBaseInfo>("data/alchemy/alchemys", m_bases);
    loadRecords<AlchemyEhanceInfo>("data/alchemy/alchemy_enhance_cost", m_enhanceCosts);
    loadRecords<AlchemyMakeCost>("data/alchemy/alchemy_cost", m_makeCosts);
    for (auto& row : CSVDecoder::create("data/alchemy_pill_grow/alchemy_grow")->getData())
        m_growths.set(row[0].key(), eng::Float::create(row[1]));
    loadRecords<AlchemyVipCount>("data/alchemy/alchemy_vip", m_vipCounts);
    return Model::init();
}

void AlchemyModel::reset() {
    // An open list may go on showing the former one.
    m_pills = eng::Array::create();
    m_worn.clear();
    Model::reset();
}

void AlchemyModel::postVipCount(float) {
    postNotification("update alchemyVipCount");
}

// --- tables ---

AlchemyBaseInfo* AlchemyModel::getAlchemyBaseInfoByID(uint32_t alchemyId) const {
    return m_bases.get<AlchemyBaseInfo>(alchemyId);
}

eng::Color3 AlchemyModel::getAlchemyColorByGrade(uint32_t grade) const {
    auto* config = m_colors.get<AlchemyColorConfig>(grade);
    return config ? config->getColor() : eng::Color3{0, 0, 0};
}

uint32_t AlchemyModel::getAlchemyMakeCost(uint32_t state) const {
    auto* cost = m_makeCosts.get<AlchemyMakeCost>(state);
    return cost ? cost->getCost() : 0;
}

uint32_t AlchemyModel::getAlchemyVipCount(uint32_t vipLevel) const {
    if (auto* count = m_vipCounts.get<AlchemyVipCount>(vipLevel)) return count->getCount();
    eng::log("count is null");
    eng::log("vip = %d", int(vipLevel));
    return 0;
}

float AlchemyModel::getAlchemyPropGrow(uint32_t alchemyId) const {
    auto* growth = m_growths.get<eng::Float>(alchemyId);
    return growth ? growth->get() : 0;
}

// --- values ---

void AlchemyModel::getAlchemyProp(const Pill* pill, float& value) const {
    // A null pill leaves the caller's value as it was, while a pill with no table entry sets 0.
    if (pill) value = valueAt(pill->getBaseInfo(), pill->getLevel());
}

void AlchemyModel::getAlchemyNextLevelProp(const Pill* pill, float& value) const {
    if (pill) value = valueAt(pill->getBaseInfo(), pill->getLevel() + 1);
}

AlchemyEhanceInfo::Cost AlchemyModel::getEnhanceCost(const Pill* pill) const {
    // Costs are listed under the level to be reached: a level 4 pill reads entry 5. Where the
    // table has no such entry, a default cost is returned.
    auto* costs = pill ? m_enhanceCosts.get<AlchemyEhanceInfo>(pill->getLevel() + 1) : nullptr;
    return costs ? costs->getCost(pill->getGrade()) : AlchemyEhanceInfo::Cost();
}

// --- owned pills ---

eng::Array* AlchemyModel::getAlchemyList() {
    // Worn pills come first, whatever their grade, and higher grades lead within each group. The
    // model's own array is sorted and handed out, so a caller that changes it changes what is
    // owned.
    auto rank = [](const Pill* pill) { return std::pair(pill->isEquiped(), pill->getGrade()); };
    m_pills->sort<Pill>([&](auto* a, auto* b) { return rank(a) > rank(b); });
    return m_pills;
}

void AlchemyModel::getAlchemyListByGradeIgnoreID(uint32_t grade, uint32_t ignoredId,
                                                 eng::Array* pills) const {
    if (!pills) return;
    pills->refill<Pill>(m_pills, [=](auto* pill) {
        return pill->getGrade() == grade && (ignoredId == 0 || pill->getId() != ignoredId);
    });
}

AlchemyCurInfo* AlchemyModel::getAlchemyCurInfoByID(uint32_t id) const {
    return m_pills->find<Pill>([=](auto* pill) { return pill->getId() == id; });
}

bool AlchemyModel::checkNumberLimit() const {
    return m_pills->count() >= configUnsigned("ALCHEMY_ALCHEMY_MAX_NUM");
}

void AlchemyModel::addAlchemy(Pill* pill, bool notify) {
    if (!pill) return eng::log("no pill to add");
    // placeOf compares through the table entry, so the link has to come before the insertion.
    pill->linkBaseInfo();
    m_pills->insertBefore(pill, placeOf(pill));
    if (notify) postNotification(kListUpdated);
}

void AlchemyModel::removeAlchemy(uint32_t id, bool notify) {
    // Held by a reference so that the pill outlives its removal from the slot and the list.
    eng::Ref<Pill> pill = getAlchemyCurInfoByID(id);
    if (!pill) return eng::log("no pill %u to remove", id);
    if (pill->isEquiped()) {
        removeEquiped(pill);
        // Posted even when notify is false, which silences only the list's own notification.
        postNotification(kWornUpdated);
    }
    m_pills->remove(pill);
    if (notify) postNotification(kListUpdated);
}

void AlchemyModel::checkAlchemyOrder(Pill* pill, bool notify) {
    if (m_pills->moveBefore(pill, placeOf(pill)) && notify) postNotification(kListUpdated);
}

// --- worn pills ---

eng::Dictionary* AlchemyModel::getEquipedsById(uint32_t positionId) {
    auto* pills = m_worn.get<eng::Dictionary>(positionId);
    // Asking for a position creates its empty set of slots, so callers can use and fill the result
    // without a null check.
    if (!pills) m_worn.set(positionId, pills = eng::Dictionary::create());
    return pills;
}

AlchemyCurInfo* AlchemyModel::getEquipedAlchemyByIdAndType(uint32_t positionId, uint32_t slot) {
    return getEquipedsById(positionId)->get<Pill>(slot);
}

void AlchemyModel::addEquiped(Pill* pill) {
    if (pill) getEquipedsById(pill->getPid())->set(pill->getPos(), pill);
}

void AlchemyModel::removeEquiped(Pill* pill) {
    // An answer may have put the successor into the slot already.
    if (pill && getEquipedAlchemyByIdAndType(pill->getPid(), pill->getPos()) == pill)
        getEquipedsById(pill->getPid())->remove(pill->getPos());
}

bool AlchemyModel::checkUnEquipedAlchemy(uint32_t positionId) {
    auto* worn = getEquipedsById(positionId);
    // With nothing worn, any owned pill will do, even one with no table entry.
    if (worn->empty()) return !m_pills->empty();
    // Types worn at the position are struck out, and one owned pill of a remaining type gives
    // true. Worn types 1 and 4, for instance, leave 2, 3, 5 to 10 and 14.
    std::vector<AlchemyPropType> wanted{1, 2, 3, 4, 5, 6, 7, 8, 9, 10, 14};
    for (auto& entry : *worn)
        if (auto* base = static_cast<Pill*>(entry.value.get())->getBaseInfo())
            std::erase(wanted, base->getAlchemyPropType());
    return m_pills->find<Pill>([&](auto* pill) {
        auto* base = pill->getBaseInfo();
        return base && std::count(wanted.begin(), wanted.end(), base->getAlchemyPropType()) > 0;
    });
}

// --- chi and the furnace ---

void AlchemyModel::setChiNum(uint32_t chi) {
    m_chi->m_chi = chi;
    postNotification("update alchemyChiNum");
}

void AlchemyModel::addChiNum(uint32_t gained) {
    // Added in 64 bits, since 32 could wrap: 4294967290 and 10 make 4294967300, which saturate
    // then brings into range.
    setChiNum(saturate(int64_t(m_chi->m_chi) + gained));
}

void AlchemyModel::setAlchemyMakeState(uint32_t lastId, AlchemyMakeStage stage) {
    m_makeState->m_lastId = lastId;
    // The exchange stores the new stage and hands back the old one: from 2 to 3, m_lastStage
    // becomes 2. The same stage twice makes both equal.
    m_makeState->m_lastStage = std::exchange(m_makeState->m_stage, stage);
    postNotification("update alchemyMakeStage");
}

void AlchemyModel::decomposeAlchemy(eng::Array* pills) {
    if (!pills) return;
    if (pills->empty()) return tip("AlchemyDecomposeNoSelect");
    // One pill above level 1 or above blue is enough to ask first; otherwise the request goes out
    // at once.
    auto isPrecious = [](auto* pill) { return pill->getLevel() > 1 || pill->getGrade() > kAlchemyGradeBlue; };
    if (!pills->find<Pill>(isPrecious)) return doDecomposeAlchemy(pills);
    auto* box = DMessageBox::showMessageBox(tr("ConfirmDecomposeAlchemy"),
                                            {this, &AlchemyModel::confirmDecomposeAlchemy});
    // The box carries the selection to confirmDecomposeAlchemy, which is given only the answer and
    // the box.
    if (box) box->setUserObject(pills);
}

void AlchemyModel::confirmDecomposeAlchemy(MessageType answer, DMessageBox* box) {
    if (answer != kMessageTypeOk) return;
    doDecomposeAlchemy(eng::as<eng::Array>(box->getUserObject()));
    box->setUserObject(nullptr);
}

void AlchemyModel::doDecomposeAlchemy(eng::Array* pills) {
    if (!pills || pills->empty()) return;
    Json::Value ids(Json::arrayValue);
    for (auto* pill : pills->each<Pill>()) ids.append(pill->getId());
    gameServer()->decomposeAlchemy(ids, {this, &AlchemyModel::decomposeCallBack});
}

void AlchemyModel::decomposeCallBack(const Json::Value& request, const Json::Value& answer) {
    if (succeeded(answer)) showDrops(request);
}

// --- answers ---

AlchemyCurInfo* AlchemyModel::parseAlchemy(JsonView data, Pill* pill) {
    if (!pill) pill = Pill::create();
    pill->load(data);
    return pill;
}

void AlchemyModel::parseOneAlchemy(JsonView data, bool notify, float delay) {
    if (!data.has("id")) return;
    const Placing placing = notify ? kPlaceAndNotify : kPlaceQuietly;
    if (eng::Ref<Pill> pill = getAlchemyCurInfoByID(data["id"]))
        updatePill(pill, data, placing, delay);
    else
        addParsedPill(data, placing, delay);
}

AlchemyCurInfo* AlchemyModel::addParsedPill(JsonView data, Placing placing, float delay) {
    auto* pill = parseAlchemy(data);
    pill->isSynced = true;
    if (pill->isEquiped()) addEquiped(pill);
    if (placing == kPlaceLater) {
        pill->linkBaseInfo();
        // Added at the end, because placeAlchemys knows new pills by their standing behind the
        // former ones.
        m_pills->add(pill);
    } else {
        addAlchemy(pill, placing == kPlaceAndNotify);
    }
    if (pill->isEquiped()) postNotification(kWornUpdated, delay);
    if (auto* base = pill->getBaseInfo()) analytics()->dropItem(base->getAlchemyName(), 1);
    return pill;
}

void AlchemyModel::updatePill(Pill* pill, JsonView data, Placing placing, float delay) {
    // Compared before load overwrites them; a missing "pid" or "pos" counts as unchanged.
    bool hasMoved = data["pid"].value(pill->getPid()) != pill->getPid() ||
                    data["pos"].value(pill->getPos()) != pill->getPos();
    // The pill still names its old slot here. After load it would name the new one, and the old
    // slot would keep it.
    if (hasMoved && pill->isEquiped()) removeEquiped(pill);
    pill->load(data);
    if (pill->isEquiped()) addEquiped(pill);
    pill->postNotification("update alchemyInfo", delay);
    // A new level can change the place; a whole list is sorted later instead.
    if (placing != kPlaceLater) checkAlchemyOrder(pill, placing == kPlaceAndNotify);
    if (hasMoved) postNotification(kWornUpdated, delay);
}

void AlchemyModel::parseAlchemys(JsonView pills) {
    const size_t formerCount = m_pills->count();
    auto known = knownRecords<Pill>(m_pills, &Pill::getId);
    for (JsonView data : pills) {
        if (!data.has("id")) continue;
        // A reference into the map: the other branch stores the added pill in it, so an id that
        // comes twice updates that pill rather than adding another. Pills missing from the answer
        // stay in the list.
        if (Pill*& pill = known[data["id"].value<uint32_t>()])
            updatePill(pill, data, kPlaceLater, 0);
        else
            pill = addParsedPill(data, kPlaceLater, 0);
    }
    placeAlchemys(formerCount);
    isSynced = true;
    postNotification(kListUpdated);
}

/// Sorts them all as if each that has come had been placed by itself.
void AlchemyModel::placeAlchemys(size_t formerCount) {
    // The fields compare in this order: unknown kinds go last, then grade and level count, negated
    // so that higher ones lead, then name and arrival.
    struct Place {
        bool isUnknown;
        int grade, level;
        size_t name;
        int64_t arrival;
        auto operator<=>(const Place&) const = default;
    };
    std::map<std::tuple<int, int, std::string_view>, size_t> names;
    std::unordered_map<const Pill*, Place> places;
    for (int64_t i = 0; auto* pill : m_pills->each<Pill>()) {
        const bool isNew = size_t(i) >= formerCount;
        if (auto* base = pill->getBaseInfo()) {
            const int grade = -int(pill->getGrade()), level = -int(pill->getLevel());
            // Names are numbered as they first appear within a grade and level, so namesakes stand
            // together without any alphabetical order.
            const size_t name =
                names.try_emplace({grade, level, base->getAlchemyName()}, names.size()).first->second;
            // Newer namesakes go in front, the latest first: former ones at 0 and 1 and new ones
            // at 2 and 3 rank 0, 1, -2 and -3, which gives the order 3, 2, 0, 1.
            places[pill] = {false, grade, level, name, isNew ? -i : i};
        } else {
            places[pill] = {true, 0, 0, 0, i};
        }
        ++i;
    }
    m_pills->sort<Pill>([&](auto* a, auto* b) { return places[a] < places[b]; });
}

void AlchemyModel::parseAlchemyMakeState(JsonView data) {
    // Written first, so that it is current when the next call posts its notification.
    m_makeState->m_vipCount = data["mallNum"];
    setAlchemyMakeState(data["lastId"], data["stage"]);
}

void AlchemyModel::parseChiNum(JsonView chi) {
    // Without a number the chi stays as it is, but the notification still goes out.
    setChiNum(chi.value(m_chi->m_chi));
}

void AlchemyModel::parseDropChiNum(JsonView gained) {
    addChiNum(gained);
}
