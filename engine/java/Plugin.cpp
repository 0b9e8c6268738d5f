#include "java/Plugin.h"

#include <map>

#include "core/Log.h"
#include "core/MainThread.h"

namespace eng {

namespace {

constexpr const char* kPlugins = "zelk/plugin/Plugins";

using Loaded = std::map<std::string, Ref<Plugin>, std::less<>>;

Loaded& loaded() {
    static Loaded plugins;
    return plugins;
}

/// The kinds as the Java side numbers them. 0, which also comes of a call that fails, is none.
Plugin* createPlugin(int kind) {
    switch (kind) {
        case 1:
            return make<AccountPlugin>();
        case 2:
            return make<PaymentPlugin>();
        case 3:
            return make<AnalyticsPlugin>();
        case 4:
            return make<SharePlugin>();
        case 5:
            return make<AdsPlugin>();
        default:
            return nullptr;
    }
}

struct ToObject {
    JNIEnv* env;

    jobject operator()(int value) const { return wrap("java/lang/Integer", "(I)V", {.i = value}); }
    jobject operator()(float value) const { return wrap("java/lang/Float", "(F)V", {.f = value}); }
    jobject operator()(bool value) const { return wrap("java/lang/Boolean", "(Z)V", {.z = value}); }
    jobject operator()(const std::string& value) const { return Jni::toJava(env, value); }
    jobject operator()(const TextMap& value) const { return Jni::toJava(env, value); }

private:
    jobject wrap(const char* className, const char* signature, jvalue value) const {
        jclass type = env->FindClass(className);
        return env->NewObjectA(type, env->GetMethodID(type, "<init>", signature), &value);
    }
};

jobjectArray toArray(JNIEnv* env, const Plugin::Parameters& parameters) {
    jobjectArray array =
        env->NewObjectArray(jsize(parameters.size()), env->FindClass("java/lang/Object"), nullptr);
    for (size_t i = 0; i < parameters.size(); ++i)
        env->SetObjectArrayElement(array, jsize(i), std::visit(ToObject{env}, parameters[i]));
    return array;
}

template <class R>
R callPlugin(const std::string& name, const char* answer, const char* signature, const char* method,
             const Plugin::Parameters& parameters) {
    JNIEnv* env = Jni::environment();
    if (!env) return R();
    JavaFrame frame(env, 16 + 4 * int(parameters.size()));
    return Jni::callStatic<R>(kPlugins, answer, signature, name, method, toArray(env, parameters));
}

/// The listener is held, when it can be, until it has heard.
template <class Listener, class... Args>
void tell(Listener* listener, void (Listener::*method)(Args...), std::type_identity_t<Args>... args) {
    Ref<Object> hold(as<Object>(listener));
    if (listener) (listener->*method)(args...);
}

}  // namespace

Plugin* Plugin::loadAny(std::string_view name) {
    if (name.empty()) return nullptr;
    auto found = loaded().find(name);
    if (found != loaded().end()) return found->second;
    if (!Jni::environment()) return nullptr;

    Plugin* plugin = createPlugin(Jni::callStatic<int>(kPlugins, "load", "(Ljava/lang/String;)I", name));
    if (!plugin) return nullptr;
    plugin->m_name = name;
    loaded().emplace(name, plugin);
    return plugin;
}

void Plugin::unload(std::string_view name) {
    auto found = loaded().find(name);
    if (found == loaded().end()) return;
    Jni::callStatic(kPlugins, "unload", "(Ljava/lang/String;)V", name);
    loaded().erase(found);
}

void Plugin::setDeveloperInfo(const TextMap& info) {
    Jni::callStatic(kPlugins, "configure", "(Ljava/lang/String;[Ljava/lang/String;)V", m_name, info);
}

bool Plugin::call(const char* method, const Parameters& parameters) {
    return callPlugin<bool>(m_name, "call", "(Ljava/lang/String;Ljava/lang/String;[Ljava/lang/Object;)V",
                            method, parameters);
}

std::string Plugin::callText(const char* method, const Parameters& parameters) {
    return callPlugin<std::string>(
        m_name, "callText", "(Ljava/lang/String;Ljava/lang/String;[Ljava/lang/Object;)Ljava/lang/String;",
        method, parameters);
}

bool Plugin::callBool(const char* method, const Parameters& parameters) {
    return callPlugin<bool>(m_name, "callBoolean",
                            "(Ljava/lang/String;Ljava/lang/String;[Ljava/lang/Object;)Z", method, parameters);
}

void AccountPlugin::onResult(int code, const std::string& message, const TextMap&) {
    tell(m_listener, &AccountListener::onActionResult, this, code, message);
}

void PaymentPlugin::onResult(int code, const std::string& message, const TextMap& product) {
    m_paying = false;
    tell(m_listener, &PaymentListener::onPayResult, code, message, product);
}

void SharePlugin::onResult(int code, const std::string& message, const TextMap&) {
    tell(m_listener, &ShareListener::onShareResult, code, message);
}

void AdsPlugin::onResult(int code, const std::string& message, const TextMap&) {
    tell(m_listener, &AdsListener::onAdsResult, code, message);
}

/// Brings what the Java side reports, from whatever thread, to the plug-in.
struct PluginResults {
    template <class T, class Step>
    static void deliver(const std::string& name, Step step) {
        runOnMainThread([name, step] {
            auto found = loaded().find(name);
            Ref<T> plugin(found != loaded().end() ? as<T>(found->second.get()) : nullptr);
            if (plugin) step(*plugin);
        });
    }

    static void result(const std::string& name, int code, const std::string& message,
                       const TextMap& product) {
        deliver<Plugin>(name, [=](Plugin& plugin) { plugin.onResult(code, message, product); });
    }

    static void points(const std::string& name, int points) {
        deliver<AdsPlugin>(
            name, [=](AdsPlugin& plugin) { tell(plugin.m_listener, &AdsListener::onPoints, points); });
    }
};

void PaymentPlugin::pay(const TextMap& product) {
    m_paying = true;
    if (call("pay", {product})) return;
    // It has broken down. What it may have reported before comes first and holds.
    PluginResults::deliver<PaymentPlugin>(getName(), [product](PaymentPlugin& payment) {
        if (payment.m_paying) payment.onResult(PaymentListener::kFailed, "", product);
    });
}

}  // namespace eng

extern "C" {

JNIEXPORT void JNICALL Java_zelk_plugin_Plugins_nativeOnResult(JNIEnv* env, jclass, jstring plugin, jint code,
                                                               jstring message, jobjectArray product) {
    using eng::Jni;
    eng::PluginResults::result(Jni::toText(env, plugin), code, Jni::toText(env, message),
                               Jni::toMap(env, product));
}

JNIEXPORT void JNICALL Java_zelk_plugin_Plugins_nativeOnPoints(JNIEnv* env, jclass, jstring plugin,
                                                               jint points) {
    eng::PluginResults::points(eng::Jni::toText(env, plugin), points);
}
}
