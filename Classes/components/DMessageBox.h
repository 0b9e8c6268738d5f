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

    // All give null when no box is shown.
    static DMessageBox* create(std::string_view text, const Answer& answer = nullptr, bool okOnly = false);
    static DMessageBox* showMessageBox(std::string_view text, const Answer& answer = nullptr);
    /// Asks before the player spends something. Who has switched that off has agreed already. The answer
    /// finds the user object in the box.
    static DMessageBox* showMessageForMoney(std::string_view text, const Answer& answer,
                                            eng::Object* userObject = nullptr);
    /// The same for scripts.
    static DMessageBox* showMessageForMoney(std::string_view text, eng::ScriptFunction handler);

    /// Gets the answer as a number.
    virtual void registerScriptTapHandler(eng::ScriptFunction handler) { m_tapHandler = std::move(handler); }
    virtual void unregisterScriptTapHandler() { m_tapHandler = {}; }

protected:
    using DLayerModal::init;
    virtual bool init(std::string_view text, const Answer& answer, bool okOnly);
    eng::LayoutMembers layoutMembers() const override;

private:
    static DMessageBox* show(DMessageBox* box);
    static DMessageBox* showUnlessAgreed(DMessageBox* box);
    void leaveOnlyOk();
    void onTouchOk(eng::Object* sender);
    void onTouchCancel(eng::Object* sender);
    void answer(MessageType type);
    void scriptTouchCallBack(MessageType type);

    Answer m_answer;
    // Whoever asked hears the answer, even after leaving its screen.
    eng::Ref<eng::Object> m_target;
    eng::Ref<eng::Label> m_msg;
    eng::Ref<DButton> m_pOK, m_pCancel;
    eng::Ref<eng::Sprite> m_pCancelText, m_pOKText;
    eng::ScriptFunction m_tapHandler;
};
