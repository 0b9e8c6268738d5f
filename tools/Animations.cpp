#include "Animations.h"

#include <algorithm>
#include <cmath>
#include <map>
#include <numbers>
#include <set>

#include "Mistakes.h"
#include "core/Text.h"

namespace {

using Pose = std::map<std::string, float>;

struct Key {
    int frame;
    Pose pose;
};

struct Movement {
    std::string name;
    int frames;
};

/// "0: scale=0 alpha=0; 40: scale=1": percent of the movement, and what differs from the key before.
std::vector<Key> ownKeysOf(const Element& bone, const Movement& movement, Mistakes& mistakes) {
    const int frames = movement.frames;
    Key key{0,
            {{"x", bone.number("x")},
             {"y", bone.number("y")},
             {"scale", 1},
             {"wide", 1},
             {"turn", 0},
             {"alpha", 1}}};
    std::vector<Key> keys;
    for (auto& text : eng::split(bone.text("keys." + movement.name, bone.text("keys", "0:")), ";")) {
        int frame = int(std::lround(eng::toFloat(text) / 100 * float(frames)));
        if (frame < key.frame || frame > frames) mistakes.add(bone.line, "times go up from 0 to 100");
        for (auto& change : wordsOf(text.substr(text.find(':') + 1))) {
            auto sides = eng::split(change, "=");
            if (sides.size() != 2 || !key.pose.contains(sides[0]))
                mistakes.add(bone.line, "no change: " + change);
            key.pose[sides[0]] = eng::toFloat(sides.back());
        }
        key.frame = frame;
        if (keys.empty() && frame > 0) keys.push_back({0, key.pose});
        if (!keys.empty() && keys.back().frame == frame) keys.pop_back();
        keys.push_back(key);
    }
    if (key.frame < frames) keys.push_back({frames, key.pose});
    return keys;
}

Pose poseAt(const std::vector<Key>& keys, int frame) {
    auto next = std::ranges::lower_bound(keys, frame, {}, &Key::frame);
    if (next == keys.end()) return keys.back().pose;
    if (next->frame == frame || next == keys.begin()) return next->pose;
    Pose pose = next[-1].pose;
    float part = float(frame - next[-1].frame) / float(next->frame - next[-1].frame);
    for (auto& [name, value] : pose) value = std::lerp(value, next->pose.at(name), part);
    return pose;
}

/// A pose that counts from another bone, as it stands in the armature.
Pose carried(Pose pose, Pose carrier) {
    float angle = carrier["turn"] * std::numbers::pi_v<float> / 180;
    float x = pose["x"] * carrier["scale"] * carrier["wide"], y = pose["y"] * carrier["scale"];
    pose["x"] = carrier["x"] + x * std::cos(angle) + y * std::sin(angle);
    pose["y"] = carrier["y"] - x * std::sin(angle) + y * std::cos(angle);
    pose["turn"] += carrier["turn"];
    for (const char* factor : {"scale", "wide", "alpha"}) pose[factor] *= carrier[factor];
    return pose;
}

/// With the keys of the bones that it follows worked in.
std::vector<Key> keysOf(const Element& bone, const Element& armature, const Movement& movement,
                        Mistakes& mistakes, size_t depth = 0) {
    auto own = ownKeysOf(bone, movement, mistakes);
    if (!bone.find("follows")) return own;
    auto carrier = std::ranges::find(armature.children, bone.text("follows"),
                                     [](const Element& other) { return other.text("name"); });
    if (carrier == armature.children.end() || depth > armature.children.size()) {
        mistakes.add(bone.line, "cannot follow " + bone.text("follows"));
        return own;
    }
    auto carrying = keysOf(*carrier, armature, movement, mistakes, depth + 1);
    std::set<int> frames;
    for (auto keys : {&own, &carrying})
        for (const Key& key : *keys) frames.insert(key.frame);
    std::vector<Key> keys;
    for (int frame : frames) keys.push_back({frame, carried(poseAt(own, frame), poseAt(carrying, frame))});
    return keys;
}

Element trackOf(const Element& bone, size_t order, std::vector<Key> keys) {
    Element track{"b", {{"name", bone.text("name")}}};
    for (size_t i = 0; i < keys.size(); ++i) {
        auto& pose = keys[i].pose;
        Element& frame = track.add({"f"});
        // The file's y grows downwards.
        for (auto [name, value] :
             {std::pair("dr", float(i + 1 < keys.size() ? keys[i + 1].frame - keys[i].frame : 0)),
              {"x", pose["x"]},
              {"y", -pose["y"]},
              {"z", float(order)},
              {"cX", pose["scale"] * pose["wide"]},
              {"cY", pose["scale"]},
              {"kX", pose["turn"]},
              {"kY", pose["turn"]}})
            frame.set(name, toText(value));
        frame.add({"colorTransform", {{"aM", toText(std::round(pose["alpha"] * 100))}}});
    }
    return track;
}

/// A bone without a picture is a place for the game's own; it gets an empty one to replace.
Element pictureOf(const Element& bone) {
    Element picture =
        bone.children.empty() ? Element{"picture", {{"width", "2"}, {"height", "2"}}} : bone.children[0];
    picture.set("pX", toText(picture.number("pX", picture.number("width") / 2)));
    picture.set("pY", toText(picture.number("pY", picture.number("height") / 2)));
    return picture;
}

bool takesPart(const Element& bone, const std::string& movement) {
    auto only = wordsOf(bone.text("only"));
    return only.empty() || std::ranges::count(only, movement);
}

class SkeletonWriter {
public:
    SkeletonWriter(std::string name, Mistakes& mistakes) : m_name(std::move(name)), m_mistakes(mistakes) {}

