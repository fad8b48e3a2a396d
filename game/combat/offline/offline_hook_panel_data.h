#pragma once

#include "core/custom_behavior.h"
#include "core/model_manager.h"
#include "core/time/slots.h"

namespace engine {
class Grid;
}
namespace Plugin {
struct Msg_S2C_Hook_Send_Info;
struct sHookItemInfo;
}

namespace LogicLibrary {

// Passes on how much time is left for offline auto-combat.
class OfflineHookLogic : public ModelBase {
public:
    static constexpr const char* UPDATE_REMAIN_TIME = "OfflineHookLogic_UPDATE_REMAIN_TIME";

    void UpdateRemainTime(const Ref<Plugin::Msg_S2C_Hook_Send_Info>& info);
};

}

// What the hero has earned while the player was away.
class OfflineHookPanelData : public CustomBehavior {
public:
    void Init(const Value& param) override;  // a Msg_S2C_Hook_Answer_Result
    void UpdateRemainTime(const Value& param);
    void OpenSettingClick();
    void ConfirmClick();
    void Close();

    Ref<Node> bg_tf;
    Ref<Label> offlineTime_lbl, level_lbl, level_up, exp_lbl;
    Ref<Grid> item_grid;
    Ref<Node> noItemTips;

protected:
    void onCreate() override;
    void onStart() override;

private:
    Routine showItems(List<Ref<Plugin::sHookItemInfo>> items);

    static constexpr int32_t minItemNum = 18;

    Text offlineTimeStr;
    RoutineSlot cells{this};
};
