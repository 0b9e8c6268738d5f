#pragma once

#include <jni.h>

/// The bridge to the outside tracker of events and payments. Any thread that is attached to Java may use it;
/// on others nothing happens. The strings stay the caller's.
class PartyAndroidHelper {
public:
    /// Null on a thread that is not attached.
    static JNIEnv* getJNIEnv();
    static void trackStart(int application, jstring key);
    static void trackEvent(int event);
    static void trackPayment(jstring item, float price, jstring currency, int count);
};
