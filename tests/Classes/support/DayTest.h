#pragma once

#include "support/ModelTest.h"
#include "utils/TimeUtil.h"

/// For a model that follows the hours of the day, on a server eight hours ahead of UTC.
class DayTest : public ModelTest {
protected:
    DayTest() {
        TimeUtil::init("CST-8");
        setClock(9);
    }

    /// On the server's clock; hours from 24 on are tomorrow's.
    static unsigned at(int hour, int minute = 0, int second = 0) {
        return kNoon + (hour - 12 - 8) * 3600 + minute * 60 + second;
    }
    void setClock(int hour, int minute = 0, int second = 0) { setServerTime(at(hour, minute, second)); }
};
