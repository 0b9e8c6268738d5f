#pragma once

#include "core/Ref.h"

namespace eng {

/// The game as the platform starts, stops and wakes it. Frames come from the surface, through the Director.
class Application : public Object {
public:
    /// Keeps the application for the life of the process and launches it.
    static void run(Application* application);
    /// Null before the launch.
    static Application* shared();

    /// Once, with the surface ready and before the first frame. False when the game cannot start.
    virtual bool onLaunch() = 0;
    virtual void onBackground() {}
    virtual void onForeground() {}
};

}  // namespace eng
