/*
 * Collects quads into batches and sends them to OpenGL ES with few draw calls. `draw` and
 * `drawMasked` move vertices by the top of the matrix stack at once and store them in
 * `m_vertices`; the projection is applied only in `sendBatches`, when a program is put in use.
 * State that batches do not carry, such as scissor, clipping, depth test, projection and target,
 * must therefore be changed only after a `flush`. The public state calls do that and then use an
 * `apply...` method, which `sendBatches` also uses directly. The fields mirror the OpenGL state,
 * so that what is set already can be skipped.
 */
#include "graphics/Renderer.h"

#include <GLES2/gl2.h>

#include <algorithm>
#include <cmath>
#include <cstring>
#include <limits>
#include <utility>

#include "core/Log.h"
#include "graphics/ShaderCache.h"
#include "graphics/ShaderProgram.h"
#include "graphics/Texture.h"

namespace eng {

namespace {

// Four vertices a quad and 65536 values of a 16-bit index give 16384 quads; the last one uses
// indices 65532 to 65535.
constexpr size_t kMaxQuads = 65536 / 4;
/// How far from the plane z = 0 the flat projection still draws. Depths of neighbours differ by 1/10000.
constexpr float kFlatDepth = 100;
/// The stencil buffer has eight bits.
constexpr int kMaxClipDepth = 8;
// Unit 0 holds the picture of a batch, so the mask needs another one.
constexpr int kMaskUnit = 1;

/// A program that could not be built has no name.
bool isUsable(const ShaderProgram* program) {
    return check(program && program->getName(), "No shader program set for this node");
}

// Maps points to clip space: x from 0 to width becomes -1 to 1, and y likewise with the height.
// Sizes below 1 count as 1, which keeps an empty view from dividing by zero.
Matrix projectionMatrix(Renderer::Projection kind, Size points) {
    float width = std::max(points.width, 1.0f), height = std::max(points.height, 1.0f);
    Matrix flat{{{2 / width, 0, 0, 0}, {0, 2 / height, 0, 0}, {0, 0, -1 / kFlatDepth, 0}, {-1, -1, 0, 1}}};
    if (kind == Renderer::Projection::Flat) return flat;

    // An eye before the middle of the window that sees its height under 60 degrees. Everything is divided by
    // the eye's distance, so that points of the plane z = 0 come out exactly as in the flat projection.
    float distance = height / 2 / std::tan(float(M_PI) / 6);
    // For a height of 640 the eye is about 554 away, so depths from about -1108 (behind the plane)
    // to 499 (towards the eye) are drawn.
    float near = distance / 10, far = distance * 3;
    float slope = (far + near) / (far - near);
    // The last lane makes w = 1 - z / distance. At z = 0 it is 1 and changes nothing; halfway to
    // the eye it is 0.5, and things look twice as large about the middle of the view.
    flat.columns[2] = Matrix::Column{0, 0, -slope / distance, -1 / distance};
    flat.columns[3][2] = slope - 2 * far * near / (far - near) / distance;
    return flat;
}

}  // namespace

Renderer* Renderer::s_shared = nullptr;

// Lives as long as the process: textures and programs may be deleted at its very end.
Renderer& Renderer::create() {
    static Renderer& renderer = *new Renderer;
    return renderer;
}

// `m_stackEnd` points at the last matrix, not past it: `pushTransform` writes to `m_top[1]`, so it
// must grow the stack when the top has got there.
Renderer::Renderer() : m_stack(64), m_vertices(new std::byte[kMaxQuads * sizeof(Quad)]) {
    s_shared = this;
    m_top = m_stack.data();
    m_stackEnd = m_top + m_stack.size() - 1;
    m_batches.reserve(64);
}

// Resizing may move the matrices, so both pointers are found again from the depth. A reference got
// from `modelView()` does not outlive this.
void Renderer::growStack() {
    size_t depth = size_t(m_top - m_stack.data());
    m_stack.resize(m_stack.size() * 2);
    m_top = m_stack.data() + depth;
    m_stackEnd = m_stack.data() + m_stack.size() - 1;
}

// --- frame ---

void Renderer::setView(const Rect& viewport, Size points) {
    // What is collected still belongs to the old viewport and projection.
    flush();
    m_target.viewport = viewport;
    m_target.points = points;
    applyTarget();
}

void Renderer::beginFrame() {
    // Quads left over are sent before the counters are reset, or they would count for the new
    // frame.
    flush();
    m_drawCalls = 0;
    m_drawnQuads = 0;
    if (!isRasterising()) return;
    // `glClear` obeys the scissor and the stencil mask. The scissor is lifted for the moment, and
    // the mask is opened because `applyClipping` leaves it at 0, which would keep the old marks.
    bool scissor = m_target.scissorOn;
    if (scissor) glDisable(GL_SCISSOR_TEST);
    glClearColor(0, 0, 0, 1);
    glClearStencil(0);
    glStencilMask(~0u);
    glClear(GL_COLOR_BUFFER_BIT | GL_DEPTH_BUFFER_BIT | GL_STENCIL_BUFFER_BIT);
    if (scissor) glEnable(GL_SCISSOR_TEST);
}

// The rightmost factor acts first: `center` moves to the origin, the view is turned there, and
// then it moves back. No flush is needed, since collected quads have their matrix applied already.
void Renderer::lookFrom(Vector3 eye, Point center) {
    *m_top = *m_top * AffineTransform{1, 0, 0, 1, center.x, center.y} * Matrix::lookFrom(eye) *
             AffineTransform{1, 0, 0, 1, -center.x, -center.y};
}

// --- quads ---

void Renderer::draw(const Quad* quads, size_t count, const Texture* texture, BlendFunction blend,
                    ShaderProgram* program) {
    // While a clipping shape is drawn, its program replaces the caller's, so that any node can
    // serve as a shape.
    if (m_shapeProgram) program = m_shapeProgram;
    if (!isUsable(program)) return;
    // With an empty buffer, 20000 quads go as 16384 and 3616: the second `openBatch` finds the
    // buffer full, sends it and starts a new batch.
    while (count > 0) {
        const size_t taken = std::min(count, openBatch(texture, blend, program));
        collect(quads, taken, *m_top);
        quads += taken;
        count -= taken;
    }
}

void Renderer::draw(std::span<const PlacedQuad> quads, const Texture* texture, BlendFunction blend,
                    ShaderProgram* program) {
    if (m_shapeProgram) program = m_shapeProgram;
    if (quads.empty() || !isUsable(program)) return;
    const Matrix outer = *m_top;
    // `openBatch` is asked only when the known room is used up, not for each quad. It returns at
    // least 1, so `room` cannot fall below zero.
    for (size_t room = 0; const PlacedQuad& placed : quads) {
        if (room == 0) room = openBatch(texture, blend, program);
        collect(placed.quad, 1, outer.placed(placed.transform, placed.z));
        --room;
    }
}

void Renderer::drawMasked(const Quad& quad, const Texture* texture, BlendFunction blend,
                          ShaderProgram* program, const Mask& mask) {
    if (!isUsable(program)) return;
    // This must come before the mask is stored, because `sendBatches` empties `m_masks` and the
    // index would point at nothing.
    if (m_quadCount == kMaxQuads) sendBatches();
    // Only the latest mask is compared: masks A, A, B take two entries, but A, B, A take three.
    // `haveOneLook` later finds the equal ones.
    if (m_masks.empty() || m_masks.back() != mask) m_masks.push_back(mask);
    // Each masked quad gets a batch of its own, so that `gatherMaskedBatches` can move it by
    // itself. `collect` fills in the end.
    m_batches.emplace_back() = {texture, program, blend, int(m_masks.size()) - 1, unsigned(m_quadCount), 0};
    collect(&quad, 1, *m_top);
}

/// Makes the last batch one of this look, and tells how many quads it has room for.
inline size_t Renderer::openBatch(const Texture* texture, BlendFunction blend, ShaderProgram* program) {
    if (m_quadCount == kMaxQuads) sendBatches();
    const Batch* last = m_batches.empty() ? nullptr : &m_batches.back();
    // A masked batch is never continued here, even with the same look, for its place in the order
    // may still change.
    if (!last || last->texture != texture || last->program != program || last->blend != blend ||
        last->mask != kNoMask)
        m_batches.push_back({texture, program, blend, kNoMask, unsigned(m_quadCount), 0});
    return kMaxQuads - m_quadCount;
}

/// Adds quads, for which there is room, to the last batch.
inline void Renderer::collect(const Quad* quads, size_t count, const Matrix matrix) {
    // `count` must be at least 1. The quads are read as one run of vertices, four to a quad, up to
    // the end of the last one.
    std::byte* out = m_vertices.get() + m_quadCount * sizeof(Quad);
    const Vertex* end = quads[count - 1].vertices() + 4;
    for (const Vertex* vertex = quads->vertices(); vertex != end; ++vertex, out += sizeof(Vertex)) {
        // All four floats are stored; the rest of the vertex then takes the place of the fourth.
        Matrix::Column place = matrix.apply(vertex->position.x, vertex->position.y, vertex->position.z);
        std::memcpy(out, &place, sizeof place);
        std::memcpy(out + sizeof(Vector3), &vertex->color, sizeof(Vertex) - sizeof(Vector3));
    }
    m_quadCount += count;
    // A batch owns the quads from `first` up to but not including `end`; a new batch has a valid
    // end only from here on.
    m_batches.back().end = unsigned(m_quadCount);
}

// The indices never change, since quad i always has vertices 4i to 4i + 3. Thus quads are drawn in
// the order in which they are stored, and reordering batches for joining means moving vertices.
void Renderer::makeBuffers() {
    std::vector<uint16_t> indices(kMaxQuads * 6);
    for (size_t i = 0; i < kMaxQuads; ++i) {
        const size_t corners[] = {0, 1, 2, 3, 2, 1};
        // Two triangles share the edge between corners 1 and 2; quad 1 gets 4, 5, 6 and 7, 6, 5.
        for (size_t k = 0; k < 6; ++k) indices[i * 6 + k] = uint16_t(i * 4 + corners[k]);
    }
    glGenBuffers(1, &m_vertexBuffer);
    glGenBuffers(1, &m_indexBuffer);
    glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, m_indexBuffer);
    glBufferData(GL_ELEMENT_ARRAY_BUFFER, GLsizeiptr(indices.size() * sizeof indices[0]), indices.data(),
                 GL_STATIC_DRAW);

