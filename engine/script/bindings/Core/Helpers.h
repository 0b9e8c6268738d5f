#pragma once

#include "action/Actions.h"
#include "core/Array.h"
#include "core/Log.h"
#include "scene/Node.h"
#include "script/ScriptClass.h"

// Functions that scripts get in another form than native code.

namespace eng::binding::objects {

/// Until it is released, or the engine ends, the script holds the object.
inline void retain(Object& object, lua_State* state) {
    pushObject(state, &object)->owned = &object;
    keepUntilDeleted(state);
    lua_pop(state, 1);
}
inline void release(Object&, lua_State* state) {
    check(deleteValue(state, 1), "a script releases an object that it does not hold");
}

}  // namespace eng::binding::objects

namespace eng::binding::nodes {

inline Array* getChildren(Node& node) {
    Array* children = Array::create(node.getChildrenCount());
    for (Node* child : node.getChildren()) children->add(child);
    return children;
}

}  // namespace eng::binding::nodes

namespace eng::binding::calls {

/// Calls a script function with the action's node.
inline Call* create(ScriptFunction function) {
    auto held = std::make_shared<ScriptFunction>(std::move(function));
    return Call::create([held](Node* node) { (*held)(node); });
}

}  // namespace eng::binding::calls
