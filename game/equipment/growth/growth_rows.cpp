/*
 * Draws the rows and slots of the growth equipment panel and reports taps on them. Rows are
 * reused, so filling or clearing one resets its tick, add mark and icon. The shared slot code
 * keeps the position and piece, and the derived rows add names, colours and suit state on top. A
 * tap sends a message carrying the row or its add mark, and the panel decides what follows. Worn
 * pieces are read from the character when a row is filled, so a row doesn't follow later changes
 * by itself.
 */
#include "equipment/growth/growth_rows.h"

#include "core/global.h"
#include "engine/widgets/label.h"
#include "equipment/growth/growth_equipment.h"
#include "items/cells/item_cells.h"
#include "items/cells/item_face.h"
#include "net/item_row.h"
#include "protocol/records/item.h"
#include "protocol/records/item_def.h"
#include "tables/itemdefDB.h"
#include "tables/player_sys_eqp_suitDB.h"
#include "ui/color_format_helper.h"

#include <fmt/format.h>

using namespace growthEquipment;

static Text nothingWornAt(int32_t position)
{
    return Global::GetTip("F_S_E_I_D_11551") + Global::GetFourSystemEquipNameByPos(position);
}

// An empty piece hides the icon and returns null, so the returned handle also tells ShowItemTips
// whether there is a tip to open.
Ref<PubItemInitData> showGrowthPiece(const Ref<Node>& holder, const Item& piece,
                                     PubItemUIType panel)
{
    if (!piece) {
        hideItem(holder);
        return nullptr;
    }
    return showItem(holder, piece->mTypeID, piece->mZipNum, [&](ItemParam& icon) {
        icon.mItem = piece;
        icon.UIType = panel;
        icon.ShowTag = panel == PubItemUIType::FourSysEqpBag;
    });
}

void FourSystemBagItemData::Init(const Item& it, PubItemUIType ui_type, bool can_select)
{
    mPos = it->mPosition;
    showGrowthPiece(item_tf, it, ui_type);
    frontBox_go->setActive(can_select);
    // The row may still carry the tick of the item it showed before, which would count the new one
    // as chosen.
    UnSelect();
}

void FourSystemBagItemData::Clear()
{
    // Position 0 marks the row as free, and bagItemChanged looks for it when a new item arrives.
    mPos = 0;
    hideItem(item_tf);
    frontBox_go->setActive(false);
    UnSelect();
}

void FourSystemBagItemData::ClickSelect()
{
    // The row doesn't tick itself here. It hands itself to the panel, which handles the choice.
    MsgDispatch::SendMsg("FourSystemEquipPanelData_SelectBagItem", Ref(this), true);
}

void FourSystemBagItemData::Select()
{
    select_go->setActive(true);
}

void FourSystemBagItemData::UnSelect()
{
    select_go->setActive(false);
}

bool FourSystemBagItemData::isTicked() const
{
    // The tick lives in the node's active state, and the position test keeps empty rows from
    // counting.
    return mPos > 0 && select_go->active();
}

void GrowthSlotView::ShowAdd(bool show)
{
    add_go->setActive(show);
}

// The plain slot has nothing to choose. The strengthening and suit rows have their own Select,
// which messages the panel.
void GrowthSlotView::Select() {}

void GrowthSlotView::ClickAddBtn()
{
    Select();
    // The mark itself is sent because the panel reads the slot's index from the name of the mark's
    // parent.
    MsgDispatch::SendMsg("FourSystemEquipPanelData_ClickAddBtn", add_go, true);
}

void GrowthSlotView::ShowItemTips()
{
    if (icon)
        icon->On_Click();
    Select();
}

void GrowthSlotView::ChangeSelectBg(bool select)
{
    bg_spr->setSpriteName(select ? "btn_bkdi1" : "btn_bkdi2");
}

// The item may be null for an empty slot. The position is kept even then, since CheckAddBtnState
// needs it to look for a fitting piece.
void GrowthSlotView::hold(int32_t position, const Item& item, PubItemUIType panel)
{
    mPos = position;
    mIt = item;
    icon = showGrowthPiece(item_tf, item, panel);
    ShowAdd(false);
}

void GrowthWornSlot::Init(int32_t pos, PubItemUIType panel)
{
    hold(pos, itemFace::heldAt(pos), panel);
    name_lbl->setText(Global::GetFourSystemEquipNameByPos(pos));
}

