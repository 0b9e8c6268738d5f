/*
 * Loads the table of weekly types and the table of weather effects, then lets the server's answers
 * set the opened flag and the weather on the type records. Lookups go by type through the
 * dictionary or by feature through a scan, and both give null for an unknown key. A weather effect
 * takes two steps, from type to weather and from weather to effect.
 */
#include "model/weekly/WeeklyModel.h"

#include "managers/Shortcuts.h"
#include "utils/TimeUtil.h"

using weekly::WeeklyTypeInfo;

bool WeeklyModel::init() {
    m_types.clear();
    loadRecords<WeeklyTypeInfo>("data/weekly/WeeklyTypeInfo", m_types);
    m_weatherEffects.clear();
    for (auto& row : CSVDecoder::create("data/weekly/weather_effect")->getData())
        m_weatherEffects[row[0]] = row[1];
    return Model::init();
}

eng::Array* WeeklyModel::getWeeklyList() const {
    return listRecords(m_types);
}

WeeklyTypeInfo* WeeklyModel::findByFeature(int feature) const {
    for (auto* info : m_types.each<WeeklyTypeInfo>())
        if (info->getNav() == feature) return info;
    return nullptr;
}

bool WeeklyModel::isWeeklyActive(int feature) const {
    WeeklyTypeInfo* info = findByFeature(feature);
    return info && info->isActive();
}

int WeeklyModel::getWeatherEffect(uint32_t type) const {
    WeeklyTypeInfo* info = findByType(type);
    // A missing type is given the end of the map, so that both kinds of miss meet in the same test
    // and yield 0.
    auto effect = info ? m_weatherEffects.find(info->getWeather()) : m_weatherEffects.end();
    return effect != m_weatherEffects.end() ? effect->second : 0;
}

bool WeeklyModel::isOpen() const {
    // The second m_openTime itself still counts as closed.
    return serverTime() > m_openTime;
}

uint32_t WeeklyModel::getDaysToUnlock() const {
    // The division drops the part of a day and the 1 puts it back: a day and a half left gives 1 +
    // 1 = 2, an hour left gives 0 + 1 = 1.
    return isOpen() ? 0 : secondsUntil(m_openTime) / TimeUtil::kDay + 1;
}

void WeeklyModel::parseInfo(JsonView types) {
    for (JsonView type : types)
        if (WeeklyTypeInfo* info = findByType(type)) info->setOpened(true);
    postToGame("weekly update");
}

void WeeklyModel::parseWeekly(JsonView activities) {
    // Closing comes first, so a type that the list leaves out ends closed.
    for (auto* info : m_types.each<WeeklyTypeInfo>()) info->setOpened(false);
    for (JsonView activity : activities) {
        if (WeeklyTypeInfo* info = findByType(activity["type"])) info->setOpened(true);
        parseOneWeekly(activity);
    }
    postToGame("weekly update");
}

void WeeklyModel::parseOneWeekly(JsonView activity) {
    if (WeeklyTypeInfo* info = findByType(activity["type"])) info->setWeather(activity["weather"]);
}
