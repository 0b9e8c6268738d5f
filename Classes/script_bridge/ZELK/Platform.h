#pragma once

#include "model/platform/PlatformModel.h"
#include "script/Binding.h"

namespace platform {

/// The model's own configuration, whose addresses scripts may change. It holds the model.
inline eng::binding::Pushed getConfig(PlatformModel& model, lua_State* state) {
    auto holder = std::make_shared<eng::Ref<PlatformModel>>(&model);
    eng::pushPlain(state, {holder, &model.getConfig()}, eng::scriptClass<PlatformConfig>);
    return {1};
}

}  // namespace platform
