/*
 * Shows one map as an entry of the world map and flies the hero there on a tap. The tap goes from
 * Click through the callback that bind sets to OnClick, which asks admits, starts the flight and
 * closes the panel. InitMap must have run before, since OnClick reads the map that it stores. The
 * check and the flight are static and take the map as an argument, so they also work without an
 * entry.
 */
#include "main_screen/area_map/world_click_data.h"

#include "actors/hero/hero_travel.h"
#include "actors/hero/player3d_main.h"
#include "core/global.h"
#include "engine/widgets/label.h"
#include "main_screen/controller/ui_msg_receive.h"
#include "protocol/records/character.h"
#include "tables/worldmapDB.h"
#include "ui/panels/ui_manager.h"
#include "world/interact/fly_param.h"
#include "world/map/current_map.h"
#include "world/map/display_map.h"

void WorldClickData::onCreate()
{
    pairWith("WorldClickLogic", "WorldClick_Awake");
}

void WorldClickData::Click()
{
    LogicOnClick();
}

namespace LogicLibrary {

static void showWhole(Sprite& sprite, const Text& name)
{
    sprite.setSpriteName(name);
    sprite.fitToPixels();
}

static auto charactersOf(const Text& utf8)
{
    // In UTF-8 the bytes after a character's first have the form 10xxxxxx and are skipped. Two
    // Chinese characters of three bytes each thus count as 2, not 6.
    return std::ranges::count_if(utf8, [](char byte) { return (byte & 0xC0) != 0x80; });
}

WorldClickLogic::WorldClickLogic() : ViewLogic("WorldClick_Awake") {}

void WorldClickLogic::bind()
{
    Data->LogicOnClick = {this, &WorldClickLogic::OnClick};
}

void WorldClickLogic::InitMap(const Ref<worldmapDB>& map)
{
    constexpr int32_t shortName = 3;
    mMapData = map;
    Data->node()->setLocalPosition({float(map->_trans_x), float(map->_trans_y)});
    Data->node()->setName(map->_srcmapid + "_" + map->_mapname);
    Data->mNameLab->setText(map->_mapname);
    showWhole(*Data->mIconSpr, map->_cloud_range);

    const bool isHere = world::mapId() == map->_srcmapid;
    // The highlight is switched both ways, so an entry that is filled anew loses an earlier one.
    // Its picture is named after the map's own, with "_xz" added.
    Data->select_spr->node()->setActive(isHere);
    if (isHere)
        showWhole(*Data->select_spr, map->_cloud_range + "_xz");

    const int32_t level = map->_need_level;
    // Levels before the first rebirth are shown as a plain number, later ones in the game's
    // combined form.
    Data->mLevelLab->setText(Global::GetRebornLevel(level) < 1
                                 ? "Lv." + std::to_string(level)
                                 : Global::GetTotalLevelString(level));
    // A hero exactly at the needed level may enter, the same limit that admits uses.
    const bool isClosed = world::self()->mLevel < level;
    Global::SetGrey(Data->mIconSpr, isClosed);
    Data->mBgSpr->setSpriteName(isClosed ? "duan1" : "duan");
    // Only names of up to three characters get the background in its natural size. This has to
    // follow the choice of the sprite, whose size it takes.
    if (charactersOf(map->_mapname) <= shortName)
        Data->mBgSpr->fitToPixels();
}

void WorldClickLogic::OnClick()
{
    if (!admits(*mMapData))
        return;
    flyTo(*mMapData);
    UIManager::Close("npcmappanel");
}

bool WorldClickLogic::admits(const worldmapDB& map)
{
    // Asked first, so a hero who is led gets no notice about his level from here.
    if (isLed())
        return false;
    const bool isOpen = world::self()->mLevel >= map._need_level;
    if (!isOpen)
        Global::Alert(Global::GetTip("L_M_L_10821") +
                          Global::GetTotalLevelString(map._need_level, true),
                      false);
    return isOpen;
}

void WorldClickLogic::flyTo(const worldmapDB& map)
{
    // The target's name is noted before the flight starts, so it is in place for whatever the
    // flight sets off.
    Global::uiMsgReceive->mNpcMapFlyName = map._srcmapid;
    DisplayMap::mTarget->Fly(make<FlyParam>(map._srcmapid, 0, 0, 0, "", FlyParam::toChosenMap));
}

void WorldClickLogic::DoChange() {}

}
