/*
 * Puts the fixtures of the current map in place from the configuration tables: portals, jumps,
 * barriers, safe borders and rings. CreateMapObjs runs the steps in order once the map's data has
 * been taken; they pick the entries of this map, turn cells into places and take markers from
 * pools. Portals and jumps also leave data behind, in the map's connection list and in the two
 * jump grids. Barriers and quiz rings are remembered, so that UpdateBlockKey and OnShowDaTiQuan
 * can switch them later without making them again.
 */
#include "assets/pools/pool_manager.h"
#include "config/json_db.h"
#include "config/table_text.h"
#include "core/diagnostics/log.h"
#include "core/text/parse.h"
#include "protocol/records/map.h"
#include "tables/MapDaTiRingDB.h"
#include "tables/MapHealDB.h"
#include "tables/MapLightRingDB.h"
#include "tables/jumpmapDB.h"
#include "tables/mapconnectDB.h"
#include "tables/mapinfoDB.h"
#include "tables/worldmapDB.h"
#include "world/interact/map_block_item_data.h"
#include "world/map/current_map.h"
#include "world/map/display_map.h"
#include "world/map/map_portal.h"
#include "world/math_cast_helper.h"
#include "world/scene/display_ground.h"
#include "world/scene/map_assets.h"
#include "world/scene/map_light_ring_def.h"

#include <fmt/format.h>

// Compared with the names of the barrier nodes, which CreateBlockFlag sets to the keys from the
// table.
List<int32_t> DisplayGround::mBlockKeyList;
List<Ref<MapBlockItemData>> DisplayGround::mBlockList;

template<class Row>
static List<Ref<Row>> rowsOfMap(const Map<int32_t, Ref<Row>>& table, const Text& mapID)
{
    // The rows stay in the order in which the table yields them. LoadDaTiQuan relies on that order
    // to tell ring "A" from ring "B".
    const List<Ref<Row>> rows = table.values();
    rows.removeIf([&](const Ref<Row>& row) { return row->_mapid != mapID; });
    return rows;
}

// Returns the entries of a column of the current map's row, each in its parts. The table writes "#"
// between the entries and "|" between the parts.
static List<List<Text>> fixtureEntries(Text mapinfoDB::* column)
{
    // Stays empty if the map has no row, so the callers' loops then do nothing.
    List<List<Text>> entries;
    if (const Ref<mapinfoDB> row = world::mapRow())
        for (const Text& entry : TableText::entries(*row.*column, '#'))
            entries.add(TableText::entries(entry));
    return entries;
}

// The first row for the map decides. A map without a row needs level 0.
static int32_t levelNeededFor(const Text& mapId)
{
    for (const auto& row : JsonDB::worldmapDBDict)
        if (row.value->_srcmapid == mapId)
            return row.value->_need_level;
    return 0;
}

static Ref<InterMsg::InterMapConn> connectionOf(const mapconnectDB& row)
{
    const auto connection = make<InterMsg::InterMapConn>();
    connection->mMapID = row._srcmapid;
    // A target without a row or a name leaves the target's id and name unset. The connection is
    // still made, with its level and places.
    if (const auto target = JsonDB::Get_mapinfoDB(row._tomapid);
        target && !target->_mapname.empty()) {
        connection->mDesMapID = row._tomapid;
        connection->mDesMapName = target->_mapname;
    }
    connection->mNeedLevel = levelNeededFor(row._tomapid);
    connection->mFromX = row._srcmapx;
    connection->mFromY = row._srcmapy;
    connection->mDesX = row._tomapx;
    connection->mDesY = row._tomapy;
    connection->mSize = row._point;
    return connection;
}

static void markConnection(const Text& name, int32_t x, int32_t y, int32_t look)
{
    if (const Ref<Node> marker = PoolManager::Instance()->Spawn(MapPools::connection))
        marker->component<DisplayObjectConn>()->SetMapConnData(name, x, y, look);
}

