#pragma once

#include "layout/NodeLoader.h"

/// Tells whether a warrior stands in front or behind.
class WarriorTypeMark : public eng::Node {
public:
    static WarriorTypeMark* create() { return eng::create<WarriorTypeMark>(); }
};

/// A warrior's small head with stars and level.
class WarriorHeadSmall : public eng::Node {
public:
    static WarriorHeadSmall* create() { return eng::create<WarriorHeadSmall>(); }
};

/// A warrior's head with experience and level, as formations show it.
class WarriorHeadMid : public eng::Node {
public:
    static WarriorHeadMid* create() { return eng::create<WarriorHeadMid>(); }
};

/// The frame of a warrior's colour grade.
class WarriorGradeBg : public eng::Node {
public:
    static WarriorGradeBg* create() { return eng::create<WarriorGradeBg>(); }
};

/// The same behind a head.
class WarriorHeadGradeBg : public eng::Node {
public:
    static WarriorHeadGradeBg* create() { return eng::create<WarriorHeadGradeBg>(); }
};

/// A small head with the levels that the warrior gains.
class WarriorHeadUpLevel : public eng::Node {
public:
    static WarriorHeadUpLevel* create() { return eng::create<WarriorHeadUpLevel>(); }
};

using WarriorTypeMarkLoader = eng::LoaderOf<WarriorTypeMark>;
using WarriorHeadSmallLoader = eng::LoaderOf<WarriorHeadSmall>;
using WarriorHeadMidLoader = eng::LoaderOf<WarriorHeadMid>;
using WarriorGradeBgLoader = eng::LoaderOf<WarriorGradeBg>;
using WarriorHeadGradeBgLoader = eng::LoaderOf<WarriorHeadGradeBg>;
using WarriorHeadUpLevelLoader = eng::LoaderOf<WarriorHeadUpLevel>;