    void addArmature(const Element& source, const std::string& name) {
        Element& armature = m_armatures.add({"armature", {{"name", name}}});
        for (auto& bone : source.children) {
            if (bone.kind != "bone") m_mistakes.add(bone.line, "an animation has no " + bone.kind);
            armature.add({"b", {{"name", bone.text("name")}}}).add({"d", {{"name", addPicture(bone, name)}}});
        }
        Element& movements = m_animations.add({"animation", {{"name", name}}});
        for (auto& word : wordsOf(source.text("movements", "play"))) movements.add(movementOf(source, word));
    }

    Element finish() {
        return {"skeleton", {{"name", m_name}, {"frameRate", "24"}}, {m_pictures, m_armatures, m_animations}};
    }

private:
    /// Gives its name. Bones that look the same share one.
    std::string addPicture(const Element& bone, const std::string& armature) {
        Element picture = pictureOf(bone);
        std::string name =
            m_name + '_' + (m_armatures.children.size() > 1 ? armature + '_' : "") + bone.text("name");
        auto [known, isNew] = m_pictureNames.try_emplace(picture.toXml(), eng::replaceAll(name, "/", "_"));
        if (isNew) m_pictures.add(picture).set("name", known->second);
        return known->second;
    }

    /// "name", "name:loop" or "name:once:frames".
    Element movementOf(const Element& armature, const std::string& word) {
        auto fields = eng::split(word, ":");
        bool loops = fields.size() > 1 ? fields[1] == "loop" : armature.isOn("loop");
        float frames = fields.size() > 2 ? eng::toFloat(fields[2]) : armature.number("frames", 24);
        const Movement movement{fields[0], std::max(1, int(frames))};
        Element made{"mov",
                     {{"name", eng::replaceAll(movement.name, "-", " ")},
                      {"dr", toText(movement.frames)},
                      {"lp", toText(loops)}}};
        for (size_t i = 0; i < armature.children.size(); ++i)
            if (auto& bone = armature.children[i]; takesPart(bone, movement.name))
                made.add(trackOf(bone, i, keysOf(bone, armature, movement, m_mistakes)));
        return made;
    }

    std::string m_name;
    Mistakes& m_mistakes;
    Element m_pictures{"pictures"}, m_armatures{"armatures"}, m_animations{"animations"};
    std::map<std::string, std::string> m_pictureNames;
};

}  // namespace

Element toSkeleton(const Element& animation, Mistakes& mistakes) {
    SkeletonWriter skeleton(animation.text("name"), mistakes);
    if (animation.children.empty() || animation.children[0].kind != "armature")
        skeleton.addArmature(animation, animation.text("armature", "ani"));
    else
        for (auto& armature : animation.children) skeleton.addArmature(armature, armature.text("name"));
    return skeleton.finish();
}
