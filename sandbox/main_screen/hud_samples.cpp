/*
 * Shows parts of the main screen one at a time, each filled with fixed values. Nearly all samples
 * go through atEdge, which prepares the hero, fixes an anchor to a side of the screen and puts the
 * wanted asset below it. The sample then calls the view it gets back, as the running game would.
 * Samples of single rows or items reuse the sample of the list that contains them.
 */
#include "sandbox/main_screen/hud_samples.h"

#include "bosses/boss_head/boss_head_controller_data.h"
#include "combat/skills/skill_cd_manager.h"
#include "config/json_db.h"
#include "core/events/event_ids.h"
#include "core/global.h"
#include "engine/assets/resource.h"
#include "growth/gods/god_body_effect_tips_view.h"
#include "growth/gods/gods_system_panel_logic.h"
#include "main_screen/bottom/auto_act_tip.h"
#include "main_screen/bottom/down_controller_data.h"
#include "main_screen/bottom/quick_hp_button.h"
#include "main_screen/combat_pad/combat_pad.h"
#include "main_screen/controller/ui_msg_receive.h"
#include "main_screen/icons/icons_manager_logic.h"
#include "main_screen/top_left/attribute_change_panel_data.h"
#include "main_screen/top_left/left_top_controller_logic.h"
#include "main_screen/top_left/power_animation.h"
#include "messages/GodsSystem.h"
#include "messages/Misc.h"
#include "messages/funcsystem.h"
#include "messages/itemRecycle.h"
#include "net/inter_client.h"
#include "protocol/records/character.h"
#include "sandbox/samples/windows.h"
#include "settings/stronger/become_strong_data.h"
#include "tables/global_configDB.h"
#include "ui/panels/bq_anchor.h"
#include "world/map/display_map.h"
#include "world/scene/attack_mode.h"

namespace {

using Edge = BQAnchor::Side;

// Entering comes first, as the rest writes to the main character. The values are chosen so that
// bars are partly filled: health is 15200 of 19400, about 78 percent, and experience 62 of 100.
void becomeHero()
{
    constexpr int32_t level = 185;
    WindowSamples::enterAs(level);
    Sample::learnItems();
    Global::mInterClient->isEnterGameOver = true;
    InterMsg::InterCharacter& hero = *Global::mInterClient->mMainCharacter;
    DisplayMap::mServerId = "1";  // the player's home server
    hero.mJob = 100;
    hero.mGender = 200;
    hero.mHp = 15200;
    hero.mMaxHp = 19400;
    hero.mAllce = 386420;
    hero.mDiamond = 2680;
    hero.mDiamondBind = 152000;
    hero.mAttackMode = AttackMode::guild;
    hero.mExperience = 62;
    hero.mExperienceNext = 100;
    // The manager is reached through a static instance, so it is created only if there is none
    // yet.
    if (!SkillCDManager::Instance)
        Node::create("Skills")->add<SkillCDManager>();
}

// Returns the view found below the new asset, which may be just a part of it: several samples take
// different views out of "downcontroller". Without a type, any component will do, for samples that
// only show the asset.
template<class View = Component>
Ref<View> atEdge(Edge edge, const Text& name)
{
    becomeHero();
    const Ref<Node> anchor = Node::create("Edge", Global::uiMsgReceive->Windows);
    // The anchor takes over the layer of the windows, so that it is treated like them when drawn.
    anchor->setLayer(Global::uiMsgReceive->Windows->layer());
    anchor->add<Panel>();
    anchor->add<BQAnchor>()->SetSide(edge);
    return instantiate(builtin<Node>(name), anchor)->below<View>(true);
}

void offerSoulDiscount()
{
    const auto discounts = make<funcsystem::s_c_soul_discount>();
    discounts->list.add(make<funcsystem::SoulDiscountNode>());
    discounts->list[0]->moduleId = 200;
    discounts->list[0]->countdown = 5400;
    discounts->list[0]->discount = 7;
    Global::mInterClient->soulDiscountInfo = discounts;
}

// The icons are passed by value, so the routine holds its own reference while it waits.
Routine showFirstRechargeTip(Ref<IconsManagerData> icons)
{
    // The short wait lets the icons start up before they are told to show the tip.
    co_await seconds(0.1);
    icons->GetLogic<LogicLibrary::IconsManagerLogic>()->setNeedShow(true);
}

}

// The data kept by the controller is set before the corner is made, so the corner finds it from
// its start. The recycling data belongs to the corner itself, so it can only follow afterwards,
// but still before ShowRecycleBtn.
void HudSamples::lefttopcontroller()
{
    const Ref<UIMsgReceive> controller = Global::uiMsgReceive;
    controller->zsbjData = make<Misc::s_c_directLevelup_cd>();
    controller->zsbjData->cd = 3725;
    controller->flyUpRodeData = make<Misc::s_c_flyUpRoad_cd>();
    controller->flyUpRodeData->cd = 1500;

    const auto corner = atEdge<LeftTopControllerData>(Edge::TopLeft, "lefttopcontroller");
    corner->RecycleInfo = make<itemRecycle::S_C_NotifyMultRecycle>();
    corner->RecycleInfo->nMult = 20000;
    corner->RecycleInfo->nMultCountDown = 900;
    corner->ShowRecycleBtn();
    corner->ShowRechargeCard(0, "充值卡", 600);
    corner->TiYanVipObj->setActive(true);
    corner->GetLogic<LogicLibrary::LeftTopControllerLogic>()->setMExpVipTime(1800);
    offerSoulDiscount();
}

