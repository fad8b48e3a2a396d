/*
 * Prints a table of names and code addresses, one pair on each line.
 */
#include <cstdio>
struct G { static void undefinedOne(); void defined(int); virtual void v(); private: static int hidden; };
void G::defined(int) {} void G::v() {} int G::hidden = 4;
struct M { const char* n; void* code; };
void print(const M* m, int n) { for (int i = 0; i < n; i++) std::printf("%s %p\n", m[i].n, m[i].code); }
