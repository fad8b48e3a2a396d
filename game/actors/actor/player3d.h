#pragma once

#include "actors/overlay/hp_bar_color.h"
#include "core/events/event_handler.h"
#include "engine/base/callback.h"
#include "protocol/records/mount.h"
#include "world/map/map_object.h"

namespace engine {
class CapsuleCollider;
}
namespace InterMsg {
struct InterGhost;
}

class ParticleEffectControl;
class Plant3D;
class Player3DAnimator;
class Player3DBuffManager;
class Player3DHandPointBase;
class Player3DTextManager;
class Player3DWeapon;
class SkillEffect3DMount;
class SkillEffectBoneBase;
class SwimEffectControl;
struct Eff;
struct GodsSystemDB;
struct UseSkillParam;
struct jumpmapDB;
struct jumpmapdataDB;
struct mondefDB;

// The body of a player, monster, pet or other figure on the map, with all that it wears and rides.
// Above each group of methods stands the source file that holds them.
class Player3D : public DisplayPixesObject, public Listener {
public:
    // Values of CurrentAction.
    static constexpr int32_t PLAYER_ACTION_IDLE = 0, PLAYER_ACTION_WALK = 1, PLAYER_ACTION_RUN = 2,
                             PLAYER_ACTION_PREPARE = 3, PLAYER_ACTION_ATTACK = 4,
                             PLAYER_ACTION_MAGIC = 5, PLAYER_ACTION_INJURY = 6,
                             PLAYER_ACTION_DIE = 7, PLAYER_ACTION_MOUNT_IDLE = 8,
                             PLAYER_ACTION_MOUNT_RUN = 9, PLAYER_ACTION_SPECIAL_ATTACK = 10,
                             PLAYER_ACTION_COUNT = 11;

    // The slots that Dress fills.
    static constexpr int32_t PLAYER_TYPE_CLOTH = 0;
    static constexpr int32_t PLAYER_TYPE_WEAPON = 1;
    static constexpr int32_t PLAYER_TYPE_WING = 2;
    static constexpr int32_t PLAYER_TYPE_MOUNT = 3;
    static constexpr int32_t PLAYER_TYPE_FAZHEN = 4;  // the magic circle, which DressTuTeng shows
    static constexpr int32_t PLAYER_TYPE_TUTENG = 5;  // the totem, which isn't shown
    static constexpr int32_t PLAYER_TYPE_YINJI = 6;   // the seal
    static constexpr int32_t PLAYER_TYPE_SHIP = 7;    // not shown, since a ship is worn as a mount
    static constexpr int32_t PLAYER_TYPE_EIDOLON = 23;  // the spirit ring of the pet
    static constexpr int32_t PLAYER_TYPE_HALO = 24;
    static constexpr int32_t PLAYER_TYPE_GHOST = 25;       // the ghost of a dead pet
    static constexpr int32_t PLAYER_TYPE_FEIJIAN = 100;    // the flying sword
    static constexpr int32_t PLAYER_TYPE_HunHuan = 410;    // the soul ring
    static constexpr int32_t PLAYER_TYPE_LongShen = 2500;  // the dragon god
    static constexpr int32_t PLAYER_TYPE_EXPGUARDEQUIP = 2600;
    static constexpr int32_t PLAYER_TYPE_REDUCEGUARDEQUIP = 2700;

    static constexpr int32_t notForced = -99999999;

    Player3D();

    // actor/player3d.cpp: the life of a figure, and what it may do at the moment.
    void Init();
    virtual void InnerDestroy();
    void forceUpdateTf() override;
    int32_t CurrentAction() const;
    void setCurrentAction(int32_t action);
    bool NoAnimator() const;
    bool IsState(int32_t state) const;  // one of the tags of Player3DAnimator
    bool CanUseSkill() const;
    bool CanAnimatorMove() const;
    bool IsComboSkill() const;
    bool CanBuffMove() const;
    bool CanBuffSkill() const;
    bool CanBuffAttack() const;
    bool CanBuffJump() const;
    bool CanMove() const;
    bool IsBoss() const;
    void SetNameInfoShow(bool isShow);
    // Returns what the server has told of the figure; for the hero, world::self().
    Ref<InterMsg::InterGhost> record() const;

