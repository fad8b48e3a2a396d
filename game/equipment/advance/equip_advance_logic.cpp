/*
 * Runs the advance page from the choice of a piece to the server's answer. A choice goes through
 * GetEquipDate, which looks up the next piece and asks for a preview. A press of the button goes
 * through Button_Click, which may first ask the player, and on to SendMsg. The result comes back
 * as an item change, and Process_Item_Change recognises the advance by comparing the new type with
 * mAdvanceDate, which still holds the row of the piece before the change.
 */
#include "equipment/advance/equip_advance_logic.h"

#include "config/json_db.h"
#include "core/global.h"
#include "equipment/goals/equipment_goals.h"
#include "guides/guide_to.h"
#include "items/cells/item_face.h"
#include "items/equip_util.h"
#include "messages/sjsp.h"
#include "net/inter_client.h"
#include "protocol/inter_protocol.h"
#include "protocol/records/character.h"
#include "protocol/records/item.h"
#include "settings/functions/system_open_util.h"
#include "settings/not_today.h"
#include "tables/EquipUpgradeDB.h"
#include "tables/FusionSystemDB.h"
#include "ui/kit/finished.h"
#include "ui/kit/questions.h"
#include "ui/red_points/red_point_tips_data.h"

// Button_Click reads the player's "not today" choice under this key and ContinuLevelUp writes it,
// so both must use the same one.
static constexpr const char* advanceQuestion = "jinjietishi";

