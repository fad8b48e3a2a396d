/*
 * Lets members give gold, diamonds or things to their guild, and shows how far the guild is from
 * its next level. Each donation follows a Guild_upgradeDB row, which onCreate sorts into goldKind,
 * diamondKind or thingKinds. SetDate and takeNews bring the guild's level and construction to
 * showGrowth, which remembers what it showed last. Donations and level-ups pass mayGive first, so
 * that they go out one at a time: listing is the wait for the page's own question, giving the wait
 * for these requests.
 */
#include "guild/giving/union_donate.h"

#include "config/json_db.h"
#include "core/events/event_bus.h"
#include "core/global.h"
#include "core/time/new_day.h"
#include "economy/recharge/open_recharge.h"
#include "items/cells/item_cells.h"
#include "messages/GuildDonate.h"
#include "net/changed_item.h"
#include "net/inter_client.h"
#include "protocol/inter_protocol.h"
#include "protocol/records/character.h"
#include "protocol/records/item_def.h"
#include "protocol/records/social.h"
#include "tables/Guild_levelDB.h"
#include "tables/Guild_upgradeDB.h"
#include "ui/color_format_helper.h"
#include "ui/kit/questions.h"
#include "ui/kit/show_rows.h"
#include "ui/panels/ui_manager.h"
#include "world/map/current_map.h"
#include "world/map/own_guild.h"

using InterMsg::InterProtocol;

// Without a row the labels are emptied, which is also how chooseThing shows that no thing is
// chosen.
void DonationKind::show(const Ref<Guild_upgradeDB>& kind)
{
    const auto gain = [](const char* key, int32_t points) {
        return Global::GetTip(key) + std::to_string(points);
    };
    construction_lbl->setText(kind ? gain("U_D_L_11087", kind->_get_construction) : "");
    contribution_lbl->setText(kind ? gain("U_D_L_11088", kind->_get_donation) : "");
}

void DonationKind::showPrice(const Ref<Guild_upgradeDB>& kind, int64_t held)
{
    price_lbl->setText(kind
                           ? ColorFormatHelper::GetEnoughColorHex(held >= kind->_item_count, true) +
                                 std::to_string(kind->_item_count) + "[-]"
                           : "");
}

void DonationKind::showTimes(int32_t left)
{
    times_lbl->setText(Global::GetTip("U_D_L_11086", "\n", left));
}

// Values of _type in Guild_upgradeDB. A row with another type is a thing to give.
enum Type : int32_t { GoldType = 1, DiamondType };
// The kinds of news from the server. They decide how the bar moves.
enum News : int32_t { HasChanged, Opens, HasRisen };

static bool isHeld(const Guild_upgradeDB& thing)
{
    return InterMsg::InterItemDef::GetItemNumInBag(thing._item_id) >= thing._item_count;
}

static void showTip(int32_t item)
{
    Global::ShowItemTips(item);
}

void UnionDonateData::onCreate()
{
    // The first gold row and the first diamond row are kept, and later ones of these types are
    // passed over. The sorting has to come before the calls below, which show the rows.
    for (const auto& [key, kind, removed] : JsonDB::Guild_upgradeDBDict)
        if (kind->_type != GoldType && kind->_type != DiamondType)
            thingKinds.add(kind);
        else if (Kind& own = kind->_type == GoldType ? goldKind : diamondKind; !own)
            own = kind;

    listen(33, 0, &UnionDonateData::SetDate);
    listen(InterProtocol::cResGetGuildInfo, &UnionDonateData::takeNews);
    listen(InterProtocol::cNotifyGuildLevel, &UnionDonateData::askAnew);
    listen(InterProtocol::cNotifyItemChange, &UnionDonateData::changeItem);
    listen(InterProtocol::cNotifyGameMoneyChange, &UnionDonateData::FreshMoney);
    title->setText(Global::GetTip("U_D_L_11082"));
    mBar->setFillAmount(0);
    gold->show(goldKind);
    diamonds->show(diamondKind);
    FreshMoney();
    showThings();
    requestEachDay(this, [this] {
        // The wait starts before the message goes out, since SetDate uses it to recognise the
        // answer.
        listing.ask();
        Global::mInterClient->LuaMsg("guild_donate", 100, "");
    });
}

