/*
 * Decodes messages about players, their details, looks, titles, guild and statuses, into the
 * client's records and tells listeners through events. Three sources of records take part:
 * miniGhostOrCreate for the full details of a player, ghost and ghostOrCreate for those on the
 * map, and mMainCharacter for the player himself. Several handlers therefore compare the id with
 * that of mMainCharacter, to update both records or to choose one. Records are changed before the
 * event goes out, because some events carry only an id or nothing at all.
 */
#include "core/diagnostics/log.h"
#include "core/global.h"
#include "core/text/string_helper.h"
#include "engine/base/clock.h"
#include "engine/platform/device.h"
#include "net/features.h"
#include "net/own_clothes.h"
#include "net/replies/reply.h"
#include "protocol/records/character.h"
#include "protocol/records/map.h"
#include "protocol/records/skill.h"

#include <fmt/format.h>

using namespace InterMsg;

static const Replies playerReplies = {
    {Id::cNotifyPlayerRoleID, &InterClient::onRoleId},
    {Id::cResInfoPlayer, &InterClient::netResInfoPlayer},
    {Id::cNotifyStatusChangePacket, &InterClient::netNotifyStatusChangePacket},
    {Id::cNotifyStatusChange, &InterClient::netNotifyStatusChange},
    {Id::S_C_ChangeName, &InterClient::S_C_ChangeName},
    {Id::cNotifyGhostGuildInfo, &InterClient::onGhostGuild},
    {Id::cNotifyPlayerChange, &InterClient::netNotifyPlayerChange},
    {Id::cNotifyVipChange, &InterClient::netNotifyVipChange},
    {Id::cNotifyTitleSysAttributeChange, &InterClient::netNotifyTitleSysAttributeChange},
    {Id::cNotifyPlayerSystemData, &InterClient::netNotifyPlayerSystem},
    {Id::cNotifyPlayerSystemInfo, &InterClient::netNotifyPlayerSystemInfo},
    {Id::cNotifyPlayerAddInfo, &InterClient::netNotifyPlayerAddInfo},
    {Id::cNotifyTitleUsed, &InterClient::netNotifyTitleUsed},
    {Id::S_C_Ntfy_Realm_Info, &InterClient::onRealm},
    {Id::S_C_DoubleMount_State_Ntfy, &InterClient::onDoubleMount},
    {Id::S_C_UpdateShipInfo_Ntfy, &InterClient::onShip},
    {Id::cNotifyBodyChange, &InterClient::netNotifyBodyChange},
};

