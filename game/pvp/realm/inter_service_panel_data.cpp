/*
 * Shows the servers of a realm as places that are open or counting down, and sends the player over
 * to the one he picks. Init sends its request and fills the rewards; the servers come with the
 * message that onCreate listens for, and UpdateServerInfos hands each record to its place. A place
 * keeps the last record it was given, and a click on it goes by the isOpen flag, which a finished
 * countdown also sets. The page remembers the player's own server apart from the places, for the
 * button that takes him there directly.
 */
#include "pvp/realm/inter_service_panel_data.h"

#include "config/json_db.h"
#include "core/global.h"
#include "core/text/time_format.h"
#include "engine/widgets/list.h"
#include "items/cells/item_cells.h"
#include "messages/ServerInfoProto.h"
#include "net/inter_client.h"
#include "settings/functions/system_open_util.h"
#include "tables/kufuconfigDB.h"
#include "tables/mapinfoDB.h"
#include "ui/kit/show_rows.h"
#include "ui/panels/ui_manager.h"

using ServerInfoProto::PlayInfoNode;
using ServerInfoProto::ServerInfoNode;
using ServerInfoProto::ServerInfos;

// Returns the time that is left: days, hours and minutes, or the two largest units of less than a
// day.
static Text timeUntil(const Text& tipKey, int32_t left)
{
    // With 93,780 seconds left the text gets 1 day, 2 hours and 3 minutes.
    const Span span(left);
    const Text& tip = Global::GetTip(tipKey);
    if (span.days > 0)
        return Global::GetTip("I_S_P_D_11616", std::to_string(span.days), twoDigits(span.hours),
                              twoDigits(span.minutes), tip);
    // Seconds appear only in the last hour: 3,725 seconds give 1 hour and 2 minutes and drop the
    // other 5 seconds, while 125 seconds give 2 minutes and 5 seconds.
    return span.hours > 0 ? Global::GetTip("I_S_P_D_11617", twoDigits(span.hours),
                                           twoDigits(span.minutes), tip)
                          : Global::GetTip("I_S_P_D_11618", twoDigits(span.minutes),
                                           twoDigits(span.seconds), tip);
}

static void goOver(const ServerInfoNode& server)
{
    Global::mInterClient->ReqCrossPlay(server.iMasterServerID, server.iServerID);
    UIManager::Close("bqmenu");
}

void ServerInfoData::onCreate()
{
    mStartDay->setText(Global::GetTip("S_I_D_11620"));
    mBelongFlag->setActive(false);
}

void ServerInfoData::GetServerData(const Ref<ServerInfoNode>& news,
                                   const Ref<InterServicePanelData>&)
{
    server = news;
    mServerName->setText(server->strServerName);
    mBelongFlag->setActive(server->iBelongFlag == 1);
    // A countdown of the former record must end first, or it would later write over the new state
    // and mark the place as open.
    opening.stop();
    // Despite its name, iStartDay is counted down in seconds; 0 means that the server is open
    // already.
    if (server->iStartDay == 0)
        return open(Global::GetTip(server->iBelongFlag == 1 ? "S_I_D_11622" : "S_I_D_11623"));
    isOpen = false;
    countDown(server->iStartDay, "S_I_D_11621");
}

void ServerInfoData::GetServerPlayInfoNode(const Ref<PlayInfoNode>& battle,
                                           const Ref<InterServicePanelData>&)
{
    enum { Closed = -1, Ending, Open };
    // The battle gives only the two ids that goOver needs, so they go into a fresh record.
    server = make<ServerInfoNode>();
    server->iMasterServerID = battle->iMasterServerID;
    server->iServerID = battle->iServerID;
    // A status outside -1 to 1 replaces the ids but leaves the text, the countdown and isOpen as
    // they were.
    if (!isWithin(battle->iOpenStatus, Closed, Open))
        return;
    opening.stop();
    if (battle->iOpenStatus == Open)
        return open(Global::GetTip("I_S_P_D_11619"));
    // With Ending the player can still go over while the countdown runs; with Closed a click only
    // brings up the alert until the time is up.
    isOpen = battle->iOpenStatus == Ending;
    countDown(battle->iCountDown, "S_I_D_11624");
}

// The formatter runs after this call has returned, so it holds its own copy of tipKey; a reference
// could outlive the text that the caller passed.
void ServerInfoData::countDown(int32_t seconds, const Text& tipKey)
{
    opening.start(seconds, mStartDay, {this, [this] { open(Global::GetTip("I_S_P_D_11619")); }},
                  [tipKey](int32_t left) { return timeUntil(tipKey, left); });
}

