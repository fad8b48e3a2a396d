#pragma once

#include "core/model_manager.h"
#include "core/time/answer_slot.h"
#include "tables/DBVector3.h"

namespace EquipTreasureHunt {
struct S_C_OpenEquipTreasureHuntPanel;
struct S_C_TreasureHunt;
struct S_C_TreasureHuntBagIsFull;
}

namespace LogicLibrary {

// Handles the requests and replies of the two treasure hunts, 1 for equipment and 2 for dragons,
// and of the warehouses where their prizes lie.
class TreasureHuntSystemLogic : public ModelBase {
public:
    bool isPopWindow = true;  // ask before missing items are bought
    int32_t AutoType = 0;     // 1: the next draw may buy missing items

    // Returns the number of draws, and the type and the count of the item that they cost.
    static DBVector3 priceOf(int32_t nTreasureHuntType, int32_t nType);

    // Draws. If items are missing for it, the player is first asked whether to buy them.
    void hunt(int32_t nTreasureHuntType, int32_t nType);

    void Send_OpenInfo(int32_t nTreasureHuntType);
    void Send_TreasureHunt(int32_t nTreasureHuntType, int32_t nType);
    // These take items out of the warehouse `nPosFlag`: 2 for equipment, 3 for dragons.
    void Send_pickItem(int32_t nPosFlag, int32_t nPos);
    void Send_pickAllItem(int32_t nPosFlag);

    void Result_OpenInfo(const Ref<EquipTreasureHunt::S_C_OpenEquipTreasureHuntPanel>& state);
    void Result_TreasureHunt(const Ref<EquipTreasureHunt::S_C_TreasureHunt>& result);
    void
    Result_TreasureHuntBagIsFull(const Ref<EquipTreasureHunt::S_C_TreasureHuntBagIsFull>& full);

private:
    void showResult(const EquipTreasureHunt::S_C_TreasureHunt& result) const;

    DeedSlot hunting;
    int32_t drawn = 0;  // the button of the last draw, 1 to 3
};

}
