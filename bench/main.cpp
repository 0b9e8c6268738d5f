#include "Comparison.h"
#include "graphics/Renderer.h"

int main(int argc, char** argv) {
    // Without a graphics processor, filling pixels would hide all other cost.
    eng::Renderer::shared().setRasterising(false);
    Comparison::runAll(argc > 1 ? argv[1] : "");
}