static void enterJump(const DisplayMap::Grid<int32_t>& grid, const char* gridName, int32_t jump,
                      int32_t x, int32_t y)
{
    // A cell outside the map is logged and skipped, since writing it would go beyond the grid. The
    // other cells of the same jump are still entered.
    if (DisplayMap::IsValidLogic(x, y))
        grid(x, y) = jump;
    else
        LoggerHelper::Error(fmt::format("CreateJumpPoint {} is not valid : mLogicWidth = {}; "
                                        "mLogicHeight = {}; each.Key = {};  x = {}; y = {}",
                                        gridName, DisplayMap::mLogicWidth, DisplayMap::mLogicHeight,
                                        jump, x, y));
}

// Returns the point, a little above the ground. If the ground has no height there, the point's own
// height is taken, which is that of the border's beginning.
static Vec3 aboveGround(Vec3 point, float groundHeight)
{
    // For example, ground at 120 gives 130. With ground at 0 and a point at height 95, the result
    // is 105.
    constexpr float clearance = 10;
    return {point.x, (groundHeight > 0 ? groundHeight : point.y) + clearance, point.z};
}

void DisplayGround::CreateMapObjs(bool)
{
    // Portals and jumps share one pool, so this must come before both are made; done later, it
    // would take the new markers away.
    ClearMapConnect();
    // A story map still gets the data of its connections, but no markers for them, and no jumps at
    // all.
    CreateMapConnect(!DisplayMap::IsStoryMap());
    if (!DisplayMap::IsStoryMap())
        CreateJumpPoint();
    CreateBlockFlag();
    // Must follow CreateBlockFlag, so that barriers just made are shown or hidden by the keys
    // already opened.
    UpdateBlockKey();
    CreateMapSafe();
    LoadDaTiQuan();
    LoadMapScoreQuan();
    LoadMapHealQuan();
    CreateMapEffect();
    CheckIfShowUIEffect();
}

void DisplayGround::UpdateBlockKey()
{
    // A barrier is shown while its key isn't among the opened ones. With 3 in the list, the
    // barrier named "3" is hidden and "4" stays up.
    for (const Ref<MapBlockItemData>& barrier : mBlockList)
        if (barrier)
            barrier->ShowBlock(!mBlockKeyList.contains(BQUtil::ParseInt(barrier->node()->name())));
}

void DisplayGround::CreateSafeItem(int32_t x, int32_t y)
{
    CreateSafeItemInPixelPos(MathCastHelper::ParsePixelPositionToLogic(x, y));
}

void DisplayGround::CreateSafeItemInPixelPos(Vec3 point)
{
    placeMarker(MapPools::safeBorder, point);
}

List<Ref<MapLightRingDef>> DisplayGround::GetMapLightRingDef(const Text& mapID)
{
    // Unlike the other two ring lookups, this filters the definitions made from the table, so the
    // map's id is read through the row that each definition holds.
    const List<Ref<MapLightRingDef>> rings = mapLightRingDefDic.values();
    rings.removeIf([&](const Ref<MapLightRingDef>& ring) { return ring->DB->_mapid != mapID; });
    return rings;
}

List<Ref<MapHealDB>> DisplayGround::GetMapHealRingDef(const Text& mapID)
{
    return rowsOfMap(JsonDB::MapHealDBDict, mapID);
}

List<Ref<MapDaTiRingDB>> DisplayGround::GetDaTiRingDef(const Text& mapID)
{
    return rowsOfMap(JsonDB::MapDaTiRingDBDict, mapID);
}

void DisplayGround::ClearMapConnect()
{
    PoolManager::Instance()->RecycleAll(MapPools::connection);
}

