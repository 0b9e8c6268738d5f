/*
 * Builds the options of the Java machine, starts it in this process and hands back the JNI
 * environment of the calling thread. Class and library paths hang on the program's own folder, so
 * the working directory does not matter.
 */
#include "Java.h"

#include <cstdio>
#include <filesystem>
#include <vector>

std::string programFolder() {
    return std::filesystem::read_symlink("/proc/self/exe").parent_path().string() + "/";
}

JNIEnv* startJava(bool publisherAccounts) {
    std::string lines[] = {
        "-Djava.class.path=" + programFolder() + "java",
        "-Djava.library.path=" + programFolder(),
        "-Djava.awt.headless=true",
        std::string("-Dzelk.publisherAccounts=") + (publisherAccounts ? "true" : "false"),
        // Signals end the program as they end every other one.
        "-Xrs",
        // Small and quick to start.
        "-Xmx256m",
        "-XX:+UseSerialGC",
        "-XX:TieredStopAtLevel=1",
        "-XX:-UsePerfData",
        "-XX:+ErrorFileToStderr",
    };
    std::vector<JavaVMOption> options;
    // The options only point into `lines`, so the strings must stay in place until the machine has
    // been created.
    for (std::string& line : lines) options.push_back({line.data(), nullptr});
    // JNI_FALSE makes an option that the machine does not know an error instead of passing over
    // it.
    JavaVMInitArgs arguments{JNI_VERSION_1_8, jint(options.size()), options.data(), JNI_FALSE};

    JavaVM* machine = nullptr;
    void* env = nullptr;
    const jint result = JNI_CreateJavaVM(&machine, &env, &arguments);
    if (result == JNI_OK) return static_cast<JNIEnv*>(env);
    std::fprintf(stderr, "no Java machine: error %d\n", int(result));
    return nullptr;
}
