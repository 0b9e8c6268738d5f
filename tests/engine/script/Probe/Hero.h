/*
 * Supplies the classes that the binding tests expose to scripts. A hero has two bases, overloaded
 * methods, default arguments, a held partner and a script callback, and it counts its living
 * instances so that tests can find leaks.
 */
#pragma once

#include <string>

#include "core/Geometry.h"
#include "core/Values.h"
#include "script/ScriptFunction.h"

namespace probe {

class Ranked {
public:
    // Lets an object be deleted through a pointer to this base.
    virtual ~Ranked() = default;
    int getRank() const { return m_rank; }
    void setRank(int rank) { m_rank = rank; }

private:
    int m_rank = 1;
};

/// Has everything that bindings have to cope with.
class Hero : public eng::Object, public Ranked {
public:
    enum { kWeak = 1, kStrong = 5 };
    static inline int alive = 0;

    explicit Hero(int level = 1) : level(level) { ++alive; }
    // A copy would not be counted at its start but would be at its end.
    Hero(const Hero&) = delete;
    ~Hero() override { --alive; }
    static Hero* create(int level = kStrong) { return eng::make<Hero>(level); }

    std::string set(int number) { return "number " + std::to_string(number); }
    std::string set(std::string_view text) { return "text " + std::string(text); }
    std::string set(const Hero* other, float weight = 0.5f) {
        return (other ? "hero " : "nobody ") + std::to_string(weight);
    }
    int follow(Ranked* leader) const { return leader ? leader->getRank() : 0; }
    void onDone(eng::ScriptFunction function) { m_done = std::move(function); }
    // Reads the level after the callback, so the hero must outlive a handler that deletes it.
    int done() {
        m_done(this, level);
        return level;
    }
    eng::Point place(const eng::Size& size) const { return {size.width, size.height}; }
    unsigned id(unsigned id) const { return id; }
    eng::Object* self() { return this; }

    int level;
    eng::Ref<Hero> partner;

private:
    eng::ScriptFunction m_done;
};

/// Scripts do not know this class, only its base.
class Secret : public Hero {};
// Returns the derived object as its base, so the real type is visible only at run time.
inline Hero* secret() {
    return eng::make<Secret>();
}
inline int doubled(Hero& hero, int times) {
    return hero.level * 2 * times;
}

}  // namespace probe
