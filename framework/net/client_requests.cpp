/*
 * Turns the player's actions into requests to the game server. Most methods pass their arguments
 * straight to `send`, which writes them after the id in the given order, each as wide as its type,
 * so changing an argument's type or place changes the message itself. The others prepare something
 * first: they cut chat texts, write lists by hand between BuildBA and SendMsg, hold back a skill
 * that was just used, or add a running number. The requests return nothing to their callers, not
 * even whether they were sent.
 */
#include "net/client_requests.h"

#include "core/diagnostics/log.h"
#include "core/global.h"
#include "core/helpers/small_records.h"
#include "engine/base/utf8.h"
#include "engine/platform/device.h"
#include "messages/RedPacket.h"
#include "net/features.h"
#include "protocol/inter_protocol.h"
#include "protocol/records/character.h"

#include <fmt/format.h>

using Id = InterMsg::InterProtocol;

// How long a line of chat may be, in UTF-16 units.
static constexpr int32_t longestLine = 511, longestHornLine = 256;
// The position that a line of chat gives if it links to no item.
static constexpr int32_t noItem = 2147483647;

// Returns the text's first `units` UTF-16 units. If the cut goes through a character of two units,
// its half becomes U+FFFD.
static Text cut(const Text& text, int32_t units)
{
    // `at` is the start of the current character, and nextCharacter moves `next` to the start of
    // the following one. If three units are allowed and the text is a letter and two emoji, the
    // letter leaves two, the first emoji leaves none, and the second is cut off.
    for (size_t at = 0, next = 0; next < text.size(); at = next) {
        const int32_t width = nextCharacter(text, next) > 0xffff ? 2 : 1;
        // A character of one unit always fits into one unit, so if one is left here, the character
        // needs two and is replaced by U+FFFD. A letter and an emoji cut to two units give the
        // letter and U+FFFD. If none is left, the cut falls between characters and nothing is
        // added.
        if (width > units)
            return text.substr(0, at) + (units == 1 ? "\uFFFD" : "");
        units -= width;
    }
    return text;
}

Text ClientRequests::channelName()
{
    // The name is asked of the feature at each call and not kept here.
    return callFeature(featureInstance("GameSdkManager", "_instance"), "GetChannel").to<Text>();
}

// clang-format off: a row for each request

// Session and characters.
void ClientRequests::ListCharacter(int32_t areaid) { send(Id::cReqListCharacter, areaid); }

void ClientRequests::CreateCharacter(const Text& chrname, int32_t job, int32_t gender,
                                     int32_t areaid, const Text& youke)
{
    // The channel's name and the device's id are filled in here, after the caller's own fields.
    send(Id::cReqCreateCharacter, chrname, job, gender, areaid, youke, channelName(),
         Device::id());
}

// The character is named by its text, not by a role id as in PrivateChat or FriendChange.
void ClientRequests::DeleteCharacter(const Text& chrname)
    { send(Id::cReqDeleteCharacter, chrname); }
void ClientRequests::ReqCrossPlay(int32_t iMasterServerID, int32_t iToServerID)
    { send(Id::cReqCrossPlay, iMasterServerID, iToServerID); }
void ClientRequests::UpdateChinaLimit(const Text& id, const Text& name, int32_t type)
    { send(Id::cReqUpdateChinaLimit, id, name, type); }

// `size` is written as the count and also limits the loop, so `obj` must hold at least that many
// values. A size of 3 gives 3, obj[0], obj[1], obj[2]. Further values in the list are not sent,
// and a size of 0 sends the count alone.
void ClientRequests::SavePlayerSetting(int32_t size, const List<int32_t>& obj)
{
    const Ref<ByteArray> message = BuildBA(Id::cReqSaveSetting);
    message->write(size);
    for (int32_t i = 0; i < size; ++i)
        message->write(obj[i]);
    SendMsg(message);
}

// Chat.
void ClientRequests::WorldChat(const Text& msg, int32_t pos)
    { send(Id::cReqWorldChat, cut(msg, longestLine), pos); }
// As in the other chat requests with a `pos`, that is the position of the linked item, and a line
// without a link needs noItem there. Zero wouldn't do, because it differs from noItem.
void ClientRequests::GuildChat(const Text& msg, int32_t pos)
    { send(Id::cReqGuildChat, cut(msg, longestLine), pos); }
void ClientRequests::GroupChat(const Text& msg, int32_t pos)
    { send(Id::cReqGroupChat, cut(msg, longestLine), pos); }
