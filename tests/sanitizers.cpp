// What every program built with the sanitizers starts with; ASAN_OPTIONS and the like still come on top.

#define HOOK extern "C" __attribute__((visibility("default"))) const char*

HOOK __asan_default_options() {
    // Java handles some faults itself and must find its own handlers. The search for leaks misreads, by
    // chance, where threads keep the data of loaded libraries, and crashes.
    return "allow_user_segv_handler=1:detect_stack_use_after_return=0:intercept_tls_get_addr=0";
}

HOOK __ubsan_default_options() {
    return "print_stacktrace=1";
}

HOOK __lsan_default_options() {
    return "print_suppressions=0";
}

// System libraries that keep memory until the end. The game's own frames can lie above those of Java, so its
// machine is named by its allocator only.
HOOK __lsan_default_suppressions() {
    return "leak:os::malloc\n"
           "leak:os::realloc\n"
           "leak:os::strdup\n"
           "leak:libawt\n"
           "leak:libfontmanager\n"
           "leak:libfontconfig\n"
           "leak:libharfbuzz\n";
}
