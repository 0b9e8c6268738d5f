/*
 * Carries a draw from the opened animation to the filled result. showAnimation opens both popups,
 * doConfirm sends the request when the animation starts, showDrawn fills the result from the
 * model's data, and onAnswer then clears up if it is still empty. The animation and the answer run
 * side by side and share m_animation, m_result and the current warrior's id, so the steps have to
 * cope with a popup that is already gone. A null pointer means that the popup is closed or given
 * up.
 */
#include "scenes/game/lottery/LotteryCourse.h"

#include "core/Log.h"
#include "managers/DataManager.h"
#include "managers/SoundManager.h"
#include "model/SoundModel.h"
#include "model/drop/DropModel.h"
#include "model/lottery/LotteryModel.h"
#include "model/warrior/SoulInfo.h"
#include "model/warrior/WarriorModel.h"
#include "network/HttpClient.h"
#include "scenes/game/Game.h"
#include "scenes/game/common/AwardListView.h"
#include "scenes/game/lottery/LotteryEffect.h"
#include "scenes/game/lottery/LotteryEffectTen.h"

using card::CardType;
using drop::Drop;

namespace {

/// Souls come in one stack. It is shown as the draws that it came from, each worth one recruit.
void addDraws(Drop* reward, eng::Array& draws) {
    const warrior::SoulInfo* souls = reward->getSoul();
    const uint32_t portion = souls ? warriors()->getSoulsToRecruit(reward->getId()) : 0;
    // A portion of 0 passes the reward on whole; the loop below would never end with it.
    if (portion == 0) return draws.add(reward);
    // 25 souls at 10 a recruit become draws of 10, 10 and 5. Taking the smaller number keeps the
    // unsigned rest from wrapping below 0.
    for (uint32_t left = reward->getCount(); left > 0; left -= std::min(left, portion))
        draws.add(Drop::create(warrior::SoulInfo::create(reward->getId(), std::min(left, portion))));
}

int colorGrade(const Drop* reward) {
    const warrior::WarriorBaseInfo* base = reward->getWarrior() ? reward->getWarrior()->getBaseInfo()
                                           : reward->getSoul()  ? reward->getSoul()->getBaseInfo()
                                                                : nullptr;
    return base ? base->getColorGrade() : 0;
}

/// Warriors, then souls, then items.
bool comesFirst(const Drop* a, const Drop* b) {
    return std::pair(a->getType(), colorGrade(a)) > std::pair(b->getType(), colorGrade(b));
}

}  // namespace

card::CardInfo* LotteryCourse::offered(CardType type) const {
    if (offers(type)) return lottery()->getCardInfoByType(type);
    eng::log("error type");
    return nullptr;
}

void LotteryCourse::lackPoints() {
    closeResult();
    makeWay();
    postToGame("not enough point");
}

void LotteryCourse::showAnimation(CardType type) {
    makeWay();
    closeAnimation();
    // An earlier draw's warrior must not speak if this one's answer is late or brings nobody.
    setCurWarriorId(0);
    m_animation = LotteryAnimation::create(type);
    if (!m_animation) return;
    m_animation->setDelegate(this);
    game()->openPopup(m_animation);

    closeResult();
    m_result = card::isTenfold(type)
                   ? static_cast<LotteryResult*>(LotteryEffectTen::create(card::isSpecial(type)))
                   : LotteryEffect::create();
    if (!m_result) return;
    m_result->setDelegate(this);
    // When the player closes the result himself, onShowed drops the reference, so that closeResult
    // does not close it a second time.
    m_result->setCallBack({this, &LotteryCourse::onShowed});
    game()->openPopup(m_result);
}

// --- what the animation tells ---

void LotteryCourse::doConfirm(CardType type) {
    const card::CardInfo* card = offered(type);
    if (!card) return;
    // Whether he can pay may have changed while the animation waited for a touch.
    if (!canPay(*card)) return lackPoints();
    gameServer()->drawCard(type, card->isCost(), {this, &LotteryCourse::onAnswer});
}

void LotteryCourse::doCancel(CardType) {
    closeAnimation();
    closeResult();
    game()->setTouchEnable(true);
}

void LotteryCourse::animationEnded(CardType) {
    playHeroSound(getCurWarriorId());
    closeAnimation();
}

