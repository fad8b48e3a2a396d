#pragma once

#include "core/events/event_handler.h"
#include "net/client_tip_texts.h"

namespace engine {
class Label;
}

namespace InterMsg {
struct InterItem;
}
namespace item {
struct BaseData;
struct ExtraAttr;
struct ExtraData;
struct PurifyData;
struct RefineData;
struct StrongData;
struct WashPrayData;
}

// The client of the game server: it sends requests, reads replies into its state, and tells the
// event bus. There is one for each connection; features reach it as Global::mInterClient.
class InterClient : public ClientTipTexts, public Listener {
public:
    void OnConnectHandler(const Value& param);
    void TimerBegin();
    void Closed();
    void DestroyTheEnd();
    Text SessionID() const;
    void processIOError();
    void processSecurityError();

    void Authenticate(int32_t authType, const Text& session_id, int32_t authseed, int32_t authid,
                      const Text& uid, int32_t authTime, const Text& plat_id);
    void EnterGame(const Text& character_name, int64_t charcter_uid);
    void UpdateTicket();
    void InfoPlayer(int64_t roleid, const Text& player_name);
    void Ping(const Value& source = {}, const Value& argument = {});
    void GetGuildInfo(const Text& guild_name, int32_t flags);
    void SetGuildInfo(const Text& guild_name, const Text& desp, const Text& notice);

    // Counts down in a label, a second at a time.
    RoutineHandle SetDownTime(int32_t seconds, const Ref<Label>& label);
    void StopDownTime(const RoutineHandle& countDown);

    // The objects on the map by their ids, and the players whose details were asked for. The
    // functions with "OrCreate" add a missing record.
    Ref<InterMsg::InterGhost> ghost(uint32_t id) const;
    Ref<InterMsg::InterGhost> ghostOrCreate(uint32_t id);
    Ref<InterMsg::InterGhost> miniGhost(uint32_t id) const;
    Ref<InterMsg::InterGhost> miniGhostOrCreate(uint32_t id);

    // Health changes that the server wants shown later. Each is the field map of its event, and
    // waits until its "tttime" has come.
    List<ValueMap> mDelayMsg;
    void processDelayTimerSafe();
    void processDelayTimer();
    void settleInjury(const ValueMap& injury);
    void dropDelayed(uint32_t srcid);  // drops the waiting changes of one object

    void readFrame(ByteArray& frame);  // reads all messages in a frame of the connection

    // Reads one message and leaves the buffer behind its fields. The table of Replies at the head
    // of each file that is named below says which method reads which message.
    void ParseMsg(ByteArray& mMsg);
    void S_C_OnNewMessageReceived(int32_t command, ByteArray& msg);  // for ids that are in no table
    void GetNewMsgReceived(const Map<int32_t, Ref<ByteArray>>& msg);

    // login_replies.cpp
    void onCharacterList(ByteArray& msg);
    void onCharacterCreated(ByteArray& msg);
    void onCharacterDeleted(ByteArray& msg);
    void onGameEntered(ByteArray& msg);
    void onCharacterLoad(ByteArray& msg);
    void onVisitorSession(ByteArray& msg);
    void onPing(ByteArray& msg);

    // session_replies.cpp
    void netResCrossPlay(ByteArray& msg);
    void netNotifySessionClosed(ByteArray& msg);
    void netNotifyWorldLevelEffect(ByteArray& msg);
    void netNotifyGameParam(ByteArray& msg);
    void netNotifyWarInfo(ByteArray& msg);
    void netNotifyInpositionReliveLevel(ByteArray& msg);
    void netNotifyGotoEnd(ByteArray& msg);
    void netNotifyAutoFight(ByteArray& msg);
    void netNotifyMainPlayerLocalPosition(ByteArray& msg);
    void netNotifyMapOption(ByteArray& msg);
    void ReceiveBrokenSetting(ByteArray& msg);
    void S_C_OnlineLoadJson(ByteArray& msg);
    float GetCompleteUpgradePercent(int32_t upgradeCount);
    bool CheckBinary(int32_t intFlag, int32_t rightPosition);
    void GetCampPage(int32_t page);

    // character_replies.cpp: values of the player's character
    void onAttackMode(ByteArray& msg);
    void onDiamondShop(ByteArray& msg);
    void onSettings(ByteArray& msg);
    void onSkillChange(ByteArray& msg);
    void onAttributeChange(ByteArray& msg);
    void onMoneyChange(ByteArray& msg);
    void onTaskChange(ByteArray& msg);
    void onExpChange(ByteArray& msg);
    void onLevelChange(ByteArray& msg);
    void onCharmChange(ByteArray& msg);
    void Character_NotifyRebornAttributeChange(ByteArray& msg, int32_t command);

