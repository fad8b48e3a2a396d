/*
 * Fills the rows of suits from the table and passes their clicks on as messages. Init sets a row
 * to no pieces, no red point and not chosen; the page then corrects this as the server's replies
 * arrive. The two kinds of row differ in how they show progress and choice, and in the event that
 * a click sends, so a click reaches the page that listens for that kind.
 */
#include "growth/fashion/suits/fashion_suit_rows.h"

#include "config/table_text.h"
#include "core/global.h"
#include "core/time/timers.h"
#include "growth/fashion/fashion_looks.h"
#include "growth/fashion/fashion_system_panel_logic.h"
#include "items/equip_util.h"
#include "protocol/records/character.h"
#include "tables/fashionsuitDB.h"
#include "ui/kit/common_picture.h"
#include "world/map/current_map.h"

#include <fmt/format.h>

using LogicLibrary::FashionSystemPanelLogic;

bool FashionSuitRow::isListed(const Ref<fashionsuitDB>& suit)
{
    // Both limits are inclusive: a suit with level 30 is listed from level 30 on, if its day has
    // come too.
    return suit && world::self()->mLevel >= suit->_open_level &&
           TimerManager::serverOpenDates >= suit->_open_date;
}

void FashionSuitRow::Init(const Ref<fashionsuitDB>& suit)
{
    // The record and the lists come first, because showKind and SetSuitNumState read them.
    db = suit;
    itemIdList = TableText::numbers(suit->_param);
    countList = TableText::numbers(suit->_count);
    hasCount = hasItemCount = 0;
    name_lbl->setText(suit->_suit_name);
    EquipUtil::SetItemQua(quality_spr, suit->_quality, 68);
    showItemPicture(icon_tex, fashionLooks::forHero(suit->_icon));
    showKind();
    RefreshItem(0);
    SetSuitNumState(0);
    ChangeSelectBg(false);
}

void FashionSuitRow::RefreshItem(int32_t redPoints)
{
    redPoint_go->setActive(redPoints > 0);
}

void FashionSuitRow::ItemClick()
{
    MsgDispatch::SendMsg(clickEvent(), Ref(this));
}

void FashionLeftSuitItemData::SetSuitNumState(int32_t ownedPieces)
{
    // With 3 pieces owned, the first three marks stay on, and the grid then closes up around them.
    // The icon is grey until the count reaches the number of pieces.
    for (int32_t i = 0; i < barArr.size(); ++i)
        barArr[i]->node()->setActive(i < ownedPieces);
    bar_grid->reposition();
    icon_tex->setGrey(ownedPieces < itemIdList.size());
}

void FashionLeftSuitItemData::ChangeSelectBg(bool isChosen)
{
    chosen_go->setActive(isChosen);
    if (isChosen)
        flash.play("cjszdb_effect", effect_spr);
    else
        flash.hide();
}

const char* FashionLeftSuitItemData::clickEvent() const
{
    return FashionSystemPanelLogic::FashionLeftSuitItemData_ItemClick;
}

void FashionPerfectestItemData::SetSuitNumState(int32_t ownedPieces)
{
    count_lbl->setText(fmt::format("({}/{})", ownedPieces, itemIdList.size()));
}

void FashionPerfectestItemData::ChangeSelectBg(bool isChosen)
{
    bg_spr->setSpriteName(isChosen ? "img_zztz_xzkwpkd" : "img_zztz_wpkd");
}

void FashionPerfectestItemData::showKind()
{
    // Other kinds get an empty label. They can't simply be put into the key, since the panel uses
    // fashionsuitType_3 and fashionsuitType_4 for its alerts.
    const bool hasName = db->_type == 1 || db->_type == 2;
    type_lbl->setText(hasName ? Global::GetTip(fmt::format("fashionsuitType_{}", db->_type)) : "");
}

const char* FashionPerfectestItemData::clickEvent() const
{
    return FashionSystemPanelLogic::FashionPerfectestLeftSuitItemData_ItemClick;
}
