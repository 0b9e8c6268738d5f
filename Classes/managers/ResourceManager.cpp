/*
 * Turns ids from the game tables into sprites, armatures and mask textures that a screen can add
 * to its nodes. Path templates are read once from a CSV table, keyed by kind; an id is put into
 * the template, a missing picture gives way to a "default" one, and the small helpers at the top
 * then scale, anchor, blend or place the sprite. The helpers hand a null sprite on, so a getter
 * can return null and its caller has to check. Textures drawn here are kept in the shared
 * TextureCache under names built from their parameters, and a later call with the same name gets
 * the stored one.
 */
#include "managers/ResourceManager.h"

#include <cmath>
#include <limits>

#include "components/ArmatureLoader.h"
#include "components/DMaskedSprite.h"
#include "core/Format.h"
#include "core/Log.h"
#include "core/Shared.h"
#include "core/Text.h"
#include "files/Files.h"
#include "graphics/Image.h"
#include "graphics/RenderTexture.h"
#include "graphics/TextureCache.h"
#include "managers/DataManager.h"
#include "model/battle/BattleModel.h"
#include "model/equip/EquipModel.h"
#include "model/item/ItemModel.h"
#include "model/mall/MallModel.h"
#include "model/warrior/WarriorModel.h"
#include "utils/CSVDecoder.h"
#include "utils/SPArmatureDataManager.h"
#include "utils/SystemUtil.h"

using namespace eng;
using sp::Armature;
using sp::ArmatureDataManager;

namespace {

// Filled in directly by jiwuPath(), without the "default" picture that getResPath() offers for the
// two pet templates below.
constexpr const char* kJiwuPath = "icons/jiwu/%d.png";
constexpr const char* kPetPath = "icons/pet/%d.png";
constexpr const char* kPetHeadPath = "icons/pet_head/%d.png";
// Its size sets the size of the canvas on which the windows of list heads are drawn.
constexpr const char* kMaskBackdrop = "SN_ui/mask/mask_bg.png";

// Where the figure of a list head stands when the tables do not say.
constexpr Point kHeadOrigin{157, 249};

StaticRef<ResourceManager> s_resourceManager;

// Sets the scale rather than multiplying it, so the outermost call in a nest decides. Null passes
// through, which lets the getters nest these helpers without checks.
template <class T>
T* scaled(T* node, float scale) {
    if (node) node->setScale(scale);
    return node;
}

Sprite* plain(const std::string& path, float scale = 1) {
    return scaled(Sprite::create(path), scale);
}

// Stretches the picture to exactly the given size, without keeping its proportions: a 100x50
// picture asked for as 80x80 gets the scales 0.8 and 1.6.
Sprite* sized(Sprite* sprite, Size size) {
    if (!sprite) return nullptr;
    Size picture = sprite->getContentSize();
    sprite->setScaleX(size.width / picture.width);
    sprite->setScaleY(size.height / picture.height);
    return sprite;
}

Sprite* anchored(Sprite* sprite, Point anchor) {
    if (sprite) sprite->setAnchorPoint(anchor);
    return sprite;
}

Sprite* blended(Sprite* sprite) {
    if (sprite) sprite->setBlendFunction(BlendFunction::alpha());
    return sprite;
}

/// The figure that the tables name for a warrior; the id itself for an unknown one.
int avatarId(int warriorId, bool useFlip = false) {
    // The flip figure counts only when it was asked for and is not zero in the tables; otherwise
    // the normal figure is used.
    auto base = warriors()->getWarriorBaseByWID(uint32_t(warriorId));
    if (!base) return warriorId;
    return int(useFlip && base->getFlipRes() ? base->getFlipRes() : base->getResId());
}

/// Stands the figure on its feet.
Sprite* placed(Sprite* sprite, const warrior::IconsInfo* place, float scale) {
    if (!sprite) return nullptr;
    // Without a table entry the figure stands at the default point and, unless the caller gives a
    // scale, at scale 1.
    Point origin = place ? place->get_Origin() : Point();
    // A scale of 0 stands for "take the one from the tables"; the comparison allows for rounding.
    if (std::abs(scale) <= std::numeric_limits<float>::epsilon()) scale = place ? place->get_Scale() : 1;
    // The origin is given for the unscaled picture, so it shrinks with it: (20, 10) at scale 0.5
    // becomes (10, 5).
    sprite->setPosition(origin * scale);
    sprite->setScale(scale);
    sprite->setAnchorPoint({0.5f, 0});
    return sprite;
}

// The window is cut into the mask at the origin, and the sprite is then shifted back by the same
// amount. With the origin (157, 249) and scale 1 the sprite stands at (-157, -249), so the corner
// of the window falls on the parent's (0, 0). Mask, position and anchor therefore have to use one
// and the same origin.
Sprite* listHead(const std::string& picture, int mask, const warrior::IconsInfo* place) {
    Point origin = place ? place->get_Origin() : kHeadOrigin;
    float scale = place ? place->get_Scale() : 1;
    Texture* window = ResourceManager::sharedResourceManager()->genearateWarriorMaskTexture(mask, origin);
    Sprite* sprite = DMaskedSprite::create(picture, window);
    if (!sprite) return nullptr;
    sprite->setScale(scale);
    sprite->setAnchorPoint({0, 0});
    sprite->setPosition(-origin * scale);
    return sprite;
}

// Starts the first animation of the armature; a null armature is handed back as it is.
Armature* playing(Armature* armature) {
    if (armature) armature->getAnimation()->playByIndex(0, -1, -1, false);
    return armature;
}

Armature* loadArmature(const std::string& path, const std::string& skeleton, const char* name,
                       sp::RENDER_TYPE renderType = sp::BATCHNODE_ZORDER) {
    // The file has to be registered under the skeleton's name first, because create() is given
    // just that name and no path.
    ArmatureDataManager::sharedArmatureDataManager()->addArmatureFileInfo(path, skeleton);
    return Armature::create(skeleton, name, renderType, true);
}

}  // namespace