    // One white texel stands in for the texture of batches without one, so that they can use
    // programs that sample a texture.
    const uint8_t white[] = {255, 255, 255, 255};
    glGenTextures(1, &m_white);
    applyTexture(m_white, 0);
    glTexImage2D(GL_TEXTURE_2D, 0, GL_RGBA, 1, 1, 0, GL_RGBA, GL_UNSIGNED_BYTE, white);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_NEAREST);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, GL_NEAREST);
}

/// The least and the greatest coordinates of some vertices; the fourth lanes mean nothing.
struct Renderer::Box {
    Matrix::Column low, high;

    // Comparison and choice work lane by lane, so each coordinate is picked separately.
    Box united(const Box& other) const {
        return {low < other.low ? low : other.low, high > other.high ? high : other.high};
    }
    bool overlaps(const Box& other) const {
        // Boxes are apart when a gap lies between them in x or y. Touching counts as overlapping:
        // 0 to 10 and 10 to 20 are not apart. Depth is left out, because `boxOf` gives exact boxes
        // only for the plane z = 0.
        const auto apart = (high < other.low) | (other.high < low);
        return !(apart[0] | apart[1]);
    }
};

// Finds the area a batch covers, from its vertices as collected. Where that cannot be told from
// them, the box is endless and overlaps everything, which keeps the drawing order.
inline Renderer::Box Renderer::boxOf(const Batch& batch) const {
    constexpr float far = std::numeric_limits<float>::infinity();
    constexpr Matrix::Column kHighest{far, far, far, far};
    auto corner = [&](size_t quad, size_t index) {
        Matrix::Column place;
        std::memcpy(&place, m_vertices.get() + quad * sizeof(Quad) + index * sizeof(Vertex), sizeof place);
        return Box{place, place};
    };
    // Starts inside out, with low at plus and high at minus infinity, so that the first corner
    // replaces both.
    Box box{kHighest, -kHighest};
    for (size_t i = batch.first; i < batch.end; ++i)
        box = box.united(corner(i, 0).united(corner(i, 1)).united(corner(i, 2).united(corner(i, 3))));
    // Perspective shifts what does not lie in the plane.
    const bool isInPlace = box.low[2] == 0 && box.high[2] == 0 && !batch.program->mayMoveVertices();
    return isInPlace ? box : Box{-kHighest, kHighest};
}

