#pragma once

#include "core/custom_behavior.h"

namespace InterMsg {
struct InterGhost;
}

class UI3DModel;
struct PlayerSculptParam;

namespace LogicLibrary {

class RoleModeChangeLogic : public Object {};

}

// Shows a player on its sprite: the own character as he looks now, or somebody else.
class RoleModeChangeData : public CustomBehavior {
public:
    void ShowModel(uint32_t id);
    void ShowOtherPlayerModel(const Ref<InterMsg::InterGhost>& record);
    void cNotifyPlayerChange(uint32_t id);

    int32_t systemPanelUID = 0, defaultPlayAni = 0;
    bool isMain = true;  // the panel shows the own character by itself
    bool showWing = true, showWeapon = true, showGuardEquip = true, showDragonGod = false;
    bool dragonGodModelIsSet = false;
    float dragonGodModelScale = 0;

protected:
    void onCreate() override;
    void onEnable() override;

private:
    void show(const Ref<PlayerSculptParam>& look);

    uint32_t mSrcid = 0;
    int32_t cacheCloth = 0, cacheWeapon = 0, cacheWing = 0;
    int32_t cacheExpGuardEquip = 0, cacheReduceGuardEquip = 0;
    Ref<UI3DModel> ui3DModel;
};
