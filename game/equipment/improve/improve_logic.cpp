/*
 * Runs the page: it takes the clicks and the server's news, keeps the chosen piece and asks the
 * server for previews and changes. A choice goes through GetEquipDate, which looks up the table
 * row, shows the step and then requests the preview. Button_Click sends the real request, and
 * Process_Item_Change later finds out from the changed item whether it succeeded. mUIType steers
 * nearly every branch, so the mode has to be set before a piece is chosen.
 */
#include "equipment/improve/improve_logic.h"

#include "config/json_db.h"
#include "core/global.h"
#include "items/cells/item_face.h"
#include "items/equip_util.h"
#include "messages/sjsp.h"
#include "net/inter_client.h"
#include "protocol/inter_protocol.h"
#include "protocol/records/character.h"
#include "protocol/records/item.h"
#include "tables/EquipImproveDB.h"
#include "tables/EquipTransferDB.h"
#include "tables/itemdefDB.h"
#include "ui/kit/finished.h"
#include "ui/red_points/red_point_tips_data.h"

namespace LogicLibrary {

EquipTCQLogic::EquipTCQLogic() : ViewLogic("EquipTCQ_Awake") {}

void EquipTCQLogic::bind()
{
    using Id = InterMsg::InterProtocol;
    using Logic = EquipTCQLogic;
    listenToView("EquipTCQ_Start", &Logic::CreatUpgradeQuaEquip);
    listenToView("EquipTCQ_OnDestroy", &Logic::OnDestroy);
    listenToView("EquipTCQ_mEquip_Click", &Logic::mEquip_Click);
    listenToView("EquipTCQ_pEquip_Click", &Logic::pEquip_Click);
    listenToView("EquipTCQ_tItem_Click", &Logic::tItem_Click);
    listenToView("EquipTCQ_yEquip_Click", &Logic::Select_yEquip);
    listenToView("EquipTCQ_Button_Click", &Logic::Button_Click);
    listenToView("EquipTCQ_Help_Click", &Logic::Help_Click);
    listenToView("EquipTCQ_FreshmEquip_Click", &Logic::FreshmEquip_Click);
    listenToView("EquipTCQ_FreshtItem_Click", &Logic::FreshtItem_Click);
    listenToView("EquipTCQ_Arrow_Click", &Logic::Arrow_Click);
    listenToView("EquipTCQ_CheqType_Click", &Logic::CheqType_Click);
    listenToView("EquipTCQ_Gou1_Click", &Logic::Gou1_Click);
    listenToView("EquipTCQ_Gou2_Click", &Logic::Gou2_Click);
    listen("EquipTCQ_SelelctWash_Click", &Logic::SelelctWash_Click);
    listen("EquipSystem_Select_Equip", &Logic::Select_Equip);
    listen(10, 1, &Logic::SetEquipDate);
    listen(14, 1, &Logic::SetEquipDate);
    listen(16, 1, &Logic::SetSPEquipDate);
    listen(Id::cNotifyItemChange, &Logic::Process_Item_Change);
    listen(Id::cNotifyItemStrongChange, &Logic::Process_StrongTalisman_Change);
    listen(Id::cNotifyItemTalismanChange, &Logic::Process_StrongTalisman_Change);
    // The page is put into its first state here, before the start event below the mode fills the
    // list through CreatUpgradeQuaEquip.
    InitDefault();
    InitType();
}

void EquipTCQLogic::OnDestroy()
{
    unlistenAll();
}

// Drops the choice but leaves mUIType, FirstOpen and the list alone, so it can also be called in
// the middle of a mode.
void EquipTCQLogic::InitDefault()
{
    slide.reset();
    clearBoxes();
    Data->EquipKuangBG->setAlpha(0);
    Data->Button->setActive(true);
    for (const Ref<Node>& hidden : {Data->Gou1, Data->Gou2})
        hidden->setActive(false);
    showFinished(Data->MaxLable, false);
}

void EquipTCQLogic::InitType()
{
    mUIType = Improvement;
    SetUIPosition();
}

// Derives what is visible from mUIType alone, so it has to run again after each change of the
// mode.
void EquipTCQLogic::SetUIPosition()
{
    const bool handsOn = mUIType == Wash;
    for (const Ref<Node>& part : {Data->lianHuaInfo, Data->mEquipProperty, Data->tEquipProperty,
                                  Data->tItemFresh, Data->GouObj})
        part->setActive(handsOn);
    Data->tItemType->setText(handsOn ? Text() : Global::GetTip("E_a_prop"));
    Data->Button->below<Label>(true)->setText(
        Global::GetTip(handsOn ? "E_TCQL_10663" : "E_up_red"));
    Data->HelpButton->setActive(mUIType != Transfer);
}

void EquipTCQLogic::CreatUpgradeQuaEquip()
{
    freshLeft();
    const auto choices = Data->wornList->firstChoices(&RedPointTipsData::ShengPinPoint);
    // Takes the last of the choices: of three pieces, the third. Without choices nothing is
    // chosen, and FirstOpen stays set for a later list.
    if (!choices.empty())
        chooseFirst(choices.back());
}

void EquipTCQLogic::chooseFirst(const Item& piece)
{
    // An empty piece returns before FirstOpen is cleared, so it doesn't use up the one automatic
    // choice.
    if (!piece || !FirstOpen)
        return;
    FirstOpen = false;
    Data->wornList->SetPage(piece->mPosition);
    if (mUIType == Wash)
        MsgDispatch::SendMsg("TCQWashData_FirstOpen", piece);
    GetEquipDate(piece);
}

void EquipTCQLogic::Select_Equip(const EquipChoice& choice)
{
    // The list decides which callback fits the click: one shows the piece, the other empties the
    // page.
    Data->wornList->follow(
        choice, [this](const Item& piece) { GetEquipDate(piece); }, [this] { InitDefault(); });
}

void EquipTCQLogic::GetEquipDate(const Item& piece)
{
    constexpr int32_t leastPhase = 3;
    Data->wornList->mark(piece->mPosition);
    // Covers TargetPieces and TargetAmulets, which come last in Choice. The piece then becomes the
    // target, and mEquip stays as it was.
    if (ShowEquipType >= TargetPieces)
        return chooseTarget(piece);
    mEquip = piece;
    chosenType = piece->mTypeID;
    if (mUIType == Wash)
        return chooseMain();
    if (mUIType == Transfer) {
        mTransferDate = JsonDB::EquipTransferDBDict.get(chosenType);
        // The preview has to exist before the request goes out, because SetEquipDate writes the
        // fight power from the answer into pEquip.
        showStep();
        return SendMsg(PreviewChange);
    }
    mImproveDate = JsonDB::EquipImproveDBDict.get(chosenType);
    // This refuses a piece without a row. A piece at the top does have a row, only without a next
    // type, and goes on to showStep.
    if (!mImproveDate)
        return refuse("E_TCQL_10658");
    // Phase 2 is refused, phase 3 passes.
    if (!piece->DB || piece->DB->_phase < leastPhase)
        return refuse("E_dress_equip");
    showStep();
    SendMsg(PreviewImprovement);
}

// Clears the page, and tells the player why the piece can't be chosen.
void EquipTCQLogic::refuse(const char* reason)
{
    const Text words = Global::GetTip(reason);
    // Must come before the text is set, because it empties the label of the preview. It also drops
    // mEquip, so the button can't act on the refused piece.
    InitDefault();
    Data->wornList->mark(EquipPos::none);
    Data->pEquipType->setText(words);
    Global::Alert(words, false);
}

// Finds the next type and the cost for the current mode. Without a row, and in Wash, the step is
// empty: there is no next type and no cost.
EquipTCQLogic::Step EquipTCQLogic::step() const
{
    if (mUIType == Improvement)
        return mImproveDate ? Step{mImproveDate->_next_equip_id, mImproveDate->_need_item} : Step();
    if (mUIType == Wash || !mTransferDate)
        return {};
    const EquipTransferDB& row = *mTransferDate;
    // The row holds one result for each job. A hero with job 102 gets _archer_id, and a job not
    // listed here gets the warrior's piece.
    switch (Global::mInterClient->mMainCharacter->mJob) {
    case 101: return {row._wizard_id, row._need_item};
    case 102: return {row._archer_id, row._need_item};
    case 103: return {row._taoist_id, row._need_item};
    default: return {row._warrior_id, row._need_item};
    }
}

void EquipTCQLogic::Button_Click()
{
    Global::OpenCloseSound();
    if (!mEquip)
        return Global::Alert(Global::GetTip("E_A_L_10626"), false);
    if (mUIType == Wash && !tEquip)
        return SendMsg(HandOn);  // SendMsg tells the player what is missing
    // The order matters: if a piece no longer lies in its place, rising isn't asked at all and
    // nothing is sent.
    if (isShown() && rising.ask(mEquip->mPosition))
        SendMsg(mUIType == Improvement ? Improve : mUIType == Transfer ? Change : HandOn);
}

// Returns whether the chosen pieces still lie in their places. This looks there itself, because the
// news of a change comes a frame later.
bool EquipTCQLogic::isShown() const
{
    const auto lies = [](const Item& piece, int32_t type) {
        // An unset piece counts as lying there, so a page without a target passes. The type is
        // compared as well, because a record can stay in its place and change its type: if
        // chosenType is 1001 and the record now says 1002, the answer is false.
        return !piece || (piece->mTypeID == type && itemFace::heldAt(piece->mPosition) == piece);
    };
    return lies(mEquip, chosenType) && lies(tEquip, targetType);
}

void EquipTCQLogic::SendMsg(int32_t type)
{
    // Checked here too, because previews reach this method without going through Button_Click.
    if (!mEquip)
        return Global::Alert(Global::GetTip("E_A_L_10626"), false);
    if (mUIType == Wash && !tEquip)
        return Global::Alert(Global::GetTip("E_TCQL_10659"), false);
    if (mUIType == Wash)
        MsgDispatch::SendMsg("LianhuaData_ShowTip", {}, true);
    Global::mInterClient->EquipComposite(mEquip->mPosition, type,
                                         tEquip ? tEquip->mPosition : EquipPos::none);
}

void EquipTCQLogic::Process_Item_Change(const ChangedItem& change)
{
    if (!change.fromServer)
        return;
    // Lists the pieces again before the red points are set and before the choice is followed, so
    // both work on the new rows.
    if (mUIType == Improvement && change.position < 0)
        freshLeft();
    SetRedPoint();
    const bool wasChosen = (mEquip && mEquip->mPosition == change.position) ||
                           (tEquip && tEquip->mPosition == change.position);
    if (wasChosen)
        followChosen();
    // The held number depends on the bag, even if the changed item wasn't chosen.
    if (EquipUtil::IsItemInBag(change.position))
        FreshNum();
}

void EquipTCQLogic::followChosen()
{
    if (mUIType == Wash) {
        // Keeps the page as long as both pieces are still in place with their old types; otherwise
        // the whole choice is dropped.
        if (!isShown())
            InitDefault();
        return;
    }
    const Item piece = itemFace::heldAt(mEquip->mPosition);
    // The request succeeded if the place now holds the previewed type. This has to be checked
    // before the calls below replace pEquip. If 1001 was chosen and 1002 previewed, finding 1002
    // plays the effect, and GetEquipDate then shows the step after 1002.
    if (piece && pEquip && piece->mTypeID == pEquip->mTypeID)
        PlayEffect();
    if (mUIType == Transfer) {
        InitDefault();
        // The changed piece may now suit the hero's job and so no longer belong in the list.
        return CreatNotmJobEquipInBag();
    }
    if (piece)
        GetEquipDate(piece);
    else
        InitDefault();
}

void EquipTCQLogic::mEquip_Click()
{
    forgePage::showTip(mEquip);
}

void EquipTCQLogic::pEquip_Click()
{
    forgePage::showTip(pEquip);
}

void EquipTCQLogic::tItem_Click()
{
    // The third box holds the target piece in Wash and a material, known only by its type, in the
    // other modes.
    if (mUIType == Wash)
        forgePage::showTip(tEquip);
    else
        forgePage::showTip(CostTypeID);
}

void EquipTCQLogic::Select_yEquip()
{
    Global::OpenCloseSound();
    forgePage::showTip(pEquip ? pEquip->mTypeID : 0);
}

void EquipTCQLogic::Help_Click()
{
    constexpr int32_t improvingHelp = 5, washingHelp = 3;
    Global::OpenCloseSound();
    if (mUIType != Transfer)
        Global::ShowHelp(mUIType == Wash ? washingHelp : improvingHelp);
}

}
