#pragma once

#include <string>

#include "SPArmature.h"

class ArmatureLoader;

class ArmatureLoaderDelegate {
public:
    virtual ~ArmatureLoaderDelegate() = default;
    /// The armature is in place.
    virtual void loadingFinished(ArmatureLoader* loader) = 0;
};

/// Stands in for an armature while its file loads, and then shows it playing its first movement.
class ArmatureLoader : public eng::Node {
public:
    /// A file that is loaded already shows at once.
    void load(const std::string& imagePath, const std::string& skeletonName, const std::string& armatureName,
              bool highQuality);
    void loadingCallBack();
    void showLoading();
    void hideLoading();

    /// Null until it is loaded.
    sp::Armature* getArmature() const { return m_pArmature; }
    virtual ArmatureLoaderDelegate* getDelegate() const { return m_pDelegate; }
    virtual void setDelegate(ArmatureLoaderDelegate* delegate) { m_pDelegate = delegate; }

private:
    eng::WeakRef<ArmatureLoaderDelegate> m_pDelegate;
    eng::Ref<sp::Armature> m_pArmature;
    std::string m_skeletonName, m_armatureName;
    eng::Ref<eng::Node> m_pLoading;
};
