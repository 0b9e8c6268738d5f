#pragma once

#include "layout/LayoutReader.h"
#include "layout/Loaders.h"

/// Reads the game's layouts, which are shipped enciphered. Names are given without ".ccbi".
///
///     eng::Node* root = eng::make<DCCBReader>(standardLoaders())->readNodeGraphFromFile("ui/ccb/nav", this);
class DCCBReader : public eng::LayoutReader {
public:
    using LayoutReader::LayoutReader;

    using LayoutReader::readNodeGraphFromFile;
    eng::Node* readNodeGraphFromFile(std::string_view file, eng::Object* owner,
                                     eng::Size parentSize) override;

    /// The bytes of a layout, from which a list builds all its rows; null when it is missing.
    static eng::Data* load(std::string_view file);
    /// The same, read only once until the game's files change.
    static eng::Data* loadKept(std::string_view file);
};

/// Stands where a layout of a screen is missing or damaged. The screen works without it, but nobody is shown
/// one that may lack its way out: `openPopup` passes over it, for example.
class MissingLayout : public eng::Node {};
/// Whether one stands right in the screen, not only in a part of it.
bool lacksLayout(const eng::Node* screen);

/// Another layout inside one.
class DCCBFileLoader : public eng::LayoutFileLoader {
public:
    static DCCBFileLoader* loader() { return eng::make<DCCBFileLoader>(); }
    eng::Node* readLayoutFile(std::string_view file, eng::Node* parent, eng::LayoutReader* reader) override;
};

/// A scroll view whose container is another layout.
class DCCScrollViewLoader : public eng::ScrollViewLoader {
public:
    static DCCScrollViewLoader* loader() { return eng::make<DCCScrollViewLoader>(); }
    eng::Node* readLayoutFile(std::string_view file, eng::Node* parent, eng::LayoutReader* reader) override;
};

/// A fresh library with the engine's classes and all widgets of this folder. Screens add their own classes.
eng::LoaderLibrary* standardLoaders();
