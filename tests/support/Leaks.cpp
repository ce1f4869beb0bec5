// The software graphics driver keeps some memory when the process ends. That is none of our leaks.
extern "C" char const* __lsan_default_suppressions() { return "leak:_dri.so\n"; }
extern "C" char const* __lsan_default_options() { return "print_suppressions=0"; }

// Freed memory is watched for 32 MB instead of 256: touching ever new pages took half the time of a journey. The stack
// of functions that have returned is left to the monkey: watching it, too, took a quarter of all tests' time.
extern "C" char const* __asan_default_options() {
    return "quarantine_size_mb=32:allocator_release_to_os_interval_ms=-1:malloc_context_size=12:"
           "detect_stack_use_after_return=0";
}
