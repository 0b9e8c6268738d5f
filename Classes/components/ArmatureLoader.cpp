/*
 * Loads an armature's file in the background and swaps a loading animation for the finished
 * armature. A cached file and one that has just arrived both end in `loadingCallBack`, which
 * builds from the names that `load` stored.
 */
#include "components/ArmatureLoader.h"

#include "managers/ResourceManager.h"
#include "utils/SPArmatureDataManager.h"

void ArmatureLoader::load(const std::string& imagePath, const std::string& skeletonName,
                          const std::string& armatureName, bool highQuality) {
    // Takes away the previous armature and also a loading animation that is still showing.
    removeAllChildren();
    m_pArmature = nullptr;
    // Kept in members because the callback gets no arguments. After two loads in a row it builds
    // what was asked for last.
    m_skeletonName = skeletonName;
    m_armatureName = armatureName;
    auto manager = sp::ArmatureDataManager::sharedArmatureDataManager();
    if (manager->hasCache(imagePath, skeletonName)) return loadingCallBack();
    showLoading();
    manager->addArmatureFileInfoAsync(imagePath, skeletonName, {this, &ArmatureLoader::loadingCallBack},
                                      highQuality);
}

void ArmatureLoader::showLoading() {
    // Calling this twice leaves one animation, not two.
    hideLoading();
    m_pLoading = ResourceManager::sharedResourceManager()->getUIAnimate("loading");
    if (!m_pLoading) return;
    m_pLoading->setPosition(0, 100);
    m_pLoading->setScale(0.5f);
    addChild(m_pLoading);
}

void ArmatureLoader::hideLoading() {
    if (m_pLoading) m_pLoading->removeFromParent();
    m_pLoading = nullptr;
}

void ArmatureLoader::loadingCallBack() {
    auto armature = sp::Armature::create(m_skeletonName, m_armatureName, sp::BATCHNODE_ZORDER, true);
    // The loading animation stays when there is nothing to take its place.
    if (!armature) return;
    hideLoading();
    if (m_pArmature) m_pArmature->removeFromParent();
    armature->getAnimation()->playByIndex(0);
    m_pArmature = armature;
    addChild(armature);
    // Told last, so the delegate can already fetch the armature from the loader.
    if (ArmatureLoaderDelegate* delegate = m_pDelegate) delegate->loadingFinished(this);
}
