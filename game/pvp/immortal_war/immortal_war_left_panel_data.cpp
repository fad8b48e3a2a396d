/*
 * Fills the side panel of the war from the server's list of display entries. InitLeftItem must
 * build the rows first; Init then sorts each entry by its key into the sites or the scores, and
 * the key's distance from the start of its range is the index of the row. Both kinds of row use
 * ImmortalWarLogic to name a camp and to tell whether it is the player's own.
 */
#include "pvp/immortal_war/immortal_war_left_panel_data.h"

#include "config/json_db.h"
#include "config/table_text.h"
#include "core/ask_game.h"
#include "core/global.h"
#include "core/text/parse.h"
#include "messages/FuBenDisplayInfo.h"
#include "net/inter_client.h"
#include "protocol/records/character.h"
#include "tables/fbleftdisplyDB.h"
#include "ui/color_format_helper.h"
#include "ui/kit/show_rows.h"
#include "ui/panels/ui_manager.h"
#include "world/map/current_map.h"

using FuBenDisplayInfo::sLeftTipsInfo;
using LogicLibrary::ImmortalWarLogic;

// Camp ids run on from 100000001: "100000002" gives place 1 and so the tip UIM_R_10510. An id
// outside the three gives an empty name.
Text ImmortalWarLogic::GetCampName(const Text& camp)
{
    static constexpr const char* names[] = {"UIM_R_10509", "UIM_R_10510", "UIM_R_10511"};
    constexpr int32_t first = 100000001;
    const int32_t place = BQUtil::ParseInt(camp) - first;
    return isWithin(place, 0, int32_t(std::size(names)) - 1) ? Global::GetTip(names[place]) : "";
}

bool ImmortalWarLogic::isOwn(const Text& camp)
{
    // Text is compared, not numbers, so the id must be written just as to_string writes it.
    return camp == std::to_string(world::self()->mTeamID);
}

// The row is shown first, for a hidden one wouldn't count down.
void ImmortalWarLeftItemData::Init(const Ref<sLeftTipsInfo>& info)
{
    node()->setActive(info->nFlag > 0);
    if (info->nFlag < 1)
        return;
    // SetTitle goes before SetTeamLabel because both set the crest, and that of an owner has to
    // replace the one from the table.
    SetTitle(info->nKey);
    SetTime(info->strParam4, info->strParam2);
    SetTeamLabel(info->strParam1, info->strParam3);
}

// The table describes a site as "title|crest|link|...", in seven parts.
void ImmortalWarLeftItemData::SetTitle(int32_t key)
{
    enum { Title, Crest, Link, Parts = 7 };
    const auto row = JsonDB::fbleftdisplyDBDict.get(key);
    const List<Text> parts = TableText::entries(row ? row->_shortdesp : "");
    // With fewer parts, crest, title and npc stay as they were. The check also keeps the three
    // indices in range.
    if (parts.size() < Parts)
        return;
    huangdi_spr->setSpriteName(parts[Crest]);
    part_lbl->setText(parts[Title]);
    npc = parts[Link];
}

void ImmortalWarLeftItemData::SetTime(const Text& full, const Text& left)
{
    // An empty text leaves the total or the running countdown as it is. The total is stored first,
    // since SetTimeMsg divides by it.
    if (!full.empty())
        maxTime = BQUtil::ParseInt(full);
    if (!left.empty())
        count.start(BQUtil::ParseInt(left), {this, &ImmortalWarLeftItemData::SetTimeMsg});
}

void ImmortalWarLeftItemData::SetTimeMsg(int32_t left)
{
    // With a maxTime of 60 and 45 seconds left, the bar is filled to 0.75. It is full when time is
    // up or no total is known, which also avoids a division by zero; without a total the seconds
    // are still shown.
    const bool isOver = left < 1 || maxTime < 1;
    counttime_lbl->setText(
        left < 1 ? ""
                 : ColorFormatHelper::NewGetPanelColorStr(NewPanelColor::red_light_4, true) +
                       std::to_string(left) + Global::GetTip("P_S_10285"));
    progress_spr->setFillAmount(isOver ? 1 : float(left) / float(maxTime));
}

