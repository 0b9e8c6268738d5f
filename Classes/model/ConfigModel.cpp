#include "model/ConfigModel.h"

#include "core/Log.h"
#include "managers/DataManager.h"
#include "utils/CSVDecoder.h"

bool ConfigModel::init() {
    eng::log("ConfigModel::init");
    for (auto& row : CSVDecoder::create("data/game/game_config")->getData()) setConfigByKey(row[0], row[1]);
    return Model::init();
}

eng::String* ConfigModel::getConfigByKey(std::string_view key) const {
    auto value = m_constants.get<eng::String>(key);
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
