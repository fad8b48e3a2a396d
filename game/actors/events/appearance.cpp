/*
 * Puts the objects of a map on show and takes them away again. Ids wait in MeetList until the
 * MapMeet routine turns them, one in a frame, into drop items or figures; a figure is dressed,
 * placed, set up by its type and then announced. Removal goes through processMapDequeue, which
 * drops an id that is only waiting and sends the rest to processMapBye. The two ways share
 * MeetList, unlistedFigures and the middle layer of DisplayMap, which tell whether an id is
 * waiting or already standing.
 */
#include "actors/animation/player3d_animator.h"
#include "actors/events/game_msg_receive.h"
#include "actors/events/outfit.h"
#include "actors/hero/player3d_main.h"
#include "core/diagnostics/log.h"
#include "core/events/event_bus.h"
#include "core/events/event_ids.h"
#include "core/global.h"
#include "engine/base/clock.h"
#include "engine/scene/camera.h"
#include "net/inter_client.h"
#include "protocol/records/character.h"
#include "protocol/records/map.h"
#include "settings/setting3d_static.h"
#include "tasks/xml_data_parse.h"
#include "world/camera/camera_effect.h"
#include "world/map/current_map.h"
#include "world/map/display_layer.h"
#include "world/map/display_map.h"
#include "world/map/display_object_item.h"

using InterMsg::InterGhost;

static bool isListedType(int32_t type)
{
    // The first test is a range, so it depends on the order of the type constants: a type numbered
    // between NPC and NEUTRAL counts as listed.
    return (type >= InterGhost::GHOST_TYPE_NPC && type <= InterGhost::GHOST_TYPE_NEUTRAL) ||
           type == InterGhost::GHOST_TYPE_PLANT || type == InterGhost::GHOST_TYPE_GHOST_ITEM;
}

static void seat(const Player3D& figure)
{
    if (!figure.playerAnimator)
        return;
    figure.playerAnimator->Sitting();
    figure.playerAnimator->BeginSitting();
}

static void showAsFriend(Player3D& figure)
{
    figure.hpBarColor = HPBarColor::Green;
    figure.RefreshHpBar(false);
}

// Returns the title of an NPC whose name has the form "title||name", and nothing for other names.
static Text titleOfNpc(const Text& name)
{
    List<Text> parts;
    for (size_t from = 0, to; from < name.size(); from = to + 2) {
        // Without a further separator the part runs to the end of the name. In "Guard||Bo" the
        // first part ends at 5, the second runs from 7 to 9, and the title is "Guard".
        to = std::min(name.find("||", from), name.size());
        // Empty parts are left out, so "||Bo" has one part and no title.
        if (to > from)
            parts.add(name.substr(from, to - from));
    }
    return parts.size() == 2 ? parts[0] : Text();
}

static void setUpPet(const InterGhost& g, Player3D& pet)
{
    pet.RefreshHpBar(true);
    if (pet.mIsMainSlave) {
        showAsFriend(pet);
        GameMsgReceive::mGhostDieID = g.mCloth;
        if (DisplayMap::mTarget)
            DisplayMap::mTarget->DeleteGameClothGhost(pet.node()->position());
    }
    pet.setMPetQuality(g.mPetQuality);
    pet.SetFlatShadowState(true);
    // The owner may not be known yet, or may have no figure. findPetOf makes the same link from
    // the other side when he appears.
    if (const Ref<InterGhost> owner = world::record(uint32_t(g.mOwnerID)))
        owner->mPetID = g.mID;
    if (const Ref<Player3D> owner = world::model(uint32_t(g.mOwnerID)))
        pet.DressLingHuan(owner->dressingLingHuanId);
}

// Notes which pet belongs to a player who comes into sight. The pet may have come before him.
static void findPetOf(InterGhost& player, Player3D& figure)
{
    // The owner's id is compared as unsigned, the type of mID. If several pets name this player,
    // the last one in the map's order is kept.
    for (const auto& [id, record, _] : world::map()->mGhosts)
        if (record->mType == InterGhost::GHOST_TYPE_SLAVE &&
            uint32_t(record->mOwnerID) == player.mID)
            player.mPetID = id;
    figure.CheckPetLingHuan(figure.dressingLingHuanId);
}

