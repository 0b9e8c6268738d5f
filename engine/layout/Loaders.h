#pragma once

#include "layout/NodeLoader.h"

namespace eng {

// The loaders of the engine's own classes, open to be derived from.

/// Another layout file, named by "ccbFile".
class LayoutFileLoader : public NodeLoader {
public:
    Node* createNode(Node* parent, LayoutReader* reader) override;
    void onLayoutFile(Node* node, const PropertyName& name, Node* value) override;
};

template <class T>
class LayerLoader : public LoaderOf<T> {
public:
    void onCheck(Node* node, const PropertyName& name, bool value) override {
        if (name == "touchEnabled") return this->of(node)->setTouchEnabled(value);
        if (name == "keypadEnabled") return this->of(node)->setKeypadEnabled(value);
        NodeLoader::onCheck(node, name, value);
    }
};

}  // namespace eng