void HudSamples::bossheadcontroller()
{
    const auto boss = make<InterMsg::InterGhost>();
    // Only the fields for the head are filled. Health of 7 out of 10 leaves the bar at 70 percent.
    boss->mName = "苍狼王";
    boss->mLevel = 60;
    boss->mHp = 7;
    boss->mMaxHp = 10;
    const auto head = atEdge<BossHeadControllerData>(Edge::TopLeft, "bossheadcontroller");
    // The head is switched on before it gets its data.
    head->node()->setActive(true);
    head->InitData(boss);
}

void HudSamples::soulitem()
{
    // The item comes from the discount that this sample offers as its last step.
    lefttopcontroller();
}

void HudSamples::otherpanel()
{
    atEdge<LeftTopControllerData>(Edge::TopLeft, "lefttopcontroller")->ShowModePanel();
}

void HudSamples::poweranimation()
{
    atEdge<PowerAnimation>(Edge::Center, "poweranimation")
        ->PlayPowerUpAnimation(ValueMap{{"oldAllce", 386420}, {"newAllce", 391700}});
}

void HudSamples::attributechangepanel()
{
    atEdge<AttributeChangePanelData>(Edge::TopLeft, "attributechangepanel")
        ->OnAttributeChange(ValueMap{{"gongju", 120}, {"wufan", 45}, {"baoju", 8}});
}

void HudSamples::attributechangeitem()
{
    // The three changes given there supply the items.
    attributechangepanel();
}

void HudSamples::littlemap()
{
    atEdge(Edge::TopRight, "littlemap");
}

void HudSamples::iconsmanager()
{
    // The icons are part of the "littlemap" asset, so the whole of it is loaded and only the view
    // differs.
    const auto icons = atEdge<IconsManagerData>(Edge::TopRight, "littlemap");
    icons->startRoutine(showFirstRechargeTip(icons));
}

void HudSamples::subicon()
{
    atEdge<IconButtonData>(Edge::Center, "subicon")->Init(1031, 5400);
}

void HudSamples::downcontroller()
{
    atEdge<DownControllerData>(Edge::BottomRight, "downcontroller")->ShowButtons(true);
}

void HudSamples::downcontrollerpc()
{
    // The setting is changed before atEdge makes the panel, so it already holds when the panel
    // starts. It is written into the shared table and stays there afterwards.
    JsonDB::global_configDBDict.at("SceneUIType")->_var = "1";
    atEdge<DownControllerData>(Edge::Center, "downcontrollerpc")->ShowButtons(true);
}

void HudSamples::rotarycontrillers()
{
    const auto pad = atEdge<RotaryContrillers>(Edge::BottomRight, "downcontroller");
    // Each skill is reported at level 1 by the same call that handles a changed skill, so the pad
    // assigns the buttons itself.
    for (const int32_t skill : {901, 902, 903, RotaryContrillers::ExperienceSkillID})
        pad->ProcessSkillChange(ValueMap{{"skill_type", skill}, {"skill_Level", 1}});
    // Buttons are counted from 0, so the cooldown runs on the second one.
    pad->ButtonTrans[1]->BeginCD(6, 9);

    const auto slot = make<GodsSystem::BattleData>();
    slot->nGodsId = 1;
    // Both places hold the same record, so a change to one would show in both. The list must be
    // set before InitGodsBattleData is called.
    ModelManager::Get<LogicLibrary::GodsSystemPanelLogic>()->allBattleDataList = {slot, slot};
    pad->InitGodsBattleData();
}

void HudSamples::quickhpmoreitem()
{
    // The button sits inside the lower controls, and OnMore is called in place of a tap.
    atEdge<QuickHPButton>(Edge::BottomRight, "downcontroller")->OnMore();
}

void HudSamples::becomestrong()
{
    const auto list = atEdge<BecomeStrongData>(Edge::BottomRight, "downcontroller");
    // The list is made active first and then gets three entries, each with an id and its caption.
    // The sample of a single item relies on them.
    list->node()->setActive(true);
    list->InitData({{1048, "装备锻造"}, {1087, "灵宠培养"}, {1241, "坐骑装备"}});
}

void HudSamples::becomestrongitem()
{
    becomestrong();
}

void HudSamples::godbodyeffecttips()
{
    atEdge<GodBodyEffectTipsView>(Edge::BottomLeft, "godbodyeffecttips")->InitBodyId(1);
}

void HudSamples::joystickoffset()
{
    atEdge(Edge::BottomLeft, "joystickoffset");
}

void HudSamples::expcontroller()
{
    atEdge(Edge::Bottom, "expcontroller");
}

void HudSamples::autoacttip()
{
    const auto tip = atEdge<AutoActTip>(Edge::Bottom, "autoacttip");
    // Two nodes are switched on: the hint for automatic fighting and the content around it.
    tip->objAutoFight->setActive(true);
    tip->Content->setActive(true);
}
