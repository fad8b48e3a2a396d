/*
 * Turns messages about friends, ranking charts and a ranked player's looks into records of named
 * values and raises events with them. The table at the top ties message ids either to a method of
 * InterClient or to a Raise that lists the fields. Friend news is merged into the main character's
 * tables before its event goes out, so listeners find the tables up to date. A chart answer
 * replaces the one before it, and a player's looks are passed on without being kept.
 */
#include "core/events/event_bus.h"
#include "core/events/event_ids.h"
#include "net/replies/reply.h"
#include "protocol/records/character.h"

// Fields carry no names in the message, so the lists here and below must keep its order and types.
// The names become keys that listeners look up, so a changed spelling breaks them.
static const Replies friendReplies = {
    {Id::cResGetChartInfo, &InterClient::netResGetChartInfo},
    {Id::cResChartPlayerFacade, &InterClient::netNotifyChartPlayerFacade},
    {Id::cResFriendChange, &InterClient::netNotifyFriendChange},
    {Id::S_C_Been_Friend_By, Raise{{"ullRoleID", Long},
                                   {"name", String},
                                   {"job", Int},
                                   {"gender", Int},
                                   {"level", Int},
                                   {"rebornlevel", Int},
                                   {"combat_effectiveness", Long},
                                   {"head_icon", Int},
                                   {"head_bg_id", Int}}},
    {Id::cResFriendFresh, Raise{}},
};

// A friend with whom the player also chats in private has one record, which is in both tables. It
// stays the same object, so that panels which hold it see the news.
void InterClient::netNotifyFriendChange(ByteArray& msg)
{
    int64_t player;
    int32_t relation;
    const ValueMap news = readFields(
        msg, {{"ullRoleID", &player}, {"name", String},      {"title", &relation},
              {"online_state", Int},  {"job", Int},          {"level", Int},
              {"rebornlevel", Int},   {"gender", Int},       {"comat_effectiveness", Long},
              {"vip_time", Int},      {"friendliness", Int}, {"intimacy", Int},
              {"guildName", String},  {"mapName", String},   {"headIconID", Int},
              {"frameID", Int},       {"clothID", Int},      {"weaponID", Int},
              {"wingID", Int},        {"weekCharm", Int},    {"sumCharm", Int},
              {"loveValue", Int}});
    const Map<int64_t, ValueMap>& friends = mMainCharacter->mFriends;
    const Map<int64_t, ValueMap>& partners = mMainCharacter->mListPrivate;
    // A negative relation, such as -1, ends the friendship: the player leaves both tables and no
    // cResFriendChange follows. DELETE_FRIEND goes out if he was among the friends, not if he was
    // merely a chat partner. Zero and above falls through to the update.
    if (relation < 0) {
        partners.remove(player);
        if (friends.remove(player))
            MsgDispatch::SendMsg(LocalMsgType::DELETE_FRIEND, player);
        return;
    }
    const ValueMap record = friends[player];
    // Merges instead of replacing, so keys that the message lacks, such as isNew, survive.
    for (const auto& [name, value, _] : news)
        record.set(name, value);
    if (partners.has(player)) {
        // This tells whether the player has yet to read words of this friend.
        record.set("isNew", partners.at(player).get("isNew"));
        // The chat may hold an older record of its own, from before the friendship. Its isNew has
        // to be copied first, because this line drops that record in favour of the shared one.
        partners.set(player, record);
    }
    dispatchMsg(Id::cResFriendChange, record);
}

// Serves both for the least size of a row and for reading it, so a field added here changes the
// two together.
static const Fields rankedPlayer = {
    {"DDRoleID", Long},
    {"DDName", String},
    {"DDLevel", Int},
    {"DDJob", Int},
    {"DDVip", Int},
    {"DDRebornLevel", Int},
    {"DDGuildName", String},
    {"DDParam", Long},
    {"DDHeadId", Int},
    {"DDheadBgId", Int},
    {"DDNewGuildName", String},
    {"DDGender", Int},
    {"DDParam2", String},
    {"DDWifeHeadID", Int},
    {"DDWifeHeadBgID", Int},
    {"DDWifeLevel", Int},
    {"DDWifeJob", Int},
    {"DDWifeRebornLevel", Int},
    {"DDWifeGuildName", String},
    {"DDWifeGender", Int},
    {"DDParam3", Long},
    {"DDParam4", Long},
    {"DDParam5", Long},
    {"DDParam6", Long},
};

void InterClient::netResGetChartInfo(ByteArray& msg)
{
    msg.read(mChartType, mChartPage);
    // The number of rows stands before the player's own rank, so it must be read here although the
    // rows come later.
    const int32_t count = msg.readCount(leastSize(rankedPlayer));
    msg.read(mChartMyRank, mChartMyParam);
    // Pages do not add up: once page 2 has arrived, the rows of page 1 are gone.
    mChartData = {};
    for (int32_t i = 0; i < count; ++i) {
        // The message gives type and page once; they are copied into every row so that a row can
        // be understood alone.
        const ValueMap player = {{"DDType", mChartType}, {"DDPage", mChartPage}};
        readFieldsInto(player, msg, rankedPlayer);
        mChartData.add(player);
    }
    dispatchMsg(Id::cResGetChartInfo, mChartData);
}

void InterClient::netNotifyChartPlayerFacade(ByteArray& msg)
{
    dispatchMsg(Id::cResChartPlayerFacade, readFields(msg, {{"cloth", Int},
                                                            {"weapon", Int},
                                                            {"mount", Int},
                                                            {"wing", Int},
                                                            {"helmet", Int},
                                                            {"auratype", Int},
                                                            {"addparam1", Int},
                                                            {"addparam2", Int},
                                                            {"gender", Int},
                                                            {"roleid", Long},
                                                            {"hunHuanId", Int}}));
}
