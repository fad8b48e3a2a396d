/*
 * Finds out which columns have changed hands between two states of the war and announces the
 * changes one by one. SetStatusData pairs the columns by id, UpdateWarNotice queues a notice where
 * the owner's camp differs, and ShowTip shows the first in the queue. When its count-down ends,
 * ShowTip runs again, until the queue is empty and the tip is hidden.
 */
#include "guild/war/guild_war_top_panel.h"

#include "messages/GuildWar.h"

using Top = GuildWarTopPanelData;

static Text flagOf(int32_t column, bool isOurs)
{
    constexpr const char* flags[] = {"shenlongqi", "qinglongqi", "huanglongqi"};
    // Column ids count from 1: id 2 gives "qinglongqi", or "qinglongqilv" for the own side, and id
    // 4 gives an empty name.
    const bool isKnown = isWithin(column, 1, int(std::size(flags)));
    return isKnown ? Text(flags[column - 1]) + (isOurs ? "lv" : "") : Text();
}

// Compares the columns with the last news. The first news are only kept, as there is nothing to
// compare them with.
void Top::SetStatusData(const Ref<GuildWar::Msg_S2C_GuildWar_Update_War_Info>& state)
{
    const auto before = std::exchange(last, state);
    if (!before)
        return;
    for (const Column& now : state->columnlist) {
        Column then;
        for (const Column& column : before->columnlist)
            if (column->nID == now->nID && !then)
                then = column;
        UpdateWarNotice(then, now, state->nSelfCamp);
    }
    ShowTip();
}

void Top::UpdateWarNotice(const Column& before, const Column& now, int32_t ownCamp)
{
    // A column missing from the last state gets past this test, but then only its capture by the
    // own camp is announced.
    if (before && before->nOwnerCamp == now->nOwnerCamp)
        return;
    // With own camp 1, a change from 2 to 1 is a gain, from 1 to 2 a loss, and from 2 to 3 a fall
    // among others. The last puts the flag on the left and the word on the right, and ShowTip
    // relies on these places.
    if (now->nOwnerCamp == ownCamp)
        topQueue.push_back({"zhanling", flagOf(now->nID, true)});
    else if (before && before->nOwnerCamp == ownCamp)
        topQueue.push_back({"shiqu", flagOf(now->nID, true)});
    else if (before)
        topQueue.push_back({flagOf(now->nID, false), "beizhanling"});
}

void Top::ShowTip()
{
    constexpr int32_t seconds = 6;
    // A notice on show is left to run its time; newer ones wait in the queue.
    if (showing.running())
        return;
    tip_go->setActive(!topQueue.empty());
    if (topQueue.empty())
        return;
    const GuildWarBattleReporter news = topQueue.front();
    topQueue.pop_front();
    left_spr->setSpriteName(news.spriteName1);
    right_spr->setSpriteName(news.spriteName2);
    taken_go->setActive(news.spriteName1 == "zhanling");
    lost_go->setActive(news.spriteName1 == "shiqu");
    fallen_go->setActive(news.spriteName2 == "beizhanling");
    showing.start(seconds, [](int32_t) {}, {this, &Top::ShowTip});
}