/// Lets masked batches wait for each other as long as the picture stays the same. A single quad right before
/// one, such as the back of a bar, waits with it, since those too mostly have one texture.
void Renderer::gatherMaskedBatches() {
    // Both arrays have the same size because each back comes with a masked batch, so there are
    // never more backs than masked batches.
    constexpr size_t kMostWaiting = 16;
    Batch masked[kMostWaiting], backs[kMostWaiting];
    Box boxes[kMostWaiting];
    size_t maskedCount = 0, backCount = 0;
    auto out = m_batches.begin();
    // Backs go out before all waiting masked batches. With B for a back and M for a masked batch,
    // B1 M1 B2 M2 becomes B1 B2 M1 M2, which can shrink to two draw calls. This is right only
    // because no back overlaps a masked batch that waited before it.
    auto letGo = [&] {
        out = std::copy_n(backs, std::exchange(backCount, 0), out);
        out = std::copy_n(masked, std::exchange(maskedCount, 0), out);
    };
    auto coversWaiting = [&](const Box& box) {
        return std::any_of(boxes, boxes + maskedCount,
                           [&](const Box& waiting) { return box.overlaps(waiting); });
    };
    // The list is rewritten in place. `out` cannot overtake `next`, since whatever is written was
    // read before and the waiting batches are held as copies.
    for (auto next = m_batches.begin(); next != m_batches.end(); ++next) {
        const bool isBack = next->mask == kNoMask && next->end - next->first == 1 &&
                            next + 1 != m_batches.end() && next[1].mask != kNoMask;
        if (next->mask == kNoMask && !isBack) {
            // A plain batch that covers nothing waiting overtakes it; otherwise the waiting ones
            // must go out first to stay underneath.
            if (maskedCount > 0 && coversWaiting(boxOf(*next))) letGo();
            *out++ = *next;
            continue;
        }
        Box box = boxOf(*next);
        // A masked batch may overlap waiting ones, as it is drawn after them anyway. A back may
        // not, for it would move ahead of them.
        if (maskedCount == kMostWaiting || (isBack && coversWaiting(box))) letGo();
        // Takes the back and the masked batch after it in one step. The box spans both, so a later
        // plain batch is tested against the back too.
        if (isBack) {
            backs[backCount++] = *next++;
            box = box.united(boxOf(*next));
        }
        boxes[maskedCount] = box;
        masked[maskedCount++] = *next;
    }
    letGo();
}