static void setUpPlant(const InterGhost& g, Player3D& plant)
{
    plant.mName = g.mName;
    if (Global::NeedShowSpecialEffectPlantClothID(g.mCloth))
        plant.ShowSpecialPlantEffect();
    else
        plant.ShowPlantEffect();
}

static void showFirstHealth(const InterGhost& g, Player3D& figure)
{
    // A record without a maximum leaves the health alone. One with a maximum but no health left
    // makes the figure appear already dead.
    if (g.mMaxHp > 0 && g.mHp > 0)
        figure.SetHP(g.mHp, g.mMaxHp);
    else if (g.mMaxHp > 0) {
        figure.SetHP(0, 0);
        figure.QuickDie();
    }
    // Stands apart from the cases above, so a player without health counts as dead even if his
    // maximum is 0.
    if (g.mType == InterGhost::GHOST_TYPE_PLAYER && g.mHp < 1)
        figure.isDie = true;
}

// Returns whether this is a pet whose owner swims, or one that the player's settings hide.
static bool isHiddenPet(const InterGhost& g, const Player3D& figure)
{
    if (g.mType != InterGhost::GHOST_TYPE_SLAVE)
        return false;
    // The owner's swimming is asked first and hides the hero's own pet too; the setting spares
    // that one.
    const Ref<Player3D> owner = world::model(uint32_t(g.mOwnerID));
    return (owner && owner->isSwim) ||
           (Setting3DStatic::hideOtherAttendants && !figure.mIsMainSlave);
}

void GameMsgReceive::processMapMeetAddQueue(const Record& record)
{
    // A second meeting adds no second entry, since the one that waits will read the newest record
    // anyway.
    if (!MeetList.contains(record->mID))
        MeetList.add(record->mID);
}

// Builds one waiting object in each frame, from what its record says at that moment.
Routine GameMsgReceive::MapMeet()
{
    for (;;) {
        // Counts on idle frames too, because watchMapMeet takes a count of 0 as the sign that the
        // routine has stopped.
        ++MapMeetPing;
        // Until there is a map the ids stay in the queue.
        if (!MeetList.empty() && world::map())
            try {
                const Record record = world::record(MeetList.front());
                // The id leaves the queue before anything is built. If building throws, the same
                // object isn't tried again in every frame, and the next one gets its turn.
                MeetList.removeAt(0);
                if (record)
                    processMapMeet(record);
            } catch (const std::exception& problem) {
                LoggerHelper::Warning(Text("MapMeet 异常:") + problem.what() + "    StackTrace:");
            }
        co_await nextFrame();
    }
}

void GameMsgReceive::watchMapMeet()
{
    constexpr float patience = 3;
    // Adds up the time of single frames, so the method has to be called once in each frame for the
    // 3 seconds to be right.
    MapMeetPingTime += Clock::frameTime();
    if (MapMeetPingTime < patience)
        return;
    MapMeetPingTime = 0;
    // Reads the count and sets it back to 0 in one step. A single pass of MapMeet within the 3
    // seconds is enough to leave the routine alone.
    if (std::exchange(MapMeetPing, 0) < 1) {
        stopRoutine("MapMeet");
        startRoutine("MapMeet");
    }
}

void GameMsgReceive::processMapMeet(const Record& g)
{
    // Drops what can't be shown or already stands. Both places must be asked, since figures of
    // unlisted types are kept only in unlistedFigures. The id has left the queue by now, so
    // nothing tries it again until the object is met anew.
    if (!DisplayMap::mLayerMid || world::object(g->mID) || unlistedFigures.has(g->mID) ||
        !DisplayMap::mayBeCell(g->mX, g->mY))
        return;
    // The hero isn't built here: his record is only announced, without a node.
    if (g->mType == InterGhost::GHOST_TYPE_THIS)
        return announce(g->mID, g->mType, nullptr, true);
    if (g->mType == InterGhost::GHOST_TYPE_MAP_ITEM)
        return announce(g->mID, g->mType, buildItem(g), true);

    const Ref<Player3D> figure = buildFigure(g);
    // The figure has to be on the layer before setUpByType, because beginNpcTalk and
    // HandleTypeMonster look it up on the map by its id.
    if (isListedType(g->mType))
        DisplayMap::mLayerMid->add_object(figure);
    else
        unlistedFigures.set(g->mID, figure->node());
    setUpByType(g, figure);
    processPlayer_Buff(g->mID);
    figure->setDirection(g->mDir);
    showFirstHealth(*g, *figure);
    // A hidden pet is announced as well, with show set to false.
    announce(g->mID, g->mType, figure->node(), !isHiddenPet(*g, *figure));
}

