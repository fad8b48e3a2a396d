/*
 * Holds the packaged tables to what they promise the player. One fixture gathers, for each
 * function number, the set of items that shops, dungeons, bosses, hunts and workshops bring, and
 * its tests look up the items' tips and the equipment's upgrades there. The other fixture works
 * out the least price in silver of whatever can be bought or made without limit, and compares it
 * with the most that the thing can bring. That price list is filled once, in the constructor, and
 * the tests after that just read it.
 */
#include "items/item_source.h"

#include "assets/cache/package_only.h"
#include "config/table_text.h"
#include "core/text/parse.h"
#include "economy/purchase/goods_offer.h"
#include "equipment/fusion/material_system_logic.h"
#include "sandbox/bosses/lairs.h"
#include "sandbox/items/belongings_server.h"
#include "tables/CrackToolDB.h"
#include "tables/EquipImproveDB.h"
#include "tables/EquipUpgradeDB.h"
#include "tables/FusionSystemDB.h"
#include "tables/FusionTypeSystemDB.h"
#include "tables/GodPowerShopDB.h"
#include "tables/MountBossDB.h"
#include "tables/NewGMShopItemCfgDB.h"
#include "tables/common_front_award_showDB.h"
#include "tables/copy_common_configDB.h"
#include "tables/equip_treasure_huntDB.h"
#include "tables/itemRecyclePriceDB.h"
#include "tables/jinjie_fb_configDB.h"
#include "tables/jyfb_configDB.h"
#include "tables/mondefDB.h"
#include "tables/shopDB.h"
#include "tables/shop_itemDB.h"
#include "tables/supreme_bossDB.h"
#include "tables/tokenShop_itemDB.h"
#include "tables/zdfb_configDB.h"
#include "tests/kit/kit_test.h"

namespace {

using Items = std::set<int32_t>;

// The items that the local world's shops, dungeons, bosses and workshops can bring, by the function
// that leads there.
struct ItemSources : KitTest {
    enum Function {
        Fusion = 1047,
        Advance = 1051,
        Improvement = 1052,
        Exchange = 1033,
        Dungeons = 1131,
        Auction = 1160,
        Mall = 1227,
        Bosses = 1236,
        Premium = 1337,
        PieceFusion = 1301,
        DragonShop = 1310,
        TreasureHunt = 1343,
        DragonHunt = 134302,
        GodPowerShop = 2215,
    };

    ItemSources() { usePackagedTables(); }

