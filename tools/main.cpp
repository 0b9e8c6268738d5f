#include <cstdio>
#include <fstream>
#include <memory_resource>
#include <string>
#include <string_view>

#include "ArmatureWriter.h"
#include "Resources.h"

namespace {

bool writeFile(const char* path, const std::vector<uint8_t>& bytes) {
    std::ofstream file(path, std::ios::binary);
    file.write(reinterpret_cast<const char*>(bytes.data()), std::streamsize(bytes.size()));
    return bool(file.flush());
}

bool packArmature(char** paths) {
    auto bytes = writeArmature(readWholeFile(paths[0]));
    return !bytes.empty() && writeFile(paths[1], bytes);
}

bool packResources(char** paths) {
    // What another version of this program has made does not count.
    return makeResources(paths[0], paths[1], readWholeFile("/proc/self/exe"));
}

struct Command {
    const char* name;
    const char* arguments;
    int count;
    bool (*run)(char** arguments);
};

constexpr Command kCommands[] = {
    {"armature", "SOURCE.xml OUT.png", 2, packArmature},
    {"resources", "FOLDER OUT-FOLDER", 2, packResources},
};

}  // namespace

/// Turns readable sources into the files that the game reads.
int main(int count, char** arguments) {
    // Canvases come and go by the thousand; fetching their memory from the system takes longer than drawing.
    std::pmr::synchronized_pool_resource canvases({.largest_required_pool_block = 4 << 20});
    std::pmr::set_default_resource(&canvases);
    for (auto& command : kCommands) {
        if (count != command.count + 2 || std::string_view(arguments[1]) != command.name) continue;
        if (command.run(arguments + 2)) return 0;
        std::fprintf(stderr, "%s failed: %s\n", command.name, arguments[2]);
        return 1;
    }
    for (auto& command : kCommands) std::fprintf(stderr, "pack %s %s\n", command.name, command.arguments);
    return 2;
}
