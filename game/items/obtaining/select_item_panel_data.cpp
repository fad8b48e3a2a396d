/*
 * Lets the player choose one reward of a box and sends the choice to the server. An offer opens
 * the panel, whose Init builds a numbered row for each reward. A clicked row sends itself in a
 * message, and the panel remembers it in choose. ClickOperate then sends the number of that row
 * and closes the panel.
 */
#include "items/obtaining/select_item_panel_data.h"

#include "config/json_db.h"
#include "core/diagnostics/log.h"
#include "core/events/event_ids.h"
#include "core/global.h"
#include "core/text/format_text.h"
#include "engine/widgets/label.h"
#include "engine/widgets/scroll.h"
#include "items/cells/item_cells.h"
#include "messages/CommonSpace.h"
#include "messages/DisItem.h"
#include "tables/itemdefDB.h"
#include "ui/color_format_helper.h"
#include "ui/frames/pub_bg_blueprint.h"
#include "ui/kit/show_rows.h"
#include "ui/panels/ui_manager.h"

using ChoiceOffer = DisItem::Msg_S2C_DisItem_Optional_Award;

void LogicLibrary::SelectItemPanelLogic::UpdatePanelInfo(const Ref<ChoiceOffer>& offer)
{
    if (UIManager::IsPanelDisplay("selectitempanel"))
        // The panel may still show another box, but the choice is for this one.
        UIManager::Close("selectitempanel");
    UIManager::Open("selectitempanel", offer);
}

void SelectItemPanelData::onCreate()
{
    tip_lbl->setText(
        replaceAll(Global::GetTip("TIP_SELECTITEMPANEL_TIP"), "[381414FF]", "[633a14ff]"));
    listen("SelectItemPanelItemData_ClickItem", &SelectItemPanelData::choose);
}

void SelectItemPanelData::Init(const Value& param)
{
    // With a parameter of another type, the panel gets no frame and no rows.
    if (!param.is<Ref<ChoiceOffer>>())
        return;
    const auto offer = param.exact<Ref<ChoiceOffer>>();
    // A box without a table row gets an empty title.
    const Ref<itemdefDB> box = JsonDB::Get_itemdefDB(offer->TreasureBoxId);
    MsgDispatch::SendMsg(
        LocalMsgType::SHOW_PUBBGBLUEPRINT,
        PubBgBlueprintData::BuildPubBgBlueprintParam(box ? box->_name : "", bgParent_tf,
                                                     {this, &SelectItemPanelData::ClickClose},
                                                     PubBgBlueprintType::BgType1, 842, 612),
        true);
    // The list counts from 0, but the rows are numbered from 1: the third reward has index 2 and
    // is sent as 3.
    showRows(itemParent_grid, Go_Item, offer->awardList,
             [](SelectItemPanelItemData& row, const Ref<CommonSpace::AwardItemNode>& reward,
                int32_t index) { row.SetInfo(reward, index + 1); });
    scrollView_sv->resetPosition();
}

void SelectItemPanelData::choose(const Value& row)
{
    if (!row.is<Ref<SelectItemPanelItemData>>())
        return;
    curItemData = row.exact<Ref<SelectItemPanelItemData>>();
    // One marker serves all rows and moves to the chosen one. Its position and scale are set after
    // the move, because they are relative to the new parent.
    selectEffect_tf->setParent(curItemData->node());
    selectEffect_tf->setLocalPosition({});
    selectEffect_tf->setLocalScale({1, 1, 1});
    selectEffect_tf->setActive(true);
}

void SelectItemPanelData::ClickOperate()
{
    // With nothing chosen, the player gets a hint and the panel stays open.
    if (!curItemData)
        return Global::Alert(Global::GetTip("TIP_SELECTITEMPANELBTNTIP"), false);
    // A row has -1 until SetInfo numbers it, so such a row stands for no reward and nothing is
    // sent.
    if (curItemData->mIndex == -1)
        return LoggerHelper::Error(
            "!!!! SelectItemPanelData Error: ---> selectItem index == -1 !!!");
    const auto choice = make<DisItem::Msg_C2S_DisItem_Optional_Choice>();
    choice->nIndex = curItemData->mIndex;
    Global::SendLuaMsg(LogicLibrary::SelectItemPanelLogic::ProtoName, 100, choice);
    ClickClose();
}

void SelectItemPanelData::ClickClose()
{
    UIManager::Close("selectitempanel");
}

void SelectItemPanelItemData::SetInfo(const Ref<CommonSpace::AwardItemNode>& info, int32_t index)
{
    mIndex = index;
    mInfo = info;
    showItem(itemParent_tf, info->nItemID);
    // Without a table row, the label keeps its former text, while the icon is still requested by
    // id.
    if (const Ref<itemdefDB> item = JsonDB::Get_itemdefDB(info->nItemID))
        name_lbl->setText(
            ColorFormatHelper::NewGetPanelColorStr(NewPanelColor::white_light_1, true) +
            item->_name + "[-]");
    arr_lbl->setText({});
    LuaCall();
}

void SelectItemPanelItemData::ClickItem()
{
    // The row passes itself along, so it needs no link to the panel that listens.
    MsgDispatch::SendMsg("SelectItemPanelItemData_ClickItem", Ref(this), true);
}

void SelectItemPanelItemData::LuaCall() {}
