/*
 * Runs the page of the mines between the server and a fixed set of cells. Requestor sets the tab
 * and asks for its list; the answer goes through CommonLuaMsg and take to ShowList, which stores
 * the mines and has showPage draw the current ones. The cells report the player's wishes through
 * callbacks that showPage binds anew for each drawn mine, and the page sends the requests. While
 * the player has an open mine of his own, a routine repeats the request for the list. Until a
 * valid tab is set, no list is asked for and no mine is shown.
 */
#include "growth/pets/mines/slave_mine_data.h"

#include "config/json_db.h"
#include "core/events/event_ids.h"
#include "core/global.h"
#include "core/text/format_text.h"
#include "core/text/parse.h"
#include "core/text/string_helper.h"
#include "core/time/new_day.h"
#include "engine/base/clock.h"
#include "engine/platform/input.h"
#include "engine/scene/collider.h"
#include "engine/widgets/events.h"
#include "engine/widgets/list.h"
#include "engine/widgets/tweener.h"
#include "growth/pets/mines/slave_change_panel.h"
#include "growth/pets/mines/slave_mine.h"
#include "messages/SlaveMine.h"
#include "net/inter_client.h"
#include "net/window_reply.h"
#include "protocol/inter_protocol.h"
#include "protocol/records/character.h"
#include "settings/functions/system_open_util.h"
#include "tables/HelpDB.h"
#include "ui/kit/show_rows.h"
#include "ui/panels/full_shield_window_msg.h"
#include "ui/red_points/red_point_tips_data.h"

#include <fmt/format.h>

using Tab = SlaveMineItemData::Tab;

// The requests, the help pages and the texts of each tab.
static constexpr struct MineTab {
    // The refresh button repeats the list request on the first two tabs, but sends a request of
    // its own on the third.
    int32_t list, refresh, help, explanation;
    const char *refreshText, *noneText;
} mineTabs[] = {
    {200, 200, 85, 91, "S_M_P_1", "TIP_SLAVEMINENLIST_NONE"},
    {300, 300, 86, 92, "S_M_P_1", "TIP_LIKESLAVEMINE_NONE"},
    {400, 404, 87, 93, "S_M_L_11030", "TIP_MYSLAVEMINE_NONE"},
};

static const MineTab& rowOf(Tab tab)
{
    // The tabs count from 1153, so Own, which is 1155, gives row 2. The rows of mineTabs must stay
    // in the order of the enum.
    return mineTabs[tab - SlaveMineItemData::Joining];
}

void SlaveMineData::onCreate()
{
    listen(InterMsg::InterProtocol::cResCommonLuaMsg, &SlaveMineData::CommonLuaMsg);
    listen(LocalMsgType::FRESH_RED_POINT, &SlaveMineData::showRecordMark);
    constexpr int32_t minesToAPage = 2;
    // These cells are made once and reused for each page, so their number is also the size of a
    // page.
    cells = showRows(cell_grid, item_pref, minesToAPage);
    turns_btn->events().press = {this, &SlaveMineData::press};
    // A swipe may begin on a part of a mine that has its own collider, so those report presses
    // too. This has to follow showRows, because it finds only colliders that already exist.
    for (const auto& inTheWay : cells_tf->allBelow<engine::BoxCollider>(true))
        inTheWay->node()->events().press = {this, &SlaveMineData::press};
    // The list is asked for again when the panel is closed, so that a swapped pet shows up in its
    // mine.
    slaveChange->closed = {this, &SlaveMineData::askForList};
    showPage();
}

void SlaveMineData::Requestor(const Ref<FullShieldWindowMsg>& menu)
{
    const int32_t tab = BQUtil::ParseInt(menu->menuUid);
    // A number outside the three tabs leaves the page as it was.
    if (tab < SlaveMineItemData::Joining || tab > SlaveMineItemData::Own)
        return;
    mType = Tab(tab);
    const MineTab& row = rowOf(*mType);
    const Ref<HelpDB> help = JsonDB::HelpDBDict.get(row.help);
    tips_lbl->setText(help ? replaceAll(help->_content, "#", "\n") : Text());
    change_lbl->setText(mType == Tab::Own ? Global::GetTip("TIP_CHANGESLAVEPANEL_TIP") : Text());
    noneTips_lbl->setText(Global::GetTip(row.noneText));
    refresh_lbl->setText(Global::GetTip(row.refreshText));
    askForList();
}

// When the player comes back to this tab, the countdowns and animations of the mines have ended, so
// each mine is drawn anew.
void SlaveMineData::OnStart()
{
    // A hidden cell counts as not shown before, which makes showPage take the full InitData and
    // not the short update.
    for (const auto& cell : cells)
        cell->node()->setActive(false);
    showPage();
}

void SlaveMineData::askForList()
{
    // The lambda reads mType when it runs, not when it is made, so it asks for the list of the tab
    // that is chosen at that moment.
    if (mType)
        requestEachDay(this, [this] { slaveMine::send(rowOf(*mType).list); });
}

