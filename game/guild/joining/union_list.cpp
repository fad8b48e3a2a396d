/*
 * Lists the guilds of the server and lets the player apply to them, and also chooses between this
 * page and that of the applicants. BQUIInit picks the page by the tab's title and asks the server.
 * When the list is complete, ListGuild copies it into unionInfos, strongest first, and ShowGuilds
 * draws the rows from there. Later news and changed applications lead back to ShowGuilds. Taps
 * only send requests, limited by slots. The flag listsApplicants is shared by both pages and
 * decides which replies are drawn.
 */
#include "guild/joining/union_list.h"

#include "core/events/event_ids.h"
#include "core/global.h"
#include "core/text/string_helper.h"
#include "net/inter_client.h"
#include "protocol/inter_protocol.h"
#include "settings/functions/open_feature.h"
#include "settings/functions/system_open_util.h"
#include "social/player_card/player_widgets.h"
#include "ui/kit/long_rows.h"
#include "ui/panels/full_shield_window_msg.h"
#include "world/map/guild_util.h"
#include "world/map/own_guild.h"

#include <fmt/format.h>

using InterMsg::InterProtocol;

// clang-format off
void UnionListData::onCreate() { pairWith("UnionListLogic", "UnionList_Awake"); }
void UnionListData::Requestor(const Ref<FullShieldWindowMsg>& menu) { tab = menu->menu; }
// A title passed in goes before the one that Requestor stored from the menu.
void UnionListData::Init(const Value& param) { LogicBQUIInit(param ? param : tab); }
void UnionListData::CreatUnion_Click() { tellLogic("UnionList_CreatUnion_Click"); }
void UnionListData::OneKeyReq_Click() { tellLogic("UnionList_OneKeyReq_Click"); }
void UnionListData::AutoGou_Click() { tellLogic("UnionList_AutoGou_Click"); }
void UnionListData::Req_Click(const Ref<Node>& button) { tellRow("UnionList_Req_Click", button); }
void UnionListData::Pass_Click(const Ref<Node>& button) { tellRow("UnionList_Pass_Click", button); }
void UnionListData::Refuse_Click(const Ref<Node>& button) { tellRow("UnionList_Refuse_Click", button); }
void UnionListData::OneKeyPass_Click() { tellLogic("UnionList_OneKeyPass_Click"); }
void UnionListData::ClearList_Click() { tellLogic("UnionList_ClearList_Click"); }
void UnionListData::ReqSet_Click() { tellLogic("UnionList_ReqSet_Click"); }
// clang-format on

