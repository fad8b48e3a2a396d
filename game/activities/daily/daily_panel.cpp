/*
 * Builds the list of one page from the tables and lets the server's answers fill and reorder it.
 * Init picks the page by UID and makes the rows, and each answer finds its row by activity id.
 * Clicks on rows come back through Describe and GoIn, and GoIn holds an event back until the
 * states of the events have arrived. A new level rebuilds the rows and asks again, so a row may be
 * replaced while the window is open.
 */
#include "activities/daily/daily_panel.h"

#include "activities/daily/daily_panel_logic.h"
#include "actors/panel_models/ui_3d_model.h"
#include "config/json_db.h"
#include "config/table_text.h"
#include "core/ask_game.h"
#include "core/diagnostics/log.h"
#include "core/events/event_ids.h"
#include "core/global.h"
#include "core/text/number_in.h"
#include "core/text/parse.h"
#include "core/text/string_helper.h"
#include "core/time/new_day.h"
#include "engine/widgets/label.h"
#include "engine/widgets/list.h"
#include "engine/widgets/scroll.h"
#include "guides/guide_manager_logic.h"
#include "guides/guide_to.h"
#include "items/cells/item_cells.h"
#include "items/equip_util.h"
#include "messages/Activitywindow.h"
#include "net/inter_client.h"
#include "protocol/inter_protocol.h"
#include "protocol/records/character.h"
#include "settings/functions/system_open_util.h"
#include "tables/Activity_rewardDB.h"
#include "tables/ActivitywindowDB.h"
#include "tables/bigdealDB.h"
#include "ui/kit/show_rows.h"
#include "ui/panels/ui_manager.h"
#include "world/map/current_map.h"

#include <fmt/format.h>

using LogicLibrary::DailyPanelLogic;

namespace {

// "20:30" gives 20 * 60 + 30 = 1230. A text without two parts gives 1440, one more than 23:59, so
// it sorts after every proper time.
int32_t minuteOf(const Text& clockTime)  // "20:30"
{
    constexpr int32_t unknown = 24 * 60;
    const List<Text> parts = TableText::entries(clockTime, ':');
    return parts.size() == 2 ? BQUtil::ParseInt(parts[0]) * 60 + BQUtil::ParseInt(parts[1])
                             : unknown;
}

// An event that has no row in the table counts as having no known time and sorts behind the others
// of its state.
int32_t startOf(int32_t event)
{
    const Ref<bigdealDB> row = JsonDB::bigdealDBDict.get(event);
    return minuteOf(row ? row->_Starting_time : "");
}

List<DailyActivity> dailyActivities()
{
    constexpr int32_t first = 100, last = 299;
    const List<DailyActivity> activities;
    // Both ends of the id range are included. The level is compared here, so an activity above the
    // player's level gets no row until OnLevel builds the list again.
    for (const auto& [id, row, _] : JsonDB::ActivitywindowDBDict)
        if (id >= first && id <= last && BQUtil::ParseInt(row->_level) <= world::self()->mLevel)
            activities.add(DailyActivity(*row));
    return activities;
}

List<DailyActivity> events()
{
    const List<DailyActivity> activities;
    // Events are listed whatever their level, unlike daily activities. GoIn checks the level when
    // the player wants to join.
    for (const auto& [id, row, _] : JsonDB::bigdealDBDict)
        if (row->_view == "1")
            activities.add(DailyActivity(*row));
    return activities;
}

// Takes the player to the activity: by its link if it has one, else through its panel, else
// directly.
void enter(const DailyActivity& activity)
{
    // Only a link without an activity number is run here, and then the menu closes as well. With a
    // number, the link is passed along to EnterActivity. If link, panel and activity are all
    // unset, nothing happens.
    if (!activity.npc.empty() && activity.activity == 0) {
        Game::runLink(activity.npc);
        UIManager::Close("bqmenu");
    } else if (!activity.npc.empty())
        SystemOpenUtil::EnterActivity(activity.activity, activity.npc);
    else if (activity.panel != 0)
        SystemOpenUtil::OpenPanel(activity.panel);
    else if (activity.activity != 0)
        SystemOpenUtil::EnterActivity(activity.activity);
}

}

void DailyPanelData::onCreate()
{
    // The listeners are in place before Ask sends anything, so no answer can arrive unheard.
    listen(DailyPanelLogic::DailyPanel_Data, &DailyPanelData::UpdatePanel);
    listen(DailyPanelLogic::ActivePoint_Data, &DailyPanelData::OnActivePointData);
    listen(DailyPanelLogic::SomeActivity_Data, &DailyPanelData::OnSomeActivityData);
    listen(LocalMsgType::FRESH_RED_POINT, &DailyPanelData::OnRedPointFresh);
    listen(InterMsg::InterProtocol::cNotifyLevelChange, &DailyPanelData::OnLevel);
    Ask();
}

