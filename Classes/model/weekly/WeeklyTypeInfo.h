/*
 * Holds one row of the weekly table beside the state that the server sends for it. The row decides
 * whether the feature is always open; the opened flag and the weather change later.
 */
#pragma once

#include "model/ValueObjcet.h"
#include "model/navigation/NavigationType.h"

namespace weekly {

/// A feature that the server opens and closes.
class WeeklyTypeInfo : public ValueObjcet {
public:
    static WeeklyTypeInfo* create() { return eng::create<WeeklyTypeInfo>(); }
    void load(const TableRow& row) {
        m_type = row[0];
        m_feature = navigation::NavigationType(row[1].value<int>());
        m_isAlwaysOpen = row[2].value<int>() != 0;
    }

    uint32_t getType() const { return m_type; }
    navigation::NavigationType getNav() const { return m_feature; }
    void setNav(navigation::NavigationType feature) { m_feature = feature; }
    // The table outweighs the server: setOpened(false) does not close a type whose third column is
    // not 0.
    bool isActive() const { return m_isAlwaysOpen || m_isOpened; }
    void setOpened(bool opened) { m_isOpened = opened; }
    /// 0 until the server has told one.
    uint32_t getWeather() const { return m_weather; }
    void setWeather(uint32_t weather) { m_weather = weather; }

private:
    uint32_t m_type = 0, m_weather = 0;
    navigation::NavigationType m_feature = navigation::kNavNIL;
    bool m_isAlwaysOpen = false, m_isOpened = false;
};

}  // namespace weekly
