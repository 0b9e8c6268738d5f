#pragma once

#include <string_view>

#include "core/Text.h"

/// A time of day as the game constants write it: "21", "20:30" or "20-30-15". What is left out is 0.
struct ClockText {
    explicit ClockText(std::string_view text) {
        for (int* part : {&hour, &minute, &second}) {
            *part = int(eng::toInteger(text));
            const size_t separator = text.find_first_of(":-");
            if (separator == text.npos) break;
            text.remove_prefix(separator + 1);
        }
    }

    int hour = 0, minute = 0, second = 0;
};
