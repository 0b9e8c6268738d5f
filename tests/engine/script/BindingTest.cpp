/*
 * Runs short Lua scripts against the probe classes and compares the lines they print, errors
 * included. The fixture adds the bindings to a fresh script engine before each test. When it is
 * done it closes the engine first and then expects no hero to be left, so each test also checks
 * ownership. The scripts cover the choice of overloads, argument errors, types, lifetimes,
 * callbacks and values.
 */
#include <gmock/gmock.h>

#include "common/Scripts.h"
#include "engine/script/Probe/Hero.h"

using namespace eng;
using probe::Hero;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

namespace eng::binding {
void openProbe(lua_State* state);
}

namespace {

class BindingTest : public testing::Test {
protected:
    BindingTest() { binding::openProbe(m_scripts->state()); }
    ~BindingTest() override {
        // The engine has to go before the count, as it may still own heroes that scripts have
        // made.
        m_scripts.reset();
        EXPECT_EQ(Hero::alive, 0);
    }
    std::vector<std::string> run(std::string_view script) { return m_scripts->run(script); }

private:
    std::unique_ptr<Scripts> m_scripts = std::make_unique<Scripts>();
};

TEST_F(BindingTest, OverloadsAndDefaultsAreThoseOfTheClass) {
    // The missing level comes from create, whose default is 5, not from the constructor, whose
    // default is 1.
    EXPECT_THAT(run("h = Hero:create() print(h.level, Hero:create(2).level)"), ElementsAre("5\t2"));
    EXPECT_THAT(
        run("h = Hero:create() print(h:set(7)) print(h:set('x')) print(h:set(h)) print(h:set(nil, 2))"),
        ElementsAre("number 7", "text x", "hero 0.500000", "nobody 2.000000"));
    // A free function that takes the hero first is called like a method here: 3 * 2 * 2 = 12.
    EXPECT_THAT(run("print(Hero:create(3):doubled(2), Hero.kStrong, kStrong)"), ElementsAre("12\t5\t5"));
    EXPECT_THAT(run("print(Hero:create():create(3).level)"), ElementsAre("3"));
    // The parameter is unsigned, so -1 wraps round to the largest 32-bit value.
    EXPECT_THAT(run("print(Hero:create():id(4294967295), Hero:create():id(-1))"),
                ElementsAre("4294967295\t4294967295"));
}

TEST_F(BindingTest, WrongArgumentsRaiseAnErrorAndNothingElse) {
    struct {
        const char* script;
        const char* error;
    } cases[] = {
        {"Hero:create({})", "error in function 'Hero.create'."},
        {"Hero:create(1, 2)", "error in function 'Hero.create'."},
        {"Hero.create(1)", "error in function 'Hero.create'."},
        // Only the first form reports.
        {"Hero:create():set({})", "argument #2 is 'table'; 'string' expected."},
        {"Hero:create():place()", "argument #2 is '[no object]'; 'Size' expected."},
        {"Hero:create():place(nil)", "error in function 'Hero.place'."},
        {"Hero:create():place(Point(1, 2))", "argument #2 is 'Point'; 'Size' expected."},
        {"Hero:create():onDone(5)", "error in function 'Hero.onDone'."},
        {"Hero.done(nil)", "invalid 'self' in function 'done'"},
        {"Hero:create().level = 'x'", "invalid type in variable assignment."},
        {"secret(1)", "error in function 'secret'."},
    };
    // Matches exactly one printed line, so a wrong call may neither report twice nor go on to
    // print something.
    for (auto& [script, error] : cases) EXPECT_THAT(run(script), ElementsAre(HasSubstr(error))) << script;
}

TEST_F(BindingTest, OtherBasesGiveTheSameObject) {
    // The second base lies at another address within the hero than the first, yet scripts must see
    // one and the same object.
    EXPECT_THAT(
        run("h = Hero:create() h.__Ranked__:setRank(4) print(h:follow(h.__Ranked__), h.__Ranked__ == h)"),
        ElementsAre("4\ttrue"));
    // This class is not a counted object, so the script that makes one also has to delete it.
    EXPECT_THAT(run("r = Ranked:new() r:setRank(9) print(Hero:create():follow(r)) r:delete()"),
                ElementsAre("9"));
}

TEST_F(BindingTest, ObjectsComeUnderTheirMostFittingType) {
    // The first object is of a class unknown to scripts and comes as its nearest known base. The
    // second is returned as a plain Object and still comes as what it is.
    EXPECT_THAT(run("print(tolua.type(secret()), tolua.type(Hero:create():self()))"),
                ElementsAre("probe::Hero\tprobe::Hero"));
    EXPECT_THAT(run("a = Array:create() h = Hero:create() a:add(h) print(a:first() == h, a:first().level)"),
                ElementsAre("true\t5"));
    EXPECT_THAT(
        run("print(tolua.cast(String:create('x'), 'probe::Hero'), tolua.cast(Hero:create(), 'Nothing'))"),
        ElementsAre("nil\tnil"));
}

TEST_F(BindingTest, ObjectsAreNotHeldAndTheirEndIsSeen) {
    // The hero ends with the run although a global variable still names it; scripts do not keep
    // what create returns.
    run("h = Hero:create() value = h.level");
    EXPECT_EQ(Hero::alive, 0);
    EXPECT_THAT(run("print(tolua.isnull(h)) print(h.level)"),
                ElementsAre("true", HasSubstr("invalid 'self' in function")));
    // New objects may stand where old ones stood.
    run("old = {} for i = 1, 100 do old[i] = Hero:create() end");
    // A new array may get the address of a dead hero. It must not be taken for the old object, and
    // the old variables must still read as null. A failed assert would print a line.
    EXPECT_THAT(run("for i = 1, 100 do new = Array:create() assert(new:count() == 0) end "
                    "for i = 1, 100 do assert(tolua.isnull(old[i])) end"),
                IsEmpty());
}

TEST_F(BindingTest, ScriptsOwnWhatTheyMake) {
    // Both forms leave the hero to the garbage collector, unlike new, which leaves it to an
    // explicit delete.
    run("h = Hero(3) k = Hero:new_local(4)");
    EXPECT_EQ(Hero::alive, 2);
    run("h, k = nil collectgarbage()");
    EXPECT_EQ(Hero::alive, 0);
    run("Hero:new(3) collectgarbage()");
    EXPECT_EQ(Hero::alive, 1);
    // Deleting the partner gives up the script's share only; the first hero still holds it, so its
    // level can be read.
    EXPECT_THAT(
        run("h = Hero:new(3) h.partner = Hero:new(2) h.partner:delete() print(h.partner.level) h:delete() "
            "print(tolua.isnull(h))"),
        ElementsAre("2", "true"));
    // The handler deletes the hero in the middle of its own method, which reads the level
    // afterwards. The object has to last until that call returns.
    EXPECT_THAT(run("h = Hero:new(3) h:onDone(function() h:delete() end) print(h:done(), tolua.isnull(h))"),
                ElementsAre("3\ttrue"));
    EXPECT_THAT(run("Hero:create():delete()"),
                ElementsAre(HasSubstr("a script deletes an object that it has not made")));
}

TEST_F(BindingTest, NativeCodeCallsBackWithTypedObjects) {
    // The handler replaces itself while it runs, and the second call finds an empty function and
    // prints nothing.
    EXPECT_THAT(
        run("h = Hero:create(2) h:onDone(function(hero, level) print(hero == h, level) h:onDone(nil) end) "
            "h:done() h:done()"),
        ElementsAre("true\t2"));
}

TEST_F(BindingTest, ValuesAreCopiesButTheirPartsAreNot) {
    EXPECT_THAT(run("s = Size(3, 4) p = Hero:create():place(s) p.x = p.x + 1 print(p.x, p.y, s.width)"),
                ElementsAre("4\t4\t3"));
    // The origin is a view into the rectangle: writing to it changes the rectangle, and holding it
    // keeps the rectangle from being collected.
    EXPECT_THAT(
        run("r = Rect(1, 2, 3, 4) r.origin.x = 5 o = r.origin r = nil collectgarbage() print(o.x, o.y)"),
        ElementsAre("5\t2"));
    EXPECT_THAT(run("r = Rect(1, 2, 3, 4) print(r:maxX(), r:contains(Point(2, 3)), Rect().size.width)"),
                ElementsAre("4\ttrue\t0"));
}

}  // namespace