void DailyPanelData::Ask()
{
    requestEachDay(this, [] {
        // Both requests go out whichever page is shown. UpdatePanel drops a page that doesn't
        // match UID.
        for (const char* page : {"200", "300"})
            Global::mInterClient->LuaMsg("activitywindow", 100, page);
    });
}

void DailyPanelData::Init(const Value& param)
{
    UID = numberIn(param, UID);
    // UID must be set by now, because InitItems chooses the title and the table by it.
    InitRewards();
    InitItems();
    leftScroll_sv->resetPosition();
}

void DailyPanelData::OnLevel()
{
    // A higher level can let more activities through the filter. SetInfo puts every row back to
    // its state without counts, so the server has to be asked again afterwards.
    InitItems();
    Ask();
}

void DailyPanelData::InitRewards()
{
    constexpr int32_t boxes = 5;
    const List<Ref<Activity_rewardDB>> rows = JsonDB::Activity_rewardDBDict.values();
    // With five rows or more, the list is cut to five and the points of the fifth become the full
    // length of the bar. With fewer, all of them are shown and activeMaxValue stays as it was, at
    // first 100.
    if (rows.size() >= boxes) {
        rows.resize(boxes);
        activeMaxValue = rows.back()->_need_point;
    }
    showRows(grid_ActiveParent_grid, Go_DailyActiveItem, rows, &DailyActiveItemData::SetInfo);
}

void DailyPanelData::InitItems()
{
    const bool isDaily = UID == dailyPage, isOfEvents = UID == eventPage;
    label_LimitActivity_lbl->setText(isDaily      ? Global::GetTip("D_P_2")
                                     : isOfEvents ? Global::GetTip("D_P_1")
                                                  : "");
    // A UID that is neither page gives an empty list, just as it gives an empty title.
    showRows(grid_leftParent_grid, Go_DailyItem,
             isDaily      ? dailyActivities()
             : isOfEvents ? events()
                          : List<DailyActivity>(),
             &DailyItemData::SetInfo);
}

void DailyPanelData::UpdatePanel(const Ref<Activitywindow::Display_panel>& page)
{
    enum { Daily, Events };
    // Daily is 0, so a page that doesn't state its number could otherwise pass for the daily one.
    if (!page->npageStateSpecified())
        return;
    if (page->npageState == Daily && UID == dailyPage) {
        sortDaily(page);
        // The guide scrolls to the position of a row, so it has to wait until the rows are in
        // their final order.
        InitGuide();
    } else if (page->npageState == Events && UID == eventPage)
        sortEvents(page);
}

// Lists the finished activities after the others.
void DailyPanelData::sortDaily(const Ref<Activitywindow::Display_panel>& page)
{
    const List<Ref<DailyItemData>> rows;
    // Activities without a row are skipped. The counts must be set before the loop below, which
    // reads isFinished.
    for (const Ref<Activitywindow::DisplayInfo>& told : page->listDisplayInfo)
        if (const Ref<DailyItemData> row = rowOf(told->nFbId))
            row->SetLimitLabel(told);
    // Two passes keep the order within each group. If A and C are finished and B and D aren't, the
    // result is B, D, A, C.
    for (const bool isFinished : {false, true})
        for (const Ref<DailyItemData>& row : shownRows<DailyItemData>(grid_leftParent_grid))
            if (row->isFinished() == isFinished)
                rows.add(row);
    place(rows);
}

// Lists the open events first, then those about to begin, then the others. In each group the
// earliest event comes first.
void DailyPanelData::sortEvents(const Ref<Activitywindow::Display_panel>& page)
{
    // The list is cloned so that sorting leaves the message itself as it came.
    const List<Ref<Activitywindow::DisplayInfo>> told = page->listDisplayInfo.clone();
    told.sort([](const auto& one, const auto& other) {
        return startOf(one->nFbId) < startOf(other->nFbId);
    });
    const List<Ref<DailyItemData>> rows;
    // The order of this list counts, not the numbers of the states: Over is 0 but comes last. An
    // event with any other number is not placed and keeps its earlier state.
    for (const EventState state : {EventState::Open, EventState::Preparing, EventState::NotYet,
                                   EventState::NotToday, EventState::Over})
        for (const Ref<Activitywindow::DisplayInfo>& event : told)
            if (event->nDisState == int32_t(state))
                if (const Ref<DailyItemData> row = rowOf(event->nFbId)) {
                    row->SetState(state);
                    rows.add(row);
                }
    place(rows);
    // This must be set before GoIn is called, or GoIn would put the event back into awaitedEvent
    // and wait again.
    areEventsTold = true;
    // The exchange empties awaitedEvent, so the next page from the server doesn't join the event a
    // second time. Joining comes last because it may close this window.
    if (const Ref<DailyItemData> event = std::exchange(awaitedEvent, nullptr))
        GoIn(event);
}

