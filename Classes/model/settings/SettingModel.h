#pragma once

#include "model/Model.h"
#include "model/settings/GuideInfo.h"

/// The switches of the settings, which survive restarts, and the help.
class SettingModel : public Model {
public:
    bool init() override;
    virtual bool getSfxStatus() const { return m_sfxStatus; }
    virtual bool getMusicStatus() const { return m_musicStatus; }
    /// Whether the player is asked before spending.
    virtual bool getSpendTipStatus() const { return m_spendTipStatus; }
    /// Posts "sfx status" after the change.
    void setSfxStatus(bool on);
    /// Posts "music status" after the change.
    void setMusicStatus(bool on);
    void setSpendTipStatus(bool on);
    /// Whether gift codes may be entered: the server's word, which is not kept.
    bool getEnableCDKey() const { return m_enableCDKey; }
    void setEnableCDKey(bool on) { m_enableCDKey = on; }
    /// settings::GuideInfo in the order of the table.
    eng::Array* getGuides() const { return m_guides; }

private:
    void loadData();
    void parseGuideList(const std::vector<TableRow>& rows);

    eng::Ref<eng::Array> m_guides = eng::Array::create();
    bool m_enableCDKey = true;
    bool m_sfxStatus = false, m_musicStatus = false, m_spendTipStatus = false;
};

SettingModel* options();
