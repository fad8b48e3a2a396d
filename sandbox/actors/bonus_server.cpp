/*
 * Sums the percentages that the registered functions return for a role and a bonus; with none
 * registered, the sum is 0.
 */
#include "sandbox/actors/bonus_server.h"

namespace sandbox {

void BonusServer::add(Share share)
{
    shares_.push_back(std::move(share));
}

int32_t BonusServer::of(const Role& role, Bonus kind) const
{
    int32_t percent = 0;
    for (const Share& share : shares_)
        percent += share(role, kind);
    return percent;
}

}
