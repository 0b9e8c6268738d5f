#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "core/Callback.h"
#include "script/ScriptFunction.h"

namespace eng {
class Node;
}

/// One listener of one name: a member function of the target, or a script function.
class Observer : public eng::Object {
public:
    /// Gets the sender and the posted object.
    using PairCallback = eng::Callback<void(eng::Object*, eng::Object*)>;

    Observer(eng::ActionCallback selector, std::string_view name);
    Observer(eng::SenderCallback selector, std::string_view name);
    Observer(PairCallback selector, std::string_view name);
    Observer(eng::Object* target, eng::ScriptFunction handler, std::string_view name);

    /// Null once the target is gone, and while it is off the scene when it observes only there; for a script
    /// also once the scripts have been started anew.
    eng::Object* getTarget() const;
    void endWithScene();
    /// Nothing will be heard any more. A node that is about to enter the scene has yet to hear.
    bool isOver();
    const std::string& getName() const { return m_name; }
    /// Also true for a target that is just being destroyed and takes itself off.
    bool isOf(const eng::Object* target) const { return m_address == target; }
    void performSelector(eng::Object* sender, eng::Object* object) const;

private:
    Observer(eng::Object* target, std::string_view name)
        : m_target(target), m_address(target), m_name(name) {}

    eng::WeakRef<eng::Object> m_target;
    const eng::Object* m_address;
    /// Set for a target that observes only on the scene.
    const eng::Node* m_node = nullptr;
    bool m_wasOnScene = false;
    std::string m_name;
    eng::ActionCallback m_selector;
    eng::SenderCallback m_selectorO;
    PairCallback m_selectorOO;
    eng::ScriptFunction m_handler;
    eng::WeakRef<eng::ScriptEngine> m_engine;
};

/// What others can observe; a base beside eng::Object. Embedding classes call `init` in their own
/// initialiser.
///
///     user->addObserver(this, &HomeView::onCoins, "update coin");
///     user->removeAllObservers(this);
///
/// Observers are not held; one that is gone hears nothing and need not be taken off.
///
/// An observer hears a name in one way:
///
///     function takes         post with an object    post without
///     nothing                is not called          is called
///     an object              the object             the sender
///     two objects            sender, object         is not called
///     (in a script)          object, name           name
class Notification {
public:
    Notification() = default;
    /// Observers are never copied.
    Notification(const Notification&) {}
    Notification& operator=(const Notification&) { return *this; }
    virtual ~Notification() = default;
    virtual bool init();

    /// False, with nothing changed, when the target observes the name already, in whatever way.
    template <class T, class Base, class... Objects>
    bool addObserver(T* target, void (Base::*selector)(Objects*...), std::string_view name) {
        if (!canAdd(eng::as<eng::Object>(target), name)) return false;
        append(new Observer(eng::Callback<void(Objects * ...)>(target, selector), name));
        return true;
    }
    /// For a node that shows this object, each time it enters the scene: calls the function at once, and then
    /// at each post of one of the names until the node has left.
    ///
    ///     void MailView::onEnter() {
    ///         DLayer::onEnter();
    ///         m_mails->observeOnScene(this, &MailView::updateList, "update mailList");
    ///     }
    template <class T, class Base, class... Names>
    void observeOnScene(T* node, void (Base::*update)(), const Names&... names) {
        listenOnScene(node, update, names...);
        (node->*update)();
    }
    /// The same without the first call, for what happens rather than for what is.
    template <class T, class Base, class... Objects, class... Names>
    void listenOnScene(T* node, void (Base::*selector)(Objects*...), const Names&... names) {
        for (std::string_view name : {std::string_view(names)...})
            if (addObserver(node, selector, name)) m_observers.back()->endWithScene();
    }
    /// The target only serves to find the observer again.
    bool registerScriptObserver(eng::Object* target, eng::ScriptFunction handler, std::string_view name);
    bool observerExisted(const eng::Object* target, std::string_view name) const;

    void removeObserver(const eng::Object* target, std::string_view name);
    void unregisterScriptObserver(const eng::Object* target, std::string_view name) {
        removeObserver(target, name);
    }
    void removeAllObservers(const eng::Object* target);

    /// Calls everybody who observes the name at this moment, before it returns.
    void postNotification(std::string_view name, eng::Object* object = nullptr);
    /// Posts without an object after that many seconds of frame time.
    template <class Seconds>
    requires std::is_arithmetic_v<Seconds>
    void postNotification(std::string_view name, Seconds delay) { postLater(name, float(delay)); }

private:
    bool canAdd(const eng::Object* target, std::string_view name);
    void append(Observer* observer) { m_observers.push_back(eng::Ref<Observer>::adopt(observer)); }
    eng::Object* sender() const;
    void postLater(std::string_view name, float delay);

    std::vector<eng::Ref<Observer>> m_observers;
    eng::Object* m_owner = nullptr;
};

/// Carries what concerns the whole game: "show drops", "end battle" and the like.
class NotificationCenter : public eng::Object, public Notification {
public:
    static NotificationCenter* sharedNotificationCenter();
    /// The next use makes a new one without observers.
    static void purgeNotificationCenter();
};
