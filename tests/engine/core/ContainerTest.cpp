/*
 * Edits Array and Dictionary step by step and compares their order after the steps, written out as
 * text or numbers. Further cases change a container while it is being walked. A ReleasePool opens
 * each test, before the objects that create() returns are made.
 */
#include "core/Array.h"
#include "core/Dictionary.h"
#include "core/Values.h"

#include <gtest/gtest.h>

namespace {

using namespace eng;

// An element that is null shows as "?" instead of being followed.
std::string texts(const Array& array) {
    std::string result;
    for (String* text : array.each<String>()) result += text ? text->get() : "?";
    return result;
}

// Each letter is an object of its own, even when two are equal, which matters because arrays look
// for the object and not its text.
Array* letters(std::string_view text) {
    auto array = Array::create();
    for (char c : text) array->add(String::create(std::string(1, c)));
    return array;
}

TEST(Array, KeepsOrderThroughEveryEdit) {
    ReleasePool pool;
    auto array = letters("dbca");
    array->sort<String>([](String* a, String* b) { return a->get() < b->get(); });
    EXPECT_EQ(texts(*array), "abcd");
    array->exchange(0, 3);
    // The same object is now in the array twice, at both ends, so that remove() has to choose.
    array->add(array->first());
    EXPECT_EQ(texts(*array), "dbcad");
    array->remove(array->last());
    EXPECT_EQ(texts(*array), "bcad") << "the first place of the object goes";
    // The Ref holds the object while it is in no array. An index beyond the end, like 99, appends.
    Ref<Object> taken = array->take(1);
    array->insert(taken, 99);
    EXPECT_EQ(texts(*array), "badc");
    array->reverse();
    EXPECT_EQ(texts(*array), "cdab");
    EXPECT_EQ(array->at(4), nullptr);
    EXPECT_EQ(Array::create()->last(), nullptr);
    EXPECT_EQ(array->indexOf(String::create("c")), -1) << "objects are found by identity";
}

TEST(Array, IsWalkedSafelyWhileItChanges) {
    ReleasePool pool;
    auto array = letters("abc");
    int seen = 0;
    // Clearing at the first of three elements must end the walk, not lead it into removed ones.
    for (Object* item : *array) {
        ++seen;
        if (item) array->clear();
    }
    EXPECT_EQ(seen, 1);
}

TEST(Dictionary, KeepsTheOrderOfFirstStoring) {
    ReleasePool pool;
    Dictionary dictionary;
    dictionary.set("b", Integer::create(1));
    dictionary.set(0, Integer::create(2));
    // Does not fit a signed key and wraps to a negative one; the cast to uint32_t below turns it
    // back into 4000000000.
    dictionary.set(int32_t(4000000000u), Integer::create(3));
    dictionary.set("a", Integer::create(4));
    dictionary.set("b", Integer::create(5));
    std::string order;
    for (auto& entry : dictionary) {
        order += entry.isText ? entry.key : std::to_string(uint32_t(entry.id));
        // Storing under a key that exists replaces the value in place, so the walk neither grows
        // nor changes its order.
        dictionary.set("a", entry.value);
        order += ' ';
    }
    EXPECT_EQ(order, "b 0 4000000000 a ");
    EXPECT_EQ(dictionary.get<Integer>("b")->get(), 5);
    EXPECT_EQ(dictionary.get("missing"), nullptr);
    EXPECT_EQ(dictionary.count(), 4u);
    dictionary.remove("b");
    // Removing a key that is not there does nothing. With "b" gone, the number 0 comes first, and
    // keys() gives it as an Integer.
    dictionary.remove(7);
    EXPECT_EQ(as<Integer>(dictionary.keys()->first())->get(), 0);
}

}  // namespace

TEST(Array, IsSearchedAndKeptInOrderByATest) {
    ReleasePool pool;
    Array list;
    auto values = [&] {
        std::vector<int> result;
        for (Integer* number : list.each<Integer>()) result.push_back(number->get());
        return result;
    };
    auto above = [](int limit) { return [=](Integer* number) { return number->get() > limit; }; };
    // Goes before the first larger number, or to the end if there is none: 5, then 5 9, then 1 5
    // 9, then 1 5 7 9.
    for (int value : {5, 9, 1, 7}) list.insertBefore(Integer::create(value), above(value));
    EXPECT_EQ(values(), (std::vector{1, 5, 7, 9}));
    EXPECT_FALSE(list.find<Integer>(above(9)));

    Integer* five = list.find<Integer>(above(1));
    // The first number above 6 is 7, which already follows the 5, so nothing moves. The first
    // above 8 is 9, which gives 1 7 5 9.
    EXPECT_FALSE(list.moveBefore(five, above(6)));
    EXPECT_TRUE(list.moveBefore(five, above(8)));
    EXPECT_FALSE(list.moveBefore(Integer::create(3), above(3))) << "no element";
    // The list is its own source here, so its elements must survive being refilled; the 1 drops
    // out and the order stays.
    list.refill<Integer>(&list, above(1));
    EXPECT_EQ(values(), (std::vector{7, 5, 9}));
}
