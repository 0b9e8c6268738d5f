/*
 * Fills a stage with animated skeletons generated as XML and measures two things: the time to step
 * and draw them against drawing bare sprites in the same places, and the allocations made while
 * they play. A Crowd sets up the surface, the view, the sprite frame and the skeleton data before
 * it creates its armatures, and goes through one frame at once, so the work of a first frame is
 * done before measuring. The bare sprites take their places from a second Crowd that was played
 * forward.
 */
#include "SPArmature.h"

#include <GLES2/gl2.h>

#include <memory>

#include "Comparison.h"
#include "Surface.h"
#include "graphics/Renderer.h"
#include "utils/SPArmatureDataManager.h"

using namespace eng;

namespace {

constexpr int kArmatures = 100, kBones = 20, kFrames = 40;

/// A skeleton whose bones, four deep, all move and turn in every frame.
std::string movingSkeleton() {
    std::string bones, movements;
    for (int i = 0; i < kBones; ++i) {
        std::string name = "b" + std::to_string(i);
        // Bones form chains of four: b4 has no parent, b5 hangs on b4, b6 on b5 and b7 on b6, then
        // b8 begins the next chain.
        bones += "<b name='" + name + "'" + (i % 4 ? " parent='b" + std::to_string(i - 1) + "'" : "") +
                 "><d name='dot'/></b>";
        movements += "<b name='" + name + "'>";
        // With a key every 5 frames, 8 keys of dr 5 fill the 40 frames of the movement. The turn
        // then runs from 0 to 280; the wrap at 360 would first matter at key 9.
        for (int key = 0; key < kFrames / 5; ++key) {
            std::string turn = std::to_string(key * 40 % 360), place = std::to_string(i * 5 + key);
            movements += "<f dr='5' x='" + place + "' y='" + place + "' kX='" + turn + "' kY='" + turn +
                         "' z='" + std::to_string(i) + "'/>";
        }
        movements += "</b>";
    }
    return "<s frameRate='24' version='2.0'><armatures><armature name='a'>" + bones +
           "</armature></armatures><animations><animation name='a'><mov name='m' dr='" +
           std::to_string(kFrames) + "'>" + movements + "</mov></animation></animations></s>";
}

Texture* dot() {
    return eng::create<Texture>([](Texture* texture) {
        return texture->initWithPixels(std::vector<uint8_t>(4 * 4 * 4, 255), 4, 4, PixelFormat::RGBA8888);
    });
}

void drawFrame(Node* stage) {
    Renderer::shared().beginFrame();
    stage->visit();
    Renderer::shared().flush();
    // Waits until the drawing commands are carried out, so that their time counts for the frame
    // that gave them.
    glFinish();
}

struct Crowd {
    std::vector<Ref<sp::Armature>> armatures;
    Ref<Node> stage = Node::create();

    Crowd() {
        // Static, so that all crowds share the surface made with the first one.
        static const std::unique_ptr<Surface> surface = Surface::headless(640, 1136);
        Renderer::shared().setView({0, 0, 640, 1136}, {640, 1136});
        SpriteFrameCache::shared().add(SpriteFrame::create(dot(), {0, 0, 4, 4}), "dot.png");
        std::string skeleton = movingSkeleton();
        sp::ArmatureDataManager::sharedArmatureDataManager()->addArmatureFileInfo("crowd", skeleton.data(),
                                                                                  skeleton.size());
        for (int i = 0; i < kArmatures; ++i) {
            auto armature = sp::Armature::create("crowd", "a");
            // Ten stand in a row, by whole division: armature 37 is in column 7 of row 3, at (448,
            // 300).
            armature->setPosition(float(i % 10 * 64), float(i / 10 * 100));
            armature->getAnimation()->playByIndex(0);
            armatures.push_back(armature);
            stage->addChild(armature);
        }
        frame();
    }
    void frame() {
        for (auto& armature : armatures) armature->update(1 / 60.f);
        drawFrame(stage);
    }
};

/// The sprites of a crowd alone, where they stand in the middle of the movement.
Ref<Node> plainSprites() {
    Crowd crowd;
    // With the frame in the constructor these are 41 steps of 1/60 second, at 24 frames a second
    // about 16 of the 40 in the movement.
    for (int i = 0; i < kFrames; ++i) crowd.frame();
    Ref<Node> stage = Node::create();
    for (auto& armature : crowd.armatures) {
        auto group = Node::create();
        group->setPosition(armature->getPosition());
        stage->addChild(group);
        for (sp::Bone* bone : armature->getBoneList()->each<sp::Bone>()) {
            auto sprite = Sprite::createWithSpriteFrameName("dot.png");
            // The group stands where the armature stood and the sprite takes the bone's transform,
            // so the picture needs no bones any more.
            sprite->setAdditionalTransform(bone->getTransform());
            group->addChild(sprite);
        }
    }
    return stage;
}

const Comparison time("100 armatures of 20 bones, stepped and drawn / their sprites drawn", 2, [] {
    auto crowd = std::make_shared<Crowd>();
    auto sprites = plainSprites();
    // The animation goes on by four of its frames.
    constexpr int frames = 10;
    return Sides{[=] {
                     for (int i = 0; i < frames; ++i) crowd->frame();
                 },
                 [=] {
                     for (int i = 0; i < frames; ++i) drawFrame(sprites);
                 }};
});

const Comparison allocations(
    "allocations of 100 armatures in 100 frames / one allocation", 0,
    [] {
        auto crowd = std::make_shared<Crowd>();
        // The other side calls the operators directly, because a compiler may leave out a new
        // expression whose result is not used.
        return Sides{[=] {
                         for (int i = 0; i < 100; ++i) crowd->frame();
                     },
                     [] { ::operator delete(::operator new(1)); }};
    },
    Comparison::Cost::Allocations);

}  // namespace
