#pragma once

#include "core/model_manager.h"

namespace GuildHunt {
struct Guildboss;
}
namespace GuildWar {
struct Msg_S2C_GuildWar_Answer_Join_Info;
struct Msg_S2C_GuildWar_Answer_Main_Info;
}
namespace InterMsg {
struct InterTask;
}
namespace TaskInfoSpace {
struct TaskInfo;
}
namespace guildpack {
struct S_C_Depot_Auto_Destroy_Set_Res;
struct S_C_Depot_Deposit_Item_Res;
struct S_C_Depot_Extract_Item_Res;
struct S_C_Depot_Integral_Res;
struct S_C_Dial_Attribute_Res;
struct S_C_Get_Dial_Attribute_Res;
}

namespace LogicLibrary {

// Passes on what the server tells of the player's guild, and knows the rights of its titles.
class UnionSystemLogic : public ModelBase {
public:
    enum UnionTitle : int32_t { Member = 201, Elder, Sec_Leader, Leader };
    enum UnionDepotDestroyCategory : int32_t { RolePhase = 1, RoleQuality, PetQuality };

    // clang-format off
    // Events for replies of the server. The parameter is the message, or for the depot the number
    // of points.
    static constexpr const char* UPDATE_DEPOT_MONEY_DATA = "UnionSystemLogic_UPDATE_DEPOT_MONEY_DATA";
    static constexpr const char* UPDATE_DEPOT_SETTING_DATA = "UnionSystemLogic_UPDATE_DEPOT_SETTING_DATA";
    static constexpr const char* SET_TURNTABLE_DATA = "UnionSystemLogic_SET_TURNTABLE_DATA";
    static constexpr const char* UPDATE_TURNTABLE_DATA = "UnionSystemLogic_UPDATE_TURNTABLE_DATA";
    static constexpr const char* UPDATE_TASK_DATA = "UnionSystemLogic_UPDATE_TASK_DATA";
    static constexpr const char* UPDATE_BOSS_DATA = "UnionSystemLogic_UPDATE_BOSS_DATA";
    static constexpr const char* UPDATE_WAR_INFO_DATA = "UnionSystemLogic_UPDATE_WAR_INFO_DATA";
    static constexpr const char* UPDATE_WAR_CAPABLE_DATA = "UnionSystemLogic_UPDATE_WAR_CAPABLE_DATA";
    // Events for taps on rows of the guild's panels. The parameter is the row.
    static constexpr const char* CLICK_INFO_ITEM = "UnionSystemLogic_CLICK_INFO_ITEM";
    static constexpr const char* CLICK_BAG_ITEM = "UnionSystemLogic_CLICK_BAG_ITEM";
    // clang-format on

    // Returns whether the player has this title or a higher one.
    static bool HasPermission(int32_t needTitle);
    static Text GetTitleName(int32_t titleID);             // empty for a player who is no member
    static List<Ref<InterMsg::InterTask>> CollectTasks();  // the guild tasks that are under way

    void UpdateBossData(const Ref<GuildHunt::Guildboss>& boss);
    void UpdateWarInfoData(const Ref<GuildWar::Msg_S2C_GuildWar_Answer_Main_Info>& war);
    void UpdateWarCapableData(const Ref<GuildWar::Msg_S2C_GuildWar_Answer_Join_Info>& fighters);
    void SetTurntableData(const Ref<guildpack::S_C_Get_Dial_Attribute_Res>& table);
    void UpdateTurntableData(const Ref<guildpack::S_C_Dial_Attribute_Res>& draw);
    void UpdateDepotSettingData(const Ref<guildpack::S_C_Depot_Auto_Destroy_Set_Res>& settings);
    void UpdateTaskData(const Ref<TaskInfoSpace::TaskInfo>& tasks);

    void OnDepositItemResult(const Ref<guildpack::S_C_Depot_Deposit_Item_Res>& result);
    void OnExtractItemResult(const Ref<guildpack::S_C_Depot_Extract_Item_Res>& result);
    void UpdateDepotMoneyData(const Ref<guildpack::S_C_Depot_Integral_Res>& points);

    int32_t depotMoneyNum = 0;  // the player's points for the depot

private:
    void keepDepotPoints(int32_t points);
};

}
