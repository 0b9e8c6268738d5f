/*
 * Checks points on curves, hits on a scaled sprite and the way from a node to a matrix and back,
 * against values worked out by hand. Comparisons allow for the rounding of floats.
 */
#include "utils/SPGeometryHelp.h"

#include <gtest/gtest.h>

#include "common/Stage.h"
#include "graphics/Sprite.h"
#include "utils/SPTransformHelp.h"

using eng::Point;

namespace {

void expectNear(Point a, Point b) {
    EXPECT_NEAR(a.x, b.x, 1e-4);
    EXPECT_NEAR(a.y, b.y, 1e-4);
}

}  // namespace

TEST(GeometryHelp, WalksCurves) {
    Point a{0, 0}, b{10, 20}, c{20, 0}, d{30, 8};
    expectNear(sp::bezierTo(0, a, b, c), a);
    // Halfway, a quadratic curve weighs its points 1/4, 1/2, 1/4: x is 5 + 5 and y is 10. The
    // cubic one below weighs them 1/8, 3/8, 3/8, 1/8: x is 120/8 and y is 68/8.
    expectNear(sp::bezierTo(0.5f, a, b, c), {10, 10});
    expectNear(sp::bezierTo(1, a, b, c), c);
    expectNear(sp::bezierTo(0.5f, a, b, c, d), {15, 8.5f});
    expectNear(sp::bezierTo(1, a, b, c, d), d);
    // Half of the way from 0 to pi is a quarter turn, straight above the centre: 2 + 3 = 5.
    expectNear(sp::circleTo(0.5f, {1, 2}, 3, 0, 3.1415927f), {1, 5});
}

TEST(GeometryHelp, FindsPointsInSprites) {
    Stage stage(100, 100);
    auto sprite = eng::Sprite::create();
    sprite->setContentSize({10, 10});
    sprite->setPosition(50, 50);
    sprite->setScale(2);
    Point local;
    // Scaled by 2 around its middle, the sprite covers 40 to 60. The local point is in unscaled
    // units: (58 - 40) / 2 = 9 and (50 - 40) / 2 = 5.
    EXPECT_TRUE(sp::isSpriteContainPoint(sprite, {58, 50}, local));
    expectNear(local, {9, 5});
    EXPECT_FALSE(sp::isSpriteContainPoint(sprite, {61, 50}));
}

TEST(TransformHelp, TurnsMatricesBackIntoKeys) {
    // The two skews differ so that mixing them up would show, and 3 lies just short of pi, where
    // an angle could come back with the wrong sign.
    for (float skew : {0.f, 1.f, -3.f, 3.f}) {
        sp::Node node, back;
        node.x = 5;
        node.y = -6;
        node.scaleX = 2;
        node.scaleY = 0.5f;
        node.skewX = skew;
        node.skewY = skew / 2;
        sp::TransformHelp::matrixToNode(sp::TransformHelp::nodeToMatrix(&node), &back);
        EXPECT_NEAR(back.skewX, node.skewX, 1e-5);
        EXPECT_NEAR(back.skewY, node.skewY, 1e-5);
        EXPECT_NEAR(back.scaleX, 2, 1e-5);
        EXPECT_NEAR(back.scaleY, 0.5, 1e-5);
        expectNear({back.x, back.y}, {5, -6});
    }
}
