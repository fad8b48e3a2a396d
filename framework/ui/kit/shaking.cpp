/*
 * Waits 0.2 seconds, shakes, waits five seconds and shakes again.
 */
#include "ui/kit/shaking.h"

#include "core/global.h"

Routine shakeTwice(Ref<Node> node)
{
    co_await seconds(0.2);
    Global::DoShake(node);
    co_await seconds(5);
    Global::DoShake(node);
}