    // Looks up the shop of each row of goods and keeps the item if the shop exists and passes the
    // test. Goods whose shop has no row are skipped before `isShop` is called.
    static Items soldAt(auto&& isShop)
    {
        Items sold;
        for (const auto& goods : JsonDB::shop_itemDBDict.values())
            if (const Ref<shopDB> shop = JsonDB::shopDBDict.get(goods->_shopid);
                shop && isShop(*shop))
                sold.insert(goods->_itemid);
        return sold;
    }
    static Items inDungeons()
    {
        Items won;
        // An award of zero or less stands for no award and adds nothing. For the others just the
        // first entry of `_award` is read, so that list must not be empty.
        const auto add = [&](int32_t award) {
            if (award > 0)
                for (const auto& [type, count, bound] :
                     JsonDB::Get_common_front_award_showDB(award)->_award.front()->_value)
                    won.insert(type);
        };
        for (const auto& dungeon : JsonDB::jinjie_fb_configDBDict.values())
            add(dungeon->_front_awards);
        for (const auto& dungeon : JsonDB::zdfb_configDBDict.values())
            add(dungeon->_front_awards);
        // A floor names two awards, and an item counts if either of them shows it.
        for (const auto& floor : JsonDB::copy_common_configDBDict.values()) {
            add(floor->_front_first_finish_awards);
            add(floor->_front_daily_finish_awards);
        }
        // This table holds its items as text, not as the number of an award. Each entry is a box,
        // '#' parts the items in it, and the first field of an item is its type:
        // "5001,2,1#5002,1,0" adds 5001 and 5002.
        for (const auto& dungeon : JsonDB::jyfb_configDBDict.values())
            for (const Text& box : TableText::entries(dungeon->_awards))
                for (const Text& item : TableText::entries(box, '#'))
                    won.insert(BQUtil::ParseInt(TableText::entries(item, ',')[0]));
        return won;
    }
    static Items fromBosses()
    {
        Items dropped;
        // Goes from the lair to its monster and from there to the drops. The type is the first
        // field of a drop, so "5001;1;30" adds 5001, however small its chance is.
        for (const sandbox::Lair& lair : sandbox::lairs())
            for (const Text& drop :
                 TableText::entries(JsonDB::Get_mondefDB(lair.monster)->_drop_id))
                dropped.insert(BQUtil::ParseInt(TableText::entries(drop, ';')[0]));
        return dropped;
    }
    // Returns what a treasure hunt can bring. Each draw also brings an item of the type `points`.
    static Items fromHunt(int32_t hunt, int32_t points)
    {
        Items won{points};
        const Ref<equip_treasure_huntDB> row = JsonDB::Get_equip_treasure_huntDB(hunt);
        // Both lists count alike, since a tip promises that an item can be won, not how likely
        // that is.
        for (const auto& prizes : {row->_normal_award_show, row->_better_award_show})
            for (const auto& prize : prizes)
                won.insert(prize._key);
        return won;
    }
    // Tests the type of the formula, not that of the product, and collects what the formula makes.
    static Items fused(auto&& isListed)
    {
        Items made;
        for (const auto& formula : JsonDB::FusionSystemDBDict.values())
            if (isListed(formula->_type))
                made.insert(formula->_mergeID);
        return made;
    }
    // The column is a pointer to a member, so one function serves tables whose rows have nothing
    // in common but a column of item types.
    static Items each(const auto& table, auto column)
    {
        Items types;
        for (const auto& entry : table.values())
            types.insert((*entry).*column);
        return types;
    }
    static std::map<int32_t, Items> all()
    {
        Items premium = each(JsonDB::NewGMShopItemCfgDBDict, &NewGMShopItemCfgDB::_itemId);
        premium.merge(each(JsonDB::tokenShop_itemDBDict, &tokenShop_itemDB::_itemId));
        // An item can be consigned if its own row gives it a tag above zero; no shop table is
        // asked.
        Items consigned;
        for (const auto& item : JsonDB::itemdefDBDict.values())
            if (item->_tag_items_type > 0)
                consigned.insert(item->_item_id);
        // A formula counts as ordinary fusion if its type has a row of its own among the fusion
        // types.
        const auto hasHeading = [](int32_t type) {
            return JsonDB::FusionTypeSystemDBDict.get(type) != nullptr;
        };
        // The second hunt is needed twice: alone for DragonHunt, and as a part of TreasureHunt. It
        // is copied into `hunted` with insert, so `dragons` stays whole for its own entry.
        const Items dragons = fromHunt(2, 19038);
        Items hunted = fromHunt(1, 19013);
        hunted.insert(dragons.begin(), dragons.end());
        return {
            {Fusion, fused(hasHeading)},
            {PieceFusion, fused([](int32_t type) { return type >= 200; })},
            {Advance, each(JsonDB::EquipUpgradeDBDict, &EquipUpgradeDB::_next_equip_id)},
            {Improvement, each(JsonDB::EquipImproveDBDict, &EquipImproveDB::_next_equip_id)},
            {Exchange, soldAt([](const shopDB& shop) { return shop._mallType == 2; })},
            {Dungeons, inDungeons()},
            {Auction, consigned},
            {Mall, soldAt([](const shopDB& shop) { return shop._mallType == 1; })},
            {Bosses, fromBosses()},
            {Premium, premium},
            {DragonShop, soldAt([](const shopDB& shop) { return shop._shopid == 18; })},
            {TreasureHunt, hunted},
            {DragonHunt, dragons},
            {GodPowerShop, each(JsonDB::GodPowerShopDBDict, &GodPowerShopDB::_itemId)},
        };
    }
};

TEST_F(ItemSources, HaveWhatTheTipsSay)
{
    // Gathered once before the loop, because it walks through whole tables and the result is the
    // same for each item.
    const std::map<int32_t, Items> sources = all();
    const auto expectAmong = [](const Items& goods, const itemdefDB& item, const Text& entry) {
        EXPECT_TRUE(goods.contains(item._item_id))
            << item._item_id << " " << item._name << ": " << entry;
    };
    for (const auto& item : JsonDB::itemdefDBDict.values())
        for (const Text& entry : TableText::entries(item->_button_name)) {
            const ItemSource source = ItemSource::parse(entry);
            // A tip may lead to a function that has no set here. Such a tip isn't checked, and
            // `at` is reached just for keys that exist.
            if (sources.contains(source.function))
                expectAmong(sources.at(source.function), *item, entry);
            // A tip with data for a purchase is checked a second time, against the very shop that
            // it names, even if its function has already passed.
            if (!source.buyData)
                continue;
            // The shop is the last of the fields parted by '_', so "7_2_18" means shop 18.
            const int32_t shop = BQUtil::ParseInt(TableText::entries(*source.buyData, '_').back());
            expectAmong(soldAt([=](const shopDB& known) { return known._shopid == shop; }), *item,
                        entry);
        }
}

// Equipment for the eight slots has an id of five digits, which begins with the slot.
TEST_F(ItemSources, EachPieceBelowTheFourthPhaseHasItsNextOne)
{
    // The bounds let through the ids 20001 to 99999, whose first digits 2 to 9 are the eight
    // slots. Pieces of phase 4 and above may be the last of their line and need no row.
    for (const auto& item : JsonDB::itemdefDBDict.values())
        if (item->_item_id > 20000 && item->_item_id < 100000 && item->_phase < 4) {
            EXPECT_TRUE(JsonDB::EquipUpgradeDBDict.get(item->_item_id))
                << item->_item_id << " " << item->_name;
        }
}

// A player who can buy something without limit must not get more for it than he has paid. All
// prices are in silver here.
struct Trade : KitTest {
    // Shop prices have to be noted before the formulas, since what a product costs is reckoned
    // from the costs of its materials.
    Trade()
    {
        usePackagedTables();
        for (const auto& goods : JsonDB::shop_itemDBDict.values()) {
            // Goods in a shop of type 1 are reckoned at the discounted price: the check must hold
            // for the player who pays least. Without a row for the shop the full price counts.
            constexpr int32_t withCard = 9000;
            const Ref<shopDB> shop = JsonDB::shopDBDict.get(goods->_shopid);
            const int32_t price = shop && shop->_type == 1
                                      ? GoodsOffer::discounted(goods->_price, withCard)
                                      : goods->_price;
            // A `_buytimes` of zero means that the purchase has no limit. The price is turned into
            // silver and shared among the pile: 10 bound diamonds for a pile of 4 make 10 * 112 /
            // 4 = 280 for one.
            if (goods->_buytimes == 0 && rates.contains(goods->_moneyid))
                note(goods->_itemid, price * rates.at(goods->_moneyid) / goods->_buypile);
        }
        // A product can be the material of another formula, so the formulas are gone through again
        // until a whole round lowers no cost. If A needs 3 of B and comes before it, A is
        // infinitely dear in the first round; once B costs 10, the next round notes 30 for A. The
        // `|=` calls `note` even when the flag is already set.
        for (bool isCheaper = true; std::exchange(isCheaper, false);)
            for (const auto& formula : JsonDB::FusionSystemDBDict.values())
                if (formula->_type < LogicLibrary::MaterialSystemLogic::firstEquipType)
                    isCheaper |= note(formula->_mergeID, costOf(formula->_consume));
    }