// --- the answer ---

/// Comes after the model has told of the draw. An answer may also succeed and bring nobody.
void LotteryCourse::onAnswer(const Json::Value&, const Json::Value& answer) {
    if (!succeeded(answer) || (m_result && !m_result->isFilled())) doCancel(CardType::None);
}

void LotteryCourse::showDrawn() {
    const Json::Value request = lottery()->getRequestData(), answer = lottery()->getResponseData();
    const uint32_t key = JsonView(request)["uuid"];
    card::isTenfold(JsonView(request)["type"]) ? showTenfold(key) : showOne(answer);
    // This comes last, since showTenfold reads the rewards by this key; the result keeps its own
    // array of them.
    models()->getDropModel()->removeDrop(key);
}

void LotteryCourse::showTenfold(uint32_t key) {
    auto result = eng::as<LotteryEffectTen>(m_result.get());
    const eng::Array* rewards = models()->getDropModel()->getDropArray(key);
    // The result stays unfilled, and onAnswer takes it away.
    if (!result || !rewards || rewards->empty()) return;
    Ref<eng::Array> draws = eng::Array::create();
    for (Drop* reward : rewards->each<Drop>()) addDraws(reward, *draws);
    draws->sort<Drop>(comesFirst);
    result->setData(draws);
    result->showWarrior();
}

void LotteryCourse::showOne(JsonView answer) {
    auto result = eng::as<LotteryEffect>(m_result.get());
    if (!result) return;
    // One reward stands under "drop", several under "drops". Of several, the last with a warrior
    // or a soul is the one shown in the result, and items go to a popup of their own.
    JsonView drawn = answer["drop"];
    Ref<eng::Array> items = eng::Array::create();
    if (!drawn.exists())
        for (JsonView reward : answer["drops"]) {
            if (reward.has("warrior") || reward.has("soul")) drawn = reward;
            Drop* item = reward.has("item") ? models()->getDropModel()->parseDrop(reward) : nullptr;
            if (item) items->add(item);
        }

    const bool isNew = drawn.has("warrior");
    warrior::WarriorBaseInfo* warrior =
        isNew ? warriors()->parseWarrior(drawn["warrior"])->getBaseInfo()
              : (drawn.has("soul") ? warriors()->parseSoul(drawn["soul"])->getBaseInfo() : nullptr);
    if (warrior) {
        result->setData(warrior, answer["card"]["type"]);
        result->setWarriorExistsState(!isNew);
        setCurWarriorId(warrior->getWarriorId());
    }
    // Items are shown even when there is no warrior and onAnswer will remove the result.
    if (!items->empty()) game()->openPopup(AwardViewFactory::create(items));
}

// --- the voice ---

void LotteryCourse::speak(uint32_t warriorId, float seconds) {
    constexpr int kEndTag = 1;
    const sound::Sound* voice = warriorId == 0 ? nullptr : sounds()->getUnitSound(warriorId, 0, "voice");
    if (!voice) return;
    m_voice = soundManager()->playSFX(voice->getName());
    callAfter(this, seconds > 0 ? seconds : voice->getDuration(), &LotteryCourse::stopHeroSound, kEndTag);
}

void LotteryCourse::stopHeroSound() {
    // The handle becomes 0 with the stop, so the timer and onExit can both come here.
    if (m_voice != 0) soundManager()->stopSFX(std::exchange(m_voice, 0));
}

// --- popups ---

void LotteryCourse::closeAnimation() {
    // The member is emptied before the popup closes: its onExit may call doCancel, which comes
    // back here and must find nothing. The local reference keeps the popup alive meanwhile.
    if (Ref<LotteryAnimation> animation = std::exchange(m_animation, nullptr)) animation->closePopup();
}

void LotteryCourse::closeResult() {
    if (Ref<LotteryResult> result = std::exchange(m_result, nullptr)) result->closePopup();
}

/// Nobody would fill the result any more, or close the others.
void LotteryCourse::onExit() {
    stopHeroSound();
    makeWay();
    // A filled result stays, since the player can close it himself.
    if (m_result && !m_result->isFilled()) doCancel(CardType::None);
    closeAnimation();
    DLayer::onExit();
}