    // Effects that hang on the figure for a while, and the way back to their pools.
    void AddSkillBoneCache(const Ref<SkillEffectBoneBase>& item);
    void RemoveSkillBoneCache(const Ref<SkillEffectBoneBase>& item);
    void ResetSkillBone();
    void AddUpMountSkillCache(const Ref<SkillEffect3DMount>& item);
    void RemovUpMountSkillCache(const Ref<SkillEffect3DMount>& item);
    void ResetUpMountEffect();
    void RelycleBossFootCricle();
    void RelycleRefershMonsterEff();
    void RelycleBaokaiEffect();
    void RelycleLeapTrailEffect();
    void RelycleSwimEffect();

    // actor/player3d_movement.cpp: walking and dashing. "Logic" places are cells, "pixel" places
    // are the scene's x and z.
    virtual void Walk(int32_t dir, int32_t newX, int32_t newY);
    virtual void Run(int32_t dir, int32_t nx, int32_t ny);
    void MoveLogic(int32_t x, int32_t y);
    void MovePixel(float x, float y);
    void StopMove();
    void ForceIdle(int32_t dir, int32_t logicX, int32_t logicY, bool doubleMountNoRotate = false);
    void QuickMoveToLogic(int32_t logicX, int32_t logicY, int32_t speed);
    void QuickMoveToPixel(float x, float y, int32_t speed);
    void DelayQuickMoveToLogic(int32_t logicX, int32_t logicY, int32_t speed, float delayTime);
    void SetMoveSpeed(int32_t value);  // the server's number: the smaller, the faster
    void SetMainMoveSpeed(int32_t value);
    void SetLastRecMoveInfo(int32_t nPosX, int32_t nPosY);
    int32_t ConvertMoveSpeedByLastRec(int32_t nPosX, int32_t nPosY, int32_t nWalkSpeedGap);
    bool CheckIfBlockArea(int32_t x, int32_t y);
    // Returns whether the player may be told now why he can't go on. After a notice, this is false
    // for two seconds.
    bool mayTellOfWay();
    void TryTriggerGhostItem();

    // actor/player3d_facing.cpp. The eight directions go clockwise from 0, which is up. Direction d
    // is the yaw 45 * d + 180.
    int32_t Direction() const;
    void setDirection(int32_t dir);
    void Turn8(int32_t dir);
    void Turn3D(float yaw);
    void TurnLook(Vec3 point);  // the point's y is the scene's z
    void TurnLookPlayer(const Ref<Player3D>& target);
    void AdjustAngle();
    void SkillForceAdjustAngle(float toX, float toY);
    float GetAngleForServer() const;
    void SetTutengRotatev(float yaw);
    void SetPhantomGhostRotatev(float yaw);

    // actor/player3d_actions.cpp: what the server reports of the figure.
    void ServerAttack(const Ref<Eff>& eff);
    void ServerMagic(const Ref<Eff>& eff);
    void ServerAutomaticMagic(const Ref<Eff>& eff);
    void Injury();
    void Die();
    void QuickDie();  // for a figure that is dead already when it comes into sight
    void Relive();
    void ShowBossGravestone();
    void ClearWhenDie();
    bool CheckBuffNoInjureAction();
    // Returns where the hero's dash ends.
    static Vec2 GetSkill3Point(int32_t targetX, int32_t targetY, int32_t skillType);
    void OnMonsterAttackCallBack(const Ref<UseSkillParam>& usp);
    void OnMonsterSkill1CallBack(const Ref<UseSkillParam>& usp);
    void OnOtherSkill1CallBack(const Value& ret, const Value& usp);
    void OnSkill3CallBack(const Ref<UseSkillParam>& usp);
    void OnJumpCallBack(const Ref<UseSkillParam>& usp);