void InterClient::netResInfoPlayer(ByteArray& msg)
{
    msg.read(mTempSrcId);
    InterGhost& player = *miniGhostOrCreate(mTempSrcId);
    // These three go through locals because they end up in the title slot and the system map
    // below, not in plain members.
    int32_t title = 0, headFrame = 0, headIcon = 0;
    // A pointer fills both the record and the map, and its type is all that tells the reader what
    // to take from the stream, so a changed member type changes the decoding. Entries with just a
    // type, such as ullMateRoleId, reach only the event. Listeners look the values up by these
    // keys, odd spellings included; viplevel and vipLevel are two fields that differ in one
    // capital.
    const ValueMap details =
        readFields(msg, {{"role_id", &player.roleID},
                         {"name", &player.mName},
                         {"guild", &player.mGuildName},
                         {"guildTitle", &player.mGuildTitle},
                         {"coutry", &player.mCoutry},
                         {"gender", &player.mGhostGender},
                         {"gamemoney", &player.mGold},
                         {"rebornlevel", &player.mRebornLevel},
                         {"viplevel", &player.mVip},
                         {"vipLevel", &player.mVipLevel},
                         {"job", &player.mGhostJob},
                         {"lucky", &player.mLuckyValue},
                         {"max_hp", &player.mMaxHp},
                         {"max_mp", &player.mMaxMp},
                         {"now_exp", &player.mNowExp},
                         {"max_exp", &player.mMaxExp},
                         {"vitality", &player.vitality},
                         {"power", &player.power},
                         {"denfence", &player.denfence},
                         {"magic_denfence", &player.magic_defence},
                         {"accuracy", &player.mAccuracy},
                         {"dodge", &player.mDodge},
                         {"crit_dmg_rate", &player.crit_dmg_rate},
                         {"crit_rate", &player.mCritRate},
                         {"anti_crit_rate", &player.anti_crit_rate},
                         {"dmg_add_rate", &player.dmg_add_rate},
                         {"dmg_reduce_rate", &player.dmg_reduce_rate},
                         {"reduce_defence_rate", &player.reduce_defence_rate},
                         {"sacred_dmg", &player.sacred_dmg},
                         {"sacred_dmg_anti_rate", &player.sacred_dmg_anti_rate},
                         {"walk_speed", &player.mWalkSpeed},
                         {"attack_speed", &player.attack_speed},
                         {"level", &player.mLevel},
                         {"allce", &player.mAllce},
                         {"gemstone", &player.mGemStone},
                         {"mWeapon", &player.mWeapon},
                         {"mCloth", &player.mCloth},
                         {"mWing", &player.mWing},
                         {"mPKValue", &player.mPKValue},
                         {"crosssvr_extra_dmg", &player.crosssvr_extra_dmg},
                         {"boss_extra_dmg", &player.boss_extra_dmg},
                         {"reduce_walkspeed_rate", &player.reduce_walkspeed_rate},
                         {"anti_reduce_walkspeed_rate", &player.anti_reduce_walkspeed_rate},
                         {"paralysis_rate", &player.paralysis_rate},
                         {"anti_paralysis_rate", &player.anti_paralysis_rate},
                         {"nTitleID", &title},
                         {"anti_crit_dmg_rate", &player.anti_crit_dmg_rate},
                         {"anti_reduce_defence_rate", &player.anti_reduce_defence_rate},
                         {"head_background_id", &headFrame},
                         {"head_icon_id", &headIcon},
                         {"sum_charm_value", &player.mSumCharm},
                         {"week_charm_value", &player.mWeekCharm},
                         {"realm_level", &player.mRealm},
                         {"ullMateRoleId", Long},
                         {"talismanLevel", &player.mTalismanLevel},
                         {"szMateName", &player.mCoupleName},
                         {"sacred_add_rate", &player.sacred_add_rate},
                         {"sacred_defence", &player.sacred_defence},
                         {"god_power_boss_dmg_add", Int},
                         {"god_power_boss_dmg_reduce", Int},
                         {"pvp_dmg_add_rate", &player.pvp_dmg_add_rate},
                         {"pvp_dmg_reduce_rate", &player.pvp_dmg_reduce_rate},
                         {"mDragonGodId", &player.mDragonGodId}});
    details.set("player_id", mTempSrcId);
    player.mUsedTitles[0] = int16_t(title);
    // Head frame and icon share the map that netNotifyPlayerSystem fills with looks, under the
    // systems 2000 and 2200.
    player.mPlayerSystem.set(2000, headFrame);
    player.mPlayerSystem.set(2200, headIcon);
    dispatchMsg(Id::cResInfoPlayer, details);
}

static InterStatus readStatus(ByteArray& msg)
{
    InterStatus status;
    msg.read(status.id, status.dura, status.passive, status.from_type, status.from_id,
             status.from_name);
    // The full duration is copied and the time of arrival noted beside it, so that the time left
    // can be worked out later.
    status.nowDura = status.dura;
    status.toldAt = Clock::realTime();
    for (int32_t left = msg.readCount(4); left > 0; --left)
        status.paramList.add(msg.readInt());
    return status;
}

