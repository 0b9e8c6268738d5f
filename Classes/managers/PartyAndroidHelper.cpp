/*
 * Forwards the start, events and payments to static methods of the Java class Track. Java hands
 * over the application's context through passAppContext, and trackStart passes it on, so the
 * context has to come first. Calls without a JNI environment are dropped in track().
 */
#include "managers/PartyAndroidHelper.h"

#include <mutex>

#include "java/Jni.h"

using eng::Jni;

namespace {

/// The application's context, as a global reference that lasts until the next is passed.
jobject m_context = nullptr;
std::mutex s_contextMutex;

template <class... Args>
void track(const char* method, const char* signature, const Args&... args) {
    if (PartyAndroidHelper::getJNIEnv())
        Jni::callStatic("it/partytrack/sdk/Track", method, signature, args...);
}

}  // namespace

JNIEnv* PartyAndroidHelper::getJNIEnv() {
    return Jni::attachedEnvironment();
}

void PartyAndroidHelper::trackStart(int application, jstring key) {
    // Held throughout the Java call, so that passAppContext cannot delete the reference while it
    // is in use.
    std::lock_guard lock(s_contextMutex);
    track("start", "(Landroid/content/Context;ILjava/lang/String;)V", m_context, application, key);
}

void PartyAndroidHelper::trackEvent(int event) {
    track("event", "(I)V", event);
}

void PartyAndroidHelper::trackPayment(jstring item, float price, jstring currency, int count) {
    track("payment", "(Ljava/lang/String;FLjava/lang/String;I)V", item, price, currency, count);
}

extern "C" JNIEXPORT void JNICALL Java_com_vemoras_kesucb_and_KesuTaiwan_passAppContext(JNIEnv* env, jclass,
                                                                                        jobject context) {
    std::lock_guard lock(s_contextMutex);
    // A global reference lasts until it is deleted, so the old one is released before it is
    // replaced.
    if (m_context) env->DeleteGlobalRef(m_context);
    m_context = env->NewGlobalRef(context);
}