void ClientRequests::NormalChat(const Text& msg, int32_t pos)
    { send(Id::cReqNormalChat, cut(msg, longestLine), pos); }
void ClientRequests::MapChat(const Text& msg, int32_t pos)
    { send(Id::cReqMapChat, cut(msg, longestLine), pos); }
// The receiver's 64-bit role id comes before the text, so it takes eight bytes at a fixed place.
void ClientRequests::PrivateChat(int64_t roleid, const Text& msg, int32_t pos)
    { send(Id::cReqPrivateChat, roleid, cut(msg, longestLine), pos); }
// A horn line has a shorter limit than the other channels: of 300 units, 256 are kept here, while
// WorldChat would send them all.
void ClientRequests::HornChat(const Text& msg, int32_t pos)
    { send(Id::cReqHornChat, cut(msg, longestHornLine), pos); }
// Takes no position from the caller and sends noItem, so such a line links to no item. The text
// goes out at the length it was given.
void ClientRequests::SendHornChat(const Text& msg)
    { send(Id::C_S_Cross_Server_Horn_Chat, msg, noItem); }
void ClientRequests::C_S_GM_Chat(const Text& msg) { send(Id::C_S_GM_Chat, msg); }
void ClientRequests::PlayerTalk(int32_t seed, const Text& msg)
    { send(Id::cReqPlayerTalk, seed, msg); }

// The world and the ways through it.
void ClientRequests::SlowWalk(int32_t dir, int32_t newx, int32_t newy)
{
    // The number is raised before it is sent, so each step carries a new one, even if the player
    // returns to an earlier place.
    ++mMoveStep;  // the answer tells which step it is for
    // Here y goes before x, unlike in the parameters and in requests such as Fly. A step to newx
    // 10 and newy 20 is written as 20, 10. Don't reorder them to match the signature, because the
    // fields carry no names and are told apart only by their place.
    send(Id::cReqSlowWalk, newy, newx, getcurtime(), dir, mMoveStep);
}

// A turn isn't a step: it leaves mMoveStep as it is and carries no time.
void ClientRequests::Turn(int32_t dir) { send(Id::cReqTurn, dir); }

void ClientRequests::Fly(const Text& maptag, int32_t newx, int32_t newy, int32_t level,
                         const Text& npcname, int32_t type)
{
    LoggerHelper::Debug(fmt::format("测试idFly----------------->>maptag:{} npcname:{} type:{}",
                                    maptag, npcname, type));
    send(Id::cReqFly, maptag, newx, newy, level, npcname, type);
}

void ClientRequests::DirectFly(int32_t id) { send(Id::cReqDirectFly, id); }
void ClientRequests::OneWorldGroup(const Text& srcid, int32_t newx, int32_t newy, int32_t dir)
    { send(Id::cReqGroupOneWorldDirectFly, srcid, newx, newy, dir); }
void ClientRequests::OneWorldDirectFly(int32_t srcid, int32_t x, int32_t y, int32_t dir)
    { send(Id::cReqGroupOneWorldDirectFly, srcid, x, y, dir); }
// Reports a position without raising mMoveStep, so it doesn't disturb the numbering of SlowWalk.
void ClientRequests::MainPlayerLocalPosition(int32_t pos_x, int32_t pos_y, int32_t dir)
    { send(Id::cReqMainPlayerLocalPosition, pos_x, pos_y, dir); }
void ClientRequests::ReqChangeMapLine(int32_t line) { send(Id::C_S_Scene_Change_Line_Map, line); }
void ClientRequests::UseLeap(int32_t startX, int32_t startY, int32_t endX, int32_t endY,
                             int32_t type, int32_t continueTime)
    { send(Id::C_S_TriggerJump, startX, startY, endX, endY, type, continueTime); }
void ClientRequests::TriggerNewerMountJump(int32_t isMountJump, int32_t posX, int32_t posY)
    { send(Id::C_S_Trigger_Newer_MountJump, isMountJump, posX, posY); }
void ClientRequests::OperatorMount(int32_t Operator, int32_t TypeId)
    { send(Id::cReqOperatorMount, Operator, TypeId); }
void ClientRequests::PickUp(uint32_t itemid, int32_t x, int32_t y)
    { send(Id::cReqPickUp, itemid, x, y); }
