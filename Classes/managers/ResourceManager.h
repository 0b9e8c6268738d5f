#pragma once

#include <map>
#include <optional>
#include <string>
#include <string_view>

#include "SPRenderType.h"
#include "core/Geometry.h"
#include "core/Ref.h"
#include "graphics/Texture.h"

namespace eng {
class Node;
class Sprite;
}  // namespace eng
namespace sp {
class Armature;
}
class ArmatureLoader;
class ArmatureLoaderDelegate;

/// Makes the pictures and animations of the game, sized, masked and placed as each kind is shown everywhere:
/// `addChild(ResourceManager::sharedResourceManager()->getItemIcon40P(itemId))`. A missing picture gives way
/// to the default one of its kind; when there is none either, the result is null.
class ResourceManager : public eng::Object {
public:
    static ResourceManager* sharedResourceManager();
    static void purgeResourceManager();

    /// The path of a picture by a template with one "%d", or that of the default picture.
    std::string getResPath(const std::string& pathTemplate, int id) const;
    /// Loads a picture in a format of its own.
    void addImage(const std::string& path, eng::PixelFormat format) const;

    // --- equipment, items, goods; the number is the size in hundredths of the picture, but for lists ---
    eng::Sprite* getEquipIcon(int equipId) const;
    eng::Sprite* getEquipIcon80P(int equipId) const;
    eng::Sprite* getEquipIcon50P(int equipId) const;
    eng::Sprite* getEquipIcon50PForList(int equipId) const;
    eng::Sprite* getEquipIcon40P(int equipId) const;
    eng::Sprite* getEquipIcon30P(int equipId) const;
    eng::Sprite* getJiwuEquipIcon(int jiwuId, int level) const;
    eng::Sprite* getJiwuEquipIcon30P(int jiwuId, int level) const;
    eng::Sprite* getJiwuEquipIcon40P(int jiwuId, int level) const;
    eng::Sprite* getJiwuEquipIcon50PForList(int jiwuId, int level) const;
    eng::Sprite* getItemIcon(int itemId) const;
    eng::Sprite* getItemIcon80P(int itemId) const;
    eng::Sprite* getItemIcon50P(int itemId) const;
    eng::Sprite* getItemIcon50PForList(int itemId) const;
    eng::Sprite* getItemIcon40P(int itemId) const;
    eng::Sprite* getItemIcon30P(int itemId) const;
    eng::Sprite* getGoodsIcon(int resId) const;
    eng::Sprite* getGoodsIcon80P(int resId) const;
    eng::Sprite* getRechargeIcon(int id) const;
    eng::Sprite* getAlchemyIcon(int id) const;
    eng::Sprite* getAlchemyIcon80P(int id) const;
    eng::Sprite* getAlchemyIcon50P(int id) const;
    eng::Sprite* getAlchemyIcon40P(int id) const;
    /// Whatever a product of the shop is.
    eng::Sprite* getProductIconForShow(int productId) const;
    eng::Sprite* getProductIconForList(int productId, int16_t unused = 0) const;

    // --- places, skills and the like ---
    eng::Sprite* getSkillIcon(int id) const;
    eng::Sprite* getChapterIcon(int id) const;
    eng::Sprite* getSettlementTitle(int id) const;
    eng::Sprite* getSceneThumbIcon(int id) const;
    eng::Sprite* getSceneThumbIconForTeam(int id) const;
    eng::Sprite* getSceneIcon(int sceneId) const;
    eng::Sprite* getDestinyIcon(int id) const;
    eng::Sprite* getTutorialEmotion(int id) const;
    eng::Sprite* getAlchemyType(unsigned index) const;
    eng::Sprite* getAlchemyPosition(unsigned index) const;
    /// An empty sprite for a negative step.
    eng::Sprite* getUpLevel(int8_t step) const;

