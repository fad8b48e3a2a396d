/*
 * Shows single panels and widgets of the world with made-up data. Each method opens one by the
 * name that the method itself has, then fills it through its own setters or by writing to its
 * parts. The methods don't build on each other; those that need a player or a map call
 * standInTheField first.
 */
#include "sandbox/world/map_samples.h"

#include "actors/head_ui/scene_head_name_item_data.h"
#include "actors/head_ui/scene_head_talk_item_data.h"
#include "config/json_db.h"
#include "economy/recharge/first_charge_prompts.h"
#include "engine/widgets/label.h"
#include "main_screen/area_map/mini_map_npc_point_data.h"
#include "main_screen/area_map/npc_name_data.h"
#include "main_screen/area_map/world_click_data.h"
#include "main_screen/mini_map/line_item_data.h"
#include "protocol/records/character.h"
#include "protocol/records/map.h"
#include "sandbox/samples/windows.h"
#include "world/interact/fly_shoe_button.h"
#include "world/map/current_map.h"
#include "world/map/display_map.h"
#include "world/plants/tools_plant_loader.h"

// Puts a player on a hand-made map, by overwriting the client's current map record. The size in
// cells and the gate are set here too, so that a panel finds a complete map when it opens.
static void standInTheField()
{
    WindowSamples::enterAs(60);
    InterMsg::InterMap& map = *world::map();
    map.mMap_ID = map.mMapFile = "field";
    map.mName = "落霞原";
    DisplayMap::mLogicWidth = 84;
    DisplayMap::mLogicHeight = 60;
    const auto gate = make<InterMsg::InterMapConn>();
    gate->mDesMapName = "新手村";
    gate->mFromX = 6;
    gate->mFromY = 30;
    // Replaces the whole list of gates, so those of an earlier map don't show.
    map.mConn = {gate};
}

void MapSamples::npcname()
{
    const auto row = open<NpcNameData>("npcname");
    row->InitData({{"type", 0}, {"level", 12}, {"name", "赤目狼王"}, {"monsterType", 2}});
    // 3725 seconds are 1 hour, 2 minutes and 5 seconds, so each unit of the countdown has
    // something to show.
    row->SetRefreshTime(3725);
}

void MapSamples::minimapnpcpoint()
{
    open<MiniMapNpcPointData>("minimapnpcpoint")
        ->InitData({{"name", "赤目狼王"}, {"monsterType", 2}});
}

void MapSamples::worldclick()
{
    // Comes before the panel is opened, so that the panel finds the field as the current map.
    standInTheField();
    open<WorldClickData>("worldclick")
        ->GetLogic<LogicLibrary::WorldClickLogic>()
        ->InitMap(JsonDB::Get_worldmapDB(2));
}

void MapSamples::lineitem()
{
    open<LineItemData>("lineitem")->InitData({{"line", 2}, {"people", 45}});
}

void MapSamples::sceneheadnameitem()
{
    standInTheField();
    const auto plate = open<SceneHeadNameItemData>("sceneheadnameitem");
    const Ref<InterMsg::InterGhost> record = world::self();
    // The plate is tied to the player's own record before the names are set, and the same record
    // goes into each update.
    plate->currentUserTempID = record->mID;
    plate->SetVIP(2);
    plate->UpdateName(record, "阿青", SceneHeadNameItemData::friendlyColor, nullptr);
    plate->UpdateGuildName(record, "<听雨楼>长老", 0x70057A);
    plate->UpdateCoupleName(record, "长风的伴侣", 0xFF287D);
}

void MapSamples::sceneheadtalkitem()
{
    open<SceneHeadTalkItemData>("sceneheadtalkitem")
        ->Say("带上强化石，我帮你把兵器磨得更利。好铁才出好剑！");
}

void MapSamples::plantloading()
{
    const auto gatherer = open<ToolsPlantLoader>("plantloading");
    gatherer->objContent->setActive(true);
    // The bar and the label are set separately, so 0.6 and the text have to be kept in step by
    // hand.
    gatherer->spriteFg->setFillAmount(0.6f);
    gatherer->labelPercent->setText("60 %");
}

void MapSamples::flybutton()
{
    const auto button = open<FlyShoeButton>("flybutton");
    button->mFlyShoeNum->setText("x12");
    button->FirstThreeTips->setActive(true);
}

void MapSamples::firstchargetimerpanel()
{
    open<FirstChargeTimerPanelData>("firstchargetimerpanel")->InitData(1500);
}

void MapSamples::firstchargepopuppanel()
{
    open<FirstChargePopupPanelData>("firstchargepopuppanel")->InitData(1500);
}