// Keeps a status in the record of its owner. The status's own record stays the same object, because
// its icon holds it.
static Ref<InterStatus> keepStatus(const InterGhost& ghost, const InterStatus& status)
{
    // A reference to the slot in the map: the first status of this id finds it null and gets an
    // object, and a later one has its values copied into that object.
    Ref<InterStatus>& kept = ghost.mStatus[status.id];
    if (!kept)
        kept = make<InterStatus>();
    *kept = status;
    return kept;
}

// Sends one event for each status in the list. Unlike netNotifyStatusChange, it gives the world
// level and the status title no special treatment.
void InterClient::netNotifyStatusChangePacket(ByteArray& msg)
{
    const auto id = msg.read<int32_t>();
    const Ref<InterGhost> owner = ghost(uint32_t(id));
    constexpr int32_t leastStatus = 25;  // bytes of a status with an empty name and no parameters
    for (int32_t left = msg.readCount(leastStatus); left > 0; --left) {
        // Read before the owner is checked: skipping it for an unknown owner would leave the
        // stream in the middle of the list.
        const InterStatus status = readStatus(msg);
        if (owner)
            dispatchMsg(Id::cNotifyStatusChange,
                        ValueMap{{"ID", id}, {"status", keepStatus(*owner, status)}});
    }
}

// Tells the main screen the world's level, and how much more experience the player gains because he
// lags behind it. Both are 0 once the status has ended.
static void showWorldLevel(const InterStatus& status)
{
    const Ref<Object> controller = Global::uiMsgReceive;
    if (!controller)
        return;
    // A parameter that the list lacks leaves its field as it was: with one parameter, worldLevel
    // is set and worldLevelExpAddPec keeps its value. The scaled result loses its fraction, toward
    // zero.
    const auto show = [&](const char* field, int index) {
        if (status.dura < 1)
            Registry::set(*controller, field, 0);
        else if (index < status.paramList.size())
            Registry::set(*controller, field,
                          int32_t(float(status.paramList[index]) / StringHelper::buffScale));
    };
    show("worldLevel", 0);
    show("worldLevelExpAddPec", 1);
}

// While this status lasts, its title is shown instead of the one that the player wears, which waits
// in the second place.
static void wearStatusTitle(const List<int16_t>& titles, bool isOn)
{
    constexpr int16_t statusTitle = 11401;
    // With titles 305 and 0, switching on gives 11401 and 305, and switching off gives 305 and 0
    // again. The comparison lets the message repeat: a second switching on would otherwise put
    // 11401 over the waiting title. The list needs at least two places.
    if (isOn && titles[0] != statusTitle) {
        titles[1] = titles[0];
        titles[0] = statusTitle;
    } else if (!isOn && titles[0] == statusTitle) {
        titles[0] = titles[1];
        titles[1] = 0;
    }
}

void InterClient::netNotifyStatusChange(ByteArray& msg)
{
    constexpr int32_t worldLevel = 260002, titled = 100023;
    const auto id = msg.read<uint32_t>();
    const InterStatus status = readStatus(msg);
    const Ref<InterGhost> owner = ghost(id);
    if (!owner)
        return;
    // The world level matters only for the player himself, while the title applies to whoever owns
    // the status. Both are settled before the event, so listeners see the final titles.
    if (status.id == worldLevel && owner->mID == mMainCharacter->mID)
        showWorldLevel(status);
    else if (status.id == titled)
        wearStatusTitle(owner->mUsedTitles, status.dura >= 1);
    dispatchMsg(Id::cNotifyStatusChange,
                ValueMap{{"ID", id}, {"status", keepStatus(*owner, status)}});
}