ResourceManager* ResourceManager::sharedResourceManager() {
    return obtain(s_resourceManager, &ResourceManager::init);
}

// Drops the reference held here. A plain pointer from an earlier call must not be used afterwards
// unless its user holds a reference of his own.
void ResourceManager::purgeResourceManager() {
    s_resourceManager = nullptr;
}

// The first column is the kind and the second its path template. If a kind occurs twice, the later
// row wins.
void ResourceManager::init() {
    // The kinds: warrior, equip, item, skill, chapter, chapter_thumb, goods, destiny, mask, recharge,
    // tutorial, warrior_head_icon, battleMap and alchemy.
    for (auto& row : CSVDecoder::create("data/resource/resource")->getData())
        m_templates[row[0]] = row[1].text();
}

// --- paths ---

std::string ResourceManager::getResPath(const std::string& pathTemplate, int id) const {
    // For example "icons/pet/%d.png" with id 7 gives "icons/pet/7.png", and
    // "icons/pet/default.png" when that file is missing. The default path is returned without a
    // check that it exists.
    std::string path = format(pathTemplate, id);
    if (Files::shared().exists(path)) return path;
    log("找不到资源%s", path.c_str());
    std::string standard = pathTemplate;
    // The default's name is text, so the number placeholder must become a text one before
    // formatting. Only a plain %d is found; a padded form such as %02d would stay as it is, so
    // templates that come through here must not use one.
    for (size_t at; (at = standard.find("%d")) != std::string::npos;) standard.replace(at, 2, "%s");
    return format(standard, "default");
}

std::string ResourceManager::pathTemplate(std::string_view kind) const {
    auto found = m_templates.find(kind);
    return found == m_templates.end() ? "" : found->second;
}

// An unknown kind gives an empty path, not the default picture.
std::string ResourceManager::path(std::string_view kind, int id) const {
    std::string form = pathTemplate(kind);
    return form.empty() ? "" : getResPath(form, id);
}

