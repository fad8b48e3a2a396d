/*
 * Shows the treasure map panels with fixed prizes and items in place of a real dig. The larger
 * panels first enter the game through WindowSamples. Their contents then come by a message or lie
 * in the client's own item lists, while the single item gets its type and count directly.
 */
#include "sandbox/activities/treasure_map/treasure_samples.h"

#include "activities/treasure_map/treasure_map_panel_data.h"
#include "activities/treasure_map/treasure_map_panel_logic.h"
#include "config/json_db.h"
#include "core/events/event_bus.h"
#include "core/global.h"
#include "messages/DigSystem.h"
#include "net/inter_client.h"
#include "protocol/records/character.h"
#include "protocol/records/item.h"
#include "sandbox/samples/windows.h"
#include "tables/itemdefDB.h"
#include "ui/panels/ui_manager.h"

void TreasureSamples::treasuremappanel()
{
    WindowSamples::enterAs(80);
    learnItems();
    UIManager::Open("treasuremappanel");
    // The panel gets its prizes by the message sent below, after it has been opened, and not as an
    // argument of Open.
    const auto prizes = make<DigSystem::Msg_S2C_DigSystem_Notify_Lottery>();
    for (const int32_t type : {1170, 5001, 8001, 4002, 5002, 5004, 8012, 4001}) {
        prizes->AwardInfo.add(make<DigSystem::sAwardInfo>());
        prizes->AwardInfo.back()->nAwardId = type;
        prizes->AwardInfo.back()->nAwardNum = 2;
        // Marks exactly one prize as won, as the server's reply does.
        prizes->AwardInfo.back()->nIsAward = type == 8001;
    }
    MsgDispatch::SendMsg(LogicLibrary::TreasureMapPanelLogic::TreasureMapPanelData_UpdateAwardInfo,
                         prizes, true);
}

void TreasureSamples::treasuremapitem()
{
    learnItems();
    open<TreasureMapItemData>("treasuremapitem")->Init(8001, 2);
}

void TreasureSamples::treasuredepot()
{
    WindowSamples::enterAs(80);
    learnItems();
    int32_t position = InterMsg::InterItemDef::TREASURE_DEPOT_BEGIN;
    for (const int32_t type : {20405, 1170, 5001, 20303, 8001, 4002, 30405, 5004}) {
        const auto item = make<InterMsg::InterItem>();
        item->mTypeID = type;
        item->mZipNum = 1;
        item->mPosition = position;
        // These items don't come from a server, so their table row is attached here by hand.
        item->DB = JsonDB::itemdefDBDict.get(type);
        Global::mInterClient->mMainCharacter->mItems.set(position, item);
        // Both lists must hold the item under the same position, so the position advances only
        // after the second one.
        Global::mInterClient->DigDepotItemDic.set(position++, item);
    }
    UIManager::Open("treasuredepot");
}
