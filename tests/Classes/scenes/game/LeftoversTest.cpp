// Who plays all day opens every screen many times. None of them may leave anything behind.
#include <dlfcn.h>
#include <link.h>
#include <sanitizer/allocator_interface.h>
#include <sanitizer/asan_interface.h>

#include <algorithm>
#include <functional>
#include <map>
#include <mutex>
#include <ranges>
#include <string>
#include <thread>
#include <unordered_set>
#include <vector>

#include "components/DMarqueeView.h"
#include "core/Format.h"
#include "core/Random.h"
#include "layout/LayoutReader.h"
#include "managers/Shortcuts.h"
#include "scenes/game/Features.h"
#include "scenes/game/Game.h"
#include "support/ServedGameTest.h"

// Builds without the address sanitizer lack them.
#pragma weak __asan_get_alloc_stack
#pragma weak __sanitizer_install_malloc_and_free_hooks
#pragma weak __sanitizer_symbolize_pc

using namespace eng;
using namespace navigation;

namespace {

/// Knows the memory that this thread has asked for and that nobody has freed.
class HeapWatch {
public:
    /// What has asked for a block, the innermost call first.
    using Calls = std::vector<void*>;
    using Census = std::map<Calls, int>;

    HeapWatch() {
        s_watch = this;
        __sanitizer_install_malloc_and_free_hooks(onMalloc, onFree);
    }
    ~HeapWatch() { s_watch = nullptr; }
    static bool isPossible() { return __asan_get_alloc_stack; }

    /// The blocks of the game and its scripts, without those of Java and the graphics driver.
    Census count() {
        s_isPaused = true;
        Census census;
        for (void* block : m_blocks) {
            Calls calls(30);
            int thread;
            calls.resize(__asan_get_alloc_stack(block, calls.data(), calls.size(), &thread));
            if (std::ranges::any_of(calls | std::views::drop(1) | std::views::take(2), isOfGame))
                ++census[calls];
        }
        s_isPaused = false;
        return census;
    }

    static std::string describe(const Calls& calls) {
        std::string text;
        for (void* call : calls) {
            char name[200] = "";
            if (isOfGame(call)) __sanitizer_symbolize_pc(call, "%f", name, sizeof name);
            const std::string_view shown = name;
            if (!shown.empty() && shown.find("std::") == shown.npos) text += "\n    " + std::string(shown);
        }
        return text;
    }

private:
    static bool isOfGame(void* call) {
        dl_find_object object;
        if (_dl_find_object(call, &object) != 0) return false;
        // The program itself has no path.
        const std::string_view library = object.dlfo_link_map->l_name;
        return library.empty() || library.find("liblua") != library.npos;
    }

    static void onMalloc(const volatile void* block, size_t) {
        if (s_watch && std::this_thread::get_id() == s_watch->m_thread)
            s_watch->change([=](auto& blocks) { blocks.insert(const_cast<void*>(block)); });
    }
    static void onFree(const volatile void* block) {
        if (s_watch) s_watch->change([=](auto& blocks) { blocks.erase(const_cast<void*>(block)); });
    }
    void change(auto function) {
        // The set's own memory.
        if (s_isPaused) return;
        s_isPaused = true;
        {
            std::lock_guard lock(m_mutex);
            function(m_blocks);
        }
        s_isPaused = false;
    }

    inline static HeapWatch* s_watch = nullptr;
    inline static thread_local bool s_isPaused = false;
    const std::thread::id m_thread = std::this_thread::get_id();
    std::mutex m_mutex;
    std::unordered_set<void*> m_blocks;
};

struct LeftoversTest : ServedGameTest {
    LeftoversTest() {
        logIn(kElderPeak);
        stage.setFrameTime(0.1f);
        // The stage would remember every named node, and the marquee goes on to other texts.
        watchLayoutNames(nullptr);
        for (Node* layer : game()->getChildren())
            if (auto marquee = as<DMarqueeView>(layer->getChildren().last())) marquee->removeFromParent();
    }

    void walkThroughAllFeatures() {
        seedRandom(1);
        for (NavigationType feature : featuresWithView()) {
            game()->NavigateTo(feature, true);
            settle();
        }
        game()->NavigateTo(kNavHome, true);
        settle();
        run("collectgarbage() collectgarbage()");
    }
};

TEST_F(LeftoversTest, AWalkThroughAllFeaturesLeavesNoMoreThanTheOneBefore) {
    if (!HeapWatch::isPossible()) GTEST_SKIP() << "needs the address sanitizer";
    HeapWatch heap;
    HeapWatch::Census second, third;
    // The first walk fills the caches.
    for (int walk = 1; walk <= 3; ++walk) {
        walkThroughAllFeatures();
        second = std::exchange(third, heap.count());
    }
    int more = 0;
    std::multimap<int, HeapWatch::Calls, std::greater<>> places;
    for (const auto& [calls, count] : third) {
        const int grown = count - std::exchange(second[calls], 0);
        more += grown;
        if (grown > 0) places.emplace(grown, calls);
    }
    for (const auto& [calls, count] : second) more -= count;
    // The queue of requests holds now one block, now two.
    constexpr int kSlack = 2;
    if (more <= kSlack) return;
    std::string text;
    for (const auto& [grown, calls] : places | std::views::take(10))
        text += format("\n%d more from%s", grown, HeapWatch::describe(calls));
    FAIL() << more << " more blocks after the third walk than after the second:" << text;
}

}  // namespace