// Loads the picture into the cache as RGB565, which takes 16 bits a pixel and has no alpha
// channel. This has to happen before the sprite is made from the path, hence the path as result:
// the call can stand inside the sprite's factory. Pictures that need their own transparency must
// go through path() instead.
std::string ResourceManager::opaquePath(std::string_view kind, int id) const {
    std::string picture = path(kind, id);
    addImage(picture, PixelFormat::RGB565);
    return picture;
}

// The "mask" template takes a text and a number. The text names a family of masks and need not be
// a kind of the table: thumbnails are found under "chapter_thumb" but masked with "chapterThumb".
// A missing mask file is not replaced by a default.
std::string ResourceManager::maskPath(std::string_view kind, int mask) const {
    std::string form = pathTemplate("mask");
    return form.empty() ? "" : format(form, kind, mask);
}

void ResourceManager::addImage(const std::string& path, PixelFormat format) const {
    // The scope has to be set up before the load, as the format applies to textures made while it
    // lives.
    PixelFormatScope scope(format);
    if (!path.empty()) TextureCache::shared().load(path);
}

// Empty when the tables have no entry for this id at this level, which the getters turn into a
// null sprite. The number in the file name is a resource id looked up from both values, not the id
// itself.
std::optional<std::string> ResourceManager::jiwuPath(int jiwuId, int level) const {
    if (!equips()->getJiwuBaseInfoByID(uint32_t(jiwuId), uint32_t(level))) return {};
    return format(kJiwuPath, equips()->getResIDByJwIdLvl(uint32_t(jiwuId), uint32_t(level)));
}

// Several items may share a picture, so the item's id is first translated into its resource id.
std::string ResourceManager::itemPath(int itemId) const {
    return path("item", int(models()->getItemModel()->getResIDByID(uint32_t(itemId))));
}

Sprite* ResourceManager::masked(const std::string& picture, std::string_view kind, int mask,
                                float scale) const {
    return scaled(DMaskedSprite::create(picture, maskPath(kind, mask)), scale);
}

// Takes a finished path, so that pets can use the warrior masks too.
Sprite* ResourceManager::maskedWarrior(const std::string& picture, int mask, float scale,
                                       Point anchor) const {
    return anchored(masked(picture, "warrior", mask, scale), anchor);
}

// Uses the id as the picture's number. A caller that has a warrior whose figure differs from his
// id must translate it with avatarId() first.
Sprite* ResourceManager::maskedWarrior(int id, int mask, float scale, Point anchor) const {
    return maskedWarrior(path("warrior", id), mask, scale, anchor);
}

// --- equipment, items, goods ---

Sprite* ResourceManager::getEquipIcon(int id) const {
    return plain(path("equip", id));
}
// Mask 5 goes with scale 0.8, mask 4 with 0.5 and mask 1 with 0.4 and 0.3. The item icons below
// use the same pairs, so a change here should be made there as well.
Sprite* ResourceManager::getEquipIcon80P(int id) const {
    return masked(path("equip", id), "item", 5, 0.8f);
}
Sprite* ResourceManager::getEquipIcon50P(int id) const {
    return masked(path("equip", id), "item", 4, 0.5f);
}
// Not masked and drawn at 0.35, whatever the name suggests; the item icon for lists uses 0.45.
Sprite* ResourceManager::getEquipIcon50PForList(int id) const {
    return plain(path("equip", id), 0.35f);
}
Sprite* ResourceManager::getEquipIcon40P(int id) const {
    return masked(path("equip", id), "item", 1, 0.4f);
}
Sprite* ResourceManager::getEquipIcon30P(int id) const {
    return masked(path("equip", id), "item", 1, 0.3f);
}

Sprite* ResourceManager::getJiwuEquipIcon(int id, int level) const {
    auto picture = jiwuPath(id, level);
    return picture ? plain(*picture) : nullptr;
}
Sprite* ResourceManager::getJiwuEquipIcon30P(int id, int level) const {
    auto picture = jiwuPath(id, level);
    return picture ? masked(*picture, "item", 1, 0.3f) : nullptr;
}
Sprite* ResourceManager::getJiwuEquipIcon40P(int id, int level) const {
    auto picture = jiwuPath(id, level);
    return picture ? masked(*picture, "item", 1, 0.4f) : nullptr;
}
Sprite* ResourceManager::getJiwuEquipIcon50PForList(int id, int level) const {
    auto picture = jiwuPath(id, level);
    return picture ? plain(*picture, 0.35f) : nullptr;
}

