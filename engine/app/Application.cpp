/*
 * Stores the application in a static reference before launching it, so that onLaunch can already
 * reach it through shared.
 */
#include "app/Application.h"

#include "core/Log.h"

namespace eng {

namespace {
StaticRef<Application> s_application;
}

void Application::run(Application* application) {
    s_application = application;
    if (!application->onLaunch()) logError("the game did not start");
}

Application* Application::shared() {
    return s_application;
}

}  // namespace eng
