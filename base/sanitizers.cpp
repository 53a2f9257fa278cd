// Settings of the sanitizers for every program that is built with them, however it is started.
extern "C" {
// The linker is told to look for this name, so that it includes this file. The functions alone wouldn't cause
// that, as the sanitizers have their own.
int sanitizerSettings;
const char* __asan_default_options() { return "detect_stack_use_after_return=1:handle_abort=1"; }
const char* __tsan_default_options() { return "handle_abort=1"; }
const char* __ubsan_default_options() { return "print_stacktrace=1"; }
const char* __lsan_default_options() { return "print_suppressions=0"; }

// Memory that the graphics driver keeps until the process ends.
const char* __lsan_default_suppressions() {
    return "leak:libGLX\n"
           "leak:libEGL\n"
           "leak:_dri.so\n"
           "leak:libLLVM\n"
           "leak:libgallium\n"
           "leak:libdbus\n";
}
}
