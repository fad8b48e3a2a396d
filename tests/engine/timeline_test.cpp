/*
 * Checks when a timeline starts and ends its clips, and when its activation track switches a node
 * on. Clips write both events to a static journal, which the fixture empties before each test.
 * clips() hands the journal over and leaves it empty, so each expectation covers just what
 * happened since the one before.
 */
#include "tests/engine/animation_classes.h"
#include "tests/engine/witness.h"

namespace engine {

void NotingClip::onPlay()
{
    journal.push_back(name + " plays");
}

// Runs when a clip is over as well as when the player pauses, stops or is destroyed, hence the
// word "ends".
void NotingClip::onPause()
{
    journal.push_back(name + " ends");
}

Ref<ClipBehaviour> NotingClipAsset::createBehaviour()
{
    const auto behaviour = make<NotingClip>();
    behaviour->name = name();
    return behaviour;
}

class TimelineTest : public SceneTest {
protected:
    TimelineTest()
    {
        // The list isn't in order of start. "short" lasts from 0.45 to 0.46, so it begins and ends
        // within one frame of 0.1 seconds.
        talk->clips = {clip("second", 0.2, 0.2), clip("first", 0, 0.2), clip("short", 0.45, 0.01)};
        shown->clips = {{0.1, 0.2}};
        player->timeline = make<Timeline>();
        player->timeline->outputs = {{"talk", talk}, {"hero", shown}};
        NotingClip::journal.clear();
    }
    static Track::Clip clip(Text name, double start, double duration)
    {
        const auto asset = make<NotingClipAsset>();
        asset->setName(name);
        return {start, duration, name, asset};
    }
    static std::vector<Text> clips() { return std::exchange(NotingClip::journal, {}); }

    Ref<Track> talk = make<Track>(), shown = make<ActivationTrack>();
    Ref<TimelinePlayer> player = Node::create("cutscene")->add<TimelinePlayer>();
};

using Clips = std::vector<Text>;

TEST_F(TimelineTest, OneClipEndsBeforeTheNextStarts)
{
    const Ref<Node> hero = Node::create("hero");
    player->bind(player->outputs()[1].track, hero);
    player->play();
    EXPECT_EQ(clips(), Clips{"first plays"});
    EXPECT_FALSE(hero->active());
    frames(1);
    EXPECT_TRUE(hero->active());
    frames(1);
    EXPECT_EQ(clips(), (Clips{"first ends", "second plays"}));
    frames(1);
    EXPECT_FALSE(hero->active());
    frames(2);
    EXPECT_EQ(clips(), (Clips{"second ends", "short plays", "short ends"}));
    EXPECT_FALSE(player->playing());
}

TEST_F(TimelineTest, PauseStopAndDestructionEndTheClips)
{
    player->play();
    player->pause();
    player->play();
    EXPECT_EQ(clips(), (Clips{"first plays", "first ends", "first plays"}));
    // A jump to 0.3 lands inside "second", which lasts from 0.2 to 0.4.
    player->setTime(0.3);
    EXPECT_EQ(clips(), (Clips{"first ends", "second plays"}));
    player->stop();
    EXPECT_EQ(player->time(), 0);
    player->play();
    destroyNow(player);
    EXPECT_EQ(clips(), (Clips{"second ends", "first plays", "first ends"}));
}

}
