#pragma once

#include "net/client_connection.h"

struct setInfo;

// Requests to the game server. Each method sends one message and returns at once; the answer comes
// as an event. Without a connection the request is dropped. The methods have the names that the
// server's designers use.
class ClientRequests : public ClientConnection {
public:
    // Session and characters.
    void ListCharacter(int32_t areaid);
    void CreateCharacter(const Text& chrname, int32_t job, int32_t gender, int32_t areaid,
                         const Text& youke);
    void DeleteCharacter(const Text& chrname);
    void ReqCrossPlay(int32_t iMasterServerID, int32_t iToServerID);
    void UpdateChinaLimit(const Text& id, const Text& name, int32_t type);
    // Sends the first `size` values.
    void SavePlayerSetting(int32_t size, const List<int32_t>& obj);

    // Chat. `pos` is the position of an item to which the line links, or 2147483647 without a link.
    void WorldChat(const Text& msg, int32_t pos);
    void GuildChat(const Text& msg, int32_t pos);
    void GroupChat(const Text& msg, int32_t pos);
    void NormalChat(const Text& msg, int32_t pos);  // to the players nearby
    void MapChat(const Text& msg, int32_t pos);
    void PrivateChat(int64_t roleid, const Text& msg, int32_t pos);
    void HornChat(const Text& msg, int32_t pos);
    void SendHornChat(const Text& msg);  // to all servers
    void C_S_GM_Chat(const Text& msg);   // to the game masters
    void PlayerTalk(int32_t seed, const Text& msg);

    // The world and the ways through it.
    void SlowWalk(int32_t dir, int32_t newx, int32_t newy);
    void Turn(int32_t dir);
    void Fly(const Text& maptag, int32_t newx, int32_t newy, int32_t level, const Text& npcname,
             int32_t type);
    void DirectFly(int32_t id);
    void OneWorldGroup(const Text& srcid, int32_t newx, int32_t newy, int32_t dir);
    void OneWorldDirectFly(int32_t srcid, int32_t x, int32_t y, int32_t dir);
    void MainPlayerLocalPosition(int32_t pos_x, int32_t pos_y, int32_t dir);
    void ReqChangeMapLine(int32_t line);
    void UseLeap(int32_t startX, int32_t startY, int32_t endX, int32_t endY, int32_t type,
                 int32_t continueTime);
    void TriggerNewerMountJump(int32_t isMountJump, int32_t posX, int32_t posY);
    void OperatorMount(int32_t Operator, int32_t TypeId);  // 1 to mount, 2 to dismount
    void PickUp(uint32_t itemid, int32_t x, int32_t y);
    void TriggerGhostItem(uint32_t srcID, int32_t itemX, int32_t itemY, int32_t playerX,
                          int32_t playerY);
    void CollectPlant(uint32_t paramID);
    void CancelCollectPlant();

    // Combat and the player's own state.
    void UseSkill(int32_t skill_type, int32_t paramX, int32_t paramY, uint32_t paramID,
                  int32_t iChangePosX, int32_t iChangePosY, int32_t iAngle);
    void Relive(int32_t type, int32_t cost);
    void freshHPMP();
    void ChangeAttackMode(int32_t attack_mode);
    void ReqGetStatus(int32_t srcID, int32_t flag, int32_t status);
    void SwithSlaveAIMode();

    // NPCs, tasks, and scripts that run on the server.
    void NpcTalk(uint32_t npcid, const Text& param, int32_t iFunTaskID, int32_t iFunTaskFlag);
    void IconTalk(const Text& funcname, const Text& map, const Text& param);
    void ItemTalk(int32_t item_id, int32_t seed, const Text& param);
    void TaskClick(int32_t task_id, const Text& param);
    void CancelTask(int32_t task_id);
    void ServerScript(const Text& param);
    void GrabRedPacket(int32_t packetid);