namespace LogicLibrary {

UnionListLogic::UnionListLogic() : ViewLogic("UnionList_Awake") {}

void UnionListLogic::bind()
{
    Data->LogicBQUIInit = {this, &UnionListLogic::BQUIInit};
    listenToView("UnionList_CreatUnion_Click", &UnionListLogic::CreatUnion_Click);
    listenToView("UnionList_OneKeyReq_Click", &UnionListLogic::OneKeyReq_Click);
    listenToView("UnionList_AutoGou_Click", &UnionListLogic::AutoGou_Click);
    listen("UnionList_Req_Click", &UnionListLogic::Req_Click);
    listen(InterProtocol::cNotifyListGuildEnd, &UnionListLogic::ListGuild);
    listen(InterProtocol::cResGetGuildInfo, &UnionListLogic::takeNews);
    listen(InterProtocol::cNotApplyGuildChange, &UnionListLogic::takeApplications);
    listen(InterProtocol::cNotGuildStateChange, &UnionListLogic::GuildStateChange);
    bindApplicants();

    listen(LocalMsgType::ResetGameData, &UnionListLogic::ClosePanel);
    listen(InterProtocol::cNotifyMapLeave, &UnionListLogic::ClosePanel);
}

void UnionListLogic::BQUIInit(const Value& tab)
{
    const Text title = tab ? tab.to<Text>() : Global::GetTip("U_L_L_11103");
    // The page is recognised by its translated caption, so the menu has to use the text of the
    // same tip. Any other title, or none, leads to the list of guilds.
    listsApplicants = title == Global::GetTip("m_8");
    Data->unionObj->setActive(!listsApplicants);
    Data->reqObj->setActive(listsApplicants);
    // The right page is already visible by now; without a client it just gets no data.
    if (!Global::mInterClient)
        return;
    if (listsApplicants) {
        OwnGuild::ask();
        return applicants.ask();
    }
    glow.show("effect_btnfinishtask", Data->btnEff);
    Global::mInterClient->ListGuild(0);
}

void UnionListLogic::ListGuild()
{
    // Cleared first, so that a second list replaces the first instead of being added to it.
    unionInfos.clear();
    for (const auto& [name, guild, removed] : Global::mInterClient->mGuildList)
        unionInfos.add(guild);
    unionInfos.sort([](const Guild& a, const Guild& b) { return a->mGuildPower > b->mGuildPower; });
    ShowGuilds();
}

void UnionListLogic::takeNews(const Guild& news)
{
    // view gives references, so the assignment replaces the entry in the list itself. The guild
    // keeps its place even if its power has changed, until ListGuild sorts again. A guild that is
    // not listed is not added.
    for (Guild& guild : unionInfos.view())
        if (guild->mName == news->mName)
            guild = news;
    ShowGuilds();
}

void UnionListLogic::ShowGuilds()
{
    constexpr int32_t leastRows = 7;
    // Replies about guilds can arrive while the applicants are shown.
    if (listsApplicants)
        return;
    // A copy, because the filter and the blank rows must not get into unionInfos, which gives the
    // ranks.
    const List<Guild> rows = unionInfos.clone();
    // With the tick, only guilds whose guild_set is 1 remain, and no blank rows are added. Without
    // it, 4 guilds get 3 blank rows to make 7, and 9 guilds get none.
    if (Data->Gou->active())
        rows.removeIf([](const Guild& guild) { return guild->guild_set != 1; });
    else
        while (rows.size() < leastRows)
            rows.add(nullptr);
    showLongRows(Data->mGrid, Data->unionBlueprint, rows,
                 [this](Node& row, const Guild& guild) { fillGuild(Ref<Node>(&row), guild); });
}

void UnionListLogic::fillGuild(const Ref<Node>& row, const Guild& guild) const
{
    constexpr int32_t medals = 3;
    // Req_Click reads the guild's full name back from the row's name, so this must not be
    // shortened like the label.
    row->setName(guild ? guild->mName : "emptyUnion");
    row->findBelow("Guild")->setActive(bool(guild));
    if (!guild)
        return;

    // Taken from the full list and not from the visible rows, so the guild at index 4 is fifth
    // even if the filter puts it on top.
    const int32_t rank = unionInfos.indexOf(guild) + 1;
    const Ref<Sprite> medal = rowSprite(row, "0_IndexBG");
    medal->node()->setActive(rank <= medals);
    if (rank <= medals)
        medal->setSpriteName("img_ph" + std::to_string(rank));
    // The first three have a medal instead of a number. The label is still written, to clear what
    // the row may have shown before.
    rowLabel(row, "1_Index")->setText(rank <= medals ? "" : std::to_string(rank));
    rowLabel(row, "2_Name")->setText(StringHelper::GetShortName(guild->mName));
    rowLabel(row, "3_Commander")->setText(StringHelper::GetShortName(guild->mMasterName));
    rowLabel(row, "4_Level")->setText(std::to_string(guild->mLevel));
    rowLabel(row, "5_Num")->setText(fmt::format("{}/{}", guild->mMemberNumber, guild->Member_Max));

    // Sprite, caption and colour are set in both cases, since the same guild is drawn again after
    // its application changes.
    const bool isAsked = GuildUtil::IsApplyingGuild(guild->mName);
    rowSprite(row, "0_ButtonBG")->setSpriteName(isAsked ? "btn_gb003" : "btn_gb004");
    const Ref<Label> caption = rowLabel(row, "1_ButtonFont");
    caption->setText(isAsked ? Global::GetTip("U_L_L_11104") : Global::GetTip("U_L_L_11105"));
    caption->setColor(Color::fromHex(isAsked ? 0x052960 : 0x600702));
}

void UnionListLogic::takeApplications()
{
    // Dropping the slots lets the player tap these guilds again at once, now that the server has
    // reported a change.
    asking.clear();
    ShowGuilds();
}

void UnionListLogic::Req_Click(const Ref<Node>& row)
{
    const Text guild = row->name();
    const bool isAsked = GuildUtil::IsApplyingGuild(guild);
    // Only new applications are refused to a player who has a guild; an open one can still be
    // withdrawn.
    if (!isAsked && GuildUtil::IsInGuild())
        return Global::Alert("U_L_L_11106", true);
    // Each guild has its own slot, created on the first tap, so waiting for one guild does not
    // block the others. It comes after the test of the client, so that a tap that sends nothing
    // does not take it.
    if (!Global::mInterClient || !asking[guild].ask())
        return;
    if (isAsked)
        Global::mInterClient->UnapplyGuild(guild);
    else
        Global::mInterClient->JoinGuild(guild, 0);
}

void UnionListLogic::OneKeyReq_Click()
{
    constexpr int32_t mostApplications = 10;
    Global::OpenCloseSound();
    if (GuildUtil::IsInGuild())
        return Global::Alert("U_L_L_11106", true);
    if (!Global::mInterClient || !askingAll.ask())
        return;
    // Open applications count towards the limit: with 7 open, the 3 strongest guilds not yet asked
    // are added. The loop runs over unionInfos, so the tick for open guilds makes no difference
    // here.
    int32_t asked = Global::mInterClient->applyGuildNameList.size();
    for (const Guild& guild : unionInfos)
        if (asked < mostApplications && !GuildUtil::IsApplyingGuild(guild->mName)) {
            Global::mInterClient->JoinGuild(guild->mName, 0);
            ++asked;
        }
}

void UnionListLogic::AutoGou_Click()
{
    Data->Gou->setActive(!Data->Gou->active());
    ShowGuilds();
    // The new list may be shorter, so scrolling starts again from the top once the rows are drawn.
    Data->mScroll->resetPosition();
}

void UnionListLogic::CreatUnion_Click()
{
    openFeaturePanel("unioncreatunion");
}

void UnionListLogic::GuildStateChange(int32_t state)
{
    enum { Left, Joined };
    // The list of guilds is done when the player joins one, and the page of applicants when the
    // player has left the guild. So the hall below opens only from the list of guilds.
    if (state != (listsApplicants ? Left : Joined))
        return;
    ClosePanel();
    if (state == Joined)
        SystemOpenUtil::OpenPanel(FunctionId::guildHall);
}

void UnionListLogic::ClosePanel()
{
    SystemOpenUtil::ClosePanel(0);
}

}