bool Renderer::haveOneLook(const Batch& a, const Batch& b) const {
    if (a.texture != b.texture || a.program != b.program || a.blend != b.blend) return false;
    // Unmasked batches have the index -1, which must not be looked up in `m_masks`.
    const bool areMasked = a.mask != kNoMask && b.mask != kNoMask;
    return a.mask == b.mask || (areMasked && m_masks[size_t(a.mask)] == m_masks[size_t(b.mask)]);
}

/// Lays the vertices out as the batches now follow each other, so that neighbours of one look become one.
void Renderer::joinBatches() {
    // The second buffer is made only once masks are used.
    if (!m_joined) m_joined.reset(new std::byte[kMaxQuads * sizeof(Quad)]);
    auto out = m_batches.begin();
    unsigned quads = 0;
    // Each batch is copied because `out` may write over its slot. If four single quads now follow
    // as 0, 2, 1, 3 and each pair has one look, they are stored in that order and become the
    // batches 0 to 2 and 2 to 4.
    for (Batch batch : m_batches) {
        const unsigned count = batch.end - batch.first;
        std::memcpy(m_joined.get() + quads * sizeof(Quad), m_vertices.get() + batch.first * sizeof(Quad),
                    count * sizeof(Quad));
        batch.first = quads;
        if (out == m_batches.begin() || !haveOneLook(out[-1], batch)) *out++ = batch;
        out[-1].end = quads += count;
    }
    m_batches.erase(out, m_batches.end());
    // The new order becomes the current one, and the old buffer serves as space for the next time.
    // `m_quadCount` stays, as no quad is dropped.
    std::swap(m_vertices, m_joined);
}

