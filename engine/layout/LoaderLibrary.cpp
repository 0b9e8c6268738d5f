#include "layout/LoaderLibrary.h"

#include "layout/Loaders.h"
#include "scene/ColorNode.h"
#include "scene/Layer.h"

namespace eng {

namespace {

template <class Entries>
auto findEntry(Entries& entries, std::string_view className) {
    return std::find_if(entries.begin(), entries.end(),
                        [&](const auto& entry) { return entry.className == className; });
}

}  // namespace

const std::vector<LoaderLibrary::Entry>& LoaderLibrary::engineLoaders() {
    static const std::vector<Entry> loaders = {
        {"Node", Ref<NodeLoader>::adopt(new NodeLoader)},
        {"ColorNode", Ref<NodeLoader>::adopt(new LoaderOf<ColorNode>)},
        {"Layer", Ref<NodeLoader>::adopt(new LayerLoader<Layer>)},
        {"LayoutFile", Ref<NodeLoader>::adopt(new LayoutFileLoader)},
    };
    return loaders;
}

void LoaderLibrary::registerLoader(std::string_view className, NodeLoader* loader) {
    auto found = findEntry(m_entries, className);
    if (found != m_entries.end())
        found->loader = loader;
    else
        m_entries.push_back({std::string(className), loader});
}

NodeLoader* LoaderLibrary::getLoader(std::string_view className) const {
    if (auto found = findEntry(m_entries, className); found != m_entries.end()) return found->loader;
    auto found = findEntry(engineLoaders(), className);
    return found != engineLoaders().end() ? found->loader.get() : nullptr;
}

}  // namespace eng
