/*
 * Turns one source into the files the game reads, by its extension: tables and scripts are
 * enciphered, XML is expanded with the kit and given to an XmlSource, anything else passes
 * unchanged. XmlSource chooses what to make by the kind of element and gathers files and mistakes
 * side by side. A single mistake discards all files of that source.
 */
#include "Sources.h"

#include "Animations.h"
#include "ArmatureWriter.h"
#include "Arrangement.h"
#include "Kit.h"
#include "LayoutCompiler.h"
#include "Mistakes.h"
#include "Pictures.h"
#include "Sounds.h"
#include "utils/Cipher.h"

namespace fs = std::filesystem;

namespace {

/// The lines of a table end at carriage returns.
std::string withCarriageReturns(const std::string& text) {
    // A text that has carriage returns already is left alone, so none are doubled; otherwise each
    // line break gets one in front.
    if (text.find('\r') != text.npos) return text;
    std::string result;
    for (char c : text) {
        if (c == '\n') result += '\r';
        result += c;
    }
    return result;
}

class XmlSource {
public:
    explicit XmlSource(const fs::path& path) : mistakes(path), m_path(path) {}

    // A skeleton or layout is the whole source and takes its name from the file: "ui/shop.xml"
    // makes "shop". The children of the two collecting kinds carry their own names. Any other root
    // is taken for a layout.
    void make(const Element& root) {
        std::string name = m_path.stem();
        if (root.kind == "skeleton") return add(root, name + ".png", writeArmature(root, mistakes));
        if (root.kind != "resources" && root.kind != "pictures") return addLayout(root, name);
        for (auto& resource : root.children) addResource(resource);
    }

    Mistakes mistakes;
    MadeFiles files;

private:
    void addResource(const Element& one) {
        std::string name = one.text("name"), png = name + ".png";
        if (name.empty()) return mistakes.add(one.line, one.kind + " needs a name");
        if (one.kind == "picture") return add(one, png, drawPicture(one, mistakes).toBytes());
        if (one.kind == "animation") return add(one, png, writeArmature(toSkeleton(one, mistakes), mistakes));
        // The game asks for every sound as ".mp3"; players go by what a file holds.
        if (one.kind == "sound") return add(one, name + ".mp3", synthesise(one, mistakes));
        // A layout with no child or several falls through to the "no resource" mistake below.
        if (one.kind == "layout" && one.children.size() == 1) return addLayout(one.children[0], name);
        if (one.kind != "font") return mistakes.add(one.line, "no resource: " + one.kind);
        // The description gets the bare file name, as both files land in the same folder: for
        // "fonts/big" it is "big.png".
        auto font = drawFont(one, fs::path(png).filename(), mistakes);
        add(one, name + ".fnt", font.description);
        add(one, png, font.picture.toPng());
    }

    // Works on a copy, because arrange changes the tree before it is compiled. Mistakes of earlier
    // resources in the same source stop it too, as the result would be discarded anyway.
    void addLayout(Element root, const std::string& name) {
        arrange(root, mistakes);
        if (mistakes.any()) return;
        auto layout = compileLayout(root.toXml(), mistakes.fileName());
        if (!layout) return mistakes.add(root.line, "no layout: " + name);
        add(root, name + ".ccbi" + std::string(kEnciphered), EncodeAES(layoutKey(), *layout));
    }

    void add(const Element& source, const std::string& name, const auto& bytes) {
        // Names count from the folder of the source. In "ui/a.xml", "../b" becomes "b" and is
        // accepted, while "../../b" still begins with ".." and is refused, so nothing is written
        // outside the target.
        fs::path path = (m_path.parent_path() / name).lexically_normal();
        if (path.is_absolute() || *path.begin() == "..")
            return mistakes.add(source.line, "lies outside: " + name);
        // Finds clashes within one source; the first file stays. Clashes between sources are found
        // by the Packer in Resources.cpp.
        if (!files.try_emplace(path, bytes.begin(), bytes.end()).second)
            mistakes.add(source.line, "made twice: " + name);
    }

    fs::path m_path;
};

}  // namespace

std::optional<MadeFiles> makeFiles(const fs::path& path, const std::string& content, const Kit& kit,
                                   std::set<std::string>& asked) {
    // The suffix is appended to the whole name, so the old extension stays in front of it.
    fs::path kind = path.extension(), enciphered = fs::path(path) += kEnciphered;
    if (kind == ".txt") return MadeFiles{{enciphered, EncodeAES(tableKey(), withCarriageReturns(content))}};
    if (kind == ".lua") return MadeFiles{{enciphered, EncodeAES(scriptKey(), content)}};
    if (kind != ".xml") return MadeFiles{{path, content}};

    XmlSource source(path);
    // Fills `asked` even if the source turns out to have mistakes; the other kinds of source leave
    // it as it was.
    Element root = kit.expand(Element::parse(content, source.mistakes), asked, source.mistakes);
    if (!source.mistakes.any()) source.make(root);
    // Checked again, as making adds mistakes of its own.
    return source.mistakes.any() ? std::nullopt : std::optional(std::move(source.files));
}
