#pragma once

#include "core/custom_behavior.h"
#include "engine/widgets/label.h"
#include "engine/widgets/list.h"
#include "ui/kit/effect_slot.h"

namespace AwakeSysSpace {
struct AwakeData;
}
class AttributeRow;
class AwakePanelItemData;
struct awakenDB;

// The window 转生. It shows what the hero's next awakening needs and gives, and lets the player
// challenge its guardian.
class AwakePanelData : public CustomBehavior {
public:
    void AwakeClick();
    void CloseClick();
    void SubmitClick();  // for scripts: hands in the items for the awakening

    Ref<Sprite> currentLevel_spr, nextLevel_spr, aura_spr, hands_spr;
    Ref<Node> arrow_go, maxLvTip_go, limit_go;
    Ref<Label> levelName_lbl, levelLimit_lbl, suggestPower_lbl, bossName_lbl;
    Ref<Grid> attribute_grid;
    Ref<AttributeRow> attribute_pref;
    Ref<AwakePanelItemData> title_go;
    Ref<Node> awake_btn, awakeRedPoint_go;

protected:
    void onCreate() override;
    void onStart() override;

private:
    void Send_C2S_Get_AwakeData();
    void Send_C2S_SubmitItem();
    void UpdateAwakePanelData(const Ref<AwakeSysSpace::AwakeData>& data);
    void showSteps(const Ref<awakenDB>& now, const awakenDB& shown);
    void showGuardian(const awakenDB& next);
    void showState(int32_t bossState, int32_t state);
    void Send_C2S_ChallengeBoss();
    void offerGuide();

    bool isMaxLvl = false, LevelEnough = false;
    Text suggestPowerStr;
    EffectSlot aura{this}, hands{this};
};
