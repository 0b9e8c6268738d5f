#pragma once

#include "scenes/game/BackKeyInterface.h"
#include "scenes/game/common/DetailHolder.h"
#include "scenes/game/common/InventoryDelegate.h"
#include "scenes/game/common/Screen.h"
#include "scenes/game/equip/EquipDelegate.h"
#include "scenes/game/warrior/WarriorDelegate.h"
#include "scenes/game/warrior/WarriorSelectDelegate.h"

/// A screen that a script draws and drives. It gives the script places for its pages, the game's own details
/// of warriors, equipment and items, and the choice of a warrior:
///
///     local screen = this                             -- the global belongs to the next screen later on
///     screen:addChild(page)
///     screen:showInfoView(kWarriorInfo, warrior, nil)
///     screen:setScriptHandler(function(event) end)    -- hears "dealloc" at the screen's end
///
/// The script runs once, when the screen first enters the scene.
class LuaContainer : public DLayer,
                     public WarriorDelegate,
                     public EquipDelegate,
                     public InventoryDelegate,
                     public BackKeyInterface,
                     public WarriorSelectDelegate {
public:
    ~LuaContainer() override;
    bool init() override;
    void onEnter() override;
    /// Closes what is open, and always goes home.
    void onBackKey() override;

    // --- details, over everything else ---
    void showInfoView(WarriorViewType type, warrior::WarriorCurInfo* warrior, Object* object) override;
    void showInfoView(EquipViewType type, equip::EquipCurInfo* piece, Object* object) override;
    void showInfoView(InventoryType type, item::ItemInfo* item, Object* sender) override;
    virtual void showInfoView(uint32_t dressId, Object* object);
    /// The details of a skill lead back to those of its warrior. After those, the screen has the player's bar
    /// and no bottom bar.
    void closeInfoView(WarriorViewType type) override;
    void closeInfoView(EquipViewType) override { m_details->close(); }
    void closeInfoView(InventoryType) override { m_details->close(); }

    // --- the script's own pages ---
    /// As a page, or in the place of the details.
    virtual void showInfoView(Node* node, bool onPage);
    /// Closes the page.
    virtual void closeInfoView() { m_page->close(); }

    /// Offers what restores endurance.
    virtual bool showEnduranceNotEnough();
    /// Lives as long as the screen.
    virtual void cacheMember(Object* object) { m_members->add(object); }
    /// As a script reads an unsigned number that stands for a negative one.
    int32_t unsignedToSigned(uint32_t number) const { return int32_t(number); }

    // --- the choice of a warrior ---
    /// Offers all but those whose ids are listed. With `hasTask` the rows tell the chance of each one to
    /// succeed; 0 asks for nothing. The answer comes as "onWarriorSelected", with his id.
    virtual void showSelect(eng::Array* excluded, int hasTask, int zone, int location, int grade, int unused);
    void setSelectedWarrior(warrior::WarriorCurInfo* warrior) override;
    void setSelectedWarriorMore(eng::Array*, uint8_t) override {}

protected:
    virtual void runLua() = 0;
    void runScript(const std::string& file);
    /// The script has run to its end.
    bool hasRun() const { return m_hasRun; }
    /// False when nothing was open.
    bool onBackKeyForInfoView();

private:
    void showSkill(warrior::WarriorCurInfo* warrior, Object* skillId);

    Ref<eng::Array> m_members = eng::Array::create();
    Ref<DetailHolder> m_page, m_details;
    Ref<DPopupLayer> m_popups;
    bool m_hasStarted = false, m_hasRun = false;
};