void Renderer::sendBatches() {
    // Made at the first sending, since this needs a context; `restoreContext` sets the name to 0
    // to have them made again.
    if (!m_vertexBuffer) makeBuffers();
    if (!m_masks.empty()) {
        gatherMaskedBatches();
        joinBatches();
    }
    glBindBuffer(GL_ARRAY_BUFFER, m_vertexBuffer);
    glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, m_indexBuffer);
    // New storage each time: the old one may still be read.
    glBufferData(GL_ARRAY_BUFFER, GLsizeiptr(m_quadCount * sizeof(Quad)), m_vertices.get(), GL_STREAM_DRAW);
    // Here and below only the `apply...` methods may be used. The public ones flush, and with
    // `m_batches` not yet empty that would lead back into this method without end.
    applyAttributes(kAllAttributes);
    auto offset = [](size_t bytes) { return reinterpret_cast<const void*>(bytes); };
    glVertexAttribPointer(ShaderProgram::kPosition, 3, GL_FLOAT, GL_FALSE, sizeof(Vertex), offset(0));
    glVertexAttribPointer(ShaderProgram::kColor, 4, GL_UNSIGNED_BYTE, GL_TRUE, sizeof(Vertex),
                          offset(offsetof(Vertex, color)));
    glVertexAttribPointer(ShaderProgram::kTexCoord, 2, GL_FLOAT, GL_FALSE, sizeof(Vertex),
                          offset(offsetof(Vertex, u)));

    const ShaderProgram* program = nullptr;
    const Batch* masked = nullptr;
    for (const Batch& batch : m_batches) {
        // The vertices have their model-view matrix in them already, so only the projection is
        // left for the program.
        if (std::exchange(program, batch.program) != batch.program) applyProgram(*batch.program, {});
        if (batch.mask != kNoMask) {
            // A program keeps its uniforms while others are in use.
            const bool isKnown = masked && masked->program == batch.program;
            applyMask(m_masks[size_t(batch.mask)], isKnown ? &m_masks[size_t(masked->mask)] : nullptr);
            masked = &batch;
        }
        applyBlend(batch.blend);
        applyTexture(batch.texture ? batch.texture->getName() : m_white, 0);
        if (isRasterising())
            glDrawElements(GL_TRIANGLES, GLsizei((batch.end - batch.first) * 6), GL_UNSIGNED_SHORT,
                           offset(batch.first * 6 * sizeof(uint16_t)));
    }
    m_drawCalls += unsigned(m_batches.size());
    m_drawnQuads += m_quadCount;
    // `drawStrip` passes plain memory addresses, which OpenGL would take for offsets if a buffer
    // were still bound.
    glBindBuffer(GL_ARRAY_BUFFER, 0);
    glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, 0);
    m_batches.clear();
    m_masks.clear();
    m_quadCount = 0;
}

