/*
 * Makes weak references and a callback from a null pointer and from a delegate that is no engine
 * object; all must be empty, and the two made from the delegate are logged.
 */
#include <gmock/gmock.h>

#include "common/LogCatcher.h"
#include "core/Callback.h"

TEST(WeakRef, ADelegateThatIsNoObjectIsReported) {
    struct Delegate {
        virtual ~Delegate() = default;
        void hear() {}
    } delegate;
    LogCatcher log;
    EXPECT_FALSE(eng::WeakRef<Delegate>(nullptr));
    EXPECT_FALSE(eng::WeakRef<Delegate>(&delegate));
    EXPECT_FALSE(eng::ActionCallback(&delegate, &Delegate::hear));
    EXPECT_THAT(log.take(),
                testing::AllOf(testing::SizeIs(2), testing::Each(testing::HasSubstr("must be an object"))));
}
