/*
 * Runs a page with two tabs: a shop whose prices fall as members help, and the calls of members
 * who want help. Opening a tab asks for its data, and showShop and showCalls fill the rows with
 * the answers and give them callbacks into the panel. A click in a row comes back as a bare
 * number, and the panel looks up the price in what the server told last. DeedSlots hold back a
 * repeated purchase or help.
 */
#include "guild/activities/guild_help.h"

#include "config/json_db.h"
#include "core/global.h"
#include "core/text/date_text.h"
#include "core/text/string_helper.h"
#include "core/text/time_format.h"
#include "core/time/new_day.h"
#include "engine/platform/device.h"
#include "guild/activities/offers.h"
#include "items/cells/item_cells.h"
#include "messages/GameActivity2.h"
#include "protocol/inter_protocol.h"
#include "tables/guild_assistDB.h"
#include "ui/kit/show_rows.h"
#include "ui/kit/tabs.h"

#include <fmt/format.h>

using Bargains = GuildHelpPanelData;
using BargainItem = Ref<GameActivity2::GuildAssistShopItem>;

// More bargains than needed count as full: 12 of 10 shows 10/10. If none are needed, the bar is
// full too, and nothing is divided by zero.
void BargainBar::RefreshBar(int32_t done, int32_t all)
{
    const int32_t shown = std::min(done, all);
    bar_spr->setFillAmount(all > 0 ? float(shown) / float(all) : 1);
    num_lbl->setText(fmt::format("{}/{}", shown, all));
}

// An empty item leaves the row as it was; an item the table doesn't know hides it. SetBtn reads
// the table row unchecked, so it must stay behind this check.
void guildShopItemData::SetData(const BargainItem& item)
{
    if (!item)
        return;
    info = item;
    const Ref<guild_assistDB> row = JsonDB::Get_guild_assistDB(item->itemNo);
    node()->setActive(bool(row));
    if (!row)
        return;
    name_lbl->setText(row->_name);
    showItem(item_tf, row->_item_id);
    progress->RefreshBar(item->bargainNum, row->_bargain_num);
    canBuy_lbl->setText(fmt::format("{}{}[-]/{}", item->remainBuyNum < 1 ? "[FF0000]" : "[00FF00]",
                                    int32_t(item->remainBuyNum), row->_buy_num));
    SetBtn();
    SetInviteBtn();
}

// Returns the price after so many bargains. The table may not have a price for each; then the last
// one holds.
static int64_t priceAfter(const guild_assistDB& row, int32_t bargains)
{
    // With three prices in the table, five bargains give the third one, and no bargains give the
    // old price.
    const int32_t known = std::min(bargains, row._bargain_price.size());
    return known < 1 ? row._old_price : row._bargain_price[known - 1]._value;
}

void guildShopItemData::SetBtn()
{
    const guild_assistDB& row = *JsonDB::Get_guild_assistDB(info->itemNo);
    const float lowest = float(priceAfter(row, row._bargain_num));
    // Tells how many tenths of the old price remain after all bargains, not after those made so
    // far: 60 of 200 gives 3. In the default rounding mode halves go to the even number, so 50 of
    // 200 gives 2. Without an old price the result is 10.
    const auto tenths =
        int32_t(std::nearbyint(row._old_price > 0 ? lowest / float(row._old_price) * 10 : 10));
    const bool isLowest = info->bargainNum >= row._bargain_num, isLeft = info->remainBuyNum > 0;
    newPrice_lbl->setText(std::to_string(priceAfter(row, info->bargainNum)));
    oldPrice_lbl->setText(std::to_string(row._old_price));
    discound_lbl->setText(Global::GetTip("WishingTree_p_4", tenths));
    discound_lbl->node()->setActive(isLowest);
    desp_lbl->setText(isLowest ? Global::GetTip("GUILD_HELP_DESP2")
                               : Global::GetTip("GUILD_HELP_DESP", tenths));
    buy_btn->setActive(isLeft);
    none_go->setActive(!isLeft);
    invite_btn->setActive(!isLowest && isLeft);
}

void guildShopItemData::BuyClick()
{
    buy(info->itemNo);
}

static constexpr int32_t invitePause = 30;

