/*
 * Turns the bytes of a layout into a tree of nodes. LayoutReader keeps what outlasts one file: the
 * owner, the count of nodes still allowed, the animation managers, and the outlets and callbacks
 * meant for scripts. LayoutParser works through one file in a fixed order, head, sequences, then
 * nodes from the root down, because nodes refer by index to the tables in the head. For a file
 * within a file a reader is made from the outer one; it shares the array of managers, and the node
 * count passes down to it and back.
 */
#include "layout/LayoutReader.h"

#include "core/ByteReader.h"
#include "core/Log.h"
#include "files/Files.h"
#include "graphics/TextureCache.h"
#include "layout/LayoutFile.h"
#include "scene/Director.h"

namespace eng {

namespace {
// Both watchers are shared by all readers and tested before each call, so setting null switches
// them off.
LayoutNameWatcher nameWatcher;
LayoutFileWatcher fileWatcher;
}  // namespace

void watchLayoutNames(LayoutNameWatcher watcher) {
    nameWatcher = std::move(watcher);
}

void watchLayoutFiles(LayoutFileWatcher watcher) {
    fileWatcher = std::move(watcher);
}

using namespace layout;

namespace {

/// Of nodes in each other, through all files that name each other.
constexpr int kMaxDepth = 100;

/// A picture is a known sprite frame or a file.
SpriteFrame* findSpriteFrame(std::string_view picture) {
    if (picture.empty()) return nullptr;
    if (SpriteFrame* frame = SpriteFrameCache::shared().get(picture)) return frame;
    // No known frame has this name, so it is loaded as a file, and the frame covers the whole
    // texture.
    Texture* texture = TextureCache::shared().load(picture);
    return texture ? SpriteFrame::create(texture, {{}, texture->getContentSize()}) : nullptr;
}

}  // namespace

/// Works through the bytes of one file.
class LayoutParser {
public:
    LayoutParser(LayoutReader& reader, std::string_view bytes) : m_reader(reader), m_file(bytes) {}

    Node* read() {
        readHead();
        readSequences();
        Node* root =
            m_file.failed() ? nullptr : readNode(m_file.part(m_file.varint()), nullptr, m_reader.m_depth);
        // Damage inside a node shows in m_damaged and not in m_file, because each node is read
        // from a part of its own. A tree that is only partly good is given up whole.
        if (!m_endless && !m_damaged && !m_file.failed()) return root;
        logError("layout %s: %s", m_reader.m_fileName.c_str(), m_endless ? "goes on without end" : "damaged");
        return nullptr;
    }

private:
    /// What the file's name of a class stands for.
    struct Class {
        NodeLoader* loader = nullptr;
        // The type of the last node of this class that turned out not to listen.
        const std::type_info* silent = nullptr;
    };

    void readHead() {
        // After a wrong magic or version the loops below and in readSequences do not run, as they
        // test for failure. The same test stops a damaged count from looping on past the end of
        // the bytes.
        if (m_file.bytes(kMagic.size()) != kMagic || m_file.byte() != kVersion) return m_file.fail();
        m_flags = m_file.byte();
        m_reader.m_scriptControlled = m_flags & kScriptControlled;
        for (unsigned count = m_file.varint(); count && !m_file.failed(); --count)
            m_names.emplace_back(m_file.bytes(m_file.varint()));
        for (unsigned count = m_file.varint(); count && !m_file.failed(); --count)
            m_texts.push_back(m_file.bytes(m_file.varint()));
        // One slot for each name, as a class is given by its index among the names. The vector
        // must not grow later: readNode keeps a pointer into it while it reads the children.
        m_classes.resize(m_names.size());
    }

    void readSequences() {
        AnimationManager& animations = *m_reader.m_animations;
        unsigned count = m_file.varint();
        for (unsigned id = 0; id < count && !m_file.failed(); ++id) {
            auto sequence = make<AnimationSequence>();
            // A sequence's id is its place in the file, counted from 0.
            sequence->setSequenceId(int(id));
            sequence->setName(text(m_file));
            sequence->setDuration(m_file.number<float>());
            sequence->setChainedSequenceId(m_file.signedVarint());
            animations.getSequences()->add(sequence);
        }
        animations.setAutoPlaySequenceId(m_file.signedVarint());
    }

