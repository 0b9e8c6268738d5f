#pragma once

#include "layout/NodeLoader.h"

/// A box in which the story's persons talk.
class StoryTalk : public eng::Node {
public:
    static StoryTalk* create() { return eng::create<StoryTalk>(); }
};

using StoryTalkLoader = eng::LoaderOf<StoryTalk>;
