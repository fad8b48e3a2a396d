#pragma once

#include "core/model_manager.h"
#include "core/time/answer_slot.h"
#include "items/cells/item_cells.h"

namespace copy {
struct S_C_Brief_Info;
struct S_C_Buy_Marry_Copy_Gain_Scale_Res;
struct S_C_Sweep_Copy_Res;
}
struct copy_common_configDB;

namespace LogicLibrary {

// Which types of dungeons there are, what the table says of their floors, and the requests that
// their pages share.
class ExperiencePanelLogic : public ModelBase {
public:
    // For one player; the experience dungeon is a dream. Story copies share a number with those
    // that yield materials.
    static constexpr int32_t trial = 100, tower = 101, palace = 102, dream = 103, materials = 104;
    static constexpr int32_t storyCopy = 104;
    // For teams and couples.
    static constexpr int32_t immortal = 1000, swordPool = 1001, teamCopy = 1002, couple = 1003;

    static bool CheckIsAwake(int32_t typeId);
    static bool CheckIsSelfBoss(int32_t typeId);
    static bool CheckIsGodSkillCopy(int32_t typeId);
    static bool CheckIsSelf(int32_t typeId);
    static bool CheckIsTeam(int32_t typeId);
    static bool CheckIsNormalExperience(int32_t typeId);  // its page uses the requests below
    static bool FailNeedAgain(int32_t typeId);            // he may try again at once
    static bool SuccessNeedNext(int32_t typeId);          // he may go on at once
    static int32_t AccountNeedSpecial(int32_t typeId);    // 1: its rewards have a multiple

    // For scripts: the first function that is open on a tab of the dungeon window, or -1.
    static int32_t CheckSelfNormalOpenIndex();
    static int32_t CheckTeamNormalOpenIndex();

    // What its page shows comes as the event of that type, a copy::S_C_Brief_Info.
    static void GetBriefInfo(int32_t typeId);
    void UpdateBriefInfo(const Ref<copy::S_C_Brief_Info>& info);
    static void EnterCopy(int32_t typeId, int32_t layer);
    static void EnterOldCopy(int32_t type, int32_t id);
    static void CoupleBuyScale();
    void UpdateCoupleScaleResult(const Ref<copy::S_C_Buy_Marry_Copy_Gain_Scale_Res>& result);

    // Of the floors that were cleared before, but not yet today. A multiple of the rewards has a
    // price, so he is asked first.
    static bool CheckCanSweepCopy(int32_t maxLayer, int32_t todayMaxLayer, int32_t sweepParam,
                                  bool needAlert);
    static void SweepCopy(int32_t typeId, float scale, int64_t cost);
    void UpdateSweepCopy(const Ref<copy::S_C_Sweep_Copy_Res>& result);

    // dungeon_floors.cpp: floors count from 1 on. None without a row.
    static constexpr int32_t lastLayer = 9999;
    static int32_t GetConfigId(int32_t typeId, int32_t layer);
    static Ref<copy_common_configDB> GetCommonCopyConfigDb(int32_t typeId, int32_t layer);
    static int32_t GetChallengeLayer(int32_t maxLayer, int32_t typeId);  // the next, or the last
    static List<int32_t> GetPalaceItemLayer(int32_t maxLayer, int32_t typeId);
    static Rewards GetRewardMsg(const copy_common_configDB& floor, int32_t maxLayer);
    static Rewards GetSweepAwardList(int32_t typeId, int32_t maxLayer, int32_t todayMaxLayer);

    static inline Text UNIT_DEFAULT, UNIT_PALACE, UNIT_DREAM;  // what their floors are called

private:
    Map<int32_t, int32_t> clearedToday;  // floors by type, for which a sweep has its price
    DeedSlot sweeping;
};

}