Sprite* ResourceManager::getItemIcon(int id) const {
    return plain(itemPath(id));
}
Sprite* ResourceManager::getItemIcon80P(int id) const {
    return masked(itemPath(id), "item", 5, 0.8f);
}
Sprite* ResourceManager::getItemIcon50P(int id) const {
    return masked(itemPath(id), "item", 4, 0.5f);
}
Sprite* ResourceManager::getItemIcon50PForList(int id) const {
    return plain(itemPath(id), 0.45f);
}
Sprite* ResourceManager::getItemIcon40P(int id) const {
    return masked(itemPath(id), "item", 1, 0.4f);
}
Sprite* ResourceManager::getItemIcon30P(int id) const {
    return masked(itemPath(id), "item", 1, 0.3f);
}

Sprite* ResourceManager::getGoodsIcon(int id) const {
    return plain(path("goods", id));
}
Sprite* ResourceManager::getGoodsIcon80P(int id) const {
    return masked(path("goods", id), "item", 5, 0.8f);
}
Sprite* ResourceManager::getRechargeIcon(int id) const {
    return plain(path("recharge", id), 0.3f);
}
Sprite* ResourceManager::getAlchemyIcon(int id) const {
    return plain(path("alchemy", id));
}
Sprite* ResourceManager::getAlchemyIcon80P(int id) const {
    return plain(path("alchemy", id), 0.8f);
}
Sprite* ResourceManager::getAlchemyIcon50P(int id) const {
    return plain(path("alchemy", id), 0.5f);
}
Sprite* ResourceManager::getAlchemyIcon40P(int id) const {
    return plain(path("alchemy", id), 0.4f);
}

// The type decides which id counts: items, equipment and warriors are drawn by the id of what is
// sold, anything else by the product's own resource id. An unknown product gives null.
Sprite* ResourceManager::getProductIconForShow(int productId) const {
    auto product = shop()->getProductBaseByID(productId);
    if (!product) return nullptr;
    switch (product->getType()) {
        case mall::kProductTypeItem:
        case mall::kProductTypeVipPk:
            return getItemIcon(product->getItemId());
        case mall::kProductTypeEquip:
            return getEquipIcon(product->getItemId());
        case mall::kProductTypeSoul:
        case mall::kProductTypeWarrior:
            return getWarriorIcon(product->getItemId());
        default:
            return getGoodsIcon(product->getResId());
    }
}

// The second parameter has no effect. The sizes differ by type: items come at 0.5, equipment and
// goods at 0.8, and warriors with the mall's own mask.
Sprite* ResourceManager::getProductIconForList(int productId, int16_t) const {
    auto product = shop()->getProductBaseByID(productId);
    if (!product) return nullptr;
    switch (product->getType()) {
        case mall::kProductTypeItem:
        case mall::kProductTypeVipPk:
            return getItemIcon50P(product->getItemId());
        case mall::kProductTypeEquip:
            return getEquipIcon80P(product->getItemId());
        case mall::kProductTypeSoul:
        case mall::kProductTypeWarrior:
            return getWarriorIcon50PForMall(product->getItemId());
        default:
            return getGoodsIcon80P(product->getResId());
    }
}

// --- places, skills and the like ---

