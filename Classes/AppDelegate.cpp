#include "AppDelegate.h"

#include "graphics/ColorLayer.h"
#include "graphics/Label.h"
#include "scene/Director.h"

using eng::Director;

namespace {

/// Shows where the last touch was.
class TouchLayer : public eng::ColorLayer {
public:
    bool init() override {
        if (!initWithColor({40, 60, 90, 255})) return false;
        m_label = eng::Label::create("战士", "Droid Sans Fallback", 48);
        moveTo({getContentSize().width / 2, getContentSize().height / 2});
        addChild(m_label);
        setTouchEnabled(true);
        return true;
    }
    bool onTouchBegan(eng::Touch* touch, eng::Event*) override {
        moveTo(touch->getLocation());
        return true;
    }

private:
    void moveTo(eng::Point place) { m_label->setPosition(place); }
    eng::Label* m_label = nullptr;
};

}  // namespace

bool AppDelegate::onLaunch() {
    Director& director = Director::shared();
    director.attachOpenGLView();
    director.getView().setDesignResolution({640, 1136}, eng::ResolutionPolicy::FixedWidth);
    auto scene = eng::Scene::create();
    scene->addChild(eng::create<TouchLayer>());
    director.runScene(scene);
    return true;
}

void AppDelegate::onBackground() {
    Director::shared().stopAnimation();
}

void AppDelegate::onForeground() {
    Director::shared().startAnimation();
}
