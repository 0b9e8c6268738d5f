#pragma once

#include "managers/DataManager.h"
#include "model/warrior/WarriorModel.h"
#include "scenes/game/Game.h"
#include "scenes/game/warrior/WarriorDelegate.h"
#include "support/FeatureTest.h"
#include "utils/DesignSize.h"

/// For the pages about a warrior or a pet. The test stands in for the feature around them.
class WarriorPageTest : public FeatureTest {
protected:
    explicit WarriorPageTest(int height = usualHeight()) : FeatureTest({.height = height}) {
        give(R"({"user":{"uid":7,"name":"Willow","lv":20,"coin":5000,"point":100}})");
        game()->setNavigatorVisable(false);
        m_host->setPositionY(heightShortfall() / 2);
        show(m_host);
    }

    static warrior::WarriorCurInfo* own(uint32_t wid) { return warriors()->getWarriorCurInfoByWID(wid); }
    /// Shows the page in place of any other; it may be a kept one.
    void open(eng::Node* page) {
        m_host->removeAllChildren();
        m_host->addChild(page);
        settle();
    }
    WarriorDelegate* host() { return m_host; }
    /// What the page has asked for since the last look: "show 12", "show 9 11", "close 1".
    std::vector<std::string> asked() { return std::exchange(m_host->calls, {}); }

private:
    /// Stands on the screen's lower edge, like the place for such pages in every feature.
    struct Host : eng::Node, WarriorDelegate {
        void note(const char* call, WarriorViewType type, eng::Object* object = nullptr) {
            auto number = eng::as<eng::Integer>(object);
            calls.push_back(eng::format("%s %u", call, type) +
                            (number ? " " + std::to_string(number->get()) : ""));
        }
        void showInfoView(WarriorViewType type, warrior::WarriorCurInfo*, eng::Object* object) override {
            note("show", type, object);
        }
        void showPetInfoView(WarriorViewType type, warrior::PetCurInfo*, eng::Object* object) override {
            note("show", type, object);
        }
        void closeInfoView(WarriorViewType type) override { note("close", type); }
        std::vector<std::string> calls;
    };
    eng::Ref<Host> m_host = eng::make<Host>();
};
