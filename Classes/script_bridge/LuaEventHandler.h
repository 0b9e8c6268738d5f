#pragma once

#include "core/Dictionary.h"
#include "layout/AnimationManager.h"
#include "net/WebClient.h"
#include "script/ScriptFunction.h"
#include "ui/TableView.h"

enum LuaEvent {
    kLuaEventKeyBack,
    kLuaEventKeyMenu,
    kLuaEventAppEnterBackground,
    kLuaEventAppEnterForeground
};

/// Stands between native objects and one script function: it is their target, delegate or data source, and
/// each of their calls becomes one call of the function. Whoever needs the calls holds it; it is never shown.
class LuaEventHandler : public eng::Layer,
                        public eng::AnimationDelegate,
                        public eng::TableViewDelegate,
                        public eng::TableViewDataSource {
public:
    static LuaEventHandler* create() { return eng::make<LuaEventHandler>(); }
    /// The handler of the whole application; it is never released.
    static LuaEventHandler* app;
    static LuaEventHandler* createAppHandler(int handler);

    /// Sets the script function, which goes with this object. A value that native code left on the script
    /// stack is taken and kept with it.
    LuaEventHandler* handle(int handler, bool multiTouches, int priority, bool swallowsTouches);
    /// Hears when a sequence of a layout has ended.
    LuaEventHandler* handle(eng::AnimationManager* manager, int handler);
    /// Sends the request and hears its answer. The game's own requests wait behind it, so it is soon given
    /// up. The caller gives its reference away.
    LuaEventHandler* handle(eng::Ref<eng::WebRequest> request, int handler);
    int getHandler() const { return m_handler.id(); }
    /// The script type under which the senders of control and menu events come.
    void setTypename(std::string_view name) { m_typename = name; }

    // --- for native code that calls scripts by hand ---
    static int runFunctionHandler(int handler, int argumentCount, bool wantResult);
    void executeHandler(int argumentCount);
    /// Gives Lua's status.
    static int runString(std::string_view code);
    static lua_State* defaultState();
    static void pushInt(int value);
    static void pushFloat(float value);
    static void pushBoolean(bool value);
    static void pushString(std::string_view value);
    static void pushNil();
    static void pushObject(eng::Object* object, std::string_view type);

    // --- events ---
    void call(std::string_view text) { tell(text); }
    void applicationStateChange(LuaEvent event) { tell(int(event)); }
    void onProductList(eng::Dictionary* products) { tell(products); }
    void onPurchase(bool success, std::string_view productId, std::string_view receipt, int quantity);
    void onRestore(eng::Array* products) { tell(products); }

    /// The target of menu items and everything else that reports itself.
    void action(eng::Object* sender);
    void controlAction(eng::Object* sender, unsigned events);
    void onHttpResponse(eng::WebClient* client, eng::WebResponse* response);
    void keyBackClicked() override { applicationStateChange(kLuaEventKeyBack); }
    void keyMenuClicked() override { applicationStateChange(kLuaEventKeyMenu); }
    void completedAnimationSequence(eng::AnimationManager* manager, const std::string& name) override;

    unsigned numberOfCellsInTableView(eng::TableView* table) override;
    eng::Size tableCellSizeForIndex(eng::TableView* table, unsigned index) override;
    eng::Size cellSizeForTable(eng::TableView* table) override;
    eng::TableCell* tableCellAtIndex(eng::TableView* table, unsigned index) override;
    void scrollViewDidScroll(eng::ScrollView* view) override { tell("scroll", view); }
    void scrollViewDidZoom(eng::ScrollView* view) override { tell("zoom", view); }
    void tableCellTouched(eng::TableView* table, eng::TableCell* cell) override;
    void tableCellTouched(eng::TableView* table, eng::TableCell* cell, eng::Touch* touch);
    void tableCellTouchBegan(eng::TableView* table, eng::TableCell* cell, eng::Touch* touch);
    void tableCellTouchEnded(eng::TableView* table, eng::TableCell* cell, eng::Touch* touch);
    void tableCellHighlight(eng::TableView* table, eng::TableCell* cell) override;
    void tableCellUnhighlight(eng::TableView* table, eng::TableCell* cell) override;
    void tableCellWillRecycle(eng::TableView* table, eng::TableCell* cell) override;

private:
    template <class... Arguments>
    void tell(const Arguments&... arguments) {
        m_handler(arguments...);
    }
    eng::Size askSize(eng::TableView* table, int index);

    std::string m_typename;
    eng::ScriptFunction m_handler, m_kept;
    bool m_multiTouches = false;
    int m_priority = 0;
    bool m_swallowsTouches = false;
};
