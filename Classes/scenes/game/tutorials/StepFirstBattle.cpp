/*
 * Runs the opening as a chain of video, recorded battle and story, where the end of each part
 * starts the next. The members tell which part is on: a player means the video, an animation means
 * the story, and otherwise the battle flag sends touches to the game. The notification "end
 * battle" leads from the battle to the story, and finishStep closes the chain.
 */
#include "scenes/game/tutorials/StepFirstBattle.h"

#include <array>

#include "core/Log.h"
#include "files/Files.h"
#include "managers/SoundManager.h"
#include "model/battle/BattleModel.h"
#include "scenes/game/Game.h"
#include "utils/Cipher.h"
#include "utils/Json.h"

namespace {

// One entry for each story animation: how many movements it has, which makes six views in all.
constexpr std::array kMovementCounts{1, 1, 2, 2};

/// Null for a file that is missing or damaged.
Json::Value readRecord() {
    const std::string file = std::string("data/TFB.txt").append(kEnciphered);
    if (!eng::Files::shared().exists(file)) return {};
    return parseJson(DecodeAES(tableKey(), eng::Files::shared().readText(file)));
}

}  // namespace

void StepFirstBattle::loadUI() {
    soundManager()->stopBackgroundMusic();
    addShade(this, 255);
    gameCenter()->addObserver(this, &StepFirstBattle::endBattle, "end battle");
    m_battleMode = true;
    playVideo();
}

// --- the video ---

void StepFirstBattle::playVideo() {
    m_player = eng::create<VideoPlayer>();
    // Without a player, playEnd takes its first branch and finishes the step, leaving out battle
    // and story.
    if (!m_player) return playEnd();
    m_player->setDelegate(this);
    m_player->playVideo("video/tutorial.mp4");
}

void StepFirstBattle::playEnd() {
    if (!m_player) {
        eng::log("Illegal Invoke playend!!!!");
        addShade(this, 255);
        return finishStep();
    }
    // The delegate is cleared before the player is let go, so that it cannot report its end a
    // second time.
    m_player->setDelegate(nullptr);
    m_player = nullptr;
    removeAllChildren();
    loadBattle();
}

// --- the battle ---

void StepFirstBattle::loadBattle() {
    const Json::Value record = readRecord();
    // With no usable record there is no battle to wait for, and the story starts directly.
    if (!record.isObject() || record.empty()) return endBattle();
    battles()->parseInfo(record);
    postToGame("start battle", eng::Integer::create(0));
    battles()->setIsShowResult(false);
}

void StepFirstBattle::endBattle(Object*) {
    m_battleMode = false;
    addShade(this, 255);
    playAnimation();
}

// --- the story ---

void StepFirstBattle::playAnimation() {
    // A tap and the end of a movement both come here. The third animation has two movements: the
    // first call moves the index to 1 and plays it, the next makes it 2, which is no longer below
    // the count, so the fourth animation follows.
    if (m_animation && ++m_movementIndex < kMovementCounts[m_animationIndex - 1])
        return m_animation->getAnimation()->playByIndex(m_movementIndex);
    dropAnimation();
    // An animation that cannot be loaded is passed over; when none is left, the step finishes.
    while (!m_animation && m_animationIndex < kMovementCounts.size()) {
        const std::string name = eng::format("tutorial_%d", int(++m_animationIndex));
        eng::log("%s", name.c_str());
        m_animation = resources()->getUIAnimate(name);
    }
    if (!m_animation) return finishStep();
    m_movementIndex = 0;
    m_animation->setPosition({kDesignSize.width / 2, kDesignSize.height / 2});
    m_animation->getAnimation()->addObserver(this, &StepFirstBattle::animationComplete, "complete");
    addChild(m_animation);
}

void StepFirstBattle::dropAnimation() {
    if (!m_animation) return;
    m_animation->getAnimation()->removeObserver(this, "complete");
    m_animation->removeFromParent();
    m_animation = nullptr;
}

// --- touches ---

bool StepFirstBattle::dTouchBegan(eng::Touch* touch, eng::Event* event, bool* claimed) {
    if (!isVisible()) return false;
    if (m_player) {
        playEnd();
    } else if (m_animation) {
        playAnimation();
    } else if (m_battleMode) {
        Step::dTouchBegan(touch, event, claimed);
        game()->onTouchBegan(touch, event);
    } else {
        // The story is over, but the server has refused to hear of it.
        finishStep();
    }
    return true;
}

void StepFirstBattle::dTouchEnded(eng::Touch* touch, eng::Event* event) {
    StepEnForce::dTouchEnded(touch, event);
    game()->onTouchEnded(touch, event);
}

void StepFirstBattle::dTouchCancelled(eng::Touch* touch, eng::Event* event) {
    StepEnForce::dTouchCancelled(touch, event);
    game()->onTouchCancelled(touch, event);
}