Sprite* ResourceManager::getSkillIcon(int id) const {
    return masked(opaquePath("skill", id), "skill", 1);
}
Sprite* ResourceManager::getChapterIcon(int id) const {
    return plain(opaquePath("chapter", id));
}
Sprite* ResourceManager::getSettlementTitle(int id) const {
    return blended(masked(opaquePath("chapter", id), "chapter", 1));
}
Sprite* ResourceManager::getSceneThumbIcon(int id) const {
    return blended(masked(opaquePath("chapter_thumb", id), "chapterThumb", 1));
}
Sprite* ResourceManager::getSceneThumbIconForTeam(int id) const {
    return blended(masked(opaquePath("chapter_thumb", id), "chapterThumb", 2));
}
// The picture belongs to the scene's background, not to the scene's id, so scenes can share one.
// An unknown scene gives null.
Sprite* ResourceManager::getSceneIcon(int sceneId) const {
    auto scene = battles()->getSceneInfo(sceneId);
    return scene ? plain(opaquePath("battleMap", scene->backgroundId)) : nullptr;
}
Sprite* ResourceManager::getDestinyIcon(int id) const {
    return masked(opaquePath("destiny", id), "destiny", 1);
}
Sprite* ResourceManager::getTutorialEmotion(int id) const {
    return plain(path("tutorial", id));
}

Sprite* ResourceManager::getAlchemyType(unsigned index) const {
    constexpr const char* names[] = {"fong_attack", "font_resist", "font_blood", "font_renyi"};
    // The index is unsigned, so a negative number passed in becomes a huge one and also ends in
    // null instead of reading outside the names.
    return index < std::size(names) ? plain(format("ui/alchemy/%s.png", names[index])) : nullptr;
}

Sprite* ResourceManager::getAlchemyPosition(unsigned index) const {
    constexpr const char* names[] = {"img_tianwei", "img_diwei", "img_renwei", "img_daowei"};
    return index < std::size(names) ? plain(format("ui/alchemy/%s.png", names[index])) : nullptr;
}

Sprite* ResourceManager::getUpLevel(int8_t step) const {
    // A negative step gives an empty sprite rather than null, so the caller still has a node; step
    // 3 gives "SN_ui/common/3jie.png".
    return step < 0 ? Sprite::create() : plain(format("SN_ui/common/%djie.png", step));
}

// --- warriors and pets ---

Sprite* ResourceManager::getWarriorIcon(int warriorId, float scale, bool useFlip) const {
    // The picture follows the figure, which may be the flipped one, while the place is looked up
    // by the warrior's own id.
    return placed(plain(path("warrior", avatarId(warriorId, useFlip))),
                  warriors()->getWarriorIconInfoByType(uint32_t(warriorId), 3), scale);
}

// The flag is ignored; pets have no flipped figure here.
Sprite* ResourceManager::getPetIcon(int petId, float scale, bool) const {
    return placed(plain(getResPath(kPetPath, petId)), warriors()->getPetIconInfoByType(uint32_t(petId), 3),
                  scale);
}

Sprite* ResourceManager::getUnitImage(int warriorId, bool useFlip, Point position) const {
    // The 0 lets placed() take the table's scale, but scale, anchor and position are all set anew
    // afterwards. What remains of getWarriorIcon() is the choice of the figure.
    Sprite* sprite = anchored(scaled(getWarriorIcon(warriorId, 0, useFlip), 0.8f), {0.5f, 0.5f});
    if (sprite) sprite->setPosition(position);
    return sprite;
}

Sprite* ResourceManager::getWarriorIcon25PForPvp(int warriorId) const {
    Sprite* sprite = scaled(getWarriorIcon(warriorId), 0.5f);
    if (!sprite) return nullptr;
    sprite->setFlipX(true);
    // Flipping mirrors the picture but not its offset, so x changes its sign as well: a figure at
    // (40, 10) moves to (-40, 10).
    sprite->setPositionX(-sprite->getPositionX());
    return sprite;
}

