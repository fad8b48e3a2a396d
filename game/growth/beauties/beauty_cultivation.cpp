/*
 * Lets the player give presents one kind at a time or all at once, and shows the experience that
 * results. A click on a cell goes through its callback to giveOne, while the button for all goes
 * to OneKeyGiveClick; both end in give, which sends the request. The reply brings a new record,
 * which replaces the one held here before the redraw.
 */
#include "growth/beauties/beauty_cultivation.h"

#include "config/table_text.h"
#include "core/global.h"
#include "engine/widgets/label.h"
#include "engine/widgets/list.h"
#include "items/cells/item_cells.h"
#include "items/tips/item_tip.h"
#include "messages/BeautySystem.h"
#include "protocol/records/item_def.h"
#include "tables/BeautyDB.h"
#include "ui/kit/show_rows.h"
#include "ui/panels/ui_manager.h"

void CultivateItemData::InitData(int32_t present, int32_t experience, int32_t)
{
    addNum_lbl->setText(Global::GetTip("BeautyGift_AddNum", experience));
    showItem(item_tf, present, 0, [&](ItemParam& icon) {
        icon.mAlwaysShowNum = icon.ShowNumInBag = icon.freshNum = true;
        // A click on the icon gives the present through the callback that Init sets.
        icon.BgClick = {Ref(this), [this, present](const auto&) { give(present); }};
    });
}

void BeautyCultivatePanelData::onCreate()
{
    listen(126, 2, &BeautyCultivatePanelData::Receive_AddIntimacy);
}

void BeautyCultivatePanelData::Init(const Value& param)
{
    beauty = param.to<BeautyInfo>();
    if (!beauty)
        return;
    refresh();
    const Ref<BeautyDB> row = beauties::rowOf(beauty);
    showRows(itemGrid_grid, cultivateItem_pre, TableText::pairs(row ? row->_expItemAddExp : ""),
             [this](CultivateItemData& cell, const DBVector2& present) {
                 cell.give = {this, &BeautyCultivatePanelData::giveOne};
                 cell.InitData(present._key, present._value, beauty->nBeautyId);
             });
}

void BeautyCultivatePanelData::refresh()
{
    levelNum_lbl->setText(beauties::levelText(beauty));
    beauties::showProgress(beauty, jinduValue_lbl, jindu_spr);
}

void BeautyCultivatePanelData::giveOne(int32_t item)
{
    // A present that the player lacks opens its tip instead of sending a request.
    if (InterMsg::InterItemDef::GetItemNum(item) > 0)
        give(item);
    else
        ItemTip{.type = item}.showNext();
}

void BeautyCultivatePanelData::OneKeyGiveClick()
{
    Global::OpenCloseSound();
    if (!beauty)
        return;
    // Without a next level nothing is sent, and the player is told why.
    if (beauties::nextLevelOf(beauty))
        give(0);
    else
        Global::Alert("TIP_GODSKILL_MAXLEVEL", true);
}

void BeautyCultivatePanelData::give(int32_t item)
{
    // While the slot refuses, the click is dropped without a word.
    if (!giving.ask())
        return;
    const auto request = make<BeautySystem::C_S_AddIntimacy>();
    request->nBeautyId = beauty->nBeautyId;
    // Item 0 stands for all presents, and nItemId is then left unset.
    request->bSelectAllSend = item == 0;
    if (item != 0)
        request->nItemId = item;
    Global::SendLuaMsg("BeautySystem", 102, request);
}

void BeautyCultivatePanelData::Receive_AddIntimacy(
    const Ref<BeautySystem::S_C_reqBeautyMsg>& result)
{
    // This comes before the returns, so that a refusal ends the wait too.
    giving.answered();
    if (!result->bSuccess)
        return Global::Alert("BeautyGift_SendDef", true);
    // The same message also answers the unlocking of beauties and fates, so the record is taken
    // only if it is about the beauty shown here.
    if (!beauty || !result->beautyList || result->beautyList->nBeautyId != beauty->nBeautyId)
        return;
    beauty = result->beautyList;
    refresh();
}

void BeautyCultivatePanelData::ClosePanel()
{
    Global::OpenCloseSound();
    UIManager::Close("beautycultivatepanel");
}
