#pragma once

#include "core/events/event_handler.h"
#include "engine/names.h"
#include "engine/widgets/quick_taps.h"

namespace CommonSpace {
struct ItemDespInfo;
struct sSlaveInfo;
}
namespace InterMsg {
struct InterGhost;
struct InterItem;
struct InterSlave;
struct InterSlaveSkill;
}
class DisplayPixesObject;
class TargetPointer;
struct ParsedLink;
struct TaskData;
struct TaskXDef;

// Keeps the player's tasks and follows them for him, runs the links of all texts, and tells what a
// tap on the world means. Above each group stands its source in control/.
class XmlDataParse : public Component, public Listener {
public:
    using Ghost = Ref<InterMsg::InterGhost>;

    static constexpr int32_t MainTaskZhiYinState =
        465;  // up to this step a hand points at the list

    // xml_data_parse.cpp: the hero goes on by himself.
    void StartToDoTask(int32_t taskid);  // if automatic tasking is on, once nothing holds him
    void SetmSec(int32_t value);
    static bool IsInCopyMap();
    static bool MapVdmIsLoading();
    void CleanData();
    void DestroyTheEnd();

    // task_entries.cpp. An empty description takes the task off the list.
    void GetTaskData(Text desp, Text name, int32_t id, int32_t state, int32_t param_1,
                     int32_t param_2, int32_t param_3, int32_t param_4, int32_t flag);
    static void GetName(Text& desp, Text& name);           // finds an empty name in the description
    static void HtmlPaser(const Ref<TaskData>& taskData);  // fills "##task_param_1##" and the like
    static Text LuaHtmlPaser(const Text& desp, int32_t taskId, int32_t param1, int32_t param2,
                             int32_t param3, int32_t param4);
    int32_t Compared(int32_t left, int32_t right) const;
    int32_t GetTaskType(int32_t taskid) const;
    static Text FindTaskTargetName(const Text& p);  // of the last link in a task's text

    // talks.cpp
    void GetTalkData(const Text& npc_name, const Text& content, uint32_t srcid);
    void ShowDialog(const Text& npc_name, const Text& content);
    void ShowItemTask(const Text& content, int32_t item_id, int32_t seed);
    void GetTaskButton();
    static bool IsSell(const Text& str);

    // task_travel.cpp
    void StartToGetTask(const Text& desp, int32_t taskID);  // follows its last link
    bool isXSBJTask(const Text& linkText) const;            // a reward or border task has that link
    void Fly();
    void Fly(const Text& toMapName, int32_t toX, int32_t toY, int32_t flyLevel,
             const Text& flynpcid, int32_t flytype);
    void PlayFlyEffect();
    void GotoGPSPos();  // to mMapName, mX and mY
    void CancelGPS();

    // links.cpp. A link is "event:", a kind, and its arguments, each behind a "_".
    void ParseLinkText(const Text& link_text, const Text& label_text = {}, bool doingtask = false,
                       int32_t seed = 0, bool openfromdetect = false);
    void
    GotoTheTarget(const Text& link_text);  // the same, after he has stopped gathering or sitting
    // Of a line that a player wrote: only the kinds that can't act in the reader's name.
    static bool isForPlayers(const Text& link_text);
    void runPlayersLink(const Text& link_text);
    void HotLuaParseLinkText(const List<Text>& parts);  // the kinds that only scripts know
    void Link_talk(const ParsedLink& link);
    void Link_answer(const ParsedLink& link);
    void Link_playertalk(const ParsedLink& link);
    void Link_itemtalk(const ParsedLink& link);
    void Link_clienttalk(const ParsedLink& link);
    void Link_join(const ParsedLink& link);
    void Link_open(const ParsedLink& link);
    void Link_loot(const ParsedLink& link);
    void Link_fly(const ParsedLink& link);
    void Link_shenqi(const ParsedLink& link);
    void Link_qianghua(const ParsedLink& link);
    void Link_liveauto(const ParsedLink& link);
    void Link_req(const ParsedLink& link);
    void Link_urllink(const ParsedLink& link);
    void Link_lua(const ParsedLink& link);
    static void SlaveMineLink();  // tells why the pet mines are closed

    // local_links.cpp: "event:local_", an action, and its arguments.
    void Link_local(const ParsedLink& link);
    void Link_local_taskp2pos(const ParsedLink& link);
    void Link_local_close(const ParsedLink& link);
    void Link_local_xz(const ParsedLink& link);
    void Link_local_tips(const ParsedLink& link);
    void Link_local_GPS(const ParsedLink& link);
    void Link_local_name(const ParsedLink& link);
    void Link_local_shop(const ParsedLink& link);
    void Link_local_congzi(const ParsedLink& link);
    void Link_local_tipitm(const ParsedLink& link);
    void Link_local_useitem(const ParsedLink& link);
    void Link_local_goto(const ParsedLink& link);
    void Link_local_crossworship(const ParsedLink& link);
    void Link_local_exit(const ParsedLink& link);
    void Link_local_slavemine(const ParsedLink& link);
    void Link_local_vshop(const ParsedLink& link);
    void Link_local_openui(const ParsedLink& link);

    // Links into one subject stand with it.
    void Link_redpacket(const ParsedLink& link);      // social/red_packets/
    void Link_local_flower(const ParsedLink& link);   // social/player_card/
    void Link_local_concern(const ParsedLink& link);  // marriage/couple/
    void Link_treasuremap(const ParsedLink& link);    // activities/treasure_map/