Sprite* ResourceManager::getWarriorIcon50PForLottery(int id) const {
    return anchored(plain(path("warrior", id)), {0.5f, 0});
}
Sprite* ResourceManager::getWarriorIcon50PForList(int id) const {
    return listHead(path("warrior", id), 5, warriors()->getWarriorIconInfoByType(uint32_t(id), 1));
}
// Changing the anchor undoes the alignment of listHead(), whose position was worked out for the
// anchor (0, 0). The caller has to position the sprite himself.
Sprite* ResourceManager::getWarriorIcon50PForActivityList(int id) const {
    return anchored(getWarriorIcon50PForList(id), {0.52f, 0.477f});
}
Sprite* ResourceManager::getWarriorIconForChangeFormation(int id) const {
    return listHead(path("warrior", id), 15, warriors()->getWarriorIconInfoByType(uint32_t(id), 2));
}
Sprite* ResourceManager::getPetIcon50PForList(int petId) const {
    return listHead(getResPath(kPetPath, petId), 18, warriors()->getPetIconInfoByType(uint32_t(petId), 1));
}
Sprite* ResourceManager::getPetIcon50PForActivityList(int petId) const {
    return anchored(getPetIcon50PForList(petId), {0.28f, 0.2f});
}

// The anchor names the point of the picture that lands on the sprite's position: in a 200x300
// picture, (0.66, 0.46) is the point (132, 138). The same holds for the getters below, so another
// mask calls for a new look at the anchor.
Sprite* ResourceManager::getWarriorIcon50PForFormation(int id) const {
    return maskedWarrior(id, 6, 1, {0.66f, 0.46f});
}
// Translates the id into the figure's id, unlike its neighbours, which use the id as the picture's
// number.
Sprite* ResourceManager::getWarriorIcon50PForDetail(int warriorId) const {
    return maskedWarrior(avatarId(warriorId), 7, 1, {0.51f, 0.57f});
}
Sprite* ResourceManager::getWarriorIcon50PForMall(int id) const {
    return maskedWarrior(id, 9, 1, {0.61f, 0.51f});
}
Sprite* ResourceManager::getWarriorIcon50P(int id) const {
    return maskedWarrior(id, 8, 0.76f, {0.64f, 0.52f});
}
Sprite* ResourceManager::getWarriorIcon40P(int id) const {
    return maskedWarrior(id, 8, 0.8f, {0.64f, 0.52f});
}
Sprite* ResourceManager::getWarriorIcon40PForFormation(int id) const {
    return maskedWarrior(id, 2, 0.8f, {0.61f, 0.54f});
}
Sprite* ResourceManager::getWarriorIcon40PForChangeFormation(int id) const {
    return maskedWarrior(id, 4, 0.8f, {0.6f, 0.54f});
}
Sprite* ResourceManager::getWarriorIcon40PForGuildBoss(int id) const {
    return maskedWarrior(id, 5, 0.8f, {0.7f, 0.57f});
}
Sprite* ResourceManager::getWarriorIcon40PForMatch(int id) const {
    return maskedWarrior(id, 9, 0.4f, {0.5f, 0.5f});
}
Sprite* ResourceManager::getWarriorIcon60PForFriendFound(int id) const {
    return maskedWarrior(id, 13, 1.2f, {0.5f, 0.5f});
}
Sprite* ResourceManager::getWarriorIcon50ForSoulHunter(int id) const {
    return maskedWarrior(id, 13, 0.88f, {0.64f, 0.52f});
}
Sprite* ResourceManager::getWarriorIconForTutorial(int id) const {
    return maskedWarrior(id, 12, 1.06f, {0.59f, 0.48f});
}
Sprite* ResourceManager::getWarriorIconForAward(int id) const {
    return maskedWarrior(id, 14, 0.8f, {0.62f, 0.53f});
}
Sprite* ResourceManager::getWarriorIcon176PForPve(int id) const {
    return maskedWarrior(id, 10, 3.52f, {0.51f, 0.51f});
}

Sprite* ResourceManager::getWarriorIcon40PForDestiny(int id) const {
    std::string head = path("warrior_head_icon", id);
    // path() already answers with the default head when the warrior has none of his own. The
    // masked figure is therefore used only if that file does not exist either.
    if (Files::shared().exists(head)) return masked(head, "warrior", 16, 0.8f);
    return maskedWarrior(id, 8, 0.8f, {0.62f, 0.53f});
}

