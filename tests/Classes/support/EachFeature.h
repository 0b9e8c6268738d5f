#pragma once

#include <gtest/gtest.h>

#include <array>
#include <string>
#include <string_view>
#include <utility>

#include "scenes/game/Features.h"

// For tests with a case for each feature that has a root view of its own. ctest runs the cases of an instance
// called "Apart" side by side:
//
//     struct MidnightTest : ServedGameTest, testing::WithParamInterface<navigation::NavigationType> {};
//     INSTANTIATE_TEST_SUITE_P(Apart, MidnightTest, eachFeature(), featureName);

inline auto eachFeature() {
    return testing::ValuesIn(featuresWithView());
}

template <navigation::NavigationType id>
constexpr std::string_view enumeratorText() {
    return __PRETTY_FUNCTION__;
}

/// "Mail" for `kNavMail`, and "Feature13" for an id without a name.
inline std::string featureName(const testing::TestParamInfo<navigation::NavigationType>& feature) {
    constexpr size_t kIds = 100;
    static constexpr auto texts = []<size_t... ids>(std::index_sequence<ids...>) {
        return std::array{enumeratorText<navigation::NavigationType(ids)>()...};
    }
    (std::make_index_sequence<kIds>());
    constexpr std::string_view kPrefix = "::kNav";
    const auto id = size_t(feature.param);
    const std::string_view text = id < kIds ? texts[id] : "";
    const size_t start = text.rfind(kPrefix);
    if (start == text.npos) return "Feature" + std::to_string(id);
    const std::string_view name = text.substr(start + kPrefix.size());
    return std::string(name.substr(0, name.find(']')));
}