void SlaveMineData::RefreshData()
{
    Global::OpenCloseSound();
    if (mType && listing.ask())
        slaveMine::send(rowOf(*mType).refresh);
}

void SlaveMineData::ShowHelpTips()
{
    Global::OpenCloseSound();
    if (mType)
        Global::ShowHelp(rowOf(*mType).explanation);
}

void SlaveMineData::CommonLuaMsg(const ValueMap& news)
{
    const WindowReply reply = WindowReply::fromValue(news);
    if (reply.windowid != slaveMine::window)
        return;
    take(reply);
    if (reply.msg)
        LuaCall(news);
}

void SlaveMineData::LuaCall(const ValueMap&) {}

void SlaveMineData::take(const WindowReply& reply)
{
    // Counting on gives PlunderList 3, OwnList 4 and Flag 7. Talk id 5 is the list of pets, which
    // SlaveChangePanel reads itself.
    enum Talk { JoinList = 2, PlunderList, OwnList, Records = 6, Flag };
    if (reply.talkid >= JoinList && reply.talkid <= Records)
        listing.answered();
    // A list without a message is passed on as null, which ShowList takes for an empty one.
    // Records without a message end in the alert at the bottom.
    if (reply.talkid >= JoinList && reply.talkid <= OwnList)
        ShowList(reply.as<SlaveMine::openMineList>(slaveMine::window, reply.talkid));
    else if (const auto outcome = reply.as<SlaveMine::operateFlag>(slaveMine::window, Flag))
        OnFlag(*outcome);
    else if (const auto records = reply.as<SlaveMine::stolenRecode>(slaveMine::window, Records))
        ShowRecords(*records);
    else if (reply.talkid == Records)
        Global::Alert("TIP_SLAVEMINERECORD_NONE", true);
}

// Shows a list of mines. No list stands for an empty one, and mines of an unknown kind are left
// out. A list of the player's own mines must have a pet of his. Otherwise it came late for another
// tab and is ignored.
void SlaveMineData::ShowList(const Ref<SlaveMine::openMineList>& list)
{
    const auto isHis = [](const Mine& mine) {
        return mine->strPlayerName.contains(Global::mInterClient->mMainCharacter->mName);
    };
    // Any list ends the wait for a deed, even one that is ignored below.
    acting.answered();
    const List<Mine> mines = list ? list->mineInfo : List<Mine>();
    // none_of is true for an empty list, so emptiness is tested first. Otherwise an empty answer
    // could never clear the tab of the player's own mines.
    if (mType == Tab::Own && !mines.empty() && std::ranges::none_of(mines.view(), isHis))
        return;
    // The clone keeps removeIf from changing the list inside the message.
    mInfoList = mines.clone();
    mInfoList.removeIf(
        [](const Mine& mine) { return !JsonDB::SlaveMine_configDBDict.has(mine->nMineKey); });
    mRate = list ? list->nRate : 1;
    // nTime holds the seconds left when the list came. showPage subtracts what has passed since:
    // with 600 seconds sent and the page turned 45 seconds later, the mine starts at 555.
    listedAt = Clock::realTime();
    noneTips_lbl->node()->setActive(mInfoList.empty());
    change_lbl->node()->setActive(!mInfoList.empty());
    showPage();
    // A mine is over only when it is finished and has no time left. Once that holds for all of
    // them, the repeated requests stop.
    const bool anyIsOpen = std::ranges::any_of(mInfoList.view(), [](const Mine& mine) {
        return mine->nState != slaveMine::Finished || mine->nTime > 0;
    });
    if (mType == Tab::Own && anyIsOpen)
        refreshing.start(StartCountTime());
    else
        refreshing.stop();
}

// Asks for the player's own mines again and again, since their yield changes all the time: pets
// dig, and others plunder what is finished. It doesn't wait for the answers, since one may be lost.
Routine SlaveMineData::StartCountTime()
{
    constexpr double interval = 5;
    while (true) {
        // The wait comes first, because a list has only just arrived when the routine starts.
        co_await realSeconds(interval);
        askForList();
    }
}

int32_t SlaveMineData::pages() const
{
    // Rounds up: 5 mines in 2 cells give (5 + 2 - 1) / 2 = 3 pages. The max prevents a division by
    // zero when there are no cells.
    return (mInfoList.size() + cells.size() - 1) / std::max(cells.size(), 1);
}

