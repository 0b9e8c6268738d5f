#pragma once

#include <gtest/gtest.h>

#include <string>

#include "scenes/game/Features.h"

// For tests with a case for each feature that has a root view of its own. ctest runs the cases of an instance
// called "Apart" side by side:
//
//     struct MidnightTest : ServedGameTest, testing::WithParamInterface<navigation::NavigationType> {};
//     INSTANTIATE_TEST_SUITE_P(Apart, MidnightTest, eachFeature(), nameOfCase);

inline auto eachFeature() {
    return testing::ValuesIn(featuresWithView());
}

inline std::string nameOfCase(const testing::TestParamInfo<navigation::NavigationType>& feature) {
    return featureName(feature.param);
}