void ClientRequests::TriggerGhostItem(uint32_t srcID, int32_t itemX, int32_t itemY, int32_t playerX,
                                      int32_t playerY)
    { send(Id::cReqTriggerGhostItem, srcID, itemX, itemY, playerX, playerY); }
void ClientRequests::CollectPlant(uint32_t paramID) { send(Id::cReqCollectPlant, paramID); }
// The message is the id alone. It doesn't tell which plant is meant, unlike CollectPlant.
void ClientRequests::CancelCollectPlant() { send(Id::cReqCancelCollect); }

// Combat and the player's own state.
void ClientRequests::UseSkill(int32_t skill_type, int32_t paramX, int32_t paramY, uint32_t paramID,
                              int32_t iChangePosX, int32_t iChangePosY, int32_t iAngle)
{
    constexpr int32_t plainAttack = 100;
    constexpr uint32_t pause = 500;  // between two uses of a skill, in milliseconds
    // Replaced before the time of the last use is looked up, so that 0 and 100 count as the same
    // skill and share one pause.
    if (skill_type == 0)
        skill_type = plainAttack;
    // Null if the skill hasn't been used yet, in which case it passes at once. The times are kept
    // by skill, so one skill never holds back another.
    const uint32_t* last = mSkillTimeRecord.find(skill_type);
    // After a use at 10000, a use at 10400 is dropped without a message, because only 400 ms have
    // passed. One at 10500 goes through, because the difference is no longer below 500.
    if (last && getcurtime() - *last < pause)
        return;
    // Set only for a use that goes through. If dropped uses were recorded too, pressing the button
    // quickly would prolong the pause again and again.
    mSkillTimeRecord.set(skill_type, getcurtime());
    // The angle is sent in thousandths, so 90 becomes 90000, and it goes before the target
    // although it is the last parameter. The running number rises only for uses that got past the
    // pause, so the dropped ones leave no gaps in it.
    send(Id::cReqUseSkill, skill_type, iAngle * 1000, paramX, paramY, paramID, iChangePosX,
         iChangePosY, ++mSkillSendTag, getcurtime());
}

void ClientRequests::Relive(int32_t type, int32_t cost) { send(Id::cReqRelive, type, cost); }
void ClientRequests::freshHPMP() { send(Id::cReqFreshHPMP); }
void ClientRequests::ChangeAttackMode(int32_t attack_mode)
    { send(Id::cReqChangeAttackMode, attack_mode); }
void ClientRequests::ReqGetStatus(int32_t srcID, int32_t flag, int32_t status)
    { send(Id::C_S_Info_Get_Status, srcID, flag, status); }
void ClientRequests::SwithSlaveAIMode() { send(Id::cReqSwithSlaveAIMode); }

// NPCs, tasks, and scripts that run on the server.
void ClientRequests::NpcTalk(uint32_t npcid, const Text& param, int32_t iFunTaskID,
                             int32_t iFunTaskFlag)
    { send(Id::cReqNPCTalk, npcid, param, iFunTaskID, iFunTaskFlag); }
// All three fields are texts of varying length that end with a zero, so a swap of two of them
// would still give a well-formed message with another meaning.
void ClientRequests::IconTalk(const Text& funcname, const Text& map, const Text& param)
    { send(Id::cReqIconTalk, funcname, map, param); }
void ClientRequests::ItemTalk(int32_t item_id, int32_t seed, const Text& param)
    { send(Id::cReqItemTalk, item_id, seed, param); }
void ClientRequests::TaskClick(int32_t task_id, const Text& param)
    { send(Id::cReqTaskClick, task_id, param); }
void ClientRequests::CancelTask(int32_t task_id) { send(Id::cReqCancelTask, task_id); }
void ClientRequests::ServerScript(const Text& param) { send(Id::cReqServerScript, param); }

void ClientRequests::GrabRedPacket(int32_t packetid)
{
    // This request is a message object that goes through Global::SendLuaMsg with a name and a
    // number, not a row of fields behind an id from InterProtocol.
    const auto request = make<RedPacket::Msg_C2S_RedPacket_Notify_Get>();
    request->nPacketID = packetid;
    Global::SendLuaMsg("red_packet", 103, request);
}

// Items and equipment, by their positions.
void ClientRequests::BagUseItem(int32_t position, int32_t type_id, int32_t use_count,
                                int32_t system_id, int32_t attributetran)
{
    // The running number goes last and rises with each call, so two uses of the same item at the
    // same position are still different messages.
    send(Id::cReqBagUseItem, position, type_id, use_count, system_id, attributetran,
         ++mUseItemSendTag);
}

