// The software graphics driver keeps some memory when the process ends. That is none of our leaks.
extern "C" char const* __lsan_default_suppressions() { return "leak:_dri.so\n"; }
extern "C" char const* __lsan_default_options() { return "print_suppressions=0"; }