void GameMsgReceive::announce(uint32_t id, int32_t type, const Ref<Node>& object, bool show)
{
    MsgDispatch::SendMsg(
        LocalMsgType::UPDATE_SCENE_PLAYER_HEAD_INFO,
        ValueMap{{"userTempID", id}, {"modelTf", object}, {"objectType", type}, {"show", show}});
}

Ref<Node> GameMsgReceive::buildItem(const Record& g)
{
    const auto item =
        instantiate(dropItemBlueprint, dropItemParent)->component<DisplayObjectItem>();
    item->mParam = g->mID;
    item->mObjectType = g->mType;
    item->setMTeXiao(g->mTeXiao);
    item->mNumber = g->mNumber;
    item->mUniqueID = g->mUniqueID();
    item->Display_ObjectItem(g);
    DisplayMap::mLayerMid->add_object(item);
    return item->node();
}

Ref<Player3D> GameMsgReceive::buildFigure(const Record& g)
{
    const auto figure = instantiate(otherPlayerBlueprint, otherPlayerParent)->component<Player3D>();
    // Only a positive height replaces the one from the blueprint.
    if (g->mNameHeight > 0)
        figure->mPlayerTitlePos.y = float(g->mNameHeight);
    figure->mParam = g->mID;
    figure->mObjectType = g->mType;
    UpdateSpecialFunByMap(g, figure);
    figure->mGhostJob = g->mGhostJob;
    figure->mGender = g->mGhostGender;
    figure->setMTeXiao(g->mTeXiao);
    figure->mShipId = g->mShipID;
    figure->mUniqueID = g->mUniqueID();
    figure->ForceRenderChangeByMap();
    // Set before setUpByType and isHiddenPet, which both tell the hero's own pet by this flag.
    figure->mIsMainSlave =
        g->mType == InterGhost::GHOST_TYPE_SLAVE && world::isSelf(uint32_t(g->mOwnerID));

    // For NPCs and monsters the wing is taken straight from mWing; for the other types
    // GetWingModelID supplies it.
    const bool hasOwnWings =
        g->mType == InterGhost::GHOST_TYPE_NPC || g->mType == InterGhost::GHOST_TYPE_MONSTER;
    dressFromRecord(*figure, *g, hasOwnWings ? g->mWing : g->GetWingModelID());
    figure->Dress(Player3D::PLAYER_TYPE_REDUCEGUARDEQUIP, g->GetReduceGuardEquipModelId());
    figure->Dress(Player3D::PLAYER_TYPE_EXPGUARDEQUIP, g->GetExpGuardEquipModelId());
    figure->mDoubleMountFollowInfo = g->mDoubleMountFollowInfo;
    if (figure->IsDoubleMountMode())
        figure->SetDoubleMount();

    figure->node()->setActive(true);
    figure->SetPositionLogic(g->mX, g->mY, true);
    figure->SetMoveSpeed(g->mWalkSpeed);
    return figure;
}

// Returns whether the hero waits for this monster or plant: he stands where his task has sent him,
// and it appears only now.
static bool isAwaited(const InterGhost& sought)
{
    constexpr int32_t reachCells = 2;
    // processGotoEnd handles what is on the map when the hero arrives, and this test catches what
    // comes later. It also makes sure that there is a hero, whom the handlers called after it use
    // without asking.
    const Ref<Player3DMain> hero = DisplayMap::mTarget;
    const bool standsIdle = hero && (hero->IsState(Player3DAnimator::STATE_IDLE) ||
                                     hero->IsState(Player3DAnimator::STATE_MOUNT_IDLE));
    return standsIdle && DisplayMap::mIsDoingTask() &&
           sought.mUniqueID() == DisplayMap::mLastFindTargetName() &&
           hero->isWithin(reachCells, DisplayMap::mLastFindMapX, DisplayMap::mLastFindMapY);
}

