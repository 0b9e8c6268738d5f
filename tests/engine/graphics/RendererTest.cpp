/*
 * Sends quads to the shared Renderer and checks both the pixels and the number of draw calls.
 * Quads are collected and go out later, so pixel() flushes before it reads, and a call count means
 * something only in relation to that flush. Plain quads of one look are joined, and masked quads
 * wait until something would cover them or the frame is read. The view has 32 x 64 design points
 * on 64 x 128 pixels, so half a point is one pixel.
 */
#include "graphics/Renderer.h"

#include <GLES2/gl2.h>
#include <gtest/gtest.h>

#include "Surface.h"
#include "graphics/Image.h"
#include "graphics/ShaderCache.h"
#include "graphics/Texture.h"

using namespace eng;

namespace {

class RendererTest : public testing::Test {
protected:
    RendererTest() {
        // The surface is a member and exists before this body runs. Its context is new for each
        // test while the Renderer is not, so what the Renderer made in an earlier context has to
        // be made again.
        renderer.restoreContext();
        renderer.setView({0, 0, 64, 128}, {32, 64});
        renderer.beginFrame();
    }
    // Runs before the members are destroyed, so the programs go while their context still exists.
    ~RendererTest() override { ShaderCache::purgeSharedShaderCache(); }

    /// The colour at a design point.
    Color4 pixel(float x, float y) {
        renderer.flush();
        std::vector<uint8_t> pixels = surface->readPixels();
        // Rows are read from the top, design points count from the bottom. The point (4, 8) is
        // column 8 of row 127 - 16 = 111.
        const uint8_t* p = &pixels[(size_t(127 - y * 2) * 64 + size_t(x * 2)) * 4];
        return {p[0], p[1], p[2], p[3]};
    }
    static Quad quad(const Rect& rect, Color4 color) {
        Quad quad;
        quad.setRect(rect);
        quad.setColor(color);
        return quad;
    }
    void draw(const Quad& quad, const Texture* texture = nullptr) {
        renderer.draw(quad, texture, BlendFunction::premultiplied(), ShaderCache::defaultProgram());
    }

