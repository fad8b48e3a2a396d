#include <cstdio>

int main()
{
    std::puts("Nothing to play yet: the client has no window.");
}
