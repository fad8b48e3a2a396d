/*
 * Keeps the player's progress through the storyline, joining chapters built from the tables with
 * the stars, chest states and challenge counts that the server tells. Init has to run before
 * replies are useful, since they are written into the objects it builds. A reply arrives as an
 * event, changes the stored state, and is followed by another event for the panels. The chapters,
 * the meal and openInfo are static and readable without an instance, while the counts and the
 * furthest section belong to the instance that current() finds.
 */
#include "tasks/storyline/storyline_manager.h"

#include "config/json_db.h"
#include "config/table_text.h"
#include "core/diagnostics/log.h"
#include "core/global.h"
#include "core/time/new_day.h"
#include "main_screen/controller/ui_msg_receive.h"
#include "messages/Misc.h"
#include "messages/TaskInfoSpace.h"
#include "messages/copy_checkpoint.h"
#include "net/inter_client.h"
#include "protocol/inter_protocol.h"
#include "protocol/records/character.h"
#include "protocol/records/map.h"
#include "settings/functions/function_id.h"
#include "settings/functions/system_open_util.h"
#include "tables/checkpoints_copyDB.h"
#include "tables/vipfuncDB.h"
#include "tasks/storyline/storyline_proxy.h"
#include "world/map/current_map.h"

#include <fmt/format.h>

namespace {

constexpr int32_t keysPerChapter = 1000;

// Matches by the chest's index, not by its position in the reply. Chests that the reply leaves out
// keep their state, and unknown indexes are ignored.
void takeChestStates(const StorylineChapterInfo& chapter,
                     const List<Ref<copy_checkpoint::StarAward>>& awards)
{
    for (const auto& award : awards)
        for (const auto& chest : chapter.chapterRewardsInfosList)
            if (chest->index == award->index)
                chest->state = award->state;
}

}

Ref<StorylineManager> StorylineManager::current()
{
    return Global::uiMsgReceive
               ? Global::uiMsgReceive->allManagers.get("StorylineManager").as<StorylineManager>()
               : nullptr;
}

void StorylineManager::Init()
{
    // Safe to repeat when Init runs again, because RegisterListener returns early once the
    // listeners are in place.
    RegisterListener();
    Reset();
    const List<Ref<checkpoints_copyDB>> rows = JsonDB::checkpoints_copyDBDict.values();
    // The price list and the basic number of purchases are read from the first row alone and hold
    // for the whole storyline.
    if (!rows.empty())
        readPurchases(*rows.front());
    for (const Ref<checkpoints_copyDB>& row : rows)
        addSection(row);
    MsgDispatch::SendMsg(StorylineMsg::STORYLINE_MANAGER_INIT_FINISH, {}, true);
}

void StorylineManager::RegisterListener()
{
    using Self = StorylineManager;
    // Without this flag a second call would register each handler twice. DisposeListener clears it
    // so that a later registration takes effect.
    if (std::exchange(isRegisterListener, true))
        return;
    listen(StorylineMsg::STORYLINE_CHAPTERINFO_UPDADE, &Self::OnStoryChapterInfoUpdate);
    listen(StorylineMsg::STORYLINE_BUY_CHALLENG_TIMES, &Self::OnChallengeAndSweepTimesDataChange);
    listen(StorylineMsg::STORYLINE_CHAPTER_REWARDS_STATE_CHANGE, &Self::OnChapterRewardInfoChange);
    listen(StorylineMsg::STORYLINE_DEBRES_PROGRESS, &Self::OnRefreshDebrisProgress);
    listen(InterMsg::InterProtocol::cNotifyMapLeave, &Self::OnLeaveStorylineMap);
    listen(NewDay::begins, &Self::askForNewChallenges);
}

void StorylineManager::DisposeListener()
{
    unlistenAll();
    isRegisterListener = false;
}

// Clears what the tables and the server's counts supply. The requested chapter, the list of
// chapters with awards, the meal and openInfo keep their values.
void StorylineManager::Reset()
{
    storyline_chapter_sections_dic.clear();
    costBuyNum = severBuyNum = buyChanllengeNums = freeChallengeTimes = mealTimes = 0;
    currentChapter = passMaxCopyId = 0;
    // -1 marks the counts as unknown. With 0, mayHaveChallenges would report that none are left
    // before the server has answered.
    challengeTimes = challengeTotalTimes = -1;
    canBuyChallengeTimesTimes.clear();
    sectionMapID.clear();
}

