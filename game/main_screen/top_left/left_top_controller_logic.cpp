/*
 * Fills the corner's widgets from the hero and from the red points. bind connects the callbacks of
 * the data object, registers the listeners and builds the child parts; from then on messages and
 * the lifecycle callbacks drive the updates. FirstRefreshInfo is the full refresh, run when the
 * corner is shown and when the game has been entered, and the smaller methods each renew one part.
 * They read world::self() anew each time and keep no copy of the hero.
 */
#include "main_screen/top_left/left_top_controller_logic.h"

#include "actors/hero/player3d_main.h"
#include "combat/damage_text/rising_text.h"
#include "core/events/event_ids.h"
#include "core/global.h"
#include "core/text/string_helper.h"
#include "main_screen/top_left/attack_mode_look.h"
#include "main_screen/top_left/left_top_other_data.h"
#include "messages/Vipwindow.h"
#include "messages/itemRecycle.h"
#include "net/inter_client.h"
#include "protocol/inter_protocol.h"
#include "protocol/records/character.h"
#include "protocol/records/map.h"
#include "settings/functions/system_open_util.h"
#include "ui/red_points/red_point_tips_data.h"
#include "world/map/current_map.h"
#include "world/map/display_map.h"

using InterMsg::InterGhost;
using InterMsg::InterProtocol;