void UnionDonateData::FreshMoney()
{
    const Ref<InterMsg::InterCharacter> self = world::self();
    gold->showPrice(goldKind, self->mGold);
    diamonds->showPrice(diamondKind, self->mDiamond);
}

void UnionDonateData::showThings()
{
    showRows<Node>(needItemGrid, ItemBlueprint, thingKinds, [this](Node& cell, const Kind& kind) {
        showCost(Ref<Node>(&cell), kind->_item_id, kind->_item_count, [&](ItemParam& icon) {
            // kind is captured by value because a tap comes after the loop over the rows has
            // ended.
            icon.BgClick = {Ref(this), [this, kind](const auto&) { clickThing(kind); }};
        });
    });
    AutoSelectItem();
}

// A first tap on a thing chooses it, the next one shows its tip.
void UnionDonateData::clickThing(const Kind& kind)
{
    if (kind != usedPrayInfo)
        chooseThing(kind);
    else if (kind->_item_id > 0)
        showTip(kind->_item_id);
}

// Null takes the choice back and hides the mark. Otherwise kind has to come from thingKinds, since
// its index there is also the index of its row in the grid.
void UnionDonateData::chooseThing(const Kind& kind)
{
    usedPrayInfo = kind;
    things->show(kind);
    Selected->setActive(bool(kind));
    if (!kind)
        return;
    Selected->setParent(shownRows(needItemGrid)[thingKinds.indexOf(kind)]);
    Selected->setLocalPosition({});
}

// The chosen thing stays chosen while the player can give it. If he can't, the first thing that he
// can give is chosen.
void UnionDonateData::AutoSelectItem()
{
    if (usedPrayInfo && isHeld(*usedPrayInfo))
        return;
    // If A needs 5 with 3 held, and B needs 2 with 4 held, B replaces A. If nothing can be given,
    // an earlier choice stays, and without one the first thing is taken.
    for (const Kind& kind : thingKinds)
        if (isHeld(*kind))
            return chooseThing(kind);
    if (!usedPrayInfo)
        chooseThing(thingKinds.empty() ? nullptr : thingKinds[0]);
}

void UnionDonateData::changeItem(const ChangedItem& change)
{
    if (change.fromServer)
        AutoSelectItem();
}

void UnionDonateData::SetDate(const Ref<GuildDonate::Msg_S2C_GuildDonateInfo>& state)
{
    // Has to be read before listing.answered() ends the wait. An awaited Opens state answers the
    // page's question and leaves giving alone. Another state, for example HasRisen, ends the wait
    // in giving too.
    const bool answersList = listing.isAwaited() && state->nType == Opens;
    listing.answered();
    if (!answersList)
        giving.answered();
    showGrowth(state->nType, state->nGuildLevel, state->nGuildStruction);
    gold->showTimes(state->nGoldDonationTimes);
    diamonds->showTimes(state->nDiamondDonationTimes);
    things->showTimes(state->nItemDonationTimes);
    RefreshRedpoint(*state);
}

void UnionDonateData::takeNews()
{
    if (const Ref<InterMsg::InterGuild> guild = OwnGuild::record())
        showGrowth(HasChanged, guild->mLevel, guild->mGuildStruction);
}

void UnionDonateData::askAnew()
{
    OwnGuild::ask();
}

