/*
 * Builds the bytes of a fight beforehand and then times how a client reads and dispatches them.
 * The entries of all players are received once, untimed, so that the acts concern players who have
 * been met. Each pass then replays the same list of acts.
 */
#include "core/events/event_bus.h"
#include "core/global.h"
#include "engine/scene/scene.h"
#include "net/inter_client.h"
#include "net/socket/bq_socket.h"
#include "protocol/inter_protocol.h"

#include <benchmark/benchmark.h>

#include <random>

using Id = InterMsg::InterProtocol;

namespace {

// The messages of a crowded fight: players come, walk, are hit and leave.
class Fight {
public:
    explicit Fight(int players) : players_(players)
    {
        for (int i = 0; i < players; ++i)
            meet(uint32_t(i));
        // Moves the first meetings out, so that messages starts empty and holds nothing but acts.
        entry = std::exchange(messages, {});
        for (int i = 0; i < 1000; ++i)
            act();
    }

    std::vector<Ref<ByteArray>> entry;     // tell of all players as they come
    std::vector<Ref<ByteArray>> messages;  // leave as many players there as before

private:
    template<class... Fields>
    void add(int32_t id, const Fields&... fields)
    {
        const auto message = make<ByteArray>();
        message->write(int16_t(id), fields..., int16_t(771));
        // Cuts the buffer at the write position, so that no spare bytes follow the message.
        message->bytes.resize(size_t(message->wpos));
        messages.push_back(message);
    }
    int32_t number() { return int32_t(random_() % 1000); }
    uint32_t anybody() { return random_() % uint32_t(players_); }

    void act()
    {
        const uint32_t id = anybody();
        // Of ten equal chances one is a leave, two are hits and seven are steps. Leaves and hits
        // add two messages each, so 1000 acts make about 1300 messages.
        switch (random_() % 10) {
        case 0:
            // The same player returns at once. Otherwise a second replay would start with fewer
            // players than the first.
            add(Id::cNotifyMapBye, id);
            meet(id);
            break;
        case 1:
        case 2:
            add(Id::cNotifyInjury, id, int64_t(number()), int64_t(-number()), 0, int32_t(anybody()),
                0, int64_t(0), 501, int64_t(0), int64_t(0), int64_t(0));
            add(Id::cNotifyHPMPChange, id, int64_t(number()), int64_t(number()), 0);
            break;
        default: add(Id::cNotifyWalk, number(), number() % 8, id, number(), 0, 20);
        }
    }
    void meet(uint32_t id)
    {
        add(Id::cNotifyMapMeet, id, 501, Text("Player") + std::to_string(id), 1, 2, 3, 0, number(),
            number(), 0, int64_t(1000), int64_t(1000), 0, 0, 0, 108);
    }

    const int players_;
    // The fixed seed gives the same messages in every run, so results can be compared.
    std::minstd_rand random_{1};
};

// Measures the way of the messages from their bytes to the client's state and its events, which
// nobody hears.
void decodeFight(benchmark::State& state)
{
    const Ref<Node> node = Node::create("BQ_Recieve");
    const Ref<InterClient> client = node->add<InterClient>();
    client->fdispatchmsg.add(&MsgDispatch::SendMsg);
    Global::mInterClient = client;
    const Fight fight(int(state.range(0)));
    const auto receive = [&](const std::vector<Ref<ByteArray>>& messages) {
        for (const Ref<ByteArray>& message : messages) {
            // Reading moves the position, and the same message is read again in the next pass.
            message->rpos = 0;
            client->readFrame(*message);
        }
        client->mDelayMsg.clear();
        MsgDispatch::instance()->onFrame();
    };
    receive(fight.entry);
    for (auto _ : state)
        receive(fight.messages);
    // Counts messages rather than passes, so the rate doesn't depend on how many an act makes.
    state.SetItemsProcessed(int64_t(state.iterations() * fight.messages.size()));
    destroyNow(node);
}
BENCHMARK(decodeFight)->Arg(10)->Arg(100)->Arg(1000)->Arg(10000);

}
