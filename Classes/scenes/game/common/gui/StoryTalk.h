#pragma once

#include "scene/Node.h"

/// A box in which the story's persons talk.
class StoryTalk : public eng::Node {
public:
    static StoryTalk* create() { return eng::create<StoryTalk>(); }
};
