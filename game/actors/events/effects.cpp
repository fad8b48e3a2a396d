/*
 * Shows skills, buffs, outfits and collecting on the figures of the map. Skill events are turned
 * into an Eff by castOf, and playCast hands that to the caster in one of three ways. Buff events
 * refresh the bars and then add or remove effects on the figure. Big boss skills share
 * mBossUseSkillEffectDic, which keeps one effect for each boss id: loading fills it and hides the
 * boss's usual effect, and the end of the skill or the boss's death empties it and brings that
 * effect back.
 */
#include "actors/animation/player3d_animator.h"
#include "actors/events/boss_skill_reach.h"
#include "actors/events/event_fields.h"
#include "actors/events/game_msg_receive.h"
#include "actors/events/outfit.h"
#include "actors/hero/player3d_main.h"
#include "actors/overlay/player3d_text_manager.h"
#include "actors/skill_effects/skill_cast.h"
#include "assets/pools/pool_manager.h"
#include "boot/sdk/game_sdk_manager.h"
#include "combat/buffs/buff_manager_data.h"
#include "combat/buffs/buff_word_manager_data.h"
#include "config/json_db.h"
#include "core/events/event_bus.h"
#include "core/events/event_ids.h"
#include "core/global.h"
#include "engine/animation/animator.h"
#include "items/pick_up/pick_up_item_effect.h"
#include "main_screen/top_left/left_top_controller_data.h"
#include "protocol/records/character.h"
#include "protocol/records/map.h"
#include "protocol/records/notices.h"
#include "protocol/records/skill.h"
#include "tables/skill_fly_pictureDB.h"
#include "world/plants/tools_plant_loader.h"

using InterMsg::InterSkill;
using InterMsg::InterStatus;

// The hero's bar and the bar of the chosen target are tested separately, so one id can refresh
// both.
static void refreshBuffBars(uint32_t id)
{
    if (world::isSelf(id) && BuffManagerData::Instance)
        BuffManagerData::Instance->Init(id);
    if (const auto targets = BuffManagerData::InstanceOther;
        targets && targets->GetTargetParam() == id)
        targets->Init(id);
}

// Adds the effects of running buffs and removes those of ended ones: a dura of 0 removes, one of 5
// adds. A null figure is accepted, since the callers pass on the lookup unchecked.
static void showBuffs(const Ref<Player3D>& figure, const List<Ref<InterStatus>>& statuses)
{
    if (!figure)
        return;
    if (figure == DisplayMap::mTarget)
        figure->CheckMainBuffState();
    for (const Ref<InterStatus>& status : statuses)
        if (status->dura < 1)
            figure->RemoveBuffEffect(status->id);
        else
            figure->AddBuffEffect(status->id);
}

// Builds a cast from an event. The names of the owner and the resource are parameters because the
// events differ: "srcid" and "skill_id" for a used skill, "ownerID" and "resID" for an effect.
// Fields that the event lacks become 0 or an empty text.
static Ref<Eff> castOf(const EventFields& event, const char* owner, const char* resource)
{
    const auto eff = make<Eff>();
    eff->ownerID = event.id(owner);
    eff->resID = event.number(resource);
    eff->skill_type = event.number("skill_type");
    eff->skill_name = event.text("skill_name");
    eff->paramX = eff->emptyX = event.number("paramX");
    eff->paramY = eff->emptyY = event.number("paramY");
    eff->paramID = event.id("paramID");
    return eff;
}

static void playCast(Player3D& caster, const Ref<Eff>& eff)
{
    // Asked first, so a type that is both triggered by the server and an attack is played as
    // automatic.
    if (InterSkill::IsServerTrigger(eff->skill_type))
        caster.ServerAutomaticMagic(eff);
    else if (InterSkill::IsAttack(eff->skill_type))
        caster.ServerAttack(eff);
    else
        caster.ServerMagic(eff);
}

// Needs a hero on the map. Its caller has just found that the owner of the effect is
// DisplayMap::mTarget, so he exists.
static void celebrateLevel()
{
    MsgDispatch::SendMsg(LocalMsgType::LEVELUP);
    if (LeftTopControllerData::Instance)
        LeftTopControllerData::Instance->UpdateLevelAndName();
    DisplayMap::mTarget->PlayLevelUpEffect();
    GameSdkManager::_instance()->ReportLevelUp();
}

// Sets the animation back to normal speed and undoes the SetBossEffectShow(false) of
// LoadBossSkillEffectDone. Whoever removes a single boss's effect calls this too, or the boss's
// usual effect would stay hidden.
static void endBigSkillPose(Player3D& boss)
{
    if (boss.playerAnimator && boss.playerAnimator->animator)
        boss.playerAnimator->animator->speed = 1;
    boss.SetBossEffectShow(true);
}

