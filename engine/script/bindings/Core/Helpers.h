#pragma once

#include "action/Actions.h"
#include "core/Array.h"
#include "scene/Node.h"

// Functions that scripts get in another form than native code.
namespace eng::binding {

inline Array* childrenOf(Node& node) {
    Array* children = Array::create(node.getChildrenCount());
    for (Node* child : node.getChildren()) children->add(child);
    return children;
}

/// An action that calls a script function with its node.
inline Call* createCall(ScriptFunction function) {
    auto held = std::make_shared<ScriptFunction>(std::move(function));
    return Call::create([held](Node* node) { (*held)(node); });
}

}  // namespace eng::binding
