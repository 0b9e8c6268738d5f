#include "Comparison.h"

int main(int argc, char** argv) {
    Comparison::runAll(argc > 1 ? argv[1] : "");
}
