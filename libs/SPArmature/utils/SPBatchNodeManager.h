#pragma once

#include <map>
#include <string>
#include <string_view>

#include "display/SPBatchNode.h"

namespace sp {

/// Shares batch nodes out among the armatures of a layer that show the same file. Only layers that were
/// registered have any.
class BatchNodeManager {
public:
    static BatchNodeManager* sharedBatchNodeManager();
    BatchNodeManager();

    /// Makes the layer the present one. False when the name is taken: then only its batch nodes are the
    /// present ones.
    bool initWithLayer(eng::Node* layer, const std::string& layerName);
    void setCurrentLayer(const std::string& layerName);
    eng::Node* getCurrentLayer() const { return m_pLayer; }
    /// Forgets a layer; its batch nodes stay on it.
    void removeBatchNodes(const std::string& layerName);

    /// The present layer's node for a picture, which is made when it is missing. Null without layer or
    /// picture.
    BatchNode* getBatchNode(const std::string& imagePath);
    void addBatchNode(const std::string& imagePath, BatchNode* node, int zOrder);
    void addChildBatchNode(eng::Node* node, int zOrder);
    void setBatchNodeZOrder(const std::string& imagePath, int zOrder);
    void setBatchNodeBlendFunc(const std::string& imagePath, unsigned source, unsigned destination);
    /// Pixels whose alpha is not above the threshold are left out where depth decides.
    void setBatchNodeAlphaTestValue(float threshold);

private:
    using BatchNodes = std::map<std::string, eng::Ref<BatchNode>>;
    struct Layer {
        eng::Ref<eng::Node> node;
        BatchNodes _batchNodeDic;
    };

    static BatchNodeManager* m_sBatchNodeManager;
    std::map<std::string, Layer> m_layers;
    BatchNodes* m_batchNodes = nullptr;
    eng::Node* m_pLayer = nullptr;
};

}  // namespace sp
