/*
 * Labels and colours the names of figures in the guild war. The column message gives the cell and
 * id of each column and the war data gives the owner by id, so a monster is matched from cell to
 * id and from id to owner. Either message may come first, because each handler stores its part and
 * then goes over the map's monsters again. The camp colours depend on
 * DisplayMap::mGuildWarMainCTeam, so names have to be renewed when it changes.
 */
#include "actors/actor/player3d.h"
#include "actors/head_ui/plate_events.h"
#include "actors/head_ui/scene_head_name_item_data.h"
#include "core/global.h"
#include "messages/GuildWar.h"
#include "protocol/records/ghost.h"
#include "protocol/records/map.h"
#include "world/map/current_map.h"
#include "world/map/display_map.h"

using InterMsg::InterGhost;

// Compares a camp only with the stored one: if that is 2, camp 2 is friendly, while 1 and 3 are
// both hostile.
static int32_t colorOfCamp(int32_t camp)
{
    return camp == DisplayMap::mGuildWarMainCTeam ? SceneHeadNameItemData::friendlyColor
                                                  : SceneHeadNameItemData::hostileColor;
}

void PlateEvents::onWarData(const Value& message)
{
    // A message of another type clears the stored data, and GetColumnInfo then finds no column.
    warInfo = message.is<decltype(warInfo)>() ? message.to<decltype(warInfo)>() : nullptr;
    if (!world::map())
        return;
    for (const Record& record : world::map()->mGhosts.values())
        if (record->mType == InterGhost::GHOST_TYPE_MONSTER)
            UpdateMosterName(record);
}

void PlateEvents::onWarColumns(const Value& message)
{
    warColumns = message.is<decltype(warColumns)>() ? message.to<decltype(warColumns)>() : nullptr;
    InitPlayersCamp();
}

// Notes the hero's own camp and colours all names by it. The camp may come only after the map has
// loaded.
void PlateEvents::onWarCamp(const Record& record)
{
    if (world::mapId().find("ghz") == Text::npos)
        return;
    // The camp has to be stored before the names are renewed, since colorOfCamp reads it.
    DisplayMap::mGuildWarMainCTeam = record->mTeamID;
    InitPlayersCamp();
    UpdateRoleName(record);
}

void PlateEvents::InitPlayersCamp()
{
    if (!world::map())
        return;
    for (const Record& record : world::map()->mGhosts.values()) {
        if (const Plate plate = playerPlate(record->mID))
            plate->UpdateGuildWarCampTitle(record);
        if (record->mType == InterGhost::GHOST_TYPE_MONSTER)
            UpdateMosterName(record);
        else if (record->mType == InterGhost::GHOST_TYPE_PLAYER ||
                 record->mType == InterGhost::GHOST_TYPE_THIS)
            UpdateRoleName(record);
    }
}

void PlateEvents::UpdateRoleName(const Record& record)
{
    const Ref<Player3D> model = record ? world::model(record->mID) : nullptr;
    if (!model)
        return;
    // The model gets its name and colour first, because rename hands the model to the plate's
    // SetName.
    model->SpecialName = record->mName;
    model->SpecialNameColor = colorOfCamp(record->mTeamID);
    rename(record->mID);
}

// Shows who owns a column. The columns that the guilds fight for are monsters, and are known by
// their cells.
void PlateEvents::UpdateMosterName(const Record& record)
{
    const Ref<Player3D> model = record ? world::model(record->mID) : nullptr;
    // Without a model the id stays -1, so the code below the check always has a model. A monster
    // that stands on no known column keeps its name.
    const int32_t id = model ? GetColumnId(record->mX, record->mY) : -1;
    const auto column = id == -1 ? nullptr : GetColumnInfo(id);
    if (!column)
        return;
    if (column->strOwner.empty()) {
        model->SpecialName = record->mName + Global::GetTip("S_H_N_I_D_11692");
        model->SpecialNameColor = SceneHeadNameItemData::friendlyColor;
    } else {
        model->SpecialName = record->mName + "\n(" + column->strOwner + ")";
        model->SpecialNameColor = colorOfCamp(column->nOwnerCamp);
    }
    rename(record->mID);
}

int32_t PlateEvents::GetColumnId(int32_t x, int32_t y) const
{
    if (warColumns)
        for (const auto& place : warColumns->posList)
            if (place->nPosX == x && place->nPosY == y)
                return place->nID;
    return -1;
}

Ref<GuildWar::sGuildWarColumnInfo> PlateEvents::GetColumnInfo(int32_t id) const
{
    if (warInfo)
        for (const auto& column : warInfo->columnlist)
            if (column->nID == id)
                return column;
    return nullptr;
}