// Vertices are read straight from the caller's memory and are not moved here: their matrix is the
// one the program got in `useProgram`. Collected quads go out first, through `enableAttributes`.
void Renderer::drawStrip(const Vertex* vertices, int count) {
    enableAttributes(kAllAttributes);
    glVertexAttribPointer(ShaderProgram::kPosition, 3, GL_FLOAT, GL_FALSE, sizeof(Vertex),
                          &vertices->position);
    glVertexAttribPointer(ShaderProgram::kColor, 4, GL_UNSIGNED_BYTE, GL_TRUE, sizeof(Vertex),
                          &vertices->color);
    glVertexAttribPointer(ShaderProgram::kTexCoord, 2, GL_FLOAT, GL_FALSE, sizeof(Vertex), &vertices->u);
    if (isRasterising()) glDrawArrays(GL_TRIANGLE_STRIP, 0, count);
    ++m_drawCalls;
}

// --- state ---

bool Renderer::useProgram(ShaderProgram* program) {
    flush();
    if (!isUsable(program)) return false;
    // The matrix is taken as it is now. After a change of the stack, or after quads have been
    // sent, the program must be set again before `drawStrip`.
    applyProgram(*program, *m_top);
    return true;
}

void Renderer::applyProgram(ShaderProgram& program, const Matrix& modelView) {
    if (m_program != program.getName()) {
        m_program = program.getName();
        glUseProgram(m_program);
    }
    // Set even if the program stays, because the projection or the model-view matrix may differ.
    // It follows `glUseProgram`, as uniforms go to the program in use.
    program.setMatrix(m_projection * modelView);
}

void Renderer::setBlend(BlendFunction blend) {
    flush();
    applyBlend(blend);
}

// Source one and destination zero just replace the pixel, so blending is switched off for it. The
// function given to OpenGL then grows stale, but leaving the opaque state always sets it again.
void Renderer::applyBlend(BlendFunction blend) {
    if (blend == m_blend) return;
    bool wasOpaque = m_blend == BlendFunction{GL_ONE, GL_ZERO},
         isOpaque = blend == BlendFunction{GL_ONE, GL_ZERO};
    if (isOpaque)
        glDisable(GL_BLEND);
    else if (wasOpaque)
        glEnable(GL_BLEND);
    if (!isOpaque) glBlendFunc(blend.source, blend.destination);
    m_blend = blend;
}

void Renderer::bindTexture(const Texture* texture, int unit) {
    bindTexture(texture ? texture->getName() : 0, unit);
}

void Renderer::bindTexture(unsigned name, int unit) {
    flush();
    applyTexture(name, unit);
}

void Renderer::resetTexture(int unit) {
    flush();
    // No texture is expected to have this name, so the comparison in `applyTexture` fails and the
    // unit is really unbound.
    m_textures[unit] = ~0u;
    applyTexture(0, unit);
}

void Renderer::applyTexture(unsigned name, int unit) {
    // The unit becomes the active one in any case: texture parameters are set on what is bound there.
    if (m_unit != unit) {
        glActiveTexture(GL_TEXTURE0 + unsigned(unit));
        m_unit = unit;
    }
    if (m_textures[unit] == name) return;
    glBindTexture(GL_TEXTURE_2D, name);
    m_textures[unit] = name;
}

void Renderer::applyMask(const Mask& mask, const Mask* former) {
    unsigned name = mask.texture ? mask.texture->getName() : 0;
    // Compared here first, because `applyTexture` would make the mask's unit active even if
    // nothing changed.
    if (m_textures[kMaskUnit] != name) applyTexture(name, kMaskUnit);
    if (!former) glUniform1i(mask.samplerLocation, kMaskUnit);
    if (!former || former->offset != mask.offset)
        glUniform2f(mask.offsetLocation, mask.offset.x, mask.offset.y);
}

void Renderer::enableAttributes(int attributes) {
    flush();
    applyAttributes(attributes);
}