void StorylineManager::readPurchases(const checkpoints_copyDB& firstRow)
{
    buyCost = TableText::numbers(firstRow._buy_cost, ';');
    // Position 0 is for players without VIP, and the levels follow as the table lists them.
    // purchasesAt uses the level as the position, so the levels must come in order without gaps.
    // With a basic number of 2 and 3 more at level 1, the list starts 2, 5.
    canBuyChallengeTimesTimes.add(firstRow._buy_num);
    for (const auto& vip : JsonDB::vipfuncDBDict)
        if (vip.key != 0)
            canBuyChallengeTimesTimes.add(firstRow._buy_num + vip.value->_checkpoint_copy_buy);
}

void StorylineManager::addSection(const Ref<checkpoints_copyDB>& row)
{
    if (!sectionMapID.contains(row->_map_id))
        sectionMapID.add(row->_map_id);
    // The first row with a number other than 0 decides; later rows don't change it.
    if (freeChallengeTimes == 0)
        freeChallengeTimes = row->_free_num;
    // The chapter has to exist before its section is added below, so its first row creates it.
    if (!storyline_chapter_sections_dic.has(row->_chapter))
        storyline_chapter_sections_dic.add(row->_chapter,
                                           StorylineChapterInfo::fromFirstSection(*row));
    const auto section = make<StorylineInfo>();
    section->SetConfig(row);
    storyline_chapter_sections_dic.at(row->_chapter)->SetChapterSections(row->_section, section);
}

void StorylineManager::OnStoryChapterInfoUpdate(const Ref<copy_checkpoint::S_C_Chapter_Info>& reply)
{
    currentChapter = reply->chapter;
    passMaxCopyId = reply->passMaxCopyId;
    // The list of chapters with awards is replaced only if the last request was for chapter 0. A
    // reply for a particular chapter leaves it alone.
    if (reqChapter == 0) {
        hasAwardIdList.clear();
        for (const int32_t id : reply->hasAwardChapterIds)
            if (!hasAwardIdList.contains(id))
                hasAwardIdList.add(id);
    }
    // Done before the chapter is looked up, so the counts are kept even if the tables lack that
    // chapter.
    takeCounts(reply->param);
    const Ref<StorylineChapterInfo> chapter = GetChapterObjects(currentChapter);
    if (!chapter)
        return;
    takeChestStates(*chapter, reply->starAwards);
    // Depends on passMaxCopyId, which must already hold the reply's value here.
    const Ref<checkpoints_copyDB> ahead = sectionAhead();
    // The id in the reply is the section's number within the chapter. Sections that the reply
    // doesn't mention keep their stars and their mark.
    for (const auto& told : reply->list)
        if (const Ref<StorylineInfo> section = chapter->section_sectionInfo_dic.get(told->id)) {
            section->sectionStars = told->star;
            // The check for 0 stars matters at the end of the story: sectionAhead then returns the
            // last section, which is already passed and must not be marked as next.
            section->isSelf = section->config == ahead && told->star == 0;
        }
    chapter->chapterStars = reply->starSum;
    MsgDispatch::SendMsg(StorylineMsg::STORYLINE_CHAPTERINFO_UPDADE_PANEL);
}

// Asks for the new day's challenges. They come together with a chapter, so this asks again for the
// chapter that an open panel shows.
void StorylineManager::askForNewChallenges()
{
    // Until a count has been told there is nothing to renew, so no request is sent.
    if (challengeTotalTimes < 0)
        return;
    StorylineProxy::RequestChapterInfo(reqChapter);
    // Must follow the request, because RequestChapterInfo calls SetReqChapter, which sets the flag
    // back to false.
    hasAskedByItself = true;
}

void StorylineManager::OnChallengeAndSweepTimesDataChange(
    const Ref<copy_checkpoint::S_C_Buy_Challenge_Num_Res>& reply)
{
    takeCounts(reply->param);
}

void StorylineManager::takeCounts(const Ref<copy_checkpoint::Params>& counts)
{
    if (counts)
        SetChallengeAndSweepTimesData(counts->costNum, counts->buySum, counts->costBuyNum,
                                      counts->extNum);
}

