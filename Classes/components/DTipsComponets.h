#pragma once

#include <string>
#include <string_view>

#include "scene/Node.h"

/// Short texts that float over the screen for a while and fade: the newest stands in the middle of the
/// parent, older ones above it. Its children are the rows, the oldest first.
class DTipsComponets : public eng::Node {
public:
    /// Null without a row, a font name or a font size.
    static DTipsComponets* create(int maxRows, int seconds, std::string_view fontName, int fontSize,
                                  eng::Color3 color);
    using Node::init;
    virtual bool init(int maxRows, int seconds, std::string_view fontName, int fontSize, eng::Color3 color);

    /// Takes the place of the oldest text when there are too many.
    virtual void append(std::string_view text) { append(text, m_color); }
    virtual void append(std::string_view text, eng::Color3 color);

    void onEnter() override;

private:
    eng::Node* createRow(std::string_view text, eng::Color3 color);
    void onFaded(eng::Node* label);
    void stackRows();

    size_t m_maxRows = 0;
    float m_seconds = 0;
    std::string m_fontName;
    float m_fontSize = 0;
    eng::Color3 m_color;
};
