#pragma once

#include "model/burn/BurnModel.h"
#include "scenes/game/BackKeyInterface.h"
#include "scenes/game/common/DetailHolder.h"
#include "scenes/game/common/Screen.h"
#include "scenes/game/common/gui/ItemBox.h"

/// The frame of the refining screens: five slots around a furnace, and what refining would bring. What lies
/// in the slots is kept by the refining model. The request goes out when the furnace has burnt.
class BurnScreen : public DLayer, public LayoutOwner, public BackKeyInterface {
public:
    void onEnter() override;
    /// Closes the picker, or else leaves the screen.
    void onBackKey() override;

protected:
    struct Form {
        BurnModel::BurnType kind;
        const char* layout;
        /// The keys of what the player is told when nothing is selected, and asked before something precious
        /// is refined.
        const char *nothingSelected, *somethingPrecious;
    };
    explicit BurnScreen(const Form& form) : m_form(form) {}
    bool init() override;

    /// An animation with two movements, of which the first is for waiting.
    void setFurnace(sp::Armature* furnace);
    void emptySlots();
    /// The id and the kind of hero are handed to the model when the slot is tapped again.
    void fillSlot(size_t slot, drop::Drop* reward, uint32_t id, uint8_t heroType = 0);
    /// Also out of the selection.
    void takeOut(size_t slot);
    BurnModel::BurnType kind() const { return m_form.kind; }
    /// The last slot that was tapped.
    size_t currentSlot() const { return m_slot; }

    virtual bool isSelectionEmpty() const = 0;
    virtual void selectAutomatically() = 0;
    /// The model has selected automatically.
    virtual void onAutoList() = 0;
    /// Shows what the selection would bring.
    virtual void updateView() = 0;
    /// Sends the selection, which may have become empty.
    virtual void refine() = 0;
    virtual void leave() = 0;

    /// Made for the first empty slot that is tapped, and then kept.
    virtual Node* createPicker() = 0;
    virtual void closePicker() { m_details->close(); }

    Member<Node> m_pAwardNode{this, "m_pAwardNode"};
    Member<Node> m_pAnimation{this, "m_pAnimation"};
    Members<ItemBox, BurnModel::kSlots> m_pIcons{this, "m_pIcon", 1};

private:
    /// Begins anew with an empty selection.
    void resetAfterBurn();
    void onIconClick(Object* sender);
    void onBurnClick();
    void onBookClick();
    void confirmBurn(MessageType answer, DMessageBox* box);
    void startBurning();
    void animateEnd();
    void setMenuTouchEnable(bool enabled);

    const Form m_form;
    size_t m_slot = 0;
    bool m_isBurning = false;
    Ref<sp::Armature> m_furnace;
    Ref<Node> m_picker;
    DetailHolder* m_details = nullptr;

    Member<DButton> m_pBtnBurn{this, "m_pBtnBurn"};
    Member<DButton> m_pBtnAutoBurn{this, "m_pBtnAutoBurn"};
    /// The rules, with the buttons that open and close them.
    Member<Node> m_pHideNode{this, "m_pHideNode"};
    Member<ImageMenuItem> m_pBook{this, "m_pBook"};
    Member<DButton> m_pConfirmButton{this, "m_pConfirmButton"};
    Members<UIAnimate, BurnModel::kSlots> m_pShines{this, "m_pShine?", 1};
};
