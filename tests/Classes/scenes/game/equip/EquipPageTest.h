#pragma once

#include "managers/DataManager.h"
#include "model/equip/EquipModel.h"
#include "scenes/game/equip/EquipDelegate.h"
#include "support/FeatureTest.h"

/// For the pages about a piece of equipment. The test stands in for the bag.
class EquipPageTest : public FeatureTest {
protected:
    using FeatureTest::FeatureTest;

    static equip::EquipCurInfo* own(uint32_t id) { return equips()->getEquipCurInfoByID(id); }
    EquipDelegate* host() { return m_host; }
    /// What the page has asked for since the last look: "show 2 7" for the piece 7, "close 1".
    std::vector<std::string> asked() { return std::exchange(m_host->calls, {}); }

private:
    struct Host : eng::Object, EquipDelegate {
        void showInfoView(EquipViewType type, equip::EquipCurInfo* piece, eng::Object*) override {
            calls.push_back(eng::format("show %d %d", int(type), int(piece->getId())));
        }
        void closeInfoView(EquipViewType type) override {
            calls.push_back(eng::format("close %d", int(type)));
        }
        std::vector<std::string> calls;
    };
    eng::Ref<Host> m_host = eng::make<Host>();
};