    // actor/player3d_leap.cpp. The values of a leap are "startX", "startY", "endX", "endY" and
    // "type", the key of a row of jumpmapDB.
    void CheckIsTriggerLeap();
    void ServerLeap(const ValueMap& leap);
    void OnLeapCallBack(const Ref<UseSkillParam>& usp);
    void NextLeap();
    bool CheckHasNextLeap();
    void SetLeapTrailEffect(bool isShow);
    void ActivateLeapTrailEffect();

    // actor/player3d_activities.cpp: gathering, meditating, swimming, greeting.
    void BeginCollect();
    void EndCollect();
    void ShowPlantCollectingEffect();
    void HidePlantCollectingEffect();
    Text GetModelPlantCollectingEffectName() const;
    void ShowPlantEffect();
    void ShowSpecialPlantEffect();
    void BeginSitting();
    void CanelSitting();
    bool CheckInSwim();
    void BeginSwim();
    void EndSwim();
    void SetSwimEffect(bool isShow, int32_t aniIndex);
    void CheckDressShip();
    void AutoGreet();

    // parts/player3d_dress.cpp: filling the slots, and taking the form of a god.
    void Dress(int32_t type, int32_t id);
    bool IsHideInMap(int32_t type) const;
    void RefreshBodyModel(bool refresh);
    void ChangeBodyId();
    // Type 1 enters the form of a god, 2 leaves it.
    void ShowChangeBodyEffect(int32_t type, int32_t body_id);

    // parts/player3d_body.cpp: the body and what it carries.
    void DressCloth(int32_t id);
    void SetCollider(int32_t clothId);
    Vec3 GetClothScale() const;
    Vec3 GetNpcClothScale() const;
    Vec3 GetMonsterClothScale() const;
    Vec3 GetModelForceHeight() const;
    int32_t GetModelForceAngle() const;
    void ResetModelAnimation();
    void DressWeapon(int32_t id);
    void SetWeaponTransform(const Ref<Player3DWeapon>& weapon, const Ref<Player3DAnimator>& body);
    void DressWing(int32_t id);
    void ShowWing(bool isShow);
    void SetWingTransform(const Ref<Node>& wing, const Ref<Player3DAnimator>& body);
    void LoadFeijian();
    void SetLeap1FeijianState(bool show);

    // parts/player3d_companions.cpp
    void DressHalo(int32_t id);
    void DressFaZhen(int32_t id);
    void DressTuTeng(int32_t id);
    void DressYinJi(int32_t id);
    void DressHunHuan(int32_t id);
    void SetHunHuanTransform(const Ref<Node>& model, const Ref<Player3DAnimator>& body);
    void DressLongShen(int32_t id);
    void SetLongShenTransform(const Ref<Node>& model, const Ref<Player3DAnimator>& body);
    void DressGuardExp(int32_t id);
    void DressGuardReduce(int32_t id);
    void ShowGuardExp(bool isShow);
    void ShowGuardReduce(bool isShow);
    void SetGuardEquipTransform(const Ref<Node>& model, const Ref<Player3DAnimator>& body);
    void CheckPetLingHuan(int32_t id);
    void DressLingHuan(int32_t id);
    void DressGameClothGhost(int32_t id);
    void DeleteGameClothGhost(Vec3 position);
    void GameClothGhostReviveEffect();

    // parts/player3d_visibility.cpp. A hidden model stays loaded.
    void render() override;
    void HideModel(bool show_substitute);
    void ShowModel();
    void OnSettingPlayerActive();  // applies the limit on the players that are shown
    void OnSettingPlayerActive(bool isShow);
    void OnSettingMountActive(bool isShow);
    void OnSettingWingActive(bool isShow);
    void OnSettingPetLingchongActive();
    void OnSettingPetActive();           // for a pet: applies the player's setting
    void OnSettingPetActive(bool show);  // for an owner: shows or hides his pet
    void OnSettingLingchong();
    void OnSettingWeapon();
    void OnSettingWeaponActive();
    void OnSettingFazhen();
    void OnSettingFazhenActive(bool isShow);
    void OnSettingYinji();
    void OnSettingYinjiActive(bool show);
    void OnSettingGuardEquip();
    void OnSettingGuardEquipActive(bool show);
    void SetLinghuanActive(bool show);
    void SetYinJiEffect(bool isShow);
    void SetFaZhenEffect(bool isShow);
    void SetLingChong(bool isShow);
    void StopHideYinJiCor();
    bool IsMapSupportShowCanAttack() const;