    // action_replies.cpp: what the objects of the map do
    void onStep(ByteArray& msg);  // for the player's character
    void onWalk(ByteArray& msg);
    void onTurn(ByteArray& msg);
    void onTriggeredItem(ByteArray& msg);
    void onUseSkill(ByteArray& msg);
    void onRelive(ByteArray& msg);
    void onMeditation(ByteArray& msg);
    void onInjury(ByteArray& msg);
    void onHealthChange(ByteArray& msg);
    void onForceMove(ByteArray& msg);

    // player_replies.cpp: other players, statuses, titles
    void netResInfoPlayer(ByteArray& msg);
    void netNotifyStatusChangePacket(ByteArray& msg);
    void netNotifyStatusChange(ByteArray& msg);
    void netNotifyPlayerChange(ByteArray& msg);
    void netNotifyVipChange(ByteArray& msg);
    void netNotifyTitleSysAttributeChange(ByteArray& msg);
    void netNotifyPlayerSystem(ByteArray& msg);
    void netNotifyPlayerSystemInfo(ByteArray& msg);
    void netNotifyPlayerAddInfo(ByteArray& msg);
    void netNotifyTitleUsed(ByteArray& msg);
    void onRoleId(ByteArray& msg);
    void onGhostGuild(ByteArray& msg);
    void onRealm(ByteArray& msg);
    void onDoubleMount(ByteArray& msg);
    void onShip(ByteArray& msg);
    void S_C_ChangeName(ByteArray& msg);
    void netNotifyBodyChange(ByteArray& msg);

    // map_object_replies.cpp: NPCs, monsters and items on the map, and deaths
    void netNotifyMapMeet(ByteArray& msg);
    void netNotifyNpcAddInfo(ByteArray& msg);
    void netNotifyMonsterAddInfo(ByteArray& msg);
    void netNotifyPlantAddInfo(ByteArray& msg);
    void netNotifySlaveAddInfo(ByteArray& msg);
    void netNotifyActiveObjAttChange(ByteArray& msg);
    void netNotifyPKStateChange(ByteArray& msg);
    void netNotifyMapItemOwner(ByteArray& msg);
    void S_C_Monster_Title_Info_Ntfy(ByteArray& msg);
    void netNotifyNPCNameChange(ByteArray& msg);
    void netNotifyPlayerDie(ByteArray& msg);
    void netNotifyBossDie(ByteArray& msg);
    void netNotifyPickUpEffect(ByteArray& msg);
    void netNotifyPlayEffect(ByteArray& msg);
    void netNotifyMonsterChat(ByteArray& msg);
    void netNotifyItemTalk(ByteArray& msg);
    void netNotifyPlayerTalk(ByteArray& msg);
    void netNotifySkillBuffPicture(ByteArray& msg);
    void OnS_C_NPCProtoTalk(ByteArray& msg);
    void S_C_Monster_Dead_Effect_Ntfy(ByteArray& msg, int32_t commond);
    void S_C_GetOwnerId(ByteArray& msg);
    void S_C_GetNPCData(ByteArray& msg);
    void netNotifyDynamicOwnerInfoChange(ByteArray& msg, int32_t command);
    void onNpcShop(ByteArray& msg);
    void onNpcShowFlags(ByteArray& msg);
    void onNameAdd(ByteArray& msg);
    Ref<InterMsg::InterGhost> MapMeetSpecialHander(const Ref<InterMsg::InterGhost>& record);
    bool hasMainPanelOpen();
    Routine CheckCanShowNPCPanel(Value param);

    // map_replies.cpp: maps, their lines and camps
    void onMapEnter(ByteArray& msg);
    void onMapLeave(ByteArray& msg);
    void onMapBye(ByteArray& msg);
    void onMapMiniNpc(ByteArray& msg);
    void S_C_Map_DBlock_Key_Change(ByteArray& msg);
    void netNotifyTeamInfo(ByteArray& msg);
    void S_C_Team_Member_Change(ByteArray& msg);
    void netNotifyTeamNum(ByteArray& msg);
    void S_C_Team_Member_Info_Change_Packet(ByteArray& msg);
    void S_C_Scene_Line_Map_Info(ByteArray& msg);

    // window_replies.cpp: windows, icons, count-downs
    void netNotifyCountDown(ByteArray& msg);
    void netNotifyFBCountDown(ByteArray& msg);
    void netNotifyEnableWindow(ByteArray& msg);
    void cNotifyEveryDayWindowid(ByteArray& msg);
    void netNotifyWindowIcon(ByteArray& msg);

