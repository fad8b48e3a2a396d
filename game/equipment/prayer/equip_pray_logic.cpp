/*
 * Runs the list of the prayer page and the choice of a piece. Start builds the list and chooses a
 * piece; GetEquipDate then makes it mEquip, shows it and asks the server for its prayer state.
 * Messages about items and money bring the list, the choice and the red points up to date. The
 * lines of the piece are drawn by their own logic, which is reached through messages.
 */
#include "equipment/prayer/equip_pray_logic.h"

#include "core/global.h"
#include "core/text/string_helper.h"
#include "equipment/prayer/pray_attr_data.h"
#include "items/cells/item_face.h"
#include "items/equip_util.h"
#include "messages/equippray.h"
#include "net/inter_client.h"
#include "protocol/inter_protocol.h"
#include "protocol/records/character.h"
#include "protocol/records/item.h"
#include "tables/itemdefDB.h"
#include "ui/kit/show_rows.h"
#include "ui/panels/interface_root.h"
#include "ui/red_points/red_point_tips_data.h"
#include "ui/rows/pub_power.h"

namespace LogicLibrary {

static constexpr int32_t prayedPieces = 10;
static constexpr int32_t amuletPositions[] = {-60,  -62,  -64,  -66,  -80,  -82,  -84,
                                              -86,  -100, -102, -104, -106, -120, -122,
                                              -124, -126, -140, -142, -144, -146};

// Accepts a null item, so callers can pass whatever a place holds. Both the highest prayer level
// and the number of lines must be nonzero.
static bool takesPrayer(const Ref<InterMsg::InterItem>& item)
{
    return item && item->DB && item->DB->_polished != 0 && item->DB->_pol_att_cnt != 0;
}

EquipPrayLogic::EquipPrayLogic() : ViewLogic("EquipPray_Awake") {}

void EquipPrayLogic::bind()
{
    using Self = EquipPrayLogic;
    Data->LogicStart = {this, &Self::Start};
    // Leaving the page ends automatic praying.
    Data->LogicOnDisable = {this, &Self::stopAutoPray};
    Data->LogicEquip_Click = {this, &Self::Equip_Click};
    Data->LogicItem_Click = {this, &Self::Item_Click};
    Data->LogicFreshEquip_Click = {this, &Self::FreshEquip_Click};
    Data->LogicArrow_Click = {this, &Self::Arrow_Click};
    Data->LogicGou_Click = {this, &Self::Gou_Click};
    Data->LogicPray_Click = {this, &Self::Pray_Click};
    Data->LogicReset_Click = {this, &Self::Reset_Click};
    Data->LogicBuy_Gold = {this, &Self::Buy_Gold};
    Data->LogicAutoPray_Click = {this, &Self::AutoPray_Click};
    Data->LogicCheqType_Click = {this, &Self::CheqType_Click};
    Data->LogicHelp_Click = {this, &Self::Help_Click};
    listen("EquipSystem_Select_Equip", &Self::Select_Equip);
    listen("ChooseLock_Click", &Self::ChooseLock_Click);
    listen(InterMsg::InterProtocol::cNotifyItemChange, &Self::Process_Item_Change);
    listen(InterMsg::InterProtocol::cNotifyGameMoneyChange, &Self::Process_GameMoneyChange);
    listen(PrayLine::replyWindow, 1, &Self::ShowState);
    listen(PrayLine::replyWindow, 3, &Self::ShowOutcome);
    listen(PrayLine::replyWindow, 4, &Self::ShowWashed);

    mPubPowerData = Global::AddWidget<PubPowerData>(Data->powerParent_tf, Data->Go_PubPower);
    Data->glow.show("duanzaohuashen_effect", Data->effect_spr);
    int32_t number = 0;
    for (const auto& line : showRows(Data->PrayGrid, Data->lineBlueprint, PrayLine::count))
        line->setUp(++number);
}

void EquipPrayLogic::Start()
{
    Process_GameMoneyChange();
    showWashPrices();
    CreatEquip();
    // This must precede chooseFirst, which sends the page's first request, so that the slot is
    // already waiting when the answer comes.
    opening.ask();
    chooseFirst();
}

void EquipPrayLogic::CreatEquip()
{
    List<int32_t> positions = EquipPos::inTheForge(prayedPieces);
    if (ShowEquipType == 1) {
        positions = List<int32_t>(std::span<const int32_t>(amuletPositions));
        // Empty amulet places are dropped from the list. The ordinary places aren't filtered here,
        // so the row callback below has to cope with a missing item.
        positions.removeIf([](int32_t position) { return !itemFace::heldAt(position); });
    }
    Data->wornList->show(positions, [](EquipSystemItemData& row, const Item& item) {
        if (!takesPrayer(item))
            return row.showName(row.ItemInfo->text(), "不能洗炼");
        const auto definition = InterClient::TryGetItemDesp(item->mTypeID);
        // The mark appears once the level reaches the highest one the piece allows: with a
        // _polished of 10, level 10 shows it and level 9 doesn't.
        row.MaxLv->setActive(RedPointTipsData::getPrayLevel(item, definition) >=
                             item->DB->_polished);
    });
    SetRedPoint();
}

// Chooses the first piece with a red point, else the first one that takes prayers.
void EquipPrayLogic::chooseFirst()
{
    Item first;
    for (const int32_t position : Data->wornList->AllEquip.keys())
        if (const Item item = itemFace::heldAt(position); takesPrayer(item))
            if (!first ||
                (!RedPointTipsData::XiLianPoint(first) && RedPointTipsData::XiLianPoint(item)))
                first = item;
    choose(first);
}

void EquipPrayLogic::choose(const Item& piece)
{
    // mEquip is set before the rows hear of the piece, because a row that draws itself sends
    // ChooseLock_Click, which this class listens to.
    GetEquipDate(piece);
    if (!piece)
        return;
    Data->wornList->mark(piece->mPosition);
    Data->wornList->SetPage(piece->mPosition);
    MsgDispatch::SendMsg("PrayAttr_FirstOpen", piece);
}

void EquipPrayLogic::Select_Equip(const EquipChoice& choice)
{
    // Rows of other lists send the same message, so a row that isn't in this list is ignored.
    if (!Data || !Data->wornList->holds(choice.row))
        return;
    Data->wornList->mark(choice.row->position());
    // A piece that takes no prayer stays marked in the list while the page is empty. The lines
    // need no message from here, as they listen to the same selection themselves.
    GetEquipDate(takesPrayer(choice.item) ? choice.item : nullptr);
}

void EquipPrayLogic::GetEquipDate(const Item& piece)
{
    constexpr int32_t askState = 0;
    // Automatic praying stops before mEquip changes, so that it can't carry on with the next
    // piece.
    stopAutoPray();
    mEquip = piece;
    shownTypeId = piece ? piece->mTypeID : 0;
    Data->outcome.hide();
    Data->playerEquipPanel_go->setActive(bool(piece));
    Data->noPlayerEquipPanel_go->setActive(!piece);
    if (!piece) {
        Data->SelectGou->setActive(false);
        // The hint is created once and kept for later visits to the empty page.
        if (!noTipsGo)
            noTipsGo = InterfaceRoot::current()->AddNotEnoughTips(Global::GetTip("E_dress_equip"),
                                                                  Data->noPlayerEquipPanel_go);
        return;
    }
    ItemBox{Data->EquipQua, Data->EquipICON, Data->EquipLevelObj, Data->EquipLevelLabel,
            Data->star_go}
        .show(piece);
    SetZhanli();
    // 0 can't be mistaken for a line, since lines count from 1. The same call with a line number
    // prays for that line.
    Global::mInterClient->EquipPrayerUpgrade(piece->mPosition, askState);
}

void EquipPrayLogic::SetZhanli()
{
    // The gems are counted on top of the piece's own power: 1200 and gems worth 300 show 1500.
    // mEquip must be set.
    const int64_t gems = EquipUtil::GetEquipGemInfo(mEquip->mPosition)->mAllce;
    mPubPowerData->SetPower(std::to_string(mEquip->mComat_effectiveness + gems));
}

void EquipPrayLogic::SetRedPoint()
{
    Data->wornList->showRedPoints(RedPointTipsData::XiLianPoint);
}

void EquipPrayLogic::Process_Item_Change(const ChangedItem& change)
{
    if (!Data || !change.fromServer)
        return;
    // A change at position 0 or above can't touch an amulet, whose positions are all negative. It
    // only refreshes the numbers and the red points, and the choice stays.
    if (change.position >= 0) {
        FreshNum();
        return SetRedPoint();
    }
    CreatEquip();
    const Item worn = mEquip ? itemFace::heldAt(mEquip->mPosition) : nullptr;
    // This also covers an empty page, where mEquip is null: as soon as the list holds a fitting
    // piece, it is chosen.
    if (!takesPrayer(worn))
        chooseFirst();
    else if (worn != mEquip || worn->mTypeID != shownTypeId)
        choose(worn);
    else
        SetZhanli();
}

void EquipPrayLogic::Process_GameMoneyChange()
{
    if (!Data)
        return;
    Data->haveMoney_lbl->setText(
        StringHelper::GetMoneyShortNum(Global::mInterClient->mMainCharacter->mGold));
    SetRedPoint();
}

void EquipPrayLogic::Equip_Click()
{
    if (mEquip)
        forgePage::showTip(mEquip);
}

void EquipPrayLogic::Item_Click()
{
    forgePage::showTip(CostTypeID);
}

void EquipPrayLogic::Buy_Gold()
{
    forgePage::showTip(GoldID);
}

void EquipPrayLogic::FreshEquip_Click()
{
    Global::OpenCloseSound();
    // Goes back to the list in which the chosen piece lies: 0 for an ordinary place, 1 for an
    // amulet. Without a piece the current list is kept.
    if (mEquip)
        ShowEquipType = !EquipPos::inTheForge(prayedPieces).contains(mEquip->mPosition);
    CreatEquip();
}

void EquipPrayLogic::CheqType_Click()
{
    Global::OpenCloseSound();
    // Turns 0 into 1 and back. The chosen piece stays the same, even if the new list doesn't
    // contain it.
    ShowEquipType = !ShowEquipType;
    CreatEquip();
}

void EquipPrayLogic::Arrow_Click()
{
    Global::OpenCloseSound();
}

void EquipPrayLogic::Help_Click()
{
    constexpr int32_t help = 2;
    Global::OpenCloseSound();
    MsgDispatch::SendMsg("PubHelp_ShowHelp", help, true);
}

void EquipPrayLogic::PlayAnim()
{
    // The list doesn't slide during automatic praying; the player gets a notice instead.
    if (AutoPray)
        Global::Alert(Global::GetTip("E_P_L_10643"), false);
    else
        Data->slide.play(Data->wornList->node());
}

}
