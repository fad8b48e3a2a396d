/*
 * Shows who has killed the hero and whom he has killed, in two lists under two tabs. The panel
 * forwards its clicks and life cycle to KillrecordLogic through the members that bind fills.
 * Opening the panel asks for the enemies, while the kills are asked for once, when their tab is
 * first shown. Each reply is merged into the list kept for its kind, and that grid is then filled
 * again from the whole list.
 */
#include "combat/foes/kill_records.h"

#include "core/events/event_ids.h"
#include "core/global.h"
#include "core/text/format_text.h"
#include "core/text/string_helper.h"
#include "core/text/time_format.h"
#include "engine/widgets/list.h"
#include "engine/widgets/scroll.h"
#include "messages/Misc.h"
#include "ui/frames/pub_bg_blueprint.h"
#include "ui/kit/show_rows.h"
#include "ui/kit/tabs.h"
#include "ui/panels/ui_manager.h"

#include <fmt/format.h>

using LogicLibrary::KillrecordLogic;

// Writes a time by a pattern such as "yyyy-MM-dd HH:mm:ss". A run of one letter is a number of so
// many digits.
static Text writtenAs(const Text& pattern, const LocalTime& time)
{
    // Case matters here: "M" is the month and "m" the minute, "H" runs from 0 to 23 and "h" from 1
    // to 12. For "h", hour 0 gives 12 and hour 13 gives 1.
    const std::map<char, int> fields = {{'y', time.year},
                                        {'M', time.month},
                                        {'d', time.day},
                                        {'H', time.hour},
                                        {'m', time.minute},
                                        {'s', time.second},
                                        {'h', (time.hour + 11) % 12 + 1}};
    Text text;
    for (size_t at = 0; at < pattern.size();) {
        const char letter = pattern[at];
        // At the last run the search finds no other letter and returns npos, which min turns into
        // the end of the pattern. A run is at least one long, so the loop always moves on.
        const size_t run = std::min(pattern.find_first_not_of(letter, at), pattern.size()) - at;
        // Characters that aren't fields, such as "-" or ":", are copied as they stand. Fields are
        // padded with zeros to the length of the run, and up to two letters keep only the last two
        // digits: the year 2024 is "24" for "yy" and "2024" for "yyyy", and month 3 is "03" for
        // "MM".
        if (const auto field = fields.find(letter); field == fields.end())
            text.append(run, letter);
        else
            text += fmt::format("{:0{}}", run <= 2 ? field->second % 100 : field->second, run);
        at += run;
    }
    return text;
}

static bool isListed(const List<Ref<Misc::KillRecord>>& records, const Misc::KillRecord& record)
{
    // Name and time together identify a record, so one that the server sends again isn't listed
    // twice.
    return std::ranges::any_of(records.view(), [&](const auto& other) {
        return other->strName == record.strName && other->nTimestamp == record.nTimestamp;
    });
}

void KillRecordItemData::Init(int32_t serverId, const Ref<Misc::KillRecord>& record, int32_t)
{
    if (!record)
        return;
    Info = record;
    // A player of the hero's own server gets the tip's prefix and the short name, and one of
    // another server keeps the full name.
    label_name_lbl->setText(serverId == record->nServerID
                                ? Global::GetTip("I_S_this_suit") +
                                      StringHelper::GetShortName(record->strName)
                                : record->strName);
    label_lvl_lbl->setText(Global::GetTotalLevelString(record->nLevel, true));
    label_time_lbl->setText(
        writtenAs(Global::GetTip("K_R_I_D_11421"),
                  TimeFormatHelper::GetDateTimeFrom1970Ticks(record->nTimestamp)));
    label_point_lbl->setText(record->strMapName);
}

void KillrecordPanelData::onCreate()
{
    // The constructor of KillrecordLogic passes the same event name to ViewLogic, so the two must
    // be changed together.
    pairWith("KillrecordLogic", "KillrecordPanelData_Awake");
}

void KillrecordPanelData::onStart()
{
    LogicStart({});
}

void KillrecordPanelData::ChourenClick()
{
    LogicChourenClick({});
}

void KillrecordPanelData::JishaClick()
{
    LogicJishaClick({});
}

void KillrecordPanelData::DetermineClick()
{
    LogicOnClose({});
}

