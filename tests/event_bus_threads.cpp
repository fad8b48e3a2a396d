// This test is a program of its own, because the thread and address sanitizers can't share one.

#include "core/events/event_bus.h"

#include <gtest/gtest.h>

#include <thread>

void registerClasses() {}  // nothing is called by its name here

namespace {

constexpr int senders = 4, each = 5000;

struct Note : Object {
    int sender = 0, number = 0;
};

// The counters are plain numbers, so the handlers must all run on the one thread that calls
// onFrame.
struct Reader : Object, Listener {
    std::array<int, senders> next{};
    int notes = 0, outOfOrder = 0, urgent = 0, answers = 0;

    Reader()
    {
        listen("Test_Note", &Reader::Read);
        listen("Test_Urgent", &Reader::ReadUrgent);
        listen("Test_Answer", &Reader::ReadAnswer);
    }
    void Read(const Ref<Note>& note)
    {
        ++notes;
        // Compares with the number expected of this sender, then steps on in either case. The
        // order 0, 2, 1 counts two faults, and a lost note makes all later ones of its sender
        // count.
        outOfOrder += note->number != next[size_t(note->sender)]++;
        // Adds an event while another is being delivered.
        MsgDispatch::SendMsg("Test_Answer");
    }
    void ReadUrgent(const Ref<Note>&) { ++urgent; }
    void ReadAnswer() { ++answers; }
};

TEST(EventBus, TakesEventsFromManyThreadsWhileItDelivers)
{
    const auto reader = make<Reader>();
    MsgModule& module = *MsgDispatch::instance();
    const auto shared = make<Note>();
    std::atomic<int> sending = senders;
    std::vector<std::jthread> threads;
    for (int sender = 0; sender < senders; ++sender)
        threads.emplace_back([&, sender] {
            for (int number = 0; number < each; ++number) {
                const auto note = make<Note>();
                note->sender = sender;
                note->number = number;
                MsgDispatch::SendMsg("Test_Note", note);
                // True for 0, 100 and so on up to 4900, thus 50 times per thread and 200 times in
                // all. The threads share one note, so its references are counted from several
                // threads at once.
                if (number % 100 == 0)
                    module.InsertMsg("Test_Urgent", shared);
            }
            --sending;
        });
    // The order of the two checks matters. Once no thread is sending, an empty queue stays empty;
    // asked the other way round, a last note could slip in between.
    while (sending > 0 || !module.isMsgQueueEmpty())
        module.onFrame();

    EXPECT_EQ(reader->notes, senders * each);
    EXPECT_EQ(reader->outOfOrder, 0);
    EXPECT_EQ(reader->urgent, senders * each / 100);
    EXPECT_EQ(reader->answers, senders * each);
}

}
