/*
 * Applies the results of a fight to the figures on the map: blows, deaths, revivals and changes of
 * health. The handlers look up their figures by id and give up when one they need is missing. For
 * a blow, health is shown first, then the numbers and the marks on the attacker. A death runs
 * through the monster's end, the count of kills and Die; after that the hero is either freed to
 * fight on or, if he is the dead one, stopped in all he was doing. What concerns the hero alone
 * hangs on a comparison with DisplayMap::mTarget.
 */
#include "actors/actor/player3d_move_util.h"
#include "actors/events/event_fields.h"
#include "actors/events/game_msg_receive.h"
#include "actors/hero/player3d_main.h"
#include "actors/overlay/player3d_text_manager.h"
#include "combat/revival/less_life_warn.h"
#include "config/json_db.h"
#include "core/events/event_bus.h"
#include "core/events/event_ids.h"
#include "core/global.h"
#include "core/time/timers.h"
#include "main_screen/controller/ui_msg_receive.h"
#include "main_screen/top_left/left_top_controller_data.h"
#include "protocol/records/character.h"
#include "protocol/records/map.h"
#include "tables/client_configDB.h"
#include "tables/mondefDB.h"

using InterMsg::InterGhost;

namespace {

// The bits of an injury's "flags". Each of them, except the reflection, is also the kind of a
// rising number.
struct Blow {
    // Plain is 0 and so can't be tested with &. It is what remains when neither the critical nor
    // the lucky bit is set.
    static constexpr int32_t plain = 0, sacred = 1, critical = 2, reflected = 4, lucky = 8;
    static constexpr int32_t dodged = 32;
};

// Bits of a figure's mTeXiao.
struct Trait {
    static constexpr int32_t staysWhenGathered = 4, standsFirm = 16, isNoKill = 32;
};

bool isHeroOrHisPet(const Ref<Player3D>& figure)
{
    // A null figure gives false, so callers may pass an attacker that wasn't found.
    return figure && (figure == DisplayMap::mTarget || figure->mIsMainSlave);
}

// A record marked dead wins over the given hp: the bar is then emptied, even if the event still
// names some health.
void showHealth(Player3D& figure, const InterGhost& record, int64_t hp)
{
    if (record.mDead < 1)
        figure.SetHP(hp, record.mMaxHp);
    else
        figure.SetHP(0, 0);
}

// Splits one blow into several rising numbers. A dodge, or a blow by a slave, shows a single
// number and ends there. Otherwise the bits add up: flags 3 shows "sacred_damage" as sacred and
// "change" as critical, while flags 5 shows the sacred number, plays the attacker's reflection and
// shows "change" as plain.
void showInjuryNumbers(const EventFields& injury, const Player3D& victim)
{
    constexpr std::pair<const char*, int32_t> soulDamages[] = {
        {"soulQieGeDmg", 23}, {"soulDuanHunDmg", 21}, {"soulLongYin", 22}};
    // The numbers belong to the victim's text manager, also when the hero is the one who strikes.
    const auto show = [&](const char* amount, int32_t kind, int32_t attackerType = 0) {
        victim.playerTextManager->AddInjuryTextList(injury.amount(amount), injury.id("attacker"),
                                                    false, kind, attackerType);
    };
    const int32_t flags = injury.number("flags");
    if (flags & Blow::dodged)
        return show("change", Blow::dodged);
    if (injury.number("nAttackerType") == InterGhost::GHOST_TYPE_SLAVE)
        return show("change", Blow::plain, InterGhost::GHOST_TYPE_SLAVE);

    if (flags & Blow::sacred)
        show("sacred_damage", Blow::sacred);
    if (flags & Blow::critical)
        show("change", Blow::critical);
    if (const Ref<Player3D> attacker = injury.model("attacker");
        attacker && (flags & Blow::reflected))
        attacker->PlayReflectionBuff();
    if (flags & Blow::lucky)
        show("change", Blow::lucky);
    // These come on top of "change". An event without such a field reads as 0 and shows nothing
    // for it.
    for (const auto& [amount, kind] : soulDamages)
        if (injury.amount(amount) > 0)
            show(amount, kind);
    if (!(flags & (Blow::critical | Blow::lucky)))
        show("change", Blow::plain);
}

void markHerosAttacker(Player3D& player)
{
    constexpr int32_t secondsOfHealthBar = 4;
    if (Global::uiMsgReceive->_LessLifeWarn)
        Global::uiMsgReceive->_LessLifeWarn->TellGetHurt();
    player.MarkMainAttacker();
    player.ShowHpInTime(secondsOfHealthBar);
}

// Pushes a monster 200 pixels on from where it stands, in the direction that leads from the hero
// to it. Reads DisplayMap::mTarget without a check, so the caller must have made sure that there
// is a hero.
void knockBack(Player3D& monster)
{
    constexpr int32_t pixels = 200, speed = 1000;
    // Heroes below the level for it push nothing, and neither does a monster with bit 16 move: an
    // mTeXiao of 20 (16 + 4) holds it in place.
    if (world::self()->mLevel < Global::GetHitOutLevel() || (monster.mTeXiao() & Trait::standsFirm))
        return;
    const Vec2 hero{DisplayMap::mTarget->GetRealX(), DisplayMap::mTarget->GetRealY()};
    const Vec2 place{monster.GetRealX(), monster.GetRealY()};
    const float yaw =
        Player3DMoveUtil::FormatAngle(Player3DMoveUtil::GetAngle(Vec3(hero), Vec3(place)));
    const Vec2 end = Player3DMoveUtil::GetHitOutPosition(place, pixels, 90 - yaw);
    monster.QuickMoveToPixel(end.x, end.y, speed);
}

// Returns whether the hero lives again already. His revival may come together with his death. The
// panel that offers a revival would then close the result of the fight.
bool hasRisenAgain()
{
    // Without a record he counts as still dead, so the panel is offered.
    const Ref<InterGhost> hero = world::record(world::self()->mID);
    return hero && hero->mDead == 0;
}

// Stops what the hero was doing and lets him choose a revival. The hotkeys switched off here stay
// off until processRelive switches them on again.
void mournHero()
{
    MsgDispatch::SendMsg(LocalMsgType::HOTKEYSTATE, false);
    // Reads and clears the flag in one step. The old value is needed after the stop, since
    // FLYSHOESTATE is sent only if he was travelling.
    const bool wasTravelling = std::exchange(DisplayMap::mIsCrossAuto, false);
    DisplayMap::mTarget->StopAutoMove();
    if (wasTravelling)
        MsgDispatch::SendMsg(LocalMsgType::FLYSHOESTATE, 0);
    // On maps with this option a notice takes the place of the panel.
    if (world::map()->mOptionAutoAlive != 0)
        Global::Alert("P_S_10353", true);
    else if (!hasRisenAgain())
        MsgDispatch::SendMsg(LocalMsgType::SHOWRELIVEPANEL);
}

// Lets the hero go on after the death of somebody else. If he was aiming at another figure, that
// target and his fight stay as they are.
void fightOnWithout(uint32_t deadId)
{
    // Held in a local, so the test further down still knows whom he was aiming at after the target
    // has been cleared.
    const Ref<DisplayPixesObject> target = DisplayMap::mTarget->AttackTarget();
    if (target && target->mParam == deadId) {
        DisplayMap::mTarget->setAttackTarget(nullptr);
        DisplayMap::mLastFindTargetID = 0;
    }
    // Having no target at all counts like having lost it: a new one is sought, provided that
    // automatic fighting is on.
    if (!target || target->mParam == deadId) {
        DisplayMap::mStartAutoFight = false;
        if (DisplayMap::mAutoFightState != DisplayMap::notFighting)
            DisplayMap::mStartFindTarget = true;
    }
    // A single attack that was asked for ends with any death that comes here, whoever died.
    if (std::exchange(DisplayMap::mOneAttack, false))
        DisplayMap::mOneSkill = 0;
}

}