    // chat_replies.cpp
    void netResMapChat(ByteArray& msg);
    void netResPrivateChat(ByteArray& msg);
    void netResGuildChat(ByteArray& msg);
    void netResGroupChat(ByteArray& msg);
    void netResNormalChat(ByteArray& msg);
    void netResHornChat(ByteArray& msg);
    void netResWorldChat(ByteArray& msg);
    void netS_CGM_Chat_Ntfy(ByteArray& msg);
    void onChatLine(ByteArray& msg, int32_t command);
    void onCrossServerHorn(ByteArray& msg, int32_t command);
    void S_C_GetChatMsg(const Map<int32_t, Ref<ByteArray>>& msg);
    void SetLabaChat(const ValueMap& tb);

    // guild_replies.cpp
    void onGuildListBegin(ByteArray& msg);
    void onGuildListItem(ByteArray& msg);
    void onGuildDetails(ByteArray& msg);
    void onGuildMembers(ByteArray& msg);
    void onGuildEnemies(ByteArray& msg);
    void onGuildFriends(ByteArray& msg);
    void onGuildApplications(ByteArray& msg);
    void onGuildState(ByteArray& msg);
    void onGuildEvents(ByteArray& msg);
    void onOwnGuild(ByteArray& msg);
    void netNotifyGuildShop(ByteArray& msg);
    void netNotifyGuildShop_Update(ByteArray& msg);
    void netNotifyGuildLevel(ByteArray& msg);

    // group_replies.cpp
    // Compares members for the team's list: below 0 if `a` stands before `b`. The leader comes
    // first, then higher levels, then higher power.
    static int32_t TeamMemberCompared(const Ref<InterMsg::InterGroupMember>& a,
                                      const Ref<InterMsg::InterGroupMember>& b);
    void onGroupLeft(ByteArray& msg);
    void onGhostGroup(ByteArray& msg);
    void S_C_Group_Get_Group_List_By_Type(ByteArray& msg);
    void S_C_Get_Group_Member_List(ByteArray& msg);
    void S_C_Add_Group_Member(ByteArray& msg);
    void S_C_Update_Group_Member(ByteArray& msg);
    void S_C_Del_Group_Member(ByteArray& msg);
    void S_C_Group_Get_Can_Join_Player(ByteArray& msg);
    void S_C_Be_Invite_Group(ByteArray& msg);
    void S_C_Group_Get_Invite_List(ByteArray& msg);
    void S_C_Group_GET_SET_INFO(ByteArray& msg);
    void S_C_Someone_Want_To_Join_Group(ByteArray& msg);
    void S_C_Want_To_Join_List_Group(ByteArray& msg);

    // friend_replies.cpp: relations and rankings
    void netNotifyFriendChange(ByteArray& msg);
    void netResGetChartInfo(ByteArray& msg);
    void netNotifyChartPlayerFacade(ByteArray& msg);

    // treasure_replies.cpp
    void netNotifyTreasuresList(ByteArray& msg);

    // item_store.cpp: the player's items, by the places that keep them
    void UpdateItemSystemDate(const Ref<Stream>& reply);
    void parseBaseData(int32_t bagType, int32_t typeId, int32_t position,
                       const Ref<item::BaseData>& data, int32_t expiredDelete);
    void AddToDic(int32_t position, const Ref<InterMsg::InterItem>& item);
    void RemoveFromDic(int32_t position, int32_t oldTypeId);
    void BagItemNumAdd(int32_t typeId, int32_t count);
    void BagItemNumReduce(int32_t typeId, int32_t count);
    void TreasurehuntWareHourseItemNumAdd(int32_t typeId, int32_t count);
    void TreasurehuntWareHourseItemNumReduce(int32_t typeId, int32_t count);
    void DragonWareHourseItemNumAdd(int32_t typeId, int32_t count);
    void DragonWareHourseItemNumReduce(int32_t typeId, int32_t count);
    void FreshSJSPDic();
    int32_t Pos2SyatemType(int32_t position);
    bool shengjieNeed(int32_t typeId);
    bool shengjie1Need(int32_t typeId);
    bool shengjie2Need(int32_t typeId);
    bool shengjie3Need(int32_t typeId);
    bool shengpinNeed(int32_t typeId);
    void netNotifyItemChangePackage(ByteArray& msg);
    void netNotifySlotAdd(ByteArray& msg);
    void netNotifyEquipCEChange(ByteArray& msg, int32_t command);
    void notifyGemStonePosChange(ByteArray& msg);
    void netNotyfyInfoAvatarChange(ByteArray& msg);

