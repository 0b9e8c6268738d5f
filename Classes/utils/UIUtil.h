#pragma once

#include <string_view>

#include "core/Geometry.h"

namespace eng {
class BitmapLabel;
class Label;
class NineSliceSprite;
class Node;
class ParticleQuad;
class ParticleSystem;
class RenderTexture;
class ShaderProgram;
class Sprite;
}  // namespace eng
class LuaEventHandler;
class RichLabelTTF;

/// Helpers for nodes and what they are drawn with; most are for scripts. Null nodes are passed over.
class UIUtil {
public:
    /// The cached program of that key; when there is none it is built and cached. Null for sources that do
    /// not build.
    static eng::ShaderProgram* shaderForKey(std::string_view key, std::string_view vertex,
                                            std::string_view fragment);
    static void setShaderWithChildren(eng::Node* node, eng::ShaderProgram* program);

    /// Changes everything below the node, not the node itself.
    static void setOpacityRecursive(eng::Node* node, unsigned opacity);
    /// Lets the node grow in the middle of the screen.
    static void runPopUpAction(eng::Node* node, float duration);

    /// The label's outline as a picture that stands in its place, to be added behind it. Null when there is
    /// nothing to draw.
    static eng::RenderTexture* createStroke(eng::Label* label, float size, eng::Color3 color);
    /// Draws labels that many times denser at the same size on the screen. A null font name keeps theirs.
    static void fixLabel(eng::Node* node, float scale, bool recursive, std::string_view fontName = {});
    static void fixParticle(eng::Node* node, float duration, float life, bool recursive);
    /// Lets a script adjust the particle systems.
    static void fixParticleWithHandler(eng::Node* node, LuaEventHandler* handler, bool recursive);

    /// Puts an empty one in the place of a label that only says how the text looks. Null for a label that has
    /// no place.
    static RichLabelTTF* replaceByRichLabel(eng::Label* label);

    // Copy how a node looks and stands, without its text, tag, z-order, children and actions.
    static void duplicate(eng::Node* destination, eng::Node* source);
    static void duplicate(eng::NineSliceSprite* destination, eng::NineSliceSprite* source);
    static void duplicate(eng::Sprite* destination, eng::Sprite* source);
    static void duplicate(eng::BitmapLabel* destination, eng::BitmapLabel* source);
    static void duplicate(eng::Label* destination, eng::Label* source);
    static void duplicate(eng::ParticleSystem* destination, eng::ParticleSystem* source);
    static void duplicate(eng::ParticleQuad* destination, eng::ParticleQuad* source);
    /// A new node of the same kind, with copies of the children if `recursive`.
    static eng::Node* copyNode(eng::Node* node, bool recursive);

    /// Gives back the node. Its actions and timers end.
    static eng::Node* changeParent(eng::Node* node, eng::Node* parent, int zOrder, int tag);
    /// Where the node stands in the other one's space.
    static eng::Point positionRelative(eng::Node* node, eng::Node* other);
};
