#pragma once

#include "actors/actor/player3d.h"

namespace WeddingParty {
struct S_C_Wedding_Send_Cruise_Info;
}

class HookController;
class Player3DFBNavigate;
struct FlyParam;

// The own character: the one actor whose decisions are made here. It is DisplayMap::mTarget.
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
    void StopAutoMove();  // ends all that he does by himself
    void standUp();       // from his meditation
    void dropWay();       // and what he was heading for
    void dropOrders();    // and his target: he is sent elsewhere
    void MoveByDirection(int32_t dir);
    void MovePixelAdd(Vec3 add);
    void Walk(int32_t dir);
    bool standsStill() const;  // on his feet or on his mount

    // hero/hero_travel.cpp: behind the team's leader or a wedding, and to other maps.
    bool IsWeddingPartyFollowMode(bool showBox = false) const;
    void SetWeddingPartyFollow(bool isFollow);
    void Fly(const Ref<FlyParam>& param);
    void CancelFly();

    int32_t mFindingTargetX = -1, mFindingTargetY = -1, mFindingRange = 2;
    bool mAStarFinding = false;
    List<Vec2> mAStarArray;         // the cells that are left of this leg, his own first
    List<List<Vec2>> mAStarStacks;  // the legs after each leap
    bool FindRoadAttack = false;    // he has attacked by himself; told with each arrival
    bool IsWeddingPartyFollow = false;

    Ref<Player3DFBNavigate> fbNavigate;
    Ref<HookController> _hookController;
    Ref<Node> TargetRingObj;
    int32_t nowAttackState = 0;  // blows of the combo so far

    // His streak of killed players, kept by the world's events.
    uint32_t continuousKillTime = 0;  // ms since the start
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

    void OnEnterMachineAttack1();
    void OnEnterMachineAttack2();
    void OnEnterMachineAttack3();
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
    bool mLastTargetTimeBool = false;  // the last target is about to be forgotten
    float attackTime = 0;              // seconds that he has been running after his target
    double lookedAround = 0;  // for another foe than the one he can't reach; by Clock::realTime()
    Ref<Node> mLevelUpEffect;
    Ref<WeddingParty::S_C_Wedding_Send_Cruise_Info> S_C_Wedding_Cruise_Info;
    Ref<FlyParam> saveFlyParam;  // waits for the server's consent
    Ref<Node> flyEffect;
};

Ref<DisplayPixesObject> herosTarget();  // none without a hero, too
