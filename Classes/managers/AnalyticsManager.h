#pragma once

#include "core/Ref.h"

/// Reports what players do to the publisher's analytics services.
class AnalyticsManager : public eng::Object {
public:
    static AnalyticsManager* sharedAnalyticsManager();
    static void purgeAnalyticsManager();
};