void GameMsgReceive::ProcessInjury(const ValueMap& param)
{
    const EventFields injury(param);
    const Ref<Player3D> victim = injury.model("srcid"), attacker = injury.model("attacker");
    const Record record = world::record(injury.id("srcid"));
    // Both the figure and its record are needed: the figure to show the blow, the record for the
    // maximum health and the mark of death.
    if (!DisplayMap::mTarget || !victim || !record)
        return;
    const bool hitsHero = victim == DisplayMap::mTarget;
    // The health comes from the event, not from the record, and is shown for a dodged blow too.
    showHealth(*victim, *record, injury.amount("newhp"));
    if (!(injury.number("flags") & Blow::dodged)) {
        victim->Injury();
        // A monster's blow doesn't break off the hero's flight; one by any other kind of attacker
        // does.
        if (hitsHero && attacker && attacker->mObjectType != InterGhost::GHOST_TYPE_MONSTER)
            DisplayMap::mTarget->CancelFly();
    }
    // Blows between strangers change their bars but raise no numbers.
    if (isHeroOrHisPet(victim) || isHeroOrHisPet(attacker))
        showInjuryNumbers(injury, *victim);
    // Another player also sets off the warning and shows his health for 4 seconds; a monster is
    // only marked.
    if (hitsHero && attacker && attacker->mObjectType == InterGhost::GHOST_TYPE_PLAYER)
        markHerosAttacker(*attacker);
    else if (hitsHero && attacker && attacker->mObjectType == InterGhost::GHOST_TYPE_MONSTER)
        attacker->MarkMainAttacker();
}