void ImmortalWarLeftItemData::SetTeamLabel(const Text& owner, const Text& camp)
{
    if (owner.empty())
        return;
    // "0" and "1" don't name a camp here: each has a tip of its own, in the default colour.
    // Otherwise the owner decides the colour and the camp gives the name.
    const bool isOwn = ImmortalWarLogic::isOwn(owner), isNobodys = owner == "0" || owner == "1";
    progress_spr->setSpriteName(isOwn ? "img_jindutiaolv" : "img_jindutiaohong");
    huangdi_spr->setSpriteName(isOwn ? "img_dqxflvj" : "img_dqxfhongj");
    state_lbl->setText(owner == "0"   ? Global::GetTip("I_W_L_I_D_11470")
                       : owner == "1" ? Global::GetTip("I_W_L_I_D_11471")
                                      : ImmortalWarLogic::GetCampName(camp));
    state_lbl->setColor(isNobodys ? Color()
                        : isOwn   ? Color::fromBytes(14, 255, 67)
                                  : Color::fromBytes(255, 6, 0));
}

void ImmortalWarLeftItemData::GoToNpcClick()
{
    if (!npc.empty())
        Game::runLink(npc);
}

void ImmortalScoreItemData::InitBase(int32_t level)
{
    rank_spr->setSpriteName("img_ph" + std::to_string(level));
}

void ImmortalScoreItemData::Init(const Ref<sLeftTipsInfo>& info)
{
    node()->setActive(info->nFlag > 0);
    // The fields mean other things than in a site's row: strParam4 holds the points here, but the
    // total time there.
    const Text camp = info->strParam3, points = info->strParam4;
    campName_lbl->setText((ImmortalWarLogic::isOwn(camp) ? "[43ba27]" : "[FF0600]") +
                          ImmortalWarLogic::GetCampName(camp) + "(" +
                          (points.empty() ? "0" : points) + ")");
}

void ImmortalWarLeftPanelData::InitLeftItem()
{
    showRows(sites_grid, leftItem_pref, sites);
    const auto rows = showRows(score_grid, scoreItem_pref, camps);
    for (int32_t place = 0; place < rows.size(); ++place)
        rows[place]->InitBase(place + 1);
}

// Both ranges include their last key. Init skips a key that lies in neither.
int32_t ImmortalWarLeftPanelData::CheckFreshType(int32_t key)
{
    return isWithin(key, firstSite, firstSite + sites - 1)     ? Site
           : isWithin(key, firstScore, firstScore + camps - 1) ? Score
                                                               : Other;
}

void ImmortalWarLeftPanelData::Init(const Ref<FuBenDisplayInfo::VecLeftTipsInfo>& info)
{
    // Rows that an earlier entry has hidden must be in these lists too, or an index taken from the
    // key would hit the wrong row. Rows that the message doesn't mention stay as they are.
    const auto siteRows = sites_grid->node()->allBelow<ImmortalWarLeftItemData>(true);
    const auto scoreRows = score_grid->node()->allBelow<ImmortalScoreItemData>(true);
    for (const Ref<sLeftTipsInfo>& one : info->VecInfo)
        if (const int32_t line = CheckFreshType(one->nKey); line == Site)
            siteRows[one->nKey - firstSite]->Init(one);
        else if (line == Score)
            scoreRows[one->nKey - firstScore]->Init(one);
    // The grids are laid out after the loop, because the entries show and hide rows.
    sites_grid->reposition();
    score_grid->reposition();
}

void ImmortalWarLeftPanelData::SetScoreText(
    const Ref<FuBenDisplayInfo::GuildScoreDisPanel>& scoreText)
{
    Text lines;
    // The line break goes before each text but the first, so "a", "", "b" gives two lines without
    // a gap.
    for (const auto& line : scoreText->listText)
        if (const Text words = line->strDes; !words.empty())
            lines += (lines.empty() ? "" : "\n") + words;
    downtip_lbl->setText(lines);
}

void ImmortalWarLeftPanelData::RankClick()
{
    Global::mInterClient->LuaMsg("crossfightwar", 200, "");
    score_go->setActive(true);
}

void ImmortalWarLeftPanelData::CloseClick()
{
    score_go->setActive(false);
}

void ImmortalWarLeftPanelData::AwardpreviewClick()
{
    UIManager::Open("immortalwarawardpreviewpanel");
}
