#include <malloc.h>

#include "Comparison.h"
#include "common/TestFolder.h"
#include "files/Files.h"
#include "graphics/Renderer.h"

int main(int argc, char** argv) {
    // Without a graphics processor, filling pixels would hide all other cost.
    eng::Renderer::shared().setRasterising(false);
    // Memory stays with the process: what a fresh page costs differs tenfold between machines.
    mallopt(M_TRIM_THRESHOLD, 1 << 30);
    mallopt(M_MMAP_THRESHOLD, 32 << 20);
    // What the game writes goes with the measurements.
    const TestFolder writable;
    eng::Files::shared().setWritablePath(writable.path());
    Comparison::runAll(argc > 1 ? argv[1] : "");
}
