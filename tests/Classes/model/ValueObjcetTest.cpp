/*
 * Checks that a view tied to one record redraws when it is given a different record and when that
 * record posts its update, but not when it is given the same record or when a former one posts.
 */
#include "model/ValueObjcet.h"

#include <gtest/gtest.h>

TEST(ValueObjcet, AViewShowsOneRecordAtATime) {
    struct View : eng::Object {
        void set(ValueObjcet* other) { showRecord(record, other, this, &View::redraw, "update"); }
        void redraw() { ++redraws; }
        eng::Ref<ValueObjcet> record;
        int redraws = 0;
    };
    eng::ReleasePool pool;
    auto view = eng::make<View>();
    auto first = eng::create<ValueObjcet>(), second = eng::create<ValueObjcet>();
    view->set(first);
    view->set(first);
    EXPECT_EQ(view->redraws, 1);
    view->set(second);
    first->postNotification("update");
    EXPECT_EQ(view->redraws, 2);
    second->postNotification("update");
    EXPECT_EQ(view->redraws, 3);
    view->set(nullptr);
    second->postNotification("update");
    EXPECT_EQ(view->redraws, 4) << "to clear itself";
}
