/*
 * Shows one worn place in the list on the left of the refining page and reports when it is chosen.
 * CheckPos loads the piece, and SetRedPoint then works out whether it can be refined and what
 * stands in the way; events repeat only this second part. The rows share one marker node, and the
 * row that is its parent is the chosen one.
 */
#include "equipment/spirit/spirit_equip_left_item_data.h"

#include "config/json_db.h"
#include "core/global.h"
#include "equipment/common/equip_pos.h"
#include "equipment/common/forge_page.h"
#include "net/item_details.h"
#include "protocol/inter_protocol.h"
#include "protocol/records/item.h"
#include "tables/itemdefDB.h"
#include "tables/spirit_equip_hole_openDB.h"
#include "tables/spirit_equip_purify_consumeDB.h"

using SpiritEquipItemType = LogicLibrary::SpiritEquipPanelLogic::SpiritEquipItemType;

// Makes a piece of the first type for the place, so that an empty place still has a name and a
// picture to show. It belongs to no bag or place, hence the position none.
static Ref<InterMsg::InterItem> leastSpiritPiece(int32_t place)
{
    const auto piece = make<InterMsg::InterItem>();
    piece->mTypeID = spiritEquipment()->GetSpiritEquipFirstTypeId(place);
    piece->mPosition = EquipPos::none;
    itemDetails::lookUpType(*piece);
    return piece;
}

void SpiritEquipLeftItemData::onCreate()
{
    listen(InterMsg::InterProtocol::cNotifyItemChange, &SpiritEquipLeftItemData::RefreshRedPoint);
    // The player's level and the open places both decide the text from obstacle, so a change of
    // either refreshes it.
    listen(InterMsg::InterProtocol::cNotifyLevelChange, &SpiritEquipLeftItemData::SetRedPoint);
    listen(LogicLibrary::SpiritEquipPanelLogic::placesTold, &SpiritEquipLeftItemData::SetRedPoint);
}

void SpiritEquipLeftItemData::InitPos(int32_t pos)
{
    mPosition = pos;
    node()->setName("Pos" + std::to_string(pos));
    CheckPos();
}

void SpiritEquipLeftItemData::CheckPos()
{
    const auto logic = spiritEquipment();
    const Item worn = logic->GetInterItem(mPosition);
    hasEquip = bool(worn);
    // After this mInterItem is never null, so only hasEquip tells a worn piece from the one made
    // for show.
    mInterItem = hasEquip ? worn : leastSpiritPiece(mPosition);
    lock_go->setActive(!hasEquip);

    logic->SetIcon(ClientState::TryGetItemDesp(mInterItem->mTypeID), icon_tex, mPosition);
    logic->SetItemQua(mInterItem, iconBg_spr, itemName_lbl, SpiritEquipItemType::RefineUsing);
    logic->ShowUpgrade(mInterItem->mPurifyLevel, upgrade_lbl);
    SetRedPoint();
}

void SpiritEquipLeftItemData::RefreshRedPoint(const ChangedItem&)
{
    SetRedPoint();
}

void SpiritEquipLeftItemData::SetRedPoint()
{
    // A piece made for show must not count as refinable.
    canRefine = hasEquip && spiritEquipment()->canRefine(mInterItem);
    redPoint_go->setActive(canRefine);
    lockCondition_lbl->setText(obstacle());
}

Text SpiritEquipLeftItemData::obstacle() const
{
    const auto logic = spiritEquipment();
    if (hasEquip) {
        const auto cost = logic->purifyCost(mInterItem);
        // A level of 0 stands for no demand. If the cost has no item key, a needed level of 30 is
        // ignored and the text stays empty.
        const int32_t level = cost && cost->_consume._key > 0 ? cost->_need_level : 0;
        return level < 1 || logic->CheckRefineLevelByLevel_Add(level)
                   ? ""
                   : Global::GetTip("S_E_L_I_D_11705") + Global::GetTotalLevelString(level, true);
    }
    // A closed place tells how to open it. An open one, or one without a record, gets the general
    // text.
    const auto place = JsonDB::Get_spirit_equip_hole_openDB(mPosition);
    return place && !logic->CheckPosIsActived(mPosition) ? place->_describe
                                                         : Global::GetTip("S_E_L_I_D_11704");
}

void SpiritEquipLeftItemData::ChangePurifyLevel(int32_t level)
{
    mInterItem->mPurifyLevel = level;
    spiritEquipment()->ShowUpgrade(level, upgrade_lbl);
    // The next cost depends on the new level, so the red point and the text may change.
    SetRedPoint();
}

void SpiritEquipLeftItemData::InitSelectTrans(const Ref<Node>& marker)
{
    select = marker;
}

bool SpiritEquipLeftItemData::IsSelected() const
{
    return select && select->parent() == node();
}

void SpiritEquipLeftItemData::showChosen()
{
    // Changes only this row, so after the marker moves the row that lost it needs the call too.
    bg_spr->setSpriteName(IsSelected() ? "btn_bkdi1" : "btn_bkdi2");
}

SpiritEquipLeftItemData::Item SpiritEquipLeftItemData::GetInterItem() const
{
    return mInterItem;
}

void SpiritEquipLeftItemData::IconClick()
{
    forgePage::showTip(mInterItem);
}

void SpiritEquipLeftItemData::LeftItemClick()
{
    // A tap on the chosen row sends nothing, so listeners hear only of a change.
    if (!select || IsSelected())
        return;
    select->setActive(true);
    select->setParent(node());
    // The position counts from the parent, so it is reset after the move to this row.
    select->setLocalPosition({});
    // Sent last, so that IsSelected is already true for this row when listeners react.
    MsgDispatch::SendMsg(
        LogicLibrary::SpiritEquipPanelLogic::SpiritEquipPanelRefineData_LeftItemClick,
        ValueMap{{"hasEquip", hasEquip}, {"mInterItem", mInterItem}, {"canRefine", canRefine}});
}