// Shows the mines of the chosen page. If only the yield of a mine has changed, the rest of it stays
// as it is, so that its pets aren't disturbed.
void SlaveMineData::showPage()
{
    // A new list may be shorter than the last one, so the page can lie beyond its end. Without
    // mines it becomes 0.
    mCurPage = std::clamp(mCurPage, 0, std::max(pages() - 1, 0));
    up_btn->setActive(mCurPage > 0);
    down_btn->setActive(mCurPage + 1 < pages());
    page_lbl->setText(pages() > 1 ? fmt::format("{}/{}", mCurPage + 1, pages()) : Text());
    showRecordMark();
    const auto passed = int32_t(Clock::realTime() - listedAt);
    for (int32_t i = 0; i < cells.size(); ++i) {
        SlaveMineItemData& cell = *cells[i];
        const int32_t index = mCurPage * cells.size() + i;
        const bool isTaken = index < mInfoList.size() && mType;
        // This must be read before setActive changes it on the next line.
        const bool wasShown = cell.node()->active();
        cell.node()->setActive(isTaken);
        if (!isTaken)
            continue;
        const Mine mine = mInfoList[index];
        // The callbacks keep their own copy of the id. A click therefore names the mine that was
        // drawn, even if mInfoList has been replaced since.
        const Text id = std::to_string(mine->nMineID);
        cell.asked = {Ref(this), [this, id](int32_t request) {
                          if (request == SlaveMineItemData::Refresh)
                              askForList();
                          else if (acting.ask())
                              slaveMine::send(request, id);
                      }};
        cell.swapped = {Ref(this), [this, id] { slaveChange->InitData(id); }};
        // The short update leaves the countdown alone, so it suits only a cell that was visible
        // and has the same mine in the same state. The other tabs take InitData each time.
        if (wasShown && mType == Tab::Own && cell.shows(mine))
            cell.UpdateMineAward(mine);
        else
            cell.InitData(mine, *mType, mRate, mine->nTime - passed);
        // Pets can be swapped only while a mine digs, so a panel still open for a finished one is
        // closed.
        if (mine->nState == slaveMine::Finished)
            slaveChange->closeFor(id);
    }
}

void SlaveMineData::showRecordMark()
{
    constexpr int32_t records = 114302;
    recordRedPoint_go->setActive(mType == Tab::Own && RedPointTipsData::HasRedPoint(records));
}

void SlaveMineData::ShowPreviousPage()
{
    turnPage(-1);
}

void SlaveMineData::ShowNextPage()
{
    turnPage(1);
}

void SlaveMineData::turnPage(int32_t direction)
{
    constexpr float pageHeight = 544, duration = 0.2f;
    const int32_t page = mCurPage + direction;
    if (page < 0 || page >= pages())
        return;
    mCurPage = page;
    showPage();
    // The new page is already drawn when it is moved one height away, and it then slides to its
    // place. For the next page y starts at -544, so it comes in from below, along with an upward
    // swipe.
    cells_tf->setLocalPosition({0, -pageHeight * float(direction), 0});
    PositionTween::begin(cells_tf, duration, {});
}

// Turns the page after a swipe: up for the next one, down for the one before.
void SlaveMineData::press(const Ref<Node>&, bool isDown)
{
    constexpr float swipe = 100;
    const float y = Ui::currentTouch().position.y;
    // Pressing down only stores the height, and the release decides: from 300 to 420 turns to the
    // next page, while from 300 to 380 does nothing.
    if (isDown)
        mPressPosY = y;
    else if (y - mPressPosY > swipe)
        turnPage(1);
    else if (mPressPosY - y > swipe)
        turnPage(-1);
}

void SlaveMineData::ShowRecords(const SlaveMine::stolenRecode& records)
{
    if (records.strPlayerName.empty())
        return Global::Alert("S_M_L_11028", true);
    record_go->setActive(true);
    showRows(record_grid, record_pref, records.strPlayerName,
             [&](SlaveMineRecordData& row, const Text& name, int32_t index) {
                 // The awards run parallel to the names, so the row's index picks the pair. A
                 // missing pair shows 0.
                 const slaveMine::Yield loot = slaveMine::yieldOf(records.strAwards, index);
                 row.desp_lbl->setText(
                     Global::GetTip("TIP_SLAVEMINERECORD_1", StringHelper::GetShortName(name)));
                 row.num_lbl->setText(Global::GetTip("TIP_SLAVEMINERECORD_2", loot.count));
                 row.icon_spr->setSpriteName(Global::GetMoneyTypeSpriteName(loot.item));
             });
}

void SlaveMineData::CloseRecord()
{
    Global::OpenCloseSound();
    record_go->setActive(false);
}

void SlaveMineData::OnFlag(const SlaveMine::operateFlag& outcome)
{
    // News can come at any time and answers no deed, so it must not end the wait of acting.
    if (slaveMine::isNews(outcome.nFlag))
        return;
    acting.answered();
    if (mType != Tab::Joining)
        return;
    // After these two flags the shown list is out of date. HasJoined leads to the tab of the
    // player's own mines instead.
    if (outcome.nFlag == slaveMine::ListChanged || outcome.nFlag == slaveMine::MineIsGone)
        askForList();
    else if (outcome.nFlag == slaveMine::HasJoined)
        SystemOpenUtil::OpenPanel(Tab::Own);
    else if (outcome.nFlag == slaveMine::NoPetIsFree)
        Global::Alert("TIP_SLAVE_NOJOIN", true);
}