void ServerInfoData::open(const Text& state)
{
    isOpen = true;
    mStartDay->setText(state);
}

void ServerInfoData::SetDefault(int32_t) {}

void ServerInfoData::Click()
{
    // isOpen turns true only after a record has been stored, so this branch needs no null check. A
    // place that never got a record ignores the click.
    if (isOpen)
        goOver(*server);
    else if (server)
        Global::Alert("TIP_INTERSERVICEPANEL_COUNTDOWNTIPS", true);
}

void InterServicePanelData::onCreate()
{
    constexpr int32_t usualServers = 4;
    mServerList = showRows(server_grid, server_pref, usualServers);
    listen(41, 0, &InterServicePanelData::UpdateServerInfos);
}

void InterServicePanelData::onEnable()
{
    flashes.start(Flash());
}

void InterServicePanelData::Init(const Value&)
{
    constexpr int32_t realm = 4;
    Global::mInterClient->LuaMsg("cross_play", 100, "");
    if (const Ref<kufuconfigDB> page = JsonDB::Get_kufuconfigDB(realm))
        showRewards(reward_grid, page->_awards);
}

// Fills the places of the servers. The pages of the wars also ask for this reply, and then it may
// hold no servers.
void InterServicePanelData::UpdateServerInfos(const Ref<ServerInfos>& infos)
{
    // The places only grow in number: after a reply with 6 servers, one with 2 still finds 6
    // places.
    if (infos->ServerInfoNodes.size() > mServerList.size())
        mServerList = showRows(server_grid, server_pref, infos->ServerInfoNodes.size());
    // A reply that doesn't flag the player's server keeps the one known before; the empty record
    // is made just once, so that GotoClick can tell that a reply has come.
    if (!own)
        own = make<ServerInfoNode>();
    for (const Ref<ServerInfoNode>& server : infos->ServerInfoNodes) {
        if (server->iBelongFlag == 1)
            own = server;
        // iIndex counts from 1, so index 1 fills slot 0. An index of 0, or one past the last
        // place, is passed over, but own has been taken by then.
        const int32_t slot = server->iIndex - 1;
        if (isWithin(slot, 0, mServerList.size() - 1))
            mServerList[slot]->GetServerData(server, this);
    }
    // A place without a name counts as having no server. One that an earlier reply has named keeps
    // its server.
    for (int32_t slot = 0; slot < mServerList.size(); ++slot)
        if (mServerList[slot]->mServerName->text().empty())
            mServerList[slot]->SetDefault(slot);
}

Routine InterServicePanelData::Flash()
{
    constexpr double interval = 2;
    // The list is measured anew on each turn, and max keeps the remainder from dividing by zero
    // while it is empty. Three pictures light up as 0, 1, 2, 0. effList needs an entry for each
    // picture, since both share the index.
    for (int32_t lit = 0;; lit = (lit + 1) % std::max(texList.size(), 1)) {
        for (int32_t i = 0; i < texList.size(); ++i) {
            texList[i]->setColor(i == lit ? Color::fromHex(0xffffff) : Color::fromHex(0x8c8c8c));
            effList[i]->setAlpha(i == lit ? 1 : 0);
        }
        co_await seconds(interval);
    }
}

void InterServicePanelData::GotoClick()
{
    // From his home server the player first has to change servers; once across, the same button
    // flies him to the point that the map's row names. Without that row nothing happens and the
    // menu stays open.
    constexpr int32_t acrossServers = 16;
    if (!Global::IsInCrossServer()) {
        if (!own)
            return;
        Global::mInterClient->LuaMsg("cross_play", 600, "");
        return goOver(*own);
    }
    const Ref<mapinfoDB> map = JsonDB::mapinfoDBDict.get("kfrw");
    if (!map)
        return;
    Global::mInterClient->Fly("kfrw", map->_trans_x, map->_trans_y, map->_need_level, "",
                              acrossServers);
    UIManager::Close("bqmenu");
}

void InterServicePanelData::ZpBtn()
{
    constexpr int32_t exchange = 1145;
    if (isFunctionOpen(exchange))
        SystemOpenUtil::OpenPanel(exchange);
    else
        Global::Alert("TIP_INTERSERVICEPANEL_UPLEVELTIPS", true);
}

void InterServicePanelData::FortressClick()
{
    constexpr int32_t fortress = 1191;
    SystemOpenUtil::OpenPanel(fortress);
}

void InterServicePanelData::HelpClick()
{
    Global::ShowHelp(192);
}
