/*
 * Draws random numbers from one generator that all callers share; it starts from a random seed,
 * and seed() makes the draws after it repeatable.
 */
#include "engine/base/clock.h"

#include <algorithm>
#include <random>

namespace engine::Random {

static std::mt19937_64& generator()
{
    static std::mt19937_64 generator{std::random_device()()};
    return generator;
}

void seed(uint64_t seed)
{
    generator().seed(seed);
}

int index(int count)
{
    return count > 0 ? between(0, count - 1) : 0;
}

int between(int low, int high)
{
    // Both bounds can be drawn. The distribution requires them in order, so they may be passed
    // either way round.
    return std::uniform_int_distribution(std::min(low, high), std::max(low, high))(generator());
}

float between(float low, float high)
{
    return low + (high - low) * std::uniform_real_distribution(0.f, 1.f)(generator());
}

}