    // The reader is passed by value and covers this node with its children. The caller has already
    // moved past that part, so a node that is given up here does not disturb its siblings.
    Node* readNode(ByteReader in, Node* parent, int depth) {
        if (m_reader.m_nodesLeft <= 0) return nullptr;
        // Must be set before the properties are read, since a reader made there for another file
        // starts one deeper: a placeholder at depth 4 gives that file's root depth 5.
        m_reader.m_depth = depth;
        // The node that brings the count to 0 is itself refused: with 3 left, two more nodes are
        // read and the third ends the reading. The root has depth 0, so depth 100 still passes and
        // 101 does not.
        if (depth > kMaxDepth || !--m_reader.m_nodesLeft) {
            // Nor do the files around this one go on.
            m_reader.m_nodesLeft = 0;
            return m_endless = true, nullptr;
        }
        Class* kind = classAt(in.varint());
        NodeLoader* loader = kind ? kind->loader : nullptr;
        Ref<Node> node = loader ? loader->createNode(parent, &m_reader) : nullptr;
        if (!node) return nullptr;
        // The root must be known before its properties are read, because callbacks among them are
        // resolved against m_target.
        if (!parent) setRoot(node);

        LayoutFile* file = readProperties(in, node, parent, loader) ? as<LayoutFile>(node.get()) : nullptr;
        if (file) {
            // From here on the content stands for the placeholder, so the name, timelines and
            // children below go to it. Without content the node is dropped along with its
            // children.
            node = file->takePlace();
            if (!node) return nullptr;
            if (!parent) setRoot(node);
        }
        readNames(in, node);
        readTimelines(in, node, parent);
        for (unsigned count = in.varint(); count && !in.failed(); --count)
            if (Node* child = readNode(in.part(in.varint()), node, depth + 1)) node->addChild(child);
        // The failure of this node's own reader would be lost on return, so it is noted for the
        // whole file.
        m_damaged |= in.failed();

        // The root of another file was told when that file was read.
        if (!file) tellLoaded(node, *kind);
        return node;
    }

    void tellLoaded(Node* node, Class& kind) {
        // Most classes do not listen; that is found out once for each.
        auto listener = kind.silent == &typeid(*node) ? nullptr : as<NodeLoadedListener>(node);
        // A node that listens itself is told in place of the reader's listener, not in addition to
        // it.
        if (!listener) {
            kind.silent = &typeid(*node);
            listener = m_reader.m_listener;
        }
        if (listener) listener->onNodeLoaded(node, kind.loader);
    }

    Class* classAt(unsigned index) {
        // A bad index damages the whole file, while a class without a loader costs only its nodes.
        // A loader that was found is kept; a missing one is looked up and logged again for each
        // such node.
        if (index >= m_classes.size()) return m_damaged = true, nullptr;
        Class& kind = m_classes[index];
        if (kind.loader) return &kind;
        kind.loader = m_reader.m_library->getLoader(m_names[index].text());
        if (!kind.loader)
            logError("layout %s: no loader for class %s", m_reader.m_fileName.c_str(),
                     std::string(m_names[index].text()).c_str());
        return &kind;
    }

    /// Settles whom the names of the file belong to.
    void setRoot(Node* root) {
        m_reader.m_animations->setRootNode(root);
        // Called a second time if the root was a placeholder, so that names for the root reach the
        // content that replaced it.
        m_target = m_flags & kNamesForRoot ? root : m_reader.getOwner();
        m_assigner = as<MemberAssigner>(m_target.get());
        m_resolver = as<CallbackResolver>(m_target.get());
    }
    bool namesGoToScript() const {
        // Names for the root win over scripts: flags of 1 give true, flags of 3 give false.
        return (m_flags & (kScriptControlled | kNamesForRoot)) == kScriptControlled;
    }

