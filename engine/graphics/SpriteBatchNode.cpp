/*
 * Sets a batch up with its texture and names it the current one while its children are visited.
 * Sprites below look there in `drawInBatch`, at any depth, and take over its program and blend
 * function if the texture is theirs.
 */
#include "graphics/SpriteBatchNode.h"

#include "graphics/ShaderCache.h"
#include "graphics/TextureCache.h"

namespace eng {

bool SpriteBatchNode::initWithFile(std::string_view file, unsigned capacity) {
    return initWithTexture(TextureCache::shared().load(file), capacity);
}

bool SpriteBatchNode::initWithTexture(Texture* texture, unsigned) {
    if (!texture || !Node::init()) return false;
    m_texture = texture;
    if (!texture->hasPremultipliedAlpha()) setBlendFunction(BlendFunction::alpha());
    setShaderProgram(ShaderCache::defaultProgram());
    return true;
}

void SpriteBatchNode::visit() {
    if (!isVisible()) return;
    pushTransform();
    draw();
    popTransform();
}

void SpriteBatchNode::draw() {
    sortAllChildren();
    for (Node* child : getChildren()) visitInBatch(child);
}

void SpriteBatchNode::visitInBatch(Node* child) const {
    // Put back after the visit, so that a batch inside another does not stay current for the outer
    // one's next children.
    const SpriteBatchNode* outer = std::exchange(s_current, this);
    child->visit();
    s_current = outer;
}

}  // namespace eng
