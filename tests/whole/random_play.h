#pragma once

#include "tests/kit/playing.h"
#include "tests/whole/random_message.h"

// Returns the number in an environment variable, or `otherwise` if tools/fuzz hasn't set it.
int fromEnvironment(const char* name, int otherwise);

// Plays at random from a seed. After a crash, the last line of the output that begins with "random
// play:" tells what was done. If the program hangs, an alarm ends it.
class RandomPlay : public Playing, public testing::WithParamInterface<int> {
protected:
    using Deed = std::function<void()>;

    explicit RandomPlay(Player player = Veteran);
    ~RandomPlay() override;

    static void attempt(const Text& deed, const Deed& act);
    // Does any of these deeds, until there were enough of them or the player has left the game.
    void playOn(std::span<const Deed> deeds);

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
