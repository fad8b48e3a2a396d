/*
 * Plays the wedding cutscene and reports its end. A routine waits until the scene is ready, plays
 * it for its duration and finishes through StopPlay, which load() is given as well. StopPlay adds
 * the report to the clean-up in StopPlayWedding.
 */
#include "marriage/wedding/wedding_ceremony.h"

#include "core/events/event_bus.h"
#include "core/events/event_ids.h"
#include "tables/mapinfoDB.h"
#include "tasks/story/cutscene.h"
#include "ui/kit/tap_rest.h"
#include "world/map/current_map.h"

void WeddingCeremony::StartWeddingTasklet(const Callback<>& done)
{
    StopPlayWedding();
    onPlayWeddingDone = done;
    cutscene = make<Cutscene>();
    cutscene->hasHero = false;
    cutscene->load("story_wedding", {this, &WeddingCeremony::StopPlay});
    WeddingTasklet.start(WaitForPlay());
}

Routine WeddingCeremony::WaitForPlay()
{
    while (!cutscene->isReady())
        co_await nextFrame();
    if (const float duration = cutscene->duration(); duration > 0) {
        isPlaying = true;
        MsgDispatch::SendMsg(LocalMsgType::STOP_MAIN_PLAYER_ACTION);
        cutscene->play();
        co_await seconds(duration);
    }
    StopPlay();
}

void WeddingCeremony::StopPlay()
{
    // Copied first, because StopPlayWedding clears the member, and called last, so that it may
    // start a new ceremony.
    const Callback<> done = onPlayWeddingDone;
    if (isPlaying)
        restTaps();
    StopPlayWedding();
    done();
}

void WeddingCeremony::StopPlayWedding()
{
    WeddingTasklet.stop();
    onPlayWeddingDone = {};
    // A scene that was playing is ended and the map's music comes back; one that never began is
    // just dropped.
    if (std::exchange(isPlaying, false)) {
        cutscene->end();
        if (const Ref<mapinfoDB> map = world::mapRow())
            MsgDispatch::SendMsg(LocalMsgType::PLAY_BACKGROUND_SOUND,
                                 std::to_string(map->_musicid));
    } else if (cutscene)
        cutscene->drop();
    cutscene = nullptr;
}