void GameMsgReceive::processPlayerChange(uint32_t id)
{
    const Ref<Player3D> figure = world::model(id);
    if (!figure || !world::record(id))
        return;
    // The map's list gets the hero's own record before the record is fetched for dressing, so the
    // two agree from here on.
    if (world::isSelf(id))
        world::map()->mGhosts.set(id, world::self());
    const Record record = world::record(id);
    UpdateSpecialFunByMap(record, figure);
    figure->ForceRenderChangeByMap();
    figure->setMTeXiao(record->mTeXiao);
    dressFromRecord(*figure, *record, record->GetWingModelID());
    figure->Dress(Player3D::PLAYER_TYPE_EXPGUARDEQUIP, record->GetExpGuardEquipModelId());
    figure->Dress(Player3D::PLAYER_TYPE_REDUCEGUARDEQUIP, record->GetReduceGuardEquipModelId());
    if (record->mBodyId > 0)
        figure->RefreshBodyModel(false);
    if (figure == DisplayMap::mTarget)
        MsgDispatch::SendMsg(LocalMsgType::EQUIP_RESET_POWER_TITLE);
}

// Shows all the buffs of a figure anew. Process_MAP_ENTER also calls it directly, to put the
// hero's buffs on the figure made for the new map.
void GameMsgReceive::processPlayer_Buff(uint32_t id)
{
    const Record record = world::record(id);
    if (id == 0 || !record || !DisplayMap::mLayerMid)
        return;
    refreshBuffBars(id);
    showBuffs(world::model(id), record->mStatus.values());
}

// Shows a buff that has come, changed or ended. When the hero enters a map with a magic shield,
// this event comes with his id alone, and nothing is to be done.
void GameMsgReceive::processPlayer_BuffChange(const Value& param)
{
    if (!param.is<ValueMap>() || !DisplayMap::mLayerMid)
        return;
    const auto change = param.to<ValueMap>();
    const uint32_t id = EventFields(change).id("ID");
    const Record record = world::record(id);
    if (id == 0 || !record)
        return;
    const auto status = change.at("status").to<Ref<InterStatus>>();
    refreshBuffBars(id);
    // Words are played for the hero alone, and only for a buff that still runs; the end of a buff
    // is silent.
    if (world::isSelf(id) && status->dura > 0) {
        const auto word = make<BuffWordManagerData::PlayParam>();
        word->buffID = status->id;
        word->time = status->dura;
        MsgDispatch::SendMsg(LocalMsgType::PLAY_BUFF_WORD, word);
    }
    // The entry in the record, not the one in the event, decides whether the effect is added or
    // removed. If the record has none, the figure is left alone.
    if (const Ref<InterStatus> kept = record->mStatus.get(status->id))
        showBuffs(world::model(id), {kept});
}

void GameMsgReceive::processUseSkill(const ValueMap& param)
{
    const EventFields use(param);
    const Ref<Player3D> caster = use.model("srcid");
    if (!caster)
        return;
    const Ref<Eff> eff = castOf(use, "srcid", "skill_id");
    eff->godSkillAppearType = use.number("godSkillAppearType");
    playCast(*caster, eff);
}

// Shows a magic shield, and that the hero has reached a new level. The other effects have listeners
// of their own.
void GameMsgReceive::processPlay_Effect(const ValueMap& param)
{
    const Ref<Eff> eff = castOf(EventFields(param), "ownerID", "resID");
    const Ref<Player3D> owner = world::model(eff->ownerID);
    if (!owner)
        return;
    // The shield is played only when it begins: the exchange sets the flag and tells whether it
    // was set before. The type has to be tested first, or any other effect would set the flag.
    if (eff->skill_type == InterSkill::SKILL_TYPE_MoFaDun &&
        !std::exchange(owner->mMofadunbegin, true))
        playCast(*owner, eff);
    else if (eff->skill_type == InterSkill::SKILL_TYPE_LevelUp && owner == DisplayMap::mTarget)
        celebrateLevel();
}

void GameMsgReceive::BossUseSkill(const ValueMap& param)
{
    constexpr int32_t bigSkillIsOver = 2;
    const EventFields use(param);
    const Ref<Player3D> boss = use.model("srcId");
    // Only type 2, the end of the skill, is handled here. The pose is ended even if no effect was
    // stored for this boss.
    if (!boss || use.number("type") != bigSkillIsOver)
        return;
    endBigSkillPose(*boss);
    destroy(mBossUseSkillEffectDic.get(use.number("srcId")));
    mBossUseSkillEffectDic.remove(use.number("srcId"));
}

