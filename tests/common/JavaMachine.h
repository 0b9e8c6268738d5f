#pragma once

#include <jni.h>

/// The Java machine of a test program, started by the first test that asks. It knows the classes of the
/// desktop's Java side, which find the natives in the test program itself.
class JavaMachine {
public:
    static JNIEnv* start();
    /// Delivers what the Java side has to tell, as a frame does: the answer of a text dialog, a video's end.
    static void runEvents(int frames = 1);
    /// What the desktop's text dialog gives back; with null it is cancelled.
    static void setTypedText(const char* text);
};