    /// Tells whether one of them was a layout file.
    bool readProperties(ByteReader& in, Node* node, Node* parent, NodeLoader* loader) {
        bool hasFile = false;
        for (unsigned count = in.varint(); count && !in.failed(); --count) {
            const PropertyName& name = this->name(in);
            Kind kind = Kind(in.byte());
            hasFile |= kind == Kind::LayoutFile;
            readProperty(in, node, parent, loader, name, kind);
        }
        // Comes after the last property but before the node's name, timelines and children are
        // read.
        loader->onPropertiesSet(node);
        return hasFile;
    }

    void readProperty(ByteReader& in, Node* node, Node* parent, NodeLoader* loader, const PropertyName& name,
                      Kind kind) {
        switch (kind) {
            case Kind::Text:
                return loader->onText(node, name, text(in));
            case Kind::String:
                return loader->onString(node, name, text(in));
            case Kind::Font:
                return loader->onFont(node, name, text(in));
            case Kind::Float:
                return loader->onFloat(node, name, in.number<float>());
            case Kind::ScaledFloat:
                return loader->onScaledFloat(node, name, in.number<float>());
            case Kind::Integer:
                return loader->onInteger(node, name, in.signedVarint());
            case Kind::IntegerLabeled:
                return loader->onIntegerLabeled(node, name, in.signedVarint());
            case Kind::Point:
                return loader->onPoint(node, name, point(in, parent));
            case Kind::Size: {
                Point size = point(in, parent);
                return loader->onSize(node, name, {size.x, size.y});
            }
            case Kind::Color:
                return loader->onColor(node, name, color(in));
            case Kind::Byte:
                return loader->onByte(node, name, in.byte());
            case Kind::Check:
                return loader->onCheck(node, name, in.byte());
            case Kind::BlendFunc: {
                // Declared one after the other to fix the order of reading; the order in which
                // function arguments are evaluated is not fixed.
                unsigned source = in.varint(), destination = in.varint();
                return loader->onBlendFunc(node, name, {source, destination});
            }
            case Kind::SpriteFrame:
                return loader->onSpriteFrame(node, name, findSpriteFrame(text(in)));
            case Kind::LayoutFile:
                // The other file is read to its end here, before the remaining properties of this
                // node.
                return loader->onLayoutFile(node, name, loader->readLayoutFile(text(in), parent, &m_reader));
            case Kind::MenuCallback:
                return loader->onMenuCallback(
                    node, name, callback(node, text(in), &CallbackResolver::resolveMenuCallback));
            case Kind::ControlCallback: {
                // Read before the call, so that the name's index is taken from the bytes ahead of
                // the number after it.
                auto function = callback(node, text(in), &CallbackResolver::resolveControlCallback);
                return loader->onControlCallback(node, name, function, in.varint());
            }
        }
        // Reached by a byte that is no Kind. The length of its value is unknown, so nothing after
        // it in this node can be read.
        in.fail();
    }

    template <class Function>
    Function callback(Node* node, std::string_view name,
                      Function (CallbackResolver::*resolve)(Object*, std::string_view)) {
        if (namesGoToScript()) {
            // Nothing is resolved here: the name and node are recorded, and the loader is given an
            // empty function.
            m_reader.m_callbacks.push_back({std::string(name), node});
            return {};
        }
        if (m_resolver)
            if (Function function = (m_resolver->*resolve)(m_target, name)) return function;
        return m_reader.m_resolver ? (m_reader.m_resolver->*resolve)(m_target, name) : Function();
    }

    /// The node's own name and its custom properties.
    void readNames(ByteReader& in, Node* node) {
        std::string_view name = text(in);
        // Hears of the root and of names meant for scripts too, as it comes before those are told
        // apart.
        if (nameWatcher && !name.empty()) nameWatcher(name, node);
        // A root that held itself would never go.
        if (!name.empty() && node != m_target) {
            if (namesGoToScript())
                m_reader.m_outlets.push_back({std::string(name), node});
            else
                assign(name, node, &MemberAssigner::assignMember);
        }
        for (unsigned count = in.varint(); count && !in.failed(); --count) {
            std::string_view property = text(in);
            // Custom properties go to the assigners even when the names of the file go to scripts.
            assign(property, customValue(in), &MemberAssigner::assignCustomProperty);
        }
    }

