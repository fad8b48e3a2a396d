#include "core/deployment.h"
#include "tests/kit/fresh_start.h"

#include <gtest/gtest.h>

// Enters the classes of the test headers; written by the build.
void registerKitClasses();
void registerTestClasses();

// Records may know each other until the program ends; tests count live objects instead.
extern "C" const char* __asan_default_options()
{
    return "detect_leaks=0";
}

extern "C" const char* __ubsan_default_options()
{
    return "print_stacktrace=1";
}

int main(int argc, char** argv)
{
    registerKitClasses();
    registerTestClasses();
    testing::InitGoogleTest(&argc, argv);

    deployment();  // read before a test puts another package in its place
    startEveryTestAfresh();
    return RUN_ALL_TESTS();
}
