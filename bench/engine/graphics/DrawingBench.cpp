/*
 * Measures what the scene graph adds to the graphics calls beneath it. One comparison moves 5,000
 * sprites through nodes and the renderer, and sets them against `BareSprites`, which fills and
 * uploads the same quads by hand. The other draws a tree of nodes that do not change and counts
 * allocations. Both need `openSurface` first, since textures and buffers need a GL context.
 */
#include <GLES2/gl2.h>

#include <cmath>
#include <cstring>

#include "Comparison.h"
#include "Surface.h"
#include "graphics/Renderer.h"
#include "graphics/ShaderCache.h"
#include "graphics/Sprite.h"

using namespace eng;

namespace {

constexpr int kWidth = 640, kHeight = 1136;
// The indices are 16 bits wide: 5,000 sprites reach vertex 19,999, and more than 16,384 would
// overflow them.
constexpr size_t kSprites = 5000, kNodes = 10000;

// The surface is made once and kept for the life of the process.
void openSurface() {
    static const std::unique_ptr<Surface> surface = Surface::headless(kWidth, kHeight);
    Renderer::shared().setView({0, 0, kWidth, kHeight}, {kWidth, kHeight});
}

/// Where a sprite is in a frame.
Point placeOf(size_t sprite, int frame) {
    // Sprite 100 in frame 2 has step 706, which gives x = 66 and y = 3530 % 1136 = 122. Every
    // frame shifts the step by 3, so each sprite moves.
    size_t step = sprite * 7 + size_t(frame) * 3;
    return {float(step % kWidth), float(step * 5 % kHeight)};
}

Texture* smallTexture() {
    return eng::create<Texture>([](Texture* texture) {
        return texture->initWithPixels(std::vector<uint8_t>(4 * 4 * 4, 255), 4, 4, PixelFormat::RGBA8888);
    });
}

/// What the graphics processor has to be told in any case: vertices in a buffer.
class BareSprites {
public:
    explicit BareSprites(Texture* texture) : m_texture(texture), m_quads(kSprites) {
        // Two triangles share the corners 1 and 2 of each quad: quad 1 gets 4, 5, 6 and 7, 6, 5.
        // This relies on the corner order that `draw` writes.
        std::vector<uint16_t> indices;
        for (size_t i = 0; i < kSprites; ++i)
            for (size_t corner : {0, 1, 2, 3, 2, 1}) indices.push_back(uint16_t(i * 4 + corner));
        glGenBuffers(2, m_buffers);
        glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, m_buffers[1]);
        glBufferData(GL_ELEMENT_ARRAY_BUFFER, GLsizeiptr(indices.size() * 2), indices.data(), GL_STATIC_DRAW);
        // Unbound again, so that later calls do not take this buffer for theirs.
        glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, 0);
    }

    void draw(int frame) {
        for (size_t i = 0; i < kSprites; ++i) {
            Point place = placeOf(i, frame);
            // Half of the texture's 4 pixels lies on each side of the place.
            float left = place.x - 2, right = place.x + 2, bottom = place.y - 2, top = place.y + 2;
            m_quads[i] = {{{left, top, 0}, {}, 0, 0},
                          {{left, bottom, 0}, {}, 0, 1},
                          {{right, top, 0}, {}, 1, 0},
                          {{right, bottom, 0}, {}, 1, 1}};
        }
        Renderer& renderer = Renderer::shared();
        renderer.useProgram(ShaderCache::defaultProgram());
        renderer.setBlend(BlendFunction::premultiplied());
        renderer.bindTexture(m_texture);
        renderer.enableAttributes(Renderer::kAllAttributes);
        glBindBuffer(GL_ARRAY_BUFFER, m_buffers[0]);
        glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, m_buffers[1]);
        // The vertices change with every frame, so the whole buffer is handed over anew.
        glBufferData(GL_ARRAY_BUFFER, GLsizeiptr(m_quads.size() * sizeof(Quad)), m_quads.data(),
                     GL_STREAM_DRAW);
        // While a buffer is bound to GL_ARRAY_BUFFER, GL reads the pointer argument as an offset
        // in bytes into it.
        auto offset = [](size_t bytes) { return reinterpret_cast<const void*>(bytes); };
        glVertexAttribPointer(0, 3, GL_FLOAT, GL_FALSE, sizeof(Vertex), offset(0));
        // Normalised, so that a colour byte of 255 reaches the shader as 1.0.
        glVertexAttribPointer(1, 4, GL_UNSIGNED_BYTE, GL_TRUE, sizeof(Vertex),
                              offset(offsetof(Vertex, color)));
        glVertexAttribPointer(2, 2, GL_FLOAT, GL_FALSE, sizeof(Vertex), offset(offsetof(Vertex, u)));
        glBindBuffer(GL_ARRAY_BUFFER, 0);
        glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, 0);
    }

private:
    Ref<Texture> m_texture;
    std::vector<Quad> m_quads;
    GLuint m_buffers[2];
};

const Comparison sprites("5,000 moving sprites / the same vertices and GL calls bare", 6, [] {
    openSurface();
    Texture* texture = smallTexture();
    Ref<Node> root = Node::create();
    for (size_t i = 0; i < kSprites; ++i) root->addChild(Sprite::createWithTexture(texture));
    // Both sides advance the same counter, so no turn repeats the positions of the one before.
    auto frame = std::make_shared<int>(0);
    auto bare = std::make_shared<BareSprites>(texture);
    auto moving = [=] {
        Renderer::shared().beginFrame();
        ++*frame;
        for (size_t i = 0; i < kSprites; ++i) root->getChildren().at(i)->setPosition(placeOf(i, *frame));
        root->visit();
        Renderer::shared().flush();
        // Waits until GL has carried out the commands, so that none spill over into the other
        // side's turn.
        glFinish();
    };
    return Sides{moving, [=] {
                     Renderer::shared().beginFrame();
                     bare->draw(++*frame);
                     glFinish();
                 }};
});

const Comparison resting(
    "allocations while 10,000 resting nodes are drawn / one allocation", 0,
    [] {
        openSurface();
        Texture* texture = smallTexture();
        Ref<Node> root = Node::create();
        // 1,000 groups with 9 sprites each make 10,000 nodes, the root aside.
        for (size_t i = 0; i < kNodes / 10; ++i) {
            Node* group = Node::create();
            root->addChild(group);
            for (int k = 0; k < 9; ++k) group->addChild(Sprite::createWithTexture(texture));
        }
        auto draw = [=] {
            Renderer::shared().beginFrame();
            root->visit();
            Renderer::shared().flush();
        };
        // Calling the operators directly keeps the compiler from leaving out the pair, as it may
        // with a new expression. The first side may still allocate in its early turns, because the
        // best turn counts.
        return Sides{draw, [] { ::operator delete(::operator new(1)); }};
    },
    Comparison::Cost::Allocations);

}  // namespace
