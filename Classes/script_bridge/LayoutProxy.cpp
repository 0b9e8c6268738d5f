/*
 * Reads layouts and lets Lua functions answer for their nodes. Reading fills two dictionaries,
 * from names to nodes and from callback names to arrays of nodes; the lookups by name work from
 * these, so a layout has to be read first. Control, animation and keypad events go through
 * LuaEventHandler objects held in m_handlers, while menu items take their script function
 * directly. Events sent to the proxy itself go to a separate selector handler.
 */
#include "script_bridge/LayoutProxy.h"

#include <algorithm>
#include <cstdio>

#include "components/DCCBReader.h"
#include "scene/Director.h"
#include "scenes/game/common/SharedLoaders.h"
#include "script/ScriptClass.h"
#include "ui/MenuItem.h"

using namespace eng;

LayoutProxy::~LayoutProxy() {
    leaveKeypad();
}

// --- layout ---

Node* LayoutProxy::readCCBFromFile(std::string_view file) {
    Ref<DCCBReader> reader = make<DCCBReader>(sharedLoaders());
    Node* root = reader->readNodeGraphFromFile(file, this);
    if (!root) return nullptr;
    for (auto& outlet : reader->getOwnerOutlets())
        if (!outlet.name.empty()) m_members->set(outlet.name, outlet.node);
    for (auto& callback : reader->getOwnerCallbacks()) {
        if (callback.name.empty()) continue;
        // Several nodes may share a callback name, so the first one creates the array and later
        // ones, even from another layout, join it.
        if (!getSelecorOwner(callback.name)) m_callbackOwners->set(callback.name, Array::create());
        getSelecorOwner(callback.name)->add(callback.node);
    }
    root->setUserObject(reader->getAnimationManager());
    return root;
}

bool LayoutProxy::assignMember(Object*, std::string_view name, Node* node) {
    if (node && !name.empty())
        m_members->set(name, node);
    else
        std::printf("LayoutProxy: member %.*s (%p) is not saved\n", int(name.size()), name.data(), node);
    return true;
}

Node* LayoutProxy::getNode(std::string_view name) const {
    return m_members->get<Node>(name);
}

std::string LayoutProxy::getMemberName(const Object* object) const {
    // Compares addresses, entry by entry. The check of object keeps a null from matching, and an
    // object saved under two names gives the first one found.
    auto found = std::find_if(m_members->begin(), m_members->end(),
                              [&](auto& entry) { return object && entry.value == object; });
    return found == m_members->end() ? std::string() : found->key;
}

Array* LayoutProxy::getSelecorOwner(std::string_view callback) const {
    return m_callbackOwners->get<Array>(callback);
}

LayoutProxy* LayoutProxy::releaseMembers() {
    m_callbackOwners->clear();
    m_members->clear();
    // Has to come before the handlers are cleared, because it walks that list to find what to take
    // off the keypad. The selector handler is not touched here.
    leaveKeypad();
    m_handlers->clear();
    return this;
}

void LayoutProxy::nodeToTypeForLua(lua_State* state, Object* object, std::string_view type) {
    constexpr std::string_view kLayoutTypes[] = {
        "Sprite",        "ControlButton",   "Layer",   "ColorLayer",   "GradientLayer",
        "ScrollView",    "NineSliceSprite", "Label",   "BitmapLabel",  "Menu",
        "ImageMenuItem", "MenuItem",        "String",  "ParticleQuad", "LayoutFile",
        "ColorNode",     "DProgressBar",    "DSprite", "DButton"};
    // A type outside the list, such as "TableView", is looked up and pushed as "Node", so the
    // object still arrives as a plain node.
    if (std::ranges::find(kLayoutTypes, type) == std::end(kLayoutTypes)) type = "Node";
    const ScriptClass* wanted = ScriptClasses::of(state).find(type);
    pushObject(state, object && wanted && wanted->matches(object) ? object : nullptr, type);
}

LayoutProxy* LayoutProxy::deliverChildren(Node* from, Node* to) {
    if (!from || !to) return this;
    // Removing a child changes the list of its parent, so the loop that moves them walks a copy.
    // The references keep a child alive while it has no parent.
    std::vector<Ref<Node>> children;
    for (Node* child : from->getChildren()) children.push_back(child);
    for (auto& child : children) {
        child->removeFromParent();
        to->addChild(child);
    }
    return this;
}