void ClientRequests::UndressItem(int32_t position) { send(Id::cReqUndressItem, position); }
// Both places are given by position alone. No item types are sent, unlike in DropItem and
// DestoryItem.
void ClientRequests::ItemPositionExchange(int32_t _from, int32_t to)
    { send(Id::cReqItemPositionExchange, _from, to); }
void ClientRequests::DropItem(int32_t pos, int32_t type_id)
    { send(Id::cReqDropItem, pos, type_id); }
void ClientRequests::DestoryItem(int32_t position, int32_t type_id)
    { send(Id::cReqDestoryItem, position, type_id); }
void ClientRequests::SortItem(int32_t flags) { send(Id::cReqSortItem, flags); }
// Sends the same request as SortItem, so only the flags can tell which of the two is to be sorted.
void ClientRequests::SortTreasureDepot(int32_t flags) { send(Id::cReqSortItem, flags); }
// The id speaks of gem stones where the method speaks of materials. Search for the id if you
// follow this request further.
void ClientRequests::MaterialSynthesis(int32_t type, int32_t type_id, int32_t num)
    { send(Id::cReqGemStoneFusion, type, type_id, num); }
void ClientRequests::UpgradeEquip(int32_t posEquip, int32_t type)
    { send(Id::cReqUpgradeEquip, posEquip, type); }
void ClientRequests::AddDepotSlot(int32_t num) { send(Id::cReqAddDepotSlot, num); }
void ClientRequests::EquipPrayerUpgrade(int32_t posEquip, int32_t type)
    { send(Id::cReqPrayerEquip, posEquip, type); }
// The type stands between the two positions: 3, type 1 and 8 are written as 3, 1, 8.
void ClientRequests::EquipComposite(int32_t equip_pos, int32_t type, int32_t targetequip_pos)
    { send(Id::cReqSuperEquipComposite, equip_pos, type, targetequip_pos); }
// The first flag is a number and the second a text, so they are written in different forms and
// can't be exchanged.
void ClientRequests::OneKeyDecomposeEquip(int32_t bigPosFlag, const Text& posFlag)
    { send(Id::cReqOneKeyDecomposeEquip, bigPosFlag, posFlag); }
void ClientRequests::DecomposeEquip(int32_t position, int32_t itemTypeID)
    { send(Id::cReqDecomposeEquip, position, itemTypeID); }

void ClientRequests::ReqAutoDecomQualitySet(const List<Ref<setInfo>>& array)
{
    const Ref<ByteArray> message = BuildBA(Id::cReqAutoDecomQualitySet);
    // The count goes first, then a pair for each setting: {1, 5} and {2, 0} give 2, 1, 5, 2, 0. An
    // empty list sends just the 0. The count is as wide as the type that size() returns, so a
    // container with another size type would change the message.
    message->write(array.size());
    for (const Ref<setInfo>& setting : array)
        message->write(setting->k, setting->v);
    SendMsg(message);
}

void ClientRequests::GetFromTreasuresDepot(int32_t getNum, int32_t posFlag)
    { send(Id::cReqGetAllFromTreasuresDepot, getNum, posFlag); }
void ClientRequests::RecoverEquipmentFromTreasuresDepot(int32_t posFlag)
    { send(Id::cReqEquipmentRecycleFromTreasuresDepot, posFlag); }
void ClientRequests::GetItemDesp(int32_t item_id, const Text& item_name, int32_t force)
    { send(Id::cReqGetItemDesp, item_id, item_name, force); }

// Shops.
void ClientRequests::VcoinShopList(int32_t shop_id, int32_t flags)
    { send(Id::cReqDiamondShopList, shop_id, flags); }
void ClientRequests::NpcShop(uint32_t npcid, int32_t page) { send(Id::cReqNPCShop, npcid, page); }
void ClientRequests::NpcRepair(uint32_t npcid, int32_t pos, int32_t type_id, int32_t flags)
    { send(Id::cReqNPCRepair, npcid, pos, type_id, flags); }
void ClientRequests::NpcBuy(uint32_t npcid, int32_t page, int32_t pos, int32_t good_id,
                            int32_t type_id, int32_t num)
    { send(Id::cReqNPCBuy, npcid, page, pos, good_id, type_id, num); }
void ClientRequests::NPCSell(uint32_t npc_id, int32_t pos, int32_t type_id)
    { send(Id::cReqNPCSell, npc_id, pos, type_id); }

