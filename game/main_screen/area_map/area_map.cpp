/*
 * Runs the map panel: it turns between the current map and the world, fills the list of places for
 * the chosen tab and sends the hero to the row that is clicked. Choosing a tab rebuilds the rows
 * and tells the picture which points to show; the picture answers with an event once the hero is
 * placed on it, and the panel then scrolls to him. The monster list has to be loaded before the
 * tabs are shown, because it decides whether their tab has anything to list. The last tab and the
 * last face are remembered, so that choosing the same one again does nothing.
 */
#include "main_screen/area_map/area_map.h"

#include "actors/actor/player3d_move_util.h"
#include "actors/hero/hero_travel.h"
#include "actors/hero/player3d_main.h"
#include "config/json_db.h"
#include "core/ask_game.h"
#include "core/events/event_ids.h"
#include "core/global.h"
#include "engine/widgets/events.h"
#include "engine/widgets/label.h"
#include "engine/widgets/list.h"
#include "engine/widgets/panel.h"
#include "engine/widgets/scroll.h"
#include "main_screen/area_map/display_object_npc_map.h"
#include "main_screen/area_map/map_places.h"
#include "main_screen/area_map/npc_map_logic.h"
#include "main_screen/area_map/npc_name_data.h"
#include "main_screen/area_map/world_click_data.h"
#include "net/inter_client.h"
#include "protocol/records/map.h"
#include "tables/worldmapDB.h"
#include "ui/kit/show_rows.h"
#include "ui/kit/tabs.h"
#include "ui/panels/ui_manager.h"
#include "world/map/current_map.h"
#include "world/map/display_map.h"

#include <fmt/format.h>

using LogicLibrary::NpcMapLogic;

namespace {

// Returns the cell where the hero stops on his way to the row's place, or none if he is there
// already. He stops short of an exit, which would take him away, and beside a camp fire.
std::optional<Vec2> stopFor(const NpcNameData& row)
{
    constexpr int32_t beforeExit = 4, besideFire = 2;
    const Player3DMain& hero = *DisplayMap::mTarget;
    // A fire at (50, 60) gives the stop (48, 58); for other NPCs DisplayMap chooses the cell.
    if (row.mType == areaMap::npc)
        return row.mNpcName.find("火堆") != Text::npos
                   ? Vec2{float(row.mX - besideFire), float(row.mY - besideFire)}
                   : DisplayMap::FindNpcPointHandle(row.mX, row.mY);
    if (row.mType != areaMap::exit)
        return Vec2{float(row.mX), float(row.mY)};
    if (hero.isWithin(beforeExit, row.mX, row.mY))
        return {};
    // Each axis is treated by itself. With the gate at 100, a hero at 120 stops at 104, one at 90
    // stops at 96, and one at 102 is already near enough on this axis and gets 100.
    const auto shortOf = [](int32_t gate, int32_t from) {
        return float(from > gate + beforeExit   ? gate + beforeExit
                     : from < gate - beforeExit ? gate - beforeExit
                                                : gate);
    };
    return Vec2{shortOf(row.mX, hero.mLogicPositionX), shortOf(row.mY, hero.mLogicPositionY)};
}

void walkTo(Vec2 cell, int32_t kind)
{
    constexpr int32_t anyNeighbour = 2;
    const Ref<Player3DMain> hero = DisplayMap::mTarget;
    const int32_t x = toInt(cell.x), y = toInt(cell.y);
    // The goal is recorded before the cell may be replaced below, so DisplayMap remembers the
    // place that was asked for and not the substitute cell.
    DisplayMap::mLastFindMap = world::mapId();
    DisplayMap::setMLastFindTargetName(std::to_string(kind));
    DisplayMap::mLastFindMapX = x;
    DisplayMap::mLastFindMapY = y;
    DisplayMap::mIsCrossAuto = true;
    // A cell that the hero cannot enter is exchanged for one near it; otherwise he walks to the
    // cell itself.
    if (!Player3DMoveUtil::CanGoto(x, y, hero->mWalkThrow))
        cell = Player3DMoveUtil::NearDistanceAttackPointHandle(x, y, hero);
    hero->AutoGotoLogic(toInt(cell.x), toInt(cell.y), anyNeighbour);
}

}

