/*
 * Turns layouts into nodes: LayoutSource finds the bytes, readLayout builds the nodes with the
 * shared loaders and the caller's own, and the add functions hang the root under a parent.
 */
#include "scenes/game/common/Layouts.h"

#include "components/DCCBReader.h"
#include "scenes/game/common/SharedLoaders.h"

using namespace eng;

LayoutSource::LayoutSource(std::string_view file) : file(file), data(DCCBReader::loadKept(file)) {}

Node* readLayout(Object* owner, LayoutSource layout, OwnLoaders loaders) {
    // Loaders remember things from node to node, so each reading has its own.
    LoaderLibrary* library = sharedLoaders();
    // Must precede the reading, which finds the layout's classes through this library.
    for (const OwnLoader& own : loaders) library->registerLoader(own.className, own.loader);
    auto reader = make<DCCBReader>(library);
    reader->setFileName(layout.file);
    return reader->readNodeGraphFromData(layout.data, owner);
}

Node* addLayoutTo(Node* parent, Object* owner, LayoutSource layout, OwnLoaders loaders, int zOrder) {
    Node* root = readLayout(owner, layout, loaders);
    // Callers get a node even when reading fails; to notice the failure by a null, use readLayout.
    if (!root) root = eng::create<MissingLayout>();
    // The tag is passed along so that the root keeps the one it was read with.
    if (parent) parent->addChild(root, zOrder, root->getTag());
    return root;
}

Node* addLayout(Node* owner, LayoutSource layout, OwnLoaders loaders, int zOrder) {
    return addLayoutTo(owner, owner, layout, loaders, zOrder);
}

Size layoutSize(LayoutSource layout, OwnLoaders loaders) {
    Node* root = readLayout(nullptr, layout, loaders);
    return root ? root->getContentSize() : Size{};
}
