#pragma once

#include "core/Array.h"
#include "core/Dictionary.h"
#include "layout/LayoutOwner.h"
#include "script_bridge/LuaEventHandler.h"
#include "ui/Control.h"

/// Reads layouts for scripts. It collects the named nodes and those with named callbacks, and holds the
/// handlers through which they call back. What takes a script function gives back the proxy itself.
class LayoutProxy : public eng::Layer,
                    public eng::ScriptOwner,
                    public eng::CallbackResolver,
                    public eng::MemberAssigner {
public:
    static LayoutProxy* create() { return eng::make<LayoutProxy>(); }
    ~LayoutProxy() override;

    /// The root node, with its animation manager as user object; null when the layout cannot be read. Names
    /// of several layouts come together.
    eng::Node* readCCBFromFile(std::string_view file);
    eng::Node* getNode(std::string_view name) const;
    eng::Dictionary* getMemberVariables() const { return m_members; }
    /// Empty when the very object has no name here.
    std::string getMemberName(const eng::Object* object) const;
    /// All nodes with the callback, or null.
    eng::Array* getSelecorOwner(std::string_view callback) const;
    /// Forgets all names and handlers.
    LayoutProxy* releaseMembers();
    /// Pushes an object under a script type: nil when it is not of that class. Types that layouts do not make
    /// stand for plain nodes.
    static void nodeToTypeForLua(lua_State* state, eng::Object* object, std::string_view type);

    // --- handlers ---
    LuaEventHandler* addHandler(int handler, bool multiTouches);
    LuaEventHandler* getHandler(int handler) const;
    const eng::Array* getHandlers() const { return m_handlers; }
    /// Hears when a sequence of the layout has ended.
    void handleEvent(eng::AnimationManager* manager, int handler);
    void handleEvent(eng::Control* control, int handler, bool multiTouches, unsigned events);
    /// 0 stands for touch up inside.
    LayoutProxy* handleButtonEvent(eng::Control* control, int handler, unsigned events = 0);
    LayoutProxy* handleEditEvent(eng::Control* control, int handler);
    /// Anything else than a menu item is passed over.
    LayoutProxy* handleMenuEvent(eng::Object* item, eng::ScriptFunction function);
    /// For every node with that callback.
    LayoutProxy* handleMenuEvent(std::string_view callback, const eng::ScriptFunction& function);
    LayoutProxy* handleAnimationComplate(eng::AnimationManager* manager, int handler);
    LayoutProxy* handleKeypad(int handler);
    // These give back the handler that was removed, or null.
    LuaEventHandler* removeHandler(LuaEventHandler* handler);
    LuaEventHandler* removeFunction(int handler);
    LuaEventHandler* removeKeypadHandler(int handler) { return removeFunction(handler); }

    /// The one handler that hears everything sent to the proxy itself.
    LuaEventHandler* getSelectorHandler() const { return m_selectorHandler; }
    LayoutProxy* setSelectorHandler(LuaEventHandler* handler);
    LayoutProxy* handleSelector(int handler);
    void menuItemCallback(eng::Object* sender);
    void controlCallback(eng::Object* sender, unsigned events);

    /// Moves all children with their z-orders and tags.
    LayoutProxy* deliverChildren(eng::Node* from, eng::Node* to);

    eng::Object* createNewOwner() override { return new LayoutProxy; }
    eng::SenderCallback resolveMenuCallback(eng::Object*, std::string_view) override { return {}; }
    bool assignMember(eng::Object* target, std::string_view name, eng::Node* node) override;

private:
    /// The dispatcher would hold the handlers, and call them, for ever.
    void leaveKeypad();

    eng::Ref<eng::Dictionary> m_members = eng::Dictionary::create();
    eng::Ref<eng::Dictionary> m_callbackOwners = eng::Dictionary::create();
    eng::Ref<eng::Array> m_handlers = eng::Array::create();
    eng::Ref<LuaEventHandler> m_selectorHandler;
};
