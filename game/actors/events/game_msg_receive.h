#pragma once

#include "core/events/event_handler.h"
#include "engine/names.h"

namespace engine {
class Camera;
}
namespace InterMsg {
struct InterGhost;
struct InterMap;
}

class DisplayPixesObject;
class Player3D;
struct SkillBuffFlyPicture;

// Turns what the server tells of the world into what happens on the map. The network client has
// updated the records by then. An event about an object that is not on the map is dropped.
class GameMsgReceive : public Component, public Listener {
public:
    using Record = Ref<InterMsg::InterGhost>;

    // game_msg_receive.cpp
    void CleanPlayerItem();  // destroys all objects but the hero

    // appearance.cpp
    // Tells the name plates of a new object.
    static void announce(uint32_t id, int32_t type, const Ref<Node>& object, bool show);
    void processMapMeet(const Record& g);
    void processMapBye(uint32_t id);
    void UpdateSpecialFunByMap(const Record& g, const Ref<Player3D>& obj);
    // For scripts: called when a corpse leaves.
    void SetLocalGhostData(const Ref<DisplayPixesObject>& obj);

    // movement.cpp. No event calls the first two, but scripts may.
    void Process_RUN(const ValueMap& param);
    void walk(int32_t dir);
    // Notes that the hero leaps or dashes. Answers to his earlier steps then don't take him back.
    void noteLeap();

    // damage.cpp
    Text GetContinuousKillSound(int32_t count);

    // effects.cpp
    void processPlayer_Buff(uint32_t id);  // shows all buffs of an object
    void LoadBossSkillEffectDone(const Value& retValue, const Value& param);
    void RemoveBossBigSkillEffect(const Ref<Player3D>& player, int32_t srcId);

    // arrival.cpp: the NPC and the plant that are next to the hero, or 0.
    uint32_t NearNPCscrid() const;
    void setNearNPCscrid(uint32_t id);
    uint32_t NearPlantScrid() const;
    void setNearPlantScrid(uint32_t id);
    void NpcTalkOver();

    Ref<Node> otherPlayerBlueprint, otherPlayerParent;
    Ref<Node> dropItemBlueprint, dropItemParent;
    Ref<Camera> GameCamera;
    Ref<Node> TargetRingObj;
    // The ids of objects that have come into sight and wait to be built, one in each frame.
    List<uint32_t> MeetList;

    // The NPC that the hero walks to or talks with.
    bool TalkToNpc = false;
    uint32_t LastFindNpcID = 0;
    Text LastFindNpcName;
    Ref<DisplayPixesObject> mTalkNpc;

    int32_t flyBossId = 0;  // the boss to whom the mini map leads the hero on the next map
    bool mIsCrossInXJY = false;
    static inline int32_t mGhostDieID = 0;  // the clothes of the hero's pet, which its ghost wears
    static inline bool mGhostIsDie = false;

protected:
    void onCreate() override;
    void onStart() override;
    void onFrame() override;

private:
    // game_msg_receive.cpp
    void RegisterGameEvent();
    void Process_CHARACTER_LOAD();
    void Process_MAP_ENTER(const Ref<InterMsg::InterMap>& map);
    void Process_MAP_LEAVE();
    void destroyObject(const Ref<Node>& object, float delay = 0);
    void coverChangeOfMap();
    void clearLastMap();
    void ContinuFindRoad();
    void applyMapFighting();
    Routine Next2FrameToHook();

    // appearance.cpp
    void processMapMeetAddQueue(const Record& record);
    void processMapDequeue(uint32_t id);
    Routine MapMeet();
    void watchMapMeet();
    Ref<Node> buildItem(const Record& g);
    Ref<Player3D> buildFigure(const Record& g);
    void setUpByType(const Record& g, const Ref<Player3D>& figure);
    void setUpNpc(const Record& g, const Ref<Player3D>& npc);
    void setUpPlayer(const Record& g, const Ref<Player3D>& player);
    void setUpMonster(const Record& g, const Ref<Player3D>& monster);

    // movement.cpp
    void Process_Walk(const ValueMap& param);
    void step(const ValueMap& param, bool catchesUp);
    void processTurn(const ValueMap& param);
    void Process_FORCE_MOVE(const ValueMap& param);
    void processResRun(const ValueMap& param);
    void ResRunHander(int32_t dir, int32_t newx, int32_t newy);
    void processMainPlayerPosition(const ValueMap& param);
    void processFindRoadGoto(const ValueMap& param);
    Routine WaitFindRoadGoto(ValueMap param);
    void processUseLeap(const ValueMap& param);
    void ChangeSitting(const ValueMap& param);
    void processDoubleMountStateNtfy(const Text& id);
    void processUpdateShipInfoNtfy(const Text& id);
    void CheckTargetMove(uint32_t playerid);

    // damage.cpp
    void ProcessInjury(const ValueMap& param);
    void processDie(const ValueMap& param);
    bool showMonsterDeath(const Ref<Player3D>& monster);
    void countKill(const Player3D& victim);
    void ProcessBossDie(const ValueMap& param);
    void processRelive(const ValueMap& param);
    void processHpMpChange(const ValueMap& param);
    void processActiveObjAttChange(uint32_t id);
    void processPlayerAddInfo(uint32_t id);

    // effects.cpp
    void processPlayerChange(uint32_t id);
    void processPlayer_BuffChange(const Value& param);
    void processUseSkill(const ValueMap& param);
    void processPlay_Effect(const ValueMap& param);
    void BossUseSkill(const ValueMap& param);
    void ClearBossUseSkillEffect();
    void processSkillBuffPicture(const SkillBuffFlyPicture& picture);
    void processPickUpEffect(const ValueMap& param);
    void processCollecting(const ValueMap& param);
    void processEndCollect(const ValueMap& param);
    void die();  // these three are for scripts
    void idle();
    void magic();

    // arrival.cpp
    Routine CheckNpcTalk();
    void CheckNearNpc();
    void holdTalkNpc();
    bool beginNpcTalk(const Record& npc);
    void StopMainPlayerAction();
    void processItemTalk(const ValueMap& param);
    void processGotoEnd();
    bool arriveAt(const Record& g);
    bool HandleTypeNpc(const Record& g);
    bool HandleTypePlayer(const Record& g);
    bool HandleTypeMonster(const Record& g);
    bool HandleTypePlant(const Record& g);
    bool HandleTypeMapItem(const Record& g);

    uint32_t _NearNPCscrid = 0, _NearPlantScrid = 0;
    bool expectsSameTerrain = false;  // when the last map was left, the terrain seemed to stay
    int32_t lastStepBeforeLeap = 0;
    int64_t LastMainCharacterHP = 0;
    int32_t MapMeetPing = 0;  // steps of MapMeet since watchMapMeet last looked
    float MapMeetPingTime = 0;
    // Figures of kinds that the map's layer doesn't hold. The only event that reaches them is that
    // they leave.
    Map<uint32_t, Ref<Node>> unlistedFigures;
    Map<int32_t, Ref<Node>> mBossUseSkillEffectDic;
    RoutineHandle findroadTasklet;
};
