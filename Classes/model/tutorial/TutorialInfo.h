#pragma once

#include <string>

#include "core/Geometry.h"
#include "model/ValueObjcet.h"

namespace tutorial {

enum StepType : int32_t { kStepForced = 1, kStepPrompt };

/// What starts a step; its condition is a level, a step, a chapter or a map.
enum TriggerType : int32_t {
    kTriggerLevel = 1,
    kTriggerStep,
    kTriggerPrestigeReward,
    kTriggerAllStarReward,
    kTriggerWonder,
    kTriggerLevelAtHome,
    kTriggerMapWon,
};

/// The steps that are more than a series of taps.
enum StepId : uint16_t {
    kStepFirstBattle = 500,
    kStepSelectWarrior = 510,
    kStepInputName = 1000,
    kStepPve = 1010,
    kStepSecondPve = 1110,
};

/// One step. Posts "step complete" when the server has taken it as the last one finished.
class StepInfo : public ValueObjcet {
public:
    void load(const TableRow& row);

    /// Its row in the table.
    uint32_t getIndex() const { return m_index; }
    void setIndex(uint32_t index) { m_index = index; }
    uint16_t getID() const { return m_id; }
    /// A StepType.
    int32_t getType() const { return m_type; }
    /// A TriggerType.
    int32_t getTriggerType() const { return m_triggerType; }
    uint16_t getTriggerCondition() const { return m_triggerCondition; }
    /// The number of its sub-steps.
    uint8_t getSteps() const { return m_steps; }
    /// The feature that it unlocks or leads to, 0 for none.
    uint8_t getNavId() const { return m_navId; }
    /// Where it can be resumed, as ten times a step's id plus a sub-step; 0 for nowhere.
    int32_t getKeyStepId() const { return m_keyStepId; }

    bool isComplete() const;
    /// It may start now.
    bool isTrigger() const;
    /// Null after the last.
    StepInfo* nextStep() const;

private:
    uint32_t m_index = 0;
    int32_t m_type = 0, m_triggerType = 0, m_keyStepId = 0;
    uint16_t m_id = 0, m_triggerCondition = 0;
    uint8_t m_steps = 0, m_navId = 0;
};

/// A tap on a button is passed on to the game; one on an area only goes on.
enum TouchType : int32_t { kTouchButton = 1, kTouchArea };
enum ProfileSide : int32_t { kProfileLeft = 1, kProfileRight };

/// What a sub-step says, and where it lets the player tap.
class StepDialog : public ValueObjcet {
public:
    void load(const TableRow& row);

    /// Ten times the step's id plus the sub-step.
    const std::string& getID() const { return m_id; }
    /// A format that takes the player's name.
    const std::string& getContents() const { return m_contents; }
    /// The name of its voice.
    const std::string& getResID() const { return m_resId; }
    float getDelay() const { return m_delay; }
    int32_t getEmotionID() const { return m_emotionId; }
    /// The share of a screen's extra height by which the place to tap moves.
    float getTouchAjustFactor() const { return m_touchAdjustFactor; }
    eng::Point getDialogPosition() const { return m_dialogPosition; }
    /// All zero when there is nothing to tap.
    eng::Rect getTouchRect() const { return m_touchRect; }
    int32_t getTouchType() const { return m_touchType; }
    int32_t getProfileSide() const { return m_profileSide; }
    const std::string& getPromptIconPath() const { return m_promptIconPath; }

private:
    std::string m_id, m_contents, m_resId, m_promptIconPath;
    float m_delay = 0, m_touchAdjustFactor = 0;
    int32_t m_emotionId = 0, m_touchType = kTouchButton, m_profileSide = kProfileLeft;
    eng::Point m_dialogPosition;
    eng::Rect m_touchRect;
};

/// A warrior that a new player may begin with.
class WarriorInfo : public ValueObjcet {
public:
    void load(const TableRow& row);

    int32_t getID() const { return m_id; }
    const std::string& getDisposition() const { return m_disposition; }
    const std::string& getFeature() const { return m_feature; }
    bool getSelectedDefault() const { return m_selectedDefault; }
    const std::string& getSound() const { return m_sound; }

private:
    int32_t m_id = 0;
    std::string m_disposition, m_feature, m_sound;
    bool m_selectedDefault = false;
};

}  // namespace tutorial