    // item_details.cpp: strengthening, washing, refining and other details of an item
    void parseStrongData(int32_t bagType, int32_t typeId, int32_t position,
                         const Ref<item::StrongData>& data);
    void parseWashPrayData(int32_t bagType, int32_t typeId, int32_t position,
                           const Ref<item::WashPrayData>& data);
    void parseRefineData(int32_t bagType, int32_t typeId, int32_t position,
                         const Ref<item::RefineData>& data);
    void parsePurifyData(int32_t bagType, int32_t typeId, int32_t position,
                         const Ref<item::PurifyData>& data);
    void parseExtraData(int32_t bagType, int32_t typeId, int32_t position,
                        const Ref<item::ExtraData>& data);
    void parseExtraAttr(int32_t bagType, int32_t typeId, int32_t position,
                        const Ref<item::ExtraAttr>& data);

    // shown_items.cpp: items of other players, of trades and of the consignment market
    void netNotifyInfoItemChange(ByteArray& msg);
    void netNotifyInfoItemStrongChange(ByteArray& msg);
    void netNotifyInfoItemTalismanChange(ByteArray& msg);
    void S_C_GetOtherPlayerEuqipRefineMsg(ByteArray& msg);
    void onInfoItemPurify(ByteArray& msg);
    void netNotifyTradeInfo(ByteArray& msg);
    void netNotifyTradeItemStrongChange(ByteArray& msg);
    void netNotifyTradeItemTalismanChange(ByteArray& msg);
    void onTradeItemPurify(ByteArray& msg);
    void S_C_GetConsignItemChangeMsg(ByteArray& msg);
    void S_C_GetConsignItemStrongChangeMsg(ByteArray& msg);
    void S_C_GetConsignItemWashPrayChangeMsg(ByteArray& msg);
    void S_C_GetConsignItemRefineChangeMsg(ByteArray& msg);
    void onConsignItemPurify(ByteArray& msg);

    // mail_replies.cpp
    void DeletEmail(int32_t index);
    void netNotifyNewMail(ByteArray& msg);
    void netNotifyDeleteMessages(ByteArray& msg);
    void netNotifyMail(ByteArray& msg);
    void netNotifyMailTitle(ByteArray& msg);
    void netNotifyMailData(ByteArray& msg);
    void netNotifyMailItem(ByteArray& msg);
    void netNotifyEmailChangePack(ByteArray& msg);
    void netNotifyEmailItemStrongInfo(ByteArray& msg, int32_t command);
    void netNotifyEmailItemWashPrayInfo(ByteArray& msg, int32_t command);
    void netNotifyEmailItemRefineInfo(ByteArray& msg, int32_t command);
    void netNotifyEmailItemPurifyInfo(ByteArray& msg, int32_t command);
    void netNotifyEmailItemCommonInfoInfo(ByteArray& msg, int32_t command);
    void netNotifyEmailItemAttrInfoInfo(ByteArray& msg, int32_t command);

    // lua_messages.cpp: the channel by which most features talk with their part of the server
    void LuaMsg(const Text& sysname, int32_t msgid, const Text& data);
    void ByteLuaMsg(const Text& sysname, int32_t msgid, const Bytes& array);
    void netResCommonLuaMsg(ByteArray& mMsg);
    void netcResCommonItemMsg(ByteArray& mMsg);
    void TranslateMsg(int32_t windowid, int32_t talkid, const Ref<Stream>& msg);
    void ShowZhuanshufuliPanel(int32_t show);
    // For scripts to replace. The first is called before the features get a reply, and returns true
    // to keep it from them. The second gets the replies for windows that no feature knows. The
    // third is called after the features.
    bool HotluaChangeTranslate(int32_t windowid, int32_t talkid, const Ref<Stream>& msg);
    void HotluaTransLate(int32_t windowid, int32_t talkid, const Ref<Stream>& msg);
    void HotluaAddTransLate(int32_t windowid, int32_t talkid, const Ref<Stream>& msg);

    // With more unanswered pings than this, the connection counts as lost.
    static inline int32_t PintMaxTime = 15;
    Text mSessionID;
    int32_t mLastCommand = 0;  // the id of the last message that was read
    uint32_t mPingTick = 0;
    uint32_t mPingWatchDog = 0;  // pings since the last answer

protected:
    int frameOrder() const override { return -300; }
    void onEnable() override;
    void onDisable() override;
    void onFrame() override;

private:
    Routine DelayToProcessDelayTimerSafe();
    Routine DownTime(int32_t seconds, Ref<Label> label);
};
