#include "core/deployment.h"
#include "tests/kit/fresh_start.h"

#include <gtest/gtest.h>

// These enter the classes of the test headers into the registry. The build writes them.
void registerKitClasses();
void registerTestClasses();

// Records may refer to each other until the program ends, which would count as a leak. Tests count
// live objects instead.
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

    deployment();  // read before a test uses another package
    startEveryTestAfresh();
    return RUN_ALL_TESTS();
}
