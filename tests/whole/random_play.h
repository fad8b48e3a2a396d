#pragma once

#include "tests/kit/playing.h"
#include "tests/whole/random_message.h"

// A number that tools/fuzz sets, or the other one.
int fromEnvironment(const char* name, int otherwise);

// Plays from a seed. The last line that begins with "random play:" tells what a crash came from; a
// hang ends the program by the alarm.
class RandomPlay : public Playing, public testing::WithParamInterface<int> {
protected:
    using Deed = std::function<void()>;

    explicit RandomPlay(Player player = Veteran);
    ~RandomPlay() override;

    static void attempt(const Text& deed, const Deed& act);
    void playOn(std::span<const Deed> deeds);  // any of them, until there are enough, or it is left

    void openFunction();
    void tapWidget(int times = 1);
    void swipeAnywhere();
    void closeAll();
    void wait();

    template<class Range>
    std::ranges::range_value_t<Range> anyOf(const Range& range)
    {
        return range[random.below(range.size())];
    }

    RandomMessages random{uint32_t(GetParam())};

private:
    bool isInGame() const;
    Vec2 anyPixel();
    static void swipe(Vec2 from, Vec2 to);

    std::shared_ptr<int> isOn_ = std::make_shared<int>();
};

inline auto seeds()
{
    const int first = fromEnvironment("PLAY_SEED", 1);
    return testing::Range(first, first + fromEnvironment("PLAY_ROUNDS", 3));
}
