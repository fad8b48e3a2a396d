/*
 * Gathers what result panels share: opening with a sound, listing rewards, counting down on a
 * label and closing when the map is left. A derived panel calls appear, showItems and countDown
 * itself, as onCreate only registers the closing.
 */
#include "main_screen/tips/result_panel.h"

#include "core/events/event_ids.h"
#include "core/global.h"
#include "core/scene/blueprint_name.h"
#include "engine/widgets/label.h"
#include "engine/widgets/list.h"
#include "engine/widgets/scroll.h"
#include "net/inter_client.h"
#include "protocol/inter_protocol.h"
#include "ui/panels/ui_manager.h"

void leaveDungeon()
{
    constexpr int32_t outOfDungeon = 10;
    Global::mInterClient->Fly("any", 0, 0, 1, "", outOfDungeon);
}

Rewards rewardsOf(const List<int32_t>& typesAndCounts)
{
    Rewards rewards;
    // Steps by pairs and drops those whose type or count isn't above 0: 5, 2, 7, 0 gives only {5,
    // 2}.
    for (int32_t i = 0; i + 1 < typesAndCounts.size(); i += 2)
        if (typesAndCounts[i] > 0 && typesAndCounts[i + 1] > 0)
            rewards.entries.push_back({typesAndCounts[i], typesAndCounts[i + 1]});
    return rewards;
}

void ResultPanel::onCreate()
{
    listen(InterMsg::InterProtocol::cNotifyMapLeave, &ResultPanel::closeWithTheMap);
}

void ResultPanel::closeWithTheMap()
{
    UIManager::Close(blueprintName(*node()));
}

void ResultPanel::appear(const char* sound)
{
    MsgDispatch::SendMsg("hook", false, true);
    MsgDispatch::SendMsg(LocalMsgType::PLAY_SOUND, sound, true);
    stepForward.after(0.05,
                      [this] { UIManager::ChangeSpecificLayer(node(), UILayerType::Foreground); });
}

void ResultPanel::countDown(int32_t seconds, const Ref<Label>& label, const Text& words,
                            const Callback<>& end, bool staysAtZero)
{
    // With staysAtZero the clock gets one second more and each number is shown one lower: a start
    // of 3 becomes 4, and a `left` of 1 reads 0. INT32_MAX gets no extra second, as adding one
    // would overflow.
    const int32_t extra = staysAtZero && seconds < INT32_MAX ? 1 : 0;
    timeLeft.start(seconds + extra, label, end, [words, extra](int32_t left) {
        return Global::GetTip(words, std::max(left - extra, 0));
    });
}

void ResultPanel::showItems(const Ref<Grid>& grid, const Ref<ScrollView>& list,
                            const Rewards& rewards)
{
    showRewards(grid, rewards);
    list->resetPosition();
}