    template <class T>
    void assign(std::string_view name, T* value,
                bool (MemberAssigner::*give)(Object*, std::string_view, T*)) {
        bool taken = m_assigner && (m_assigner->*give)(m_target, name, value);
        // The reader's assigner is the last to be asked, so its answer is not needed.
        if (!taken && m_reader.m_assigner) (m_reader.m_assigner->*give)(m_target, name, value);
    }

    Object* customValue(ByteReader& in) {
        switch (Kind(in.byte())) {
            case Kind::Check:
                return Bool::create(in.byte());
            case Kind::Integer:
                return Integer::create(in.signedVarint());
            case Kind::Float:
                return Float::create(in.number<float>());
            // Any other kind byte is taken as the index of a text.
            default:
                return String::create(text(in));
        }
    }

    void readTimelines(ByteReader& in, Node* node, Node* parent) {
        for (unsigned count = in.varint(); count && !in.failed(); --count) {
            int sequence = int(in.varint());
            auto property = Timeline::Property(in.byte());
            // Refused before a timeline is made, as keyValue would read an unknown property as a
            // single float. The test needs SpriteFrame to stay the last property.
            if (property > Timeline::Property::SpriteFrame) return in.fail();
            auto timeline = make<Timeline>(sequence, property);
            for (unsigned keys = in.varint(); keys && !in.failed(); --keys) {
                float time = in.number<float>();
                Easing easing = Easing(in.byte());
                // Values in braces are evaluated from left to right, but time and easing must be
                // read before keyValue takes the bytes that follow them.
                timeline->addKey({time, easing, keyValue(in, property, parent)});
            }
            m_reader.m_animations->addNode(node, timeline);
        }
    }

    Timeline::Value keyValue(ByteReader& in, Timeline::Property property, Node* parent) {
        using enum Timeline::Property;
        switch (property) {
            case Position: {
                // A position relative to the parent becomes plain numbers here, so the keys do not
                // follow a later change of the parent's size.
                Point position = point(in, parent);
                return {{position.x, position.y}, {}};
            }
            case Scale:
            case Skew: {
                float x = in.number<float>(), y = in.number<float>();
                return {{x, y}, {}};
            }
            case Color: {
                Color3 value = color(in);
                return {{float(value.r), float(value.g), float(value.b)}, {}};
            }
            case SpriteFrame:
                return {{}, findSpriteFrame(text(in))};
            default:
                return {{in.number<float>()}, {}};
        }
    }

    const PropertyName& name(ByteReader& in) {
        // Static because a reference to it is returned. A bad index also fails the reader, which
        // ends the loop over the properties.
        static constexpr PropertyName none("");
        unsigned index = in.varint();
        return index < m_names.size() ? m_names[index] : (in.fail(), none);
    }
    std::string_view text(ByteReader& in) {
        unsigned index = in.varint();
        return index < m_texts.size() ? m_texts[index] : (in.fail(), std::string_view());
    }
    /// Each side is a length, to which a part of the parent's may be added.
    Point point(ByteReader& in, Node* parent) {
        bool relative = in.byte();
        Point point{in.number<float>(), in.number<float>()};
        if (!relative) return point;
        // The root has no parent and is measured against the container. With a size of 200 by 100,
        // lengths 10 and 0 and parts 0.5 and 1 give 10 + 100 = 110 and 0 + 100 = 100.
        Size size = parent ? parent->getContentSize() : m_reader.m_animations->getRootContainerSize();
        point.x += size.width * in.number<float>();
        point.y += size.height * in.number<float>();
        return point;
    }
    static Color3 color(ByteReader& in) {
        uint8_t r = in.byte(), g = in.byte(), b = in.byte();
        return {r, g, b};
    }