void InterClient::netNotifyPlayerChange(ByteArray& msg)
{
    msg.read(mBeautySrcId);
    // Asked before ghostOrCreate adds the record; a player who was unknown is stored but mentioned
    // only in the log.
    const bool isKnown = ghost(mBeautySrcId).get();
    InterGhost& player = *ghostOrCreate(mBeautySrcId);
    // Taken before the read below overwrites mCloth, because ownClothes::keep needs the earlier
    // value.
    const int32_t clothBefore = player.mCloth;
    int32_t oldCloth = 0, beautyFlag = 0;
    msg.read(oldCloth, player.mCloth, beautyFlag, player.mWeapon, player.mTeXiao,
             player.mEquipEffect, player.mVip, player.mVipLevel, player.mGemStone, player.mInsignia,
             player.mGodWeapon);
    if (player.mID == mMainCharacter->mID) {
        // The message does not bring the job, so the record takes it from the main character.
        player.mGhostJob = mMainCharacter->mGhostJob;
        ownClothes::keep(*mMainCharacter, clothBefore);
    }
    // Without the flag, the values of the last beauty change stay as they were.
    if (beautyFlag >= 1) {
        mBeautyFlag = 1;
        mOldCloth = oldCloth;
        mWeapon = player.mWeapon;
        mTexiao = player.mTeXiao;
        mEquipef = player.mEquipEffect;
    }
    if (isKnown)
        dispatchMsg(Id::cNotifyPlayerChange, player.mID);
    else
        LoggerHelper::Debug("mID-->" + std::to_string(player.mID));
}

void InterClient::netNotifyPlayerAddInfo(ByteArray& msg)
{
    const auto id = msg.read<uint32_t>();
    const bool isKnown = ghost(id).get();
    const bool isHero = id == mMainCharacter->mID;
    // The player's own details may come before his record exists. They are then read into a record
    // that is kept nowhere, so that none is added for him, whereas other unknown players do get
    // one. In both cases no event follows.
    const Ref<InterGhost> player = isHero && !isKnown ? make<InterGhost>() : ghostOrCreate(id);
    msg.read(player->mLevel, player->mGhostJob, player->mGhostGender, player->mMaxHp, player->mHp,
             player->mMaxMp, player->mMp);
    if (!isKnown)
        return;
    if (isHero) {
        mMainCharacter->mJob = player->mGhostJob;
        mMainCharacter->mGender = player->mGhostGender;
    }
    dispatchMsg(Id::cNotifyPlayerAddInfo, id);
}

void InterClient::netNotifyPlayerSystem(ByteArray& msg)
{
    const auto id = msg.read<uint32_t>();
    const bool isHero = id == mMainCharacter->mID;
    for (int32_t left = msg.readCount(8); left > 0; --left) {
        int32_t system = 0, looks = 0;
        const ValueMap change = readFields(msg, {{"mtype", &system}, {"avatarid", &looks}});
        LoggerHelper::Debug(
            fmt::format("玩家穿戴==数据==3==mtype-->{}==avatarid-->{}", system, looks));
        // Looked up inside the loop, so an empty list creates no record for an unknown id.
        const Ref<InterGhost> player = isHero ? mMainCharacter : ghostOrCreate(id);
        player->mPlayerSystem.set(system, looks);
        dispatchMsg(Id::cNotifyPlayerSystemData, change);
    }
    // Runs once, after all systems are set; the event below then covers the whole message, in
    // addition to the one sent for each system.
    if (isHero)
        FreshSJSPDic();
    dispatchMsg(Id::cNotifyPlayerChange, id);
}

