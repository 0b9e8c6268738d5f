// Which root view a feature id leads to.
#pragma once

#include <vector>

#include "scene/Node.h"
#include "scenes/game/NavigationDelegate.h"

/// What the maker of a root view is told of the navigation.
struct FeatureVisit {
    navigation::NavigationType feature;
    NavigationDelegate* delegate;
    eng::Object* userObject;
    bool showEqu;
    /// The feature that is left and its root view, which a maker may give back to keep it on the screen.
    navigation::NavigationType previous;
    eng::Node* previousView;
};

/// Null when the feature has no view, or cannot make it.
eng::Node* createFeatureView(const FeatureVisit& visit);

/// What the player knows the feature as, without blanks: "BattleArrays" for `kNavMatrix`. Empty when it has
/// no view.
const char* featureName(navigation::NavigationType feature);

/// Whether the feature is to be opened anew when the data of a new day has come, since its screens hold
/// records that the daily reset drops.
bool isOpenedAnewEachDay(navigation::NavigationType feature);

/// For a page that itself shows what a battle has brought, and for the root view around it, which is opened
/// anew only when that is read.
class BattleResultView {
public:
    virtual ~BattleResultView() = default;
    virtual bool showsBattleResult() const = 0;
};

/// Every feature that has a root view of its own, and the hub.
std::vector<navigation::NavigationType> featuresWithView();
