/*
 * Answers requests with Lua scripts that share one Lua state, guarded by m_mutex. load has to come
 * first: it gives the scripts the table `front` and keeps what the module pages returns as
 * answerRequest, which answer then calls. The functions in `front` run inside such a call, so the
 * lock is already held when they use the clock, the folders or the complaints. Script faults pass
 * through call to complain and wait there for takeComplaints.
 */
#include "server/Rules.h"

#include <openssl/evp.h>
#include <openssl/rand.h>

#include <cstdio>
#include <ctime>
#include <lua.hpp>
#include <utility>

#include "Java.h"
#include "server/Storage.h"
#include "utils/Cipher.h"

extern "C" int luaopen_cjson(lua_State* state);

namespace fs = std::filesystem;

namespace {

// A script error unwinds past destructors, so the functions for scripts raise none.

std::string textAt(lua_State* state, int index) {
    // The length keeps zero bytes inside the text. What is neither text nor number gives null and
    // so an empty text.
    size_t size = 0;
    const char* text = lua_tolstring(state, index, &size);
    return text ? std::string(text, size) : std::string();
}

// None becomes nil. The 1 is the number of results that Lua expects a C function to return.
int push(lua_State* state, const std::optional<std::string>& text) {
    text ? lua_pushlstring(state, text->data(), text->size()) : lua_pushnil(state);
    return 1;
}

Rules& rulesOf(lua_State* state) {
    // Upvalue 1 is the pointer that openFront binds to each function.
    return *static_cast<Rules*>(lua_touserdata(state, lua_upvalueindex(1)));
}

// A name that leads out of the folder and a file that cannot be read both give none.
std::optional<std::string> readInside(const fs::path& folder, std::string_view name) {
    auto file = storage::inside(folder, name);
    return file ? storage::read(*file) : std::nullopt;
}

template <size_t size>
std::string toHex(const unsigned char (&bytes)[size]) {
    std::string text;
    // The upper half of the byte comes first: 0xa7 gives "a7".
    for (unsigned char byte : bytes) text += {"0123456789abcdef"[byte >> 4], "0123456789abcdef"[byte & 15]};
    return text;
}

int randomToken(lua_State* state) {
    // 12 bytes make a token of 24 hex digits; nil when the generator fails.
    unsigned char bytes[12];
    return push(state, RAND_bytes(bytes, sizeof bytes) == 1 ? std::optional(toHex(bytes)) : std::nullopt);
}

int hashPassword(lua_State* state) {
    constexpr int kRounds = 10000;
    const std::string password = textAt(state, 1), salt = textAt(state, 2);
    // 32 bytes, as SHA-256 gives, so 64 hex digits. The same password, salt and rounds give the
    // same text; changing the rounds would make stored hashes useless.
    unsigned char hash[32];
    bool done = PKCS5_PBKDF2_HMAC(password.data(), int(password.size()),
                                  reinterpret_cast<const unsigned char*>(salt.data()), int(salt.size()),
                                  kRounds, EVP_sha256(), sizeof hash, hash);
    return push(state, done ? std::optional(toHex(hash)) : std::nullopt);
}

}  // namespace

Rules::Rules(fs::path resources, fs::path data)
    : m_resources(resources),
      m_published(resources),
      m_data(std::move(data)),
      m_clock([] { return uint32_t(std::time(nullptr)); }),
      m_state(luaL_newstate()) {}

Rules::~Rules() {
    lua_close(m_state);
}

bool Rules::load() {
    luaL_openlibs(m_state);
    lua_getglobal(m_state, "package");
    // Replaces Lua's own search path, so `require` looks for Lua files only in rules/.
    push(m_state, programFolder() + "rules/?.lua");
    lua_setfield(m_state, -2, "path");
    lua_getfield(m_state, -1, "preload");
    // Lets `require 'cjson'` find the library that is linked in, without a search for a file.
    lua_pushcfunction(m_state, luaopen_cjson);
    lua_setfield(m_state, -2, "cjson");
    openFront();
    lua_settop(m_state, 0);
    // run takes the lock itself and the mutex is not recursive, so load must not hold it.
    return run("answerRequest = require 'pages'").has_value();
}

