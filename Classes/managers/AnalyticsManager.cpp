#include "managers/AnalyticsManager.h"

namespace {
eng::StaticRef<AnalyticsManager> s_analyticsManager;
}

AnalyticsManager* AnalyticsManager::sharedAnalyticsManager() {
    if (!s_analyticsManager) s_analyticsManager = eng::Ref<AnalyticsManager>::adopt(new AnalyticsManager);
    return s_analyticsManager;
}

void AnalyticsManager::purgeAnalyticsManager() {
    s_analyticsManager = nullptr;
}