// Shows how far a boss's big skill will reach. `param` holds the "player", its "srcId", and
// sometimes the "size" of the effect.
void GameMsgReceive::LoadBossSkillEffectDone(const Value& retValue, const Value& param)
{
    // A failed load arrives here as an empty retValue.
    if (!retValue || !param)
        return Global::Alert("G_M_R_10382", true);
    const auto wish = param.to<ValueMap>();
    const auto boss = wish.at("player").to<Ref<Player3D>>();
    // Loading takes time, and the event may no longer have a figure to hang the effect on.
    if (!boss)
        return;
    const Ref<Node> effect = instantiate(retValue.to<Ref<Node>>(), boss->playerModelTransform);
    effect->setLocalScale({1, 1, 1});
    effect->setLocalPosition({});
    // The size is a percentage: 150 makes the effect one and a half times as large. Without it the
    // effect keeps the scale it was made with.
    if (wish.has("size"))
        effect->component<bossbigskilleffectData>()->InitSize(EventFields(wish).number("size"));
    // Puts the new effect in the dictionary and destroys the one it replaces, so a skill used
    // twice doesn't leave a second effect behind that nobody could remove.
    destroy(std::exchange(mBossUseSkillEffectDic[EventFields(wish).number("srcId")], effect));
    boss->SetBossEffectShow(false);
}

// Unlike BossUseSkill, this does nothing at all if no effect is stored, so it can be called for
// every dying monster.
void GameMsgReceive::RemoveBossBigSkillEffect(const Ref<Player3D>& player, int32_t srcId)
{
    if (!player || !mBossUseSkillEffectDic.has(srcId))
        return;
    endBigSkillPose(*player);
    destroy(mBossUseSkillEffectDic.at(srcId));
    mBossUseSkillEffectDic.remove(srcId);
}

void GameMsgReceive::ClearBossUseSkillEffect()
{
    // The dictionary is empty before the first effect is destroyed; the loop runs over the old
    // contents.
    for (const auto& effect : std::exchange(mBossUseSkillEffectDic, {}))
        destroy(effect.value);
}

void GameMsgReceive::processSkillBuffPicture(const SkillBuffFlyPicture& picture)
{
    enum Layer { OfCombat = 1, OfInterface = 2 };
    const Ref<skill_fly_pictureDB> row = JsonDB::Get_skill_fly_pictureDB(picture.nTypeId);
    if (!DisplayMap::mTarget || !row)
        return;
    // The type in the table picks the layer. Rows of any other type show nothing.
    if (row->_type == OfInterface)
        DisplayMap::mTarget->playerTextManager->AddQuillSkillFlyPicture(picture);
    else if (row->_type == OfCombat)
        DisplayMap::mTarget->playerTextManager->AddCombatUISkillFlyPicture(picture);
}

void GameMsgReceive::processPickUpEffect(const ValueMap& param)
{
    const EventFields event(param);
    const Ref<DisplayPixesObject> item = world::object(event.id("srcID"));
    const Ref<Player3D> picker = event.model("toSrcID");
    // Takes a spark from the pool only if both ends of its flight exist.
    const Ref<Node> spark =
        item && picker ? PoolManager::Instance()->Spawn(PickUpItemEffect::pool) : nullptr;
    if (const auto flight = spark ? spark->component<PickUpItemEffect>() : nullptr) {
        // Init must come first, as it gives the flight its item and its picker.
        flight->Init(item, picker);
        flight->AutoFly();
    }
}

void GameMsgReceive::processCollecting(const ValueMap& param)
{
    const EventFields event(param);
    const Ref<Player3D> collector = event.model("src_id"), plant = event.model("plantID");
    if (!collector)
        return;
    // The plant may be missing while the collector is there. He still begins to collect, only
    // without turning and without the effect on the plant.
    if (plant)
        collector->TurnLookPlayer(plant);
    collector->BeginCollect();
    // Kept because the event for the end is read only for the collector; processEndCollect finds
    // the plant by this id.
    collector->collectingPlantId = event.number("plantID");
    if (plant)
        plant->ShowPlantCollectingEffect();
    // The progress of collecting is shown for the hero alone.
    if (collector == DisplayMap::mTarget && DisplayMap::mPlantLoading)
        DisplayMap::mPlantLoading->ShowLoadingProcess();
}

void GameMsgReceive::processEndCollect(const ValueMap& param)
{
    const Ref<Player3D> collector = EventFields(param).model("src_id");
    if (!collector)
        return;
    collector->EndCollect();
    // The id was stored as a signed number, and the cast restores it: -1294967296 becomes
    // 3000000000 again. Setting it to 0 keeps a second end event from touching the same plant.
    if (const auto plant = world::model(uint32_t(std::exchange(collector->collectingPlantId, 0))))
        plant->HidePlantCollectingEffect();
}

void GameMsgReceive::die() {}

void GameMsgReceive::idle() {}

void GameMsgReceive::magic() {}
