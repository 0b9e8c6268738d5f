// What the phone's application calls. Everything but JNI_OnLoad runs on the thread that draws.

#include "AppDelegate.h"
#include "files/Files.h"
#include "graphics/Renderer.h"
#include "java/Jni.h"
#include "scene/Director.h"

using eng::Application;
using eng::Director;
using eng::Files;
using eng::Jni;

namespace {

// Android's own key codes for the back and menu keys.
constexpr jint kBackKey = 4;
constexpr jint kMenuKey = 82;

eng::TouchDispatcher& touches() {
    return Director::shared().getTouchDispatcher();
}

}  // namespace

// Builds the name by which Java finds the function: nativeInit becomes
// Java_zelk_lib_GameRenderer_nativeInit. Package, class and method must be spelled alike on both
// sides.
#define RENDERER(name) JNIEXPORT void JNICALL Java_zelk_lib_GameRenderer_##name

extern "C" {

// Java calls this when it loads the library, before any other function here. The machine is kept
// for later calls into Java, and the result names the JNI version needed.
JNIEXPORT jint JNI_OnLoad(JavaVM* machine, void*) {
    Jni::setVirtualMachine(machine);
    return JNI_VERSION_1_4;
}

// Has to come before anything looks for a file.
RENDERER(nativeSetPaths)(JNIEnv* env, jclass, jstring resources, jstring writable) {
    Files::shared().setResourceRoot(Jni::toText(env, resources));
    Files::shared().setWritablePath(Jni::toText(env, writable));
}

RENDERER(nativeInit)(JNIEnv*, jclass, jint width, jint height) {
    Director& director = Director::shared();
    // A second surface means that the first one's context, with everything in it, was lost.
    if (director.hasOpenGLView()) return eng::Renderer::shared().restoreContext();
    // Set before the application starts, so that its start-up code finds the real size.
    director.getView().setFrameSize({float(width), float(height)});
    Application::run(eng::make<AppDelegate>());
}

RENDERER(nativeRender)(JNIEnv*, jclass) {
    Director::shared().drawFrame();
}

RENDERER(nativeTouchesBegin)(JNIEnv*, jclass, jint id, jfloat x, jfloat y) {
    // The id tells fingers apart and ties a touch's later moves and its end to this beginning.
    touches().touchBegan(id, {x, y});
}

RENDERER(nativeTouchesMoved)(JNIEnv*, jclass, jint id, jfloat x, jfloat y) {
    touches().touchMoved(id, {x, y});
}

RENDERER(nativeTouchesEnd)(JNIEnv*, jclass, jint id, jfloat x, jfloat y) {
    touches().touchEnded(id, {x, y});
}

RENDERER(nativeTouchesCancel)(JNIEnv*, jclass, jint id, jfloat x, jfloat y) {
    touches().touchCancelled(id, {x, y});
}

RENDERER(nativeKeyDown)(JNIEnv*, jclass, jint key) {
    // Other keys are ignored.
    if (key == kBackKey) Director::shared().getKeyDispatcher().backClicked();
    if (key == kMenuKey) Director::shared().getKeyDispatcher().menuClicked();
}

RENDERER(nativeOnPause)(JNIEnv*, jclass) {
    // Android can pause or resume before nativeInit has started an application, hence the test.
    if (Application* application = Application::shared()) application->onBackground();
}

RENDERER(nativeOnResume)(JNIEnv*, jclass) {
    if (Application* application = Application::shared()) application->onForeground();
}
}
