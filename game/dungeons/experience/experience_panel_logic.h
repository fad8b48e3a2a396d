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

// Knows the types of dungeons and what the tables say of their floors, and sends the requests that
// the dungeons' pages share.
class ExperiencePanelLogic : public ModelBase {
public:
    // The types for one player. "Dream" is the experience dungeon. Story copies share their number
    // with the dungeons for materials.
    static constexpr int32_t trial = 100, tower = 101, palace = 102, dream = 103, materials = 104;
    static constexpr int32_t storyCopy = 104;
    // The types for teams and couples.
    static constexpr int32_t immortal = 1000, swordPool = 1001, teamCopy = 1002, couple = 1003;

    static bool CheckIsAwake(int32_t typeId);
    static bool CheckIsSelfBoss(int32_t typeId);
    static bool CheckIsGodSkillCopy(int32_t typeId);
    static bool CheckIsSelf(int32_t typeId);
    static bool CheckIsTeam(int32_t typeId);
    static bool CheckIsNormalExperience(int32_t typeId);  // its page uses the requests below
    static bool FailNeedAgain(int32_t typeId);    // whether the player may try again after a defeat
    static bool SuccessNeedNext(int32_t typeId);  // whether he may go on to the next floor
    static int32_t AccountNeedSpecial(int32_t typeId);  // 1 if its rewards can be multiplied

    // For scripts: the first function that is open on a tab of the dungeon window, or -1.
    static int32_t CheckSelfNormalOpenIndex();
    static int32_t CheckTeamNormalOpenIndex();

    // Asks for what a dungeon's page shows. The answer comes as an event of its own for each type,
    // with a copy::S_C_Brief_Info.
    static void GetBriefInfo(int32_t typeId);
    void UpdateBriefInfo(const Ref<copy::S_C_Brief_Info>& info);
    static void EnterCopy(int32_t typeId, int32_t layer);
    static void EnterOldCopy(int32_t type, int32_t id);
    static void CoupleBuyScale();
    void UpdateCoupleScaleResult(const Ref<copy::S_C_Buy_Marry_Copy_Gain_Scale_Res>& result);

    // A sweep clears the floors that the player has cleared before, but not yet today. If he pays
    // for a multiple of the rewards, he is asked first.
    static bool CheckCanSweepCopy(int32_t maxLayer, int32_t todayMaxLayer, int32_t sweepParam,
                                  bool needAlert);
    static void SweepCopy(int32_t typeId, float scale, int64_t cost);
    void UpdateSweepCopy(const Ref<copy::S_C_Sweep_Copy_Res>& result);

    // dungeon_floors.cpp: the floors, which count from 1. A floor without a row in the table is
    // nullptr.
    static constexpr int32_t lastLayer = 9999;
    static int32_t GetConfigId(int32_t typeId, int32_t layer);
    static Ref<copy_common_configDB> GetCommonCopyConfigDb(int32_t typeId, int32_t layer);
    static int32_t GetChallengeLayer(int32_t maxLayer, int32_t typeId);  // the next or last floor
    static List<int32_t> GetPalaceItemLayer(int32_t maxLayer, int32_t typeId);
    static Rewards GetRewardMsg(const copy_common_configDB& floor, int32_t maxLayer);
    static std::optional<Rewards> GetRewardMsg(int32_t typeId, int32_t layer, int32_t maxLayer);
    static Rewards GetSweepAwardList(int32_t typeId, int32_t maxLayer, int32_t todayMaxLayer);

    static inline Text UNIT_DEFAULT, UNIT_PALACE, UNIT_DREAM;  // the words for a floor

private:
    // The highest floor cleared today, by type. The price of a sweep depends on it.
    Map<int32_t, int32_t> clearedToday;
    DeedSlot sweeping;
};

}
