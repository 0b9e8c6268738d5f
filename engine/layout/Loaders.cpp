#include "layout/Loaders.h"

#include "layout/LayoutFile.h"

namespace eng {

Node* LayoutFileLoader::createNode(Node*, LayoutReader*) {
    return LayoutFile::create();
}

void LayoutFileLoader::onLayoutFile(Node* node, const PropertyName& name, Node* value) {
    if (name == "ccbFile") return static_cast<LayoutFile*>(node)->setContentNode(value);
    NodeLoader::onLayoutFile(node, name, value);
}

}  // namespace eng
