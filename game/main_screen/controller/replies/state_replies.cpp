/*
 * Stores the state that the server reports and then tells the interface what to redraw. The table
 * in stateReplies picks a function for each reply, which writes into Global::mInterClient or its
 * main character and, where listeners need to know, sends an event through tellAtOnce. Functions
 * for lists reuse those for single entries where they can. Changes of the sub icons share one
 * delayed event, which DelayInvokeFreshSubIcon schedules and CallInvokeFreshSubIcon sends.
 */
#include "core/events/event_bus.h"
#include "core/events/event_ids.h"
#include "main_screen/controller/replies/reply_rows.h"
#include "main_screen/controller/ui_msg_receive.h"
#include "messages/BossMeet.h"
#include "messages/BossTarget.h"
#include "messages/CommonSpace.h"
#include "messages/GameActivity.h"
#include "messages/GameActivity2.h"
#include "messages/IconOpen.h"
#include "messages/PlayerSystemIDSpace.h"
#include "messages/RedPoint.h"
#include "messages/SendVersion.h"
#include "messages/qrhl.h"
#include "net/inter_client.h"
#include "protocol/records/character.h"
#include "protocol/records/map.h"
#include "settings/functions/system_open_util.h"

namespace {

// Sent in place of a window or button ID once a whole list of red points has been stored.
constexpr int32_t allRedPoints = -1;

void tellAtOnce(EventId id, const Value& param = {})
{
    MsgDispatch::SendMsg(id, param, true);
}

void takeNewFunctions(const Ref<IconOpen::IconBlink>& functions)
{
    // This list replaces the earlier effects, so they are cleared first. The reply with a single
    // function adds to them instead.
    Global::mInterClient->serverOpenEffectDic.clear();
    for (const Ref<IconOpen::IconBlinkID>& function : functions->tabIconid)
        Global::uiMsgReceive->AddServerOpenEffectDic(function->nIconid);
    // One event after the loop covers the whole list. It is sent even if the list is empty, since
    // clearing the old effects is a change as well.
    tellAtOnce(LocalMsgType::ICON_OPEN_EFFECT);
}

void takeNewFunction(const Ref<IconOpen::IconBlinkID>& function)
{
    Global::uiMsgReceive->AddServerOpenEffectDic(function->nIconid);
    tellAtOnce(LocalMsgType::ICON_OPEN_EFFECT);
}

void takeTomorrow(const Ref<qrhl::TomorrowInfo>& tomorrow)
{
    tellAtOnce(LocalMsgType::IF_SHOW_FIFTEENDAYNOTIC_BTN,
               ValueMap{{"day", tomorrow->nDay}, {"show", true}});
}

void takeActivityPoint(const Ref<GameActivity::NotifybtInfo>& button)
{
    // The number is stored before the event, so a listener that looks it up finds the new one.
    Global::mInterClient->mRedPointDic.set(button->btID, button->nRedPoint);
    tellAtOnce(LocalMsgType::FRESH_RED_POINT, button->btID);
}

void takeActivityPoints(const Ref<GameActivity::NotifyActivitybt>& buttons)
{
    // Each button sends its own event and the list adds a final one, so three buttons cause four
    // events.
    for (const Ref<GameActivity::NotifybtInfo>& button : buttons->btList)
        takeActivityPoint(button);
    tellAtOnce(LocalMsgType::FRESH_RED_POINT, allRedPoints);
}

void takeSubIcon(const Ref<GameActivity::NotifySingleIcon>& notice)
{
    Global::mInterClient->mSubIcons.set(notice->Freshicon->nID, notice->Freshicon);
    Global::uiMsgReceive->DelayInvokeFreshSubIcon();
}

void takeSubIcons(const Ref<GameActivity::NotifyIconPic>& notice)
{
    for (const Ref<GameActivity::IconPic>& icon : notice->iconList)
        Global::mInterClient->mSubIcons.set(icon->nID, icon);
    // The delayed refresh is asked for once the whole list is stored, and it joins a refresh that
    // is already pending.
    Global::uiMsgReceive->DelayInvokeFreshSubIcon();
}

void takeWheelIcon(const Ref<GameActivity::NotifySingleIcon>& notice)
{
    Global::uiMsgReceive->ZhuanPanDic.set(notice->Freshicon->nID, notice->Freshicon->nPic);
}

// Other players link items in the chat without end, so old ones are forgotten. A link to a
// forgotten item opens the plain tip.
void takeChatItem(const Ref<CommonSpace::ChatItemInfo>& item)
{
    constexpr int mostKept = 4000;  // far more than the chat has lines
    const auto& items = Global::mInterClient->ChatShowDic;
    // The first entry is taken for the oldest below. Removing a repeated item before it is set
    // again moves it to the end, so an item that was just linked isn't the next to be forgotten.
    items.remove(item->nID);
    items.set(item->nID, item);
    // Each call adds at most one entry, so removing one is enough to get back to the limit.
    if (items.size() > mostKept) {
        // The key is copied out of the entry first, because the entry is gone once remove has run.
        const int32_t oldest = (*items.begin()).key;
        items.remove(oldest);
    }
}

void takeVersion(const Ref<SendVersion::S2C_SendVersion>& version)
{
    Global::mInterClient->nVersion = version->nVersion;
    tellAtOnce(LocalMsgType::NOTIFY_SYSTEM_VERSION);
}

void takePlayerSystem(const Ref<PlayerSystemIDSpace::PlayerSystemInfo>& system)
{
    InterMsg::InterCharacter& self = *Global::mInterClient->mMainCharacter;
    // Both dictionaries are filled before the event, so a listener never sees the new attribute
    // with the old level.
    self.mPlayerSystemDic.set(system->nSystemID, system->nAttriID);
    self.mPlayerSystemLevelDic.set(system->nSystemID, system->nSystemLevel);
    tellAtOnce(LocalMsgType::PLAYERSYSTEM_CHANGE, system->nSystemID);
}

void takePlayerSystems(const Ref<PlayerSystemIDSpace::PlayerSystemVec>& systems)
{
    for (const Ref<PlayerSystemIDSpace::PlayerSystemInfo>& system : systems->InfoList)
        takePlayerSystem(system);
}

void takeRedPoints(const Ref<RedPoint::RedPointMsg>& list)
{
    constexpr int32_t forecast = 1305;
    for (const Ref<RedPoint::RedPointInfo>& point : list->pointlist) {
        // Each point is stored before its own events go out. The general event waits until the
        // whole list is in place.
        Global::mInterClient->mRedPointDic.set(point->windowid, point->redpointnum);
        if (point->windowid == forecast)
            MsgDispatch::SendMsg("FunctionOfForecast");
        tellAtOnce(LocalMsgType::HUODONG_RED_POINT, point->windowid);
    }
    tellAtOnce(LocalMsgType::FRESH_RED_POINT, allRedPoints);
}

void takeRedPoint(const Ref<RedPoint::RedPointInfo>& point)
{
    Global::mInterClient->mRedPointDic.set(point->windowid, point->redpointnum);
    tellAtOnce(LocalMsgType::FRESH_RED_POINT, point->windowid);
}

void takeBossPoints(const Ref<BossTarget::S_C_BossTargetPoint>& points)
{
    constexpr int32_t currency = 19032;
    // The score is kept in two places, on the character and among the currencies. Code that
    // changes one must change the other, or the two will show different numbers.
    Global::mInterClient->mMainCharacter->mBossTreasureScore = points->nPoint;
    Global::mInterClient->CurrencyNumDic.set(currency, points->nPoint);
}

// The reply may come before the boss is in sight.
void takeBossLevel(const Ref<BossMeet::S_C_BossInfo>& boss)
{
    // The ghosts are keyed by unsigned 32-bit ids, so the id is converted once and then used for
    // each access.
    const auto id = uint32_t(boss->id);
    const auto ghosts = Global::mInterClient->mMap->mGhosts;
    // An unknown boss gets a new record that has just its ID and level set. Code that walks the
    // ghosts must expect such records. A known one keeps its other data.
    if (!ghosts.has(id)) {
        ghosts.set(id, make<InterMsg::InterGhost>());
        ghosts.at(id)->mID = id;
    }
    ghosts.at(id)->mBossEnhancementLevel = boss->nBossLevel;
}

void takeMateOffer(const Ref<GameActivity2::S_C_WantFindMatePlayerSmallIcon>& offer)
{
    tellAtOnce(LocalMsgType::SHOW_SINGLE_BTN, offer->nFlag);
}

}