    // Items and equipment, by their positions.
    void BagUseItem(int32_t position, int32_t type_id, int32_t use_count, int32_t system_id,
                    int32_t attributetran);
    void UndressItem(int32_t position);
    void ItemPositionExchange(int32_t _from, int32_t to);
    void DropItem(int32_t pos, int32_t type_id);
    void DestoryItem(int32_t position, int32_t type_id);
    // Sorts the bag (0), the depot (1) or a warehouse of the treasure hunt (2 or 3).
    void SortItem(int32_t flags);
    void SortTreasureDepot(int32_t flags);
    void MaterialSynthesis(int32_t type, int32_t type_id, int32_t num);
    void UpgradeEquip(int32_t posEquip, int32_t type);
    void AddDepotSlot(int32_t num);
    void EquipPrayerUpgrade(int32_t posEquip, int32_t type);
    void EquipComposite(int32_t equip_pos, int32_t type, int32_t targetequip_pos);
    void OneKeyDecomposeEquip(int32_t bigPosFlag, const Text& posFlag);
    void DecomposeEquip(int32_t position, int32_t itemTypeID);
    void ReqAutoDecomQualitySet(const List<Ref<setInfo>>& array);
    void GetFromTreasuresDepot(int32_t getNum, int32_t posFlag);
    void RecoverEquipmentFromTreasuresDepot(int32_t posFlag);
    void GetItemDesp(int32_t item_id, const Text& item_name, int32_t force = 0);

    // Shops.
    void VcoinShopList(int32_t shop_id, int32_t flags);
    void NpcShop(uint32_t npcid, int32_t page);
    void NpcRepair(uint32_t npcid, int32_t pos, int32_t type_id, int32_t flags);
    void NpcBuy(uint32_t npcid, int32_t page, int32_t pos, int32_t good_id, int32_t type_id,
                int32_t num);
    void NPCSell(uint32_t npc_id, int32_t pos, int32_t type_id);
    void BatchNpcSell(uint32_t npc_id, const List<int32_t>& sellPos);
    void FreshVcoin();

    // Trade between players.
    void TradeInvite(const Text& target_player_name);
    void AgreeTradeInvite(const Text& inviter);
    void CloseTrade();
    void TradeSubmit();
    void TradeAddGameMoney(int32_t val);
    void TradeAddVcoin(int32_t val);
    void TradeAddItem(int32_t pos, int32_t type_id);

    // Mail.
    void OpenMail();
    void GetMailTitle(int32_t index);
    void GetMailData(int32_t index);
    void GetMailItem(int32_t index);

    // Guilds.
    void ListGuild(int32_t flags);
    void CreateGuild(const Text& guild_name, int32_t flags);
    void JoinGuild(const Text& guild_name, int32_t flags);
    void ListGuildMember(const Text& guild_name, int32_t list_type);  // 100 applicants, 101 members
    void ListGuildEnemy(const Text& guild_name);
    void ListGuildFriend(const Text& guild_name);
    void ChangeGuildMemberTitle(const Text& guild_name, int64_t rollid, int32_t dir,
                                int32_t toTitle);
    void ChangeEnemyGuild(const Text& guild_name, const Text& enemy_guild_name, int32_t action);
    void ChangeFriendGuild(const Text& guild_name, const Text& friend_guild_name, int32_t action);
    void LeaveGuild();
    void UnapplyGuild(const Text& guildName);
    void ReqGuildEvent();
    void Donate(int32_t type_id);
    void ReqGuildShop(int32_t page);
    void GuildBuy(int32_t page, int32_t index, int32_t num);
    void ChangeGuildSet(const Text& guild_name, uint32_t opera, int32_t limitlevel,
                        int32_t limitpower);

    // Groups, which players know as teams.
    void CreateGroup(int32_t type);
    void ReqGroupList(int32_t type);  // asks for the groups that the player can join
    void MatchGroup(int32_t type, int32_t operate);
    void GetMatchStatus();
    void JoinGroup(int32_t group_id);
    void AgreeJoinGroup(int64_t rollid, int32_t type);  // `type` is 0 to accept, 1 to refuse
    void LeaveGroup();
    void ReqGroupMemberList();
    void GroupKickMember(int64_t rollid);
    void ReqCanJoinGroupPlayer(int32_t type);
    void InviteGroup(int64_t rollid);
    void ReqGroupInviteList();
    void ClearGroupInviteList();
    void AgreeInviteGroup(int32_t group_id);
    void GroupSetLeader(int64_t rollid);
    void GroupDisband();
    void OneKeyGroupTalk(int32_t type);
    void ReqGroupSet();
    void ChangeGroupSet(int32_t groupType, int32_t limitLevel, int32_t limitCompat,
                        int32_t autoAgree);
    void GroupReqFollow();
    void ReqGroupList();  // asks for the players who want to join the player's group
    void ClearReqList();
    void ReqLeaderPos();
    void GroupCancelFollow();

    // Friends and rankings.
    void FriendChange(int64_t roleid, int32_t title);  // a negative title ends the relation
    void FriendFresh();
    void GetChartInfo(int32_t chart_type, int32_t page);
    void GetChartPlayerFacade(int64_t roldID);

protected:
    static Text channelName();  // the sales channel from which the player has the game
};
