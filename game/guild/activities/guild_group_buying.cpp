/*
 * Shows a guild's group-buying offer: the list of gifts, the chosen gift's price, and the rewards
 * that depend on how many members have bought it. Server data lands in showGifts, which keeps a
 * sorted copy in `gifts`; the drawing methods combine it with the table row of the same id, which
 * supplies names, prices and rewards. Claims and purchases pass through slots before a request is
 * sent. The answer to a claim is written back into `gifts` and drawn from there.
 */
#include "guild/activities/guild_group_buying.h"

#include "config/json_db.h"
#include "config/table_text.h"
#include "core/global.h"
#include "core/scene/transform_helpers.h"
#include "core/text/parse.h"
#include "core/text/time_format.h"
#include "core/time/new_day.h"
#include "guild/activities/offers.h"
#include "items/cells/item_cells.h"
#include "messages/GameActivity2.h"
#include "tables/guild_groupBuyDB.h"
#include "tables/itemdefDB.h"
#include "ui/color_format_helper.h"
#include "ui/kit/award_button.h"
#include "ui/kit/common_picture.h"
#include "ui/kit/show_rows.h"

using GroupBuying = GuildGroupBuyingPanelData;
using GroupStep = Ref<GameActivity2::GroupBuyNode>;

static constexpr int32_t toBuy = 0, bought = 2;  // states of a gift

// Lights the red point on a gift's tag. It is worked out from the steps each time the tags are
// drawn, so a claimed reward clears it without a separate flag.
static bool hasAwardToClaim(const GameActivity2::SingleGiftData& gift)
{
    return std::ranges::any_of(gift.groupBuyList.view(), [](const GroupStep& step) {
        return awardOf(step->awardState) == Award::ToClaim;
    });
}

void GuildGroupBuyingTagItemData::InitData(const Ref<GameActivity2::SingleGiftData>& gift)
{
    // The id and the red point come from the server's data, so they are set even when the table
    // has no row for this gift.
    id = gift->id;
    redPoint_go->setActive(hasAwardToClaim(*gift));
    const Ref<guild_groupBuyDB> row = JsonDB::Get_guild_groupBuyDB(id);
    if (!row)
        return;
    // The current price in tenths of the old one, cut to a whole number below: 75 instead of 100
    // gives 7.5 and is shown as 7. An old price of zero would divide by zero, so it counts as no
    // discount, which is 10.
    const float tenths =
        row->_old_price > 0 ? 10.f * float(row->_cur_price) / float(row->_old_price) : 10;
    name_lbl->setText(row->_name);
    oriPrice_lbl->setText(Global::GetTip("P&U_G_B_T_I&2", row->_old_price));
    prePrice_lbl->setText(Global::GetTip("P&U_G_B_T_I&3", row->_cur_price));
    discount_lbl->setText(Global::GetTip("P&U_G_B_T_I&1", int32_t(tenths)));
    showCommonPicture(icon_tex, row->_tag_icon);
}

void GuildGroupBuyingTagItemData::ItemClick()
{
    clicked(id);
}

void GuildGroupBuyingAwardItemData::InitData(int32_t gift, const GroupStep& step, int32_t buyers)
{
    index = step->index;
    showAward({getAward_btn, redPoint_go, hasGet_go}, awardOf(step->awardState));
    const Ref<guild_groupBuyDB> row = JsonDB::Get_guild_groupBuyDB(gift);
    // Both texts hold one entry per step, separated by semicolons, and the step's index counts
    // from 1: with "10;20;30", step 2 needs 20 buyers. Each list is checked against its own
    // length, so a missing entry leaves the labels or the rewards empty rather than reading past
    // the end.
    const List<Text> needed = TableText::entries(row ? row->_group_member : "", ';');
    const List<Text> awards = TableText::entries(row ? row->_front_show_group_award : "", ';');
    const bool isKnown = isWithin(index, 1, needed.size());
    const int32_t members = isKnown ? StringExpand::BQToInt(needed[index - 1]) : 0;
    desc_lbl->setText(isKnown ? Global::GetTip("P&U_G_B_A_I&3", members) : "");
    titleProgress_lbl->setText(
        isKnown ? Global::GetTip("P&U_G_B_A_I&2", members,
                                 ColorFormatHelper::GetEnoughColorHex(buyers >= members, true) +
                                     std::to_string(buyers) + "[-]",
                                 members)
                : "");
    showRewards(award_grid,
                isWithin(index, 1, awards.size())
                    ? Rewards(Global::ParseAwardMsg(StringExpand::BQToInt(awards[index - 1])))
                    : Rewards());
}