void GameMsgReceive::setUpByType(const Record& g, const Ref<Player3D>& figure)
{
    // NPCs branch off first, so mWalkThrow and mDisableRun aren't set for them.
    if (g->mType == InterGhost::GHOST_TYPE_NPC)
        return setUpNpc(g, figure);
    // Ghost items and unlisted types get nothing beyond what buildFigure has set.
    if (g->mType == InterGhost::GHOST_TYPE_GHOST_ITEM || !isListedType(g->mType))
        return;
    figure->mWalkThrow = world::isSafe(g->mX, g->mY);
    // Of the types that come this far, only players may run.
    figure->mDisableRun = g->mType != InterGhost::GHOST_TYPE_PLAYER;
    switch (g->mType) {
    case InterGhost::GHOST_TYPE_PLAYER: return setUpPlayer(g, figure);
    case InterGhost::GHOST_TYPE_MONSTER: return setUpMonster(g, figure);
    case InterGhost::GHOST_TYPE_SLAVE: return setUpPet(*g, *figure);
    case InterGhost::GHOST_TYPE_PLANT:
        setUpPlant(*g, *figure);
        if (isAwaited(*g))
            HandleTypePlant(g);
        return;
    case InterGhost::GHOST_TYPE_NEUTRAL:
        figure->mName = g->mName;
        figure->mID = g->mID;
        return figure->SetFlatShadowState(true);
    }
}

// Sets up an NPC. If the hero is on his way to it, he hears its greeting, but only once the cover
// of the loading has gone.
void GameMsgReceive::setUpNpc(const Record& g, const Ref<Player3D>& npc)
{
    npc->SetFlatShadowState(true);
    if (DisplayMap::mShowPlayerName)
        npc->npcName = titleOfNpc(g->mName);
    // NpcTalkOver leaves the name empty, hence the first test. beginNpcTalk stands last because it
    // changes the state of the talk and the hero's target, which must happen only for the NPC he
    // looks for.
    if (!LastFindNpcName.empty() && g->mName == LastFindNpcName && beginNpcTalk(g)) {
        const auto cover = GameCamera->node()->component<CameraEffect>();
        // While the cover is up, the name and place are stored with it, so that the sound can be
        // played later.
        if (cover->showLoading) {
            cover->NpcName = g->mName;
            cover->NpcPos = npc->node()->position();
            cover->DelyPlayNpcSound = true;
        } else
            XmlDataParse::mInstance->PlayNpcSound(g->mName, npc->node()->position());
    }
    npc->AutoGreet();
}

void GameMsgReceive::setUpPlayer(const Record& g, const Ref<Player3D>& player)
{
    player->RefreshHpBar(true);
    player->mID = g->mID;
    player->mName = g->mName;
    player->mLevel = g->mLevel;
    player->mRebornLevel = g->mRebornLevel;
    player->mRealm = g->mRealm;
    player->SetFlatShadowState(true);
    // A living player who was the last target becomes the target again when he comes back into
    // sight. He is known by mUniqueID, and an empty one never matches.
    if (DisplayMap::mTarget && g->mHp > 0 && !player->mUniqueID.empty() &&
        player->mUniqueID == DisplayMap::mLastTarget)
        DisplayMap::mTarget->setAttackTarget(player);
    if (g->mSittingState > 0) {
        player->mSittingState = g->mSittingState;
        player->mIsSitting = true;
        player->OnSettingWeaponActive();
        seat(*player);
    }
    player->Dress(Player3D::PLAYER_TYPE_FEIJIAN, 0);
    // Comes after mID and the dressing in buildFigure, since the search compares owners with the
    // player's id and then uses what the figure wears.
    findPetOf(*g, *player);
    if (g->mBodyId > 0)  // the player was dressed before his record could be found
        player->RefreshBodyModel(false);
}

void GameMsgReceive::setUpMonster(const Record& g, const Ref<Player3D>& monster)
{
    monster->mID = g->mID;
    monster->mLevel = g->mLevel;
    monster->mBossDieCountDown = g->mBossDieCountDown;
    monster->SetFlatShadowState(true);
    monster->mSpecialMonster = g->mSpecialMonster;
    monster->IsHookMonster = g->IsHookMonster();
    monster->IsCruiseMonster = g->IsCruiseMonster();
    if (monster->IsHookMonster)
        seat(*monster);
    monster->PlayRefreshMonsterEffect();
    UpdateSpecialFunByMap(g, monster);
    // Stands last, so that the monster has its id, level and flags before HandleTypeMonster can
    // make it the hero's target.
    if (isAwaited(*g))
        HandleTypeMonster(g);
}

