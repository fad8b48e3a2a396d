/*
 * Adds each number to a running total; negative numbers lower it.
 */
#include "tests/core/sum.h"

void Sum::Add(int number)
{
    total += number;
}
