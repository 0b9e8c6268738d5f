/*
 * Lets native code call static Java methods and carries texts, maps and bytes between the two
 * sides. setVirtualMachine comes first; after it, environment gives any thread its JNIEnv,
 * attaching the thread if needed. Jni::call checks the arguments against the signature, finds
 * class and method, converts the arguments and picks the JNI call by the return type. Local
 * references are bounded by JavaFrame, and Java exceptions are cleared and logged rather than left
 * pending.
 */
#include "java/Jni.h"

#include <algorithm>
#include <atomic>

#include "core/Log.h"
#include "core/Text.h"

namespace eng {

namespace {

constexpr jint kVersion = JNI_VERSION_1_4;

// Atomic because any thread may read it when it asks for its environment.
std::atomic<JavaVM*> s_machine;
// A global reference, usable on every thread. While it is null, findClass falls back to FindClass.
jobject s_classLoader;

/// A thread that was attached here must be detached before it ends.
struct Attachment {
    // Stays false on threads attached elsewhere, so they are not detached here.
    bool made = false;
    ~Attachment() {
        if (made) s_machine.load()->DetachCurrentThread();
    }
};

/// Android declares the place for an environment by its type, the desktop's Java does not.
struct EnvironmentPlace {
    // The compiler picks the conversion that matches the parameter of AttachCurrentThreadAsDaemon.
    JNIEnv* env = nullptr;
    operator JNIEnv**() { return &env; }
    operator void**() { return reinterpret_cast<void**>(&env); }
};

JNIEnv* attach(JavaVM* machine) {
    // Its destructor runs when the thread ends. Attaching as a daemon keeps the thread from
    // holding up the end of the virtual machine.
    static thread_local Attachment attachment;
    EnvironmentPlace place;
    if (machine->AttachCurrentThreadAsDaemon(place, nullptr) != JNI_OK) return nullptr;
    attachment.made = true;
    return place.env;
}

/// The parameters of a signature as letters, every object and array being an "L".
std::string parameterTypes(std::string_view signature) {
    // "(I[JLjava/lang/String;Z)V" gives "ILLZ": the brackets and the element type of an array, and
    // the name of a class, are passed over. A class name without its semicolon ends the loop.
    std::string types;
    for (size_t i = 1; i < signature.size() && signature[i] != ')'; ++i) {
        const bool isObject = signature[i] == 'L' || signature[i] == '[';
        types += isObject ? 'L' : signature[i];
        while (i < signature.size() && signature[i] == '[') ++i;
        if (i < signature.size() && signature[i] == 'L')
            i = std::min(signature.find(';', i), signature.size());
    }
    return types;
}

// Compares number and types at once. JNI itself does not check the values it is handed, so a
// mismatch has to be caught before the call.
bool fits(std::string_view signature, const JavaArgument* arguments, size_t count) {
    std::string given;
    for (size_t i = 0; i < count; ++i) given += arguments[i].type();
    return given == parameterTypes(signature);
}

/// The context class loader of the thread that loads the library knows the application's classes; plain
/// look-ups on a thread attached later would only see those of the system.
jobject contextClassLoader(JNIEnv* env) {
    jclass type = env->FindClass("java/lang/Thread");
    jobject thread = env->CallStaticObjectMethod(
        type, env->GetStaticMethodID(type, "currentThread", "()Ljava/lang/Thread;"));
    return env->CallObjectMethod(
        thread, env->GetMethodID(type, "getContextClassLoader", "()Ljava/lang/ClassLoader;"));
}

// Needs a state without a pending exception, as it calls into Java. toString may throw too, and
// that exception is cleared here.
std::string describe(JNIEnv* env, jobject object) {
    jmethodID method = env->GetMethodID(env->GetObjectClass(object), "toString", "()Ljava/lang/String;");
    auto text = static_cast<jstring>(env->CallObjectMethod(object, method));
    if (!env->ExceptionCheck()) return Jni::toText(env, text);
    env->ExceptionClear();
    return "an exception without a description";
}

}  // namespace

JavaFrame::JavaFrame(JNIEnv* env, int references) : m_env(env) {
    // Without memory for the frame the references go into the one around it.
    if (env->PushLocalFrame(references) == JNI_OK) return;
    env->ExceptionClear();
    // Tells the destructor that there is no frame to pop.
    m_env = nullptr;
}

JavaFrame::~JavaFrame() {
    // Frees every local reference made since the constructor, so none of them may be used after
    // the scope.
    if (m_env) m_env->PopLocalFrame(nullptr);
}

// A global reference outlives the frame of the object passed in and can be used on other threads.
// Null stays null.
JavaObject::JavaObject(jobject object) {
    JNIEnv* env = object ? Jni::environment() : nullptr;
    if (env) m_object = env->NewGlobalRef(object);
}

JavaObject::~JavaObject() {
    // The last owner may be on a thread that Java does not know yet, so this may attach it.
    JNIEnv* env = m_object ? Jni::environment() : nullptr;
    if (env) env->DeleteGlobalRef(m_object);
}

void Jni::setVirtualMachine(JavaVM* machine) {
    // Set first, because environment reads it. The class loader is that of the calling thread, so
    // this belongs on a thread that sees the application's classes.
    s_machine = machine;
    JNIEnv* env = environment();
    if (!env) return;
    JavaFrame frame(env);
    s_classLoader = env->NewGlobalRef(contextClassLoader(env));
}

// Never attaches: null means that the thread is unknown to Java or no machine is set.
JNIEnv* Jni::attachedEnvironment() {
    void* env = nullptr;
    JavaVM* machine = s_machine;
    return machine && machine->GetEnv(&env, kVersion) == JNI_OK ? static_cast<JNIEnv*>(env) : nullptr;
}

JNIEnv* Jni::environment() {
    JNIEnv* env = attachedEnvironment();
    JavaVM* machine = s_machine;
    return env || !machine ? env : attach(machine);
}

jclass Jni::findClass(JNIEnv* env, const char* className) {
    jclass found = nullptr;
    if (s_classLoader) {
        std::string name = className;
        // loadClass wants dots where FindClass wants slashes: "java/lang/String" becomes
        // "java.lang.String".
        std::replace(name.begin(), name.end(), '/', '.');
        jmethodID load = env->GetMethodID(env->GetObjectClass(s_classLoader), "loadClass",
                                          "(Ljava/lang/String;)Ljava/lang/Class;");
        found = static_cast<jclass>(env->CallObjectMethod(s_classLoader, load, toJava(env, name)));
    } else {
        found = env->FindClass(className);
    }
    if (!env->ExceptionCheck()) return found;
    // A failed look-up leaves an exception pending, which would spoil the caller's next JNI call.
    env->ExceptionClear();
    return nullptr;
}

bool Jni::clearException(JNIEnv* env, const char* where) {
    jthrowable thrown = env->ExceptionOccurred();
    if (!thrown) return false;
    // Cleared before describe, since few JNI functions may be called while an exception is
    // pending.
    env->ExceptionClear();
    {
        JavaFrame frame(env);
        logError("%s: %s", where, describe(env, thrown).c_str());
    }
    // Obtained outside the frame above, so it has to be released by hand.
    env->DeleteLocalRef(thrown);
    return true;
}

Jni::Result Jni::call(const char* className, const char* method, const char* signature,
                      const JavaArgument* arguments, size_t count) {
    JNIEnv* env = environment();
    if (!env) return {};
    if (!check(fits(signature, arguments, count), "arguments do not fit the signature of the Java method"))
        return {};

    // Room for one reference per argument, as each may become a Java object, and for those made on
    // the way, such as the class.
    JavaFrame frame(env, int(count) + 16);
    const std::string where = std::string(className) + "." + method + signature;
    jclass type = findClass(env, className);
    jmethodID id = type ? env->GetStaticMethodID(type, method, signature) : nullptr;
    if (!id) {
        // GetStaticMethodID throws when the method is missing; clearing does nothing if only the
        // class was not found.
        env->ExceptionClear();
        logError("no Java method %s", where.c_str());
        return {};
    }

    std::vector<jvalue> values(count);
    for (size_t i = 0; i < count; ++i) values[i] = arguments[i].toJava(env);
    Result result;
    // The letter after the bracket is the return type: in "(IF)Z" the bracket is at 3 and the Z at
    // 4. A void method gives true, to tell success from failure.
    switch (signature[std::string_view(signature).find(')') + 1]) {
        case 'V':
            env->CallStaticVoidMethodA(type, id, values.data());
            result = true;
            break;
        case 'Z':
            result = env->CallStaticBooleanMethodA(type, id, values.data()) != JNI_FALSE;
            break;
        case 'I':
            result = int(env->CallStaticIntMethodA(type, id, values.data()));
            break;
        case 'J':
            result = int64_t(env->CallStaticLongMethodA(type, id, values.data()));
            break;
        case 'F':
            result = env->CallStaticFloatMethodA(type, id, values.data());
            break;
        case 'D':
            result = env->CallStaticDoubleMethodA(type, id, values.data());
            break;
        default: {
            jobject object = env->CallStaticObjectMethodA(type, id, values.data());
            // The exception check comes first, as IsInstanceOf may not run with one pending. A
            // null or an object other than a String leaves the result as it was made.
            if (!env->ExceptionCheck() && object &&
                env->IsInstanceOf(object, env->FindClass("java/lang/String")))
                result = toText(env, static_cast<jstring>(object));
        }
    }
    // After a throw the value returned by JNI means nothing, so the result is dropped.
    if (clearException(env, where.c_str())) return {};
    return result;
}

// The overload for the held type fills the matching member of the union. Texts and maps become new
// local references, so the caller should have a frame open.
jvalue JavaArgument::toJava(JNIEnv* env) const {
    struct Converter {
        JNIEnv* env;
        jvalue operator()(bool value) const { return {.z = value}; }
        jvalue operator()(int value) const { return {.i = value}; }
        jvalue operator()(int64_t value) const { return {.j = value}; }
        jvalue operator()(float value) const { return {.f = value}; }
        jvalue operator()(double value) const { return {.d = value}; }
        jvalue operator()(std::string_view value) const { return {.l = Jni::toJava(env, value)}; }
        jvalue operator()(const TextMap* value) const { return {.l = Jni::toJava(env, *value)}; }
        jvalue operator()(jobject value) const { return {.l = value}; }
    };
    return std::visit(Converter{env}, m_value);
}

// Java's own UTF-8 calls write characters outside the basic plane, and zeros, in a way of their own, so texts
// travel as UTF-16.
std::string Jni::toText(JNIEnv* env, jstring text) {
    if (!text) return {};
    // The length counts UTF-16 units, so a character outside the basic plane takes two.
    std::u16string wide(size_t(env->GetStringLength(text)), u'\0');
    env->GetStringRegion(text, 0, jsize(wide.size()), reinterpret_cast<jchar*>(wide.data()));
    std::string result;
    if (toUtf8(std::u16string_view(wide), result)) return result;

    // Java cuts texts between the halves of a character: such a half becomes a replacement character.
    const auto isHigh = [&](size_t i) { return i < wide.size() && (wide[i] & 0xfc00) == 0xd800; };
    const auto isLow = [&](size_t i) { return i < wide.size() && (wide[i] & 0xfc00) == 0xdc00; };
    // The pair D83D DE00 is stepped over whole, while a D83D on its own becomes FFFD. A high half
    // at the very end is covered, as isLow checks the bound.
    for (size_t i = 0; i < wide.size(); ++i) {
        if (isHigh(i) && isLow(i + 1))
            ++i;
        else if (isHigh(i) || isLow(i))
            wide[i] = 0xfffd;
    }
    toUtf8(std::u16string_view(wide), result);
    return result;
}

jstring Jni::toJava(JNIEnv* env, std::string_view text) {
    // A view without data becomes Java's null; an empty text that has data becomes an empty
    // string.
    if (!text.data()) return nullptr;
    std::u16string wide;
    // Text that cannot be converted directly takes the way through UTF-32 and back first.
    if (!toUtf16(text, wide)) toUtf16(toUtf8(toUtf32(text)), wide);
    return env->NewString(reinterpret_cast<const jchar*>(wide.data()), jsize(wide.size()));
}

// Keys stand at even places, each followed by its value. Null gives an empty map, a last key
// without a value is left out, and of equal keys the later one wins.
TextMap Jni::toMap(JNIEnv* env, jobjectArray keysAndValues) {
    TextMap map;
    const jsize length = keysAndValues ? env->GetArrayLength(keysAndValues) : 0;
    for (jsize i = 0; i + 1 < length; i += 2) {
        // One frame per pair keeps local references from piling up in a long array.
        JavaFrame frame(env);
        auto text = [&](jsize place) {
            return toText(env, static_cast<jstring>(env->GetObjectArrayElement(keysAndValues, place)));
        };
        map[text(i)] = text(i + 1);
    }
    return map;
}

jobjectArray Jni::toJava(JNIEnv* env, const TextMap& map) {
    // Made outside the frames below, so it survives them. Two entries give a length of 4.
    jobjectArray array =
        env->NewObjectArray(jsize(map.size() * 2), env->FindClass("java/lang/String"), nullptr);
    jsize place = 0;
    for (const auto& [key, value] : map) {
        JavaFrame frame(env);
        env->SetObjectArrayElement(array, place++, toJava(env, key));
        env->SetObjectArrayElement(array, place++, toJava(env, value));
    }
    return array;
}

// Copies the bytes, so the result does not depend on the Java array. Null gives an empty vector.
std::vector<uint8_t> Jni::toBytes(JNIEnv* env, jbyteArray bytes) {
    std::vector<uint8_t> result(bytes ? size_t(env->GetArrayLength(bytes)) : 0);
    if (bytes)
        env->GetByteArrayRegion(bytes, 0, jsize(result.size()), reinterpret_cast<jbyte*>(result.data()));
    return result;
}

}  // namespace eng
