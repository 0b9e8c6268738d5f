#include <gmock/gmock.h>

#include <cstdlib>

#include "common/TestFolder.h"
#include "files/Files.h"

int main(int argc, char** argv) {
    setenv("SDL_AUDIODRIVER", "dummy", 0);
    // On a desktop SDL would join the session's bus, whose library leaks.
    setenv("DBUS_SESSION_BUS_ADDRESS", "disabled:", 1);
    // For the tests that choose no folder of their own.
    TestFolder writable;
    eng::Files::shared().setWritablePath(writable.path());
    testing::InitGoogleMock(&argc, argv);
    return RUN_ALL_TESTS();
}