void DisplayGround::CreateMapConnect(bool isCreate)
{
    // The map must exist here, because its id is read even for the error message. processVDMOK
    // returns before this step if there is none.
    const Ref<InterMsg::InterMap> map = world::map();
    const Ref<mapinfoDB> own = world::mapRow();
    if (!own)
        return LoggerHelper::Error("mapinfoDB is null --> " + map->mMap_ID);
    map->mIsShowPlayerHead = own->_head_ui == 0;
    for (const auto& row : JsonDB::mapconnectDBDict) {
        // Rows without a source map are skipped first, so they can't match a map whose id is
        // empty.
        if (row.value->_srcmapid.empty() || row.value->_srcmapid != map->mMap_ID)
            continue;
        const Ref<InterMsg::InterMapConn> portal = connectionOf(*row.value);
        // Added whether or not a marker is wanted, so the connections are known on story maps too.
        map->mConn.add(portal);
        if (isCreate)
            markConnection(portal->mDesMapName, portal->mFromX, portal->mFromY,
                           DisplayObjectConn::portalLook);
    }
}

// A jump belongs to a data file, and so to all maps that share it.
void DisplayGround::CreateJumpPoint()
{
    for (const auto& row : JsonDB::jumpmapDBDict) {
        const jumpmapDB& jump = *row.value;
        if (jump._srcmapid != DisplayMap::mMapName)
            continue;
        // The cell of the turn goes into one grid and the cells of the jump into the other. Both
        // store the row's key, which leads from a cell back to its jump.
        enterJump(DisplayMap::mLeapRouteData, "mLeapRouteData", row.key, toInt(jump._turnplot.x),
                  toInt(jump._turnplot.y));
        for (const DBVector2& cell : jump._jumpplot)
            enterJump(DisplayMap::mLeapData, "mLeapData", row.key, cell._key, cell._value);
        // One known motion is enough. Without any, the jump is still in the grids but has no
        // marker.
        const bool hasMotion = std::ranges::any_of(jump._jumpAniID.view(), [](int32_t motion) {
            return JsonDB::jumpmapdataDBDict.has(motion);
        });
        // The marker stands on the first cell of the jump and bears no name. A jump without cells
        // has no place for one.
        if (hasMotion && !jump._jumpplot.empty())
            markConnection("", jump._jumpplot[0]._key, jump._jumpplot[0]._value,
                           DisplayObjectConn::jumpLook);
    }
}

// Makes the barriers. The table writes "x;y|length;angle|key" for each.
void DisplayGround::CreateBlockFlag()
{
    for (const List<Text>& parts : fixtureEntries(&mapinfoDB::_block_effect)) {
        // Incomplete entries are skipped, as all three parts are read below.
        if (parts.size() < 3)
            continue;
        const auto [length, angle] = readPair(parts[1]);
        const Ref<Node> flag = placeMarker(MapPools::barrier, placeOfCell(readPair(parts[0])));
        if (!flag)
            continue;
        // A multiple of 180, such as 0 or 180, gives a turn of 348 about z and none about y.
        // Another angle, such as 90, becomes a plain turn about y.
        flag->setLocalEuler(toInt(angle) % 180 == 0 ? Vec3{0, 0, 348} : Vec3{0, angle, 0});
        // The name carries the key, and UpdateBlockKey parses it back to a number. Renaming the
        // node would cut the barrier off from its key.
        flag->setName(parts[2]);
        mBlockList.add(flag->component<MapBlockItemData>());
        mBlockList.back()->InitData(toInt(length));
    }
}

// Marks the borders of the safe areas. The table writes a line as "x;y|x;y|step", and a circle as
// "x;y|radius".
void DisplayGround::CreateMapSafe()
{
    // The number of parts tells a line from a circle. Entries with another number are ignored.
    for (const List<Text>& parts : fixtureEntries(&mapinfoDB::_safe_effect))
        if (parts.size() == 3)
            markSafeLine(placeOfCell(readPair(parts[0])), placeOfCell(readPair(parts[1])),
                         BQUtil::ParseInt(parts[2]));
        else if (parts.size() == 2)
            markSafeCircle(placeOfCell(readPair(parts[0])), BQUtil::ParseInt(parts[1]));
}

