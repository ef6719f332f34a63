#include <gmock/gmock.h>

#ifdef __SANITIZE_ADDRESS__
// Whatever ends a program says where.
extern "C" const char* __asan_default_options() { return "handle_abort=1"; }
extern "C" const char* __ubsan_default_options() { return "print_stacktrace=1"; }
#endif

int main(int count, char** words)
{
    testing::InitGoogleMock(&count, words);
    return RUN_ALL_TESTS();
}