    // riding/player3d_mount.cpp
    void DressMount(int32_t id);
    bool UpMount3D();  // returns whether the figure rides, or is just mounting
    void DownMount3D(bool forceDown = false);
    bool IsOnMount() const;
    bool CheckCanMount() const;
    void ModelUpMount();
    void UpMountAni(const Ref<Player3DAnimator>& rider);
    void MountFlyAnim();
    void UpdateMountPos();

    // riding/player3d_double_mount.cpp: two players on one mount. The driver's figure carries a
    // copy of the passenger, the "mirror". The passenger's own figure is hidden meanwhile.
    bool IsDoubleMountMode() const;
    bool IsDoubleMountFollow(bool showBox = false) const;
    bool IsWeddingPartyMode(bool showBox = false) const;
    int32_t mountToWear(const InterMsg::InterGhost& looks) const;
    void SetDoubleMount();
    void SetMainPlayerFollow();
    void DressMirrorModel();
    void DressMirrorCloth(int32_t id);
    void DressMirrorWeapon(int32_t id);
    void DressMirrorWing(int32_t id);
    void OnSettingMirrorPlayerActive();
    void OnSettingMirrorWeaponActive();
    void OnSettingMirrorWingActive();
    void OnSettingMirrorWeapon();

    // overlay/player3d_marks.cpp: buffs, the health bar and other marks of a fight.
    void CheckMainBuffState();
    void AddBuffEffect(int32_t buffID);
    void RemoveBuffEffect(int32_t buffID);
    void DressBanner();
    void ClearBanner();
    void SetBannerPos();
    void PlayReflectionBuff();
    void RefreshHpBar(bool autoChange);
    void OnResChangeAttacMode();
    void MarkMainAttacker();
    void ShowHpInTime(int32_t second);
    void SetHP(int64_t cur_hp, int64_t max_hp);
    bool CheckNeedShowHPBar() const;
    void PlayRefreshMonsterEffect();
    void RelycleRefMonCallback();
    void OnLoadObjGravestoneDone(const Value& asset);
    void SetBossEffectShow(bool show);
    int32_t mPetQuality() const;
    void setMPetQuality(int32_t quality);

    // actor/player3d_hooks.cpp: these do nothing. The client calls them at fixed points, so that
    // scripts can put in something of their own.
    void InitShadow();
    void UpdateShadow();
    void ReleaseShadow();
    void SetFlatShadowState(bool shown);
    void Dead();
    void DelayToHideYinJi();
    void ForceRenderChangeByMap();
    void ForceSetMirrorID();
    void DressLongShenTest();
    void ShowInjureEffect();
    void PlayTPEffect();
    float CalAngleValue(float yaw);  // returns a factor for the length of a step
    int32_t DebugModelAni(int32_t type, int32_t id);

    // Who the figure is.
    uint32_t mID = 0;  // only of players, monsters and neutral figures
    int32_t mGender = 0, mGhostJob = 0;
    int32_t mLevel = 0, mRebornLevel = 0, mRealm = 0;
    Vec3 mPlayerTitlePos{26.59f, 108, -1.5f};
    bool isRelive = false;

    // Nodes of the figure's template.
    Ref<Node> playerRoot;
    Ref<Node> playerModelTransform;           // holds the mount and the seats
    Ref<Node> playerMountTf, playerMountTf2;  // the seats of the rider and of the mirror
    Ref<Node> buffParent;
    Ref<Node> CameraTarget, ShadowFlat;
    Ref<CapsuleCollider> capCollider;

