/*
 * Shows the panels that lead a player through new functions, each with fixed content. The two
 * guide samples share pointAt, which opens the main buttons and the guide panel and then asks for
 * the tip of one step. The others open a single panel directly.
 */
#include "sandbox/guides/guide_samples.h"

#include "boot/preload/net_loader_master.h"
#include "combat/skill_tip_param.h"
#include "config/json_db.h"
#include "core/global.h"
#include "engine/assets/resource.h"
#include "guides/guide_manager_logic.h"
#include "guides/guide_panel_data.h"
#include "settings/unlock/unlock_param.h"
#include "ui/panels/ui_manager.h"
#include "ui/tips/tips_label.h"

// Shows the tip of a guide's step beside the function buttons of the main screen.
static void pointAt(GuideIdentify step)
{
    // The atlas is set once; a later sample finds it already there.
    if (!Global::AtlasDic.has("RVMQ_Atlas3"))
        Global::AtlasDic.set("RVMQ_Atlas3", builtin<Atlas>("RVMQ_Atlas3"));
    // The buttons open first, since the tip is placed beside them.
    UIManager::Open("downcontroller");
    UIManager::Open("guidepanel");
    GuidePanelData& guide = *GuidePanelData::GetInstance();
    guide.SetBtnDic();
    guide.GuideTip(JsonDB::Get_guide_step_configDB(int32_t(step)));
}

void GuideSamples::guidepanel()
{
    pointAt(GuideIdentify::GuideEquipUpgrade);
}

void GuideSamples::guidetippanel()
{
    pointAt(GuideIdentify::GuidePet);
}

void GuideSamples::unlockpanel()
{
    const auto pet = UnlockParam::BuildOneButtonParam(1087, "立即体验", {});
    pet->countdownTime = 5;
    UIManager::Open("unlockpanel", pet);
}

void GuideSamples::pubskilltippanel()
{
    InterSource::NetLoaderMaster::SetDBGlobalDic();
    const auto shield = make<SkillTipParam>();
    shield->skillType = InterMsg::InterSkill::Buff;
    shield->skillID = 12;
    shield->skillLevel = 1;
    shield->titleText = "升级条件";
    shield->condition1Text = "灵宠达到[43ba27]30[-]级";
    shield->condition2Text = "灵宠进阶至[43ba27]2[-]阶";
    // The figures above are green and this one is red, so the panel shows met and unmet conditions
    // together.
    shield->condition3Text = "玄武精魄[ff5a42]3[-]/5";
    shield->callBack = [] {};
    UIManager::Open("pubskilltippanel", shield);
}

void GuideSamples::tipslabel()
{
    // The text is set in the callback, which receives the node of the opened line.
    UIManager::Open("tipslabel", {}, 0, {}, [](const Ref<Node>& line) {
        line->component<TipsLabel>()->Label->setText("获得 [078707]初级经验丹[-]x3");
    });
}
