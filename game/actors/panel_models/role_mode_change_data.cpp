/*
 * Fills a panel's model slot with a player. The own character is read from world::self() and drawn
 * again at change notices for the remembered id; another player comes from the ghost record passed
 * in. Both ways build a PlayerSculptParam and end in show, which strips and completes it before
 * UI3DModel loads it. onCreate has to make the slot first, and the drawing methods return early
 * without one.
 */
#include "actors/panel_models/role_mode_change_data.h"

#include "actors/panel_models/ui_3d_model.h"
#include "core/diagnostics/log.h"
#include "engine/widgets/widget.h"
#include "protocol/inter_protocol.h"
#include "protocol/records/character.h"
#include "world/map/current_map.h"

#include <fmt/format.h>

void RoleModeChangeData::onCreate()
{
    ui3DModel = UI3DModelMgr::instance()->Pool(node());
    ui3DModel->SetRotateStatus(true);
    listen(InterMsg::InterProtocol::cNotifyPlayerChange, &RoleModeChangeData::cNotifyPlayerChange);
}

void RoleModeChangeData::onEnable()
{
    if (isMain && world::self())
        ShowModel(world::self()->mID);
}

void RoleModeChangeData::ShowModel(uint32_t id)
{
    // Stored first, because cNotifyPlayerChange ignores other ids. The id only filters notices;
    // the look itself is read from world::self().
    mSrcid = id;
    cNotifyPlayerChange(id);
}

void RoleModeChangeData::cNotifyPlayerChange(uint32_t id)
{
    const Ref<InterMsg::InterCharacter> self = world::self();
    if (id != mSrcid || !ui3DModel || !self)
        return;
    const Ref<PlayerSculptParam> look = heroModel();
    look->longShenId = self->GetLongShenID();
    look->expGuardEquipId = self->GetExpGuardEquipModelId();
    look->reduceGuardEquipId = self->GetReduceGuardEquipModelId();
    if (showDragonGod)
        LoggerHelper::Debug(fmt::format("角色页面==dragonGodId-->{}", look->longShenId));
    show(look);
}

void RoleModeChangeData::ShowOtherPlayerModel(const Ref<InterMsg::InterGhost>& record)
{
    if (!ui3DModel)
        return;
    const auto look = make<PlayerSculptParam>();
    look->job = record->mGhostJob;
    look->gender = record->mGhostGender;
    look->clothID = record->mCloth;
    look->lWeaponID = record->mWeapon;
    look->wingID = record->mWing;
    look->longShenId = record->mDragonGodId;
    look->expGuardEquipId = record->mExpGuardEquip;
    look->reduceGuardEquipId = record->mReduceGuardEquip;
    if (showDragonGod)
        LoggerHelper::Debug(
            fmt::format("龙神==外观Id-->{}=={}", record->mDragonGodId, record->GetLongShenID()));
    show(look);
}

// Shows a player, without the parts that this panel leaves out.
void RoleModeChangeData::show(const Ref<PlayerSculptParam>& look)
{
    constexpr int32_t none = PlayerSculptParam::none;
    // A hidden weapon needs its own marker: with `none`, chooseBaseWeapon could put the job's base
    // weapon into the hand.
    if (!showWeapon)
        look->lWeaponID = PlayerSculptParam::noWeapon;
    if (!showWing)
        look->wingID = none;
    if (!showDragonGod)
        look->longShenId = none;
    if (!showGuardEquip)
        look->expGuardEquipId = look->reduceGuardEquipId = none;
    // When this is set, placePart takes the scale below as it stands instead of deriving one from
    // the panel's settings.
    look->longShenModelIsSet = dragonGodModelIsSet;
    look->longShenModelScale = dragonGodModelScale;
    look->centerSprite = node()->component<Sprite>();
    look->systemUId = systemPanelUID;
    // Counts only for panels without a settings row, since SetPanelDbInfo overwrites it from the
    // row.
    look->defaultAni = defaultPlayAni;

    // Noted before the load, because LoadClothModel may write a base weapon into this same object.
    cacheCloth = look->clothID;
    cacheWeapon = look->lWeaponID;
    cacheWing = look->wingID;
    cacheExpGuardEquip = look->expGuardEquipId;
    cacheReduceGuardEquip = look->reduceGuardEquipId;
    ui3DModel->LoadClothModel(look);
}
