/*
 * Shows an item with a picker for the count, and passes the chosen count on. Both forms of SetInfo
 * end in fill, which shows the item and sets up the picker. UseClick then takes one of two ways,
 * depending on whether a callback was given, and closes the panel.
 */
#include "items/obtaining/batch_use_item_panel_data.h"

#include "config/json_db.h"
#include "core/events/event_bus.h"
#include "core/events/event_ids.h"
#include "core/global.h"
#include "engine/widgets/label.h"
#include "items/cells/item_cells.h"
#include "items/equip_util.h"
#include "net/inter_client.h"
#include "protocol/records/item.h"
#include "tables/itemdefDB.h"
#include "ui/frames/pub_bg_blueprint.h"
#include "ui/kit/count_picker.h"
#include "ui/panels/ui_manager.h"

void BatchUseItemPanelData::onCreate()
{
    const auto frame = PubBgBlueprintData::BuildPubBgBlueprintParam(
        Global::GetTip("B_U_I_P_D_11548"), bgParent_tf, {this, &BatchUseItemPanelData::CancelClick},
        PubBgBlueprintType::BgType1, 500, 360);
    frame->isBgShieldClosed = true;
    MsgDispatch::SendMsg(LocalMsgType::SHOW_PUBBGBLUEPRINT, frame, true);
}

void BatchUseItemPanelData::SetInfo(int32_t pos, const Ref<InterMsg::InterItem>& item)
{
    mItem = ChosenPiece(item);
    // Here `pos` serves only for this check; UseClick takes the position from mItem.
    if (pos == -1 || !item)
        return;
    mTypeID = item->mTypeID;
    fill(item->DB, item->mZipNum);
}

void BatchUseItemPanelData::SetInfo(int32_t typeID, int32_t useMaxNum,
                                    const Callback<int32_t>& usebtnFunc)
{
    mTypeID = typeID;
    useBtnFunc = usebtnFunc;
    fill(JsonDB::Get_itemdefDB(typeID), useMaxNum);
}

void BatchUseItemPanelData::fill(const Ref<itemdefDB>& row, int32_t most)
{
    // With no table row or nothing to use, icon, name and picker stay as they were.
    if (!row || most <= 0)
        return;
    showItem(itemParent_tf, row->_item_id, 0, [](ItemParam& icon) { icon.CanClick = false; });
    name_lbl->setText(EquipUtil::GetEffectLabelColor(row->_quality) + row->_name + "[-]");
    number->offer(most, most);
}

void BatchUseItemPanelData::UseClick()
{
    // A callback goes first and gets even a count of 0. The bag is used only for a count above 0
    // and while the item is still held.
    if (useBtnFunc)
        useBtnFunc(number->chosen());
    else if (number->chosen() > 0 && mItem.held())
        Global::mInterClient->BagUseItem(mItem.position(), mTypeID, number->chosen(), 0, 0);
    CancelClick();
}

void BatchUseItemPanelData::CancelClick()
{
    UIManager::Close("batchuseitempanel");
}
