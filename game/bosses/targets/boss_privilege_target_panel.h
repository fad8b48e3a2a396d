#pragma once

#include "core/custom_behavior.h"
#include "core/time/answer_slot.h"
#include "engine/widgets/label.h"
#include "engine/widgets/list.h"

namespace BossTarget {
struct S_C_BossTargetPanel;
struct S_C_GetBossTargetAwardResult;
struct S_C_PrivilegeAwardsPanel;
}

// The window 首领目标 of the boss privilege: what its levels give, the targets that raise it, and a
// draw for their points. Its parameter is the number of a page.
class BossPrivilegeTargetPanelData : public CustomBehavior {
public:
    void Init(const Value& param) override;
    void PrivilegeClick();
    void TargetClick();
    void TreasureClick();
    void GetExpClick();
    void OneKeyGetClick();  // claims all that can be claimed
    void OnClickOpenAchievement();
    void CloseClick();

    Ref<Node> topBar_go;  // the level, and how far it is to the next one
    Ref<Label> level_lbl, exp_lbl;
    Ref<Sprite> exp_spr, expGround_spr;
    Ref<Grid> buttons_grid;
    Ref<Node> getExp_btn, oneKey_btn;
    List<Ref<Sprite>> tabs;
    Ref<Node> privilegeRed_go, targetRed_go, treasureRed_go, oneKeyRed_go;
    Ref<Node> page_tf;

protected:
    void onCreate() override;
    void onStart() override;

private:
    enum Page { Privilege = 1, Targets, Treasure };

    void show(Page page);
    void showTopBar();
    void InitTopData(int32_t privilege, int32_t level, int32_t experience);
    void OnAwards(const Ref<BossTarget::S_C_PrivilegeAwardsPanel>& news);
    void OnTargets(const Ref<BossTarget::S_C_BossTargetPanel>& news);
    void OnTargetClaimed(const Ref<BossTarget::S_C_GetBossTargetAwardResult>& news);
    void CheckOneKeyRedPoint();

    int32_t initTypeUIID = Privilege;
    Text lastOpenPanel;
    Page page_ = Privilege;
    bool isMaxExpLv = false;
    DeedSlot claimingAll;
};