    // --- warriors and pets ---
    /// The whole figure, placed by its feet. Scale 0 takes the one that the tables give.
    eng::Sprite* getWarriorIcon(int warriorId, float scale = 0, bool useFlip = false) const;
    eng::Sprite* getPetIcon(int petId, float scale = 0, bool unused = false) const;
    eng::Sprite* getUnitImage(int warriorId, bool useFlip, eng::Point position) const;
    eng::Sprite* getWarriorIcon25PForPvp(int warriorId) const;
    eng::Sprite* getWarriorIcon50PForLottery(int id) const;
    eng::Sprite* getWarriorIcon50PForList(int id) const;
    eng::Sprite* getWarriorIcon50PForActivityList(int id) const;
    eng::Sprite* getWarriorIconForChangeFormation(int id) const;
    eng::Sprite* getPetIcon50PForList(int petId) const;
    eng::Sprite* getPetIcon50PForActivityList(int petId) const;
    eng::Sprite* getWarriorIcon50PForFormation(int id) const;
    eng::Sprite* getWarriorIcon50PForDetail(int warriorId) const;
    eng::Sprite* getWarriorIcon50PForMall(int id) const;
    eng::Sprite* getWarriorIcon50P(int id) const;
    eng::Sprite* getWarriorIcon40P(int id) const;
    eng::Sprite* getWarriorIcon40PForFormation(int id) const;
    eng::Sprite* getWarriorIcon40PForChangeFormation(int id) const;
    eng::Sprite* getWarriorIcon40PForGuildBoss(int id) const;
    eng::Sprite* getWarriorIcon40PForMatch(int id) const;
    eng::Sprite* getWarriorIcon60PForFriendFound(int id) const;
    eng::Sprite* getWarriorIcon50ForSoulHunter(int id) const;
    eng::Sprite* getWarriorIconForTutorial(int id) const;
    eng::Sprite* getWarriorIconForAward(int id) const;
    eng::Sprite* getWarriorIcon176PForPve(int id) const;
    eng::Sprite* getWarriorIcon40PForDestiny(int id) const;
    eng::Sprite* getPetIcon40PForDestiny(int petId) const;
    eng::Sprite* getWarriorHeadIcon(int warriorId, eng::Size size) const;
    eng::Sprite* getPetHeadIcon(int petId, eng::Size size) const;

    // --- animations; they play their first movement ---
    sp::Armature* getUnitAnimate(int unitId) const;
    sp::Armature* getUnitAnimate2X(int unitId) const;
    /// They load while a node stands in for them, which is given at once; the delegate hears of their end.
    ArmatureLoader* getUnitAnimateAsync(int unitId, ArmatureLoaderDelegate* delegate) const;
    ArmatureLoader* getUnitAnimate2XAsync(int unitId, ArmatureLoaderDelegate* delegate) const;
    sp::Armature* getEffect(int effectId) const;
    sp::Armature* getUIAnimate(const std::string& name,
                               sp::RENDER_TYPE renderType = sp::BATCHNODE_ZORDER) const;
    /// Not playing yet.
    sp::Armature* getUIAnimateOnly(const std::string& name, sp::RENDER_TYPE renderType) const;

    // --- masks ---
    /// A mask whose window stands at the figure's origin; made once for each origin.
    eng::Texture* genearateWarriorMaskTexture(int mask, eng::Point origin) const;
    /// The picture cut by the mask, made once for each key.
    eng::Sprite* maskSprite(eng::Sprite* picture, eng::Sprite* mask, const std::string& key,
                            const std::string& keyEnd, eng::PixelFormat format) const;

    // --- memory ---
    void clearCache() const;
    void removeAnimationCache() const;
    void removeFateAniCache() const;

private:
    void init();
    /// The picture of a kind, by the kind's path template.
    std::string path(std::string_view kind, int id) const;
    /// The same as a texture of 16 bits, for large pictures without transparent parts.
    std::string opaquePath(std::string_view kind, int id) const;
    std::string pathTemplate(std::string_view kind) const;
    std::string maskPath(std::string_view kind, int mask) const;
    eng::Sprite* masked(const std::string& picture, std::string_view kind, int mask, float scale = 1) const;
    eng::Sprite* maskedWarrior(int id, int mask, float scale, eng::Point anchor) const;
    eng::Sprite* maskedWarrior(const std::string& picture, int mask, float scale, eng::Point anchor) const;
    /// None for a jiwu that the tables lack.
    std::optional<std::string> jiwuPath(int jiwuId, int level) const;
    std::string itemPath(int itemId) const;

    /// By the kind of picture.
    std::map<std::string, std::string, std::less<>> m_templates;
};