// Bit n stands for the attribute at location n. Going from 7 to 3 leaves 4 as changed, so only
// location 2 is switched off.
void Renderer::applyAttributes(int attributes) {
    for (int changed = attributes ^ m_attributes, index = 0; changed >> index; ++index) {
        if (!(changed >> index & 1)) continue;
        if (attributes >> index & 1)
            glEnableVertexAttribArray(GLuint(index));
        else
            glDisableVertexAttribArray(GLuint(index));
    }
    m_attributes = attributes;
}

void Renderer::setDepthTest(bool on) {
    if (on == m_depthTest) return;
    flush();
    m_depthTest = on;
    if (!on) return glDisable(GL_DEPTH_TEST);
    glEnable(GL_DEPTH_TEST);
    // Equal depths pass, so that of things in one plane the later still covers the earlier.
    glDepthFunc(GL_LEQUAL);
}

void Renderer::setProjection(Projection projection) {
    if (projection == m_target.projection) return;
    flush();
    m_target.projection = projection;
    applyProjection();
}

void Renderer::applyProjection() {
    m_projection = projectionMatrix(m_target.projection, m_target.points);
    // Textures begin with their upper row, OpenGL draws upwards.
    if (m_target.framebuffer)
        for (Matrix::Column& column : m_projection.columns) column[1] = -column[1];
}

void Renderer::setScissorEnabled(bool on) {
    if (on == m_target.scissorOn) return;
    flush();
    m_target.scissorOn = on;
    applyScissor();
}

void Renderer::setScissor(const Rect& points) {
    if (points == m_target.scissor) return;
    flush();
    m_target.scissor = points;
    applyScissor();
}

void Renderer::applyScissor() {
    if (!m_target.scissorOn) return glDisable(GL_SCISSOR_TEST);
    const Rect &view = m_target.viewport, &area = m_target.scissor;
    // Pixels for one point: a viewport 1280 wide that shows 640 points gives 2.
    float scaleX = view.size.width / std::max(m_target.points.width, 1.0f);
    float scaleY = view.size.height / std::max(m_target.points.height, 1.0f);
    // Edges are rounded one by one, so that neighbours neither overlap nor leave a gap.
    auto edge = [](float pixels) { return GLint(std::lround(std::clamp(pixels, -1e6f, 1e6f))); };
    GLint left = edge(view.minX() + area.minX() * scaleX), right = edge(view.minX() + area.maxX() * scaleX);
    GLint bottom = edge(view.minY() + area.minY() * scaleY), top = edge(view.minY() + area.maxY() * scaleY);
    // Rows of a texture count from the top, so the edges are mirrored: in a height of 100, 10 to
    // 30 becomes 90 and 70, and after the swap 70 to 90.
    if (m_target.framebuffer) {
        GLint height = GLint(view.size.height);
        bottom = height - bottom;
        top = height - top;
        std::swap(bottom, top);
    }
    glEnable(GL_SCISSOR_TEST);
    // An empty or reversed area becomes size 0 and shows nothing; OpenGL rejects negative sizes
    // and would keep the former rectangle.
    glScissor(left, bottom, std::max(right - left, 0), std::max(top - bottom, 0));
}

// Each level of clipping has a bit of the stencil buffer of its own.

bool Renderer::beginClipShape(bool inverted, float alphaThreshold) {
    flush();
    if (!check(m_target.clipDepth < kMaxClipDepth, "clipping shapes are nested too deeply")) return false;
    // The depth is also the number of the next free bit: with two levels open, the new one gets
    // bit 2, whose value is 4.
    const int level = m_target.clipDepth++;
    const GLuint bit = 1u << level;
    glEnable(GL_STENCIL_TEST);
    // Limits both the clear and the marks to this level's bit, so that the outer shapes stay.
    glStencilMask(bit);
    // Normally the bit starts at 0 and the shape sets it; inverted, it starts at 1 and the shape
    // removes it. Either way 1 means visible afterwards.
    glClearStencil(inverted ? GLint(bit) : 0);
    if (isRasterising()) glClear(GL_STENCIL_BUFFER_BIT);
    // No pixel passes the test, but each one leaves its mark.
    glStencilFunc(GL_NEVER, inverted ? 0 : GLint(bit), bit);
    glStencilOp(GL_REPLACE, GL_KEEP, GL_KEEP);
    m_shapeProgram = ShaderCache::sharedShaderCache()->programForKey(ShaderCache::kClipShape);
    m_shapeProgram->setUniform("u_alphaThreshold", alphaThreshold);
    return true;
}

