#pragma once

#include <map>
#include <set>
#include <string>

#include "Element.h"

/// The shared pieces and constants that all XML sources are written with; sample/README.md describes them.
class Kit {
public:
    /// Takes in the children of a <kit>.
    void add(const Element& definitions, Mistakes& mistakes);

    /// The source with its pieces, repetitions and {values} written out. `asked` gets every name that was
    /// looked for in the kit, found or not: the result depends on nothing else.
    Element expand(const Element& source, std::set<std::string>& asked, Mistakes& mistakes) const;
    /// All that the kit says about a name.
    std::string definitionOf(const std::string& name) const;

private:
    class Expander;
    struct Piece {
        Element element;
        /// Without its lines: a piece that only moves in its file stays the same.
        std::string xml;
    };
    std::map<std::string, Piece> m_pieces;
    std::map<std::string, std::string> m_constants;
};