void GuildGroupBuyingAwardItemData::GetAwardClick()
{
    claim(index);
}

void GroupBuying::onCreate()
{
    listen(61, 80, &GroupBuying::showGifts);
    listen(61, 81, &GroupBuying::takeResult);
    requestEachDay(this, [] { Global::SendLuaMsg("GameActivity", 970); });
}

void GroupBuying::showGifts(const Ref<GameActivity2::s_c_groupBuy_base_data>& offer)
{
    gifts = offer->giftList.clone();
    gifts.sort([](const Gift& a, const Gift& b) { return a->id < b->id; });
    // A refreshed offer keeps the player's choice if that gift is still there. Otherwise the gift
    // with the lowest id is taken, or 0 when there are none.
    if (!shownGift())
        chosen = gifts.empty() ? 0 : int32_t(gifts[0]->id);
    showTags();
    choose(chosen);
    if (!hasAskedByItself(this))
        for (const Ref<ScrollView>& list : {tagItem_sv, topAward_sv, awardItem_sv})
            list->resetPosition();
    // The old countdown is stopped first, so an offer with no time left doesn't leave it running.
    timeLeft.stop();
    if (offer->remainTime > 0)
        timeLeft.start(offer->remainTime, countTime_lbl,
                       {this,
                        [this] {
                            countTime_lbl->setText(Global::GetTip(
                                "P&U_G_B_P&1", TimeFormatHelper::ConvertTime(0, true)));
                        }},
                       timeLeftText);
}

void GroupBuying::showTags()
{
    showRows(tagItem_grid, GuildGroupBuyingTagItem_pref, gifts,
             [this](GuildGroupBuyingTagItemData& tag, const Gift& gift) {
                 tag.clicked = {this, &GroupBuying::choose};
                 tag.select_go->setActive(gift->id == chosen);
                 tag.InitData(gift);
             });
}

GroupBuying::Gift GroupBuying::find(int32_t id) const
{
    for (const Gift& gift : gifts)
        if (gift->id == id)
            return gift;
    return nullptr;
}

void GroupBuying::choose(int32_t id)
{
    // showGifts calls this with the id already chosen. The details are then drawn again, but the
    // reward lists keep their scroll position, which is reset when the gift really changes.
    const bool isAnother = std::exchange(chosen, id) != id;
    for (const auto& tag : shownRows<GuildGroupBuyingTagItemData>(tagItem_grid))
        tag->select_go->setActive(tag->id == chosen);
    const Gift gift = shownGift();
    if (!gift)
        return;
    buyNum_lbl->setText(Global::GetTip("P&U_G_B_P&2", int32_t(gift->buyMemberNum)));
    showPrice(gift);
    showSteps(gift);
    if (!isAnother)
        return;
    topAward_sv->resetPosition();
    awardItem_sv->resetPosition();
}

void GroupBuying::showPrice(const Gift& gift)
{
    const Ref<guild_groupBuyDB> row = JsonDB::Get_guild_groupBuyDB(gift->id);
    if (!row)
        return;
    itemTitle_lbl->setText(row->_name);
    showCommonPicture(itemTitle_tex, row->_title_icon);
    showRewards(topAward_grid, Global::ParseAwardMsg(row->_front_show_single_award));
    constexpr float besideTheCoin = 12;
    // A bought gift shows a text in place of the price. The coin is hidden then, so the label
    // moves from 12 back to 0.
    const bool isBought = gift->buyAwardState == bought;
    buy_btn->setActive(true);
    showClaimed(buy_btn, isBought);
    needMoneyIcon_spr->node()->setActive(!isBought);
    needMoney_lbl->setText(isBought ? Global::GetTip("P&U_G_B_P&4")
                                    : std::to_string(row->_cur_price));
    TransformUtil::SetX(needMoney_lbl->node(), isBought ? 0 : besideTheCoin);
    if (const Ref<itemdefDB> money = JsonDB::Get_itemdefDB(row->_cost_item_id))
        needMoneyIcon_spr->setSpriteName(std::to_string(money->_icon_id));
}