    // The parts of the figure. Each is none until it has loaded.
    Ref<Player3DAnimator> playerAnimator, wingAnimator, mountAnimator;
    Ref<Player3DWeapon> playerWeapon;
    Ref<Plant3D> plant3D;
    Ref<Node> saveClothMode;  // the body's model, also one without an animator
    Ref<Node> objSubstitute;  // shown while there is no body, or a hidden one
    Ref<Node> objWing, objFaZhen, objHuHuan, objLingHuan, objLongShen, objTuTeng, objHalo;
    Ref<Node> objFeijian, objGravestone, objBanner;
    // These fly beside the figure.
    Ref<Node> objYinJi, objExpGuard, objReduceGuard, objPhantomGhost;
    Ref<Node> objPhantomGhostReviveEffect;
    Vec3 mPhantomGhostVector3;  // where the effect of the pet's revival plays
    Ref<ParticleEffectControl> fazhenEffctControl, yinjiEffctControl, guardEquipEffctControl;
    bool isGravestoneLoading = false;
    bool isShowLinghuan = true, isNeedShowYinJiEffect = true, isNeedShowFaZhenEffect = true;
    bool lockYinjiEffect = false;  // the next call of SetYinJiEffect does nothing

    // The ids of the models that the figure should have. If a load brings another model, it is
    // dropped.
    int32_t dressingClothId = 0, dressingWeaponId = 0, dressingWingId = 0, dressingMountId = 0;
    int32_t dressingFaZhenId = 0, dressingTuTengId = 0, dressingYinJiId = 0;
    int32_t dressingLingHuanId = 0, dressingHunHuanId = 0, dressingLongShenId = 0;
    int32_t dressingHaloId = 0, dressingGhostId = 0;
    int32_t dressingExpGuardEquipId = 0, dressingReduceGuardEquipId = 0;

    // Scripts set these ids.
    int32_t checkForceDressID = notForced;
    int32_t forceClothId = notForced, forceWeaponId = notForced, forceWingId = notForced;
    int32_t forceMountId = notForced, forceFaZhenId = notForced, forceTuTengId = notForced;
    int32_t forceYinJiId = notForced, forceEidolonId = notForced, forceHaloId = notForced;

    // Walking and dashing. Speeds are pixels a second. If a target's x or y is 0, there is no
    // target.
    bool mFinding = false;  // the hero follows a path
    bool mDisableRun = false;
    int32_t moveSpeed = 1, quickMoveSpeed = 600;
    float moveTargetPixelX = 0, moveTargetPixelY = 0;
    float quickMoveX = 0, quickMoveY = 0;
    int32_t quickMoveType = 0;         // 1 while a leap moves the figure, 0 for a dash
    int32_t ClothModleForceAngel = 0;  // unless 0, the figure always has this yaw

    // Leaping.
    bool IsLeap = false;
    bool leapNext = false;  // the hero goes on along his path after a leap
    int32_t currentLeapPosX = INT32_MAX, currentLeapPosY = INT32_MAX;
    // Where the hero's path ends if leaps interrupt it; -1 or 0 for none.
    int32_t moveFinalLeapX = 0, moveFinalLeapY = 0;
    int32_t IsLeapStageCount = 0;  // 1 taking off, 2 flying, 3 landing, 0 for no leap
    Ref<Node> jumpDownEffect, LeapTrailEffectObj;
    Ref<Player3DHandPointBase> Player3DHandPointBaseScript;  // of LeapTrailEffectObj

    // Riding.
    bool onMount = false;
    bool isOnMounting = false;  // the mount is running in or away
    int32_t curMountId = 0, mountHeight = 0, mountAniType = 0, mountAniFlyType = 0;
    float moutFlyTime = 1;  // seconds
    Ref<DoubleMountFollowInfo> mDoubleMountFollowInfo = make<DoubleMountFollowInfo>();
    Ref<Player3D> mDoubleMountMain;  // the driver with whom the hero rides
    int32_t mControlMainPlayerId = 0;
    Ref<Player3DAnimator> playerMirrorAnimator, wingMirrorAnimator;
    Ref<Player3DWeapon> playerMirrorWeapon;
    int32_t dressingMirrorClothId = 0, dressingMirrorWeaponId = 0, dressingMirrorWingId = 0;

