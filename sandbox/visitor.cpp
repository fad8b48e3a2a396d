/*
 * Once a second, reads from a connection to the game server at `port`, and opens a new one if
 * there is none or it has ended.
 */
#include "sandbox/visitor.h"

#include "engine/base/clock.h"

namespace sandbox {

void Visitor::onFrame()
{
    constexpr double pause = 1;
    if (Clock::realTime() < nextLook_)
        return;
    nextLook_ = Clock::realTime() + pause;
    if (line_)
        line_->receive();  // or it wouldn't hear of the end
    if (!line_ || line_->isEnded())
        line_ = std::make_unique<TcpSocket>("127.0.0.1", port);
}

}