// Lists the rewards for many buyers: first those that can be claimed, then those still to come.
void GroupBuying::showSteps(const Gift& gift)
{
    // Sorting a copy leaves the gift's own list in its order, while the steps themselves are still
    // those that takeResult updates.
    const List<GroupStep> steps = gift->groupBuyList.clone();
    steps.sort([](const GroupStep& a, const GroupStep& b) {
        return std::pair(awardOf(a->awardState), int32_t(a->index)) <
               std::pair(awardOf(b->awardState), int32_t(b->index));
    });
    showRows(awardItem_grid, GuildGroupBuyingAwardItem_pref, steps,
             [&](GuildGroupBuyingAwardItemData& row, const GroupStep& step) {
                 row.claim = {this, &GroupBuying::claim};
                 row.InitData(gift->id, step, gift->buyMemberNum);
             });
}

void GroupBuying::claim(int32_t step)
{
    const Gift gift = shownGift();
    // The state is looked up again at the tap, as the row may be out of date. It is tested before
    // claiming.ask(), so that a tap with nothing to claim doesn't take up the slot.
    const bool canClaim =
        gift && std::ranges::any_of(gift->groupBuyList.view(), [&](const GroupStep& it) {
            return it->index == step && awardOf(it->awardState) == Award::ToClaim;
        });
    if (!canClaim || !claiming.ask())
        return;
    const auto request = make<GameActivity2::c_s_groupBuy_get_award>();
    request->id = gift->id;
    request->index = step;
    Global::SendLuaMsg("GameActivity", 971, request);
}

// The player may have gone on to another gift by now. Then only the list of gifts is drawn again.
void GroupBuying::takeResult(const Ref<GameActivity2::s_c_groupBuy_get_award>& result)
{
    claiming.answered();
    // Both ids must match, since step indexes repeat from gift to gift. The tags are drawn after
    // this, because their red points depend on the new state.
    for (const Gift& gift : gifts)
        for (const GroupStep& step : gift->groupBuyList)
            if (gift->id == result->id && step->index == result->index)
                step->awardState = result->awardState;
    showTags();
    if (chosen == result->id)
        showSteps(shownGift());
}

void GroupBuying::BuyClick()
{
    const Gift gift = shownGift();
    const Ref<guild_groupBuyDB> row = gift ? JsonDB::Get_guild_groupBuyDB(gift->id) : nullptr;
    if (!row || gift->buyAwardState != toBuy)
        return;
    // Looks the gift up by id whenever it is called, because a newer offer may have replaced
    // `gifts` in the meantime. It gives no price once the gift is gone or is no longer for sale to
    // this player.
    const auto price = [this, row, id = int32_t(gift->id)]() -> std::optional<int64_t> {
        const Gift now = find(id);
        return now && now->buyAwardState == toBuy ? std::optional<int64_t>(row->_cur_price)
                                                  : std::nullopt;
    };
    askToBuy(row->_name, price, {this, [this, id = int32_t(gift->id)] { buy(id); }});
}

void GroupBuying::buy(int32_t id)
{
    // Each gift has its own slot, so a purchase that is waiting for its answer doesn't hold up
    // another gift.
    if (!buying[id].ask())
        return;
    const auto request = make<GameActivity2::c_s_groupBuy_buy>();
    request->id = id;
    Global::SendLuaMsg("GameActivity", 972, request);
}

void GroupBuying::HelpClick()
{
    Global::ShowHelp(201);
}