    // Activities.
    bool mIsCollect = false, mIsSitting = false, isSwim = false;
    int32_t collectingPlantId = 0, mSittingState = 0, mShipId = 0;
    Ref<Node> collectingEffect, collectingPlantEffect, SwimEffectObj;
    Ref<SwimEffectControl> swimEffectControl;

    // Fighting.
    int64_t mCurHp = 0, mMaxHp = 0;
    HPBarColor hpBarColor = HPBarColor::Red;
    bool ShowName_Hp = false, isMainAttacker = false, isTempShowHp = false;
    bool buffCanNotMove = false, buffCanNotSkill = false;
    bool buffCanNotAttack = false, buffCanNotJump = false;
    Ref<Player3DTextManager> playerTextManager;
    Ref<Player3DBuffManager> playerBuffManager;
    Map<Text, Ref<Node>> headgearText;  // lines of text over the head, by kind
    List<Ref<SkillEffectBoneBase>> SkillBoneCache;
    List<Ref<SkillEffect3DMount>> UpMountSkillCache;
    Ref<Node> baokaiEffect, refreshMonsterEffect;
    Text refreshMonsterPoolName;

protected:
    void onCreate() override;
    void onStart() override;
    void onFrame() override;
    void onFixedFrame() override;
    void onDestroy() override;

    void dash(const Ref<UseSkillParam>& usp);  // the dash of a job's third skill
    // Plays the animation of the next leap in `itemdata`. When it begins, `onEnter` is called and
    // starts the flight.
    void playLeap(const Ref<UseSkillParam>& usp, const Callback<Ref<UseSkillParam>>& onEnter);

    Ref<jumpmapDB> itemdata;    // the chain of leaps that the figure is making
    int32_t itemdataIndex = 0;  // the next leap of the chain

private:
    bool isPlayer() const;
    Ref<mondefDB> monsterRow() const;
    Ref<GodsSystemDB> godRow() const;
    Ref<Player3D> pet() const;
    void InitObjSubstitute();
    void OnLoadObjSubstituteDone(const Value& asset);
    void InitCollider();
    void OnPlayerLimitChanged();

    void HandleActionWalk(int32_t x, int32_t y);
    void HandleActionRun(int32_t x, int32_t y);
    void MoveImpl();
    void QuickMoveImpl();
    Routine DelayQuickMoveToLogicImpl(int32_t logicX, int32_t logicY, int32_t speed, float delay);
    void turnToward(Vec2 target, float seconds);
    void enterCell(int32_t x, int32_t y);
    void standAt(Vec2 point);
    void showRunning();
    void endQuickMove();

    void HandleActionAttack(const Ref<Eff>& eff);
    void HandleActionMagic(const Ref<Eff>& eff);
    void HandleAutomaticActionMagic(const Ref<Eff>& eff);
    Ref<UseSkillParam> reportedCast(const Ref<Eff>& eff) const;
    void faceTarget(const Eff& eff);
    bool fightsAsCreature() const;
    int32_t godForm() const;
    void playJobSkill(const Ref<UseSkillParam>& usp);
    Vec2 dashEnd(int32_t targetX, int32_t targetY, int32_t skillType) const;

    void HandleActionLeap(const ValueMap& leap);
    Ref<jumpmapdataDB> leapRow(int32_t index) const;
    bool isInFlight() const;
    void QuickMoveLeapImpl();
    void ParabolaPath();
    void LeapPath();
    float GetTimeProportion(float scale);
    void passLeapStage(float elapsed);
    void flyTo(Vec3 point);
    void endChain();
    void resumePath();
    void abortLeap();
    void LoadJumpDownEffectDone(const Value& ret);

    void LoadCollectEffectDone(const Value& asset);
    void LoadCollectingEffectDone(const Value& asset);
    void OnLoadCollectItemEffectDone(const Value& asset);
    void boardShip();
    Routine DelayToBeginGreet(int32_t delay);

