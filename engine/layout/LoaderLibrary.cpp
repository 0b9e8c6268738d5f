/*
 * Turns the class name of a layout node into the loader that makes it. A lookup goes through the
 * library's own registrations first and then through one table of engine loaders that the
 * libraries share. Registering changes the library's own list alone, so one library can replace an
 * engine class without touching another.
 */
#include "layout/LoaderLibrary.h"

#include "layout/Loaders.h"

namespace eng {

namespace {

template <class Entries>
auto findEntry(Entries& entries, std::string_view className) {
    // Gives the end iterator for an unknown name, so callers compare with end() before they use
    // the result.
    return std::find_if(entries.begin(), entries.end(),
                        [&](const auto& entry) { return entry.className == className; });
}

}  // namespace

const std::vector<LoaderLibrary::Entry>& LoaderLibrary::engineLoaders() {
    // Built on the first call and kept from then on. The loader objects are shared too, so state
    // put into one would show in every library.
    static const std::vector<Entry> loaders = {
        entry<NodeLoader>("Node"),
        entry<LoaderOf<ColorNode>>("ColorNode"),
        entry<LayerLoader<>>("Layer"),
        entry<LayerLoader<ColorLayer>>("ColorLayer"),
        entry<GradientLayerLoader>("GradientLayer"),
        entry<SpriteLoader<>>("Sprite"),
        entry<NineSliceSpriteLoader<>>("NineSliceSprite"),
        entry<LabelLoader>("Label"),
        entry<BitmapLabelLoader>("BitmapLabel"),
        entry<ParticleSystemLoader>("ParticleSystem"),
        entry<LayerLoader<Menu>>("Menu"),
        entry<MenuItemLoader<>>("MenuItem"),
        entry<ImageMenuItemLoader<>>("ImageMenuItem"),
        entry<ControlButtonLoader>("ControlButton"),
        entry<ScrollViewLoader>("ScrollView"),
        entry<LayoutFileLoader>("LayoutFile"),
    };
    return loaders;
}

void LoaderLibrary::registerLoader(std::string_view className, NodeLoader* loader) {
    // Replacing in place keeps each name once in m_entries, which is why the first match in a
    // search is also the latest registration.
    auto found = findEntry(m_entries, className);
    if (found != m_entries.end())
        found->loader = loader;
    else
        m_entries.push_back({std::string(className), loader});
}

NodeLoader* LoaderLibrary::getLoader(std::string_view className) const {
    // A match ends the search even when its loader is null. After unregisterLoader("Sprite") this
    // returns null and the engine's "Sprite" is not reached.
    if (auto found = findEntry(m_entries, className); found != m_entries.end()) return found->loader;
    auto found = findEntry(engineLoaders(), className);
    return found != engineLoaders().end() ? found->loader.get() : nullptr;
}

}  // namespace eng
