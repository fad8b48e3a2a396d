/*
 * Passes events of the game on to the plates of the figures they concern. One shared instance
 * holds the plates by object id; it is made when the first plate enters and dropped when the last
 * one leaves, so nothing listens while there are no plates. The handlers read an id from whatever
 * form the event has, find the plate and renew only the part that changed. Most changes of a name
 * go through rename, which also renews the owner's pet. An id without a plate is ignored, since
 * events may concern objects that have none.
 */
#include "actors/head_ui/plate_events.h"

#include "actors/actor/player3d.h"
#include "actors/events/event_fields.h"
#include "actors/head_ui/scene_head_name_item_data.h"
#include "core/events/event_ids.h"
#include "core/text/parse.h"
#include "engine/widgets/label.h"
#include "messages/MarrySystem.h"
#include "protocol/inter_protocol.h"
#include "protocol/records/character.h"
#include "protocol/records/map.h"
#include "protocol/records/skill.h"
#include "world/map/current_map.h"

using InterMsg::InterGhost;

// Files the plate under its current id, so the id and the record have to be set before. A plate
// that is already filed under this id is replaced.
void PlateEvents::enter(const Plate& plate)
{
    if (!instance)
        instance = make<PlateEvents>();
    instance->plates.set(plate->currentUserTempID, plate);
    instance->renamePetOf(plate->ig);  // the pet may have come before its owner
}

// Removes a plate. On a new map the hero gets his new plate before the old one goes, so a newer
// plate of the same object stays.
void PlateEvents::leave(const Plate& plate)
{
    if (!instance || instance->plates.get(plate->currentUserTempID) != plate)
        return;
    instance->plates.remove(plate->currentUserTempID);
    // The last plate takes the instance with it, and the next enter makes a new one that listens
    // afresh.
    if (instance->plates.empty())
        instance = nullptr;
}

PlateEvents::PlateEvents()
{
    using Server = InterMsg::InterProtocol;
    using Local = LocalMsgType;
    using Self = PlateEvents;

    // These events carry just the id of the one whose name changed.
    for (const int32_t id : {Server::cNotifyNPCNameChange, Server::cNotifyPKStateChange,
                             Server::S_C_ChangeName, Server::cNotifyNameAdd})
        listen(id, &Self::renameByNumber);
    for (const EventId id :
         std::initializer_list<EventId>{Server::cNotifyVipChange, Local::SPIRITTIPREFRESH})
        listen(id, &Self::renameHero);
    // These also come with every object that comes into sight. If they renamed all plates, a crowd
    // would cost too much time.
    for (const int32_t id : {Server::cNotifyGhostGuildInfo, Server::cNotifyGroupInfo})
        listen(id, &Self::renameTold);
    // These may change how the hero stands to many players at once, so all players are renamed.
    for (const int32_t id :
         {Server::cNotifyGuildInfo, Server::cNotGuildStateChange, Server::cNotifyWarInfo,
          Server::cResChangeAttackMode, Server::S_C_Create_Group, Server::S_C_Join_Group,
          Server::S_C_Leave_Group, Server::S_C_Get_Group_Member_List})
        listen(id, &Self::renamePlayers);
    // These touch only the team's sign on the plates, so no name is made anew.
    for (const int32_t id : {Server::S_C_Group_Get_Group_List_By_Type, Server::S_C_Add_Group_Member,
                             Server::S_C_Update_Group_Member, Server::S_C_Del_Group_Member})
        listen(id, &Self::onGroupChange);

    // clang-format off
    listen(Server::cNotifyBossDie,                        &Self::onBossDeath);
    listen(Server::cNotifyNpcShowFlags,                   &Self::onTaskMark);
    listen(Server::cNotifyPlayEffect,                     &Self::onEffect);
    listen(Server::cNotifyPlayerChange,                   &Self::onPlayerChange);
    listen(Server::cNotifyRebornAttributeChange,          &Self::onRebirth);
    listen(Server::cNotifyRelive,                         &Self::onRelive);
    listen(Server::cNotifyStatusChange,                   &Self::onStatus);
    listen(Server::cNotifyTeamInfo,                       &Self::onCamp);
    listen(Server::cNotifyTitleUsed,                      &Self::onTitle);
    listen(Server::cResInfoPlayer,                        &Self::onPlayerDetails);
    listen(Server::cResNPCTalkWindow,                     &Self::onTalkWindow);
    listen(Server::S_C_DoubleMount_State_Ntfy,            &Self::onRide);
    listen(Server::S_C_DynamicOwnerInfoChange,            &Self::ProcessDynamicOwnerInfoChange);
    listen(Server::S_C_Ntfy_Realm_Info,                   &Self::onRealm);
    listen(Server::S_C_UpdateShipInfo_Ntfy,               &Self::onShip);
    listen(Local::GUILD_WAR_MOSTER_NAME,                  &Self::UpdateMosterName);
    listen(Local::GUILD_WAR_ROLE_CAMP,                    &Self::onWarCamp);
    listen(Local::LOCALQUICKBUY,                          &Self::onTalkWindow);
    listen(Local::PLAY_EFFECT,                            &Self::onEffect);
    listen(Local::RES_BODY_CHANGE,                        &Self::onBodyChange);
    listen(Local::SETTING_OTHER_NAME_ACTIVE,              &Self::onNameSetting);
    listen(Local::SETTING_TITLE_ACTIVE,                   &Self::onTitleSetting);
    listen(Local::UPDATE_SCENE_OBJECT_HP_BY_ATTACK,       &Self::onHealth);
    listen(Local::UPDATE_SCENE_OBJECT_HP_COLOR,           &Self::onHealthColor);
    listen("GuildWarPanelLogic_UPDATE_MONSTER_DATA",      &Self::onWarColumns);
    listen("GuildWarPanelLogic_UPDATE_WAR_DATA",          &Self::onWarData);
    listen("MarrySystemLogic_UPDATE_SCENE_MARRIAGE_NAME", &Self::onMarriage);
    // clang-format on
}

