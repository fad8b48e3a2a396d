#pragma once

#include "core/model_manager.h"
#include "tables/DBVector2S.h"
#include "tables/DBVectorL2.h"

struct BecomeStrong_infoDB;
namespace ChangeStronger {
struct S_C_ChangeStrongeData;
}

namespace LogicLibrary {

// Rates the player's strength, as a whole and way by way, against what his level should have.
class ChangeStrongerLogic : public ModelBase {
public:
    static constexpr char ProtoName[] = "ChangeStronger";
    static constexpr char ChangeStrongerAllData[] = "ChangeStrongerLogic_ChangeStrongeAllData";

    void SendGetAllDataRequest();
    void UpdateChangeStrongerAllData(const Ref<ChangeStronger::S_C_ChangeStrongeData>& values);

    int64_t GetRecommendPower();
    Text GetScore();
    int32_t GetMaxPower(const Ref<BecomeStrong_infoDB>& db);
    Text GetStateStr(int32_t percent);
    List<Ref<BecomeStrong_infoDB>> GetPageItemsDB(int32_t pageType);

    static int32_t percentOf(int64_t value, int64_t most);  // if `most` is 0, below every threshold

private:
    List<DBVectorL2> powerArr;              // by level
    List<DBVector2S> scoreArr, commentArr;  // by percent
};

}
