#pragma once

#include "core/Geometry.h"
#include "display/SPDecorativeDisplay.h"

namespace sp {

class Bone;

/// What differs between the kinds of displays.
class DisplayFactory : public eng::Object {
public:
    /// Gives the display a copy of the data and makes its node.
    virtual void addDisplay(Bone* bone, DecorativeDisplay* display, DisplayData* data);
    virtual void createDisplay(Bone* bone, DecorativeDisplay* display) = 0;
    /// Puts the display on the scene in place of the former one.
    virtual void changeDisplay(Bone* bone, DecorativeDisplay* display);
    /// Moves the display along with the bone, in every step.
    virtual void updateDisplay(Bone* bone, DecorativeDisplay* display, const FrameData* combined);
    virtual void resetDisplay(Bone*, DecorativeDisplay*) {}
    virtual eng::Node* getRenderNode(Bone* bone, DecorativeDisplay* display);

    virtual float getWidth(Bone* bone, DecorativeDisplay* display) {
        return getContentSize(bone, display).width;
    }
    virtual float getHeight(Bone* bone, DecorativeDisplay* display) {
        return getContentSize(bone, display).height;
    }
    virtual eng::Rect getBoundingBox(Bone* bone, DecorativeDisplay* display);
    virtual eng::Size getContentSize(Bone* bone, DecorativeDisplay* display);
    virtual eng::Point getAnchorPoint(Bone* bone, DecorativeDisplay* display);
    virtual eng::Point getAnchorPointInPoints(Bone* bone, DecorativeDisplay* display);

    /// Makes the node the one that shows the bone.
    virtual void setDisplay(Bone* bone, DecorativeDisplay* display, eng::Node* node);
};

class SpriteDisplayFactory : public DisplayFactory {
public:
    void createDisplay(Bone* bone, DecorativeDisplay* display) override;
    void changeDisplay(Bone* bone, DecorativeDisplay* display) override;
    void updateDisplay(Bone* bone, DecorativeDisplay* display, const FrameData* combined) override;
};

class ArmatureDisplayFactory : public DisplayFactory {
public:
    void createDisplay(Bone* bone, DecorativeDisplay* display) override;
    void changeDisplay(Bone* bone, DecorativeDisplay* display) override;
    void updateDisplay(Bone* bone, DecorativeDisplay* display, const FrameData* combined) override;
    void resetDisplay(Bone* bone, DecorativeDisplay* display) override;
    eng::Node* getRenderNode(Bone* bone, DecorativeDisplay* display) override;
};

class ParticleDisplayFactory : public DisplayFactory {
public:
    void createDisplay(Bone* bone, DecorativeDisplay* display) override;
    void updateDisplay(Bone* bone, DecorativeDisplay* display, const FrameData* combined) override;
};

class ShaderDisplayFactory : public DisplayFactory {
public:
    void createDisplay(Bone* bone, DecorativeDisplay* display) override;
};

/// Knows the factory of each kind.
class DisplayFactoryManager {
public:
    /// Kinds that are not known are shown as sprites.
    static DisplayFactory* getFactory(DisplayType type);
    static void addtoMap(DisplayType type, DisplayFactory* factory);
    static DisplayData* createDisplayData(DisplayType type);
};

}  // namespace sp
