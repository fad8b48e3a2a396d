/*
 * Makes a bubble follow an object's head and show one of its lines, picked at random, at
 * intervals. SetObjectData ends the bubble's earlier use through OnClose and starts a routine that
 * waits, calls Say and waits again until it is stopped. Say shows the bubble and plans the Reset
 * that hides it.
 */
#include "actors/head_ui/scene_head_talk_item_data.h"

#include "engine/base/clock.h"
#include "engine/widgets/label.h"
#include "world/map/current_map.h"
#include "world/map/map_object.h"

void SceneHeadTalkItemData::onCreate()
{
    Reset();
}

void SceneHeadTalkItemData::SetObjectData(uint32_t userTempID, const Ref<Node>& target,
                                          const List<Text>& words, int32_t wordHeight, int32_t gap)
{
    constexpr int32_t longestDelay = 4;  // so that a crowd doesn't speak in chorus
    OnClose();
    currentUserTempID = userTempID;
    followTarget = target;
    nameOffset = {0, float(wordHeight), 0};
    if (target && !words.empty())
        talking.start(DelayToSay(Random::between(0, longestDelay), words, gap));
}

// `words` is taken by value because the routine outlives the call that starts it.
Routine SceneHeadTalkItemData::DelayToSay(int32_t delay, List<Text> words, int32_t gap)
{
    co_await seconds(delay);
    for (;;) {
        // A dead speaker skips his turn but the loop goes on. An id without an object still
        // speaks.
        if (const auto speaker = world::object(currentUserTempID); !speaker || !speaker->isDie)
            Say(words[Random::index(words.size())]);
        co_await seconds(gap);
    }
}

void SceneHeadTalkItemData::Say(const Text& word)
{
    constexpr float shownSeconds = 3;
    word_lbl->setText(word);
    fitBubble(*bubble_spr, *word_lbl);
    offset_tf->setLocalPosition({float(-(word_lbl->width() / 2)), 0});
    offset_tf->setActive(true);
    // Drops the Reset planned for the previous line. With a gap under 3 seconds it would hide this
    // line too early.
    cancelCalls();
    callLater("Reset", shownSeconds);
}

void SceneHeadTalkItemData::fitBubble(Sprite& bubble, Label& line)
{
    constexpr int32_t widest = 245, margins = 34;
    line.setOverflow(Overflow::Free);
    if (line.width() >= widest) {
        line.setOverflow(Overflow::GrowHeight);
        line.setWidth(widest);
    }
    bubble.setSize(line.width() + margins, line.height() + margins);
}

void SceneHeadTalkItemData::OnClose()
{
    talking.stop();
    followTarget = nullptr;
    cancelCalls();
    Reset();
}

void SceneHeadTalkItemData::Reset()
{
    offset_tf->setActive(false);
}

void SceneHeadTalkItemData::UpdateSceneHeadPos()
{
    const std::optional<HeadView> view = HeadView::now();
    follow(view ? &*view : nullptr);
}
