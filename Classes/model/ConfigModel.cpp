/*
 * Loads the game constants as texts by name. The functions at the end fetch the model and convert
 * the text anew on each call, so a changed constant counts at once.
 */
#include "model/ConfigModel.h"

#include "core/Log.h"
#include "managers/DataManager.h"

bool ConfigModel::init() {
    eng::log("ConfigModel::init");
    // The rows go in before Model::init, which posts "init model" to observers that may read them.
    loadGameConfig(CSVDecoder::create("data/game/game_config")->getData());
    return Model::init();
}

void ConfigModel::loadGameConfig(const std::vector<TableRow>& rows) {
    for (auto& row : rows) setConfigByKey(row[0], row[1]);
}

eng::String* ConfigModel::getConfigByKey(std::string_view key) const {
    auto value = m_constants.get<eng::String>(key);
    // Never null, so the functions below can convert the result without a check.
    return value ? value : eng::String::create("");
}

void ConfigModel::setConfigByKey(std::string_view key, std::string_view value) {
    m_constants.set(key, eng::String::create(value));
}

int configInt(std::string_view key) {
    return models()->getConfigModel()->getConfigByKey(key)->intValue();
}

uint32_t configUnsigned(std::string_view key) {
    return models()->getConfigModel()->getConfigByKey(key)->uintValue();
}

float configFloat(std::string_view key) {
    return models()->getConfigModel()->getConfigByKey(key)->floatValue();
}

std::string configText(std::string_view key) {
    return models()->getConfigModel()->getConfigByKey(key)->get();
}
