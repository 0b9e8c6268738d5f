#include "Animations.h"

#include <algorithm>
#include <cmath>
#include <map>

#include "Mistakes.h"
#include "core/Text.h"

namespace {

struct Key {
    int frame;
    std::map<std::string, float> pose;
};

/// "0: scale=0 alpha=0; 40: scale=1": percent of the movement, and what differs from the key before.
std::vector<Key> keysOf(const Element& bone, int frames, Mistakes& mistakes) {
    Key key{0,
            {{"x", bone.number("x")},
             {"y", bone.number("y")},
             {"scale", 1},
             {"wide", 1},
             {"turn", 0},
             {"alpha", 1}}};
    std::vector<Key> keys;
    for (auto& text : eng::split(bone.text("keys", "0:"), ";")) {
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

Element trackOf(const Element& bone, size_t order, int frames, Mistakes& mistakes) {
    Element track{"b", {{"name", bone.text("name")}}};
    auto keys = keysOf(bone, frames, mistakes);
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
Element pictureOf(const Element& bone, const std::string& name) {
    Element picture =
        bone.children.empty() ? Element{"picture", {{"width", "2"}, {"height", "2"}}} : bone.children[0];
    picture.set("name", name);
    picture.set("pX", toText(picture.number("pX", picture.number("width") / 2)));
    picture.set("pY", toText(picture.number("pY", picture.number("height") / 2)));
    return picture;
}

bool takesPart(const Element& bone, const std::string& movement) {
    auto only = wordsOf(bone.text("only"));
    return only.empty() || std::ranges::count(only, movement);
}

}  // namespace

Element toSkeleton(const Element& animation, Mistakes& mistakes) {
    std::string name = animation.text("name"), armatureName = animation.text("armature", "ani");
    Element pictures{"pictures"}, armature{"armature", {{"name", armatureName}}};
    for (auto& bone : animation.children) {
        if (bone.kind != "bone") mistakes.add(bone.line, "an animation has no " + bone.kind);
        std::string picture = name + '_' + bone.text("name");
        pictures.add(pictureOf(bone, picture));
        armature.add({"b", {{"name", bone.text("name")}}}).add({"d", {{"name", picture}}});
    }

    Element movements{"animation", {{"name", armatureName}}};
    int frames = std::max(1, int(animation.number("frames", 24)));
    for (auto& word : wordsOf(animation.text("movements", "play"))) {
        auto fields = eng::split(word, ":");
        bool loops = fields.size() > 1 ? fields[1] == "loop" : animation.isOn("loop");
        Element& movement =
            movements.add({"mov", {{"name", fields[0]}, {"dr", toText(frames)}, {"lp", toText(loops)}}});
        for (size_t i = 0; i < animation.children.size(); ++i)
            if (takesPart(animation.children[i], fields[0]))
                movement.add(trackOf(animation.children[i], i, frames, mistakes));
    }
    return {"skeleton",
            {{"name", name}, {"frameRate", "24"}},
            {pictures, {"armatures", {}, {armature}}, {"animations", {}, {movements}}}};
}
