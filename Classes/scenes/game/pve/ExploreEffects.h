// The two effects of a step on a map. Each blocks touches for one run of its animation, then calls back and
// goes; with the next frame when the animation is missing.
#pragma once

#include "components/DEffectNode.h"
#include "graphics/Sprite.h"

namespace pve {
class MapInfo;
}
namespace settlement {
class SettlementInfoPve;
}
namespace sp {
class Armature;
}

class ExploreEffectBase : public DEffectNode {
protected:
    /// Starts the animation in the middle of the design and gives it, for the caller to add. May be null.
    sp::Armature* play(const std::string& name);

private:
    void animateEnd();
};

/// The walk over the chapter's scene.
class ExploreEffect : public ExploreEffectBase {
public:
    static ExploreEffect* create(const pve::MapInfo* map);
    using DEffectNode::init;
    virtual bool init(const pve::MapInfo* map);

    /// Lays its scene over the one that the map's details show.
    void setOffset(eng::Point offset, float scale);

private:
    eng::Ref<eng::Sprite> m_scene;
};

/// The coins and the experience that a step has brought. Popups, such as that of a new level, wait for its
/// end.
class ExploreResultEffect : public ExploreEffectBase {
public:
    static ExploreResultEffect* create(const settlement::SettlementInfoPve* result);
    using DEffectNode::init;
    virtual bool init(const settlement::SettlementInfoPve* result);
    void onEnter() override;
    void onExit() override;
};