    std::unique_ptr<Surface> surface = Surface::headless(64, 128);
    Renderer& renderer = Renderer::shared();
};

const Color4 kRed{255, 0, 0, 255}, kGreen{0, 255, 0, 255}, kBlack{0, 0, 0, 255};

TEST_F(RendererTest, QuadsCoverTheirDesignPointsExactlyInBothProjections) {
    for (auto projection : {Renderer::Projection::Perspective, Renderer::Projection::Flat}) {
        renderer.setProjection(projection);
        renderer.beginFrame();
        // Moves the quad to 4 to 14 by 8 to 28. The points tested are the last pixels inside and
        // the first outside, so an error of one pixel shows in either projection.
        renderer.pushTransform({1, 0, 0, 1, 4, 8});
        draw(quad({0, 0, 10, 20}, kRed));
        renderer.popTransform();
        for (Point inside : {Point{4, 8}, Point{13.5f, 27.5f}}) EXPECT_EQ(pixel(inside.x, inside.y), kRed);
        for (Point outside : {Point{3.5f, 8}, Point{4, 7.5f}, Point{14, 27}, Point{13, 28}})
            EXPECT_EQ(pixel(outside.x, outside.y), kBlack);
    }
}

TEST_F(RendererTest, NeighboursOfOneLookGoOutInOneDrawCall) {
    Ref<Texture> texture = Ref<Texture>::adopt(new Texture);
    const uint8_t green[] = {0, 255, 0, 255};
    ASSERT_TRUE(texture->initWithPixels(green, 1, 1, PixelFormat::RGBA8888));
    Color4 white;
    // These have 80,000 corners, and 16-bit indices reach 65,536, which makes two calls. The
    // textured ones add a third and the last plain quad a fourth.
    for (int i = 0; i < 20000; ++i) draw(quad({0, 0, 8, 8}, kRed));
    for (int i = 0; i < 100; ++i) draw(quad({16, 0, 8, 8}, white), texture);
    draw(quad({16, 16, 8, 8}, kRed));
    EXPECT_EQ(pixel(2, 2), kRed);
    EXPECT_EQ(pixel(18, 2), kGreen);
    EXPECT_EQ(pixel(18, 18), kRed);
    // The first 20,000 do not fit one set of 16-bit indices.
    EXPECT_EQ(renderer.getDrawCalls(), 4u);

    // Masked ones wait for each other, which makes neighbours of what stands between them.
    renderer.beginFrame();
    // Plain and masked quads alternate, six runs in drawing order. They do not overlap, so the
    // three of each kind can be joined, which leaves two calls.
    for (float x : {0, 8, 16}) {
        renderer.drawMasked(quad({x, 32, 4, 4}, kRed), nullptr, BlendFunction::premultiplied(),
                            ShaderCache::defaultProgram(), {});
        draw(quad({x + 8, 40, 4, 4}, white), texture);
    }
    for (float x : {2, 10, 18}) {
        EXPECT_EQ(pixel(x, 34), kRed);
        EXPECT_EQ(pixel(x + 8, 42), kGreen);
    }
    EXPECT_EQ(renderer.getDrawCalls(), 2u);
}

TEST_F(RendererTest, MaskedQuadsThatGoOutTogetherKeepTheirOwnMasks) {
    auto program = Ref<ShaderProgram>::adopt(new ShaderProgram);
    ASSERT_TRUE(program->initWithSource(ShaderCache::vertexSource(), R"(
        precision mediump float;
        uniform sampler2D u_mask;
        uniform vec2 u_offset;
        varying vec4 v_color;
        void main() { gl_FragColor = v_color * texture2D(u_mask, u_offset).a; })"));
    // Attribute places take effect when a program is linked and uniforms can be looked up only
    // afterwards, so this order matters.
    program->bindDefaultAttributes();
    ASSERT_TRUE(program->link());
    program->updateUniforms();
    auto halfOpaque = Ref<Texture>::adopt(new Texture);
    // A8 keeps the alpha of these two pixels: 255 on the left, met by offset 0, and 0 on the
    // right, met by offset 1.
    const uint8_t pixels[] = {255, 255, 255, 255, 0, 0, 0, 0};
    ASSERT_TRUE(halfOpaque->initWithPixels(pixels, 2, 1, PixelFormat::A8));

    const struct {
        const Texture* mask;
        float offset;
        Color4 seen;
    } cases[] = {{halfOpaque, 0, kRed}, {halfOpaque, 1, kBlack}, {halfOpaque, 1, kBlack}, {nullptr, 1, kRed}};
    float x = 0;
    for (auto [mask, offset, seen] : cases) {
        renderer.drawMasked(
            quad({x, 0, 4, 4}, kRed), nullptr, BlendFunction::premultiplied(), program,
            {mask, {offset, 0}, program->uniformLocation("u_mask"), program->uniformLocation("u_offset")});
        draw(quad({x, 8, 4, 4}, kGreen));
        x += 4;
    }
    // Nothing has gone out yet, so the masked quads really are waiting together when the first
    // pixel is read.
    EXPECT_EQ(renderer.getDrawCalls(), 0u);
    for (size_t i = 0; i < std::size(cases); ++i) {
        EXPECT_EQ(pixel(float(i) * 4 + 2, 2), cases[i].seen) << i;
        EXPECT_EQ(pixel(float(i) * 4 + 2, 10), kGreen) << i;
    }
}

TEST_F(RendererTest, MaskedQuadsWaitForEachOtherOnlyWhileNothingCoversThem) {
    renderer.setProjection(Renderer::Projection::Perspective);
    const Color4 blue{0, 0, 255, 255};
    // A bar is a blue back of 8 x 8 with a masked red square of 4 x 4 in its middle. The red has
    // to come after its own back and before whatever covers it later.
    auto drawBar = [&](float x, float y) {
        renderer.draw(quad({x, y, 8, 8}, blue), nullptr, BlendFunction::alpha(),
                      ShaderCache::defaultProgram());
        renderer.drawMasked(quad({x + 2, y + 2, 4, 4}, kRed), nullptr, BlendFunction::premultiplied(),
                            ShaderCache::defaultProgram(), {});
    };
    // More than can wait, each with a neighbour that covers nothing.
    for (int i = 0; i < 20; ++i) {
        // Three bars to a row, 10 points apart, and rows 9 points apart, so no bar touches
        // another. The last two stand at (0, 54) and (10, 54).
        drawBar(float(i % 3 * 10), float(i / 3 * 9));
        draw(quad({31, 0, 1, 1}, kGreen));
    }
    // The back of one bar and a plain quad cover earlier bars.
    drawBar(14, 54);
    // Covers the left half of the red square at 2 to 6 in the bar at (0, 54): green is seen at x =
    // 3, red still at x = 5.
    draw(quad({2, 56, 2, 4}, kGreen));
    // This one covers the last bar only as seen in perspective.
    drawBar(24, 56);
    renderer.pushTransform({}, 20);
    // Flat, this quad ends at x = 25 and y = 51, clear of the red that starts at 26 and 58. Raised
    // by 20 it appears larger and further from the middle (16, 32), and so covers (28, 60).
    draw(quad({22, 48, 3, 3}, kGreen));
    renderer.popTransform();

    // Leaves out the last two bars, which are partly covered and tested on their own below.
    for (int i = 0; i < 18; ++i) {
        EXPECT_EQ(pixel(float(i % 3 * 10 + 1), float(i / 3 * 9 + 1)), blue) << i;
        EXPECT_EQ(pixel(float(i % 3 * 10 + 3), float(i / 3 * 9 + 3)), kRed) << i;
    }
    // The bar at (14, 54) has its back from x = 14 and its red from 16. So 13 still shows the red
    // of the bar beneath, and 15 the new back.
    EXPECT_EQ(pixel(13, 57), kRed);
    EXPECT_EQ(pixel(15, 57), blue);
    EXPECT_EQ(pixel(3, 57), kGreen);
    EXPECT_EQ(pixel(5, 57), kRed);
    EXPECT_EQ(pixel(28, 60), kGreen);
}

TEST_F(RendererTest, AProgramsUniformLeavesTheOthersAsTheyAre) {
    // An alpha of 100 / 255 is about 0.39, below the threshold of 0.5. Were the second quad drawn
    // with the other program, it would vanish.
    const Color4 halfRed{100, 0, 0, 100};
    draw(quad({0, 0, 8, 8}, halfRed));
    renderer.flush();
    ShaderCache::sharedShaderCache()
        ->programForKey(ShaderCache::kPositionTextureColorAlphaTest)
        ->setUniform("u_alphaThreshold", 0.5f);
    draw(quad({16, 0, 8, 8}, halfRed));
    EXPECT_EQ(pixel(18, 2), pixel(2, 2));
}

TEST_F(RendererTest, OwnDrawingReadsSeveralTexturesAndLeavesTheirParametersApart) {
    const uint8_t green[] = {0, 255, 0, 255}, half[] = {0, 0, 0, 128};
    Ref<Texture> picture = Ref<Texture>::adopt(new Texture), mask = Ref<Texture>::adopt(new Texture);
    picture->initWithPixels(green, 1, 1, PixelFormat::RGBA8888);
    mask->initWithPixels(half, 1, 1, PixelFormat::A8);
    Ref<ShaderProgram> program = Ref<ShaderProgram>::adopt(new ShaderProgram);
    ASSERT_TRUE(program->initWithSource(ShaderCache::vertexSource(), R"(
        precision mediump float;
        uniform sampler2D u_texture, u_mask;
        varying vec2 v_texCoord;
        void main() { gl_FragColor = texture2D(u_texture, v_texCoord) * texture2D(u_mask, v_texCoord).a; }
    )"));
    program->bindDefaultAttributes();
    ASSERT_TRUE(program->link());
    program->updateUniforms();

    // This quad is still waiting when the own drawing starts. It has to go out first, or it would
    // cover the strip.
    draw(quad({0, 0, 32, 64}, kRed));
    ASSERT_TRUE(renderer.useProgram(program));
    // glUniform1i works on the program in use, so it has to follow useProgram. It points the mask
    // at unit 1, where the mask is bound below.
    glUniform1i(program->uniformLocation("u_mask"), 1);
    renderer.setBlend(BlendFunction::premultiplied());
    renderer.bindTexture(picture, 0);
    renderer.bindTexture(mask, 1);
    Quad area = quad({0, 0, 8, 8}, {});
    renderer.drawStrip(area.vertices(), 4);
    // The mask was bound last. The filter has to change on the picture all the same, and the
    // mask's must stay linear.
    picture->setAliased();
    GLint filter = 0;
    renderer.bindTexture(mask, 1);
    glGetTexParameteriv(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, &filter);
    EXPECT_EQ(filter, GL_LINEAR);
    // Full green times the mask's alpha of 128 / 255 gives 128.
    EXPECT_NEAR(pixel(4, 4).g, 128, 1);
    EXPECT_EQ(pixel(20, 20), kRed);
    EXPECT_FALSE(renderer.useProgram(nullptr));
}

TEST_F(RendererTest, ScissorCountsInDesignPoints) {
    renderer.setScissorEnabled(true);
    renderer.setScissor({4, 4, 8, 8});
    draw(quad({0, 0, 32, 64}, kRed));
    // The red quad was drawn with the scissor on and must go out under it, even though the scissor
    // is off by the time the pixels are read.
    renderer.setScissorEnabled(false);
    draw(quad({20, 20, 4, 4}, kGreen));
    EXPECT_EQ(pixel(4, 4), kRed);
    // The scissor covers 4 to 12. The last pixel inside begins at 11.5, and 12 is the first one
    // outside.
    EXPECT_EQ(pixel(11.5f, 11.5f), kRed);
    EXPECT_EQ(pixel(3.5f, 4), kBlack);
    EXPECT_EQ(pixel(12, 4), kBlack);
    EXPECT_EQ(pixel(21, 21), kGreen);
}

}  // namespace