void DailyPanelData::place(const List<Ref<DailyItemData>>& rows) const
{
    for (int32_t index = 0; index < rows.size(); ++index)
        rows[index]->node()->setIndex(index);
    // The grid is laid out once, after all the indexes are set.
    grid_leftParent_grid->reposition();
}

// Returns null if the activity isn't among the shown rows, for example because it belongs to the
// other page or needs a higher level. Callers have to check for this.
Ref<DailyItemData> DailyPanelData::rowOf(int32_t activity) const
{
    for (const Ref<DailyItemData>& row : shownRows<DailyItemData>(grid_leftParent_grid))
        if (row->activity().id == activity)
            return row;
    return nullptr;
}

void DailyPanelData::OnSomeActivityData(const Ref<Activitywindow::DisplayInfo>& activity)
{
    // Only the counts change here. An activity that has just been finished keeps its place until
    // the next whole page is sorted.
    if (const Ref<DailyItemData> row = UID == dailyPage ? rowOf(activity->nFbId) : nullptr)
        row->SetLimitLabel(activity);
}

void DailyPanelData::OnActivePointData(const Ref<Activitywindow::HuoYueDu>& points)
{
    // 60 points of 100 fill 0.6 of the bar. The conversion to float keeps the fraction, and a
    // maximum of 0 gives an empty bar instead of a division by zero.
    sprite_Schedule_spr->setFillAmount(
        activeMaxValue > 0 ? float(points->nPoint) / float(activeMaxValue) : 0);
    label_Explanation_lbl->setText(
        Global::GetTip("TIP_DAILYPANEL_EXPLANATION", int32_t(points->nPoint)));
    const List<Ref<DailyActiveItemData>> boxes =
        shownRows<DailyActiveItemData>(grid_ActiveParent_grid);
    // Boxes and states belong together by position. The shorter list sets the end, so surplus
    // boxes keep their state and surplus states are ignored.
    for (int32_t index = 0; index < std::min(boxes.size(), points->nState.size()); ++index)
        boxes[index]->SetState(points->nState[index]);
}

void DailyPanelData::OnRedPointFresh()
{
    for (const Ref<DailyItemData>& row : shownRows<DailyItemData>(grid_leftParent_grid))
        row->FreshRedPoint();
}

void DailyPanelData::Describe(const Ref<DailyItemData>& row)
{
    constexpr int32_t roomForModel = 1000;
    Global::OpenCloseSound();
    described = row->activity().id;
    // The layer is added only when the details go from hidden to shown. Choosing another row while
    // they are open just replaces the contents, so one removal in ClickHideDesPanel is enough.
    if (!Go_DesPanel->active()) {
        Go_DesPanel->setActive(true);
        UIManager::AddInternalPanelLayer(Go_DesPanel, false, roomForModel);
    }
    const DailyActivity& activity = row->activity();
    label_ActivityName_lbl->setText(EquipUtil::GetEffectLabelColor(activity.quality) +
                                    activity.name);
    label_ActivityTime_lbl->setText(activity.time);
    label_ActivityDes_lbl->setText(activity.description);
    DespPanelSV_sv->resetPosition();
    ShowModel(activity.model);

    Rewards rewards;
    // Only the part of each entry before the semicolon is used.
    for (const Text& reward : TableText::entries(activity.rewards))
        rewards.entries.push_back({BQUtil::ParseInt(reward.substr(0, reward.find(';')))});
    showRewards(grid_RewardParent_grid, rewards);
    rewardWords->setActive(!rewards.entries.empty());
}

void DailyPanelData::ShowModel(int32_t model)
{
    // An activity without a model hides the frame and returns before a model is taken from the
    // pool.
    modelParent_spr->node()->setActive(model > 0);
    if (model <= 0)
        return;
    // The model is taken once and then reused for each activity described later.
    if (!ui3DModel)
        ui3DModel = UI3DModelMgr::instance()->Pool(modelParent_spr->node());
    ui3DModel->LoadOtherModel(modelOn(modelParent_spr, UI3DModelMgr::DailyPanel, model));
}