void DisplayGround::markSafeLine(Vec3 from, Vec3 to, int32_t step)
{
    // A step of zero or less gives no markers, which also avoids a division by zero. A line
    // shorter than one step can end up with none as well.
    const int32_t count = step > 0 ? toInt(distance(from, to) / float(step)) : 0;
    for (int32_t i = 0; i < count; ++i) {
        // The markers share the length evenly and leave out the end. A level line of 480 with a
        // step of 96 gives 5 markers, at 0, 96, 192, 288 and 384. The factor 0 for y keeps the
        // height of the beginning, which aboveGround falls back on.
        const Vec3 point = from + (to - from) * Vec3{1, 0, 1} / float(count) * float(i);
        // Pixel y grows as world z falls, hence the minus. The height is asked for by cell and by
        // pixel: a pixel x of 100 lies in cell 2.
        const int32_t x = toInt(point.x), y = toInt(-point.z);
        CreateSafeItemInPixelPos(aboveGround(
            point, MathCastHelper::GetAreaHeight(x / mCellWidth, y / mCellHeight, x, y)));
    }
}

void DisplayGround::markSafeCircle(Vec3 centre, int32_t cells)
{
    // Gives 18 markers, from 0 to 340 degrees; 360 is left out, as it would double the first.
    for (float angle = 0; angle < 360; angle += 20) {
        const Vec3 outward{std::cos(angle * degrees), 0, std::sin(angle * degrees)};
        // The radius is in cells: 3 cells are 144 pixels.
        const Vec3 point = centre + outward * (float(cells) * mCellWidth);
        CreateSafeItemInPixelPos(
            aboveGround(point, placeOfCell({point.x / mCellWidth, -point.z / mCellHeight}).y));
    }
}

// Makes the rings of a quiz, one for the answer "A" and one for "B". Only the ring of the player's
// answer is shown.
void DisplayGround::LoadDaTiQuan()
{
    // The old rings go back to the pool before the lookup is emptied, so it holds no ring of an
    // earlier map even when this one has no quiz.
    PoolManager::Instance()->RecycleAll(MapPools::quizRing);
    datiQuanDic.clear();
    const List<Ref<MapDaTiRingDB>> rows = GetDaTiRingDef(world::mapId());
    // Both answers need a ring, so a single row makes none. Rows after the second are ignored.
    if (rows.size() < 2)
        return;
    for (const auto& [answer, row] : {std::pair("A", rows[0]), {"B", rows[1]}})
        if (const Ref<Node> ring =
                placeMarker(MapPools::quizRing, placeOfCell(readPair(row->_point)))) {
            // Hidden until OnShowDaTiQuan names an answer.
            ring->setActive(false);
            datiQuanDic.set(answer, ring);
        }
}

void DisplayGround::LoadMapScoreQuan()
{
    // The pool is emptied first, so making the objects again doesn't stack rings on one another.
    PoolManager::Instance()->RecycleAll(MapPools::lightRing);
    for (const Ref<MapLightRingDef>& ring : GetMapLightRingDef(world::mapId()))
        placeMarker(MapPools::lightRing, placeOfCell(ring->GetPos), Vec3(ring->GetScale));
}

void DisplayGround::LoadMapHealQuan()
{
    PoolManager::Instance()->RecycleAll(MapPools::healRing);
    for (const Ref<MapHealDB>& ring : GetMapHealRingDef(world::mapId()))
        placeMarker(MapPools::healRing, placeOfCell(readPair(ring->_point)));
}

// `param` is the answer whose ring is shown, or "N" for none.
void DisplayGround::OnShowDaTiQuan(const Value& param)
{
    // With fewer than two rings, at() below could miss one. An unknown answer leaves the rings as
    // they are.
    if (datiQuanDic.size() < 2 ||
        (param != Value("A") && param != Value("B") && param != Value("N")))
        return;
    // "N" equals neither answer, so it hides both rings.
    for (const char* answer : {"A", "B"})
        datiQuanDic.at(answer)->setActive(param == Value(answer));
}
