#pragma once

#include "core/model_manager.h"
#include "equipment/gems/gem_stock.h"
#include "tables/DBVector2.h"

namespace StoneInlay {
struct Msg_S2C_StoneBurnishOrEnchantResult;
}
struct StoneBurnishDB;
struct StoneEnchantDB;

namespace LogicLibrary {

// Knows the rules of polishing and enchanting inlaid gems, and sends the requests. It keeps no
// gems. The pages hear of them by its two events.
class EquipGemLogic : public ModelBase {
public:
    using Result = StoneInlay::Msg_S2C_StoneBurnishOrEnchantResult;
    static constexpr const char* Main_Info = "EquipGemLogic_Main_Info";
    static constexpr const char* Stone_Burnish_Or_EnchantResult =
        "EquipGemLogic_Stone_Burnish_Or_EnchantResult";

    void Init() override;

    int32_t GetStoneBurnishDBKey(int32_t type, int32_t level);
    int32_t GetStoneEnchantDBKey(int32_t type, int32_t level);
    Ref<StoneBurnishDB> polishRow(int32_t type, int32_t level);   // or none
    Ref<StoneEnchantDB> enchantRow(int32_t type, int32_t level);  // or none
    // Returns the item and the count that polish a gem from this level to the next one.
    std::optional<DBVector2> polishCost(int32_t type, int32_t level);

    bool IsMaxPolishLevel(int32_t curLevel);
    bool CanPolish(int32_t itemid, int32_t curPolishLevel, int32_t gemType);
    bool IsEnchantLimitEnough(int32_t itemid);
    bool CanEnchant(int32_t itemid, int32_t curEnchantLevel, int32_t gemType);

    void SendPanelMsg();
    void Send_Msg_C2S_StoneInlay_Notify_Inlay(int32_t nPos, int32_t nStonePos,
                                              int32_t nBagStonePos);
    void Send_Msg_C2S_StoneBurnish(int32_t nPos, int32_t nStonePos, int32_t nFlag);
    void Send_Msg_Msg_C2S_StoneEnchant(int32_t nPos, int32_t nStonePos, int32_t nFlag,
                                       int32_t nConsumeIndex);

    void UpdateMainInfo(const Ref<gems::Record>& record);
    void UpdateStoneBurnishOrEnchantResult(const Ref<Result>& result);

    int32_t levelMaxCoef = 0;  // polish levels for each level of the gem
    int32_t gemMaxLevel = 0, polishMaxLevel = 0;
    int32_t enchantLevelLimit = 0;  // the lowest level at which a gem can be enchanted
};

}
