/*
 * Carries out one deposit into the guild's depot or one withdrawal from it. Init takes the mode
 * and the item, on which all later steps rest. offerCount then sets the range of the number picker
 * and hands it ShowTotalPrice, which writes the points for a count. Changes of items or points run
 * offerCount again, so the range follows them, and the panel closes once the item has left its
 * place. OperateClick checks a last time and sends request 112 or 113.
 */
#include "guild/depot/union_depot_operate.h"

#include "config/json_db.h"
#include "core/global.h"
#include "guild/depot/union_depot_panel.h"
#include "guild/hall/union_system_logic.h"
#include "items/cells/item_cells.h"
#include "items/equip_util.h"
#include "items/tips/item_tip.h"
#include "messages/guildpack.h"
#include "net/inter_client.h"
#include "protocol/inter_protocol.h"
#include "protocol/records/item.h"
#include "tables/itemdefDB.h"
#include "ui/color_format_helper.h"
#include "ui/panels/ui_manager.h"

using LogicLibrary::UnionSystemLogic;
using Operate = UnionDepotOperatePanelData;

static int32_t ownPoints()
{
    return ModelManager::Get<UnionSystemLogic>()->depotMoneyNum;
}

void Operate::onCreate()
{
    listen(UnionSystemLogic::UPDATE_DEPOT_MONEY_DATA, &Operate::offerCount);
    listen(InterMsg::InterProtocol::cNotifyItemChange, &Operate::offerCount);
}

void Operate::Init(const Value& param)
{
    const auto asked = param.to<ValueMap>();
    operateType = asked.at("type").to<int32_t>();
    currentItem = asked.at("interItem").to<Ref<InterMsg::InterItem>>();
    chosen = ChosenPiece(currentItem);
    const Ref<itemdefDB> row = JsonDB::Get_itemdefDB(currentItem->mTypeID);
    singlePrice = row->_guild_depot_integral;

    const bool extracts = operateType == UnionBagItemData::Extract;
    const Text operation = Global::GetTip(extracts ? "U_D_O_P_2" : "p_10172");
    title->setText(operation);
    operate_lbl->setText(operation);
    countName_lbl->setText(Global::GetTip(extracts ? "U_D_O_P_D_11736" : "U_D_O_P_D_11735"));
    itemName_lbl->setText(EquipUtil::GetEffectLabelColor(row->_quality) + row->_name + "[-]");
    showItem(item_tf, currentItem->mTypeID, currentItem->mZipNum, [&](ItemParam& icon) {
        icon.mItem = currentItem;
        icon.CanClick = false;
    });
    offerCount();
    ItemTip{.item = currentItem,
            .place = Vec3(-338, -12),
            .compares = false,
            .hidesSources = true,
            .hidesShade = true}
        .showNext();
}

// Returns whether the item still lies in its place. Other members take things out of the guild's
// depot, too.
bool Operate::isThere() const
{
    // For a withdrawal, the piece now lying at the remembered position must equal the chosen one,
    // so another item in the same place counts as gone.
    const auto& depot = Global::mInterClient->UnionDepotItemDic;
    return operateType == UnionBagItemData::Extract
               ? ChosenPiece(depot.get(chosen.position())) == chosen
               : bool(chosen.held());
}

// The most is what the stack holds and the points can pay, but at least one. If the player can't
// pay for one, a notice tells him so when he confirms.
void Operate::offerCount()
{
    // The listeners are set in onCreate, so a message may arrive before Init has given an item.
    if (!currentItem)
        return;
    if (!isThere())
        return Close();
    int32_t most = currentItem->mZipNum;
    // With a stack of 10, a price of 40 and 250 points, 250 / 40 gives 6, so at most 6 are
    // offered. With 30 points the result is 0, which the next step raises to 1. The test of the
    // price also prevents a division by zero.
    if (operateType == UnionBagItemData::Extract)
        most = std::min(most, singlePrice > 0 ? ownPoints() / singlePrice : 0);
    most = std::max(most, 1);
    // Keeps the player's number where it still fits: 8 chosen with a new limit of 6 becomes 6,
    // while 4 stays 4.
    number->offer(most, std::clamp(number->chosen(), 1, most), {this, &Operate::ShowTotalPrice});
}

void Operate::ShowTotalPrice(int32_t count)
{
    const auto colored = [](NewPanelColor color, const Text& words) {
        return ColorFormatHelper::NewGetPanelColorStr(color, true) + words + "[-]";
    };
    const bool extracts = operateType == UnionBagItemData::Extract;
    // Widened before the multiplication, so a large count times the price can't overflow 32 bits.
    const Text total = std::to_string(int64_t(count) * singlePrice);
    price_lbl->setText(
        colored(NewPanelColor::brown_dark_11,
                Global::GetTip(extracts ? "U_D_O_P_D_11738" : "U_D_O_P_D_11737")) +
        (extracts ? colored(NewPanelColor::blue_dark_12, std::to_string(ownPoints())) + "/" + total
                  : colored(NewPanelColor::blue_dark_12, total)));
}

// Both requests have the same three fields, so one template fills either; only the type and the
// message number differ.
template<class Request>
static void send(int32_t number, const InterMsg::InterItem& item, int32_t count)
{
    const auto request = make<Request>();
    request->nItemTypeID = item.mTypeID;
    request->nItemPos = item.mPosition;
    request->nNum = count;
    Global::SendLuaMsg("guild", number, request);
}

void Operate::OperateClick()
{
    const int32_t count = number->chosen();
    if (!isThere())
        return Close();
    // Only a withdrawal costs points, so only there are they compared. The check is needed because
    // the picker offers one item even to a player who can't pay for it. The panel closes after the
    // notice as well as after a request.
    if (operateType == UnionBagItemData::Deposit)
        send<guildpack::C_S_Depot_Deposit_Item_Req>(112, *currentItem, count);
    else if (ownPoints() < int64_t(count) * singlePrice)
        Global::Alert("U_D_O_P_D_11734", true);
    else
        send<guildpack::C_S_Depot_Extract_Item_Req>(113, *currentItem, count);
    Close();
}

void Operate::Close()
{
    UIManager::Close("uniondepotoperatepanel");
}

void Operate::onDestroy()
{
    // Init shows an item tip beside this panel, and without this message the tip would get no word
    // that the panel is gone.
    MsgDispatch::SendMsg("MatItemTip_Close_Tip");
}
