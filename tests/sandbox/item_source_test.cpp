#include "items/item_source.h"

#include "assets/cache/package_only.h"
#include "config/table_text.h"
#include "core/text/parse.h"
#include "sandbox/bosses/lairs.h"
#include "tables/EquipImproveDB.h"
#include "tables/EquipUpgradeDB.h"
#include "tables/FusionSystemDB.h"
#include "tables/FusionTypeSystemDB.h"
#include "tables/GodPowerShopDB.h"
#include "tables/NewGMShopItemCfgDB.h"
#include "tables/common_front_award_showDB.h"
#include "tables/copy_common_configDB.h"
#include "tables/equip_treasure_huntDB.h"
#include "tables/jinjie_fb_configDB.h"
#include "tables/jyfb_configDB.h"
#include "tables/mondefDB.h"
#include "tables/shopDB.h"
#include "tables/shop_itemDB.h"
#include "tables/tokenShop_itemDB.h"
#include "tables/zdfb_configDB.h"
#include "tests/kit/kit_test.h"

namespace {

using Items = std::set<int32_t>;

// What the local world's shops, dungeons and bosses have to give.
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
        for (const auto& floor : JsonDB::copy_common_configDBDict.values()) {
            add(floor->_front_first_finish_awards);
            add(floor->_front_daily_finish_awards);
        }
        for (const auto& dungeon : JsonDB::jyfb_configDBDict.values())
            for (const Text& box : TableText::entries(dungeon->_awards))
                for (const Text& item : TableText::entries(box, '#'))
                    won.insert(BQUtil::ParseInt(TableText::entries(item, ',')[0]));
        return won;
    }
    static Items fromBosses()
    {
        Items dropped;
        for (const sandbox::Lair& lair : sandbox::lairs())
            for (const Text& drop :
                 TableText::entries(JsonDB::Get_mondefDB(lair.monster)->_drop_id))
                dropped.insert(BQUtil::ParseInt(TableText::entries(drop, ';')[0]));
        return dropped;
    }
    static Items fromHunt(int32_t hunt, int32_t points)  // which each draw brings
    {
        Items won{points};
        const Ref<equip_treasure_huntDB> row = JsonDB::Get_equip_treasure_huntDB(hunt);
        for (const auto& prizes : {row->_normal_award_show, row->_better_award_show})
            for (const auto& prize : prizes)
                won.insert(prize._key);
        return won;
    }
    static Items fused(auto&& isListed)
    {
        Items made;
        for (const auto& formula : JsonDB::FusionSystemDBDict.values())
            if (isListed(formula->_type))
                made.insert(formula->_mergeID);
        return made;
    }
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
        Items consigned;
        for (const auto& item : JsonDB::itemdefDBDict.values())
            if (item->_tag_items_type > 0)
                consigned.insert(item->_item_id);
        const auto hasHeading = [](int32_t type) {
            return JsonDB::FusionTypeSystemDBDict.get(type) != nullptr;
        };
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
    const std::map<int32_t, Items> sources = all();
    const auto expectAmong = [](const Items& goods, const itemdefDB& item, const Text& entry) {
        EXPECT_TRUE(goods.contains(item._item_id))
            << item._item_id << " " << item._name << ": " << entry;
    };
    for (const auto& item : JsonDB::itemdefDBDict.values())
        for (const Text& entry : TableText::entries(item->_button_name)) {
            const ItemSource source = ItemSource::parse(entry);
            if (sources.contains(source.function))
                expectAmong(sources.at(source.function), *item, entry);
            if (!source.buyData)
                continue;
            const int32_t shop = BQUtil::ParseInt(TableText::entries(*source.buyData, '_').back());
            expectAmong(soldAt([=](const shopDB& known) { return known._shopid == shop; }), *item,
                        entry);
        }
}

// Those of the eight slots: their ids begin with the position.
TEST_F(ItemSources, EachPieceBelowTheFourthPhaseHasItsNextOne)
{
    for (const auto& item : JsonDB::itemdefDBDict.values())
        if (item->_item_id > 20000 && item->_item_id < 100000 && item->_phase < 4)
            EXPECT_TRUE(JsonDB::EquipUpgradeDBDict.get(item->_item_id))
                << item->_item_id << " " << item->_name;
}

}
