/*
 * Runs all tests with SDL's dummy sound driver, unless the environment already names another.
 */
#include <gmock/gmock.h>

#include <cstdlib>

int main(int argc, char** argv) {
    setenv("SDL_AUDIODRIVER", "dummy", 0);
    testing::InitGoogleMock(&argc, argv);
    return RUN_ALL_TESTS();
}