// --- handlers ---

LuaEventHandler* LayoutProxy::addHandler(int handler, bool multiTouches) {
    // Makes a new handler even when the id is already in the list; getHandler then finds the first
    // of them.
    auto added = LuaEventHandler::create()->handle(handler, multiTouches, 0, false);
    m_handlers->add(added);
    return added;
}

LuaEventHandler* LayoutProxy::getHandler(int handler) const {
    for (auto found : m_handlers->each<LuaEventHandler>())
        if (found->getHandler() == handler) return found;
    return nullptr;
}

void LayoutProxy::handleEvent(AnimationManager* manager, int handler) {
    addHandler(handler, false)->handle(manager, handler);
}

void LayoutProxy::handleEvent(Control* control, int handler, bool multiTouches, unsigned events) {
    if (!control) return;
    // One handler serves all controls that use the same function id. The multiTouches setting and
    // the type name are applied when it is made, not when it is found again.
    LuaEventHandler* target = getHandler(handler);
    if (!target) {
        target = addHandler(handler, multiTouches);
        target->setTypename("ControlButton");
    }
    control->addTarget(target, &LuaEventHandler::controlAction, events);
}

LayoutProxy* LayoutProxy::handleButtonEvent(Control* control, int handler, unsigned events) {
    handleEvent(control, handler, false, events ? events : unsigned(Control::kTouchUpInside));
    return this;
}

LayoutProxy* LayoutProxy::handleEditEvent(Control* control, int handler) {
    return handleButtonEvent(control, handler, Control::kTouchUpInside);
}

LayoutProxy* LayoutProxy::handleMenuEvent(Object* item, ScriptFunction function) {
    if (auto menuItem = as<MenuItem>(item)) menuItem->registerScriptTapHandler(std::move(function));
    return this;
}

LayoutProxy* LayoutProxy::handleMenuEvent(std::string_view callback, const ScriptFunction& function) {
    // The function is copied for each item because the item takes ownership of what it is given. A
    // callback name that no node has leaves nothing to do.
    if (const Array* items = getSelecorOwner(callback))
        for (Object* item : *items) handleMenuEvent(item, function.copy());
    return this;
}

LayoutProxy* LayoutProxy::handleAnimationComplate(AnimationManager* manager, int handler) {
    handleEvent(manager, handler);
    return this;
}

LayoutProxy* LayoutProxy::handleKeypad(int handler) {
    Director::shared().getKeyDispatcher().add(addHandler(handler, false));
    return this;
}

void LayoutProxy::leaveKeypad() {
    // The list does not tell which handlers listen to the keypad, so all of them are taken off.
    for (auto handler : m_handlers->each<LuaEventHandler>())
        Director::shared().getKeyDispatcher().remove(handler);
}

LuaEventHandler* LayoutProxy::removeHandler(LuaEventHandler* handler) {
    // Keeps the handler alive while the dispatcher and the list give it up.
    Ref<LuaEventHandler> removed = handler;
    Director::shared().getKeyDispatcher().remove(handler);
    m_handlers->remove(handler);
    letGo(removed);
    return handler;
}

LuaEventHandler* LayoutProxy::removeFunction(int handler) {
    return removeHandler(getHandler(handler));
}

LayoutProxy* LayoutProxy::setSelectorHandler(LuaEventHandler* handler) {
    m_selectorHandler = handler;
    return this;
}

LayoutProxy* LayoutProxy::handleSelector(int handler) {
    // An id of 0 or below clears the selector handler. This handler is not added to m_handlers, so
    // getHandler does not find it.
    return setSelectorHandler(handler > 0 ? LuaEventHandler::create()->handle(handler, false, 0, false)
                                          : nullptr);
}

void LayoutProxy::menuItemCallback(Object* sender) {
    // The script may replace the selector handler during the call; the local reference keeps the
    // running one alive until it returns.
    Ref<LuaEventHandler> handler = m_selectorHandler;
    if (handler) handler->action(sender);
}

void LayoutProxy::controlCallback(Object* sender, unsigned events) {
    Ref<LuaEventHandler> handler = m_selectorHandler;
    if (handler) handler->controlAction(sender, events);
}
