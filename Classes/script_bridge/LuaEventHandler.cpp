/*
 * Carries native events to one Lua function. The handle methods choose the function and may attach
 * the handler to an animation manager or a web request; events then push their values and run it.
 * Table views use it both as data source and as delegate: the questions put a word such as
 * "cellSize" first and read the answer from the stack, while the touch events expect no answer.
 * The stack is shared with the scripts, so the number of values pushed has to match the count
 * given to the call.
 */
#include "script_bridge/LuaEventHandler.h"

#include <lua.hpp>

#include "script/Binding.h"
#include "script_bridge/LuaBridge.h"

using namespace eng;

LuaEventHandler* LuaEventHandler::app = nullptr;

LuaEventHandler* LuaEventHandler::createAppHandler(int handler) {
    // One handler serves the whole app: later calls give it another function instead of making a
    // second one.
    if (!app) app = new LuaEventHandler;
    return app->handle(handler, false, 0, false);
}

LuaEventHandler* LuaEventHandler::handle(int handler, bool multiTouches, int priority, bool swallowsTouches) {
    // The id that is already held keeps its function, and the call then changes the settings
    // alone.
    if (handler != getHandler()) m_handler = ScriptFunction(handler);
    m_multiTouches = multiTouches;
    m_priority = priority;
    m_swallowsTouches = swallowsTouches;
    m_kept = {};
    ScriptEngine* engine = sharedEngine();
    if (handler == 0) {
        // An id of 0 is reported, and whatever is on the stack stays there.
        if (engine) engine->report("unlocked references are obsolete");
    } else if (engine && !engine->isRunning() && lua_gettop(engine->getState()) > 0) {
        // While the engine is not running a script, a value left on top of the stack is moved into
        // m_kept. During a run the stack is left alone, since its top belongs to the script.
        m_kept = ScriptFunction(ScriptEngine::keepFunction(engine->getState(), -1));
        lua_pop(engine->getState(), 1);
    }
    return this;
}

LuaEventHandler* LuaEventHandler::handle(AnimationManager* manager, int handler) {
    // An id of 0 or below keeps the function set earlier, so the call just attaches this handler
    // to the manager.
    if (handler > 0) handle(handler, false, 0, false);
    if (manager) manager->setDelegate(this);
    return this;
}

LuaEventHandler* LuaEventHandler::handle(Ref<WebRequest> request, int handler) {
    if (!request) return this;
    if (handler > 0) handle(handler, false, 0, false);
    // The completion is set before sending, so the response finds its receiver.
    request->setCompletion(this, &LuaEventHandler::onHttpResponse);
    WebClient::shared()->send(request, WebClient::kShortTimeout);
    return this;
}

// --- calls by hand ---

int LuaEventHandler::runFunctionHandler(int handler, int argumentCount, bool wantResult) {
    // The number comes back on this path alone; without wantResult the 0 says nothing about
    // success.
    if (wantResult) return runLuaFunction(handler, argumentCount, true);
    if (sharedEngine()) sharedEngine()->call(handler, argumentCount);
    return 0;
}

void LuaEventHandler::executeHandler(int argumentCount) {
    // The caller has to push exactly this many arguments beforehand.
    runFunctionHandler(getHandler(), argumentCount, false);
}

int LuaEventHandler::runString(std::string_view code) {
    // Success is 0, as in Lua itself. A missing engine and any fault in the code both give
    // LUA_ERRRUN.
    return sharedEngine() && sharedEngine()->run(code) ? 0 : LUA_ERRRUN;
}

lua_State* LuaEventHandler::defaultState() {
    return luaStateForEngine();
}

void LuaEventHandler::pushInt(int value) {
    if (sharedEngine()) sharedEngine()->push(value);
}
void LuaEventHandler::pushFloat(float value) {
    if (sharedEngine()) sharedEngine()->push(value);
}
void LuaEventHandler::pushBoolean(bool value) {
    if (sharedEngine()) sharedEngine()->push(value);
}
void LuaEventHandler::pushString(std::string_view value) {
    if (sharedEngine()) sharedEngine()->push(value);
}
void LuaEventHandler::pushNil() {
    if (sharedEngine()) sharedEngine()->push(nullptr);
}
void LuaEventHandler::pushObject(Object* object, std::string_view type) {
    if (sharedEngine()) sharedEngine()->push(object, type);
}

// --- events ---

void LuaEventHandler::onPurchase(bool success, std::string_view productId, std::string_view receipt,
                                 int quantity) {
    // A receipt view without data is handed on as an empty text.
    tell(success, productId, receipt.data() ? receipt : "", quantity);
}

void LuaEventHandler::action(Object* sender) {
    // Checked before anything is pushed, so no argument is left on the stack without a function to
    // take it.
    if (!m_handler) return;
    pushObject(sender, m_typename);
    executeHandler(1);
}

