/*
 * Gives names to ids that OpenPanel, ClosePanel and the checks in SystemOpenUtil work with, so
 * that features needn't repeat the numbers. The same numbers are keys in the tables and in the
 * server's states, so changing one here changes which row or state is found.
 */
#pragma once

#include <cstdint>

// Ids of functions that several features name. function_table.cpp says what most functions open.
namespace FunctionId {

inline constexpr int32_t settlement = 992;
// CheckUIDOpen goes by BigNewStateDic alone for it; neither a level nor the server's list of
// functions counts.
inline constexpr int32_t bigEvent = 995;
inline constexpr int32_t storyCopies = 1001;
inline constexpr int32_t arena = 1010;
inline constexpr int32_t mall = 1026;
inline constexpr int32_t role = 1034;
inline constexpr int32_t decomposition = 1045;
inline constexpr int32_t fusion = 1047;
inline constexpr int32_t forge = 1048;
inline constexpr int32_t gems = 1054;
inline constexpr int32_t friends = 1055;
inline constexpr int32_t mail = 1056;
inline constexpr int32_t guildHall = 1058;
inline constexpr int32_t goals = 1060;
inline constexpr int32_t strengthening = 1075;
// The one id for which openRow passes on the caller's closing callback.
inline constexpr int32_t guildInfo = 1076;
inline constexpr int32_t rankingAcrossServers = 1082;
inline constexpr int32_t pets = 1088;
inline constexpr int32_t artifactBuilding = 1097;
inline constexpr int32_t godSoldiers = 1098;
inline constexpr int32_t worldBosses = 1103;
inline constexpr int32_t secretBosses = 1104;
inline constexpr int32_t bossesAcrossServers = 1105;
inline constexpr int32_t vipBosses = 1107;
inline constexpr int32_t recharge = 1108;
inline constexpr int32_t rewardTasks = 1109;
inline constexpr int32_t guildTasks = 1110;
inline constexpr int32_t borderTasks = 1111;
// isBarred holds it closed, so OpenPanel stops before its row.
inline constexpr int32_t downloads = 1126;
inline constexpr int32_t guildPrayer = 1132;
inline constexpr int32_t guildDonation = 1133;
inline constexpr int32_t awakening = 1137;
inline constexpr int32_t petMines = 1143;
inline constexpr int32_t guildShop = 1151;
inline constexpr int32_t ownPetMines = 1155;
inline constexpr int32_t tower = 1170;
inline constexpr int32_t realm = 1176;
inline constexpr int32_t spiritRefining = 1181;
// Of this and ownTeam at most one is open at a time, and CheckOpenTeam leads from the wrong one to
// the other.
inline constexpr int32_t findTeam = 1182;
inline constexpr int32_t ownTeam = 1183;
inline constexpr int32_t guildDepot = 1201;
inline constexpr int32_t flowers = 1204;
// Closed to a player who isn't married, whatever the server says.
inline constexpr int32_t marriage = 1210;
inline constexpr int32_t vipLevel = 1222;
inline constexpr int32_t fashion = 1224;
inline constexpr int32_t playerDetails = 1233;
inline constexpr int32_t auctionShelf = 1275;
inline constexpr int32_t offlineCombat = 1279;
inline constexpr int32_t privateChat = 1282;
// Shown to players without a guild, so its row must stay in the table of tabs.
inline constexpr int32_t guildList = 1284;
inline constexpr int32_t strongerGuide = 1295;
inline constexpr int32_t storyline = 1300;
inline constexpr int32_t godEquipment = 1301;
// While it is open, MergeUid3 counts as open too.
inline constexpr int32_t tools = 1341;
inline constexpr int32_t firstRecharge = 10003;
inline constexpr int32_t bossTargets = 123601;
inline constexpr int32_t treasureShop = 134303;
inline constexpr int32_t cashPoints = 1008608;
inline constexpr int32_t infiniteGifts = 1008610;
inline constexpr int32_t debris = 9527023;

}
