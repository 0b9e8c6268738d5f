#pragma once

#include <climits>

#include "display/SPDecorativeDisplay.h"

namespace sp {

class Bone;
class DisplayFactory;

/// What a bone can show, and what it shows at present.
class DisplayManager : public eng::Object {
public:
    static DisplayManager* create(Bone* bone);
    bool init(Bone* bone);
    ~DisplayManager() override;

    /// Makes the displays that the data lists; none is shown yet.
    void initDisplayList(BoneData* data);
    /// A list of its own.
    eng::Array* getDecorativeDisplayList() const { return m_displays.copy(); }

    /// Shows a display, or none with -1. By force it stays whatever the movement says, until the next call.
    void changeDisplayByIndex(int index, bool force);
    int getCurrentDisplayIndex() const { return m_displayIndex; }
    /// The display that was shown last, also while none is.
    DecorativeDisplay* getCurrentDecorativeDisplay() const { return m_currentDisplay; }
    bool getForceChangeDisplay() const { return m_forceChangeDisplay; }
    void setForceChangeDisplay(bool force);

    /// In place of the display at the index, or behind the last one. When it is the present one it shows at
    /// once.
    void addDisplay(DisplayData* data, int index);
    void insertDisplay(DisplayData* data, int index);
    void removeDisplay(int index);
    /// The node shows from the next change to the index on.
    void replaceDisplayAt(eng::Node* node, int index);

    /// The node on the scene that shows the display, or null.
    eng::Node* getDisplayRenderNode() const { return m_renderNode; }
    void setDisplayRenderNode(eng::Node* node);
    /// Lets the bone's child armature go.
    void dropChildArmature();

    /// Moves the display along with the bone.
    void updateDisplay();
    /// Begins a displayed armature anew.
    void resetDisplay();

    bool isVisible() const { return m_visible; }
    void setVisible(bool visible);

    // Measures of the present display; zeros without one.
    eng::Size getContentSize() const;
    float getWidth() const { return getContentSize().width; }
    float getHeight() const { return getContentSize().height; }
    eng::Rect getBoundingBox() const;
    eng::Point getAnchorPoint() const;
    eng::Point getAnchorPointInPoints() const;
    /// From the world to the display, or to the bone when it shows none.
    eng::Point convertPointToSpace(eng::Point point) const;

private:
    friend class Bone;
    void followBone(Bone* bone, const FrameData& pose);
    DecorativeDisplay* displayAt(int index) const;
    /// Null also once the bone is gone.
    DecorativeDisplay* shownDisplay() const { return m_bone ? m_currentDisplay : nullptr; }
    /// Also reports an index that names none.
    bool hasDisplay(int index);
    void fill(DecorativeDisplay* display, DisplayData* data, int index);
    template <class T>
    T measure(T (DisplayFactory::*get)(Bone*, DecorativeDisplay*)) const;

    /// Scripts can make managers without a bone, and keep them longer than theirs.
    eng::WeakRef<Bone> m_bone;
    eng::Array m_displays;
    eng::Ref<eng::Node> m_renderNode;
    DecorativeDisplay* m_currentDisplay = nullptr;
    int m_displayIndex = -1;
    int m_refusedIndex = INT_MIN;
    bool m_forceChangeDisplay = false;
    bool m_visible = true;
};

}  // namespace sp
