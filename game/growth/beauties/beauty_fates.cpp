/*
 * Lists the fates of one beauty and asks the server to activate them. Init stores the record, and
 * refresh builds the rows from it and from the cards in the bag. A click passes the row's id to
 * the panel, which sends the request; a successful reply replaces the record and redraws. A change
 * of items also redraws, because the button and the cards of a row depend on what the bag holds.
 */
#include "growth/beauties/beauty_fates.h"

#include "config/table_text.h"
#include "core/global.h"
#include "core/text/format_text.h"
#include "engine/widgets/label.h"
#include "engine/widgets/list.h"
#include "items/cells/item_cells.h"
#include "messages/BeautySystem.h"
#include "protocol/inter_protocol.h"
#include "protocol/records/item_def.h"
#include "tables/Beauty_FateDB.h"
#include "ui/kit/show_rows.h"
#include "ui/panels/ui_manager.h"

#include <fmt/format.h>

// The values of a fate are in ten-thousandths of a percent.
static Text gainsOf(const Beauty_FateDB& fate)
{
    Text gains;
    // A value of 25000 is divided down to 2.5 before it is written out with its percent sign.
    for (const DBVector2& gain : TableText::pairs(fate._cy_attribute))
        gains += fmt::format("{}+{}%　", Global::GetAttributeName(gain._key),
                             decimalText(gain._value / 10000.0, 2, 3));
    return gains;
}

void BeautyFateItemData::InitData(const Ref<Beauty_FateDB>& fate, bool isMet, int32_t)
{
    id = fate->_id;
    fateName_lbl->setText(fate->_name);
    attrName_lbl->setText(gainsOf(*fate));
    itemBg_spr->setSpriteName(isMet ? "img_mr_cyd" : "img_mr_cyd2");
    yiJiHuo_go->setActive(isMet);
    jiHuo_btn->node()->setActive(!isMet);
    // holdsCards is false for a fate without cards, so this test keeps the button of such a fate
    // from turning grey.
    const bool takesCards = !TableText::pairs(fate->_cy_card).empty();
    Global::SetGrey(jiHuo_btn, takesCards && !beauties::holdsCards(*fate));
    showRewards(itemGrid_grid, fate->_cy_card, [isMet](ItemParam& card) {
        const int32_t held = InterMsg::InterItemDef::GetItemNumInBag(card.mTypeID);
        card.ShowNumInBag = card.freshNum = !isMet;
        // With 2 held of 3 needed the card is grey. A fate already met greys none, whatever the
        // bag holds.
        card.IsSetGrey = !isMet && held < card.mZipNum;
        card.ShowItemName = true;
    });
}

void BeautyFateItemData::JiHuoClick()
{
    Global::OpenCloseSound();
    // The id is the one that InitData stored, and the callback is the one that refresh sets on the
    // row.
    activate(id);
}

void BeautyFatePanelData::onCreate()
{
    listen(126, 2, &BeautyFatePanelData::Receive_ActivateFate);
    listen(InterMsg::InterProtocol::cNotifyItemChange, &BeautyFatePanelData::itemsChanged);
}

void BeautyFatePanelData::Init(const Value& param)
{
    beauty = param.to<BeautyInfo>();
    refresh();
}

void BeautyFatePanelData::itemsChanged()
{
    redraw.request();
}

void BeautyFatePanelData::refresh()
{
    // A notice about items can come before there is a beauty, and then there is nothing to draw.
    if (!beauty)
        return;
    const auto isOpen = [this](const Ref<Beauty_FateDB>& fate) {
        return !beauty->friendId.contains(fate->_id);
    };
    const List<Ref<Beauty_FateDB>> fates = beauties::fatesOf(beauty);
    // The key is false for a fate already met, and false sorts before true, so met fates come
    // first. The stable sort keeps the order of fatesOf within both groups.
    std::ranges::stable_sort(fates.view(), {}, isOpen);
    showRows(itemGrid_grid, beautyFateItem_pre, fates,
             [&](BeautyFateItemData& row, const Ref<Beauty_FateDB>& fate) {
                 row.activate = {this, &BeautyFatePanelData::activate};
                 row.InitData(fate, !isOpen(fate), beauty->bActivation);
             });
}

// The server judges whether the player holds the cards for the fate.
void BeautyFatePanelData::activate(int32_t fate)
{
    // Fates can be activated only for a beauty who is already won; one who is merely Ready gets
    // the alert.
    if (beauty->bActivation != beauties::Unlocked)
        return Global::Alert("Beauty_DontActivate", true);
    if (!activating.ask())
        return;
    const auto request = make<BeautySystem::C_S_UnlockFriend>();
    request->nFriendId = fate;
    Global::SendLuaMsg("BeautySystem", 103, request);
}

void BeautyFatePanelData::Receive_ActivateFate(const Ref<BeautySystem::S_C_reqBeautyMsg>& result)
{
    // The slot is freed for failures too, before the tests below can return.
    activating.answered();
    if (!beauty || !result->bSuccess || !result->beautyList ||
        result->beautyList->nBeautyId != beauty->nBeautyId)
        return;
    // friendId in the new record decides which rows count as met, so it must be in place before
    // the redraw.
    beauty = result->beautyList;
    refresh();
}

void BeautyFatePanelData::ClosePanel()
{
    Global::OpenCloseSound();
    UIManager::Close("beautyfatepanel");
}
