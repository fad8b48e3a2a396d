#pragma once

#include "core/model_manager.h"
#include "core/time/answer_slot.h"

namespace GodsSystem {
struct BattleData;
struct GodsData;
struct S_C_GodsHandle;
struct S_C_OnEnterGodsState;
struct S_C_OpenGodsPanel;
struct S_C_ReqBattle;
struct S_C_ReqTransform;
struct S_C_UpDateGodsTransformState;
}
namespace InterMsg {
struct InterSkill;
}
struct GodsSystemDB;
struct GodsSystem_levelDB;
struct GodsSystem_publicDB;
struct GodsSystem_starDB;

namespace LogicLibrary {

// Keeps all gods, also those whom the player hasn't won yet, and the slots from which he turns into
// one in battle.
class GodsSystemPanelLogic : public ModelBase {
public:
    using God = Ref<GodsSystem::GodsData>;
    using Slot = Ref<GodsSystem::BattleData>;

    static constexpr const char* systemName = "GodsSystem";
    static constexpr const char* OpenGodsPanel = "GodsSystem_OpenGodsPanel";
    static constexpr const char* GodsHandle = "GodsSystem_GodsHandle";
    static constexpr const char* UpdateBattleData = "GodsSystem_UpdateBattleData";
    static constexpr const char* OnEnterGodsState = "GodsSystem_ReceiveOnEnterGodsState";
    static constexpr int32_t GodsSystemBase = 134601, GodsSystemAdvanced = 134602;

    enum Deed { Activate = 1, RaiseStar, RaisePhase, BreakThrough };
    enum SlotDeed { Unlock = 1, Place, Remove };

    // The requests to the server. Those that return a bool go one at a time: false means that the
    // last answer is still awaited.
    void RequestOpenGodsPanel();
    bool RequestGodsHandle(Deed deed, int32_t god);
    bool awaitsGodsHandle() const { return handling.isAwaited(); }
    void RequestReqBattle(SlotDeed deed, int32_t slot, int32_t god = 0);
    bool RequestReqTransform(int32_t slot);

    void ReceiveOpenGodsPanel(const Ref<GodsSystem::S_C_OpenGodsPanel>& list);
    void ReceiveGodsHandle(const Ref<GodsSystem::S_C_GodsHandle>& result);
    void ReceiveReqBattle(const Ref<GodsSystem::S_C_ReqBattle>& result);
    void ReceiveReqTransform(const Ref<GodsSystem::S_C_ReqTransform>& result);
    void ReceiveOnEnterGodsState(const Ref<GodsSystem::S_C_OnEnterGodsState>& slots);
    void
    ReceiveUpDateGodsTransformState(const Ref<GodsSystem::S_C_UpDateGodsTransformState>& change);

    // gods_rules.cpp: the rules of the gods.
    static Ref<GodsSystemDB> GetGodsSystemDB(int32_t id);
    static Ref<GodsSystemDB> rowOf(const God& god);
    static Ref<GodsSystem_starDB> starOf(const God& god, int32_t above = 0);
    static Ref<GodsSystem_levelDB> levelOf(const God& god);
    static Ref<GodsSystem_levelDB> nextLevelOf(const God& god);
    static Ref<GodsSystem_publicDB> GetSystem_PublicDB(int32_t id);
    static Text GetGodsItemQualityIconName(int32_t quality);
    static bool IsActiveGods(const God& god);
    static bool IsMaxStar(const God& god);
    static bool IsMaxPhase(const God& god);
    static bool GetActiveBtnRpState(const God& god);   // the god can be won or gain a star
    static bool GetUpPhaseBtnRpState(const God& god);  // the god can gain a level
    static bool GetBreakBtnRpState(const God& god);
    static bool IsInitiativeSkill(int32_t skill);
    static bool IsPassiveSkill(int32_t skill);

    // For scripts: returns the skill at the hero's level, or at its first level if he hasn't learnt
    // it.
    static Ref<InterMsg::InterSkill> GetPassiveSkill(int32_t skill);
    static int32_t GetPassiveSkillDefaultLevel();

    Slot GetPosIndexBattleData(int32_t slot) const;
    Slot GetIdBattleData(int32_t god) const;  // none if the god stands in no slot
    bool GodsDataIsGoBattle(int32_t god) const;
    static bool IsFreeUnlockGoBattle(int32_t slot);
    struct SlotCost {
        int32_t slot = 0, item = 0, count = 0;  // a slot with a count of 0 is free
    };
    static List<SlotCost> slotCosts();

    // The gods by their id, in the order of the window. Empty until the server has listed them.
    Map<int32_t, God> allGodsDataList;
    List<Slot> allBattleDataList;
    // Asked by the panels before RequestReqBattle. Scripts may fill several slots at once.
    DeedSlot placing;

private:
    void UpdateBattleDataList(const Slot& changed);
    void GodsDataSortBase();

    DeedSlot handling, transforming;
};

}