void ClientRequests::BatchNpcSell(uint32_t npc_id, const List<int32_t>& sellPos)
{
    // Without a count, only the end of the message ends the list, so no field can be added after
    // the positions. NPC 7 with the positions 3 and 9 gives 7, 3, 9. An empty list still sends the
    // NPC's id.
    const Ref<ByteArray> message = BuildBA(Id::cReqBatchNpcSell);
    message->write(npc_id);
    for (const int32_t position : sellPos)  // the server expects no count before the positions
        message->write(position);
    SendMsg(message);
}

void ClientRequests::FreshVcoin() { send(Id::cReqFreshDiamond); }

// Trade between players.
void ClientRequests::TradeInvite(const Text& target_player_name)
    { send(Id::cReqTradeInvite, target_player_name); }
// Names the inviter by text, just as TradeInvite names the other player.
void ClientRequests::AgreeTradeInvite(const Text& inviter)
    { send(Id::cReqAgreeTradeInvite, inviter); }
void ClientRequests::CloseTrade() { send(Id::cReqCloseTrade); }
void ClientRequests::TradeSubmit() { send(Id::cReqTradeSubmit); }
void ClientRequests::TradeAddGameMoney(int32_t val) { send(Id::cReqTradeAddGameMoney, val); }
// What the methods call Vcoin is Diamond in the ids, here as in FreshVcoin and VcoinShopList.
void ClientRequests::TradeAddVcoin(int32_t val) { send(Id::cReqTradeAddDiamond, val); }
void ClientRequests::TradeAddItem(int32_t pos, int32_t type_id)
    { send(Id::cReqTradeAddItem, pos, type_id); }

// Mail.
void ClientRequests::OpenMail() { send(Id::cReqMail); }
void ClientRequests::GetMailTitle(int32_t index) { send(Id::cReqMailTitle, index); }
void ClientRequests::GetMailData(int32_t index) { send(Id::cReqMailData, index); }
void ClientRequests::GetMailItem(int32_t index) { send(Id::cReqMailItem, index); }

// Guilds.
void ClientRequests::ListGuild(int32_t flags) { send(Id::cReqListGuild, flags); }
void ClientRequests::CreateGuild(const Text& guild_name, int32_t flags)
    { send(Id::cReqCreateGuild, guild_name, flags); }
void ClientRequests::JoinGuild(const Text& guild_name, int32_t flags)
    { send(Id::cReqJoinGuild, guild_name, flags); }
void ClientRequests::ListGuildMember(const Text& guild_name, int32_t list_type)
    { send(Id::cReqListGuildMember, guild_name, list_type); }
void ClientRequests::ListGuildEnemy(const Text& guild_name)
    { send(Id::cReqListGuildEnemy, guild_name); }
void ClientRequests::ListGuildFriend(const Text& guild_name)
    { send(Id::cReqListGuildFriend, guild_name); }
void ClientRequests::ChangeGuildMemberTitle(const Text& guild_name, int64_t rollid, int32_t dir,
                                            int32_t toTitle)
    { send(Id::cReqChangeGuildMemberTitle, guild_name, rollid, dir, toTitle); }
void ClientRequests::ChangeEnemyGuild(const Text& guild_name, const Text& enemy_guild_name,
                                      int32_t action)
    { send(Id::cReqChangeEnemyGuild, guild_name, enemy_guild_name, action); }
void ClientRequests::ChangeFriendGuild(const Text& guild_name, const Text& friend_guild_name,
                                       int32_t action)
    { send(Id::cReqChangeFriendGuild, guild_name, friend_guild_name, action); }
void ClientRequests::LeaveGuild() { send(Id::cReqLeaveGuild); }
void ClientRequests::UnapplyGuild(const Text& guildName) { send(Id::cReqUnapplyGuild, guildName); }
void ClientRequests::ReqGuildEvent() { send(Id::cReqGuildEventLog); }
void ClientRequests::Donate(int32_t type_id) { send(Id::cReqDonate, type_id); }

void ClientRequests::ReqGuildShop(int32_t page)
{
    // Emptied before the request goes out, so that the goods of an earlier page aren't taken for
    // this one's until the answer comes. mMainCharacter has to be set before this is called.
    mMainCharacter->mGuildGoods.clear();
    send(Id::cReqGuildShop, page);
}

void ClientRequests::GuildBuy(int32_t page, int32_t index, int32_t num)
    { send(Id::GuildBuy, page, index, num); }
