/*
 * Carries out the taps that act on a cell's item: using or wearing it, moving it between bag and
 * depot, giving it up, and opening the panels that deal with it. Use_Click sorts the items by kind
 * and sends ordinary equipment through CheckZhuanYi and wear to use, which makes the request to
 * the server. Wearing and storing first ask MovingItems, so that a position with an unanswered
 * move isn't used twice. Methods that call row() need a cell whose item has a definition.
 */
#include "config/table_text.h"
#include "core/diagnostics/log.h"
#include "core/global.h"
#include "core/text/format_text.h"
#include "core/text/parse.h"
#include "growth/god_powers/god_power_part.h"
#include "items/cells/held/eq_item_logic.h"
#include "items/cells/item_face.h"
#include "items/moving_items.h"
#include "items/obtaining/batch_use_item_panel_data.h"
#include "items/recycle/recycling.h"
#include "net/inter_client.h"
#include "protocol/records/character.h"
#include "protocol/records/item.h"
#include "settings/functions/open_feature.h"
#include "settings/functions/system_open_util.h"
#include "tables/itemdefDB.h"
#include "ui/kit/questions.h"
#include "ui/panels/ui_manager.h"

#include <fmt/format.h>

namespace LogicLibrary {

namespace itemFunction {
constexpr int32_t mounts = 1038, advance = 1051, raiseQuality = 1052, advanceEarring = 1099,
                  showInChat = 1283;
}

void EQItemLogic::Use_Click()
{
    constexpr int32_t leastFunctionId = 1000;
    if (!InterItemDef::IsEquip(mTypeID)) {
        // From 1000 on, `_use_type` is the function whose panel opens: 1038 opens one, while 999
        // goes on to the ordinary use below.
        if (row()._use_type >= leastFunctionId)
            return ProcessUserParamOpenPanel();
        if (!InterItemDef::IsTitleActiveItem(row()._sub_type))
            return use(1);
        LoggerHelper::Debug("道具使用==定制专属称号");
        return openFeaturePanel("titletippanel",
                                ValueMap{{"interitem", mInterItem}, {"clickType", 0}});
    }
    if (InterItemDef::isAmulet(mTypeID))
        return SystemOpenUtil::OpenPanel(itemFunction::mounts);
    if (!InterItemDef::IsGodPowerEquip(mTypeID)) {
        // Forgets the target of an earlier tap, since CheckZhuanYi sets it only if a piece is worn
        // there.
        targetpos = noPosition;
        return CheckZhuanYi();
    }
    wearGodPower(*mInterItem);
}

// Puts the piece on. It takes over the improvements of the piece that is worn in its place.
void EQItemLogic::CheckZhuanYi()
{
    const InterMsg::InterCharacter& hero = *Global::mInterClient->mMainCharacter;
    // A `_need_job` of 0 fits every job.
    if (row()._need_job != 0 && row()._need_job != hero.mJob)
        return Global::Alert(replaceAll(Global::GetTip("ID_USE_ITEM_JOB"), "%s", row()._name),
                             false);
    // Too low a level ends the attempt without a message.
    if (hero.mLevel < row()._need_level)
        return;
    const int32_t target = InterItemDef::GetEquipPosition(mTypeID);
    // With the place free there is nothing to take over. Despite its name, onCancelZhuanYi still
    // puts the piece on, only without a transfer.
    if (!itemFace::heldAt(target))
        return onCancelZhuanYi();
    targetpos = target;
    onConfirmZhuanYi();
}

void EQItemLogic::onConfirmZhuanYi()
{
    wear(1);
}

void EQItemLogic::onCancelZhuanYi()
{
    wear(0);
}

void EQItemLogic::wear(int32_t transfersAttributes)
{
    // If the position is still waiting for an answer, a second tap sends nothing.
    if (MovingItems::ask(mPostion))
        use(1, transfersAttributes);
}

void EQItemLogic::use(int32_t count, int32_t transfersAttributes)
{
    Global::mInterClient->BagUseItem(mPostion, mTypeID, count, 0, transfersAttributes);
}

// Opens the panel that belongs to the item. The column `_use_param` is "0;text" or "1;number".
void EQItemLogic::ProcessUserParamOpenPanel()
{
    // "0;abc" passes the text "abc" and "1;25" the number 25. With a column of another form the
    // panel still opens, with an empty parameter.
    const List<Text> parts = TableText::entries(row()._use_param, ';');
    Value param;
    if (parts.size() == 2 && parts[0] == "0")
        param = parts[1];
    else if (parts.size() == 2 && parts[0] == "1")
        param = StringExpand::BQToInt(parts[1]);
    SystemOpenUtil::OpenPanel(row()._use_type, param, true);
}

void EQItemLogic::BatchUseClick()
{
    // The callback holds its own copies of position and item, so it doesn't depend on what this
    // cell shows when the panel is ready.
    UIManager::Open("batchuseitempanel", {}, 0, {},
                    [position = mPostion, item = mInterItem](const Ref<Node>& panel) {
                        panel->component<BatchUseItemPanelData>()->SetInfo(position, item);
                    });
}

void EQItemLogic::OneKeyUse_Click()
{
    // Uses the whole stack at once, or asks for one if the cell has no item.
    use(mInterItem ? mInterItem->mZipNum : 1);
}

void EQItemLogic::PutToEquip()
{
    if (!moveToFree(InterItemDef::ITEM_BAG_BEGIN, InterItemDef::GetBagSlotNum()))
        Global::Alert(Global::GetTip("EQI_L_10609"), false);
}

void EQItemLogic::PutToDepot()
{
    if (!moveToFree(InterItemDef::ITEM_DEPOT_BEGIN, InterItemDef::GetDepotSlotNum()))
        Global::Alert(Global::GetTip("ALERT_DEPOT_ROOM_NOT_ENOUGH"), false);
}

// Moves the item to the first free place from `first` on. A place that another item is on its way
// to isn't free until the answer has come or is overdue.
bool EQItemLogic::moveToFree(int32_t first, int32_t count)
{
    // An item already on its way counts as moved, so that a second tap neither sends a request nor
    // reports a lack of room.
    if (MovingItems::isMoving(mPostion))
        return true;
    // If the first place is taken, the second is awaited by another item and the third is free,
    // the item goes to the third. heldAt comes first so that ask doesn't reserve a place that is
    // taken.
    for (int32_t place = first; place < first + count; ++place)
        if (!itemFace::heldAt(place) && MovingItems::ask(place)) {
            // Reserves the old position as well; this is what the test at the top finds at the
            // next tap.
            MovingItems::ask(mPostion);
            Global::mInterClient->ItemPositionExchange(mPostion, place);
            return true;
        }
    return false;
}

void EQItemLogic::Destroy_Click()
{
    // The tap only puts the question; the request is made in the callback, with the position and
    // type the cell has then.
    ask(Global::GetTip("TIP_ITEM_DESTORY"), whileUnchanged(&EQItemLogic::onConfirmDestroyResult));
}

void EQItemLogic::onConfirmDestroyResult()
{
    Global::mInterClient->DestoryItem(mPostion, mTypeID);
}

void EQItemLogic::UpStarBtnClick_Add()
{
    SystemOpenUtil::OpenPanel(FunctionId::godEquipment, mInterItem);
}

void EQItemLogic::ShowGotoItem()
{
    MsgDispatch::SendMsg("MatItemTip_Show_Goto", {}, true);
}

void EQItemLogic::GotoAucitonShelvePanel()
{
    SystemOpenUtil::OpenPanel(FunctionId::auctionShelf);
}

void EQItemLogic::HeCheng_Click()
{
    // Cells whose node name contains "constellationitem" are handled by the scripts, which get the
    // position; the fusion panel gets the type instead. Data is null once the cell is destroyed.
    if (Data && Data->node()->name().find("constellationitem") != Text::npos)
        Global::SendLuaMsg("constellation", 400, std::to_string(mPostion));
    else
        SystemOpenUtil::OpenPanel(FunctionId::fusion, mTypeID);
}

void EQItemLogic::RecycleClick()
{
    if (mInterItemDef)
        recycling::openAlone(InterItemDef::IsEquip(mTypeID) ? "Equip" : "Prop");
}

void EQItemLogic::BreakDown_Click()
{
    MsgDispatch::SendMsg("Open_break", Ref(this), true);
}

void EQItemLogic::Discard_Click()
{
    // A bound item can't be dropped, so the question isn't even put.
    if (CheckIsBind())
        return Global::Alert(Global::GetTip("EQI_L_10610"), false);
    ask(Global::GetTip("EQI_L_10612"), whileUnchanged(&EQItemLogic::onConfirmDiscardResult))
        ->Title = Global::GetTip("EQI_L_10611");
}

void EQItemLogic::onConfirmDiscardResult()
{
    Global::mInterClient->DropItem(mPostion, mTypeID);
}

void EQItemLogic::SendDecomposeMsg()
{
    Global::mInterClient->DecomposeEquip(mPostion, mTypeID);
}

void EQItemLogic::Check_Pet()
{
    Global::SendLuaMsg("slave", 114, std::to_string(mPostion));
}

void EQItemLogic::UpGrade_Click()
{
    SystemOpenUtil::OpenPanel(FunctionId::forge, {}, true);
}

void EQItemLogic::ShengJie_Click()
{
    // The order decides: a piece that passes the first test goes to god soldiers even if it would
    // pass the second too.
    SystemOpenUtil::OpenPanel(InterItemDef::Isshenqi(mTypeID)       ? FunctionId::godSoldiers
                              : InterItemDef::IsTopEarring(mTypeID) ? itemFunction::advanceEarring
                                                                    : itemFunction::advance);
}

void EQItemLogic::ShengPin_Click()
{
    SystemOpenUtil::OpenPanel(itemFunction::raiseQuality);
}

void EQItemLogic::Gem_Click()
{
    SystemOpenUtil::OpenPanel(FunctionId::gems, {}, true);
}

void EQItemLogic::Show_Click()
{
    // Position 12 and the name Sword give "##12,Sword##". Without a definition the link stays
    // empty, as row() has nothing to read.
    const Text link = mInterItemDef ? fmt::format("##{},{}##", mPostion, row()._name) : "";
    SystemOpenUtil::OpenPanel(itemFunction::showInChat, ValueMap{{"way", "0"}, {"name", link}});
}

}
