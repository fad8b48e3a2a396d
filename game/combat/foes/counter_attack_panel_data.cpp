/*
 * Carries the exchange by which the hero may strike back at an attacker. CounterAttackPanelLogic
 * sends the choice to the server and turns the server's data into local messages, which the panel
 * listens to. A list of attackers fills the rows, a tap keeps one in chosen and asks for leave,
 * and the answer either makes him the target or takes his row away. Meanwhile health notices
 * refresh the bars from the world's records.
 */
#include "combat/foes/counter_attack_panel_data.h"

#include "actors/hero/player3d_main.h"
#include "core/events/event_ids.h"
#include "core/global.h"
#include "core/text/string_helper.h"
#include "engine/widgets/list.h"
#include "messages/Counterattack.h"
#include "protocol/inter_protocol.h"
#include "protocol/records/ghost.h"
#include "social/player_card/player_widgets.h"
#include "ui/kit/show_rows.h"
#include "world/map/current_map.h"
#include "world/map/display_map.h"

using Counterattack::AttackerDataStu;
using Counterattack::S_C_AttackerData;
using Counterattack::S_C_CounterattackResult;
using LogicLibrary::CounterAttackPanelLogic;

void CounterAttackPanelLogic::Send_C_S_ChooseAttacker(int32_t id, const Text& roleId)
{
    const auto choice = make<Counterattack::C_S_ChooseAttacker>();
    choice->iId = id;
    choice->sRoleId = roleId;
    Global::SendLuaMsg(ProtoName, 100, choice);
}

void CounterAttackPanelLogic::UpdateAttackerData(const Ref<S_C_AttackerData>& attackers)
{
    MsgDispatch::SendMsg(Attacker_Data, attackers);
}

void CounterAttackPanelLogic::UpdateCounterattackResult(const Ref<S_C_CounterattackResult>& result)
{
    MsgDispatch::SendMsg(Counterattack_Result, result);
}

void CounterAttackItemData::SetInfo(const Ref<AttackerDataStu>& info)
{
    // Rows are reused for other attackers, and FreshHp leaves the bar alone when the attacker has
    // no record. Clearing it on a change of id keeps the last attacker's health from showing under
    // a new name, while the same attacker keeps his last known bar. The comparison needs the old
    // mInfo, so it comes before the assignment.
    if (!mInfo || mInfo->iId != info->iId)
        hp_spr->setFillAmount(0);
    mInfo = info;
    name_lbl->setText(StringHelper::GetShortName(info->sAttackerName));
    showPortrait(headIcon_spr, headIconBg_spr,
                 {info->iHeadIcon, info->iHeadBackground, info->iGender, info->iJob});
    FreshHp();
}

void CounterAttackItemData::FreshHp()
{
    // A dead foe, or one without a positive maximum, gets an empty bar, which also avoids a
    // division by zero. The casts keep the fraction: 30 of 120 gives 0.25, where whole numbers
    // would give 0.
    if (const Ref<InterMsg::InterGhost> foe = world::record(uint32_t(mInfo->iId)))
        hp_spr->setFillAmount(
            foe->mDead >= 1 || foe->mMaxHp <= 0 ? 0 : float(foe->mHp) / float(foe->mMaxHp));
}

void CounterAttackItemData::ItemClick()
{
    MsgDispatch::SendMsg("CounterAttackItemData_ItemClick", Ref(this));
}

void CounterAttackPanelData::onCreate()
{
    using Self = CounterAttackPanelData;
    using Server = InterMsg::InterProtocol;
    listen(CounterAttackPanelLogic::Attacker_Data, &Self::UpdateAttackerData);
    listen(CounterAttackPanelLogic::Counterattack_Result, &Self::UpdateCounterAttackResult);
    // Any of these notices refreshes all rows, whomever it concerns.
    for (const int32_t change : {Server::cNotifyInjury, Server::cNotifyHPMPChange,
                                 Server::cNotifyRelive, Server::cNotifyMapMeet})
        listen(change, &Self::FreshHealth);
    listen("CounterAttackItemData_ItemClick", &Self::OnClickItem);
    listen(LocalMsgType::UPDATE_CHECK_COMPLETE, &Self::UpdateCheckComplete);
    listen(LocalMsgType::ResetGameData, &Self::Reset);
    Reset();
}

void CounterAttackPanelData::UpdateAttackerData(const Value& param)
{
    if (!param.is<Ref<S_C_AttackerData>>())
        return;
    const auto attackers = param.to<Ref<S_C_AttackerData>>();
    // An empty list also drops the chosen attacker, so an answer that arrives afterwards is
    // ignored.
    if (attackers->iNum < 1)
        return Reset();
    UpdateCheckComplete();  // the main screen may have been made after that event
    content_go->setActive(true);
    showRows(itemsParent_grid, CounterAttackItem_pref, attackers->list,
             &CounterAttackItemData::SetInfo);
}

void CounterAttackPanelData::FreshHealth()
{
    for (const auto& entry : shownRows<CounterAttackItemData>(itemsParent_grid))
        entry->FreshHp();
}

void CounterAttackPanelData::OnClickItem(const Value& param)
{
    if (!param.is<Ref<CounterAttackItemData>>())
        return;
    // A row that was never filled has no info. Tapping it clears the earlier choice and sends
    // nothing.
    chosen = param.to<Ref<CounterAttackItemData>>()->mInfo;
    if (chosen)
        ModelManager::Get<CounterAttackPanelLogic>()->Send_C_S_ChooseAttacker(chosen->iId,
                                                                              chosen->sRoleId);
}

void CounterAttackPanelData::UpdateCounterAttackResult(const Value& param)
{
    constexpr int32_t allowed = 1;
    // An answer without a choice, or any result other than 1, leaves the rows and the choice as
    // they are.
    if (!chosen || !param.is<Ref<S_C_CounterattackResult>>() ||
        param.to<Ref<S_C_CounterattackResult>>()->iResult != allowed)
        return;
    const auto id = uint32_t(chosen->iId);
    // Both the record and the model must be present, since the target is set by the model. If
    // either is missing, the foe can't be attacked here, and the code below removes his row and
    // tells the player.
    if (world::record(id) && world::model(id)) {
        DisplayMap::mTarget->setAttackTarget(world::model(id));
        return MsgDispatch::SendMsg("hook", true);
    }
    for (const auto& entry : shownRows<CounterAttackItemData>(itemsParent_grid))
        if (entry->mInfo->iId == chosen->iId)
            entry->node()->setActive(false);
    // The loop above compares ids with chosen, so it may be cleared only now.
    chosen = nullptr;
    itemsParent_grid->reposition();
    content_go->setActive(!itemsParent_grid->cells().empty());
    Global::Alert("TIP_COUNTATTACKTARGETMISS_TIPS", true);
}

void CounterAttackPanelData::UpdateCheckComplete()
{
    tips_lbl->setText(Global::GetTip("TIP_COUNTERATTACKPANEL_TIPS"));
}

void CounterAttackPanelData::Reset()
{
    chosen = nullptr;
    showRows(itemsParent_grid, CounterAttackItem_pref, 0);
    content_go->setActive(false);
}
