/*
 * Compares creating a node tree from compiled layout bytes with building one of the same size by
 * direct calls. The source text is put together and compiled before the two functions are
 * returned, so neither of them includes that work.
 */
#include "Comparison.h"
#include "LayoutCompiler.h"
#include "graphics/Sprite.h"
#include "layout/LayoutReader.h"

using namespace eng;

namespace {

// A group is four nodes, itself and three children, so 50 groups make the 200 of the title; the
// root comes on top.
constexpr int kGroups = 50;

const Comparison reading("reading a layout of 200 nodes / creating them", 2, [] {
    std::string source = "<Node>";
    for (int i = 0; i < kGroups; ++i)
        source += R"(<Node position="10,20" tag="3" name="m_pGroup"><Sprite position="50%,5" color="#ff8000"/>
                     <Sprite position="3,4" scale="0.5" opacity="200"/><Node size="30,40" anchor="0.5,0.5"/></Node>)";
    auto bytes = *compileLayout(source + "</Node>", "bench");

    auto create = [] {
        ReleasePool pool;
        Node* root = Node::create();
        for (int i = 0; i < kGroups; ++i) {
            Node* group = Node::create();
            for (Node* child : {(Node*)Sprite::create(), (Node*)Sprite::create(), Node::create()})
                group->addChild(child);
            root->addChild(group);
        }
        keep(root);
    };
    auto read = [bytes] {
        ReleasePool pool;
        keep(make<LayoutReader>()->readNodeGraphFromData(bytes, nullptr, {640, 1136}));
    };
    return Sides{read, create};
});

}  // namespace