// With 10 free challenges, 2 bought, 1 from meals and 5 used, the total is 13 and 8 are left. If
// buySum is 6, 4 purchases remain. The parameters hide fields of the same name, hence "this->".
// The event goes out last, when all counts agree with each other.
void StorylineManager::SetChallengeAndSweepTimesData(int32_t costNum, int32_t buySum,
                                                     int32_t costBuyNum, int32_t mealTimes)
{
    this->mealTimes = mealTimes;
    this->costBuyNum = costBuyNum;
    severBuyNum = buySum;
    buyChanllengeNums = buySum - costBuyNum;
    challengeTotalTimes = freeChallengeTimes + costBuyNum + mealTimes;
    challengeTimes = challengeTotalTimes - costNum;
    MsgDispatch::SendMsg(StorylineMsg::STORYLINE_BUY_CHALLENG_TIMES_UPDATE_PANEL);
}

void StorylineManager::OnChapterRewardInfoChange(
    const Ref<copy_checkpoint::S_C_Get_Star_Award_Res>& reply)
{
    const Ref<StorylineChapterInfo> chapter = GetChapterObjects(reply->chapter);
    if (!chapter)
        return;
    takeChestStates(*chapter, reply->starAwards);
    MsgDispatch::SendMsg(StorylineMsg::STORYLINE_CHAPTER_REWARDS_STATE_CHANGE_UPDATE_PANEL,
                         chapter->chapterRewardsInfosList);
}

void StorylineManager::OnLeaveStorylineMap()
{
    // The exchange comes first in the condition, so a false value is used up by the next leave of
    // any map, even one that isn't a section's.
    if (std::exchange(CanOpenLeaveStoryline, true) && world::map() &&
        sectionMapID.contains(world::map()->mLastMap_ID))
        SystemOpenUtil::OpenPanel(FunctionId::storyline);
}

void StorylineManager::OnRefreshDebrisProgress(const Ref<Stream>& payload)
{
    // Stored as well as sent, so a panel that is opened after the event can still read the
    // progress.
    openInfo = Global::ProtoDeserialize<TaskInfoSpace::msg_s_c_task_systemOpen_schedule>(payload);
    MsgDispatch::SendMsg(StorylineMsg::STORYLINE_DEBRIS_UPDATA, openInfo);
}

// For a section that the operator has taken away: returns the first one behind it, or the last one.
static Ref<checkpoints_copyDB> firstBehind(int32_t section)
{
    const auto& rows = JsonDB::checkpoints_copyDBDict;
    // Takes the first greater key it meets, which is the nearest one as long as the rows come in
    // ascending order. If 1005 is gone, that is 1006, or 2001 if chapter 1 ended there.
    for (const auto& [key, row, _] : rows)
        if (key > section)
            return row;
    return rows.empty() ? nullptr : rows.values().back();
}

Ref<checkpoints_copyDB> StorylineManager::sectionAhead()
{
    const auto& rows = JsonDB::checkpoints_copyDBDict;
    const int32_t passedKey = current() ? current()->passMaxCopyId : 0;
    // Nothing is passed yet, or there is no manager, so the story starts at the first row.
    if (passedKey == 0)
        return rows.empty() ? nullptr : rows.values().front();
    const Ref<checkpoints_copyDB> passed = JsonDB::Get_checkpoints_copyDB(passedKey);
    if (!passed)
        return firstBehind(passedKey);
    // The row names its successor, so the order of the story needn't follow the keys. If the
    // successor isn't in the table, the passed section itself is returned.
    const Ref<checkpoints_copyDB> next = rows.get(passed->_next_id);
    return next ? next : passed;
}

int32_t StorylineManager::GetCurrentChapter() const
{
    return currentChapter;
}

int32_t StorylineManager::GetCurrentChallengeSection() const
{
    return passMaxCopyId;
}

List<int32_t> StorylineManager::GetHasAwardIds() const
{
    return hasAwardIdList;
}

void StorylineManager::SetHasAwardIds(const List<int32_t>& ids)
{
    hasAwardIdList = ids;
}

int32_t StorylineManager::GetReqChapter() const
{
    return reqChapter;
}

void StorylineManager::SetReqChapter(int32_t chapter)
{
    // Remembered because the reply handler and askForNewChallenges depend on which chapter was
    // asked for last.
    reqChapter = chapter;
    hasAskedByItself = false;
}

List<Text> StorylineManager::GetSectionMapID() const
{
    return sectionMapID.clone();
}

// Unknown and overdrawn counts both show as 0 here. Use mayHaveChallenges where "not told yet"
// must not look like "none left".
int32_t StorylineManager::GetLeftChallengeTimes() const
{
    return std::max(challengeTimes, 0);
}