void Rules::openFront() {
    const luaL_Reg functions[] = {
        {"time",
         [](lua_State* state) {
             lua_pushnumber(state, rulesOf(state).m_clock());
             return 1;
         }},
        {"complain",
         [](lua_State* state) {
             rulesOf(state).complain(textAt(state, 1));
             return 0;
         }},
        {"readTable",
         [](lua_State* state) {
             auto file = readInside(rulesOf(state).m_resources, textAt(state, 1) + ".txt.brova");
             return push(state, file ? std::optional(DecodeAES(tableKey(), *file)) : std::nullopt);
         }},
        {"readPublished",
         [](lua_State* state) {
             return push(state, readInside(rulesOf(state).m_published, textAt(state, 1)));
         }},
        {"readSaved",
         [](lua_State* state) { return push(state, readInside(rulesOf(state).m_data, textAt(state, 1))); }},
        {"save",
         [](lua_State* state) {
             // The script gets false both for a refused name and for a failed write.
             auto file = storage::inside(rulesOf(state).m_data, textAt(state, 1));
             lua_pushboolean(state, file && storage::replace(*file, textAt(state, 2)));
             return 1;
         }},
        {"randomToken", randomToken},
        {"hashPassword", hashPassword},
    };
    lua_newtable(m_state);
    for (auto [name, function] : functions) {
        // The closures keep the address of this object, which therefore must stay where it is.
        lua_pushlightuserdata(m_state, this);
        lua_pushcclosure(m_state, function, 1);
        lua_setfield(m_state, -2, name);
    }
    lua_setglobal(m_state, "front");
}

bool Rules::call(int arguments, int results) {
    // lua_pcall takes the function and its arguments off the stack and leaves the results or,
    // after a fault, one message on top.
    if (lua_pcall(m_state, arguments, results, 0) == 0) return true;
    complain(textAt(m_state, -1));
    return false;
}

// Takes no lock: its callers hold it, and a second one would block.
void Rules::complain(std::string complaint) {
    std::fprintf(stderr, "server: %s\n", complaint.c_str());
    m_complaints.push_back(std::move(complaint));
}

std::vector<std::string> Rules::takeComplaints() {
    std::lock_guard lock(m_mutex);
    return std::exchange(m_complaints, {});
}

Rules::Answer Rules::answer(const Request& request) {
    std::lock_guard lock(m_mutex);
    // On an emptied stack the three results come to stand at 1, 2 and 3.
    lua_settop(m_state, 0);
    lua_getglobal(m_state, "answerRequest");
    push(m_state, request.path);
    lua_newtable(m_state);
    for (auto& [name, value] : request.query) {
        push(m_state, value);
        lua_setfield(m_state, -2, name.c_str());
    }
    push(m_state, request.cookie);
    if (!call(3, 3)) return {};
    return {int(lua_tointeger(m_state, 1)), textAt(m_state, 2), textAt(m_state, 3)};
}

void Rules::setTime(uint32_t seconds) {
    setClock([seconds] { return seconds; });
}

void Rules::setClock(std::function<uint32_t()> clock) {
    std::lock_guard lock(m_mutex);
    // The clock is later called with the lock held, so it must not call back into this object.
    m_clock = std::move(clock);
}

void Rules::publish(fs::path folder) {
    std::lock_guard lock(m_mutex);
    m_published = std::move(folder);
}

std::optional<std::string> Rules::run(std::string_view script) {
    std::lock_guard lock(m_mutex);
    lua_settop(m_state, 0);
    // The script goes in as an argument and is compiled within the protected call, so a syntax
    // error is logged like a fault while running.
    luaL_loadstring(m_state, "return assert(loadstring(...))()");
    push(m_state, std::string(script));
    // A script that returns nothing gives an empty text, not none; load relies on that, since its
    // script only assigns.
    return call(1, 1) ? std::optional(textAt(m_state, 1)) : std::nullopt;
}