// Returns the plate of a player or of the hero, and null for an unknown id or for a monster, NPC
// or pet. The handlers use it to drop events that matter only to players.
PlateEvents::Plate PlateEvents::playerPlate(uint32_t id) const
{
    const Plate plate = plates.get(id);
    const bool isPlayers = plate && (plate->currentObjectType == InterGhost::GHOST_TYPE_PLAYER ||
                                     plate->currentObjectType == InterGhost::GHOST_TYPE_THIS);
    return isPlayers ? plate : nullptr;
}

void PlateEvents::rename(uint32_t id)
{
    const Plate plate = plates.get(id);
    if (!plate)
        return;
    // The record is taken from the map again, not from the plate, so the name follows what the map
    // holds now.
    plate->SetName(world::record(id), plate->player);
    // The pet's plate is renewed as well, because its text depends on the owner.
    renamePetOf(plate->ig);
}

// Calls SetName directly and not rename, so the renewal ends at the pet and doesn't go on from
// there.
void PlateEvents::renamePetOf(const Record& owner)
{
    if (const Plate pet = owner ? plates.get(owner->mPetID) : nullptr)
        pet->SetName(pet->ig, pet->player);
}

void PlateEvents::renameTold(const ValueMap& news)
{
    rename(EventFields(news).id("id"));
}

// Some events carry the id as a signed number.
void PlateEvents::renameByNumber(int64_t id)
{
    // The cast brings a negative number back to the id it stands for: -5 becomes 4294967291.
    rename(uint32_t(id));
}

// Does nothing until the hero's own record is known.
void PlateEvents::renameHero()
{
    if (world::self())
        rename(world::self()->mID);
}

void PlateEvents::renamePlayers()
{
    for (const auto& entry : plates)
        if (playerPlate(entry.key))
            rename(entry.key);
}

// Renames a player who was reborn. For the hero, the message has no id.
void PlateEvents::onRebirth(std::optional<int64_t> id)
{
    if (id)
        renameByNumber(*id);
    else
        renameHero();
}

void PlateEvents::onPlayerChange(int64_t id)
{
    if (const Plate plate = playerPlate(uint32_t(id))) {
        renameByNumber(id);
        // The height is set anew too, because it depends on the record's mount and ship.
        plate->SetModelHeight(world::record(uint32_t(id)));
    }
}

void PlateEvents::onPlayerDetails(const ValueMap& details)
{
    // Details may also come for a player who isn't in sight; those have no plate and are dropped.
    if (const uint32_t id = EventFields(details).id("player_id"); playerPlate(id))
        rename(id);
}

void PlateEvents::onEffect(const ValueMap& effect)
{
    constexpr int32_t levelUp = 602;
    const EventFields fields(effect);
    // Of all effects only the one for a new level renames, and only for a player.
    if (fields.number("skill_type") == levelUp && playerPlate(fields.id("ownerID")))
        rename(fields.id("ownerID"));
}

void PlateEvents::onTalkWindow(const ValueMap& window)
{
    // Both numbers have to fit; other windows and talks leave the name alone.
    if (const EventFields fields(window);
        fields.number("windowid") == 5 && fields.number("talkid") == 1)
        renameHero();
}

void PlateEvents::onMarriage(const Ref<MarrySystem::S_C_DisMateTitle>& marriage)
{
    renameByNumber(marriage->nID);
}

void PlateEvents::onRide(const Text& id)
{
    // This event carries the id as text, so it is parsed before it takes the common way.
    renameByNumber(BQUtil::ParseInt64(id));
}

