/*
 * Keeps a map from picture path to batch node for each registered layer name, and two pointers to
 * the layer and the map in use. initWithLayer or setCurrentLayer has to choose a layer first; the
 * calls for a picture then go through that map, and getBatchNode makes a missing node and hangs it
 * on the layer. While either pointer is null, the calls for a picture do nothing.
 */
#include "utils/SPBatchNodeManager.h"

#include <GLES2/gl2.h>

#include <source_location>

#include "core/Log.h"
#include "graphics/ShaderCache.h"

namespace sp {

BatchNodeManager* BatchNodeManager::m_sBatchNodeManager = nullptr;

BatchNodeManager* BatchNodeManager::sharedBatchNodeManager() {
    if (!m_sBatchNodeManager) m_sBatchNodeManager = new BatchNodeManager;
    return m_sBatchNodeManager;
}

BatchNodeManager::BatchNodeManager() {
    setBatchNodeAlphaTestValue(0.5f);
}

bool BatchNodeManager::initWithLayer(eng::Node* layer, const std::string& layerName) {
    auto [found, isNew] = m_layers.try_emplace(layerName);
    // This points into the entry itself. A std::map does not move its entries, so the pointer
    // holds while other layers come and go, and removeBatchNodes clears it before it erases that
    // entry.
    m_batchNodes = &found->second._batchNodeDic;
    if (!isNew) return false;
    found->second.node = layer;
    m_pLayer = layer;
    return true;
}

void BatchNodeManager::setCurrentLayer(const std::string& layerName) {
    auto found = m_layers.find(layerName);
    bool known = eng::check(found != m_layers.end(), "m_pLayer should not be null!");
    // An unknown name clears both pointers, so that later calls do not reach the layer chosen
    // before.
    m_pLayer = known ? found->second.node.get() : nullptr;
    m_batchNodes = known ? &found->second._batchNodeDic : nullptr;
}

void BatchNodeManager::removeBatchNodes(const std::string& layerName) {
    auto found = m_layers.find(layerName);
    if (!eng::check(found != m_layers.end(), "_batchNodeDic should not be null!")) return;
    if (m_batchNodes == &found->second._batchNodeDic) m_batchNodes = nullptr;
    m_pLayer = nullptr;
    m_layers.erase(found);
}

BatchNode* BatchNodeManager::getBatchNode(const std::string& imagePath) {
    if (!m_batchNodes || !m_pLayer) return nullptr;
    if (auto found = m_batchNodes->find(imagePath); found != m_batchNodes->end()) return found->second;
    BatchNode* node = BatchNode::create(imagePath);
    // A failed creation is not entered in the map, so the next call for the path tries again.
    if (node) addBatchNode(imagePath, node, 0);
    return node;
}

void BatchNodeManager::addBatchNode(const std::string& imagePath, BatchNode* node, int zOrder) {
    if (!m_batchNodes || !m_pLayer || node->getParent() == m_pLayer) return;
    (*m_batchNodes)[imagePath] = node;
    addChildBatchNode(node, zOrder);
}

void BatchNodeManager::addChildBatchNode(eng::Node* node, int zOrder) {
    if (m_pLayer) m_pLayer->addChild(node, zOrder);
}

void BatchNodeManager::setBatchNodeZOrder(const std::string& imagePath, int zOrder) {
    if (BatchNode* node = getBatchNode(imagePath)) node->storeZOrder(zOrder);
}

void BatchNodeManager::setBatchNodeBlendFunc(const std::string& imagePath, unsigned source,
                                             unsigned destination) {
    if (BatchNode* node = getBatchNode(imagePath)) node->setBlendFunction({source, destination});
}

void BatchNodeManager::setBatchNodeAlphaTestValue(float threshold) {
    auto program =
        eng::ShaderCache::sharedShaderCache()->programForKey("ShaderPositionTextureColorAlphaTest");
    // The value belongs to the program, which the cache shares by key, and not to one layer.
    program->setUniform("u_alphaThreshold", threshold);
    auto place = std::source_location::current();
    // OpenGL keeps an error until it is asked for, so the one logged here may come from an earlier
    // call.
    if (unsigned error = glGetError())
        eng::logError("OpenGL error 0x%04X in %s %s %d\n", error, place.file_name(),
                      "setBatchNodeAlphaTestValue", int(place.line()));
}

}  // namespace sp