namespace LogicLibrary {

EquipAdvanceLogic::EquipAdvanceLogic() : ViewLogic("EquipAdvance_Awake") {}

void EquipAdvanceLogic::bind()
{
    using Logic = EquipAdvanceLogic;
    Data->LogicOnDisable = {this, &Logic::OnDisable};
    listenToView("EquipAdvance_Start", &Logic::OnStart);
    listenToView("EquipAdvance_OnDestroy", &Logic::OnDestroy);
    listen("EquipAdvance_mEquip_Click", &Logic::mEquip_Click);
    listen("EquipAdvance_pEquip_Click", &Logic::pEquip_Click);
    listen("EquipAdvance_tItem_Click", &Logic::tItem_Click);
    listen("EquipAdvance_tEquip_Click", &Logic::tEquip_Click);
    listen("EquipAdvance_Arrow_Click", &Logic::Arrow_Click);
    listen("EquipAdvance_Role_Click", &Logic::Role_Click);
    listen("EquipAdvance_Bag_Click", &Logic::Bag_Click);
    listen("EquipAdvance_CheqType_Click", &Logic::CheqType_Click);
    listen("EquipAdvance_Help_Click", &Logic::Help_Click);
    listen("EquipAdvance_Click_GotoMaterialSystem", &Logic::Click_GotoMaterialSystem);
    listenToView("EquipAdvance_Button_Click", &Logic::Button_Click);
    listenToView("Target_Click", &Logic::Target_Click);
    listen("EquipSystem_Select_Equip", &Logic::Select_Equip);
    listen(9, 1, &Logic::SetEquipDate);
    listen(InterMsg::InterProtocol::cNotifyItemChange, &Logic::Process_Item_Change);
    listen(InterMsg::InterProtocol::cNotifyItemStrongChange, &Logic::ShowStrength);
}

void EquipAdvanceLogic::OnStart()
{
    InitDefault();
    CreatAllEquip();
    InitGuide();
}

// Besides the closing of the view, InitDefault and HideEffect use this to take down the success
// effect and its text.
void EquipAdvanceLogic::OnDisable()
{
    success.hide();
    Data->EffectFont->setActive(false);
}

void EquipAdvanceLogic::OnDestroy()
{
    unlistenAll();
}

void EquipAdvanceLogic::InitDefault()
{
    slide.reset();
    ShowEquipPos = ShowEquipType = 0;
    clearBoxes();
    for (const Ref<Node>& shown : {Data->tItemObj, Data->tEquipObj, Data->sjButton})
        shown->setActive(true);
    for (const Ref<Node>& hidden : {Data->tItemLock, Data->tEquipLock})
        hidden->setActive(false);
    showFinished(Data->isMax, false);
    Data->EquipKuangBG->setAlpha(0);
    OnDisable();
}

void EquipAdvanceLogic::CreatAllEquip()
{
    freshLeft();
    const auto canAdvance = [](const Item& item) {
        return RedPointTipsData::ShengJiePoint(item, 0);
    };
    // Each call of GetEquipDate replaces the former choice, so of several pieces the last stays
    // chosen. With none, the page keeps the state that InitDefault gave it.
    for (const Item& item : Data->wornList->firstChoices(canAdvance)) {
        Data->wornList->SetPage(item->mPosition);
        GetEquipDate(item);
    }
}

// Must run after CreatAllEquip, because GetEquipDate decides there whether the button is active.
// Without an active button the guide gets no label to point at. The guided step presses the button
// through the view, so it takes the same way as a real click.
void EquipAdvanceLogic::InitGuide()
{
    const auto advance = [this] {
        Data->Button_Click();
        GuideClose();
    };
    if (isLedHere({}, GuideIdentify::GuidePanelEquipAdvance))
        guideTo(GuideIdentify::GuideEquipAdvance,
                Data->sjButton->activeInTree() ? Data->advance_lbl : nullptr, {Data, advance},
                After::NextStep);
}

void EquipAdvanceLogic::GuideClose()
{
    guideToClose(GuideIdentify::GuideEquipAdvance, GuideIdentify::GuideEquipAdvanceClose);
}

void EquipAdvanceLogic::Select_Equip(const EquipChoice& choice)
{
    // A press that still waits for the former piece's preview must not advance the newly chosen
    // one.
    advancesNext = false;
    Data->wornList->follow(
        choice, [this](const Item& piece) { GetEquipDate(piece); }, [this] { InitDefault(); });
}

// Chooses a piece to advance. If there is no next piece, nothing is chosen, but the last piece of a
// chain is still shown.
void EquipAdvanceLogic::GetEquipDate(const Item& equip)
{
    Data->wornList->mark(equip->mPosition);
    mEquip = equip;
    mAdvanceDate = JsonDB::Get_EquipUpgradeDB(equip->mTypeID);
    // Three cases follow. A next id of 1 or more asks for a preview, and the boxes are not cleared
    // here meanwhile. An id below 1 ends the chain, so the button gives way to the finished mark.
    // A piece without a row has neither a preview nor that mark.
    const bool isAtTheEnd = mAdvanceDate && mAdvanceDate->_next_equip_id < 1;
    Data->sjButton->setActive(!isAtTheEnd);
    showFinished(Data->isMax, isAtTheEnd);
    if (mAdvanceDate && !isAtTheEnd)
        return SendMsg(Information);
    clearBoxes();
    if (isAtTheEnd)
        showChosen(equip);
}

void EquipAdvanceLogic::Button_Click()
{
    if (!mEquip)
        return Global::Alert(Global::GetTip("E_A_L_10626"), false);
    // The player is asked only if the piece to be used up has strengthening or prayer to lose. A
    // plain one, or none, goes straight to the server.
    const bool losesSomething = tEquip && (hasUpgradeAttr(tEquip) || hasPrayAttr(tEquip));
    if (!losesSomething || notToday::isChosen(advanceQuestion))
        return SendMsg(Advance);
    // The tick box and the confirmation come back separately. DontShowTipToday only remembers the
    // tick, and ContinuLevelUp saves it, so a tick without a confirmation is not saved.
    const Ref<TipParam> question =
        ask(Global::GetTip("E_A_L_10627"), {this, &EquipAdvanceLogic::ContinuLevelUp});
    question->Width = 590;
    question->Height = 370;
    question->GouFont = Global::GetTip("C_no_tip_today");
    question->GCallBack = {this, &EquipAdvanceLogic::DontShowTipToday};
}

void EquipAdvanceLogic::DontShowTipToday(bool select)
{
    DonotShowTipToday = select;
}

void EquipAdvanceLogic::ContinuLevelUp()
{
    notToday::choose(advanceQuestion, DonotShowTipToday);
    SendMsg(Advance);
}

// An Information request is sent whenever a piece is chosen. An Advance is held back while a
// preview is awaited, and dropped if the advancing slot refuses the position. The position of
// tEquip goes along, or EquipPos::none without one.
void EquipAdvanceLogic::SendMsg(int32_t type)
{
    if (!mEquip)
        return;
    if (type == Information)
        preview.ask();
    else if (preview.isAwaited()) {
        // The press is kept only if the preview on the page belongs to the chosen piece and no
        // advance is under way already.
        advancesNext = showsNext() && !advancing.isAwaited();
        return;
    } else if (!advancing.ask(mEquip->mPosition))
        return;
    Global::mInterClient->EquipComposite(mEquip->mPosition, type,
                                         tEquip ? tEquip->mPosition : EquipPos::none);
}

// The preview may still be that of an earlier choice, so its type is compared with the next id of
// the current row.
bool EquipAdvanceLogic::showsNext() const
{
    return pEquip && mAdvanceDate && pEquip->mTypeID == mAdvanceDate->_next_equip_id;
}

// The order matters: the piece is read again, then compared with the old row, and only then does
// GetEquipDate load the new row. If type 101 follows 100, a chosen 100 that is now 101 plays the
// effect once, because the next comparison uses the row of 101.
void EquipAdvanceLogic::Process_Item_Change(const ChangedItem& change)
{
    if (!change.fromServer)
        return;
    if (change.position < 0)
        freshLeft();
    // The news of a change comes a frame later than the change itself. So the chosen piece may have
    // advanced already when the change of its material is told.
    if (mEquip) {
        mEquip = itemFace::heldAt(mEquip->mPosition);
        if (!mEquip)
            InitDefault();
        else if (mAdvanceDate && mEquip->mTypeID == mAdvanceDate->_next_equip_id)
            PlayEffect();
    }
    if (EquipUtil::IsItemInBag(change.position))
        FreshNum();
    // A copy is passed because GetEquipDate takes a reference and assigns mEquip. A reference to
    // the member itself would change with it before showChosen reads it.
    if (mEquip)
        GetEquipDate(Item(mEquip));
    SetRedPoint();
}

// The server tells the strengthening of a piece apart from the piece itself, so it may come when
// this page is open already.
void EquipAdvanceLogic::ShowStrength(const Item& piece)
{
    if (Data->wornList->isMarked(piece->mPosition))
        showChosen(piece);
}

void EquipAdvanceLogic::showPieceTip(const Item& piece)
{
    // The test for a piece comes first, since isAmulet needs its type. Amulets get the tip of
    // their type, other pieces the tip of the item itself.
    if (piece && isAmulet(piece->mTypeID))
        forgePage::showTip(piece->mTypeID);
    else
        forgePage::showTip(piece);
}

void EquipAdvanceLogic::mEquip_Click()
{
    showPieceTip(mEquip);
}

void EquipAdvanceLogic::pEquip_Click()
{
    showPieceTip(pEquip);
}

void EquipAdvanceLogic::tItem_Click()
{
    forgePage::showTip(NeedItemID);
}

void EquipAdvanceLogic::tEquip_Click()
{
    if (tEquip)
        showPieceTip(tEquip);
    else
        forgePage::showTip(NeedEquipID);
}

void EquipAdvanceLogic::Arrow_Click()
{
    Global::OpenCloseSound();
}

void EquipAdvanceLogic::Help_Click()
{
    constexpr int32_t advancingHelp = 4;
    Global::OpenCloseSound();
    Global::ShowHelp(advancingHelp);
}

void EquipAdvanceLogic::Target_Click()
{
    constexpr int32_t tipDepth = 20;
    Global::OpenCloseSound();
    AttrButeTipData::open(attriButeTip, Data->node(), Data->targetPanel, AttrButeTipData::Advance,
                          tipDepth);
}

void EquipAdvanceLogic::Click_GotoMaterialSystem()
{
    const Ref<FusionSystemDB> recipe = JsonDB::FusionSystemDBDict.get(NeedItemID);
    // A needed item with a recipe opens the panel at the recipe's first ingredient, otherwise at
    // the item itself. The test for an empty list protects the access to element 0.
    const bool isFused = recipe && !recipe->_consume.empty();
    SystemOpenUtil::OpenPanel(FunctionId::fusion, isFused ? recipe->_consume[0]._key : NeedItemID);
    Global::OpenCloseSound();
}

bool EquipAdvanceLogic::hasUpgradeAttr(const Item& item)
{
    return item->mUpgradeCount >= 1 || item->mSubUpgradeCount > 0;
}

bool EquipAdvanceLogic::hasPrayAttr(const Item& item)
{
    return forgePage::hasPrayed(*item);
}

bool EquipAdvanceLogic::isAmulet(int32_t id)
{
    // The upper bound is excluded: 339999 is an amulet and 340000 is not. The range begins right
    // after the last id that isShenqi accepts.
    return id >= 300000 && id < 340000;
}

}