void InterClient::netNotifyPlayerSystemInfo(ByteArray& msg)
{
    // Describes one entry and serves both to find its least size and to read it. The 23 Int and 2
    // Long fields make 108 bytes. A new field needs only a line here, at its place on the wire.
    static const Fields fields = {
        {"systemid", Int},
        {"attriid", Int},
        {"ce", Long},
        {"lowmedicaluse", Int},
        {"highmedicaluse", Int},
        {"iPower", Int},
        {"iAccuracy", Int},
        {"iDodge", Int},
        {"iCritRate", Int},
        {"iDefence", Int},
        {"iMagicDefence", Int},
        {"iMaxVitality", Long},
        {"iAntiCritRate", Int},
        {"iCritDmgRate", Int},
        {"iDmgAddRate", Int},
        {"iDmgReduceRate", Int},
        {"iReduceDefenceRate", Int},
        {"iSacredDmgs", Int},
        {"iSacredDmgAntiRate", Int},
        {"iSacredAddRate", Int},
        {"iSacredDefence", Int},
        {"god_power_boss_dmg_add", Int},
        {"god_power_boss_dmg_reduce", Int},
        {"pvp_dmg_add_rate", Int},
        {"pvp_dmg_reduce_rate", Int},
    };
    msg.readUnsignedInt();
    ValueMap systems;
    for (int32_t left = msg.readCount(leastSize(fields)); left > 0; --left) {
        ValueMap attributes;
        // All values are widened to 64 bits, so that ce and iMaxVitality fit and the entries share
        // one type; systemid, which keys the outer map, is widened too.
        for (const WireField& field : fields)
            attributes.set(field.name, field.read(msg).to<int64_t>());
        systems.set(attributes.at("systemid"), attributes);
    }
    dispatchMsg(Id::cNotifyPlayerSystemInfo, systems);
}

// Switches on, when the player becomes a VIP for the first time, that green and blue equipment is
// broken down by itself (自动分解).
static void presetBreaking()
{
    // One row for each setting: its stored name, its flag in Setting3DStatic and its first value.
    // The loops below treat the rows alike, so a new setting is one more row.
    static constexpr struct {
        const char* stored;
        const char* flag;
        bool isOn;
    } presets[] = {
        {"Setting3DHookLogicbreakdown", "autoBreakDown", true},
        {"Setting3DHookLogicbreakdowngreenblue", "breakDownGreenBlue", true},
        {"Setting3DHookLogicbreakdownpurple", "breakDownPurple", false},
        {"Setting3DHookLogicbreakdownpurplehufu", "breakDownPurpleHuFu", false},
    };
    // Stored outside the guarded part, so the settings are kept even if the feature calls in there
    // fail.
    for (const auto& preset : presets)
        Settings::set(preset.stored, int32_t(preset.isOn));
    guard("the settings for breaking equipment", [&] {
        for (const auto& preset : presets)
            Registry::setStatic("Setting3DStatic", preset.flag, preset.isOn);
        // Comes after the flags are set, so that the refresh finds the new values.
        callFeature("Setting3DStatic", "RefreshAutoBreakDown");
    });
}

void InterClient::netNotifyVipChange(ByteArray& msg)
{
    InterCharacter& hero = *mMainCharacter;
    // Has to be taken before readFields, which overwrites mVip through the pointer.
    const bool wasVip = hero.mVip > 0;
    const ValueMap change = readFields(msg, {{"level", &hero.mVip}, {"vipLevel", &hero.mVipLevel}});
    // Only the step from no VIP to exactly 1 sets the presets: going from 0 to 2, or from 2 down
    // to 1, leaves the settings alone.
    if (hero.mVip == 1 && !wasVip)
        presetBreaking();
    dispatchMsg(Id::cNotifyVipChange, change);
}

void InterClient::netNotifyTitleUsed(ByteArray& msg)
{
    const auto id = msg.read<uint32_t>();
    List<int16_t> titles;
    List<Text> names;
    // The three titles come first and then the three names, so the two loops cannot be merged.
    for (int i = 0; i < 3; ++i)
        titles.add(msg.read<int16_t>());
    for (int i = 0; i < 3; ++i)
        names.add(msg.readText());
    if (const Ref<InterGhost> player = ghost(id)) {
        player->mUsedTitles = titles;
        player->mUsedTitlesNames = names;
    }
    dispatchMsg(Id::cNotifyTitleUsed, id);
}

