#pragma once

#include <functional>

#include "core/Ref.h"

namespace battle {
class BattleInfo;
}

/// Loads the animations that a battle needs, in the background.
class BattleLoader : public eng::Object {
public:
    /// Hears of each file, also of one that has failed; at once of one that was loaded before.
    using Progress = std::function<void(size_t loaded, size_t expected)>;

    /// Whether this battle and this device begin with the warriors' fates.
    static bool showsFates();

    void load(const battle::BattleInfo& record, Progress progress);
    /// Nobody hears of the files that are still to come.
    void cancel() { m_progress = nullptr; }

private:
    void onLoaded();

    Progress m_progress;
    size_t m_loadedCount = 0, m_expectedCount = 0;
};
