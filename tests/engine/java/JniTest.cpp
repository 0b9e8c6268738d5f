/*
 * Calls a real Java machine through Jni and checks values, texts, failures, threads and
 * references. The first test needs a process without a machine; the others start one or get the
 * one already running. A failed call gives the default value of its type and one line in the log,
 * so the tests look at both the result and the log.
 */
#include "java/Jni.h"

#include <gmock/gmock.h>

#include <thread>

#include "common/JavaMachine.h"
#include "common/LogCatcher.h"

using namespace eng;
using testing::HasSubstr;

// This holds only until a machine runs, so it stands before the tests that start one.
TEST(NoJavaMachine, GivesDefaults) {
    EXPECT_EQ(Jni::environment(), nullptr);
    EXPECT_EQ(Jni::callStatic<int>("java/lang/Integer", "parseInt", "(Ljava/lang/String;)I", "5"), 0);
    EXPECT_EQ(JavaObject(nullptr).get(), nullptr);
}

class JniTest : public testing::Test {
protected:
    // ASSERT returns from the function it stands in, which a constructor does not allow.
    void SetUp() override { ASSERT_TRUE(JavaMachine::start()); }
    LogCatcher m_log;
};

TEST_F(JniTest, PassesAndGivesEveryKindOfValue) {
    EXPECT_EQ(Jni::callStatic<int>("java/lang/Integer", "parseInt", "(Ljava/lang/String;I)I", "ff", 16), 255);
    // The value needs more than 32 bits. Cut to an int it would be 0.
    EXPECT_EQ(Jni::callStatic<int64_t>("java/lang/Math", "abs", "(J)J", int64_t(-1) << 40), int64_t(1) << 40);
    EXPECT_EQ(Jni::callStatic<float>("java/lang/Math", "max", "(FF)F", 1.5f, 2.5f), 2.5f);
    EXPECT_EQ(Jni::callStatic<double>("java/lang/Math", "sqrt", "(D)D", 9.0), 3.0);
    EXPECT_TRUE(Jni::callStatic<bool>("java/lang/Boolean", "logicalXor", "(ZZ)Z", true, false));
    EXPECT_EQ(Jni::callStatic<std::string>("java/lang/String", "valueOf", "(Z)Ljava/lang/String;", true),
              "true");
    EXPECT_THAT(m_log.take(), testing::IsEmpty());
}

TEST_F(JniTest, KeepsTextsWhole) {
    JNIEnv* env = JavaMachine::start();
    // The length is given so that the zero in the middle becomes part of the text.
    const std::string zero("a\0b", 3);
    for (const std::string& text : {std::string(), std::string("战士😀é"), zero})
        EXPECT_EQ(Jni::toText(env, Jni::toJava(env, text)), text);
    EXPECT_EQ(Jni::toJava(env, std::string_view()), nullptr);
    // The last two bytes begin a character of four. The replacement character takes 3 bytes after
    // the a, so 4 are compared, and how many more follow is left open.
    EXPECT_EQ(Jni::toText(env, Jni::toJava(env, "a\xf0\x9f")).substr(0, 4), "a\uFFFD");

    // Half of a surrogate pair, which Java strings may hold but UTF-8 cannot express.
    const jchar torn[] = {'a', 0xd83d, 'b'};
    EXPECT_EQ(Jni::toText(env, env->NewString(torn, 3)), "a\uFFFDb");
    const TextMap map{{"name", "😀"}, {"", "x"}};
    EXPECT_EQ(Jni::toMap(env, Jni::toJava(env, map)), map);
}

TEST_F(JniTest, LogsWhatCannotBeCalled) {
    struct {
        const char *className, *method, *signature, *line;
    } cases[] = {
        {"zelk/lib/Nothing", "parseInt", "(Ljava/lang/String;)I", "zelk/lib/Nothing"},
        {"java/lang/Integer", "nothing", "(Ljava/lang/String;)I", "nothing"},
        {"java/lang/Integer", "parseInt", "(I)I", "do not fit"},
        {"java/lang/Integer", "parseInt", "(Ljava/lang/String;)I", "NumberFormatException"},
    };
    for (const auto& each : cases) {
        EXPECT_EQ(Jni::callStatic<int>(each.className, each.method, each.signature, "no number"), 0);
        EXPECT_THAT(m_log.take(), testing::ElementsAre(HasSubstr(each.line)));
        // A pending exception would spoil the next call into the machine, so it must be cleared
        // along with the logging.
        EXPECT_FALSE(JavaMachine::start()->ExceptionCheck());
    }
}

TEST_F(JniTest, FindsTheApplicationsClassesFromOtherThreads) {
    JavaObject held(Jni::toJava(JavaMachine::start(), "held"));
    std::thread([&] {
        // A new thread is not attached to the machine. The call below attaches it, and after that
        // it has an environment.
        EXPECT_EQ(Jni::attachedEnvironment(), nullptr);
        EXPECT_GT(Jni::callStatic<double>("zelk/lib/ZelkHelper", "getTotalMemory", "()D"), 0);
        // Local references are valid only in the thread that made them, so the object has to be
        // held in a way that other threads can use.
        EXPECT_EQ(Jni::toText(Jni::attachedEnvironment(), jstring(held.get())), "held");
    }).join();
}

TEST_F(JniTest, GivesLocalReferencesBack) {
    // The machine would run out of memory if each call left its buffer behind.
    for (int i = 0; i < 20; ++i)
        Jni::callStatic("java/nio/ByteBuffer", "allocate", "(I)Ljava/nio/ByteBuffer;", 1 << 25);
    EXPECT_THAT(m_log.take(), testing::IsEmpty());
}