void ClientRequests::ChangeGuildSet(const Text& guild_name, uint32_t opera, int32_t limitlevel,
                                    int32_t limitpower)
    { send(Id::cReqChangeGuildSet, guild_name, opera, limitlevel, limitpower); }

// Groups, which players know as teams.
void ClientRequests::CreateGroup(int32_t type) { send(Id::C_S_Create_Group, type); }
void ClientRequests::ReqGroupList(int32_t type)
    { send(Id::C_S_Group_Get_Group_List_By_Type, type); }
void ClientRequests::MatchGroup(int32_t type, int32_t operate)
    { send(Id::C_S_Group_Match, type, operate); }
void ClientRequests::GetMatchStatus() { send(Id::C_S_Group_Get_Match_Status); }
void ClientRequests::JoinGroup(int32_t group_id) { send(Id::C_S_Join_Group, group_id); }
// `rollid` has 64 bits, while the group's id in JoinGroup has 32. With the narrower type, the
// field would be four bytes shorter and `type` would follow too early.
void ClientRequests::AgreeJoinGroup(int64_t rollid, int32_t type)
    { send(Id::C_S_Agree_Join_Group, rollid, type); }
void ClientRequests::LeaveGroup() { send(Id::C_S_Leave_Group); }
void ClientRequests::ReqGroupMemberList() { send(Id::C_S_Get_Group_Member_List); }
void ClientRequests::GroupKickMember(int64_t rollid) { send(Id::C_S_Kick_Member_Group, rollid); }
void ClientRequests::ReqCanJoinGroupPlayer(int32_t type)
    { send(Id::C_S_Group_Get_Can_Join_Player, type); }
void ClientRequests::InviteGroup(int64_t rollid) { send(Id::C_S_Invite_Group, rollid); }
void ClientRequests::ReqGroupInviteList() { send(Id::C_S_Group_Get_Invite_List); }
// The id ends in GroupInvitor, while ClearReqList sends the one that ends in GroupInvite. They are
// two different requests.
void ClientRequests::ClearGroupInviteList() { send(Id::C_S_Group_Clear_GroupInvitor); }
// Takes the group's id, while AgreeJoinGroup takes a player's.
void ClientRequests::AgreeInviteGroup(int32_t group_id)
    { send(Id::C_S_Agree_Invite_Group, group_id); }
void ClientRequests::GroupSetLeader(int64_t rollid) { send(Id::C_S_Group_Set_Leader, rollid); }
void ClientRequests::GroupDisband() { send(Id::C_S_Group_Disband); }
void ClientRequests::OneKeyGroupTalk(int32_t type) { send(Id::C_S_Group_One_Key, type); }
void ClientRequests::ReqGroupSet() { send(Id::C_S_Group_GET_SET_INFO); }
// limitCompat is widened because a field is written as wide as its type. Without the cast it would
// take four bytes instead of eight, and autoAgree would no longer be at its place.
void ClientRequests::ChangeGroupSet(int32_t groupType, int32_t limitLevel, int32_t limitCompat,
                                    int32_t autoAgree)
    { send(Id::C_S_Group_SET, groupType, limitLevel, int64_t(limitCompat), autoAgree); }
void ClientRequests::GroupReqFollow() { send(Id::C_S_Group_Leader_Follow); }
// Not a short form of the overload with a type: it sends another request, for those who want to
// join. A call that leaves out the type still compiles but asks for this list.
void ClientRequests::ReqGroupList() { send(Id::C_S_Want_To_Join_List_Group); }
void ClientRequests::ClearReqList() { send(Id::C_S_Group_Clear_GroupInvite); }
void ClientRequests::ReqLeaderPos() { send(Id::C_S_Group_FindRoadAndGoTo); }
void ClientRequests::GroupCancelFollow() { send(Id::C_S_Group_Cancel_Follow); }

// Friends and rankings.
void ClientRequests::FriendChange(int64_t roleid, int32_t title)
    { send(Id::cReqFriendChange, roleid, title); }
void ClientRequests::FriendFresh() { send(Id::cReqFriendFresh); }
void ClientRequests::GetChartInfo(int32_t chart_type, int32_t page)
    { send(Id::cReqGetChartInfo, chart_type, page); }
// Takes a 64-bit id, as FriendChange does, not a position in the chart.
void ClientRequests::GetChartPlayerFacade(int64_t roldID)
    { send(Id::cReqGetChartPlayerFacade, roldID); }
