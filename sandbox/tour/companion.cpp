/*
 * Links two client programs over a local TCP connection and keeps them in step. The program that
 * starts the other listens at a port and passes its number along; the other connects to it. From
 * then on, each call of step() swaps one byte with the other side, so neither gets a frame ahead.
 */
#include "sandbox/tour/companion.h"

#include "engine/platform/device.h"

#include <thread>

namespace sandbox {

static constexpr char loopback[] = "127.0.0.1";

Companion::Companion(const Text& road, const Text& folder, int place, bool headless)
    : door_(loopback)
{
    // The listener is open by now, so its port is known and the other program can connect as soon
    // as it runs.
    const std::vector<Text> arguments{"--accompany",
                                      folder,
                                      road,
                                      Device::setup().channel.initUrl,
                                      std::to_string(door_->port()),
                                      std::to_string(place)};
    // ClientProgram blocks until the client ends, so it needs a thread of its own. The arguments
    // are copied, because the thread outlives this constructor.
    program_ = std::async(std::launch::async, [=] { return ClientProgram(arguments, headless); });
}

Companion::Companion(int port) : line_(std::make_unique<TcpSocket>(loopback, port)) {}

Companion::~Companion()
{
    // Without this, the other program would wait for this one, and this one for its end.
    line_.reset();
    door_.reset();
}

uint8_t Companion::step(uint8_t ownMeetings)
{
    const auto wait = [](bool isInVain) {
        if (isInVain)
            throw Fault("the other player has gone");
        std::this_thread::sleep_for(std::chrono::microseconds(50));
    };
    // Only the starting side gets here without a line, so program_ is set whenever it is asked. If
    // the other program ends before it connects, the wait is in vain.
    while (!line_ && !(line_ = door_->accept()))
        wait(program_.wait_for(std::chrono::seconds(0)) == std::future_status::ready);
    while (!line_->isConnected())
        wait(false);

    // Both sides send before they listen; if both listened first, they would wait for each other
    // forever.
    line_->send({ownMeetings});
    while (heard_.empty()) {
        heard_ = line_->receive();
        if (heard_.empty())
            wait(line_->isEnded());
    }
    // Takes one byte per frame and keeps the rest: of {2, 3}, 2 is returned now and 3 in the next
    // step.
    const uint8_t his = heard_.front();
    heard_.erase(heard_.begin());
    return his;
}

// For the starting side, and only once, as get() empties the future. The line is closed first so
// that the other program doesn't wait for another step.
ClientProgram Companion::end()
{
    line_.reset();
    door_.reset();
    return program_.get();
}

}
