#pragma once

#include <gtest/gtest.h>

#include <set>
#include <string>

#include "layout/LayoutOwner.h"

/// Fails the running test for each member that its owner's layouts lack, once the owner goes.
class MemberWatcher {
public:
    MemberWatcher() {
        eng::watchMissingMembers([this](const std::string& fault) {
            // Every row of a list would say the same.
            if (m_reported.insert(fault).second)
                ADD_FAILURE() << fault
                              << ". If it is not misspelt but may be missing, end its name with \"?\".";
        });
    }
    ~MemberWatcher() { eng::watchMissingMembers(nullptr); }
    MemberWatcher(const MemberWatcher&) = delete;
    MemberWatcher& operator=(const MemberWatcher&) = delete;

private:
    std::set<std::string> m_reported;
};
