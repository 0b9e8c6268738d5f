#pragma once

#include <functional>

namespace eng {

/// Hands work from any thread to the thread that runs the frames. It runs at the start of the next frame, in
/// the order of the calls, even while the game stands still.
void runOnMainThread(std::function<void()> work);

/// Runs what has arrived; each frame begins with it. Work that arrives meanwhile waits for the next frame.
void runMainThreadWork();

}  // namespace eng
