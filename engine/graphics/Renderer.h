#pragma once

#include <cstddef>
#include <memory>
#include <span>
#include <vector>

#include "graphics/Matrix.h"
#include "graphics/Quad.h"

namespace eng {

class ShaderProgram;
class Texture;

/// Everything that is drawn goes through here. Quads are moved into place at once and collected; neighbours
/// of one texture, blend function and program go out in one draw call. Who issues GL calls of its own goes
/// through the state calls below, which send out what was collected first and leave out what is set already;
/// GL calls past them need a `flush` before.
class Renderer {
public:
    static Renderer& shared() { return s_shared ? *s_shared : create(); }

    // --- frame ---
    /// Where the design points lie on the surface: the viewport in pixels and its size in points.
    void setView(const Rect& viewport, Size points);
    /// Pixels of pictures, texts and render textures for one design point.
    float getContentScaleFactor() const { return m_contentScale; }
    void setContentScaleFactor(float factor) { m_contentScale = factor; }
    /// Clears the surface and the counters.
    void beginFrame();
    /// Sends out the collected quads.
    void flush() {
        if (!m_batches.empty()) sendBatches();
    }
    unsigned getDrawCalls() const { return m_drawCalls; }
    void countDrawCall() { ++m_drawCalls; }
    /// How many quads have gone out since the frame began.
    size_t getDrawnQuads() const { return m_drawnQuads; }
    /// While off, frames take all their steps but the last: no pixel of the surface is touched. For those who
    /// draw without a graphics processor and look at few frames. Textures are drawn into all the same.
    void setRasterising(bool on) { m_rasterising = on; }
    bool isRasterising() const { return m_rasterising || !m_outerTargets.empty(); }

    // --- model-view stack ---
    void pushTransform(const AffineTransform& transform, float z = 0) {
        if (m_top == m_stackEnd) growStack();
        m_top[1] = m_top->placed(transform, z);
        ++m_top;
    }
    void popTransform() { --m_top; }
    const Matrix& modelView() const { return *m_top; }
    /// Changes the present matrix to what an eye sees that looks at `center`, its place counted from there.
    void lookFrom(Vector3 eye, Point center);

    // --- quads ---
    /// Without a texture plain colour is drawn, without a program nothing.
    void draw(const Quad& quad, const Texture* texture, BlendFunction blend, ShaderProgram* program) {
        draw(&quad, 1, texture, blend, program);
    }
    void draw(const Quad* quads, size_t count, const Texture* texture, BlendFunction blend,
              ShaderProgram* program);
    /// A quad with its way into the present matrix's space.
    struct PlacedQuad {
        const Quad* quad;
        AffineTransform transform;
        float z;
    };
    void draw(std::span<const PlacedQuad> quads, const Texture* texture, BlendFunction blend,
              ShaderProgram* program);
    /// A second texture for a program that reads one, with the locations of the program's uniforms for its
    /// sampler and its offset. Without a texture the unit holds nothing, which reads as opaque.
    struct Mask {
        const Texture* texture = nullptr;
        Point offset;
        int samplerLocation = -1, offsetLocation = -1;
        bool operator==(const Mask&) const = default;
    };
    /// Collected like any quad; it keeps its program within a clipping shape too. It goes out only before the
    /// first quad that may cover it, together with other masked ones: nothing costs as much as a change of
    /// program.
    void drawMasked(const Quad& quad, const Texture* texture, BlendFunction blend, ShaderProgram* program,
                    const Mask& mask);
    /// Draws at once, with the program, textures and blend function that were set by the calls below.
    void drawStrip(const Vertex* vertices, int count);

    // --- state ---
    /// Uses the program with the present matrices; false, with a log line, when there is none.
    bool useProgram(ShaderProgram* program);
    void setBlend(BlendFunction blend);
    void bindTexture(const Texture* texture, int unit = 0);
    void bindTexture(unsigned name, int unit = 0);
    /// Unbinds the unit's texture whatever is thought to be bound.
    void resetTexture(int unit = 0);
    enum Attributes { kPosition = 1, kColor = 2, kTexCoord = 4, kAllAttributes = 7 };
    /// Switches exactly these on; their pointers are then the caller's to set.
    void enableAttributes(int attributes);
    void setDepthTest(bool on);
    bool isDepthTest() const { return m_depthTest; }