    LayoutReader& m_reader;
    ByteReader m_file;
    uint8_t m_flags = 0;
    bool m_damaged = false, m_endless = false;
    std::vector<PropertyName> m_names;
    // Views and not copies, so the bytes handed to the parser must outlive it.
    std::vector<std::string_view> m_texts;
    std::vector<Class> m_classes;
    // Held because m_assigner and m_resolver point into the same object.
    Ref<Object> m_target;
    MemberAssigner* m_assigner = nullptr;
    CallbackResolver* m_resolver = nullptr;
};

LayoutReader::LayoutReader(LoaderLibrary* library, MemberAssigner* assigner, CallbackResolver* resolver,
                           NodeLoadedListener* listener)
    : m_library(library ? library : LoaderLibrary::create()),
      m_assigner(assigner),
      m_resolver(resolver),
      m_listener(listener) {}

// For a file within a file. The node count is not taken over here but in readNestedData, when the
// reading starts.
LayoutReader::LayoutReader(LayoutReader* parent)
    : m_library(parent->m_library),
      m_assigner(parent->m_assigner),
      m_resolver(parent->m_resolver),
      m_listener(parent->m_listener),
      m_allAnimations(parent->m_allAnimations),
      m_owner(parent->m_owner),
      m_parent(parent),
      m_depth(parent->m_depth + 1) {}

Node* LayoutReader::readNodeGraphFromFile(std::string_view file, Object* owner, Size parentSize) {
    if (file.empty()) return nullptr;
    setFileName(file);
    std::string bytes = Files::shared().readText(file);
    // A file that is missing or empty ends here, before the file watcher hears of it.
    return bytes.empty() ? nullptr : readNodeGraphFromData(bytes, owner, parentSize);
}

Node* LayoutReader::readNodeGraphFromFile(std::string_view file, Object* owner) {
    return readNodeGraphFromFile(file, owner, Director::shared().getWinSize());
}

Node* LayoutReader::readNodeGraphFromData(std::string_view bytes, Object* owner, Size parentSize) {
    // Loaders, listeners and assigners run during the reading and may let go of the reader or the
    // owner; both must last until it ends.
    Ref<LayoutReader> hold(this);
    Ref<Object> holdOwner(owner);
    m_owner = owner;
    // What an earlier reading left is reset, so one reader can be used again. Nested files skip
    // this, or each would start with a full count.
    m_nodesLeft = kMaxNodes;
    m_depth = 0;
    m_allAnimations = Array::create();
    m_outlets.clear();
    m_callbacks.clear();
    return parse(bytes, parentSize);
}

Node* LayoutReader::readNodeGraphFromData(const Data* data, Object* owner) {
    return readNodeGraphFromData(data, owner, Director::shared().getWinSize());
}

Node* LayoutReader::readNestedData(std::string_view bytes, Node* parentNode) {
    // Gives null for a reader that was not made from another, for no bytes, and once the node
    // count is spent.
    if (!m_parent || bytes.empty() || !m_parent->m_nodesLeft) return nullptr;
    m_nodesLeft = m_parent->m_nodesLeft;
    Size size = parentNode ? parentNode->getContentSize() : m_parent->m_animations->getRootContainerSize();
    Node* root = parse(bytes, size);
    // With 500 nodes left and a nested file of 20, the outer file goes on with 480. That bounds
    // the sum over files that name each other.
    m_parent->m_nodesLeft = m_nodesLeft;
    // Entries move up only if both files are for scripts and there is an owner; otherwise they
    // stay with this reader.
    if (m_scriptControlled && m_parent->m_scriptControlled && m_owner) {
        std::ranges::copy(m_outlets, std::back_inserter(m_parent->m_outlets));
        std::ranges::copy(m_callbacks, std::back_inserter(m_parent->m_callbacks));
    }
    return root;
}

Node* LayoutReader::parse(std::string_view bytes, Size containerSize) {
    if (fileWatcher) fileWatcher(m_fileName);
    // Each file has a manager of its own, made before parsing because the parser puts sequences,
    // root and timelines into it.
    m_animations = make<AnimationManager>();
    m_animations->setRootContainerSize(containerSize);
    m_animations->setOwner(m_owner);
    m_allAnimations->add(m_animations);
    Node* root = LayoutParser(*this, bytes).read();
    // Started only after the whole tree is read, when the timelines of all its nodes are in the
    // manager.
    if (root) m_animations->runAnimationsForSequenceIdTweenDuration(m_animations->getAutoPlaySequenceId(), 0);
    return root;
}

}  // namespace eng
