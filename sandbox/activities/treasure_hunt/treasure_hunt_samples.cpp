/*
 * Opens the treasure hunt panels filled with fixed prizes and records, with no draw behind them.
 * Each method first calls learnItems() and then hands its panel data in the shape that the panel
 * takes. Prices and rewards come from the rows of the hunts' table, so the samples follow changes
 * there.
 */
#include "sandbox/activities/treasure_hunt/treasure_hunt_samples.h"

#include "activities/treasure_hunt/treasure_hunt_records.h"
#include "activities/treasure_hunt/treasure_hunt_rewards.h"
#include "config/json_db.h"
#include "messages/EquipTreasureHunt.h"
#include "tables/equip_treasure_huntDB.h"
#include "ui/panels/ui_manager.h"

namespace {

constexpr int32_t equipmentHunt = 1, dragonHunt = 2;

// Makes new records on every call, so a caller may change one, as treasurehuntrecorditem() does,
// without touching another panel's data.
List<Ref<EquipTreasureHunt::noteNode>> sampleRecords()
{
    const List<Ref<EquipTreasureHunt::noteNode>> records;
    for (const auto& [name, type] : {std::pair("月下独酌", 250001), std::pair("青衫磊落", 1170),
                                     std::pair("踏雪寻梅", 8012), std::pair("一蓑烟雨", 5002)}) {
        records.add(make<EquipTreasureHunt::noteNode>());
        records.back()->sName = name;
        records.back()->nItemId = type;
    }
    return records;
}

}

void TreasureHuntSamples::treasurehuntgetitempanel()
{
    learnItems();
    // Ten prizes, with 1170 and 4002 twice, so the panel also has to show repeated items.
    const List<int32_t> won{20303, 1170, 30405, 5001, 4002, 70202, 5004, 1170, 4002, 30303};
    UIManager::Open(
        "treasurehuntgetitempanel",
        ValueMap{{"priceInfo", JsonDB::Get_equip_treasure_huntDB(equipmentHunt)->_consume2[0]},
                 {"nGetItem", won},
                 {"nType", 2},
                 {"nTreasureHuntType", equipmentHunt}});
}

void TreasureHuntSamples::dragonrecordpanel()
{
    learnItems();
    UIManager::Open("dragonrecordpanel", sampleRecords());
}

void TreasureHuntSamples::treasurehuntitem()
{
    learnItems();
    open<treasureHuntItemData>("treasurehuntitem")
        ->SetDB(JsonDB::Get_equip_treasure_huntDB(dragonHunt)->_better_award_show[0], true);
}

void TreasureHuntSamples::treasurehuntrecorditem()
{
    learnItems();
    const Ref<EquipTreasureHunt::noteNode> record = sampleRecords()[0];
    // Marks the record as a top prize, as the server does for a win from the better rewards.
    record->nTop = 1;
    open<treasureHuntRecordItemData>("treasurehuntrecorditem")->SetInfo(record);
}
