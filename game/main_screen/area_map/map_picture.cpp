/*
 * Lays out the picture of the current map with its exits, places and the hero. A request starts a
 * routine that loads the texture; when it arrives, scale, margin and widget size are set, and only
 * then are cells turned into places on the picture, since that sum depends on all three. The
 * texture is kept, so a later request goes straight to the layout. Points are rebuilt whenever the
 * chosen type changes, while the hero is moved by a timed event.
 */
#include "actors/hero/player3d_main.h"
#include "assets/cache/assets_manager.h"
#include "core/global.h"
#include "engine/widgets/label.h"
#include "main_screen/area_map/display_object_npc_map_logic.h"
#include "main_screen/area_map/map_places.h"
#include "main_screen/area_map/mini_map_npc_point_data.h"
#include "protocol/records/map.h"
#include "tables/handbook_seedeDB.h"
#include "tables/mapinfoDB.h"
#include "tables/worldmapDB.h"
#include "ui/assets/ui_texture_manager.h"
#include "ui/panels/ui_texture_param.h"
#include "world/map/current_map.h"
#include "world/map/display_map.h"
#include "world/map/display_map_data.h"

namespace LogicLibrary {

// A name usually stands above its point. Near an edge of the map it stands on the side that this
// function returns.
static Value sideForName(Vec3 place, int32_t width)
{
    // With a width of 600, x below 100 gives "right" and x above 500 gives "left". Within 78 of
    // the top there is no room above the point, so x above 400 gives "left" and the rest "right".
    // Elsewhere the empty value leaves the name above.
    constexpr int32_t nearSide = 100, nearTop = 78;
    if (place.x < nearSide)
        return "right";
    if (place.x > float(width - nearSide))
        return "left";
    if (-place.y < nearTop)
        return place.x > float(width - 2 * nearSide) ? "left" : "right";
    return {};
}

DisplayObjectNpcMapLogic::DisplayObjectNpcMapLogic() : ViewLogic("DisplayObjectNpcMapLogic_Awake")
{
}

void DisplayObjectNpcMapLogic::bind()
{
    using Self = DisplayObjectNpcMapLogic;
    // In milliseconds; the view starts with 0, which would ask for the hero's place on every
    // frame.
    Data->mUpdateTimeInterval = 1200;
    // clang-format off
    listen("DisplayObjectNpcMapLogic_Start",             &Self::Start);
    listen("DisplayObjectNpcMapLogic_Update",            &Self::Update);
    listen("DisplayObjectNpcMapLogic_UpdataPlayerPoint", &Self::UpdataPlayerPoint);
    listen("DisplayObjectNpcMapLogic_ClickNPCItem",      &Self::ClickNPCItem);
    listen("DisplayObjectNpcMapLogic_ClickNpcMap",       &Self::ClickNpcMap);
    listen("DisplayObjectNpcMapLogic_GetVDMData",        &Self::GetVDMData);
    listen("DisplayObjectNpcMapLogic_ShowMap",           &Self::ShowMap);
    listen("DisplayObjectNpcMapLogic_ShowLine",          &Self::ShowLine);
    listen("DisplayObjectNpcMapLogic_ClickWorldMap",     &Self::ClickWorldMap);
    listen("DisplayObjectNpcMapLogic_FlyToWorldMap",     &Self::FlyToWorldMap);
    listen("DisplayObjectNpcMapLogic_ShowNPCPointType",  &Self::ShowNPCPointType);
    // clang-format on
    listenToView("DisplayObjectNpcMapLogic_OnDestroy", &Self::OnDestroy);
}

void DisplayObjectNpcMapLogic::OnDestroy()
{
    // Without this, events could still reach the logic after its view is gone.
    unlistenAll();
}

void DisplayObjectNpcMapLogic::Start()
{
    // The picture may not be loaded yet, so this place is provisional; LoadMiniMap sets it again
    // from the final size.
    placeHero();
    ShowFindingLine();
}

void DisplayObjectNpcMapLogic::ShowMap(const ValueMap& request)
{
    // Stands before the test of the state, so that turning to the world also cancels a load that
    // has not begun.
    Data->stopRoutines();
    if (areaMap::numberIn(request, "state") != 0)
        return;
    // A request without a file name keeps the one given before.
    if (const auto file = request.get("file_name", "").to<Text>(); !file.empty())
        mMapFileName = file;
    Data->startRoutine(LoadMap());
}

Routine DisplayObjectNpcMapLogic::LoadMap()
{
    // During this frame a further ShowMap can still stop the routine before any loading starts.
    co_await nextFrame();
    // Scale, margin and widget size were set when the texture arrived, so only the layout is
    // repeated.
    if (mCurMapTexture) {
        LoadMiniMap();
        co_return;
    }
    const auto picture = make<UITextureParam>(Data->mNpcMap->node());
    picture->texturePath = AssetsManager::data_mmPath + mMapFileName;
    picture->texture = Data->mNpcMap;
    picture->loadDoneAction = {this, &DisplayObjectNpcMapLogic::LoadMiniMapDone};
    UITextureManager::Instance().LoadTexture(picture, true);
}

void DisplayObjectNpcMapLogic::LoadMiniMapDone(const Ref<Texture>& texture)
{
    // The texture is null if loading failed, and the view may have been closed in the meantime.
    if (!texture || !Data)
        return;
    mCurMapTexture = texture;
    // Resets scale and margin first, so that a map without a table row is shown at scale 1 with no
    // margin.
    InitOffsetMsg();
    if (const Ref<mapinfoDB> map = world::mapRow()) {
        const auto [captureRatio, addWidth, addHeight] = map->_littlemap_output;
        scale = std::max(map->_littlemap_scale, 1.f);
        // The parts are cut to whole numbers before they are multiplied: a ratio of 2 with
        // additions of 10.6 and 5 gives a margin of (20, 10).
        margin = Vec2{std::trunc(addWidth), std::trunc(addHeight)} * std::trunc(captureRatio);
    }
    TextureWidget& picture = *Data->mNpcMap;
    // Returns the widget to the size of the texture before scaling, so that the factor is not
    // applied on top of an earlier one. At scale 1.5, 1000 by 800 becomes 1500 by 1200.
    picture.fitToPixels();
    picture.setSize(toInt(scale * float(picture.width())), toInt(scale * float(picture.height())));
    // Must follow the new size, or taps would be measured against the old area.
    picture.fitCollider();
    LoadMiniMap();
}

void DisplayObjectNpcMapLogic::LoadMiniMap()
{
    const Ref<InterMsg::InterMap> map = world::map();
    if (!map)
        return;
    // LoadWorldMap switches this label off, so it is switched on again here.
    Data->mNameLab->setEnabled(true);
    Data->offsetTf->setLocalPosition({GetOffsetX(), GetOffsetY()});
    // If the picture is of another map than the one the hero is on, his place and the points would
    // mean nothing on it.
    if (map->mMapFile != mMapFileName)
        return;
    placeHero();
    ShowNPCPoint();
    drawDots();  // the dots of an earlier way were drawn before the picture had its size
    // Sent last, because the panel scrolls to the node that placeHero has just moved.
    MsgDispatch::SendMsg("npcMap_GetMyPoint", Data->playerTranParent, true);
}

void DisplayObjectNpcMapLogic::ShowNPCPointType(int32_t type)
{
    // The type is kept even without a picture; LoadMiniMap draws the points once it is there.
    mShowType = type;
    if (mCurMapTexture && world::map())
        ShowNPCPoint();
}

// The map must exist; both callers check this.
void DisplayObjectNpcMapLogic::ShowNPCPoint()
{
    for (const Ref<Node>& point : Data->ItemMyTransform->children())
        destroy(point);
    const InterMsg::InterMap& map = *world::map();
    for (const auto& gate : map.mConn)
        addPoint("exit", {float(gate->mFromX), float(gate->mFromY)},
                 {{"type", areaMap::exit}, {"name", gate->mDesMapName}});

    // Exits are already drawn above, so that type adds nothing. Monsters are drawn for their own
    // type and also while no type has been chosen.
    if (mShowType == areaMap::npc)
        for (const auto& npc : map.mMiniNpc)
            addPoint(
                "npc", {float(npc->mX), float(npc->mY)},
                {{"type", areaMap::npc}, {"name", npc->DDNpcName()}, {"defId", npc->mNpcDefId}});
    else if (mShowType != areaMap::exit)
        for (const auto& [kind, cell] : areaMap::haunts())
            addPoint(
                "monster", cell,
                {{"type", areaMap::monster}, {"name", kind->_name}, {"monsterType", kind->_type}});

    // Each pair is met twice, once from either side, so both names can give way. Points destroyed
    // above may still be found here and are passed over as dying.
    const auto points = Data->ItemMyTransform->allBelow<MiniMapNpcPointData>();
    for (const auto& point : points)
        for (const auto& other : points)
            if (point != other && !point->node()->dying() && !other->node()->dying())
                point->keepNameOff(*other);
}

void DisplayObjectNpcMapLogic::addPoint(const Text& nodeName, Vec2 cell, const ValueMap& look)
{
    const Vec3 place = placeOf(cell, -1);
    const auto point =
        Global::AddWidget<MiniMapNpcPointData>(Data->ItemMyTransform, Data->mMapNpcPoint->node());
    point->node()->setName(nodeName);
    point->node()->setLocalPosition(place);
    look.set("pos", cell);
    // "rot" is set only near an edge; without it the name keeps its usual place.
    if (const Value side = sideForName(place, GetMiniMapWidth()))
        look.set("rot", side);
    point->InitData(look);
}

// Removes the dots that the hero has passed. He has already taken their cells from the list.
void DisplayObjectNpcMapLogic::UpdataPlayerPoint()
{
    // With 5 dots and 3 cells left, the first two dots go; dots stand in the order of the way.
    while (Data->LineTransform->childCount() > DisplayMap::mNpcMapLinePosList.size())
        destroy(Data->LineTransform->child(0));
    placeHero();
}

void DisplayObjectNpcMapLogic::placeHero()
{
    const Ref<Player3DMain> hero = DisplayMap::mTarget;
    if (!hero)
        return;
    Data->playerTranParent->setLocalPosition(
        placeOf({float(hero->mLogicPositionX), float(hero->mLogicPositionY)}, -5));
    // The arrow turns against the client's angle: 0 gives 180 and 30 gives 150.
    Data->playerTrans->setLocalEuler({0, 0, float(180 - hero->GetAngleForClient())});
}

Vec3 DisplayObjectNpcMapLogic::placeOf(Vec2 cell, float z) const
{
    // Scales the cell by the share of the map it lies at. On a map of 200 by 100 cells and a
    // picture of 800 by 400, cell (50, 25) gives (200, -100). The logic sizes must not be 0.
    return {cell.x / float(DisplayMap::mLogicWidth) * float(GetMiniMapWidth()),
            -cell.y / float(DisplayMap::mLogicHeight) * float(GetMiniMapHeight()), z};
}

void DisplayObjectNpcMapLogic::InitOffsetMsg()
{
    scale = 1;
    margin = {};
}

int32_t DisplayObjectNpcMapLogic::GetMiniMapWidth() const
{
    // The widget is already scaled but the margin is in file pixels, hence the factor: 1500 wide
    // at scale 1.5 with a margin of 20 leaves 1470.
    return toInt(float(Data->mNpcMap->width()) - scale * margin.x);
}

int32_t DisplayObjectNpcMapLogic::GetMiniMapHeight() const
{
    return toInt(float(Data->mNpcMap->height()) - scale * margin.y);
}

float DisplayObjectNpcMapLogic::GetOffsetX() const
{
    // Half of the margin lies on each side; in the same example the offset is 15.
    return scale * margin.x / 2;
}

float DisplayObjectNpcMapLogic::GetOffsetY() const
{
    return -scale * margin.y / 2;
}

bool DisplayObjectNpcMapLogic::IsInMap(const Ref<InterSource::DisplayMapData>& map, int32_t x,
                                       int32_t y) const
{
    // Cells count from 0, so a width of 200 allows x from 0 to 199.
    return isWithin(x, 0, map->mLogicWidth - 1) && isWithin(y, 0, map->mLogicHeight - 1);
}

void DisplayObjectNpcMapLogic::GetVDMData() {}

void DisplayObjectNpcMapLogic::LoadWorldMapDone(const Ref<Texture>& texture)
{
    if (!texture || !Data)
        return;
    mWorldMapTexture = texture;
    LoadWorldMap();
}

void DisplayObjectNpcMapLogic::LoadWorldMap()
{
    Data->mNameLab->setEnabled(false);
    Data->node()->setLocalPosition({-290, 132});
    Data->node()->setLocalScale({1, 1, 1});
}

}
