#pragma once

#include <deque>
#include <string>
#include <string_view>

#include "components/DLayer.h"
#include "components/label/RichLabelTTF.h"
#include "core/Values.h"

class DMarqueeViewDataSouce {
public:
    virtual ~DMarqueeViewDataSouce() = default;
    /// The next piece of news; null when there is none.
    virtual eng::String* getMarqueeText() = 0;
};

/// A line of news that moves from right to left. Two labels take turns; whenever one needs a text, it asks
/// the data source first and then goes through the last texts again.
class DMarqueeView : public DLayer {
public:
    static DMarqueeView* create(int width);
    /// The font size is meant for a screen 320 points wide.
    static DMarqueeView* create(int width, eng::Color3 color, std::string_view fontName, float fontSize);
    bool init() override;
    virtual bool initWithWidth(int width);
    virtual bool initWithWidthAndFont(int width, eng::Color3 color, std::string_view fontName,
                                      float fontSize);

    /// The oldest text goes when there are too many.
    void addString(std::string_view text);
    void addString(eng::String* text) {
        if (text) addString(text->get());
    }
    /// Drops the oldest texts above that number. Later ones are kept up to `getStack`.
    void setStack(unsigned count);
    virtual unsigned getStack() const { return m_stack; }
    void setDataSource(DMarqueeViewDataSouce* source) { m_dataSource = source; }

    /// Points a second.
    virtual int getSpeed() const { return m_speed; }
    virtual void setSpeed(int speed) { m_speed = speed; }
    /// Between the end of a text and the next one.
    virtual int getPadding() const { return m_padding; }
    virtual void setPadding(int padding) { m_padding = padding; }
    /// With the next frame both labels take new texts.
    virtual bool getFirst() const { return m_first; }
    virtual void setFirst(bool first) { m_first = first; }

    void onEnter() override;
    void onExit() override;
    void update(float seconds) override;

private:
    std::string nextText();

    int m_speed = 40;
    int m_padding = 0;
    unsigned m_stack = 10;
    bool m_first = true;
    std::deque<std::string> m_texts;
    /// The place of the text that was shown last.
    int m_shown = -1;
    eng::Ref<RichLabelTTF> m_leading, m_following;
    eng::WeakRef<DMarqueeViewDataSouce> m_dataSource;
};