void LuaEventHandler::controlAction(Object* sender, unsigned events) {
    if (!m_handler) return;
    pushObject(sender, m_typename);
    pushInt(int(events));
    executeHandler(2);
}

void LuaEventHandler::onHttpResponse(WebClient*, WebResponse* response) {
    tell(response, this);
}

void LuaEventHandler::completedAnimationSequence(AnimationManager* manager, const std::string& name) {
    tell(manager, name, this);
}

// --- table data source ---

namespace {

/// The native instance that a script answered with, or null for any other answer.
template <class T>
T* answer(lua_State* state) {
    using Answer = binding::Argument<T*>;
    tolua_Error error;
    int top = lua_gettop(state);
    // Looking into a table could run its own functions, whose faults nobody would catch here.
    return lua_isuserdata(state, top) && Answer::fits(state, top, &error) ? Answer::get(state, top) : nullptr;
}

}  // namespace

unsigned LuaEventHandler::numberOfCellsInTableView(TableView* table) {
    if (!m_handler) return 0;
    pushString("numberOfCells");
    pushObject(table, {});
    // A negative answer becomes 0; cast directly, -1 would turn into 4294967295 cells.
    return unsigned(std::max(0, runLuaFunction(getHandler(), 2, true)));
}

Size LuaEventHandler::askSize(TableView* table, int index) {
    if (!m_handler) return {};
    lua_State* state = defaultState();
    // Has to note the height before the arguments are pushed, so that its destructor clears away
    // everything this call leaves.
    LuaStackHeight height(state);
    pushString("cellSize");
    pushObject(table, {});
    pushInt(index);
    runLuaFunction(getHandler(), 3, false);
    // When the id names no function the arguments are popped and nothing lies above the noted
    // height, so there is no answer to read.
    const Size* size = height.isExceeded() ? answer<Size>(state) : nullptr;
    // The size is copied while the script's value is still on the stack. Any other answer gives an
    // empty size.
    return size ? *size : Size();
}

Size LuaEventHandler::tableCellSizeForIndex(TableView* table, unsigned index) {
    return askSize(table, int(index));
}

Size LuaEventHandler::cellSizeForTable(TableView* table) {
    // The index -1 tells the script that the question is about the table and not about one cell.
    return askSize(table, -1);
}

TableCell* LuaEventHandler::tableCellAtIndex(TableView* table, unsigned index) {
    // Taken from the table before the function is checked, so that it can be returned when no
    // script answers. It is null when the table has no cell to spare.
    TableCell* reused = table->dequeueCell();
    if (!m_handler) return reused;
    lua_State* state = defaultState();
    LuaStackHeight height(state);
    pushString("cellAtIndex");
    pushObject(table, {});
    pushInt(int(index));
    if (reused) pushObject(reused, {});
    // The spare cell is a fourth argument when there is one: a script that gets three has to make
    // a new cell.
    runLuaFunction(getHandler(), reused ? 4 : 3, false);
    if (TableCell* cell = height.isExceeded() ? answer<TableCell>(state) : nullptr) {
        // A cell that the script made itself could be collected before the table holds it.
        cell->retain();
        cell->autorelease();
        return cell;
    }
    if (sharedEngine()) sharedEngine()->report("#ferror in function 'LuaEventHandler.tableCellAtIndex'.");
    // After an answer that is not a cell the spare one is shown as it is, or null is returned if
    // there was none.
    return reused;
}

// --- table delegate ---

void LuaEventHandler::tableCellTouched(TableView* table, TableCell* cell) {
    tableCellTouched(table, cell, nullptr);
}
void LuaEventHandler::tableCellTouched(TableView* table, TableCell* cell, Touch* touch) {
    tell("cellTouched", table, cell, touch);
}
void LuaEventHandler::tableCellTouchBegan(TableView* table, TableCell* cell, Touch* touch) {
    tell("cellTouchBegan", table, cell, touch);
}
void LuaEventHandler::tableCellTouchEnded(TableView* table, TableCell* cell, Touch* touch) {
    tell("cellTouchEnded", table, cell, touch);
}
void LuaEventHandler::tableCellHighlight(TableView* table, TableCell* cell) {
    // Events without a touch pass null in its place, so the order of the values is the same for
    // all the cell events.
    tell("cellHighlight", table, cell, nullptr);
}
void LuaEventHandler::tableCellUnhighlight(TableView* table, TableCell* cell) {
    tell("cellUnhighlight", table, cell, nullptr);
}
void LuaEventHandler::tableCellWillRecycle(TableView* table, TableCell* cell) {
    tell("cellWillRecycle", table, cell, nullptr);
}