// Seconds still to wait: a moment 20 seconds ahead gives 20, one that has passed gives 0, and one
// an hour ahead gives 30.
static int32_t secondsUntil(const Text& localTime)
{
    const int64_t moment =
        TimeFormatHelper::ConvertDateTimeSecondInt(TimeFormatHelper::StringToDateTime(localTime));
    return int32_t(std::clamp<int64_t>(moment - Clock::unixSeconds(), 0, invitePause));
}

// Greys the button for half a minute after an invitation. The device keeps the time, so that
// closing the panel is no way round it. Even if the clock is set back, the wait is never longer
// than that.
void guildShopItemData::SetInviteBtn()
{
    const Text until = Settings::getText(std::to_string(info->itemNo));
    const int32_t left = until.empty() ? 0 : secondsUntil(until);
    // If the row now holds another item, the former count-down must not go on, or InviteClick
    // would keep refusing. When the new one ends, this method runs again and takes the grey away.
    untilInvite.stop();
    Global::SetGreyRecursively(invite_btn, left > 0);
    if (left > 0)
        untilInvite.start(left, [](int32_t) {}, {this, &guildShopItemData::SetInviteBtn});
}

// The running count-down is what refuses a second invitation. The end of the pause is stored
// first, since SetInviteBtn reads it back under the same key to start that count-down.
void guildShopItemData::InviteClick()
{
    if (untilInvite.running())
        return Global::Alert("HelpBtnTip", true);
    const auto request = make<GameActivity2::c_s_guildAssist_invite>();
    request->itemNo = info->itemNo;
    Global::SendLuaMsg("GameActivity", 981, request);
    Settings::set(std::to_string(info->itemNo),
                  momentText(Clock::toLocal(Clock::unixSeconds() + invitePause)));
    SetInviteBtn();
}

void guildListItemData::SetData(const Ref<GameActivity2::AssistData>& call, int32_t canNum)
{
    if (!call)
        return;
    id = call->id;
    canHelp = canNum;
    const Ref<guild_assistDB> row = JsonDB::Get_guild_assistDB(call->itemNo);
    node()->setActive(bool(row));
    if (!row)
        return;
    name_lbl->setText(StringHelper::GetShortName(call->roleName));
    oldPrice_lbl->setText(std::to_string(row->_old_price));
    showItem(item_tf, row->_item_id);
    progress->RefreshBar(call->bargainNum, row->_bargain_num);
}

void guildListItemData::HelpClick()
{
    if (canHelp < 1)
        return Global::Alert("ON_HELPNUM", true);
    help(id);
}

void Bargains::onCreate()
{
    listen(61, 90, &Bargains::showShop);
    listen(61, 92, &Bargains::showCalls);
    listen(InterMsg::InterProtocol::cResListGuildMember, &Bargains::askForCalls);
}

void Bargains::askForShop()
{
    // Nothing is asked while the tab is closed, so ShopClick has to call showTab first.
    if (shop_go->active())
        requestEachDay(this, [] { Global::SendLuaMsg("GameActivity", 980); });
}

void Bargains::askForCalls()
{
    if (list_go->active())
        requestEachDay(this, [] { Global::SendLuaMsg("GameActivity", 982); });
}

// 201342 opens the calls and any other set value the shop; an empty one leaves the tabs as they
// are.
void Bargains::Init(const Value& param)
{
    constexpr int32_t callsOfMembers = 201342;
    if (param == Value(callsOfMembers))
        ListClick();
    else if (param)
        ShopClick();
}

void Bargains::showTab(bool isShop)
{
    // Whichever list arrives next uses this up and scrolls to its top; later updates leave the
    // scroll position alone.
    isNewTab = true;
    shop_go->setActive(isShop);
    list_go->setActive(!isShop);
    markTabs({shop_btn, list_btn}, isShop ? 0 : 1);
}

void Bargains::ShopClick()
{
    if (shop_go->active())
        return;
    showTab(true);
    helpNum_lbl->setText("[FEF4E0FF]" + Global::GetTip("GUILD_HELP_DOWNTIP"));
    askForShop();
}

void Bargains::ListClick()
{
    if (list_go->active())
        return;
    showTab(false);
    helpNum_lbl->setText("");
    askForCalls();
}

