/*
 * Runs the strengthening page: it keeps the chosen piece, sends requests and turns the answers
 * into display. A choice goes through SetEquipDate, which asks for information that OnInformation
 * shows. A step goes through SendMsg, from a single click or from the AutoSendMsg routine, and its
 * outcome reaches OnResult. The choice may change before an answer arrives, so asked and stepped
 * remember which piece a request was for, and chosen() is compared with them.
 */
#include "equipment/strengthen/equip_up_grade_logic.h"

#include "config/json_db.h"
#include "core/events/event_ids.h"
#include "core/global.h"
#include "core/helpers/check_func_helper.h"
#include "economy/purchase/auto_buy_cost_type.h"
#include "engine/scene/collider.h"
#include "equipment/goals/equipment_goals.h"
#include "guides/guide_to.h"
#include "items/cells/item_face.h"
#include "items/equip_util.h"
#include "main_screen/controller/ui_msg_receive.h"
#include "messages/upgrade.h"
#include "net/inter_client.h"
#include "protocol/inter_protocol.h"
#include "protocol/records/item.h"
#include "settings/functions/system_open_util.h"
#include "tables/FusionSystemDB.h"
#include "ui/kit/questions.h"
#include "ui/panels/interface_root.h"
#include "ui/red_points/red_point_tips_data.h"