std::span<const ReplyRow> stateReplies()
{
    // clang-format off
    static constexpr ReplyRow rows[] = {
        {37,   2,  decoded<takeNewFunctions>},
        {37,   3,  decoded<takeNewFunction>},
        {50,   3,  decoded<takeTomorrow>},
        {61,   1,  decoded<takeActivityPoints>},
        {61,   7,  decoded<takeSubIcon>},
        {61,   8,  decoded<takeWheelIcon>},
        {61,   11, decoded<takeSubIcons>},
        {61,   12, decoded<takeActivityPoint>},
        {69,   1,  decoded<takeChatItem>},
        {78,   1,  decoded<takeVersion>},
        {79,   1,  decoded<takePlayerSystems>},
        {79,   2,  decoded<takePlayerSystem>},
        {999,  1,  decoded<takeRedPoints>},
        {999,  2,  decoded<takeRedPoint>},
        {1009, 6,  decoded<takeBossPoints>},
        {2013, 1,  decoded<takeBossLevel>},
        {2018, 58, decoded<takeMateOffer>},
    };
    // clang-format on
    return rows;
}

// If the icon stands in the group of activities, the group shows the effect too.
void UIMsgReceive::AddServerOpenEffectDic(int32_t iconid)
{
    // Functions that aren't open for the player get no effect, so the list of the server may be
    // longer than the dictionary.
    if (!isFunctionOpen(iconid))
        return;
    InterClient& client = *Global::mInterClient;
    client.serverOpenEffectDic.set(iconid, 1);
    // An nPos of 0 marks an icon of the group, whose own key is HDUID. This works only if the icon
    // has already arrived in mSubIcons; otherwise just the function itself is marked.
    if (const auto icon = client.mSubIcons.get(iconid); icon && icon->nPos == 0)
        client.serverOpenEffectDic.set(client.HDUID, 1);
}

void UIMsgReceive::DelayInvokeFreshSubIcon()
{
    // The flag stays set while a refresh is pending, so only the first request of a burst starts
    // the timer. Requests at 0, 0.05 and 0.1 seconds lead to one event at about 0.2. The timer
    // finds the method by its name, so renaming one means changing the other.
    if (!std::exchange(CallFreshSubIconIng, true))
        callLater("CallInvokeFreshSubIcon", 0.2f);
}

void UIMsgReceive::CallInvokeFreshSubIcon()
{
    // The flag is reset before anything else. If it stayed set when the client is gone, no later
    // request would start a timer again.
    CallFreshSubIconIng = false;
    // The session may have ended during the delay.
    if (Global::mInterClient)
        tellAtOnce(LocalMsgType::FRESH_SUB_ICON);
}
