#include "common/JavaMachine.h"

#include <cstdlib>

#include "Java.h"
#include "java/Jni.h"

using eng::Jni;

/// Java takes this for the entry point of a library "game" that is part of the program.
extern "C" JNIEXPORT jint JNI_OnLoad_game(JavaVM* machine, void*) {
    Jni::setVirtualMachine(machine);
    return JNI_VERSION_1_8;
}

JNIEnv* JavaMachine::start() {
    static JNIEnv* env = [] {
        JNIEnv* started = startJava();
        // Asking for a method makes the class load the library.
        if (started)
            started->GetStaticMethodID(started->FindClass("zelk/lib/GameRenderer"), "runEvents", "()V");
        return started;
    }();
    return env;
}

void JavaMachine::runEvents(int frames) {
    while (frames-- > 0) Jni::callStatic("zelk/lib/GameRenderer", "runEvents", "()V");
}

void JavaMachine::setTypedText(const char* text) {
    JNIEnv* java = start();
    jclass helper = java->FindClass("zelk/lib/ZelkHelper");
    jfieldID field = java->GetStaticFieldID(helper, "typedText", "Ljava/lang/String;");
    // Java's own UTF-8 is another one, in which an emoji would arrive damaged.
    jstring typed = text ? Jni::toJava(java, text) : nullptr;
    java->SetStaticObjectField(helper, field, typed);
    java->DeleteLocalRef(typed);
    java->DeleteLocalRef(helper);
}