namespace LogicLibrary {

// Sets both which slots the list shows and which item changes make Process_Item_Change rebuild it.
static constexpr int32_t strengthenedSlots = 10;

EquipUpGradeLogic::EquipUpGradeLogic() : ViewLogic("EquipUpGrade_Awake") {}

void EquipUpGradeLogic::bind()
{
    using Logic = EquipUpGradeLogic;
    Data->LogicStart = {this, &Logic::OnStart};
    Data->LogicOnDisable = {this, &Logic::OnDisable};
    Data->LogicOnDestroy = {this, &Logic::OnDestroy};
    Data->LogicEquip_Click = {this, &Logic::Equip_Click};
    Data->LogicItem_Click = {this, &Logic::Item_Click};
    Data->LogicPerItem_Click = {this, &Logic::PerItem_Click};
    Data->LogicArrow_Click = {this, &Logic::Arrow_Click};
    Data->LogicGou_Click = {this, &Logic::Gou_Click};
    Data->LogicQH_Click = {this, &Logic::QH_Click};
    Data->LogicAutoQH_Click = {this, &Logic::AutoQH_Click};
    Data->LogicUpItem_Click = {this, &Logic::UpItem_CLick};
    Data->LogicHelp_Click = {this, &Logic::Help_Click};
    Data->LogicCritEffectFinished = {this, &Logic::CritEffectFinished};
    listen("EquipSystem_Select_Equip", &Logic::Select_Equip);
    listen("EquipUpGrade_Click_GotoMaterialSystem", &Logic::Click_GotoMaterialSystem);
    // Messages 1 and 2 of group 7 both carry gains and share a handler; message 3 carries the
    // outcome of a step.
    listen(7, 1, &Logic::OnInformation);
    listen(7, 2, &Logic::OnInformation);
    listen(7, 3, &Logic::OnResult);
    listen(InterMsg::InterProtocol::cNotifyItemChange, &Logic::Process_Item_Change);
    listen(LocalMsgType::FRESH_RED_POINT, &Logic::OnRefreshRedPoint);
    // Called once by hand, so that the page need not wait for the next message to show its red
    // points.
    OnRefreshRedPoint();
}

// InitDefault clears the page first, because CreatEquip may choose a piece at once and its display
// must not be wiped afterwards.
void EquipUpGradeLogic::OnStart()
{
    InitDefault();
    CreatEquip();
    InitGuide();
    Global::LoadEffect("duanzaohuashen_effect", Data->mEffectSpr);
}

void EquipUpGradeLogic::OnDisable()
{
    stopStarEffect();
    sucEff.hide();
    difEff.hide();
    HideEffect();
    slide.reset();
    // setAutoQH also sends DuanZaoGuide_State, so it is called here only if a series is really
    // running.
    if (_AutoQH)
        setAutoQH(false);
}

void EquipUpGradeLogic::OnDestroy()
{
    unlistenAll();
}

// Puts the page into its state without a piece. It serves at the start, when the choice is lost,
// and when the chosen slot becomes empty.
void EquipUpGradeLogic::InitDefault()
{
    mTargetEquip = nullptr;
    slide.reset();
    setAutoQH(false);
    stopStarEffect();
    pieceBox().clear();
    for (const Ref<Node>& part : {Data->Manji, Data->pItem, Data->aGou, Data->zlArrow,
                                  Data->Progress, Data->SelectGou, Data->playerEquipPanel_go})
        part->setActive(false);
    Data->noPlayerEquipPanel_go->setActive(true);
    for (const Ref<Label>& label :
         {Data->powerUp, Data->NextLvLabel, Data->NewLvLabel, Data->PointLabel, Data->CostNum})
        label->setText({});
    Data->zlLabel->setText("0");
    Data->NextJiantou->setAlpha(0);
    for (const Ref<Node>& row : Data->AttrObjList)
        row->setActive(false);
    Data->LevelLabel->setText(Global::GetTip("E_Strengthen_lv"));
    for (const Ref<Sprite>& star : Data->Stars)
        star->setSpriteName("null");
    // The hint is made once and kept. If uiMsgReceive is not there yet, a later call tries again.
    if (!noTipsGo && Global::uiMsgReceive)
        noTipsGo = InterfaceRoot::current()->AddNotEnoughTips(Global::GetTip("E_dress_equip"),
                                                              Data->noPlayerEquipPanel_go);
}

void EquipUpGradeLogic::CreatEquip()
{
    showList();
    // If there is no first choice, the empty page from InitDefault stays.
    for (const Item& item : Data->wornList->firstChoices(&RedPointTipsData::QiangHuaPoint)) {
        SetPage(item->mPosition);
        SetEquipDate(item);
    }
}

void EquipUpGradeLogic::SetPage(int32_t position)
{
    Data->wornList->SetPage(position);
}

void EquipUpGradeLogic::showList()
{
    Data->wornList->show(
        EquipPos::inTheForge(strengthenedSlots),
        [this](EquipSystemItemData& row, const Item& item) { SetEquipItemData(item, row); });
    SetRedPoint();
}

void EquipUpGradeLogic::InitGuide()
{
    const auto strengthen = [this] {
        Data->QH_Click();
        GuideClose();
    };
    if (isLedHere(GuideIdentify::GuideEquipUpgrade, GuideIdentify::GuidePanelUpgrade))
        guideTo(GuideIdentify::GuideEquipUpgradeInUpgrade,
                Data->QHButtonBG->node()->activeInTree() ? Data->QHButtonBG : nullptr,
                {Data, strengthen}, After::NextStep);
}

void EquipUpGradeLogic::GuideClose()
{
    guideToClose(GuideIdentify::GuideEquipUpgradeInUpgrade,
                 GuideIdentify::GuideEquipUpgradeInClose);
}

void EquipUpGradeLogic::Select_Equip(const EquipChoice& choice)
{
    Data->wornList->follow(
        choice, [this](const Item& piece) { SetEquipDate(piece); }, [this] { InitDefault(); });
}

// Makes a piece the target and asks for its gains. A null item changes nothing.
void EquipUpGradeLogic::SetEquipDate(const Item& item)
{
    if (!item)
        return;
    // Stops the series before the target changes, or its next step would go to the new piece.
    if (_AutoQH)
        setAutoQH(false);
    mTargetEquip = item;
    chosenType = item->mTypeID;
    // These belong to the previous piece. A kept count would be shown again at the next bag
    // change, and a kept mIsUpStar would play the star effect on the answer for the new piece.
    failures.reset();
    mIsUpStar = false;
    stopStarEffect();
    Data->wornList->mark(item->mPosition);
    Data->playerEquipPanel_go->setActive(true);
    Data->noPlayerEquipPanel_go->setActive(false);
    pieceBox().show(item);
    showUntilAnswer();
    // Comes after mTargetEquip is set, since SendMsg drops requests without a target. Until the
    // answer arrives, the page shows what showUntilAnswer gives.
    SendMsg(Information);
}

// With no target the position is none, so the pair differs from that of a piece in a slot even
// though chosenType keeps its last value.
EquipUpGradeLogic::Piece EquipUpGradeLogic::chosen() const
{
    return {mTargetEquip ? mTargetEquip->mPosition : EquipPos::none, chosenType};
}

void EquipUpGradeLogic::QH_Click()
{
    MsgDispatch::SendMsg("EquipUpGrade_QH_Click", {}, true);
    if (!mTargetEquip)
        return Global::Alert(Global::GetTip("E_A_L_10626"), false);
    // The button is off during a series, but the guide calls this method directly, so the series
    // is ended here as well.
    setAutoQH(false);
    SetStullf(mTargetEquip);
    SetMaxState(mTargetEquip);
    SendMsg(OneStep);
}

void EquipUpGradeLogic::AutoQH_Click()
{
    // The same button starts and cancels a series.
    if (_AutoQH)
        return setAutoQH(false);
    if (!mTargetEquip)
        return Global::Alert(Global::GetTip("E_A_L_10626"), false);
    // Material is checked beforehand only while the tick is off; with the tick on, the steps buy
    // what is missing.
    if (!Data->SelectGou->active() &&
        !CheckFuncHelper::CheckBagNumOrCurrencyIsEnough(CostTypeID, CostNum, true, true))
        return;
    // The flag must be set before the routine starts, because its loop runs only while _AutoQH is
    // true.
    setAutoQH(true);
    automatic.start(AutoSendMsg());
    SetStullf(mTargetEquip);
    SetMaxState(mTargetEquip);
}

Routine EquipUpGradeLogic::AutoSendMsg()
{
    constexpr double betweenSteps = 0.5;
    // The loop does not wait for answers. If stepping refuses a new step, SendMsg drops it and the
    // next try follows half a second later.
    while (_AutoQH) {
        SendMsg(AutomaticStep);
        co_await realSeconds(betweenSteps);
    }
}

bool EquipUpGradeLogic::AutoQH() const
{
    return _AutoQH;
}

// The one place that changes _AutoQH, which keeps the flag, the routine and the buttons in
// agreement.
void EquipUpGradeLogic::setAutoQH(bool isOn)
{
    _AutoQH = isOn;
    if (!isOn)
        automatic.stop();
    ChangeAutoState();
}

void EquipUpGradeLogic::ChangeAutoState()
{
    Data->AutoQHFont->setText(Global::GetTip(_AutoQH ? "C_cancel2" : "E_A_Strengthen"));
    Global::SetGrey(Data->QHButtonBG, Data->QHButtonFont, _AutoQH, false, Effect::None);
    Data->QHButtonCollider->setEnabled(!_AutoQH);
    MsgDispatch::SendMsg("DuanZaoGuide_State", !_AutoQH);
}

void EquipUpGradeLogic::Gou_Click()
{
    const Ref<Node> tick = Data->SelectGou;
    // Clearing the tick needs no question; setting it does, since steps then spend currency on
    // missing material.
    if (tick->active())
        return tick->setActive(false);
    ask(Global::GetTip("StrengthenAutoBuyTips" +
                       Global::GetGlobalConfig(AutoBuyCostType::StrengthenAutoBuy)),
        {tick, [tick] { tick->setActive(true); }});
}

void EquipUpGradeLogic::SendMsg(int32_t type)
{
    const bool isStep = type != Information;
    // The check of isStep comes first, so a request for information neither waits for a running
    // step nor blocks one.
    if (!mTargetEquip || (isStep && !stepping.ask()))
        return;
    if (isStep)
        stepped = chosen();
    else
        asked.add(chosen());
    // The tick raises the number by one: OneStep goes out as 2 and AutomaticStep as 4, while
    // Information stays 0.
    const bool buys = isStep && Data->SelectGou->active();
    Global::mInterClient->UpgradeEquip(mTargetEquip->mPosition, type + buys);
}

// Shows what the next level gives. The server also sends this after a step, and then it may be
// about the piece that was chosen before. The answer about the chosen piece comes last, and stays.
void EquipUpGradeLogic::OnInformation(const Ref<upgrade::upgradesystem>& gains)
{
    // If no request is on record, value_or puts in the chosen piece and the comparison passes.
    // answered() runs before the null check, so an answer is counted even when nothing is chosen.
    if (asked.answered().value_or(chosen()) != chosen() || !mTargetEquip)
        return;
    SetDate(gains);
    // Reads and clears the flag together, so one new star plays its effect once.
    if (std::exchange(mIsUpStar, false))
        PlayEffect(true);
}

void EquipUpGradeLogic::OnResult(const Ref<upgrade::upgraderesult>& result)
{
    const int32_t outcome = result->useflag;
    // Has to be asked before answered() below ends the wait.
    if (!stepping.isAwaited())  // the server has sent this without a request
        stepped = chosen();
    stepping.answered();
    // The step was for a piece that is no longer chosen, so its effects and failure count must not
    // appear on the current one.
    if (stepped != chosen())
        return SetRedPoint();
    if (outcome == Failed) {
        PlayEffect(false);
        SetSuccess(result->nFailedTimes);
    } else if (outcome == Raised || outcome == NewStar)
        MsgDispatch::SendMsg(LocalMsgType::PLAY_SOUND, "strengthensuccess", true);
    // Combined with "or", so a plain result that follows a new star does not erase the flag before
    // OnInformation has used it.
    mIsUpStar |= outcome == NewStar;
    // A series runs on through Failed and Raised, and ends at a new star or when the server
    // reports that it cannot go on.
    if (_AutoQH && (outcome == NewStar || outcome == CannotGoOn))
        setAutoQH(false);
    // An nCrit of 3 gives "Bx3"; 0 and 1 give an empty text.
    PlayCritEffect(result->nCrit >= 2 ? "Bx" + std::to_string(result->nCrit) : "");
    SetRedPoint();
}

void EquipUpGradeLogic::Process_Item_Change(const ChangedItem& change)
{
    if (!change.fromServer)
        return;
    // A change in the bag can alter how much material there is, so the counts and the chance are
    // shown anew. The chance waits until the server has told the failures.
    if (EquipUtil::IsItemInBag(change.position)) {
        FreshNum();
        SetPerfectFu();
        if (failures)
            SetSuccess(*failures);
        SetRedPoint();
    }
    if (!EquipPos::inTheForge(strengthenedSlots).contains(change.position))
        return;
    showList();
    if (!mTargetEquip || mTargetEquip->mPosition != change.position)
        return;

    // Steps that were meant for one piece must not go to the one that takes its place.
    const Item worn = itemFace::heldAt(change.position);
    // The same record with the same type falls through both branches, so a change to the chosen
    // piece itself neither resets the page nor stops a series.
    if (!worn)
        InitDefault();
    else if (worn != mTargetEquip || worn->mTypeID != chosenType)
        SetEquipDate(worn);
}

void EquipUpGradeLogic::Equip_Click()
{
    forgePage::showTip(mTargetEquip);
}

void EquipUpGradeLogic::Item_Click()
{
    forgePage::showTip(CostTypeID);
}

void EquipUpGradeLogic::PerItem_Click()
{
    forgePage::showTip(perTypeId);
}

void EquipUpGradeLogic::Arrow_Click()
{
    Global::OpenCloseSound();
}

void EquipUpGradeLogic::Help_Click()
{
    constexpr int32_t strengtheningHelp = 1;
    Global::OpenCloseSound();
    Global::ShowHelp(strengtheningHelp);
}

void EquipUpGradeLogic::UpItem_CLick()
{
    constexpr int32_t tipDepth = 12;
    Global::OpenCloseSound();
    AttrButeTipData::open(tip, Data->node(), Data->levelPanel, AttrButeTipData::Strength, tipDepth);
}

// Opens the page for fusion at what the material of a step is made of. If a later formula in the
// table makes that in turn, the page opens at the material of that formula.
void EquipUpGradeLogic::Click_GotoMaterialSystem()
{
    int32_t material = CostTypeID;
    // One pass in table order. If 100 is made of 90 and a later row makes 90 of 80, the page opens
    // at 80; if the row for 90 came earlier, it would open at 90.
    for (const auto& [id, recipe, _] : JsonDB::FusionSystemDBDict)
        if (recipe->_showItemID == material && !recipe->_consume.empty())
            material = recipe->_consume[0]._key;
    SystemOpenUtil::OpenPanel(FunctionId::fusion, material);
    Global::OpenCloseSound();
}

}
