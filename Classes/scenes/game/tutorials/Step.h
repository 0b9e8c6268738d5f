#pragma once

#include <string>

#include "components/DLayerModal.h"
#include "model/tutorial/TutorialInfo.h"
#include "scenes/game/common/Screen.h"

class TutorialDelegate;

/// One step of the tutorial. It waits unseen for its trigger, then takes every touch until the server has
/// heard that it is finished. A battle may take it off the scene, so it observes for its whole life.
class Step : public DLayerModal, public LayoutOwner {
public:
    /// Behind every other modal layer.
    static constexpr int kTouchPriority = -120;

    /// Of the class that the record's type and id ask for; null without one.
    static Step* create(tutorial::StepInfo* info);
    void onExit() override;

    TutorialDelegate* getDelegate() const { return m_delegate; }
    void setDelegate(TutorialDelegate* delegate);

protected:
    using DLayerModal::init;
    virtual bool init(tutorial::StepInfo* info);

    /// Happens once, possibly within the initialiser.
    virtual void trigger() { setVisible(true); }
    bool isTriggered() const { return m_triggered; }
    virtual void loadUI() = 0;
    /// Shows and speaks the dialog of the content id.
    virtual void updateContentInfo();
    void setContentId(int subStep);
    tutorial::StepDialog* getDialog() const;

    /// Hands over to the next step, or finishes this one first.
    virtual void nextStep();
    /// Leads to `onStepFinished`, through the server unless that knows already.
    void finishStep();
    virtual void reportFinished();
    virtual void onStepFinished() = 0;

    Ref<tutorial::StepInfo> m_info;
    std::string m_contentId;

    Member<Label> m_pContent{this, "m_pContent?"};
    Member<Sprite> m_pSpriteHead{this, "m_pSpriteHead?"};
    Member<Sprite> m_pTouchContinue{this, "m_pTouchContinue?"};
    Member<Node> m_pLeftMark{this, "m_pLeftMark?"};
    Member<Node> m_pRightMark{this, "m_pRightMark?"};
    Member<Node> m_pLeftLabelMark{this, "m_pLeftLabelMark?"};
    Member<Node> m_pRightLabelMark{this, "m_pRightLabelMark?"};
    Member<Node> m_pMaskNode{this, "m_pMaskNode?"};
    Member<Node> m_pRootNode{this, "m_pRootNode?"};
    Member<Node> m_pDialogNode{this, "m_pDialogNode?"};
    Member<MenuItem> m_pTouchMenu{this, "m_pTouchMenu?"};

private:
    void checkIsTrigger(Object* = nullptr);
    void waitForWonder(Object*);

    void showSpeaker(const tutorial::StepDialog& dialog);
    void showText(const tutorial::StepDialog& dialog);
    void startVoice(const tutorial::StepDialog& dialog);
    void delayPlay();
    void stopSound();
    void unloadVoice();

    WeakRef<TutorialDelegate> m_delegate;
    bool m_triggered = false;
    std::string m_voiceFile;
    unsigned m_voiceId = 0;
};