void NpcMapDataData::onCreate()
{
    for (const Ref<NpcMapBtnItem>& tab : _mapTagBtns)
        tab->_btnSprite->events().click = {this, &NpcMapDataData::SelectTag};
    mCurMapNameLab->setText(world::map() ? world::map()->mName : "");
    listen("npcMap_ShowEffectMask", &NpcMapDataData::ShowEffectMask);
    listen("npcMap_GotoFindTarget", &NpcMapDataData::GotoFindTarget);
    listen("npcMap_GetMyPoint", &NpcMapDataData::GetMyPoint);
}

void NpcMapDataData::onStart()
{
    const auto logic = ModelManager::Get<NpcMapLogic>();
    logic->mMonsterList.clear();
    // This must come before ShowTagButtons, which asks placesOf whether there are monsters to list
    // and may choose their tab at once.
    logic->LoadMonsterData();
    ShowTagButtons();
    ClickCurMap();
}

// Shows the tabs that have something to list side by side, and chooses the first of them.
void NpcMapDataData::ShowTagButtons()
{
    constexpr float tabWidth = 91;
    // placesOf reads the map without a check for NPCs and exits, so no tab is examined while there
    // is none.
    if (!world::map())
        return;
    int32_t shown = 0;
    for (const Ref<NpcMapBtnItem>& tab : _mapTagBtns) {
        tab->node()->setActive(!placesOf(tab->_index).empty());
        if (!tab->node()->active())
            continue;
        // Positions count only the tabs that are shown: if the first of three is empty, the other
        // two stand at 0 and 91.
        tab->node()->setLocalPosition({tabWidth * float(shown), 0});
        if (shown++ == 0)
            SelectTag(tab->node());
    }
}

// Monsters come from the list that NpcMapLogic has loaded, the others are built afresh from the
// current map, which must exist. Any type other than monster and npc yields the exits.
List<ValueMap> NpcMapDataData::placesOf(int32_t type) const
{
    if (type == areaMap::monster)
        return ModelManager::Get<NpcMapLogic>()->mMonsterList;
    const List<ValueMap> places;
    if (type == areaMap::npc)
        for (const auto& npc : world::map()->mMiniNpc)
            places.add({{"type", type},
                        {"name", npc->DDNpcName()},
                        {"posx", npc->mX},
                        {"posy", npc->mY},
                        {"defID", npc->mNpcDefId}});
    else
        for (const auto& gate : world::map()->mConn)
            places.add({{"type", type},
                        {"level", gate->mNeedLevel},
                        {"name", gate->mDesMapName},
                        {"posx", gate->mFromX},
                        {"posy", gate->mFromY},
                        {"defID", 0}});
    return places;
}

void NpcMapDataData::SelectTag(const Ref<Node>& tab)
{
    // The tab is found from the node upwards, so its own node, as ShowTagButtons passes it, serves
    // as well as one beneath it.
    const int32_t type = tab->above<NpcMapBtnItem>()->_index;
    // exchange stores the new type and returns the old one. The initial -1 lets the first choice
    // through.
    if (std::exchange(mCurTagType, type) == type)
        return;
    for (const Ref<NpcMapBtnItem>& one : _mapTagBtns)
        markTab(one->_btnSprite, one->_index == type);

    // This is a handle to the list that NpcMapLogic holds, not a private copy. It is emptied
    // before the rows are refilled, so that it names only rows of the present list.
    const List<Ref<NpcNameData>> elites =
        ModelManager::Get<NpcMapLogic>()->mEliteMonsterNameDataList;
    elites.clear();
    showRows(mNpcNameGrid, mNpcName, placesOf(type), [&](NpcNameData& row, const ValueMap& place) {
        row.InitData(place);
        // Rows for NPCs and exits carry no "monsterType"; numberIn then gives 0, which is not
        // elite.
        if (areaMap::isElite(areaMap::numberIn(place, "monsterType")))
            elites.add(&row);
    });
    _uiScrollView->resetPosition();
    mDisplayNpcMap->ShowNPCPointType(type);
    if (type == areaMap::monster)
        Global::SendLuaMsg("BossStateDis", 100);
}

