#pragma once

#include <functional>

#include "core/Ref.h"

namespace eng {

/// The one object of its kind, made at its first use. It is in its place before the initialiser runs, which
/// may ask for it:
///
///     Tutorial* Tutorial::sharedTutorial() { return eng::obtain(s_tutorial, &Tutorial::init); }
template <class T, class... Init>
T* obtain(StaticRef<T>& place, Init... init) {
    if (!place) {
        place = Ref<T>::adopt(new T);
        (std::invoke(init, place.get()), ...);
    }
    return place;
}

}  // namespace eng