void UnionDonateData::showGrowth(int32_t type, int32_t level, int32_t construction)
{
    const Ref<Guild_levelDB> row = JsonDB::Get_Guild_levelDB(level);
    const std::pair growth(level, construction);
    // The same growth can come through both SetDate and takeNews. The second one is dropped, since
    // SetBar would cut short the run that the first began. A level without a row leaves the page
    // as it was.
    if (!row || growth == shownGrowth)
        return;
    shownGrowth = growth;
    const auto levelText = [](int32_t number) {
        return std::to_string(number) + Global::GetTip("G_10437");
    };
    // Without a row for the next level the guild is at the highest one. Its own text says so, the
    // next level is hidden, and the construction is shown as a bare number.
    const Ref<Guild_levelDB> next = JsonDB::Guild_levelDBDict.get(level + 1);
    level_lbl->setText(levelText(level) + (next ? "" : Global::GetTip("U_D_L_11083")));
    places_lbl->setText(std::to_string(row->_member_count));
    next_go->setActive(bool(next));
    if (next) {
        nextLevel_lbl->setText(levelText(next->_level));
        nextPlaces_lbl->setText(std::to_string(next->_member_count));
    }

    const auto [text, share] = OwnGuild::growth(level, construction);
    struction_lbl->setText(
        Global::GetTip("U_D_L_11084", next ? text : std::to_string(construction)));
    SetBar(type, std::clamp(share, 0.f, 1.f));
}

static Ref<Tween> fill(const Ref<Sprite>& bar, float from, float to, float seconds)
{
    return make<Tween>(
        bar, seconds, [=](float way) { bar->setFillAmount(std::lerp(from, to, way)); },
        Ease::Linear);
}

void UnionDonateData::SetBar(int32_t type, float share)
{
    // Two runs at once would both set the fill. The new one starts from where the old one was
    // stopped.
    if (barRun)
        barRun->kill();
    const float now = mBar->fillAmount();
    // After a rise from 0.8 to 0.3 the bar fills to 1 and then falls to 0.3, in 0.1 seconds each.
    // With HasChanged a larger share is reached in 0.2 seconds, and a smaller or equal one is set
    // at once.
    if (type == HasRisen)
        barRun =
            make<Sequence>()->append(fill(mBar, now, 1, 0.1f))->append(fill(mBar, 1, share, 0.1f));
    else if (type == Opens || share <= now)
        mBar->setFillAmount(share);
    else
        barRun = fill(mBar, now, share, 0.2f);
}

void UnionDonateData::RefreshRedpoint(const GuildDonate::Msg_S2C_GuildDonateInfo& state)
{
    gold->redPoint_go->setActive(state.nGoldDonationTimes > 0 && goldKind &&
                                 world::self()->mGold >= goldKind->_item_count);
    things->redPoint_go->setActive(
        state.nItemDonationTimes > 0 &&
        std::ranges::any_of(thingKinds.view(), [](const Kind& kind) { return isHeld(*kind); }));
}

// Returns false while an answer is awaited, also the one to the page's own question: the page
// before may have sent a donation.
bool UnionDonateData::mayGive()
{
    // A true result has already begun the wait in giving, so the caller has to send its request.
    return listing.isAwaited() ? listing.ask() : giving.ask();
}

void UnionDonateData::SendDonateMsg(const Kind& kind)
{
    // kind is tested first, so that a missing row doesn't begin a wait with nothing sent.
    if (!kind || !mayGive())
        return;
    const auto gift = make<GuildDonate::Msg_C2S_GuildDonate>();
    gift->nType = kind->_type;
    gift->nCount = kind->_item_count;
    Global::SendLuaMsg("guild_donate", 101, gift);
}

void UnionDonateData::Gold_Click()
{
    showTip(InterMsg::InterItemDef::ITEM_GOLD_ID);
}

void UnionDonateData::Diamond_Click()
{
    openRecharge();
}

void UnionDonateData::GoldDonate_Click()
{
    SendDonateMsg(goldKind);
}

void UnionDonateData::DiamondDonate_Click()
{
    // The question names the count from the row, so without a row nothing is asked. mayGive is
    // consulted when the player has agreed, not when the question opens.
    if (diamondKind)
        askWhile(this, isPopWindow, Global::GetTip("p_10212", diamondKind->_item_count),
                 {this, [this] { SendDonateMsg(diamondKind); }});
}

void UnionDonateData::ItemDonate_Click()
{
    SendDonateMsg(usedPrayInfo);
}

void UnionDonateData::LevelUp_Click()
{
    if (mayGive())
        Global::mInterClient->LuaMsg("guild_donate", 102, "");
}

void UnionDonateData::Close_Click()
{
    UIManager::Close("uniondonate");
}