void GrowthWornSlot::ShowAdd(bool show)
{
    GrowthSlotView::ShowAdd(show);
    // The name takes the place of the add mark: it shows only when the slot is empty and no piece
    // is on offer. mIt therefore has to be current before this runs.
    name_lbl->node()->setActive(!show && !mIt);
}

void FourStrongEquipItemData::Init(int32_t pos, const Item& it)
{
    hold(pos, it, PubItemUIType::FourSysEqpStr);
    // The item may be null here, and isAtTop then gives false.
    max_go->setActive(isAtTop(it));
    const Ref<itemdefDB> row = itemRow(it);
    // White leaves the colour code in the text of an empty slot untinted.
    name_lbl->setColor(row ? ColorFormatHelper::GetRBGColorByQuality(row->_quality)
                           : Color{1, 1, 1, 1});
    // There are three cases: a known piece shows its name, a piece without a table row shows
    // nothing, and an empty slot shows the hint.
    name_lbl->setText(row ? row->_name : it ? "" : "[643319FF]" + nothingWornAt(pos));
}

void FourStrongEquipItemData::Select()
{
    MsgDispatch::SendMsg("FourSystemEquipPanelData_SelectStrongItem", Ref(this), true);
}

void FourSuitEquipItemData::Init(const Item& it, int32_t system_id)
{
    // The item must not be null, and InitEmpty serves empty slots. This call comes first because
    // suitState and RefreshRedPoint both read mIt.
    hold(it->mPosition, it, PubItemUIType::FourSysSuit);
    const Ref<itemdefDB> row = itemRow(it);
    name_lbl->setText(row ? "[381414]" + ColorFormatHelper::GetHexColorByQuality(row->_quality) +
                                row->_name + "[-]" + suitState(system_id)
                          : "");
    RefreshRedPoint();
}

void FourSuitEquipItemData::InitEmpty(int32_t pos)
{
    hold(pos, nullptr, PubItemUIType::FourSysSuit);
    name_lbl->setText("[CB0A05FF]" + nothingWornAt(pos));
    RefreshRedPoint();
}

void FourSuitEquipItemData::RefreshRedPoint()
{
    // The next grade is tested: Xianpin for a plain piece, otherwise Shenpin. A Xianpin piece of
    // phase 4 shows no point because Shenpin needs phase 5, and a Shenpin piece shows none because
    // canForge wants a higher grade.
    redPoint_go->setActive(itemRow(mIt) && itemRow(mIt)->_phase >= xianpinPhase &&
                           canForge(mIt, mIt->mSuitFlag == Plain ? Xianpin : Shenpin));
}

void FourSuitEquipItemData::Select()
{
    MsgDispatch::SendMsg("FourSystemEquipPanelData_SelectSuitItem", Ref(this), true);
}

Text FourSuitEquipItemData::suitState(int32_t systemId) const
{
    const Ref<player_sys_eqp_suitDB> suit = suitRow(mIt);
    // Init calls this only for a piece with a table row, which this line relies on.
    const int32_t phase = itemRow(mIt)->_phase, grade = mIt->mSuitFlag;
    if (!suit)
        return Global::GetTip("p_10197");
    if (grade != Xianpin && grade != Shenpin)
        return Global::GetTip(phase < xianpinPhase ? "p_10197" : "p_10198");
    // With four matching pieces worn and a last tier of 6, the count reads 4/6. The closing tip is
    // added only to a Xianpin piece whose suit has a high cost set.
    return fmt::format(
        "{}{}/{}){}", Global::GetTip(grade == Xianpin ? "F_S_E_I_D_11552" : "F_S_E_I_D_11553"),
        wornOfSuit(systemId, grade, phase), fullSuit(*suit),
        grade == Xianpin && isSet(suit->_high_consume) ? Global::GetTip("p_10195") : "");
}

void GrowthCostCell::show(int32_t typeId, int32_t needed)
{
    const int32_t held = InterMsg::InterItemDef::GetItemNumInBag(typeId);
    // Holding exactly the needed number already counts as enough.
    const auto color = held < needed ? NewPanelColor::red_light_4 : NewPanelColor::green_lihgt_6;
    showItem(item_tf, typeId);
    num_lbl->setText(
        fmt::format("[{}]{}[-]/{}", ColorFormatHelper::NewGetPanelColorStr(color), held, needed));
}

void SystemEquipStrongItemData::InitPos(int32_t pos, const Text&)
{
    showGrowthPiece(item_tf, itemFace::heldAt(pos), PubItemUIType::Default);
}
