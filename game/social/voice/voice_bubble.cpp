/*
 * Asks for a voice message to be played and animates the waves that mark it as playing.
 */
#include "social/voice/voice_bubble.h"

#include "core/events/event_bus.h"
#include "engine/widgets/widget.h"

namespace chat {

void askForVoice(const Text& key, int32_t length)
{
    MsgDispatch::SendMsg("GetSoundMsg_Key", key);
    MsgDispatch::SendMsg("ChatMessage_DownBgSound");
    MsgDispatch::SendMsg("ChatMessage_UpBgSound", float(length));
}

Routine animateWaves(List<Ref<Sprite>> waves, int32_t length)
{
    constexpr int32_t stepsPerSecond = 5;
    // Each wave takes 0.2 seconds and passes aren't cut short: 2 seconds with 3 waves make 10
    // steps, so 4 passes and 2.4 seconds. An empty list would never lower the count.
    for (int32_t left = length * stepsPerSecond; left > 0 && !waves.empty(); left -= waves.size()) {
        showWaves(waves, false);
        for (int wave = 0; wave < waves.size(); ++wave) {
            waves[wave]->node()->setActive(true);
            co_await realSeconds(1.0 / stepsPerSecond);
        }
    }
    showWaves(waves, true);
}

void showWaves(const List<Ref<Sprite>>& waves, bool shown)
{
    for (const Ref<Sprite>& wave : waves)
        wave->node()->setActive(shown);
}

}