void NpcMapDataData::ClickCurMap()
{
    // The face turns even without a map; only the request for the picture needs one. turnTo stands
    // first because it has to run in either case.
    if (turnTo(Face::CurrentMap) && world::map())
        mDisplayNpcMap->ShowMap({{"state", 0}, {"file_name", world::map()->mMapFile}});
}

void NpcMapDataData::ClickWorldMap()
{
    if (!turnTo(Face::World))
        return;
    CreatWorldClickObjs();
    // State 1 asks for no picture, but it makes the logic stop a load that is still waiting for
    // its frame.
    mDisplayNpcMap->ShowMap({{"state", 1}});
}

bool NpcMapDataData::turnTo(Face face)
{
    // The new face is stored here, and nothing is redrawn if it equals the old one. Face::None at
    // the start makes the first call take effect.
    if (std::exchange(mLeftShowType, face) == face)
        return false;
    const bool isWorld = face == Face::World;
    mCurMapPanel->setActive(!isWorld);
    mWorldBoxColGo->setActive(isWorld);
    _titleSprite->setSpriteName(isWorld ? "word_sjdt" : "word_dqdt");
    _titleSprite->fitToPixels();
    markTabs({_currentMapBtn->_btnSprite, _worldMapBtn->_btnSprite}, isWorld ? 1 : 0);
    return true;
}

void NpcMapDataData::CreatWorldClickObjs()
{
    showRows(mWorldBoxColGo, WorldClickBlueprint, JsonDB::worldmapDBDict.values(),
             [](WorldClickData& entry, const Ref<worldmapDB>& map) {
                 entry.GetLogic<LogicLibrary::WorldClickLogic>()->InitMap(map);
             });
}

void NpcMapDataData::ShowEffectMask()
{
    mWorldBoxColGo->setActive(false);
}

void NpcMapDataData::GotoFindTarget(const Value& row)
{
    // A parameter that is not a node, or a node without a row, gives null and the click is
    // ignored.
    const auto chosen =
        row.is<Ref<Node>>() ? row.to<Ref<Node>>()->component<NpcNameData>() : nullptr;
    if (!chosen || !DisplayMap::mTarget || isLed())
        return;
    // The former row is unmarked before the new one is marked, so a second click on the same row
    // leaves it selected.
    if (const Ref<NpcNameData> last = std::exchange(mLastClickNpcNameData, chosen))
        last->SetSelectState(false);
    chosen->SetSelectState(true);
    // Earlier orders end even if the hero is already near the exit and no new walk follows.
    DisplayMap::mTarget->dropOrders();

    const std::optional<Vec2> stop = stopFor(*chosen);
    if (!stop)
        return;
    // The picture gets the row's own cell and not the stop, so for an exit it is told the gate
    // itself.
    mDisplayNpcMap->ClickNPCItem({{"vector2", Vec2{float(chosen->mX), float(chosen->mY)}}});
    // Monsters are reached through a link of map, x, y and kind, such as
    // "event:local_goto_3_40_50_7"; the stop is used only for the other types.
    if (chosen->mType == areaMap::monster)
        Game::runLink(fmt::format("event:local_goto_{}_{}_{}_{}", world::mapId(), chosen->mX,
                                  chosen->mY, chosen->mDefID));
    else
        walkTo(*stop, chosen->mDefID);
}

// Scrolls the map until the hero is as near to the middle as the edges of the picture allow.
void NpcMapDataData::GetMyPoint(const Ref<Node>& marker)
{
    const Ref<Node> view = mNPCMapPanelSV->node();
    const Vec4 window = view->component<Panel>()->finalClipRegion();
    // Moves by the difference between the middle of the window and the marker, both in the view's
    // own coordinates: a marker at (300, -200) with the middle at (0, 0) moves the map by (-300,
    // 200).
    mNPCMapPanelSV->moveBy(Vec2{window.x, window.y} - Vec2(view->toLocal(marker->position())));
    // Comes after the move, to pull the map back where it would leave the window partly empty near
    // an edge.
    mNPCMapPanelSV->confine(true);
}

void NpcMapDataData::ClickCloseBtn()
{
    UIManager::Close("npcmappanel");
}
