/*
 * Finds, deciphers and caches the game's layouts and feeds them to the engine's reader. A screen's
 * own layout is read afresh, while layouts nested in it go through the cache of `loadKept`. The
 * loaders at the end tie the class names used in layouts to the widgets that are built for them.
 */
#include "components/DCCBReader.h"

#include <map>

#include "components/DButton.h"
#include "components/DMenuItemImageSound.h"
#include "components/DProgressBar.h"
#include "components/DSprite.h"
#include "components/SNAdaptiveNode.h"
#include "components/gui/UIAnimate.h"
#include "components/label/RichLabelTTF.h"
#include "core/Log.h"
#include "files/Files.h"
#include "utils/Cipher.h"

using namespace eng;

namespace {

/// Named without its extension.
Data* readLayout(std::string_view file) {
    std::string bytes = readEnciphered(std::string(file) + ".ccbi", layoutKey());
    // An empty result counts as a missing layout: it is logged, and the caller gets null.
    if (!bytes.empty()) return Data::create({bytes.begin(), bytes.end()});
    logError("no layout %s", std::string(file).c_str());
    return nullptr;
}

Node* readNestedLayout(std::string_view file, Node* parent, LayoutReader* reader) {
    // Held for the whole read, since the cache may let go of its own reference meanwhile.
    Ref<Data> layout = DCCBReader::loadKept(file);
    // Made from the outer reader, but with a file name of its own, so the outer one keeps its
    // name.
    auto nested = make<DCCBReader>(reader);
    nested->setFileName(file);
    return nested->readNestedData(layout, parent);
}

}  // namespace

Data* DCCBReader::load(std::string_view file) {
    if (file.empty()) return nullptr;
    // Cuts the five characters of the extension, which `readLayout` adds again: "ui/ccb/nav.ccbi"
    // and "ui/ccb/nav" read the same file.
    return readLayout(file.ends_with(".ccbi") ? file.substr(0, file.size() - 5) : file);
}

// Layouts are kept under the name as it was given, so one file asked for with and without
// extension is kept twice. The cache owns the result; hold it in a `Ref` to use it beyond the next
// change of files.
Data* DCCBReader::loadKept(std::string_view file) {
    static std::map<std::string, Ref<Data>, std::less<>> kept;
    static unsigned generation = 0;
    // A new generation means that files have changed, so all kept layouts go at once.
    if (generation != Files::shared().getGeneration()) kept.clear();
    generation = Files::shared().getGeneration();

    if (auto found = kept.find(file); found != kept.end()) return found->second;
    // Only a dot after the last slash starts an extension: "ui/nav.ccb" becomes "ui/nav", while
    // "ui.x/nav" stays whole.
    size_t dot = file.find_last_of("./");
    bool hasExtension = dot != file.npos && file[dot] == '.';
    Data* layout = readLayout(hasExtension ? file.substr(0, dot) : file);
    // A missing layout is not remembered, so the next call looks for it again.
    if (layout) kept.emplace(file, layout);
    return layout;
}

Node* DCCBReader::readNodeGraphFromFile(std::string_view file, Object* owner, Size parentSize) {
    setFileName(file);
    return readNodeGraphFromData(load(file), owner, parentSize);
}

// Looks at direct children only. No screen at all counts as lacking nothing.
bool lacksLayout(const Node* screen) {
    if (!screen) return false;
    for (Node* part : screen->getChildren())
        if (as<MissingLayout>(part)) return true;
    return false;
}

Node* DCCBFileLoader::readLayoutFile(std::string_view file, Node* parent, LayoutReader* reader) {
    return readNestedLayout(file, parent, reader);
}

Node* DCCScrollViewLoader::readLayoutFile(std::string_view file, Node* parent, LayoutReader* reader) {
    if (reader->getOwner()) log("DDD");
    return readNestedLayout(file, parent, reader);
}

// Builds a new library at each call, so classes that one screen adds do not reach another.
// `DMenuItemImageSound` and `DMenuItemSound` are two names for the same loader.
LoaderLibrary* standardLoaders() {
    LoaderLibrary* library = LoaderLibrary::create();
    library->registerLoader("DButton", DButtonLoader::loader());
    library->registerLoader("DButtonSelect", DButtonSelectLoader::loader());
    library->registerLoader("DMenuItemImageSound", DMenuItemImageSoundLoader::loader());
    library->registerLoader("DMenuItemSound", DMenuItemImageSoundLoader::loader());
    library->registerLoader("UIAnimate", UIAnimateLoader::loader());
    library->registerLoader("DProgressBar", DProgressBarLoader::loader());
    library->registerLoader("DSprite", DSpriteLoader::loader());
    library->registerLoader("LayoutFile", DCCBFileLoader::loader());
    library->registerLoader("ScrollView", DCCScrollViewLoader::loader());
    library->registerLoader("RichLabelTTF", RichLabelTTFLoader::loader());
    library->registerLoader("SNAdaptiveNode", SNAdaptiveNodeLoader::loader());
    library->registerLoader("SNAdaptiveScale9Sprite", SNAdaptiveScale9SpriteLoader::loader());
    return library;
}
