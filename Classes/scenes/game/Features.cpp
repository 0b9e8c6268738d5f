#include "scenes/game/Features.h"

#include "scenes/game/home/HomeView.h"
#include "scenes/game/prize/Prize.h"
#include "scenes/game/pve/Pve.h"
#include "scenes/game/signin/Signin.h"

using namespace navigation;

namespace {

struct Feature {
    NavigationType id;
    eng::Node* (*create)(const FeatureVisit&);
};

/// For a view that needs only its `init()`.
template <class View>
eng::Node* plain(const FeatureVisit&) {
    return eng::create<View>();
}

/// For a view whose `create` takes the game scene.
template <class View>
eng::Node* withDelegate(const FeatureVisit& visit) {
    return View::create(visit.delegate);
}

template <pve::PveFightType type>
eng::Node* campaign(const FeatureVisit&) {
    return Pve::create(type);
}

// A line for each feature, in the order of the ids. A view that needs more gets a function above.
constexpr Feature kFeatures[] = {
    {kNavNIL, withDelegate<HomeView>},
    {kNavHome, withDelegate<HomeView>},
    {kNavPve, campaign<pve::kPveNormal>},
    {NavigationType(13), withDelegate<HomeView>},
    {NavigationType(14), withDelegate<HomeView>},
    {kNavSetting, withDelegate<HomeView>},
    {kNavTreasure, withDelegate<HomeView>},
    {kNavSoul, withDelegate<HomeView>},
    {kNavPrize, plain<Prize>},
    {kNavSignin, plain<Signin>},
    {kNavElite, campaign<pve::kPveElite>},
    {kNavPveActivity, campaign<pve::kPveActivity>},
};

}  // namespace

eng::Node* createFeatureView(const FeatureVisit& visit) {
    for (const Feature& feature : kFeatures)
        if (feature.id == visit.feature) return feature.create(visit);
    return visit.feature > kNavForce ? withDelegate<HomeView>(visit) : nullptr;
}
