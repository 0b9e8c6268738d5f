#include "managers/AnalyticsManager.h"

#include "core/Shared.h"

namespace {
eng::StaticRef<AnalyticsManager> s_analyticsManager;
}

AnalyticsManager* AnalyticsManager::sharedAnalyticsManager() {
    return eng::obtain(s_analyticsManager);
}

void AnalyticsManager::purgeAnalyticsManager() {
    s_analyticsManager = nullptr;
}