namespace LogicLibrary {

LeftTopControllerLogic::LeftTopControllerLogic() : ViewLogic("LeftTopController_Awake") {}

void LeftTopControllerLogic::bind()
{
    using Self = LeftTopControllerLogic;
    Data->LogicStart = {this, &Self::LogicStart};
    Data->Logicstart = {this, &Self::Logicstart};
    Data->LogicOnEnable = {this, &Self::LogicOnEnable};
    Data->LogicOnDisable = {this, &Self::LogicOnDisable};
    Data->LogicOnDestroy = {this, &Self::LogicOnDestroy};
    Data->LogicClearCritText = {this, &Self::LogicClearCritText};
    Data->LogicUpdatePower = {this, &Self::LogicUpdatePower};
    Data->LogicUpdateLevelAndName = {this, &Self::LogicUpdateLevelAndName};

    // The two handlers of this message are registered apart, so either can be removed without the
    // other.
    listen(InterProtocol::cNotifyVipChange, &Self::Process_NOTIFY_VIP_CHANGE);
    listen(InterProtocol::cNotifyVipChange, &Self::RefreshVIPStatus);
    listen(InterProtocol::cNotifyLevelChange, &Self::OnLevelChange);
    listen(InterProtocol::cNotifyRebornAttributeChange, &Self::ShowsPecialNotice);
    listen(InterProtocol::cNotifyPlayerChange, &Self::ChangeIcon);
    listen(InterProtocol::cNotifyGameMoneyChange, &Self::Process_GameMoneyChange);
    listen(13, 5, &Self::showFreeVip);
    listen(1011, 100, &Self::showRecycle);
    listen(InterProtocol::S_C_Leave_Group, &Self::leaveTeamMode);
    listen(LocalMsgType::ResetGameData, &Self::endOffers);
    listen(LocalMsgType::ENTER_GAME_OVER, &Self::OnEnterGameOver);
    listen("LeftTopController_ShowBossHead", &Self::ShowBossHead);
    listen("LeftTopController_CloseBossHead", &Self::CloseBossHead);
    listen("LeftTopController_BossHeadActive", &Self::BossHeadActive);
    listen("LeftTopControllerLogic_LevelUpCD", &Self::UpdateLevelUpCD);
    listen("LeftTopControllerLogic_FlyUpRodeCD", &Self::UpdateFlyUpRodeCD);
    listen("IconsManager_ShowStateChange", &Self::foldOffers);

    makeParts();
    // Serves as the first fill too. The hero may not be there yet, in which case UpdateHpMp leaves
    // the bar as it is.
    OnLevelChange();
    Global::LoadEffect("songvip_effect", Data->TiYanVipEff_spr);
}

void LeftTopControllerLogic::makeParts()
{
    const auto make = [](const Ref<Node>& blueprint, const Ref<Node>& parent) {
        const Ref<Node> part = instantiate(blueprint, parent);
        // Gives the copy the plain name of its blueprint, whatever instantiate has called it.
        part->setName(blueprint->name());
        return part;
    };
    // The column of attributes hangs from the corner's own node and stays when RolePanel slides
    // out. The buffs and the boss's head hang from RolePanel and move with it.
    make(Data->attributeChangePanelBlueprint, Data->node());
    make(Data->buffManagerBlueprint, Data->RolePanel);
    keepBossHead(make(Data->bossHeadControllerBlueprint, Data->RolePanel));
}

void LeftTopControllerLogic::LogicOnEnable()
{
    // These two are heard only while the corner is shown, so LogicOnDisable must remove the same
    // pair. The listeners of bind stay until LogicOnDestroy.
    listen(InterProtocol::cResChangeAttackMode, &LeftTopControllerLogic::ChangeAttackMode);
    listen(LocalMsgType::FRESH_RED_POINT, &LeftTopControllerLogic::OnUpdateRedPointTip);
    // Makes up for changes of the attack mode that weren't heard while the corner was hidden.
    FirstRefreshInfo();
    CheckZSBJPanel();
    CheckFlyUpRodePanel();
    CheckCashPointBtn();
}

void LeftTopControllerLogic::LogicStart()
{
    // FirstRefreshInfo doesn't renew the red points, so they get their first state here.
    OnUpdateRedPointTip();
    ChangeAttackMode();
    LoadSpecialBtnEffect();
}

void LeftTopControllerLogic::Logicstart() {}

void LeftTopControllerLogic::LogicOnDisable()
{
    unlisten(InterProtocol::cResChangeAttackMode, &LeftTopControllerLogic::ChangeAttackMode);
    unlisten(LocalMsgType::FRESH_RED_POINT, &LeftTopControllerLogic::OnUpdateRedPointTip);
}

void LeftTopControllerLogic::LogicOnDestroy()
{
    unlistenAll();
    // The delayed boss head and the count-downs must not fire into widgets that are being
    // destroyed.
    DelayShowBossHeadCor.stop();
    for (CountdownSlot* countDown : {&mTasklet, &zsbjCountTimeCor, &flyUpRodeCountTimeCor})
        countDown->stop();
}

void LeftTopControllerLogic::OnEnterGameOver()
{
    // Repeats the refresh of LogicOnEnable, which does nothing if the corner was shown before
    // there was a hero.
    FirstRefreshInfo();
}

// Shows everything anew, as it may have changed while the corner was hidden, or with the character.
void LeftTopControllerLogic::FirstRefreshInfo()
{
    constexpr int32_t askForFreeVip = 106;
    // Guards the calls below as well: LogicUpdatePower and LogicUpdateLevelAndName read the hero
    // without a check of their own.
    if (!world::self())
        return;
    Global::SendLuaMsg("vip", askForFreeVip);
    SetPortrait();
    LogicUpdatePower();
    LogicUpdateLevelAndName();
    Data->UpdateHpMp();
    Process_GameMoneyChange();
    ChangeAttackMode();
}

void LeftTopControllerLogic::SetPortrait()
{
    const Ref<InterMsg::InterCharacter> hero = world::self();
    if (!hero)
        return;
    Data->headBG->setSpriteName(Global::GetPlayerHeadIconBgName(hero->GetFashionIconBg()));
    // The first entry with the hero's job and sex wins and ends the method. Without one, the
    // common portrait of the job is used.
    for (const Ref<HeadIconSpriteName>& portrait : Data->headIconSpriteNames)
        if (portrait->job == hero->mJob && portrait->sex == hero->mGender)
            return Data->headIcon_spr->setSpriteName(portrait->spriteName);
    Data->headIcon_spr->setSpriteName(Global::GetJobHeadIconName(hero->mGender, hero->mJob));
}

void LeftTopControllerLogic::ChangeIcon(const Value& objectId)
{
    // The id comes as a 64-bit number and is cut to 32 unsigned bits, so one above INT32_MAX, such
    // as 3000000000, still compares rightly.
    if (world::isSelf(uint32_t(objectId.to<int64_t>())))
        SetPortrait();
    // Runs whoever the change was about, unlike the portrait, which is renewed only for the hero.
    RefreshVIPStatus();
}

void LeftTopControllerLogic::LogicUpdatePower()
{
    // Call this only when there is a hero.
    Data->labelPower->setText(std::to_string(world::self()->mAllce));
}

void LeftTopControllerLogic::LogicUpdateLevelAndName()
{
    Data->labelLevel->setText(Global::GetTotalLevelString(world::self()->mLevel));
    Data->jobName->setText(Global::GetJobString(world::self()->mJob));
    // The notices are renewed along with the level, here and in OnLevelChange.
    ShowsPecialNotice();
}

void LeftTopControllerLogic::OnLevelChange()
{
    ShowsPecialNotice();
    CheckCashPointBtn();
    Data->UpdateHpMp();
}

void LeftTopControllerLogic::Process_GameMoneyChange()
{
    if (!world::self())
        return;  // the player may have left in the frame in which the news came
    // Only the diamonds are written here. The data object hears the same message and writes the
    // cash points in its GameMoneyChange.
    Data->lblXianyu->setText(StringHelper::GetMoneyShortNum(world::self()->mDiamond));
    Data->lblYuanbao->setText(StringHelper::GetMoneyShortNum(world::self()->mDiamondBind));
}

void LeftTopControllerLogic::CheckCashPointBtn()
{
    // Both checks must pass, or the button is hidden. It is decided again on each change of level
    // and each time the corner is shown.
    Data->cashPoint_btn->setActive(isFunctionOpen(FunctionId::cashPoints) &&
                                   SystemOpenUtil::CheckSystemOpen(FunctionId::cashPoints));
}

void LeftTopControllerLogic::ChangeAttackMode()
{
    const AttackModeLook* mode =
        world::self() ? AttackModeLook::find(world::self()->mAttackMode) : nullptr;
    // Without a hero, or with a mode that the table doesn't know, the button keeps its last look,
    // so sprite, name and outline always come from the same row.
    if (!mode)
        return;
    Data->spriteAttackMode->setSpriteName(mode->sprite);
    Data->labelAttackMode->setText(Global::GetTip(mode->name));
    Data->labelAttackMode->setEffectColor(Color::fromHex(mode->outline));
}

void LeftTopControllerLogic::leaveTeamMode()
{
    LeftTopOtherLogic::OnLeaveGroup();
}

void LeftTopControllerLogic::OnUpdateRedPointTip()
{
    Data->objVipRedPoint->setActive(RedPointTipsData::HasRedPoint(RedPointTipsData::R_VIP));
    // Each refresh of the red points also makes the lower controller decide anew about its own
    // button.
    MsgDispatch::SendMsg("DownController_ShowBecomeStrBtn", true, true);
    // The ids of these two functions serve as the ids of their red points too.
    Data->zsbjRP_go->setActive(RedPointTipsData::HasRedPoint(LeftTopControllerData::directLevelUp));
    Data->flyUpRoadRP_go->setActive(
        RedPointTipsData::HasRedPoint(LeftTopControllerData::flyUpRoad));
}

void LeftTopControllerLogic::LogicClearCritText()
{
    // Destroys the whole node of each text, not just the component that was found.
    for (const Ref<RisingText>& text : Data->node()->allBelow<RisingText>(true))
        destroy(text->node());
}

void LeftTopControllerLogic::LoadPowerLabelEffect()
{
    Global::LoadEffect("effect_powerlabelbg", Data->powerLabelEffectParent->component<Sprite>());
}

Routine LeftTopControllerLogic::wait()
{
    co_await seconds(0.5);
    // The hero is looked up after the pause, so one who has left in the meantime only makes the
    // refresh do nothing.
    FirstRefreshInfo();
}

}
