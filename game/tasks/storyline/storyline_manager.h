#pragma once

#include "core/model_manager.h"
#include "tasks/storyline/storyline_info.h"

namespace Misc {
struct Msg_S_C_Send_Meal;
}
namespace TaskInfoSpace {
struct msg_s_c_task_systemOpen_schedule;
}
namespace copy_checkpoint {
struct Params;
struct S_C_Buy_Challenge_Num_Res;
struct S_C_Chapter_Info;
struct S_C_Get_Star_Award_Res;
}

// The storyline's chapters, how far the player has come in them, and how often he may still fight.
// A section's key is its chapter * 1000 + its number.
class StorylineManager : public BaseManager {
public:
    static constexpr int32_t ticketItem = 1017;  // pays for a challenge when none is left

    static Ref<StorylineManager> current();  // none outside the game

    void Init() override;  // reads the tables anew; then the server must be asked again
    void RegisterListener() override;
    void DisposeListener() override;
    void Reset();

    void OnStoryChapterInfoUpdate(const Ref<copy_checkpoint::S_C_Chapter_Info>& reply);
    void OnChallengeAndSweepTimesDataChange(
        const Ref<copy_checkpoint::S_C_Buy_Challenge_Num_Res>& reply);
    void SetChallengeAndSweepTimesData(int32_t costNum, int32_t buySum, int32_t costBuyNum,
                                       int32_t mealTimes);
    void OnChapterRewardInfoChange(const Ref<copy_checkpoint::S_C_Get_Star_Award_Res>& reply);
    void OnLeaveStorylineMap();
    void OnRefreshDebrisProgress(const Ref<Stream>& payload);

    int32_t GetCurrentChapter() const;           // the chapter that the server told last
    int32_t GetCurrentChallengeSection() const;  // the key of the furthest section passed, or 0
    // Returns the section to fight next, or the last one when the story is at its end.
    static Ref<checkpoints_copyDB> sectionAhead();
    List<int32_t> GetHasAwardIds() const;  // the chapters with a chest to claim
    void SetHasAwardIds(const List<int32_t>& ids);
    int32_t GetReqChapter() const;
    void SetReqChapter(int32_t chapter);
    bool hasAskedByItself = false;  // the chapter was asked for because a day has begun
    List<Text> GetSectionMapID() const;

    int32_t GetLeftChallengeTimes() const;
    bool mayHaveChallenges() const;  // also true if the server hasn't told the number yet
    int32_t GetTotalChanllengeTimes() const;
    int32_t GetLeftCanBuyNum() const;
    int32_t GetHasBuyNum() const;
    int32_t GetCurVIPGearCanBuyNum() const;
    int32_t GetNextVIPGearCanBuyNum() const;
    int32_t nextPrice() const;  // before any discount
    static int32_t ticketsHeld();
    static int32_t topVipLevel();

    static int32_t GetChapterIDByConfigKey(int32_t key);
    static int32_t GetSectionIDByConfigKey(int32_t key);
    static Map<int32_t, Ref<StorylineChapterInfo>> GetAllChaptersObject();
    static Ref<StorylineChapterInfo> GetChapterObjects(int32_t chapter);
    static Ref<StorylineInfo> GetStorylineInfo(int32_t chapter, int32_t section);
    static bool GetSectionIsPass(int32_t chapter, int32_t section);

    // Meals are rewards that can be claimed at certain times of day.
    static void OnGetMeal(const Ref<Misc::Msg_S_C_Send_Meal>& obj);
    static Ref<Misc::Msg_S_C_Send_Meal> GetMeal();  // none until the server has told of a meal
    static void SetMealGetReward();  // the player has been told what the meal brought

    static inline bool dontTipsThisTime = false;  // the tick box in the question about tickets
    // The chapter's map opens when the hero leaves a section. If this is false, it stays closed
    // once.
    static inline bool CanOpenLeaveStoryline = true;
    static inline Ref<TaskInfoSpace::msg_s_c_task_systemOpen_schedule> openInfo;

private:
    void askForNewChallenges();
    void readPurchases(const checkpoints_copyDB& firstRow);
    void addSection(const Ref<checkpoints_copyDB>& row);
    void takeCounts(const Ref<copy_checkpoint::Params>& counts);
    int32_t purchasesAt(int32_t vipLevel) const;

    static inline Map<int32_t, Ref<StorylineChapterInfo>> storyline_chapter_sections_dic;
    static inline Ref<Misc::Msg_S_C_Send_Meal> meal;

    int32_t challengeTimes = -1;       // challenges left; a server may count below 0
    int32_t challengeTotalTimes = -1;  // -1 until the server has told the count
    int32_t freeChallengeTimes = 0, mealTimes = 0;
    // Purchases of challenges: allowed, left and made.
    int32_t severBuyNum = 0, buyChanllengeNums = 0, costBuyNum = 0;
    List<int32_t> buyCost;                    // the price of a challenge, by purchases made
    List<int32_t> canBuyChallengeTimesTimes;  // the purchases that are allowed, by VIP level
    int32_t currentChapter = 0, reqChapter = 0, passMaxCopyId = 0;
    List<Text> sectionMapID;
    List<int32_t> hasAwardIdList;
    bool isRegisterListener = false;
};