// Sets what some maps show differently. "ghz" is the guild war, "dqz" and "dfdj" are battlegrounds
// of two sides.
void GameMsgReceive::UpdateSpecialFunByMap(const Record& g, const Ref<Player3D>& obj)
{
    const Text map = world::mapId();
    const bool isPlayer = g->mType == InterGhost::GHOST_TYPE_PLAYER;
    const bool isMonster = g->mType == InterGhost::GHOST_TYPE_MONSTER;
    // Here a part of the map's id is enough: a map "dqz2" would show names only. The green bar
    // further down asks for the exact id.
    if (isPlayer && (map.find("dqz") != Text::npos || map.find("dfdj") != Text::npos))
        obj->showNameOnly();
    else if (isPlayer && map != "ghz")
        obj->SpecialName.clear();
    if (isMonster && map == "ghz") {
        MsgDispatch::SendMsg(LocalMsgType::GUILD_WAR_MOSTER_NAME, g, true);
        obj->ShowNameJointLv = false;
    }
    // Needs an equal team, so opponents keep the bar they have.
    if ((isPlayer || isMonster) && (map == "dqz" || map == "dfdj") &&
        g->mTeamID == world::self()->mTeamID)
        showAsFriend(*obj);
}

// Removes an object that has gone out of sight. If it was met twice, it may wait in the queue and
// also stand on the map.
void GameMsgReceive::processMapDequeue(uint32_t id)
{
    // An id that was only waiting has no object yet, and taking it from the queue is enough. If it
    // wasn't waiting, or an object stands on the map as well, that object has to go too.
    if (!MeetList.remove(id) || world::object(id))
        processMapBye(id);
    if (Global::mInterClient)
        Global::mInterClient->mMapItemOwnerIdDic.remove(id);
}

// Shows a player who was hidden because too many were in sight.
static void showNextPlayer()
{
    // Doesn't stop at the first hidden figure: OnSettingPlayerActive is called on each of them.
    for (const Ref<DisplayPixesObject>& object : DisplayMap::mLayerMid->mObjs)
        if (const auto figure = object.as<Player3D>(); figure && figure->isHide)
            figure->OnSettingPlayerActive();
}

void GameMsgReceive::processMapBye(uint32_t id)
{
    constexpr float corpseSeconds = 1;
    if (!DisplayMap::mLayerMid)
        return;
    // The hero must let go of the target before its node is destroyed.
    if (const Ref<Player3DMain> hero = DisplayMap::mTarget;
        hero && hero->AttackTarget() && hero->AttackTarget()->mParam == id) {
        hero->setAttackTarget(nullptr);
        // Ends the talk as well, or holdTalkNpc would make the vanished NPC the target again.
        if (id == LastFindNpcID)
            NpcTalkOver();
    }
    const Ref<DisplayPixesObject> object = world::object(id);
    // A player who leaves while gathering sends no end of his own, so it is processed here in his
    // name.
    if (const auto collector = object.as<Player3D>();
        collector && collector->collectingPlantId != 0)
        processEndCollect({{"src_id", id}});
    if (object && object->isDie)
        SetLocalGhostData(object);
    // The dead stay for one second, all others go at once. A figure of an unlisted type has no
    // object on the layer, so its node comes from unlistedFigures.
    destroyObject(object ? object->node() : unlistedFigures.get(id),
                  object && object->isDie ? corpseSeconds : 0);
    unlistedFigures.remove(id);
    const auto& shown = DisplayMap::mLayerMid->showPlayer3D;
    // Worked out before remove_object, while the id can still be found among the shown. With a
    // limit of 20, a shown player who leaves makes room if there were 21 entries, but not if there
    // were 20.
    const bool makesRoom = shown.has(id) && shown.size() > Setting3DStatic::showPlayerNumber;
    DisplayMap::mLayerMid->remove_object(object, id);
    if (makesRoom)
        showNextPlayer();
    CheckTargetMove(id);
}

void GameMsgReceive::SetLocalGhostData(const Ref<DisplayPixesObject>&) {}