// Handles the death of any figure. The order matters: the monster's record is read and the kill
// counted while the figure is still there, and only then does Die run and a gathered plant go.
void GameMsgReceive::processDie(const ValueMap& param)
{
    const EventFields death(param);
    const Ref<Player3D> dead = death.model("srcid"), killer = death.model("attacker");
    if (!dead || !DisplayMap::mTarget)
        return;
    const bool isMonster = dead->mObjectType == InterGhost::GHOST_TYPE_MONSTER;
    const bool isPlant = dead->mObjectType == InterGhost::GHOST_TYPE_PLANT;
    if (death.amount("change") != 0 && !isPlant && (isHeroOrHisPet(dead) || isHeroOrHisPet(killer)))
        dead->playerTextManager->AddInjuryTextList(death.amount("change"), dead->mParam, true,
                                                   Blow::plain, 0);
    dead->SetHP(0, 0);
    // A monster whose record has gone stops here, with its bar at zero but without a push, a count
    // or Die.
    if (isMonster && !showMonsterDeath(dead))
        return;
    if (killer == DisplayMap::mTarget && isMonster)
        knockBack(*dead);
    if (killer == DisplayMap::mTarget)
        countKill(*dead);
    dead->Die();
    // Bit 4 keeps a plant standing after it is gathered. The others go through destroyObject,
    // which saves the target ring if it hangs on them.
    if (isPlant && !(dead->mTeXiao() & Trait::staysWhenGathered))
        destroyObject(dead->node());

    if (dead != DisplayMap::mTarget)
        return fightOnWithout(dead->mParam);
    setNearNPCscrid(0);
    setNearPlantScrid(0);
    mournHero();
}

// Shows the end of a monster, unless a cutscene shows it. Returns false if the monster's record has
// gone already.
bool GameMsgReceive::showMonsterDeath(const Ref<Player3D>& monster)
{
    const Record record = world::record(monster->mParam);
    if (!record)
        return false;
    const Ref<mondefDB> row = JsonDB::Get_mondefDB(record->mMonsterTypeID);
    // A monster without a row in the table gets the ordinary effect.
    if (row && row->_cutscene_type == 1)
        monster->playerRoot->setActive(false);
    else
        monster->ShowInjureEffect();
    // The effects are kept under the signed form of the id, as BossUseSkill reads it with
    // number(). The cast must match that: id 4294967295 is found under -1.
    RemoveBossBigSkillEffect(monster, int32_t(monster->mParam));
    return true;
}

// Counts what the hero kills. On some maps, players whom he kills in quick succession are
// announced.
void GameMsgReceive::countKill(const Player3D& victim)
{
    constexpr uint32_t mostMilliseconds = 4999;
    constexpr int32_t longestStreak = 5;
    const bool isPlayer = victim.mObjectType == InterGhost::GHOST_TYPE_PLAYER;
    if (!isPlayer && victim.mObjectType != InterGhost::GHOST_TYPE_MONSTER)
        return;
    // Bit 32 keeps a victim out of this count only; a player who has it can still go on a streak
    // below.
    if (!(victim.mTeXiao() & Trait::isNoKill))
        MsgDispatch::SendMsg(LocalMsgType::ADD_CONTINUOUS_KILL);
    const Ref<client_configDB> settings = JsonDB::Get_client_configDB(1);
    if (!isPlayer || !settings || settings->_continuous_kill_map.find(world::mapId()) == Text::npos)
        return;

    Player3DMain& hero = *DisplayMap::mTarget;
    const uint32_t now = TimerManager::getTime();
    // Stores the time of this kill and yields that of the one before, so the gap is measured from
    // kill to kill, not from the start of the streak. A gap of 4999 ms goes on, one of 5000 starts
    // anew.
    const bool goesOn = now - std::exchange(hero.continuousKillTime, now) <= mostMilliseconds;
    // Runs 1, 2, 3, 4, 5 and then 1 again: 4 % 5 + 1 is 5, and 5 % 5 + 1 is 1.
    hero.continuousKillCount = goesOn ? hero.continuousKillCount % longestStreak + 1 : 1;
    // A count of 1 is announced only while the flag is unset, and sets it. Later streaks are
    // therefore silent until their second kill, and so is the step from 5 back to 1.
    if (hero.continuousKillCount != 1 || !std::exchange(hero.hasFirstKillInThisMap, true))
        MsgDispatch::SendMsg(LocalMsgType::KILLING_SOUND,
                             GetContinuousKillSound(hero.continuousKillCount));
}

