/*
 * Fills the dragon ball body of the item tip and supplies the buttons for a ball. The header
 * texts, attribute lines and background are written from the shown type and item. The buttons
 * depend on where the ball lies: in the bag it can be put on or decomposed, and in a god's slots
 * it can be taken off. Their actions send requests through DragonGodPanelLogic and ask at the
 * click whether the piece is still held.
 */
#include "config/table_text.h"
#include "core/diagnostics/log.h"
#include "core/global.h"
#include "engine/widgets/label.h"
#include "growth/dragon_gods/dragon_god_panel_logic.h"
#include "items/chosen_piece.h"
#include "items/tips/mat_item_tip_logic.h"
#include "items/tips/tip_lines.h"
#include "messages/DragonGod.h"
#include "net/inter_client.h"
#include "protocol/records/item.h"
#include "tables/DragonGodBallBestAttrDB.h"
#include "tables/itemdefDB.h"
#include "ui/kit/questions.h"

#include <fmt/format.h>

using InterMsg::InterItem;
using LogicLibrary::DragonGodPanelLogic;

// Returns the action of a button, for the dragon god that is chosen when the tip opens.
static Callback<> askOfChosenGod(void (DragonGodPanelLogic::*request)(int32_t, int32_t),
                                 const Ref<InterItem>& ball)
{
    const auto god = ModelManager::Get<DragonGodPanelLogic>()->GetBallPanelCurSelectDragonGodData;
    // Without a chosen god the button is still there, but its action only tells the player to
    // choose one.
    if (!god)
        return [] { Global::Alert("请先选择一位龙神", false); };
    // The god's id is captured now, so a later choice in the panel doesn't redirect the request.
    // Whether the piece is held, and its position, are asked only at the click.
    return [request, piece = ChosenPiece(ball), id = god->nDragonGodId] {
        if (piece.held())
            (*ModelManager::Get<DragonGodPanelLogic>().*request)(id, piece.position());
    };
}

// Decomposes the ball. If the chosen god would gain by wearing it, the player is asked first.
static void decomposeBall(const Ref<InterItem>& ball)
{
    const auto gods = ModelManager::Get<DragonGodPanelLogic>();
    // The question may be answered much later than it is asked, so the check and the position
    // belong inside the callback, not before it.
    const auto decompose = [gods, piece = ChosenPiece(ball)] {
        if (piece.held())
            gods->RequestDecomposeBall({piece.position()});
    };
    // Only a ball that beats the worn one leads to the question. Any other ball is decomposed at
    // once.
    const bool isGain = gods->isBetterThanWorn(ball);
    LoggerHelper::Debug(isGain ? "龙神==tipIs-->True" : "龙神==tipIs-->False");
    if (isGain)
        ask(Global::GetTip("DragonGodPanel_Tip_9"), decompose);
    else
        decompose();
}

namespace LogicLibrary {

void MatItemTipLogic::ShowDragonGodItemInfo(const ValueMap&)
{
    LoggerHelper::Debug("龙神==显示龙神龙珠背包Item");
    SetDragonGodItemTitle(Data->DragonGod_Title, mainItemDef, mainItem);
    SetQua(Data->DragonGod_Qua, mainItemDef);
    SetICON(Data->DragonGod_Icon, mainItemDef);
    SetItemType(Data->DragonGod_Type, mainTypeID, mainItemDef);
    SetUseLevel(Data->DragonGod_Level, mainItemDef, nullptr);
    SetBasicCom(Data->DragonGod_BaseCom, mainItemDef, mainItem);
    // The tip's widgets are reused for each item, so a text that this path doesn't fill is
    // emptied.
    Data->DragonGod_MultipleCom->setText({});
    ShowDragonGodBasicAttr(mainTypeID);
    ShowDragonGodOtherAttr(mainTypeID);
    ShowDragonGodQuaBg(mainItem);
}

void MatItemTipLogic::SetDragonGodItemTitle(const Ref<Label>& title, const Def& def,
                                            const Item& item)
{
    // SetTitle gets no item here, and the upgrade count is added afterwards. A ball named "A" with
    // a count of 3 becomes "A+3", and with a count of 0 it keeps the title from SetTitle.
    SetTitle(title, def, nullptr);
    if (def && item && item->mUpgradeCount > 0)
        title->setText(fmt::format("{}+{}", def->DB->_name, item->mUpgradeCount));
}

void MatItemTipLogic::ShowDragonGodBasicAttr(int32_t typeId)
{
    const Map<int32_t, int64_t> attributes = Global::GetBasicAttribute(typeId);
    LoggerHelper::Debug("龙神龙珠基础属性==Count-->" + std::to_string(attributes.size()));
    List<Text> lines;
    // Attributes with a value of zero or less get no line. If none is left, the label is still
    // written, so the lines of the ball before don't stay.
    for (const auto& [code, value, removed] : attributes)
        if (value > 0)
            lines.add(fmt::format("[FFECDE]{}：[-][43BA27]+{}[-]",
                                  Global::GetAttributeNameWithSpace(code),
                                  tipLines::amount(code, value)));
    Data->DragonGod_BasicAttr->setText(tipLines::join(lines));
}

void MatItemTipLogic::ShowDragonGodOtherAttr(int32_t typeId)
{
    const auto row = ModelManager::Get<DragonGodPanelLogic>()->GetDragonGodBallBestAttrDB(typeId);
    List<Text> lines;
    // A type without a row gives an empty text, which ends in an empty label.
    for (const DBVectorL2& best : TableText::longPairs(row ? row->_bestAttr : Text())) {
        const Text name = Global::GetAttributeNameWithSpace(best._key);
        // A nameless attribute is logged, yet its line is still added with the value alone.
        if (name.empty())
            LoggerHelper::Debug("龙神==极品属性配置异常==attrId-->" + std::to_string(best._key));
        lines.add(
            fmt::format("[F66ED1]{}：+{}[-]", name, tipLines::amount(best._key, best._value)));
    }
    Data->DragonGod_OtherAttr->setText(tipLines::join(lines));
}

void MatItemTipLogic::ShowDragonGodQuaBg(const Item& interItem)
{
    // The type of the item itself decides the background. The definition of the tip serves only
    // when there is no item.
    InitQuaSpr(Data->DragonGod_Bg,
               interItem ? ClientState::TryGetItemDesp(interItem->mTypeID) : mainItemDef);
}

// The position alone decides the buttons. The bag is looked up first, then the worn balls, and a
// ball found in neither gets no buttons, as does a tip without an item.
List<Ref<ButtonParam>> MatItemTipLogic::ShowDragonGodRightBtn(const Item& item)
{
    if (!item)
        return {};
    const int32_t position = item->mPosition;
    if (Global::mInterClient->DragonGodBagItemDic.has(position))
        return {tipButton("DragonGodPanel_Tip_15",
                          askOfChosenGod(&DragonGodPanelLogic::RequestDressDragonGodBall, item)),
                tipButton("DragonGodPanel_Tip_16", [item] { decomposeBall(item); })};
    if (Global::mInterClient->DragonGodDressBagItemDic.has(position))
        return {tipButton("DragonGodPanel_Tip_14",
                          askOfChosenGod(&DragonGodPanelLogic::RequestUnDressDragonBall, item))};
    return {};
}

}
