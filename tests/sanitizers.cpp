// What every program built with the sanitizers starts with; ASAN_OPTIONS and the like still come on top.

#include <dlfcn.h>
#include <link.h>
#include <sanitizer/asan_interface.h>
#include <sanitizer/lsan_interface.h>
#include <sys/mman.h>

#include <cstdint>
#include <cstring>
#include <initializer_list>

#define HOOK extern "C" __attribute__((visibility("default"))) const char*

HOOK __asan_default_options() {
    // Java handles some faults itself and must find its own handlers. The search for leaks misreads, by
    // chance, where threads keep the data of loaded libraries, and crashes. Pictures come and go by the
    // hundred megabytes: freed memory is watched for a shorter while, since fresh pages cost a tenth of all
    // the time. An abort is told like any other crash, with the log before it.
    return "allow_user_segv_handler=1:detect_stack_use_after_return=0:intercept_tls_get_addr=0:"
           "quarantine_size_mb=32:handle_abort=1";
}

HOOK __ubsan_default_options() {
    return "print_stacktrace=1";
}

HOOK __lsan_default_options() {
    return "print_suppressions=0";
}

// System libraries that keep memory until the end. The game's own frames can lie above those of Java, so its
// machine is excused for its own calls only, below.
HOOK __lsan_default_suppressions() {
    return "leak:libawt\n"
           "leak:libfontmanager\n"
           "leak:libfontconfig\n"
           "leak:libharfbuzz\n"
           "leak:libgallium\n";
}

namespace {

/// Whether one of the libraries that keep memory has asked for this block itself.
bool isKeptByLibrary(void* block) {
    void* frames[2];
    int thread;
    dl_find_object caller;
    if (__asan_get_alloc_stack(block, frames, 2, &thread) < 2 || _dl_find_object(frames[1], &caller) != 0)
        return false;
    const char* path = caller.dlfo_link_map->l_name;
    // The program itself has no path.
    if (!*path) return false;
    for (const char* name :
         {"libjvm.", "libawt", "libfontmanager", "libfontconfig", "libharfbuzz", "libgallium"})
        if (std::strstr(path, name)) return true;
    return false;
}

}  // namespace

extern "C" void __sanitizer_malloc_hook(const volatile void* memory, size_t size) {
    constexpr size_t kPage = 4096, kHugePage = 2 << 20;
    void* block = const_cast<void*>(memory);
    // Each large block is memory fresh from the system, and virtual machines pay dearly for every new page.
    if (size >= kHugePage)
        madvise(reinterpret_cast<void*>(uintptr_t(block) / kPage * kPage), size, MADV_HUGEPAGE);
    // Matching a suppression would read all the program's symbols, which takes longer than most suites.
    if (isKeptByLibrary(block)) __lsan_ignore_object(block);
}