// Sorts first the items that are still for sale, and among these first the ones whose price has
// come down furthest.
static auto orderOf(const BargainItem& item)
{
    const Ref<guild_assistDB> row = JsonDB::guild_assistDBDict.get(item->itemNo);
    const float progress =
        row && row->_bargain_num > 0 ? float(item->bargainNum) / float(row->_bargain_num) : 0;
    // False sorts before true, so sold-out items go last. Progress is negated to put the furthest
    // first: 8 of 10 gives -0.8 and comes before 3 of 10 with -0.3. The number settles ties.
    return std::tuple(item->remainBuyNum < 1, -progress, int32_t(item->itemNo));
}

void Bargains::showShop(const Ref<GameActivity2::s_c_guildAssist_shop_data>& shop)
{
    const List<BargainItem> items = shop->itemList.clone();
    items.sort([](const BargainItem& a, const BargainItem& b) { return orderOf(a) < orderOf(b); });
    showRows(shopItem_grid, shopItem, items,
             [this](guildShopItemData& row, const BargainItem& item) {
                 row.buy = {this, &Bargains::offer};
                 row.SetData(item);
                 // priceOf and buy read the item from here, so each message has to bring it up to
                 // date.
                 goods.set(item->itemNo, item);
             });
    if (std::exchange(isNewTab, false))
        shopItem_sv->resetPosition();
    if (!timeLeft.running())
        timeLeft.start(shop->remainTime, time_lbl, {}, timeLeftText);
}

void Bargains::showCalls(const Ref<GameActivity2::s_c_guildAssist_bargain_list>& calls)
{
    const int32_t left = calls->remainBargainNum;
    // A help counts as done when the number left has dropped since the last message, say from 3 to
    // 2. The first message has nothing to compare with. The comparison has to come before canHelp
    // is overwritten.
    if (canHelp && left < *canHelp) {
        helping.answered();
        Global::Alert("HELP_SUCCESS", true);
    }
    canHelp = left;
    // Both tabs share this label, so a late answer mustn't replace the shop's tip.
    if (list_go->active())
        helpNum_lbl->setText("[FEF4E0FF]" + Global::GetTip("GUILD_HELPNUM", left));
    showRows(listItem_grid, helpItem, calls->bargainList,
             [&](guildListItemData& row, const Ref<GameActivity2::AssistData>& call) {
                 row.help = {this, &Bargains::help};
                 row.SetData(call, left);
             });
    if (std::exchange(isNewTab, false))
        listItem_sv->resetPosition();
    showRows<Node>(log_grid, logItem, calls->records,
                   [](Node& line, const Text& words) { line.component<Label>()->setText(words); });
}

std::optional<int64_t> Bargains::priceOf(int32_t number) const
{
    const BargainItem item = goods.get(number);
    return item && item->remainBuyNum > 0
               ? std::optional(priceAfter(*JsonDB::Get_guild_assistDB(number), item->bargainNum))
               : std::nullopt;
}

void Bargains::offer(int32_t number)
{
    if (!priceOf(number))
        return Global::Alert("GUILDHELP_NOBUYNUM", true);
    // Hands over a function and not a fixed price, so that calling it again takes in bargains made
    // meanwhile.
    askToBuy(JsonDB::Get_guild_assistDB(number)->_name, [=, this] { return priceOf(number); },
             {this, [=, this] { buy(number); }});
}

void Bargains::buy(int32_t number)
{
    // The number left is part of the key. With 3 left, repeated clicks meet the same slot; once an
    // update says 2, the next purchase gets a slot of its own.
    if (!buying[{number, goods.at(number)->remainBuyNum}].ask())
        return;
    const auto request = make<GameActivity2::c_s_guildAssist_buy>();
    request->itemNo = number;
    Global::SendLuaMsg("GameActivity", 984, request);
}

void Bargains::help(int32_t call)
{
    // One slot serves the calls of all members; showCalls frees it.
    if (!helping.ask())
        return;
    const auto request = make<GameActivity2::c_s_guildAssist_bargain>();
    request->id = call;
    Global::SendLuaMsg("GameActivity", 983, request);
}

void Bargains::HelpClick()
{
    Global::ShowHelp(202);
}
