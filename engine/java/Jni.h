#pragma once

#include <jni.h>

#include <concepts>
#include <cstdint>
#include <map>
#include <string>
#include <string_view>
#include <utility>
#include <variant>
#include <vector>

namespace eng {

using TextMap = std::map<std::string, std::string>;

/// One argument of a Java method. Texts become Java strings (a null text a null string), maps become arrays
/// of keys and values in turn.
class JavaArgument {
public:
    JavaArgument(std::same_as<bool> auto value) : m_value(value) {}
    JavaArgument(int value) : m_value(value) {}
    JavaArgument(int64_t value) : m_value(value) {}
    JavaArgument(float value) : m_value(value) {}
    JavaArgument(double value) : m_value(value) {}
    JavaArgument(std::string_view value) : m_value(value) {}
    JavaArgument(const std::string& value) : m_value(std::string_view(value)) {}
    JavaArgument(const char* value) : m_value(value ? std::string_view(value) : std::string_view()) {}
    JavaArgument(const TextMap& value) : m_value(&value) {}
    JavaArgument(jobject value) : m_value(value) {}

    /// The letter that stands for the type in a signature; every object is an "L".
    char type() const { return "ZIJFDLLL"[m_value.index()]; }
    jvalue toJava(JNIEnv* env) const;

private:
    std::variant<bool, int, int64_t, float, double, std::string_view, const TextMap*, jobject> m_value;
};

/// The way to Java. Without a Java machine every call gives its default result.
class Jni {
public:
    /// To be called on the thread that loads the library: its class loader finds the application's classes.
    static void setVirtualMachine(JavaVM* machine);

    /// The environment of this thread, which is attached when needed; null without a machine.
    static JNIEnv* environment();
    /// The same, but null when the thread is not attached.
    static JNIEnv* attachedEnvironment();

    /// Calls a static method: `callStatic<int>("zelk/lib/ZelkHelper", "getNetworkType", "()I")`. When class
    /// or method are missing, or the method throws, that is logged and the result is the default. That of a
    /// method without one is whether it has run.
    template <class R = void, class... Args>
    static R callStatic(const char* className, const char* method, const char* signature,
                        const Args&... args) {
        const JavaArgument arguments[] = {JavaArgument(args)..., JavaArgument(0)};
        Result result = call(className, method, signature, arguments, sizeof...(Args));
        if constexpr (!std::is_void_v<R>) {
            R* value = std::get_if<R>(&result);
            return value ? std::move(*value) : R();
        }
    }

    /// A local reference to the class, from any thread; null, with nothing thrown, when it is missing.
    static jclass findClass(JNIEnv* env, const char* className);
    /// Whether a Java exception was pending; it is logged and cleared.
    static bool clearException(JNIEnv* env, const char* where);

    // Texts are UTF-8 here. Local references in results are the caller's: see JavaFrame.
    static std::string toText(JNIEnv* env, jstring text);
    static jstring toJava(JNIEnv* env, std::string_view text);
    static TextMap toMap(JNIEnv* env, jobjectArray keysAndValues);
    static jobjectArray toJava(JNIEnv* env, const TextMap& map);
    static std::vector<uint8_t> toBytes(JNIEnv* env, jbyteArray bytes);

private:
    using Result = std::variant<std::monostate, bool, int, int64_t, float, double, std::string>;
    static Result call(const char* className, const char* method, const char* signature,
                       const JavaArgument* arguments, size_t count);
};

/// Gives back all local references that were made since it was opened.
class JavaFrame {
public:
    explicit JavaFrame(JNIEnv* env, int references = 16);
    ~JavaFrame();
    JavaFrame(const JavaFrame&) = delete;
    JavaFrame& operator=(const JavaFrame&) = delete;

private:
    JNIEnv* m_env;
};

/// Holds a Java object across native calls and threads.
class JavaObject {
public:
    JavaObject() = default;
    explicit JavaObject(jobject object);
    JavaObject(JavaObject&& other) noexcept : m_object(std::exchange(other.m_object, nullptr)) {}
    JavaObject& operator=(JavaObject&& other) noexcept {
        std::swap(m_object, other.m_object);
        return *this;
    }
    ~JavaObject();

    jobject get() const { return m_object; }

private:
    jobject m_object = nullptr;
};

}  // namespace eng