// Renews the names that the setting for others covers: other players and pets that aren't the
// hero's. The hero's own model has another type and is passed over.
void PlateEvents::onNameSetting()
{
    for (const Plate& plate : plates.values()) {
        const Ref<Player3D> model = plate ? plate->player : nullptr;
        if (model &&
            (model->mObjectType == InterGhost::GHOST_TYPE_PLAYER ||
             (model->mObjectType == InterGhost::GHOST_TYPE_SLAVE && !model->mIsMainSlave))) {
            plate->UpdateRealm(plate->ig, model);
            // mParam of a model is the id of its record, and so also the key of its plate.
            rename(model->mParam);
        }
    }
}

void PlateEvents::onShip(const Text& id)
{
    if (const Plate plate = playerPlate(uint32_t(BQUtil::ParseInt64(id))))
        plate->SetModelHeight(plate->ig);
}

void PlateEvents::onBodyChange(const Record& record)
{
    // Any figure may change its body, so this isn't limited to players. The new height takes the
    // clothes of the model into account.
    if (const Plate plate = record ? plates.get(record->mID) : nullptr)
        plate->SetModelHeight(plate->ig);
}

void PlateEvents::onGroupChange()
{
    for (const auto& entry : plates)
        if (const Plate plate = playerPlate(entry.key))
            plate->SetTeamQiIsShow(plate->ig);
}

void PlateEvents::onRealm(int64_t id)
{
    if (const Plate plate = playerPlate(uint32_t(id)); plate && plate->player) {
        // The model keeps its own copy of the realm, which has to match the record before the row
        // is drawn from it.
        plate->player->mRealm = plate->ig->mRealm;
        plate->UpdateRealm(plate->ig, plate->player);
    }
}

void PlateEvents::onCamp(const Record& record)
{
    const Plate plate = record ? playerPlate(record->mID) : nullptr;
    if (!plate)
        return;
    // The flag is set from the record in the event, before the names are renewed.
    plate->UpdateCrossServerFlag(record);
    if (world::isSelf(record->mID))
        renamePlayers();  // all players may have become the hero's friends or foes
    else
        rename(record->mID);
}

void PlateEvents::onTitle(int64_t id)
{
    if (const Plate plate = playerPlate(uint32_t(id)))
        plate->UpdateTitle(plate->ig, plate->player);
}

void PlateEvents::onTitleSetting()
{
    // The ids of monsters and NPCs are passed too, and onTitle drops them.
    for (const auto& entry : plates)
        onTitle(entry.key);
}

// Renews a player's title if it comes from a status. When the hero enters a map with a magic
// shield, this event comes with his id alone.
void PlateEvents::onStatus(const Value& param)
{
    constexpr int32_t titleStatus = 100023;
    if (!param.is<ValueMap>())
        return;
    const auto change = param.to<ValueMap>();
    const uint32_t id = EventFields(change).id("ID");
    const auto status = change.get("status").to<Ref<InterMsg::InterStatus>>();
    // The status may be missing from the event, so it is checked before its id is read. Other
    // statuses don't touch the title.
    if (status && status->id == titleStatus)
        onTitle(id);
}

// Renews the task mark from the record in the event. A plate with the same id that isn't an NPC's
// is left alone.
void PlateEvents::onTaskMark(const Record& npc)
{
    if (const Plate plate = npc ? plates.get(npc->mID) : nullptr;
        plate && plate->currentObjectType == InterGhost::GHOST_TYPE_NPC)
        plate->UpdateNpcTaskStateIcon(npc);
}

// The client has written the new owner into the record already.
void PlateEvents::ProcessDynamicOwnerInfoChange(const ValueMap& change)
{
    if (const Plate plate = playerPlate(EventFields(change).id("nSrcID")))
        plate->UpdateDynamicOwner(plate->ig);
}

// Sets the health of any figure, since monsters and pets have a bar as well as players.
void PlateEvents::onHealth(const ValueMap& health)
{
    const EventFields fields(health);
    if (const Plate plate = plates.get(fields.id("userTempID")))
        plate->UpdateHP(plate->ig, fields.amount("cur_hp"), fields.amount("max_hp"));
}

void PlateEvents::onHealthColor(const ValueMap& color)
{
    const EventFields fields(color);
    if (const Plate plate = plates.get(fields.id("userTempID")))
        plate->UpdateHPColor(plate->ig, HPBarColor(fields.number("hpBarColor")));
}

void PlateEvents::onBossDeath(const ValueMap& death)
{
    const uint32_t id = EventFields(death).id("srcID");
    // Players die without a countdown, so their plates are left out.
    if (const Plate plate = plates.get(id); plate && !playerPlate(id))
        plate->UpdateBossReliveTime(plate->ig);
}

// Ends the countdown over a figure that lives again. A plate that shows no countdown has nothing
// to put back, so it is skipped.
void PlateEvents::onRelive(const ValueMap& relive)
{
    const uint32_t id = EventFields(relive).id("srcid");
    const Plate plate = plates.get(id);
    if (!plate || !plate->bossDieTime_lbl->node()->active())
        return;
    plate->UpdateBossReliveTime(plate->ig);
    rename(id);  // the countdown has stood in place of the name
}
