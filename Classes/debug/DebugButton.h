#pragma once

#include <json/value.h>

#include "components/DPopup.h"
#include "components/gui/DEditBox.h"
#include "graphics/BitmapLabel.h"
#include "graphics/Label.h"

class DebugButton;

/// A popup with commands for developers. Nothing in the game opens it.
class DebugLayer : public DPopup {
public:
    bool init() override;

    DebugButton* getCtrlButton() const;
    void setCtrlButton(DebugButton* button);

    /// Runs the command whose number is the sender's tag.
    void execute(eng::Object* sender);

private:
    struct Command {
        const char* label;
        void (DebugLayer::*run)();
    };
    static const Command kCommands[];

    void testBattle();
    void testPve();
    void changeServer();
    void dumpTexture();
    void showFPS();
    void hideMouseCursor();
    void removeDebug();
    void setFPS();
    void loadBattle();
    void testSkillName() {}
    void startBattle(const Json::Value& request, const Json::Value& answer);

    eng::WeakRef<eng::Node> m_ctrlButton;
    eng::Ref<DEditBox> m_stageId;
    // Empty, for what a test wants to show.
    eng::Ref<eng::BitmapLabel> m_bitmapLabel;
    eng::Ref<eng::Label> m_label;
};

/// Opens and closes the commands. Add it to a scene by hand: `scene->addChild(eng::create<DebugButton>())`.
class DebugButton : public eng::Node {
public:
    bool init() override;
    void toggleDebugLayer();

private:
    eng::Ref<DebugLayer> m_layer;
};