void Renderer::endClipShape() {
    // The shape's quads must go out while the stencil is still set up for marking.
    flush();
    m_shapeProgram = nullptr;
    applyClipping();
}

void Renderer::endClipping() {
    flush();
    --m_target.clipDepth;
    applyClipping();
}

void Renderer::applyClipping() {
    if (m_target.clipDepth == 0) return glDisable(GL_STENCIL_TEST);
    // At depth 3 this is 7: a pixel is drawn only where all three bits are set, that is, inside
    // every open level. The mask of 0 keeps the contents from changing the marks.
    const GLuint bits = (1u << m_target.clipDepth) - 1;
    glEnable(GL_STENCIL_TEST);
    glStencilMask(0);
    glStencilFunc(GL_EQUAL, GLint(bits), bits);
    glStencilOp(GL_KEEP, GL_KEEP, GL_KEEP);
}

void Renderer::applyTarget() {
    const Rect& view = m_target.viewport;
    glBindFramebuffer(GL_FRAMEBUFFER, m_target.framebuffer);
    glViewport(GLint(view.minX()), GLint(view.minY()), GLsizei(view.size.width), GLsizei(view.size.height));
    applyScissor();
    applyClipping();
    applyProjection();
}

void Renderer::pushTarget(unsigned framebuffer, int pixelsWide, int pixelsHigh, Size points) {
    // This comes before the target is stored, since `isRasterising` turns true with the first
    // outer target, and quads meant for the surface would then be drawn into the texture.
    flush();
    m_outerTargets.push_back(m_target);
    m_target = {
        framebuffer, {0, 0, float(pixelsWide), float(pixelsHigh)}, points, m_target.projection, {}, false, 0};
    applyTarget();
    // The push only saves a place on the stack; the new matrix is then reset, so that nothing of
    // the outer transform reaches the texture.
    pushTransform({});
    *m_top = {};
}

void Renderer::popTarget() {
    // Sent while the texture is still the target. Each call needs a `pushTarget` before it, and
    // transforms pushed since then must have been popped.
    flush();
    popTransform();
    m_target = m_outerTargets.back();
    m_outerTargets.pop_back();
    applyTarget();
}

// --- context ---

int Renderer::getMaxTextureSize() {
    // A size of 0 counts as not known yet, so the next call asks again.
    if (!m_maxTextureSize) glGetIntegerv(GL_MAX_TEXTURE_SIZE, &m_maxTextureSize);
    // Texts can be measured before there is a context.
    return m_maxTextureSize ? m_maxTextureSize : 2048;
}

// Otherwise a new texture that was given the same name would seem bound already, and
// `applyTexture` would skip it.
void Renderer::forgetTexture(unsigned name) {
    for (unsigned& bound : m_textures)
        if (bound == name) bound = 0;
}

void Renderer::forgetProgram(unsigned name) {
    if (m_program == name) m_program = 0;
}

void Renderer::restoreContext() {
    // Collected quads are dropped, not sent, as their OpenGL objects went with the old context.
    // The fields below take the values a new context starts with, so that the first real change is
    // not skipped.
    m_batches.clear();
    m_masks.clear();
    m_quadCount = 0;
    m_vertexBuffer = m_indexBuffer = m_white = 0;
    m_program = 0;
    std::fill(std::begin(m_textures), std::end(m_textures), 0);
    m_unit = 0;
    m_blend = {GL_ONE, GL_ZERO};
    m_attributes = 0;
    m_depthTest = false;
    applyTarget();
    ShaderProgram::restoreAll();
    Texture::restoreAll();
}

}  // namespace eng