bool StorylineManager::mayHaveChallenges() const
{
    return challengeTotalTimes < 0 || challengeTimes > 0;
}

int32_t StorylineManager::GetTotalChanllengeTimes() const
{
    return std::max(challengeTotalTimes, 0);
}

int32_t StorylineManager::GetLeftCanBuyNum() const
{
    return std::max(buyChanllengeNums, 0);
}

int32_t StorylineManager::GetHasBuyNum() const
{
    return costBuyNum;
}

int32_t StorylineManager::GetCurVIPGearCanBuyNum() const
{
    return purchasesAt(world::self()->mVip);
}

int32_t StorylineManager::GetNextVIPGearCanBuyNum() const
{
    const int32_t vip = world::self()->mVip;
    // Returns 0 at the top level, where there is no next one to advertise.
    return vip < topVipLevel() ? purchasesAt(vip + 1) : 0;
}

int32_t StorylineManager::purchasesAt(int32_t vipLevel) const
{
    const List<int32_t>& allowed = canBuyChallengeTimesTimes;
    // The check for an empty list must come first, since the clamp needs an upper bound of at
    // least 0. Levels beyond the list get the last entry.
    return allowed.empty() ? 0 : allowed[std::clamp(vipLevel, 0, allowed.size() - 1)];
}

int32_t StorylineManager::nextPrice() const
{
    // The purchases made so far are the position of the next price: with "10;20;30" and one
    // purchase it is 20. After the last price the result is 0, which therefore doesn't mean a free
    // challenge.
    return costBuyNum >= 0 && costBuyNum < buyCost.size() ? buyCost[costBuyNum] : 0;
}

int32_t StorylineManager::ticketsHeld()
{
    return Global::mInterClient->BagItemNumDic.get(ticketItem);
}

int32_t StorylineManager::topVipLevel()
{
    int32_t top = 0;
    for (const auto& vip : JsonDB::vipfuncDBDict)
        top = std::max(top, vip.value->_id);
    return top;
}

// Key 3012 belongs to chapter 3, and GetSectionIDByConfigKey gives 12 for it. Keys below 1, such
// as the 0 of a player who has passed nothing, lead to chapter 1, section 1.
int32_t StorylineManager::GetChapterIDByConfigKey(int32_t key)
{
    return key < 1 ? 1 : key / keysPerChapter;
}

int32_t StorylineManager::GetSectionIDByConfigKey(int32_t key)
{
    return key < 1 ? 1 : key % keysPerChapter;
}

Map<int32_t, Ref<StorylineChapterInfo>> StorylineManager::GetAllChaptersObject()
{
    return storyline_chapter_sections_dic;
}

Ref<StorylineChapterInfo> StorylineManager::GetChapterObjects(int32_t chapter)
{
    const Ref<StorylineChapterInfo> found = storyline_chapter_sections_dic.get(chapter);
    // An empty dictionary means that the tables haven't been read, so only a gap in loaded data is
    // logged.
    if (!found && !storyline_chapter_sections_dic.empty())
        LoggerHelper::Error(fmt::format("checkpoints_copyDB不存在章节：{}", chapter));
    return found;
}

Ref<StorylineInfo> StorylineManager::GetStorylineInfo(int32_t chapter, int32_t section)
{
    const Ref<StorylineChapterInfo> found = GetChapterObjects(chapter);
    return found ? found->GetSectionObject(section) : nullptr;
}

// An unknown chapter or section counts as not passed, and the lookup logs it.
bool StorylineManager::GetSectionIsPass(int32_t chapter, int32_t section)
{
    const Ref<StorylineInfo> found = GetStorylineInfo(chapter, section);
    return found && found->IsPassSection();
}

void StorylineManager::OnGetMeal(const Ref<Misc::Msg_S_C_Send_Meal>& obj)
{
    meal = obj;
    MsgDispatch::SendMsg(StorylineMsg::STORYLINE_REFRESH_MEAL, meal, true);
}

Ref<Misc::Msg_S_C_Send_Meal> StorylineManager::GetMeal()
{
    return meal;
}

void StorylineManager::SetMealGetReward()
{
    // The meal panel announces a picture award while this is 1, so clearing it keeps the next
    // refresh from announcing it again.
    if (meal)
        meal->getAwardRes = 0;
}
