/*
 * Loads the three stored switches and the help entries at start, and writes each switch back when
 * it is changed. init fills the fields directly instead of using the setters, so loading neither
 * stores nor posts anything.
 */
#include "model/settings/SettingModel.h"

#include "files/Settings.h"
#include "managers/DataManager.h"

using eng::Settings;

namespace {

constexpr const char* kSfx = "KEY_SFX_STATUS";
constexpr const char* kMusic = "KEY_MUSIC_STATUS";
constexpr const char* kSpend = "KEY_SPEND_STATUS";

void store(const char* key, bool on) {
    // Flushed at every change, so that a switch does not depend on a later save.
    Settings::shared().setBool(key, on);
    Settings::shared().flush();
}

}  // namespace

SettingModel* options() {
    return models()->getSettingModel();
}

bool SettingModel::init() {
    // Each switch is on until the player has stored a choice.
    m_sfxStatus = Settings::shared().getBool(kSfx, true);
    m_musicStatus = Settings::shared().getBool(kMusic, true);
    m_spendTipStatus = Settings::shared().getBool(kSpend, true);
    loadData();
    return Model::init();
}

void SettingModel::loadData() {
    parseGuideList(CSVDecoder::create("data/guide/guide")->getData());
}

void SettingModel::parseGuideList(const std::vector<TableRow>& rows) {
    // Adds to the list without clearing it, so a second load would double the entries.
    for (auto& row : rows) m_guides->add(createRecord<settings::GuideInfo>(row));
}

void SettingModel::setSfxStatus(bool on) {
    store(kSfx, m_sfxStatus = on);
    postNotification("sfx status");
}

void SettingModel::setMusicStatus(bool on) {
    store(kMusic, m_musicStatus = on);
    postNotification("music status");
}

void SettingModel::setSpendTipStatus(bool on) {
    store(kSpend, m_spendTipStatus = on);
}