    // Loads the template of a part. `done` gets the template and the id.
    void loadPart(int32_t id, const Callback<Ref<Node>, Value>& done);
    void initPart(const Ref<Player3DAnimator>& part);
    void keepAside(const Ref<Node>& part);
    void dressBodySlot(int32_t id);
    void dressMountSlot(int32_t id);
    void dressAsGod(const GodsSystemDB& god);
    bool mayWearWing(int32_t id) const;
    void OnLoadClothDone(const Ref<Node>& model, const Value& id);
    void takeOffBody();
    void attachParts();
    void attachSoulRing();
    void takeUpPose();
    void hideIfOwnerSwims();
    void OnLoadWeaponDone(const Ref<Node>& model, const Value& id);
    void OnLoadWingDone(const Ref<Node>& model, const Value& id);
    Ref<Player3DAnimator> wingAnimatorOf(const Ref<Node>& wing);
    void OnLoadFeijianDone(const Ref<Node>& model);
    void OnLoadHaloDone(const Ref<Node>& model, const Value& id);
    void OnLoadFaZhenDone(const Ref<Node>& model, const Value& id);
    void OnLoadTuTengDone(const Ref<Node>& model, const Value& id);
    void OnLoadYinJiDone(const Ref<Node>& model, const Value& id);
    void OnLoadHunHuanDone(const Ref<Node>& model, const Value& id);
    void OnLoadLongShenDone(const Ref<Node>& model, const Value& id);
    void OnLoadExpGuardEqupDone(const Ref<Node>& model, const Value& id);
    void OnLoadReduceGuardEqupDone(const Ref<Node>& model, const Value& id);
    void OnLoadLingHuanDone(const Ref<Node>& model, const Value& id);
    void OnLoadGameClothGhostDone(const Ref<Node>& model, const Value& id);
    void OnLoadGameClothGhostReviveEffectDone(const Value& asset);
    void setModelShown(bool shown);
    void showUnlessCovered(const Ref<Node>& part, bool wanted);
    Ref<ParticleEffectControl> prepareEffects(const Ref<Node>& part, bool update);
    Routine DelayToHideYinJiImpl();
    Routine DelayResetIdle();

    void OnLoadMountDone(const Ref<Node>& model, const Value& id);
    void OnLoadMountDone_OtherPlayerUpMountFunc(int32_t id);
    void playUpMountEffect();
    void leaveSaddle();
    void sendMountAway();
    void endMountTweens();
    void tellMountStatus();
    Ref<Node> mountFigure() const;
    void takeSeat(const Ref<Node>& seat, const Ref<Node>& pointForTwo, float seconds);
    void endDoubleMount();
    void removeMirror();
    void OnLoadMirrorClothDone(const Ref<Node>& model, const Value& id);
    void OnLoadMirrorWeaponDone(const Ref<Node>& model, const Value& id);
    void OnLoadMirrorWingDone(const Ref<Node>& model, const Value& id);

    Routine DelayResetMainAttacker();
    Routine DelayResetShowHpInTime(int32_t second);

    int32_t mCurrentAction = PLAYER_ACTION_IDLE;
    int32_t mDirection = 0;
    int32_t _mPetQuality = 0;
    double time = 0;                                 // the real time of the last frame
    int32_t m_nLastRecPosX = 0, m_nLastRecPosY = 0;  // the last cell that was reported of a monster
    int32_t m_blockAlertTime = 0;  // when the player was last told why he can't go on
    RoutineHandle corDelayToHideYinJi;

    // The present leap. Its times are milliseconds, but currentMoveTime counts seconds.
    Value leapOtherData;
    int32_t pathType = 1, leapAniType = 1;
    int32_t currentleapTime = 0, currentflyingTime = 0, currentlandingTime = 0;
    float leapMoveTime = 1000, currentMoveTime = 0;
    Vec3 TfBegin, MiddlePoint3, TfEnd, LerpPoint3;
    List<Vec3> leapPoints;
    bool isFirstLoadTrailEffect = true, isNeedShowTrailEffect = false;
};