    // panel_links.cpp: "local", a function's id or a panel's name, "panel", and maybe a parameter.
    void LocalActionParse(const List<Text>& parts, bool openfromdetect);
    void HotluaAddLocalActionParse(const List<Text>& parts, bool openfromdetect);

    // link_tips.cpp: the item or pet that a chat line shows.
    void newShowItemTips(const ParsedLink& link);
    static Ref<InterMsg::InterItem> BuildInterItem(const Ref<CommonSpace::ItemDespInfo>& info);
    static Ref<InterMsg::InterSlave> BuildInterSlave(const Ref<CommonSpace::sSlaveInfo>& info);
    static int32_t SortSkill(const Ref<InterMsg::InterSlaveSkill>& left,
                             const Ref<InterMsg::InterSlaveSkill>& right);
    void ShowItemTips(const Text& name);  // these two are for scripts
    void ShowItemTips(int32_t id);

    // pick_up.cpp. UnCheckSet takes also what the settings of auto-combat leave lying.
    bool CanPickUpItem(bool UnCheckSet);         // sends him to the nearest drop; false without one
    static bool pickcheckSet(int32_t ItemType);  // that equipment is left lying
    void TryPickupItem(int32_t x, int32_t y);    // all that lies around that cell
    void PickUp(const Ref<DisplayPixesObject>& obj);
    void CheckItemExist();
    void ResetPickItem();

    // world_taps.cpp
    void tapWorld(Vec2 point);  // a pixel of the map
    void PointerHander(bool isMap, float x, float y, uint32_t id);
    void PlayNpcSound(const Text& npc_name, Vec3 pos);

    // target_chooser.cpp: several figures under the finger.
    void ShowTargetItem(Vec3 pt);
    void SelectPlayerTarget(const Ref<Node>& sender);
    void SelectNpcTarget(const Ref<Node>& sender);
    void ClearTargetSelect(bool gc_clean);

    static inline Ref<XmlDataParse> mInstance;
    static inline bool JoystickDown = false;
    static inline bool BeginPickUp = false;  // he collects all drops in reach
    static inline int32_t mNowOpenUITaskID = 155;

    // The tasks.
    Map<int32_t, Ref<TaskData>> mTaskMap;  // by id, in the order of the lists
    int32_t mTaskCount = 0;
    Text mTaskHtml, mTaskName;  // of the one that changed last
    int32_t lastClickTaskID = 0;

    // The dialogue.
    uint32_t mCurNpcID = 0;
    int32_t mItemID = 0, mSeed = 0;  // of the item that talks
    Text mTalkNPCName, mDialogHtml;
    Text mTaskID;                     // what its button says to the NPC
    Text mState, mDialogButtonText;   // "acpt" or "done"
    Text mTaskLinktext, mFinishText;  // a link for the button of the next one
    List<Text> mRewardImgUrlList;     // "picture_count_name"
    bool mIsSell = false;             // the player has asked an NPC to buy from him

    // Where he is about to fly or walk.
    Text mGPSPosMsg;  // the last link to a place, until the server agrees
    Text mMapName, mFlyTargetID;
    int32_t mX = 0, mY = 0, mFlyLevel = 0, mFlyType = 0;

    // For the chat.
    bool isShowItem = false, isShowName = false;
    Text ItemAttr, NameStr;

    // Taps.
    bool PointerUp = false;           // the last one chose an object
    bool LockMouseClickMove = false;  // the ground doesn't answer
    List<Ghost> mTargetList;          // what was under the finger
    Ref<Node> mPlayerTargetPref, mNpcTargetPref;
    uint32_t mLastPickUpItemID = 0;

protected:
    void onCreate() override;
    void onFrame() override;

private:
    void OnLineLoadJson();
    void openGuildTree();
    void AudoTask();
    void AutoTaskCountTime(const Ref<TaskData>& task);
    bool countIdleSecond();
    void passPause();
    Routine WaitToTask(int32_t taskid);

    void TaskPaiXu();
    void goOnWith(const TaskData& task);
    bool CheckTargetNum(int32_t id, int32_t state, int32_t param_1);
    Routine CheckCaiJiTarget(Ref<TaskXDef> step);
    bool CanDoNextTask(int32_t task_id) const;
    static bool IsEnoughTaskLevel(int32_t id, int32_t state);
    Routine DelaySetBusinessTaskState();

    void processNPCTalk(const Value& param);
    Routine flySoon();
    void walkToDrop(const InterMsg::InterGhost& drop);

    void watchPointer();
    bool offerChoice(Vec2 point);
    bool actOn(const Ref<DisplayPixesObject>& object, const Ghost& ghost, Vec2 point);
    void tapNpc(const Ref<DisplayPixesObject>& npc, const Ghost& ghost, bool isFar);
    bool mayWalkByTap();
    void markTap(int32_t cellX, int32_t cellY, float x, float y);
    Ref<Node> addChooserRow(const InterMsg::InterGhost& ghost);

    float time = 0;       // of the idle second that has begun
    int32_t mSec = 0;     // idle seconds
    float pauseLeft = 0;  // seconds after a window, in which he may open the next one
    Text unknownMap;      // the last that the log has named
    RoutineHandle WaitTask;
    bool isDoingBusinessTask = false;  // one has just started, and others that come with it don't
    int32_t isDoingBusinessTaskID = 0;

    bool isPressOnInterface = false;
    Ref<TargetPointer> mTargetPointer;
    TapPause sinceBusyAlert;  // when a tap was last refused because he was busy
};