Sprite* ResourceManager::getPetIcon40PForDestiny(int petId) const {
    std::string head = getResPath(kPetHeadPath, petId);
    if (Files::shared().exists(head)) return masked(head, "warrior", 16, 0.8f);
    return maskedWarrior(getResPath(kPetPath, petId), 8, 0.8f, {0.62f, 0.53f});
}

Sprite* ResourceManager::getWarriorHeadIcon(int warriorId, Size size) const {
    Sprite* head = sized(plain(path("warrior_head_icon", avatarId(warriorId))), size);
    // The replacement keeps its own scale of 0.8 and ignores the size asked for. It is drawn from
    // the warrior's id, not from the id of his figure.
    return head ? head : getWarriorIcon40PForFormation(warriorId);
}

Sprite* ResourceManager::getPetHeadIcon(int petId, Size size) const {
    return sized(plain(getResPath(kPetHeadPath, petId)), size);
}

// --- animations ---

Armature* ResourceManager::getUnitAnimate(int unitId) const {
    return playing(loadArmature(format("battle/unit/%d.png", unitId), format("UNIT_%d", unitId), "unit"));
}

Armature* ResourceManager::getUnitAnimate2X(int unitId) const {
    return scaled(getUnitAnimate(unitId), 2);
}

ArmatureLoader* ResourceManager::getUnitAnimateAsync(int unitId, ArmatureLoaderDelegate* delegate) const {
    auto loader = eng::create<ArmatureLoader>();
    // The delegate is set before loading starts, so that it is known whenever the loader has
    // something to report.
    loader->setDelegate(delegate);
    loader->load(format("battle/unit/%d.png", unitId), format("UNIT_%d", unitId), "unit",
                 SystemUtil::isNBDevice());
    return loader;
}
// The scale goes to the loader node, since the armature is still to come.
ArmatureLoader* ResourceManager::getUnitAnimate2XAsync(int unitId, ArmatureLoaderDelegate* delegate) const {
    return scaled(getUnitAnimateAsync(unitId, delegate), 2);
}

// Numbers below 10 get a leading zero in both names: effect 7 is "effect/effect07.png" with the
// skeleton "SCENE_INFO_07".
Armature* ResourceManager::getEffect(int effectId) const {
    return playing(loadArmature(format("effect/effect%02d.png", effectId),
                                format("SCENE_INFO_%02d", effectId), "effect"));
}

// Leaves the armature standing, for callers that start an animation themselves. The name serves
// both as file name and as skeleton name, so the two must agree.
Armature* ResourceManager::getUIAnimateOnly(const std::string& name, sp::RENDER_TYPE renderType) const {
    std::string path = format("SN_ui/animation/%s.png", name);
    log("load ani armature resource: %s", path.c_str());
    return loadArmature(path, name, "ani", renderType);
}

Armature* ResourceManager::getUIAnimate(const std::string& name, sp::RENDER_TYPE renderType) const {
    return playing(getUIAnimateOnly(name, renderType));
}

// --- masks ---

Texture* ResourceManager::genearateWarriorMaskTexture(int mask, Point origin) const {
    // Mask and origin together make the name, for instance "mask_bg_5_157.000000__249.000000__",
    // so each window is drawn once for each place it is needed at.
    std::string key = format("mask_bg_%d_%f__%f__", mask, origin.x, origin.y);
    if (Texture* made = TextureCache::shared().get(key)) return made;
    Sprite* backdrop = anchored(plain(kMaskBackdrop), {0, 0});
    Sprite* window = anchored(plain(maskPath("warrior", mask)), {0, 0});
    if (!backdrop || !window) return nullptr;
    window->setPosition(origin);

    // The canvas is as large as the backdrop; whatever of the window reaches beyond it is cut off.
    Size size = backdrop->getContentSize();
    auto canvas = RenderTexture::create(int(size.width), int(size.height), PixelFormat::RGBA8888);
    if (!canvas) return nullptr;
    canvas->beginWithClear({0, 0, 0, 0});
    // The window goes down first and the backdrop over it. The order matters wherever the two
    // overlap.
    window->visit();
    backdrop->visit();
    canvas->end();
    return TextureCache::shared().add(canvas->readImage(), key);
}

