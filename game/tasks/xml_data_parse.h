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

// Keeps the player's tasks and lets the hero follow them, runs the links in all texts, and decides
// what a tap on the world does. The comment above each group of functions names their source in
// control/.
class XmlDataParse : public Component, public Listener {
public:
    using Ghost = Ref<InterMsg::InterGhost>;

    static constexpr int32_t MainTaskZhiYinState =
        465;  // up to this step of the main task a hand points at the list

    // xml_data_parse.cpp: the hero goes on with his tasks by himself
    void StartToDoTask(int32_t taskid);  // waits until the hero is free; needs automatic tasking
    void SetmSec(int32_t value);
    static bool IsInCopyMap();
    static bool MapVdmIsLoading();
    void CleanData();
    void DestroyTheEnd();

    // task_entries.cpp: the entries of the list of tasks. An empty description takes a task off the
    // list.
    void GetTaskData(Text desp, Text name, int32_t id, int32_t state, int32_t param_1,
                     int32_t param_2, int32_t param_3, int32_t param_4, int32_t flag);
    static void GetName(Text& desp, Text& name);  // takes a missing name from the description
    static void HtmlPaser(const Ref<TaskData>& taskData);  // fills in marks like "##task_param_1##"
    static Text LuaHtmlPaser(const Text& desp, int32_t taskId, int32_t param1, int32_t param2,
                             int32_t param3, int32_t param4, const Text& userName = {});
    int32_t Compared(int32_t left, int32_t right) const;
    int32_t GetTaskType(int32_t taskid) const;
    static Text FindTaskTargetName(const Text& p);  // the target of the last link in a text

    // talks.cpp: what NPCs and items say
    void GetTalkData(const Text& npc_name, const Text& content, uint32_t srcid);
    void ShowDialog(const Text& npc_name, const Text& content);
    void ShowItemTask(const Text& content, int32_t item_id, int32_t seed);
    void GetTaskButton();
    static bool IsSell(const Text& str);

    // task_travel.cpp: the way to the place of a task or a link
    void StartToGetTask(const Text& desp, int32_t taskID);  // follows the last link in desp
    bool isXSBJTask(const Text& linkText) const;  // whether a reward or border task has that link
    void Fly();
    void Fly(const Text& toMapName, int32_t toX, int32_t toY, int32_t flyLevel,
             const Text& flynpcid, int32_t flytype);
    void PlayFlyEffect();
    void GotoGPSPos();  // sends the hero to mMapName, mX and mY
    void CancelGPS();

    // links.cpp: runs links. A link is written "event:KIND_ARGUMENT_ARGUMENT", with any number of
    // arguments.
    void ParseLinkText(const Text& link_text, const Text& label_text = {}, bool doingtask = false,
                       int32_t seed = 0, bool openfromdetect = false);
    // Runs a link like ParseLinkText, but the hero first stops gathering or sitting.
    void GotoTheTarget(const Text& link_text);
    // Tells whether a link in a line that another player wrote may run. Only kinds of links are
    // allowed that can't act in the reader's name.
    static bool isForPlayers(const Text& link_text);
    void runPlayersLink(const Text& link_text);
    void HotLuaParseLinkText(const List<Text>& parts);  // for kinds that only scripts know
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

    // local_links.cpp: runs links of the kind "event:local_ACTION_ARGUMENT"
    void runLocal(const ParsedLink& link);
    // Scripts that replace it also get what else the link tells.
    void Link_local(const ParsedLink& link, const Text& label_text = {},
                    bool openfromdetect = false, const Text& body = {}, const Text& name = {});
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

    // Links that belong to a single feature are run by the sources of that feature.
    void Link_redpacket(const ParsedLink& link);      // social/red_packets/
    void Link_local_flower(const ParsedLink& link);   // social/player_card/
    void Link_local_concern(const ParsedLink& link);  // marriage/couple/
    void Link_treasuremap(const ParsedLink& link);    // activities/treasure_map/

    // panel_links.cpp: opens a panel for the link "event:local_PANEL_panel_PARAMETER". PANEL is a
    // function's id or a panel's name, and the parameter may be missing.
    void LocalActionParse(const List<Text>& parts, bool openfromdetect);
    void HotluaAddLocalActionParse(const List<Text>& parts, bool openfromdetect);

