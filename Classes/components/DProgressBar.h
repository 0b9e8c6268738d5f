#pragma once

#include <map>
#include <string_view>

#include "components/DMaskedSprite.h"
#include "layout/NodeLoader.h"

/// A bar that fills from the left: its picture slides along behind a mask, so that its right end always shows
/// at the front. Values go from 0 to 1.
class DProgressBar : public eng::Node {
public:
    static DProgressBar* create(eng::Sprite* background, DMaskedSprite* bar);
    static DProgressBar* create(std::string_view backgroundFile, std::string_view barFile,
                                std::string_view maskFile);
    /// Without pictures; a layout sets them afterwards.
    bool init() override;
    virtual bool initWithSprites(eng::Sprite* background, DMaskedSprite* bar);

    void setBgSpriteFrame(eng::SpriteFrame* frame);
    void setBarSpriteFrame(eng::SpriteFrame* frame);
    /// The frame's whole texture becomes the mask.
    void setMaskSpriteFrame(eng::SpriteFrame* frame);
    /// The bar's colour from that many percent on.
    void setColorWithPercent(eng::Color3 color, int percent);

    /// The last value that was set, also while the bar is still on its way there.
    virtual float getPercent() const { return m_percent; }
    /// Ends every other action of the bar.
    virtual void setPercent(float value, float duration);
    /// The same with a flash that rides at the front and then fades. With `wrap` the bar first fills up and
    /// begins anew, as after a new level; each of the two ways takes the whole duration.
    virtual void setPercentWithFlash(float value, float duration, int wrap, bool showFlash);
    virtual void OnFlashEnd();

    /// A preview over the bar that breathes until the next value is set. It shows while shining is on.
    virtual void setPercentWithShine(float value);
    void setShining(bool shining);

    // What the bar's actions drive.
    void needsLayout(float value);
    void shining(float opacity);

    void onEnter() override;

private:
    void center(eng::Sprite* part);
    void slide(DMaskedSprite* part, float value);
    void colorBar(float value);

    eng::Ref<eng::Sprite> m_background;
    eng::Ref<DMaskedSprite> m_bar, m_shine;
    eng::Ref<eng::ColorNode> m_flash;
    std::map<int, eng::Color3> m_colors;
    float m_percent = 1;
    /// Where the bar is now.
    float m_value = 1;
};

class DProgressBarLoader : public eng::LoaderOf<DProgressBar> {
public:
    static DProgressBarLoader* loader() { return eng::make<DProgressBarLoader>(); }
    void onSpriteFrame(eng::Node* node, const eng::PropertyName& name, eng::SpriteFrame* value) override;
};
