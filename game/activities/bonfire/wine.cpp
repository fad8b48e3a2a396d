/*
 * Shows one wine of the seller's list and sends the player's orders for it. setDetail fills the
 * whole row, while SetButtonTextAndCountDown changes only the drink button and the item count
 * after the seller's answer. Both end in RefreshButtonText, which starts or stops the waiting
 * time. The place of the wine in the whole list, from slot, identifies it in commands to the
 * seller.
 */
#include "activities/bonfire/wine.h"

#include "config/json_db.h"
#include "core/global.h"
#include "core/text/parse.h"
#include "core/text/string_helper.h"
#include "items/cells/item_cells.h"
#include "net/inter_client.h"
#include "protocol/records/item_def.h"
#include "tables/itemdefDB.h"

#include <fmt/format.h>

static int32_t itemNamed(const Text& name)
{
    // Searches the whole item table, as the offer gives only a name. The first match wins, and 0
    // means that no item has this name.
    for (const auto& [type, row, _] : JsonDB::itemdefDBDict)
        if (row->_name == name)
            return type;
    return 0;
}

static Text hoursMinutesSeconds(int32_t seconds)
{
    // The parts aren't padded with zeros: 3725 seconds give "1:2:5", and 125 seconds give "2:5".
    const int32_t hours = seconds / 3600, minutes = seconds / 60 % 60;
    return hours > 0 ? fmt::format("{}:{}:{}", hours, minutes, seconds % 60)
                     : fmt::format("{}:{}", minutes, seconds % 60);
}

void Wine::setDetail(const WineDetail& detail)
{
    // A row is reused when the page turns. The pending order is dropped only if the row now stands
    // for another wine; a renewed offer of the same wine keeps it. The old slot has to be read
    // before detail is replaced.
    const int32_t former = slot();
    this->detail = detail;
    if (slot() != former)
        ordering = {};
    node()->setName(std::to_string(GetItemId()));
    descript->setText(detail.descript);
    name_lbl->setText(detail.name);
    exp->setText(Global::GetTip("W_11659", detail.exp));
    cube->setActive(detail.btn_cube_text.has_value());
    cubeButtonText->setText(detail.btn_cube_text.value_or(""));
    SetIconAndNumAndEffect();
    RefreshButtonText();
}

void Wine::SetButtonTextAndCountDown(const Text& text)
{
    // Only the part before a '?' counts, or the whole text if there is none. "120,1" gives the
    // text "120" and state 1; a missing state is padded and parsed from an empty text.
    const List<Text> parts = StringHelper::SplitString(text.substr(0, text.find('?')), ',');
    parts.resize(2);
    detail.btn_drink_text = parts[0];
    detail.btn_drink_state = BQUtil::ParseInt(parts[1]);
    ordering.answered();
    SetIconAndNumAndEffect();
    RefreshButtonText();
}

void Wine::SetIconAndNumAndEffect()
{
    const int32_t type = itemNamed(detail.name);
    haveNum->setText(std::to_string(type ? InterMsg::InterItemDef::GetItemNumInBag(type) : 0));
    if (type)
        showItem(itemIcon, type);
    else
        hideItem(itemIcon);
}

void Wine::RefreshButtonText()
{
    constexpr int32_t counting = 1;
    // Stops the former countdown first, so that it can't write over the new text or call CountOver
    // for a wait that no longer applies.
    untilNext.stop();
    drinkButtonText->setText(detail.btn_drink_text);
    Global::SetGreyRecursively(drinkButtonText->node()->parent(),
                               detail.btn_drink_state == counting);
    // The sign is dropped, so "-90" also counts down from 90 seconds.
    if (detail.btn_drink_state == counting)
        untilNext.start(std::abs(BQUtil::ParseInt(detail.btn_drink_text)), drinkButtonText,
                        {this, &Wine::CountOver}, hoursMinutesSeconds);
}

void Wine::CountOver()
{
    Global::SetGreyRecursively(drinkButtonText->node()->parent(), false);
    drinkButtonText->setText(Global::GetTip("W_11658"));
}

int32_t Wine::slot() const
{
    // Pages count from 1 and order from 0. With 4 wines a page, the second wine on page 2 has slot
    // 1 + 4 * 1 = 5, so its commands are 3005 and 4005 and its GetItemId is 1005.
    return detail.order + detail.pageItemMaxNum * (detail.page - 1);
}

void Wine::order(int32_t command)
{
    if (ordering.ask())
        Global::mInterClient->NpcTalk(detail.npcID, std::to_string(command + slot()), 0, 0);
}

// clang-format off
void Wine::DrinkButtonClick() { order(3000); }
void Wine::CubeButtonClick() { order(4000); }
int32_t Wine::GetItemId() const { return 1000 + slot(); }
// clang-format on