    /// Both show the plane z = 0 in design points; the flat one knows no distance.
    enum class Projection { Perspective, Flat };
    void setProjection(Projection projection);
    Projection getProjection() const { return m_target.projection; }

    /// While the scissor is on, only what lies in its rectangle, given in design points, is drawn.
    void setScissorEnabled(bool on);
    bool isScissorEnabled() const { return m_target.scissorOn; }
    void setScissor(const Rect& points);
    Rect getScissor() const { return m_target.scissor; }

    /// Clipping by shape, nestable: what is drawn after the first call is the shape, not seen itself; what is
    /// drawn between the second and the third is seen only inside it, or only outside when inverted. Pixels
    /// whose alpha is not above the threshold do not belong to the shape. False, and nothing to end, beyond
    /// eight levels.
    bool beginClipShape(bool inverted, float alphaThreshold);
    void endClipShape();
    void endClipping();
    /// Shapes count where they are, even if nothing of them would be seen.
    bool isDrawingClipShape() const { return m_shapeProgram; }

    /// Until `popTarget`, draws into a texture's framebuffer, rows from the top, with a view, projection,
    /// scissor, clipping and matrix of its own.
    void pushTarget(unsigned framebuffer, int pixelsWide, int pixelsHigh, Size points);
    void popTarget();

    // --- context ---
    /// The longest side of a texture, in pixels.
    int getMaxTextureSize();
    /// Called when OpenGL objects are deleted, for their names can be given out again.
    void forgetTexture(unsigned name);
    void forgetProgram(unsigned name);
    /// Called when a program was put in use past the renderer.
    void forgetUsedProgram() { m_program = 0; }
    /// After the context was lost and there is a new one: builds programs, textures and buffers anew.
    void restoreContext();

private:
    struct Batch {
        const Texture* texture;
        ShaderProgram* program;
        BlendFunction blend;
        /// Its place in `m_masks`.
        int mask;
        /// Its quads in `m_vertices`.
        unsigned first, end;
    };
    struct Box;
    struct Target {
        unsigned framebuffer = 0;
        Rect viewport;
        Size points;
        Projection projection = Projection::Perspective;
        Rect scissor;
        bool scissorOn = false;
        int clipDepth = 0;
    };

    Renderer();
    static Renderer& create();
    void growStack();
    void makeBuffers();
    size_t openBatch(const Texture* texture, BlendFunction blend, ShaderProgram* program);
    void collect(const Quad* quads, size_t count, Matrix matrix);
    Box boxOf(const Batch& batch) const;
    void gatherMaskedBatches();
    bool haveOneLook(const Batch& a, const Batch& b) const;
    void joinBatches();
    void sendBatches();
    void applyTarget();
    void applyScissor();
    void applyClipping();
    void applyProjection();
    void applyProgram(ShaderProgram& program, const Matrix& modelView);
    void applyBlend(BlendFunction blend);
    void applyTexture(unsigned name, int unit);
    void applyMask(const Mask& mask, const Mask* former);
    void applyAttributes(int attributes);

    static Renderer* s_shared;
    static constexpr int kUnits = 8;
    static constexpr int kNoMask = -1;

    std::vector<Matrix> m_stack;
    Matrix* m_top;
    Matrix* m_stackEnd;

    /// Room for as many quads as 16-bit indices reach; memory is taken as it is first written.
    std::unique_ptr<std::byte[]> m_vertices, m_joined;
    size_t m_quadCount = 0;
    std::vector<Batch> m_batches;
    std::vector<Mask> m_masks;
    ShaderProgram* m_shapeProgram = nullptr;

    float m_contentScale = 1;
    Target m_target;
    std::vector<Target> m_outerTargets;
    Matrix m_projection;
    unsigned m_drawCalls = 0;
    size_t m_drawnQuads = 0;
    bool m_rasterising = true;
    int m_maxTextureSize = 0;

    unsigned m_vertexBuffer = 0, m_indexBuffer = 0, m_white = 0;
    unsigned m_program = 0;
    unsigned m_textures[kUnits] = {};
    int m_unit = 0;
    BlendFunction m_blend{1, 0};
    int m_attributes = 0;
    bool m_depthTest = false;
};

}  // namespace eng
