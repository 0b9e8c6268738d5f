#pragma once

#include "core/Dictionary.h"
#include "core/Values.h"
#include "java/Plugin.h"

/// Takes a step with each plug-in of a dictionary (name to application key) that loads and is of that kind,
/// in the dictionary's order. The step gets the plug-in and, if it wants it, the key.
template <class Kind, class Step>
void forEachPlugin(const eng::Dictionary* plugins, Step step) {
    if (!plugins) return;
    for (auto& entry : *plugins) {
        eng::Ref<Kind> plugin(eng::Plugin::load<Kind>(entry.key));
        auto key = eng::as<eng::String>(entry.value.get());
        if (!plugin || !key) continue;
        if constexpr (std::is_invocable_v<Step, Kind&>)
            step(*plugin);
        else
            step(*plugin, key->get());
    }
}
