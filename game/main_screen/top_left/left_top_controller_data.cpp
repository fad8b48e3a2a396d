/*
 * Answers the taps and messages of the corner and holds its widgets. Work on the level, name and
 * power is passed on through the Logic callbacks, which the paired logic fills in its bind; the
 * lifecycle methods reach the logic the same way. Health and the cash points are written here
 * directly.
 */
#include "main_screen/top_left/left_top_controller_data.h"

#include "core/events/event_ids.h"
#include "core/global.h"
#include "core/text/string_helper.h"
#include "economy/recharge/open_recharge.h"
#include "engine/animation/tween.h"
#include "main_screen/bottom/down_controller_data.h"
#include "net/inter_client.h"
#include "protocol/inter_protocol.h"
#include "protocol/records/character.h"
#include "protocol/records/item_def.h"
#include "settings/functions/open_feature.h"
#include "settings/functions/system_open_util.h"
#include "ui/panels/ui_manager.h"
#include "world/map/current_map.h"

Ref<LeftTopControllerData> LeftTopControllerData::Instance;

static constexpr int32_t marriageFunction = 1228, crossServerFunction = 1230;

// Returns the whole number up to 10000, and a short one above, such as 1.2万 for 12345.
static Text healthText(int64_t health)
{
    if (health <= 10000)
        return std::to_string(health);
    // Rounds to tenths before formatting, as the format alone would turn 1.25 into 1.2: 12500
    // becomes 13 thousands and then 1.3.
    return fmt::format("{:.1f}{}", std::round(double(health) / 1000) / 10,
                       Global::GetTip("S_H_10529"));
}

void LeftTopControllerData::onCreate()
{
    Instance = this;
    // LeftTopControllerLogic hands the same "LeftTopController_Awake" to its base, so the two must
    // be changed together.
    pairWith("LeftTopControllerLogic", "LeftTopController_Awake");
    listen(LocalMsgType::SOUL_DISCOUNT, &LeftTopControllerData::ShowSoulDiscount);
    listen(InterMsg::InterProtocol::cNotifyGameMoneyChange,
           &LeftTopControllerData::GameMoneyChange);
}

void LeftTopControllerData::onEnable()
{
    LogicOnEnable({});
    // Fills the label at once instead of waiting for the next message about money.
    GameMoneyChange();
}

void LeftTopControllerData::onStart()
{
    listen(LocalMsgType::HIDELIFTTOP, &LeftTopControllerData::OnHideRolePanelTrue);
    listen(LocalMsgType::UNHIDELIFTTOP, &LeftTopControllerData::OnHideRolePanelFalse);
    GuideBG = headIcon_spr->node();
    LogicStart({});
    showKeptOffers();
}

void LeftTopControllerData::onDisable()
{
    LogicOnDisable({});
}

void LeftTopControllerData::onDestroy()
{
    LogicOnDestroy({});
}

void LeftTopControllerData::UpdateHpMp()
{
    const Ref<InterMsg::InterCharacter> hero = world::self();
    if (!hero)
        return;
    // A maximum of 0 gives an empty bar instead of a division by zero.
    spriteHp->setFillAmount(hero->mMaxHp == 0 ? 0 : float(hero->mHp) / float(hero->mMaxHp));
    labelHp->setText(healthText(hero->mHp) + "/" + healthText(hero->mMaxHp));
}

void LeftTopControllerData::UpdatePower()
{
    // Needs a hero, as does UpdateLevelAndName: the logic reads world::self() without a check in
    // both.
    LogicUpdatePower({});
}

void LeftTopControllerData::UpdateLevelAndName()
{
    LogicUpdateLevelAndName({});
}

void LeftTopControllerData::start()
{
    // Logicstart and LogicStart are two callbacks that differ only in the case of one letter. This
    // one runs when start is called, the other from onStart.
    Logicstart({});
}

void LeftTopControllerData::ClearCritText()
{
    LogicClearCritText({});
}

void LeftTopControllerData::GameMoneyChange()
{
    constexpr int32_t cashPoint = 19036;
    const int64_t held = InterMsg::InterItemDef::GetItemNumInBag(cashPoint);
    cashNum_lbl->setText(Global::GetTip("CashPointRemain", StringHelper::GetMoneyShortNum(held)));
}

void LeftTopControllerData::OnHideRolePanelTrue()
{
    // The method's name tells whether to hide, the argument whether to show, so True passes false.
    SetRolePanelActive(false);
}

void LeftTopControllerData::OnHideRolePanelFalse()
{
    SetRolePanelActive(true);
}

void LeftTopControllerData::SetRolePanelActive(bool active)
{
    // Ends a slide that is still running, so that two tweens don't move the panel against each
    // other. The panel rests at y 0 and is away at 530.
    Tweens::complete(RolePanel);
    if (active)
        Tweens::moveLocalY(RolePanel, 0, 0.4f)->ease(Ease::Linear);
    else
        Tweens::moveLocalY(RolePanel, 530, 0.7f)->ease(Ease::OutBack);
}

void LeftTopControllerData::Portrait_Click()
{
    DownControllerData::Instance->SwitchButtons();
}

void LeftTopControllerData::ShowModePanel()
{
    UIManager::Open("otherpanel", 0, 0, node(), {}, false, UILayerType::BackgroundTip);
}

void LeftTopControllerData::Vip_Click()
{
    openVip();
}

void LeftTopControllerData::ClickGetVip()
{
    SystemOpenUtil::OpenPanel(FunctionId::vipLevel);
}

void LeftTopControllerData::YuanbaoClick()
{
    // The label of this currency shows mDiamondBind. A tap on it leads to VIP, while XianyuClick
    // leads to recharging.
    openVip();
}

void LeftTopControllerData::XianyuClick()
{
    openRecharge();
}

void LeftTopControllerData::Attribute_Click()
{
    SystemOpenUtil::OpenPanel(FunctionId::role);
}

void LeftTopControllerData::ClickZSBJBtn()
{
    SystemOpenUtil::OpenPanel(directLevelUp);
}

void LeftTopControllerData::ClickFlyUpRodeBtn()
{
    SystemOpenUtil::OpenPanel(flyUpRoad);
}

void LeftTopControllerData::OnZhuanShengNotice()
{
    SystemOpenUtil::OpenPanel(FunctionId::awakening);
}

void LeftTopControllerData::OnKuaFuNotice()
{
    SystemOpenUtil::OpenPanel(crossServerFunction);
}

void LeftTopControllerData::OnMarryNotice()
{
    // Asks first, so a tap does nothing while the function is closed.
    if (isFunctionOpen(marriageFunction))
        SystemOpenUtil::OpenPanel(marriageFunction);
}

void LeftTopControllerData::OnGodSkillNoticec()
{
    // This panel, like the two below, is opened by its name and not by the id of a function.
    openFeaturePanel("godskillnoticepanel");
}

void LeftTopControllerData::OnSecretBossNoticec()
{
    openFeaturePanel("secretbossnotice");
}

void LeftTopControllerData::CashPointClick()
{
    openFeaturePanel("cashpointshowpanel");
}

void LeftTopControllerData::RechargeCardClick()
{
    // Opens nothing by itself; it only sends the request.
    Global::SendLuaMsg("OnLineSendRechargeCard", 100);
}

void LeftTopControllerData::AttackModePrompt(int32_t) {}
void LeftTopControllerData::ShowRecycle(const Ref<itemRecycle::S_C_NotifyMultRecycle>&) {}
void LeftTopControllerData::SmallAssistantClick() {}
void LeftTopControllerData::OnClickRecycle() {}
