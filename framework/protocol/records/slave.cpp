/*
 * Copies a pet so that changes to the copy's lists leave the original's lists alone.
 */
#include "protocol/records/slave.h"

namespace InterMsg {

Ref<InterSlave> InterSlave::CopySlave(const Ref<InterSlave>& slave)
{
    // Reads through `slave` at once, so the caller must pass an existing pet.
    const Ref<InterSlave> copy = make<InterSlave>(*slave);
    copy->skillList = slave->skillList.clone();
    copy->feedList = slave->feedList.clone();
    return copy;
}

}