    // Keeps the lower of two prices and tells whether it was the new one, which is what keeps the
    // constructor's rounds going. An unknown type costs infinity, so its first finite price goes
    // in, while an infinite price is never noted.
    bool note(int32_t type, double price)
    {
        const bool isCheaper = price < costOf({{type, 1}});
        if (isCheaper)
            costs[type] = price;
        return isCheaper;
    }
    // Returns what the items cost. What can't be bought or made without limit is infinitely dear.
    double costOf(const List<DBVector2>& items) const
    {
        double sum = 0;
        // Money goes by its fixed rate, even if `costs` knows it too. One item that can't be had
        // makes the whole sum infinite, and an empty list costs 0.
        for (const auto& [type, count] : items)
            sum += count * (rates.contains(type)   ? rates.at(type)
                            : costs.contains(type) ? costs.at(type)
                                                   : std::numeric_limits<double>::infinity());
        return sum;
    }

    // Calls `worth`, which calls this again for what an item turns into. The tables must therefore
    // hold no item that leads back to itself, or the two would never return.
    static double worthOf(const List<DBVector2>& items)
    {
        double sum = 0;
        for (const auto& [type, count] : items)
            sum += worth(type) * count;
        return sum;
    }
    static double worth(int32_t type)
    {
        // Things that take up no slot are settled here, before their row among the items is
        // needed. Money has its rate and the rest count as nothing.
        if (rates.contains(type) || sandbox::Belongings::slotsFor(type, 1) == 0)
            // No other money buys any of these things.
            return rates.contains(type) ? rates.at(type) : 0;
        constexpr double recyclersRate = 2.2;
        const itemdefDB& item = *JsonDB::Get_itemdefDB(type);
        const Ref<itemRecyclePriceDB> price = JsonDB::itemRecyclePriceDBDict.get(type);
        // An item can be given away just once, so its best use counts and not the sum. With
        // quality 4 the pedlar pays 50; if its parts are worth 80, the item is worth 80.
        return std::max({
            10.0 * (item._quality + 1),  // the pedlar pays this
            double(item._retrieve_price),
            recyclersRate * worthOf(TableText::pairs(price ? price->_recyclePrice : "")),
            worthOf(TableText::pairs(item._decompose, ':')),
            opened(item._script),
        });
    }
    static double opened(const Text& script)
    {
        // A script has the form of a verb, a colon and a list of gains. One with more or fewer
        // parts brings nothing that can be reckoned.
        const List<Text> parts = TableText::entries(script, ':');
        if (parts.size() != 2)
            return 0;
        const List<DBVector2> gains = TableText::pairs(parts[1]);
        // A draw brings one of the gains with equal chances, so the mean counts: gains worth 30,
        // 60 and 90 make 60.
        if (parts[0] == "draw")
            return worthOf(gains) / gains.size();
        // Any verb but these two hands over the whole list, 180 for the same gains.
        if (parts[0] != "choice")
            return worthOf(gains);
        // Of a choice the player takes the best, 90 in that example.
        double best = 0;
        for (const DBVector2& gain : gains)
            best = std::max(best, worthOf({gain}));
        return best;
    }
    // Returns what a monster's drops are worth. A drop that the player would otherwise have to buy
    // is worth its price.
    double dropsOf(int32_t monster) const
    {
        double sum = 0;
        for (const Text& drop : TableText::entries(JsonDB::Get_mondefDB(monster)->_drop_id)) {
            const List<int32_t> fields =
                // A drop is written as type, count, and chance in percent.
                TableText::numbers(drop, ';');
            const double saved = costs.contains(fields[0]) ? costs.at(fields[0]) : 0;
            // Two pieces at a chance of 30 percent, worth 50 each but costing 80, count as 80 * 2
            // * 30 / 100 = 48.
            sum += std::max(worth(fields[0]), saved) * fields[1] * fields[2] / 100;
        }
        return sum;
    }

