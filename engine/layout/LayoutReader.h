#pragma once

#include <functional>

#include "core/Values.h"
#include "layout/AnimationManager.h"
#include "layout/LayoutOwner.h"
#include "layout/LoaderLibrary.h"

namespace eng {

/// Builds the node tree of a layout file. While it does, the named nodes and callbacks go to their owners.
class LayoutReader : public Object {
public:
    /// Everything may be null; without a library only the engine's classes are known.
    explicit LayoutReader(LoaderLibrary* library = nullptr, MemberAssigner* assigner = nullptr,
                          CallbackResolver* resolver = nullptr, NodeLoadedListener* listener = nullptr);
    /// Reads files that the parent's layout names: with all that the parent works with.
    explicit LayoutReader(LayoutReader* parent);

    /// The root node, or null for a missing or damaged file. Names start at the resource root.
    virtual Node* readNodeGraphFromFile(std::string_view file, Object* owner, Size parentSize);
    /// Takes the window as the parent.
    Node* readNodeGraphFromFile(std::string_view file, Object* owner = nullptr);
    Node* readNodeGraphFromData(std::string_view bytes, Object* owner, Size parentSize);
    Node* readNodeGraphFromData(const Data* data, Object* owner, Size parentSize) {
        return data ? readNodeGraphFromData(data->text(), owner, parentSize) : nullptr;
    }
    Node* readNodeGraphFromData(const Data* data, Object* owner = nullptr);
    /// For readers made from a parent: the bytes of a file that it names for a child of `parentNode`.
    Node* readNestedData(std::string_view bytes, Node* parentNode);
    Node* readNestedData(const Data* data, Node* parentNode) {
        return data ? readNestedData(data->text(), parentNode) : nullptr;
    }

    /// That of the last file read.
    AnimationManager* getAnimationManager() const { return m_animations; }
    /// Those of all files read, nested ones included.
    Array* getAnimationManagers() const { return m_allAnimations; }
    Object* getOwner() const { return m_owner; }
    /// What the log calls the next file.
    void setFileName(std::string_view name) { m_fileName = name; }

    /// A name in a layout that scripts control, with its node. They are collected for the script in place of
    /// being handed to the owner.
    struct NamedNode {
        std::string name;
        Ref<Node> node;
    };
    const std::vector<NamedNode>& getOwnerOutlets() const { return m_outlets; }
    const std::vector<NamedNode>& getOwnerCallbacks() const { return m_callbacks; }

private:
    friend class LayoutParser;
    Node* parse(std::string_view bytes, Size containerSize);

    Ref<LoaderLibrary> m_library;
    MemberAssigner* m_assigner = nullptr;
    CallbackResolver* m_resolver = nullptr;
    NodeLoadedListener* m_listener = nullptr;
    Ref<AnimationManager> m_animations;
    Ref<Array> m_allAnimations;
    WeakRef<Object> m_owner;
    Ref<LayoutReader> m_parent;
    std::string m_fileName;
    std::vector<NamedNode> m_outlets, m_callbacks;
    bool m_scriptControlled = false;
    // Files may name each other without end.
    int m_depth = 0;
    int m_nodesLeft = kMaxNodes;
    static constexpr int kMaxNodes = 100000;
};

/// Hears of every named node of every layout that is read, until null is set again.
using LayoutNameWatcher = std::function<void(std::string_view name, Node* node)>;
void watchLayoutNames(LayoutNameWatcher watcher);
/// Hears of every layout file that is read by its name.
using LayoutFileWatcher = std::function<void(std::string_view file)>;
void watchLayoutFiles(LayoutFileWatcher watcher);

}  // namespace eng
