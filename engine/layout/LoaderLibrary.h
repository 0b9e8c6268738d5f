#pragma once

#include <string>
#include <vector>

#include "layout/NodeLoader.h"

namespace eng {

/// Which loader makes the nodes of a class that a layout names.
class LoaderLibrary : public Object {
public:
    /// Knows the engine's own classes.
    static LoaderLibrary* create() { return make<LoaderLibrary>(); }

    /// The last registration of a name counts.
    void registerLoader(std::string_view className, NodeLoader* loader);
    /// The class is unknown from then on, even if it is one of the engine's.
    void unregisterLoader(std::string_view className) { registerLoader(className, nullptr); }
    NodeLoader* getLoader(std::string_view className) const;

private:
    struct Entry {
        std::string className;
        Ref<NodeLoader> loader;
    };
    template <class Loader>
    static Entry entry(const char* className) {
        return {className, Ref<NodeLoader>::adopt(new Loader)};
    }
    /// All libraries share them.
    static const std::vector<Entry>& engineLoaders();

    std::vector<Entry> m_entries;
};

}  // namespace eng
