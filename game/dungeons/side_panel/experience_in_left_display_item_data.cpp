/*
 * Fills one block of a dungeon's side panel, a description or rewards, and works out how high it
 * is. InitItem picks the block by nType and leaves the height in itemHeight, so GetItemHeight is
 * right only after it. On a storyline map a description also gets the stars: showStoryline reads
 * their limits, and TimeUpdate counts down from totalTime once the start event has set
 * isStartFight.
 */
#include "dungeons/side_panel/experience_in_left_display_item_data.h"

#include "config/table_text.h"
#include "core/events/event_bus.h"
#include "core/global.h"
#include "items/cells/item_cells.h"
#include "main_screen/controller/ui_msg_receive.h"
#include "main_screen/mini_map/little_map_logic.h"
#include "messages/FuBenDisplayInfo.h"
#include "settings/functions/function_id.h"
#include "settings/functions/system_open_util.h"
#include "tables/checkpoints_copyDB.h"
#include "tasks/storyline/storyline_manager.h"
#include "world/map/current_map.h"

using FuBenDisplayInfo::ShowInfo;

// A rewards block is 36 + 76 = 112 high, and GetItemHeight returns 116 for it.
static constexpr int32_t titleHeight = 36, awardHeight = 76, spaceHeight = 4;
static constexpr int32_t bgWidth = 230, storylineBGHeight = 228;

// Returns whether the map has a time limit. The server may tell it as -1.
static bool hasTimeLimit()
{
    const Ref<LittleMapData> map = Global::uiMsgReceive->littleMap;
    return map && map->GetLogic<LogicLibrary::LittleMapLogic>()->GetLimitTime() >= 0;
}

static bool isOnStorylineMap()
{
    const Ref<StorylineManager> manager = StorylineManager::current();
    return manager && isFunctionOpen(FunctionId::storyline) &&
           manager->GetSectionMapID().contains(world::mapId());
}

void ExperienceInLeftDisplayItemData::onCreate()
{
    listen("OnStorylineStartFight", &ExperienceInLeftDisplayItemData::OnStartFight);
}

void ExperienceInLeftDisplayItemData::InitItem(const Ref<ShowInfo>& info)
{
    enum { Description = 1, Rewards };
    // Stays 0 for an unknown type, and GetItemHeight then adds no space either.
    itemHeight = 0;
    if (info->nType == Description)
        SetDespType(*info);
    else if (info->nType == Rewards)
        SetAwardType(*info);
    else
        showBlock(nullptr, "");
    bg->setSize(bgWidth, itemHeight);
    bg->fitCollider();
}

int32_t ExperienceInLeftDisplayItemData::GetItemHeight() const
{
    return itemHeight == 0 ? 0 : itemHeight + spaceHeight;
}

// Shows one of the two blocks below the title. Without a block there is no title either.
void ExperienceInLeftDisplayItemData::showBlock(const Ref<Node>& block, const Text& title)
{
    title_go->setActive(bool(block));
    title_lbl->setText(title);
    desp_go->setActive(block == desp_go);
    award_go->setActive(block == award_go);
    // Hidden for either block, so that an item that is filled again doesn't keep old stars.
    // showStoryline shows it again.
    stroylineObj->setActive(false);
}

void ExperienceInLeftDisplayItemData::SetAwardType(const ShowInfo& info)
{
    showBlock(award_go, info.sTitle);
    showRewards(awardGrid_grid, info.award);
    itemHeight = titleHeight + awardHeight;
}

void ExperienceInLeftDisplayItemData::SetDespType(const ShowInfo& info)
{
    showBlock(desp_go, info.sTitle);
    desp_lbl->setText(info.sDesc);
    // The label's height follows from its text, so the text is set first.
    itemHeight = titleHeight + desp_lbl->height();
    if (!isOnStorylineMap())
        return;
    // With a label 100 high, 136 grows to 228; with one 200 high, 236 stays.
    itemHeight = std::max(itemHeight, storylineBGHeight);
    showStoryline(info.param1);
}

void ExperienceInLeftDisplayItemData::showStoryline(int32_t section)
{
    const Ref<StorylineInfo> info =
        StorylineManager::GetStorylineInfo(StorylineManager::GetChapterIDByConfigKey(section),
                                           StorylineManager::GetSectionIDByConfigKey(section));
    if (!info)
        return;
    totalTime = info->config->_time;
    // Cleared because the limits of an earlier section must not remain where the new one has no
    // entry for them.
    twoStarTime = threeStarTime = 0;
    for (const Text& entry : TableText::entries(info->config->_star_param)) {
        // An entry tells a number of stars, and from and to which second they are given.
        const List<int32_t> limits = TableText::numbers(entry, ';');
        // The numbers 3, 0 and 60 set threeStarTime to 60. Entries with fewer than three numbers
        // are skipped.
        if (limits.size() >= 3 && limits[0] == 2)
            twoStarTime = limits[2];
        else if (limits.size() >= 3 && limits[0] == 3)
            threeStarTime = limits[2];
    }
    stroylineObj->setActive(true);
    TimeUpdate();
}

void ExperienceInLeftDisplayItemData::OnStartFight(const Value& param)
{
    // An empty message changes nothing. The flag is set even while no stars are shown, so that a
    // later showStoryline starts the countdown at once. A repeated event doesn't start it anew.
    if (!param || std::exchange(isStartFight, true) || !stroylineObj->active())
        return;
    TimeUpdate();
}

// Shows how long the stars can still be won. The time stands still until the fight has begun.
void ExperienceInLeftDisplayItemData::TimeUpdate()
{
    // Stopped before the check, or an old countdown would run on when the map has no limit.
    timeLeft.stop();
    if (!hasTimeLimit())
        return;
    showStars(0);
    // The flag is cleared when the time is up, so that the next start event counts again.
    if (isStartFight)
        timeLeft.start(
            totalTime, [this](int32_t left) { showStars(totalTime - left); },
            [this] { isStartFight = false; });
}

void ExperienceInLeftDisplayItemData::showStars(int32_t secondsFought)
{
    // With limits of 60, 120 and 180 seconds, 45 seconds fought leave 15 for three stars, 100
    // leave 20 for two, and 150 leave 30 for one.
    const auto left = [&](int32_t limit) { return limit - secondsFought; };
    int32_t stars = 0;
    if (left(threeStarTime) >= 0) {
        stars = 3;
        storylineTips->setText(
            Global::GetTip("STORYLINE_CHALLENGE_TIPS_1", left(threeStarTime), stars - 1));
    } else if (left(twoStarTime) > 0) {
        stars = 2;
        storylineTips->setText(
            Global::GetTip("STORYLINE_CHALLENGE_TIPS_1", left(twoStarTime), stars - 1));
    } else if (left(totalTime) > 0) {
        stars = 1;
        storylineTips->setText(Global::GetTip("STORYLINE_CHALLENGE_TIPS_2", left(totalTime)));
    } else
        storylineTips->setText(Global::GetTip("F_B_W_4"));
    for (int32_t i = 0; i < starSpritesList.size(); ++i)
        starSpritesList[i]->setSpriteName(i < stars ? starShineSpriteName : starGreySpriteName);
}

void ExperienceInLeftDisplayItemData::DoHook()
{
    MsgDispatch::SendMsg("hook", true, true);
}