void InterClient::netNotifyTitleSysAttributeChange(ByteArray& msg)
{
    const ValueMap summary = readFields(msg, {{"titlenum", Int}, {"powerNum", Long}});
    // Held in a variable because the summary reports it as length. An entry is a four-byte
    // attribute with an eight-byte value.
    const int32_t count = msg.readCount(12);
    ValueMap attributes;
    for (int32_t i = 0; i < count; ++i) {
        const auto attribute = msg.read<int32_t>();
        attributes.set(attribute, msg.readInt64());
    }
    summary.set("length", count);
    summary.set("AttributeDatas", attributes);
    // Stored before the event, which carries no data: listeners have to fetch the summary from
    // here.
    mMainCharacter->mTitleAttributeDic = summary;
    dispatchMsg(Id::cNotifyTitleSysAttributeChange);
}

void InterClient::onRoleId(ByteArray& msg)
{
    const auto id = msg.read<uint32_t>();
    // No event goes out. The record is made if needed, so the role id is not lost when it comes
    // before the player's other details.
    msg.read(ghostOrCreate(id)->roleID);
}

void InterClient::onGhostGuild(ByteArray& msg)
{
    const auto id = msg.read<uint32_t>();
    InterGhost& player = *ghostOrCreate(id);
    const ValueMap guild =
        readFields(msg, {{"guild_name", &player.mGuildName}, {"guild_title", &player.mGuildTitle}});
    guild.set("id", id);
    dispatchMsg(Id::cNotifyGhostGuildInfo, guild);
}

void InterClient::onRealm(ByteArray& msg)
{
    const auto id = msg.read<int32_t>();
    msg.read(ghostOrCreate(uint32_t(id))->mRealm);
    dispatchMsg(Id::S_C_Ntfy_Realm_Info, id);
}

void InterClient::onDoubleMount(ByteArray& msg)
{
    const auto id = msg.read<uint32_t>();
    DoubleMountFollowInfo& ride = *ghostOrCreate(id)->mDoubleMountFollowInfo;
    ride.nSrcID = int32_t(id);
    msg.read(ride.nState, ride.nTargetID, ride.nType, ride.nSrcMountID, ride.szTName, ride.nTJob,
             ride.nTGender, ride.nTCloth, ride.nTWeapon, ride.nTWing);
    // This event and that of onShip carry the id as text, not as a number like S_C_ChangeName.
    dispatchMsg(Id::S_C_DoubleMount_State_Ntfy, std::to_string(id));
}

void InterClient::onShip(ByteArray& msg)
{
    const auto id = msg.read<uint32_t>();
    msg.read(ghostOrCreate(id)->mShipID);
    dispatchMsg(Id::S_C_UpdateShipInfo_Ntfy, std::to_string(id));
}

void InterClient::S_C_ChangeName(ByteArray& msg)
{
    const auto id = msg.read<uint32_t>();
    msg.readText();  // the old name
    const auto name = msg.read<Text>();
    ghostOrCreate(id)->mName = name;
    // The player's own name stands in the main character as well, and both have to agree before
    // listeners are told.
    if (id == mMainCharacter->mID)
        mMainCharacter->mName = name;
    dispatchMsg(Id::S_C_ChangeName, id);
    tellManager("GameHttpReportedManager", "ReportedRoleDataUpdateLog");
}

void InterClient::netNotifyBodyChange(ByteArray& msg)
{
    const auto id = msg.read<uint32_t>();
    const auto body = msg.read<int32_t>();
    const bool isHero = id == mMainCharacter->mID;
    const Ref<InterGhost> changed = isHero ? mMainCharacter : ghost(id);
    if (!changed)
        return;
    changed->mBodyId = body;

    // No event is raised here; the model is refreshed directly. The player's own model is mTarget
    // itself, while another's is searched for by id in mLayerMid.
    auto model = Registry::getStatic("DisplayMap", isHero ? "mTarget" : "mLayerMid");
    if (model && !isHero)
        model = callFeature(model.to<Ref<Object>>(), "find_object", id);
    // The search may find nothing, and an object may lack this method, so both are checked before
    // the call.
    if (model && Registry::has(*model.to<Ref<Object>>(), "RefreshBodyModel"))
        callFeature(model.to<Ref<Object>>(), "RefreshBodyModel", true);
}