void KillrecordPanelData::onDestroy()
{
    LogicOnDestroy({});
}

KillrecordLogic::KillrecordLogic() : ViewLogic("KillrecordPanelData_Awake") {}

void KillrecordLogic::bind()
{
    Data->LogicStart = {this, &KillrecordLogic::LogicStart};
    Data->LogicChourenClick = {this, &KillrecordLogic::LogicChourenClick};
    Data->LogicJishaClick = {this, &KillrecordLogic::LogicJishaClick};
    Data->LogicOnClose = {this, &KillrecordLogic::Close};
    Data->LogicOnDestroy = {this, &KillrecordLogic::LogicOnDestroy};
    listen(2009, 2, &KillrecordLogic::addRows);
}

void KillrecordLogic::LogicStart()
{
    MsgDispatch::SendMsg(
        LocalMsgType::SHOW_PUBBGBLUEPRINT,
        PubBgBlueprintData::BuildPubBgBlueprintParam(Global::GetTip("K_L_10811"), Data->bgParent_tf,
                                                     {this, &KillrecordLogic::Close},
                                                     PubBgBlueprintType::BgType1, 840, 600),
        true);
    ChangeBtnState(true);
    SendKillMsg(Enemies);
}

void KillrecordLogic::LogicChourenClick()
{
    // A tap on the tab that is already open does nothing, as ChangeBtnState would throw the list
    // back to its start.
    if (!IsCrBtn)
        ChangeBtnState(true);
}

void KillrecordLogic::LogicJishaClick()
{
    if (!IsCrBtn)
        return;
    // The exchange marks the kills as asked for and tells whether they were before, so later
    // visits to the tab show the kept list without a new request.
    if (!std::exchange(isreq, true))
        SendKillMsg(Kills);
    ChangeBtnState(false);
}

void KillrecordLogic::Close()
{
    UIManager::Close("killrecordpanel");
}

void KillrecordLogic::LogicOnDestroy()
{
    // Replies that come after the panel is gone must not reach addRows, which works on the panel's
    // grids.
    unlistenAll();
}

void KillrecordLogic::SendKillMsg(int32_t type)
{
    const auto request = make<Misc::Msg_C_S_Player_Kill_Record>();
    request->nType = type;
    Global::SendLuaMsg("misc", 100, request);
}

void KillrecordLogic::addRows(const Ref<Misc::Msg_S_C_Player_Kill_Record>& records)
{
    // Other types must stop here, because the lines below take whatever isn't Enemies for kills.
    if (records->nType != Enemies && records->nType != Kills)
        return;
    const Ref<Grid> grid = records->nType == Enemies ? Data->grid_grid : Data->grid2_grid;
    List<Ref<Misc::KillRecord>>& listed = records->nType == Enemies ? enemies : kills;
    for (const auto& record : records->dataList)
        if (!isListed(listed, *record))
            listed.add(record);
    // The rows are built from all the records kept so far, not just from this reply. If 20 are
    // listed and a part of 20 repeats 5 of them, 35 rows are shown.
    showRows(grid, Data->ItemBlueprint, listed,
             [&](KillRecordItemData& row, const Ref<Misc::KillRecord>& record, int32_t index) {
                 row.Init(records->nLocalServerID, record, index);
             });
    if (grid->node()->active())
        grid->node()->above<ScrollView>()->resetPosition();
    // Once the kills have been asked for, isreq prevents this switch, so a late empty reply
    // doesn't move a player who has already chosen a tab.
    if (records->nType == Enemies && records->dataList.empty() && !isreq)
        LogicJishaClick();  // the news can only be of a kill
}

void KillrecordLogic::ChangeBtnState(bool showsEnemies)
{
    IsCrBtn = showsEnemies;
    // The index follows the order of the sprites in the list: 0 marks the enemies' tab and 1 the
    // kills'.
    markTabs({Data->crbg_spr, Data->jsbg_spr}, showsEnemies ? 0 : 1);
    Data->grid_grid->node()->setActive(showsEnemies);
    Data->grid2_grid->node()->setActive(!showsEnemies);
    Data->namebanner_lbl->setText(Global::GetTip(showsEnemies ? "K_P_3" : "K_L_10813"));
    Data->grid_grid->node()->above<ScrollView>()->resetPosition();
}
