#pragma once

#include "graphics/Blended.h"
#include "graphics/Texture.h"
#include "scene/Node.h"

namespace eng {

/// Draws the sprites below it that show its texture with one program and blend function, its own, and so in
/// one go. Other nodes among them are drawn as everywhere.
class SpriteBatchNode : public Node, public Blended {
public:
    static constexpr unsigned kCapacity = 29;

    /// Null when the picture cannot be loaded. The capacity is only a hint.
    static SpriteBatchNode* create(std::string_view file, unsigned capacity = kCapacity) {
        return eng::create<SpriteBatchNode>(&SpriteBatchNode::initWithFile, file, capacity);
    }
    static SpriteBatchNode* createWithTexture(Texture* texture, unsigned capacity = kCapacity) {
        return eng::create<SpriteBatchNode>(&SpriteBatchNode::initWithTexture, texture, capacity);
    }
    bool initWithFile(std::string_view file, unsigned capacity = kCapacity);
    bool initWithTexture(Texture* texture, unsigned capacity = kCapacity);

    Texture* getTexture() const { return m_texture; }
    void setTexture(Texture* texture) { m_texture = texture; }

    void visit() override;
    /// Draws the children.
    void draw() override;
    /// The batch node whose children are being drawn, or null.
    static const SpriteBatchNode* current() { return s_current; }

protected:
    /// Visits a child as one of this batch.
    void visitInBatch(Node* child) const;

private:
    static inline const SpriteBatchNode* s_current = nullptr;
    Ref<Texture> m_texture;
};

}  // namespace eng
