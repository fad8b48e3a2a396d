/*
 * Reads messages about the session, general game settings and the current map. ParseMsg reaches
 * the readers through the table below; some store values in the client or the map, some send an
 * event with what they read, and some store first and then send an event without a parameter. Each
 * reader must take the fields in the order of the message, including those it does not use. The
 * last functions are not readers, but small services of the client: a table lookup, a bit check
 * and a request to the server.
 */
#include "core/diagnostics/log.h"
#include "core/global.h"
#include "core/helpers/check_func_helper.h"
#include "core/helpers/small_records.h"
#include "net/features.h"
#include "net/records.h"
#include "net/replies/reply.h"
#include "protocol/records/map.h"

#include <fmt/format.h>

// These methods take only the message, not its id, so those that send an event name the id
// themselves.
static const Replies sessionReplies = {
    {Id::cResCrossPlay, &InterClient::netResCrossPlay},
    {Id::cNotifySessionClosed, &InterClient::netNotifySessionClosed},
    {Id::cNotifyWorldLevelEffectExp, &InterClient::netNotifyWorldLevelEffect},
    {Id::cNotifyGameParam, &InterClient::netNotifyGameParam},
    {Id::cNotifyWarInfo, &InterClient::netNotifyWarInfo},
    {Id::cNotifyInPositionReliveLevel, &InterClient::netNotifyInpositionReliveLevel},
    {Id::cNotifyGotoEnd, &InterClient::netNotifyGotoEnd},
    {Id::cNotifyAutoFight, &InterClient::netNotifyAutoFight},
    {Id::cResMainPlayerLocalPosition, &InterClient::netNotifyMainPlayerLocalPosition},
    {Id::S_C_Online_Load_Json, &InterClient::S_C_OnlineLoadJson},
    {Id::cNtyAutoBrokenSetting, &InterClient::ReceiveBrokenSetting},
    {Id::cNotifyMapOption, &InterClient::netNotifyMapOption},
};

void InterClient::netResCrossPlay(ByteArray& msg)
{
    const auto result = msg.read<int32_t>();
    // On zero the name and the server are not read at all, and the values stored for
    // LoginController stay as they were.
    if (result == 0)
        return Global::Alert("I_C_10227", true);
    const auto name = msg.read<Text>();
    const auto server = msg.read<int32_t>();
    Registry::setStatic("LoginController", "crossPlayName", name);
    Registry::setStatic("LoginController", "crossPlayiMasterCrossServerID", server);
    LoggerHelper::Debug(fmt::format("请求跨服结果:{} 角色名:{} 服务器ID:{}", result, name, server));
}

void InterClient::netNotifySessionClosed(ByteArray& msg)
{
    dispatchMsg(Id::cNotifySessionClosed, msg.readText());
}

void InterClient::netNotifyWorldLevelEffect(ByteArray& msg)
{
    dispatchMsg(Id::cNotifyWorldLevelEffectExp,
                readFields(msg, {{"ilevel", Int}, {"ireborn_level", Int}, {"ipercentage", Int}}));
}

void InterClient::netNotifyGameParam(ByteArray& msg)
{
    // The members stand in the order of the fields in the message; moving one would put values
    // into the wrong members. No event is sent from here.
    msg.read(mServerPayType, mMaxMagicAnti, mStandRelivePrice, mChartOpenLimitLevel, mAddDepotPrice,
             mDieDropBagProb, mIfSceenModelBlock, mDirectFlyPrice, mPlayerNameHeight,
             mNpcNameHeight, mTradeLimitDiamondDay, mMaxWarEmailNum);
}

void InterClient::netNotifyWarInfo(ByteArray& msg)
{
    // Stored before the event goes out, because the event has no parameter and listeners can find
    // the new values only in the client.
    msg.read(mWarState, mKingGuild);
    dispatchMsg(Id::cNotifyWarInfo);
}

void InterClient::netNotifyInpositionReliveLevel(ByteArray& msg)
{
    msg.read(mInpositionReliveLevel);
}

void InterClient::netNotifyGotoEnd(ByteArray& msg)
{
    // The text is used up and dropped; nothing is stored and no event is sent.
    msg.readText();
}

void InterClient::netNotifyAutoFight(ByteArray& msg)
{
    dispatchMsg(Id::cNotifyAutoFight, msg.readInt());
}

void InterClient::netNotifyMainPlayerLocalPosition(ByteArray& msg)
{
    dispatchMsg(Id::cResMainPlayerLocalPosition, readFields(msg, {{"cpos_x", Int},
                                                                  {"cpos_y", Int},
                                                                  {"cdir", Int},
                                                                  {"spos_x", Int},
                                                                  {"spos_y", Int},
                                                                  {"sdir", Int}}));
}

void InterClient::S_C_OnlineLoadJson(ByteArray& msg)
{
    dispatchMsg(Id::S_C_Online_Load_Json, msg.readText());
}

// The tuple holds references, so writing to it fills the record itself. The order, k before v,
// matters to whoever reads through it.
static auto wireFields(setInfo& setting)
{
    return std::tie(setting.k, setting.v);
}

void InterClient::ReceiveBrokenSetting(ByteArray& msg)
{
    // The records travel only as the parameter of the event; the client keeps no copy of its own
    // here.
    dispatchMsg(Id::cNtyAutoBrokenSetting, readRecords<setInfo>(msg));
}

// The lines of a map, which are its parallel copies, all have the same options.
void InterClient::netNotifyMapOption(ByteArray& msg)
{
    const auto mapId = msg.read<Text>();
    const int32_t prohibitsPK = msg.readByte();
    const int32_t allowsPK = msg.readByte();
    const int32_t revives = msg.readByte();
    const int32_t prohibitsMounts = msg.readByte();
    // Both ids lose their line first, so options sent for "m12#1" also apply on "m12#4". For any
    // other map nothing is changed and no event is sent.
    if (withoutLine(mapId) != withoutLine(mMap->mMap_ID))
        return;
    // All four are set before the event, which carries no parameter, so that listeners see the new
    // options together.
    mMap->mOptionPKProhibit = prohibitsPK;
    mMap->mOptionPKAllow = allowsPK;
    mMap->mOptionAutoAlive = revives;
    mMap->mNotmount = prohibitsMounts;
    dispatchMsg(Id::cNotifyMapOption);
}

float InterClient::GetCompleteUpgradePercent(int32_t upgradeCount)
{
    // Widened to 64 bits before subtracting, so extreme counts cannot overflow. The table starts
    // at the lowest level that counts: with a minimum of 5, a count of 7 reads entry 2, and 2500
    // there gives 0.25. Levels below the minimum or past the end of the table give 0.
    const int64_t index = int64_t(upgradeCount) - mUpstoneSuitSetMinLevel;
    return index >= 0 && index < mStrongData.size() ? float(mStrongData[int(index)]) / 10000 : 0;
}

bool InterClient::CheckBinary(int32_t intFlag, int32_t rightPosition)
{
    return CheckFuncHelper::CheckBinary(intFlag, rightPosition);
}

void InterClient::GetCampPage(int32_t page)
{
    send(Id::C_S_Get_Page_Team_Member, page);
}
