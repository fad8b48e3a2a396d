#pragma once

#include "actors/actor/player3d.h"

namespace WeddingParty {
struct S_C_Wedding_Send_Cruise_Info;
}

class HookController;
class Player3DFBNavigate;
struct FlyParam;

// The figure of the player's own character, the hero. It is the only figure whose decisions are
// made here. DisplayMap::mTarget refers to it.
class Player3DMain : public Player3D {
public:
    // hero/player3d_main.cpp
    void InnerDestroy() override;
    void Walk(int32_t dir, int32_t nx, int32_t ny) override;
    void Run(int32_t dir, int32_t nx, int32_t ny) override;
    int32_t GetAngleForServer() const;  // whole degrees, as skill requests carry them
    int32_t GetAngleForClient() const;
    void PlayerLeap(const Ref<UseSkillParam>& usp, const Ref<jumpmapDB>& jumpmapdb);
    void PlayLevelUpEffect();
    void UpdateActionEnd();

    // hero/hero_target.cpp
    Ref<DisplayPixesObject> AttackTarget() const;
    void setAttackTarget(const Ref<DisplayPixesObject>& value);
    void SetTargetRing(const Ref<Node>& ring);
    void ShowTargetRingObj(const Ref<Player3D>& target);
    float cellsTo(const InterMsg::InterGhost& object) const;

    // hero/hero_attacks.cpp
    bool autoAttack(bool isFind);
    Ref<Player3D> FindNearestTarget();
    void PlayerAttack(int32_t baseID, const Ref<UseSkillParam>& usp);
    void PlayerSkill1(const Ref<UseSkillParam>& usp);
    void PlayerSkill2(const Ref<UseSkillParam>& usp);
    void PlayerSkill3(const Ref<UseSkillParam>& usp);
    void PlayerSkill4(const Ref<UseSkillParam>& usp);
    void PlayerSkill5(const Ref<UseSkillParam>& usp);
    void PlayerJump(const Ref<UseSkillParam>& usp);

    // hero/hero_casting.cpp
    void autoSkill();
    bool CanAutoUseSkill() const;
    void FubenNavigateIndexCheck();
    void FubenNavigateWithSpan();

    // hero/hero_walking.cpp. A range is a squared distance in cells: 2 is any neighbour.
    void AutoGotoLogic(int32_t x, int32_t y, int32_t range);
    void StopAutoGotoLogic();
    void StopFindingMouse();
    void StopAutoMove();  // ends all that the hero does by himself
    void standUp();       // ends his meditation
    void dropWay();       // like StopAutoMove; also forgets where he was going
    void dropOrders();    // like dropWay; also drops his target, since he is sent elsewhere
    void MoveByDirection(int32_t dir);
    void MovePixelAdd(Vec3 add);
    void Walk(int32_t dir);
    bool standsStill() const;  // whether he rests, on foot or on a mount

    // hero/hero_travel.cpp: following the team's leader or a wedding, and flying to other maps.
    bool IsWeddingPartyFollowMode(bool showBox = false) const;
    void SetWeddingPartyFollow(bool isFollow);
    void Fly(const Ref<FlyParam>& param);
    void CancelFly();

    int32_t mFindingTargetX = -1, mFindingTargetY = -1, mFindingRange = 2;
    bool mAStarFinding = false;
    List<Vec2> mAStarArray;         // the cells that are left of the present leg
    List<List<Vec2>> mAStarStacks;  // the legs that follow, each after a leap
    bool FindRoadAttack = false;    // the hero has attacked by himself; each GOTOEND tells this
    bool IsWeddingPartyFollow = false;

    Ref<Player3DFBNavigate> fbNavigate;
    Ref<HookController> _hookController;
    Ref<Node> TargetRingObj;
    int32_t nowAttackState = 0;  // the blows of the combo so far

    // The hero's streak of killed players, which GameMsgReceive counts.
    uint32_t continuousKillTime = 0;  // when he killed the last one, in ms since the start
    int32_t continuousKillCount = 0;
    bool hasFirstKillInThisMap = false;

protected:
    void onStart() override;
    void onFrame() override;

private:
    void OnMapEnter();
    void giveUpChase();
    void passRoutePoint();
    void OnLoadLevelUpEffectDone(const Value& effect);

    void clearTarget();
    void showTargetHead(const Ref<Player3D>& target);
    void rememberTarget();
    Routine ChangeLastTarget();

    void OnEnterMachineAttack1(const Ref<UseSkillParam>& usp);
    void OnEnterMachineAttack2(const Ref<UseSkillParam>& usp);
    void OnEnterMachineAttack3(const Ref<UseSkillParam>& usp);
    void OnSkill3(const Ref<UseSkillParam>& usp);
    void OnJumpCallBack(const Ref<UseSkillParam>& usp);
    Routine DelayResetAttackState();

    void DoFindRoad();
    bool hasArrived() const;
    bool IsExactPos(int32_t x, int32_t y) const;
    void StopAndGotoEnd();
    bool AStarFindRoad();
    void StartAStarFindRoad();
    void giveUpWay();
    bool planLegs();
    void StopAStarFindRoad();

    void OnFollowTarget(uint32_t id);
    void OnFollowTargetMove();
    void CheckmFollowState(bool autogoto);
    Routine askForLeader();
    void OnCruiseInfo(const Ref<WeddingParty::S_C_Wedding_Send_Cruise_Info>& info);
    void followCruise();
    Routine CheckWeddingPartyTargetMissing();
    void OnFlyChecked(bool allowed);
    void playFlyEffect();

    Ref<DisplayPixesObject> mAttackTarget;
    bool mLastTargetTimeBool = false;  // the last target will soon be forgotten
    float attackTime = 0;              // for so many seconds he has been running after his target
    // When he last looked for another foe than the one he can't reach, by Clock::realTime().
    double lookedAround = 0;
    Ref<Node> mLevelUpEffect;
    Ref<WeddingParty::S_C_Wedding_Send_Cruise_Info> S_C_Wedding_Cruise_Info;
    Ref<FlyParam> saveFlyParam;  // the flight that waits for the server's consent
    Ref<Node> flyEffect;
};

Ref<DisplayPixesObject> herosTarget();  // none if there is no hero, or he has no target