void DailyPanelData::ClickHideDesPanel()
{
    // This keeps the layer from being removed twice, since GoIn also calls this method when no
    // details are open.
    if (!Go_DesPanel->active())
        return;
    UIManager::RemoveInternalPanelLayer(Go_DesPanel);
    Go_DesPanel->setActive(false);
}

void DailyPanelData::ClickGoIn()
{
    // The row is looked up by id at the time of the click. If a rebuilt list no longer has it, the
    // click does nothing.
    if (const Ref<DailyItemData> row = rowOf(described))
        GoIn(row);
}

void DailyPanelData::GoIn(const Ref<DailyItemData>& row)
{
    Global::OpenCloseSound();
    // This is a copy, because entering can close the window and take the row away while the
    // activity is still being read.
    const DailyActivity activity = row->activity();
    const bool isHighEnough = world::self()->mLevel >= activity.level;
    // The level comes before the wait below, so the player hears at once that an event is out of
    // reach. The details stay open in this case.
    if (activity.isEvent && !isHighEnough)
        return Global::Alert("TIP_DAILYPANEL_LEVELTIP", true,
                             Global::GetTotalLevelString(activity.level, true));
    // Until the first page of events arrives, a row still has its initial NotYet and would be
    // refused wrongly. The row is remembered instead, a later click replaces it, and sortEvents
    // calls GoIn again.
    if (activity.isEvent && !areEventsTold) {
        awaitedEvent = row;
        return;
    }
    if (!activity.isEvent && !isHighEnough)
        Global::Alert("TIP_DAILYPANEL_COPYNOOPEN", true);
    else if (activity.isEvent && row->state() != EventState::Open)
        Global::Alert(row->state() == EventState::Over ? "TIP_DAILYPANEL_EXPIRED"
                                                       : "TIP_DAILYPANEL_UNOPENED",
                      true);
    else
        enter(activity);
    // Entering may have destroyed this window, and then its nodes must not be touched. After an
    // alert the window is still there and the details close too.
    if (!dead())
        ClickHideDesPanel();
}

// Two guides lead the player through this window, each to its own activity.
void DailyPanelData::InitGuide()
{
    // Each entry names the guide that leads here, the guide that follows it, and the function
    // number of the row to point at.
    constexpr struct {
        GuideIdentify before, next;
        int32_t function;
    } ways[] = {
        {GuideIdentify::GuideCopyMaterial, GuideIdentify::GuideCopyMaterialDailyItem, 1002},
        {GuideIdentify::GuideArena, GuideIdentify::GuideArenaDailyItem, 1010},
    };
    const auto isTaken = [](const auto& way) {
        return isLedHere(way.before, GuideIdentify::GuideUnlockDaily);
    };
    // Without such a guide the method stops here, so an ordinary update neither scrolls the list
    // nor ends a guide.
    if (std::ranges::none_of(ways, isTaken))
        return;
    for (const Ref<DailyItemData>& row : shownRows<DailyItemData>(grid_leftParent_grid))
        for (const auto& way : ways) {
            if (row->activity().function != way.function || !isTaken(way))
                continue;
            // The row is scrolled into view before the guide points at its button. The return
            // below lets only the first match start a guide.
            leftScroll_sv->setOffset(
                {0, Global::GetScrollBarValue(grid_leftParent_grid, leftScroll_sv, row->node())});
            return guideTo(way.next, row->goIn_btn, {row, &DailyItemData::ClickGoIn}, After::Pause);
        }
    using LogicLibrary::GuideManagerLogic;
    // A guide led here but no row has its function, for example because the level filter left the
    // activity out. The guide is ended, as it has no button to point at.
    ModelManager::Get<GuideManagerLogic>()->EndGuide(GuideManagerLogic::BrokenOff);
}

int32_t DailyPanelData::SetCurActivityOpenTime(const Text& timeStr) const
{
    constexpr int32_t minutesOfHour = 60;
    const List<Text> parts = StringHelper::SplitString(timeStr, ':');
    // "20:30" gives 1230, as in minuteOf, but a text of another form gives -1 here and not 1440.
    return parts.size() == 2
               ? BQUtil::ParseInt(parts[0]) * minutesOfHour + BQUtil::ParseInt(parts[1])
               : -1;
}

int32_t DailyPanelData::SetSortStateNum(int32_t state, int32_t curActivityOpenTime) const
{
    constexpr int32_t apart = 10000, minutesOfDay = 1440;
    // For state 2, 20:30 gives 20000 - 1230 + 1440 = 20210 and 08:00 gives 20960, so within a
    // state the earlier event has the larger number. The part for the time runs from 1 at 23:59 to
    // 1441 for -1, which is too small to reach the next state.
    return state * apart - curActivityOpenTime + minutesOfDay;
}
