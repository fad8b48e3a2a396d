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

// The two treasure hunts, 1 for equipment and 2 for dragons, and the warehouses of what they won.
class TreasureHuntSystemLogic : public ModelBase {
public:
    bool isPopWindow = true;  // ask before items that are missing are bought
    int32_t AutoType = 0;     // 1 once the player has agreed to buy them, for the next draw alone

    // How often it draws, the type of what it costs, and the count of that.
    static DBVector3 priceOf(int32_t nTreasureHuntType, int32_t nType);

    // Draws, or first asks whether what is missing for it shall be bought.
    void hunt(int32_t nTreasureHuntType, int32_t nType);

    void Send_OpenInfo(int32_t nTreasureHuntType);
    void Send_TreasureHunt(int32_t nTreasureHuntType, int32_t nType);
    // Out of the warehouse 2 (equipment) or 3 (dragons).
    void Send_pickItem(int32_t nPosFlag, int32_t nPos);
    void Send_pickAllItem(int32_t nPosFlag);

    void Result_OpenInfo(const Ref<EquipTreasureHunt::S_C_OpenEquipTreasureHuntPanel>& state);
    void Result_TreasureHunt(const Ref<EquipTreasureHunt::S_C_TreasureHunt>& result);
    void
    Result_TreasureHuntBagIsFull(const Ref<EquipTreasureHunt::S_C_TreasureHuntBagIsFull>& full);

private:
    void showResult(const EquipTreasureHunt::S_C_TreasureHunt& result) const;

    DeedSlot hunting;
    int32_t drawn = 0;  // what was sent last: 1 to 3
};

}
