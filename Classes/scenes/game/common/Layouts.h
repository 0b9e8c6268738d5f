// Building the layouts of screens, popups and rows.
#pragma once

#include <initializer_list>
#include <string_view>

#include "core/Values.h"
#include "layout/Loaders.h"

/// A layout by its name, without ".ccbi", or by its bytes. A named one is read from its file only once, so
/// each row of a list may name its own.
class LayoutSource {
public:
    LayoutSource(std::string_view file);
    LayoutSource(const char* file) : LayoutSource(std::string_view(file)) {}
    LayoutSource(const std::string& file) : LayoutSource(std::string_view(file)) {}
    LayoutSource(const eng::Data* data) : data(data) {}
    LayoutSource(const eng::Ref<eng::Data>& data) : data(data) {}

    std::string_view file;
    const eng::Data* data;
};

/// A class that a layout names beside the shared ones.
struct OwnLoader {
    std::string_view className;
    eng::NodeLoader* loader;
};
using OwnLoaders = std::initializer_list<OwnLoader>;

/// For a widget that takes only the properties of its base: `loaderOf<GuildHead>("GuildHead")`.
template <class Widget>
OwnLoader loaderOf(std::string_view className) {
    if constexpr (std::is_base_of_v<eng::Layer, Widget>)
        return {className, eng::make<eng::LayerLoader<Widget>>()};
    else if constexpr (std::is_base_of_v<eng::Sprite, Widget>)
        return {className, eng::make<eng::SpriteLoader<Widget>>()};
    else
        return {className, eng::make<eng::LoaderOf<Widget>>()};
}

// The owner gets the layout's named nodes and buttons:
//
//     if (!DLayer::init() || !addLayout(this, "SN_ui/ccb/mail/mail")) return false;

/// Both give the root, or a `MissingLayout` in its place.
eng::Node* addLayout(eng::Node* owner, LayoutSource layout, OwnLoaders loaders = {}, int zOrder = 0);
eng::Node* addLayoutTo(eng::Node* parent, eng::Object* owner, LayoutSource layout, OwnLoaders loaders = {},
                       int zOrder = 0);
/// Adds the root nowhere, and gives null without such a layout. The owner may be null.
eng::Node* readLayout(eng::Object* owner, LayoutSource layout, OwnLoaders loaders = {});

/// The size of a layout's root, such as that of a list's rows.
eng::Size layoutSize(LayoutSource layout, OwnLoaders loaders = {});