    // The silver that one piece of each money stands for. Costs and worths both use these rates,
    // which makes them comparable; goods sold for a money that isn't listed are left out.
    static inline const std::map<int32_t, double> rates{{sandbox::ItemType::diamonds, 240},
                                                        {sandbox::ItemType::boundDiamonds, 112},
                                                        {sandbox::ItemType::gold, 1}};
    // The least finite price in silver for one piece, by item type. What is missing here and in
    // `rates` can't be had without limit.
    std::map<int32_t, double> costs;
};

TEST_F(Trade, BringsNoMoreThanItCostsWhereItHasNoEnd)
{
    constexpr int32_t toolbox = 1003;
    // Covers whatever got a price, bought or made: turning it into something else must not pay.
    for (const auto& [type, cost] : costs)
        EXPECT_LE(worth(type), cost) << JsonDB::Get_itemdefDB(type)->_name;
    // A fight is paid for with the listed items. If one of them can't be bought without limit the
    // price is infinite, and the comparison holds of itself.
    for (const auto& boss : JsonDB::supreme_bossDBDict.values())
        EXPECT_LE(dropsOf(boss->_boss_def_id), costOf(TableText::pairs(boss->_relive_item)))
            << boss->_name;
    for (const auto& boss : JsonDB::MountBossDBDict.values())
        EXPECT_LE(dropsOf(boss->_boss_id), costOf({{boss->_fatigue_itemid, 1}}))
            << boss->_boss_name;
    // One use takes one toolbox, so its gain is held against the price of a single one.
    for (const auto& use : JsonDB::CrackToolDBDict.values())
        EXPECT_LE(worthOf({{use->_itemId, use->_num}}), costOf({{toolbox, 1}})) << use->_desp;
}

}