Sprite* ResourceManager::maskSprite(Sprite* picture, Sprite* mask, const std::string& key,
                                    const std::string& keyEnd, PixelFormat format) const {
    // The name alone decides whether a stored texture is reused, even with null sprites, so it
    // must differ for each combination of picture, mask and relative position. The parts are
    // simply joined: "a1" with "2" and "a" with "12" would be the same name.
    const std::string name = key + keyEnd;
    if (Texture* made = TextureCache::shared().get(name)) return Sprite::createWithTexture(made);
    if (!picture || !mask) return nullptr;
    Size size = mask->getContentSize();
    auto canvas = RenderTexture::create(int(size.width), int(size.height));
    if (!canvas) return nullptr;

    // The mask fills the canvas; the picture keeps its place beside it.
    const Point corner = mask->boundingBox().origin;
    // Moves the sprite so that the mask's lower left corner falls on the canvas's. With that
    // corner at (150, 100), a picture at (210, 150) is drawn at (60, 50). Position and blend
    // function are put back afterwards, so the caller's sprites stay as they were.
    auto draw = [&](Sprite* sprite, BlendFunction blend) {
        const Point position = sprite->getPosition();
        const BlendFunction ownBlend = sprite->getBlendFunction();
        sprite->setPosition(position - corner);
        sprite->setBlendFunction(blend);
        sprite->visit();
        sprite->setPosition(position);
        sprite->setBlendFunction(ownBlend);
    };
    // 0x0304 is OpenGL's GL_DST_ALPHA.
    constexpr unsigned zero = 0, one = 1, destinationAlpha = 0x0304;
    canvas->beginWithClear({0, 0, 0, 0});
    // The mask overwrites the canvas and leaves its alpha there; the picture is then multiplied by
    // that alpha and replaces what was drawn. A red of 0.8 under a mask alpha of 0.5 becomes 0.4,
    // and under 0 it vanishes. The mask must therefore come first, and the picture has to cover
    // it, because the mask's own colours remain where the picture does not reach.
    draw(mask, {one, zero});
    draw(picture, {destinationAlpha, zero});
    canvas->end();
    // Set only now, so that the format applies to the stored texture and not to the canvas.
    PixelFormatScope scope(format);
    Texture* made = TextureCache::shared().add(canvas->readImage(), name);
    return made ? Sprite::createWithTexture(made) : nullptr;
}

// --- memory ---

void ResourceManager::clearCache() const {
    TextureCache::shared().logSummary();
    // Must come before removeUnused(), so that textures held just by the armature manager can go
    // in the same pass.
    removeAnimationCache();
    TextureCache::shared().removeUnused();
    log("after");
    TextureCache::shared().logSummary();
}

void ResourceManager::removeAnimationCache() const {
    ArmatureDataManager::sharedArmatureDataManager()->removeAllTextureCache();
}

// Removal goes by skeleton name; the file paths appear only in the log. The names must match those
// under which the animations were registered, or they stay in memory.
void ResourceManager::removeFateAniCache() const {
    ArmatureDataManager* armatures = ArmatureDataManager::sharedArmatureDataManager();
    log("开始清除缘分加成动画cache");
    log("开始清除缘分加成动画 %s", "battle/fate/fate_title.png");
    armatures->removeTextureCache("fate_title_sk");
    // Seven fates with three parts each, "fate_sk_1_0" to "fate_sk_7_2", make 21 names.
    for (int fate = 1; fate <= 7; ++fate) {
        for (int part = 0; part <= 2; ++part) {
            log("开始清除英雄缘分动画 %s", format("battle/fate/fate_%d_%d.png", fate, part).c_str());
            armatures->removeTextureCache(format("%s_%d_%d", "fate_sk", fate, part));
        }
    }
    for (int buff = 1; buff <= 3; ++buff) {
        log("开始清除英雄缘分buff动画 %s", format("battle/fate/fate_buffer_%d.png", buff).c_str());
        armatures->removeTextureCache(format("%s_%d", "fate_buff_sk", buff));
    }
}