Text GameMsgReceive::GetContinuousKillSound(int32_t count)
{
    constexpr const char* sounds[] = {"G_M_R_10383", "G_M_R_10384", "G_M_R_10385", "G_M_R_10386",
                                      "G_M_R_10387"};
    // Counts start at 1 and the array at 0, so 1 takes the first entry and 5 the last. Anything
    // outside gives an empty text.
    return count >= 1 && count <= std::ssize(sounds) ? Global::GetTip(sounds[count - 1]) : Text();
}

void GameMsgReceive::ProcessBossDie(const ValueMap& param)
{
    if (const Ref<Player3D> boss = EventFields(param).model("srcID"))
        boss->ShowBossGravestone();
}

void GameMsgReceive::processRelive(const ValueMap& param)
{
    const Ref<Player3D> figure = EventFields(param).model("srcid");
    if (!figure)
        return;
    // Only the hero has hotkeys and a panel to restore. The message that ends the panel goes out
    // whether or not mournHero asked for one.
    if (figure == DisplayMap::mTarget) {
        MsgDispatch::SendMsg(LocalMsgType::HOTKEYSTATE, true);
        DisplayMap::mTarget->StopAutoMove();
        DisplayMap::setMIsDoingTask(false);  // so that an idle beginner is led back to his task
        MsgDispatch::SendMsg(LocalMsgType::QUITRELIVEPANEL);
        MsgDispatch::SendMsg(LocalMsgType::WORLD_LEVEL_EFF_EXP);
    }
    figure->Relive();
}

void GameMsgReceive::processHpMpChange(const ValueMap& param)
{
    const EventFields change(param);
    const Record record = world::record(change.id("id"));
    const Ref<Player3D> figure = change.model("id");
    if (!record || !figure)
        return;
    // The record is updated before anything is shown, since later readers such as
    // processActiveObjAttChange take the health from there.
    const int64_t hp = record->mHp = change.amount("hp");
    showHealth(*figure, *record, hp);
    // Only gains rise as numbers here; the numbers for blows come from ProcessInjury.
    if (change.amount("hp_change") > 0 && isHeroOrHisPet(figure))
        figure->playerTextManager->AddHPChangeText(change.amount("hp_change"));
    if (figure != DisplayMap::mTarget)
        return;
    if (LeftTopControllerData::Instance)
        LeftTopControllerData::Instance->UpdateHpMp();
    // The message tells whether health fell: after 500, an hp of 400 sends true and one of 600
    // sends false. The exchange keeps the new value for the next comparison.
    MsgDispatch::SendMsg(LocalMsgType::MAIN_CHARACTER_HP_CHANGE,
                         hp < std::exchange(LastMainCharacterHP, hp));
}

// This event brings only an id, so the health is taken from the record as it stands.
void GameMsgReceive::processActiveObjAttChange(uint32_t id)
{
    const Record record = world::record(id);
    const Ref<Player3D> figure = world::model(id);
    if (!record || !figure)
        return;
    showHealth(*figure, *record, record->mHp);
    if (figure == DisplayMap::mTarget && LeftTopControllerData::Instance)
        LeftTopControllerData::Instance->UpdateHpMp();
}

void GameMsgReceive::processPlayerAddInfo(uint32_t id)
{
    const Record record = world::record(id);
    const Ref<Player3D> figure = world::model(id);
    if (!record || !figure)
        return;
    figure->SetMoveSpeed(record->mWalkSpeed);
    // Goes on only once, when the gender first becomes known. A figure that has one already, or a
    // record that still lacks it, gets just the new speed.
    if (figure->mGender != 0 || record->mGhostGender == 0)
        return;
    figure->mGhostJob = record->mGhostJob;
    figure->mGender = record->mGhostGender;
    figure->DressCloth(figure->dressingClothId);  // without job and sex, no body could be loaded
    figure->DressWeapon(figure->dressingWeaponId);
}