    // link_tips.cpp: shows the item or pet that a line of the chat links to
    void newShowItemTips(const ParsedLink& link);
    static Ref<InterMsg::InterItem> BuildInterItem(const Ref<CommonSpace::ItemDespInfo>& info);
    static Ref<InterMsg::InterSlave> BuildInterSlave(const Ref<CommonSpace::sSlaveInfo>& info);
    static int32_t SortSkill(const Ref<InterMsg::InterSlaveSkill>& left,
                             const Ref<InterMsg::InterSlaveSkill>& right);
    void ShowItemTips(const Text& name);  // both functions named ShowItemTips are for scripts
    void ShowItemTips(int32_t id);

    // pick_up.cpp: collects drops. CanPickUpItem sends the hero to the nearest one, and returns
    // whether he is on the way to a drop or waits for one.
    bool CanPickUpItem(bool UnCheckSet);         // UnCheckSet: only the setting for potions counts
    static bool pickcheckSet(int32_t ItemType);  // whether such equipment is to be left lying
    void TryPickupItem(int32_t x, int32_t y);    // picks up all drops around that cell
    void PickUp(const Ref<DisplayPixesObject>& obj);
    void CheckItemExist();
    void ResetPickItem();

    // world_taps.cpp: taps on the world
    void tapWorld(Vec2 point);  // the point is given in pixels of the map
    void PointerHander(bool isMap, float x, float y, uint32_t id);
    void PlayNpcSound(const Text& npc_name, Vec3 pos);

    // target_chooser.cpp: the choice among several figures under the player's finger
    void ShowTargetItem(Vec3 pt);
    void SelectPlayerTarget(const Ref<Node>& sender);
    void SelectNpcTarget(const Ref<Node>& sender);
    void ClearTargetSelect(bool gc_clean);

    static inline Ref<XmlDataParse> mInstance;
    static inline bool JoystickDown = false;
    static inline bool BeginPickUp = false;  // the hero collects all drops in reach
    static inline int32_t mNowOpenUITaskID = 155;

    // The player's tasks.
    Map<int32_t, Ref<TaskData>> mTaskMap;  // by task id, in the order of the lists
    int32_t mTaskCount = 0;
    Text mTaskHtml, mTaskName;  // text and name of the task that changed last
    int32_t lastClickTaskID = 0;

    // The dialogue with an NPC or an item.
    uint32_t mCurNpcID = 0;
    int32_t mItemID = 0, mSeed = 0;  // the item that talks
    Text mTalkNPCName, mDialogHtml;
    Text mTaskID;                     // the answer that the dialogue's button sends to the NPC
    Text mState, mDialogButtonText;   // "acpt" to take the task, "done" to hand it in
    Text mTaskLinktext, mFinishText;  // links for the next dialogue's button
    List<Text> mRewardImgUrlList;     // each entry is "PICTURE_COUNT_NAME"
    bool mIsSell = false;             // the player has asked an NPC to buy from him

    // The place to which the hero is about to fly or walk.
    Text mGPSPosMsg;  // the last tapped link to a place; the server must allow the way first
    Text mMapName, mFlyTargetID;
    int32_t mX = 0, mY = 0, mFlyLevel = 0, mFlyType = 0;

    // What a tapped link asks the chat to show.
    bool isShowItem = false, isShowName = false;
    Text ItemAttr, NameStr;

    // Taps on the world.
    bool PointerUp = false;           // the last tap has hit an object
    bool LockMouseClickMove = false;  // taps on the ground don't move the hero
    List<Ghost> mTargetList;          // the figures under the finger, from which the player chooses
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

    float time = 0;       // the part of the current idle second that has passed
    int32_t mSec = 0;     // full seconds that the hero has stood idle
    float pauseLeft = 0;  // seconds that the player has for something else before he is led on
    Text unknownMap;      // the last map without a row in the tables that was logged
    RoutineHandle WaitTask;
    bool isDoingBusinessTask = false;  // true for 0.1 s after one has started; no other may start
    int32_t isDoingBusinessTaskID = 0;

    bool isPressOnInterface = false;
    Ref<TargetPointer> mTargetPointer;
    TapPause sinceBusyAlert;  // since a tap was last refused because the hero was busy
};
