#pragma once

#include "components/DButton.h"
#include "components/DLayerModal.h"
#include "graphics/Label.h"
#include "script/ScriptFunction.h"

enum MessageType : int { kMessageTypeOk, kMessageTypeCancel };

/// Asks the player to confirm something, above every screen and popup:
///
///     DMessageBox::showMessageBox(text, {this, &Guild::onLeaveConfirmed});
class DMessageBox : public DLayerModal, public eng::LayoutOwner {
public:
    using Answer = eng::Callback<void(MessageType, DMessageBox*)>;
    static constexpr int kTouchPriority = -900;

    /// The node that shows all boxes; null when there is none any more.
    static void setContainer(eng::Node* node);
    static eng::Node* getContainer();

    // All give null when no box is shown.
    static DMessageBox* create(std::string_view text, const Answer& answer = nullptr, bool okOnly = false);
    static DMessageBox* showMessageBox(std::string_view text, const Answer& answer = nullptr);
    /// Asks before the player spends something. Who has switched that off has agreed already. The answer
    /// finds the user object in the box.
    static DMessageBox* showMessageForMoney(std::string_view text, const Answer& answer,
                                            eng::Object* userObject = nullptr);
    /// The same for scripts.
    static DMessageBox* showMessageForMoney(std::string_view text, eng::ScriptFunction handler);

    /// The uppermost box, or null.
    static DMessageBox* getTopBox();

    void onTouchOk(eng::Object* = nullptr) { answer(kMessageTypeOk); }
    void onTouchCancel(eng::Object* = nullptr) { answer(kMessageTypeCancel); }

    /// Gets the answer as a number.
    virtual void registerScriptTapHandler(eng::ScriptFunction handler) { m_tapHandler = std::move(handler); }
    virtual void unregisterScriptTapHandler() { m_tapHandler = {}; }

protected:
    using DLayerModal::init;
    virtual bool init(std::string_view text, const Answer& answer, bool okOnly);

private:
    static DMessageBox* show(DMessageBox* box);
    static DMessageBox* showUnlessAgreed(DMessageBox* box);
    void leaveOnlyOk();
    void answer(MessageType type);
    void scriptTouchCallBack(MessageType type);

    Answer m_answer;
    // Whoever asked hears the answer, even after leaving its screen.
    eng::Ref<eng::Object> m_target;
    eng::ScriptFunction m_tapHandler;

    eng::Member<eng::Label> m_msg{this, "m_msg"};
    eng::Member<DButton> m_pOK{this, "m_pOK"};
    eng::Member<DButton> m_pCancel{this, "m_pCancel"};
    eng::Member<eng::Node> m_pOKText{this, "m_pOKText"};
    eng::Member<eng::Node> m_pCancelText{this, "m_pCancelText"};
    eng::Callbacks m_callbacks{
        this, {{"onOk", &DMessageBox::onTouchOk}, {"onCancel", &DMessageBox::onTouchCancel}}};
};
