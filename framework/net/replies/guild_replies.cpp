/*
 * Stores what the server tells about guilds and raises events so that listeners read it anew.
 * Guilds live in mGuildList under their names; the overall list and the details put guild objects
 * there, and the messages about members, enemies, friends and level then look a guild up and fill
 * it in. The player's own guild name, rights and shop offers are kept in the main character
 * instead, and that name is the key to his guild in the list. Messages for an unknown guild are
 * still read and announced, but nothing is stored.
 */
#include "net/records.h"
#include "net/replies/reply.h"
#include "protocol/records/character.h"
#include "protocol/records/social.h"

using namespace InterMsg;

static const Replies guildReplies = {
    {Id::cNotifyListGuildBegin, &InterClient::onGuildListBegin},
    {Id::cNotifyListGuildItem, &InterClient::onGuildListItem},
    {Id::cNotifyListGuildEnd, Raise{}},
    {Id::cResGetGuildInfo, &InterClient::onGuildDetails},
    {Id::cResListGuildMember, &InterClient::onGuildMembers},
    {Id::cResListGuildEnemy, &InterClient::onGuildEnemies},
    {Id::cResListGuildFriend, &InterClient::onGuildFriends},
    {Id::cNotApplyGuildChange, &InterClient::onGuildApplications},
    {Id::cNotGuildStateChange, &InterClient::onGuildState},
    {Id::cNotifyGuildEventLog, &InterClient::onGuildEvents},
    {Id::cNotifyGuildInfo, &InterClient::onOwnGuild},
    {Id::cNotifyGuildLevel, &InterClient::netNotifyGuildLevel},
    {Id::cResGuildShop, &InterClient::netNotifyGuildShop},
    {Id::cRefreshGuildShop, Raise{}},
    {Id::GuildShop_Update, &InterClient::netNotifyGuildShop_Update},
};

// Reads an offer of the guild's shop, which has other fields than an offer of an NPC.
static Ref<InterGoods> readGuildGoods(ByteArray& msg)
{
    // Reads seven integers in message order. netNotifyGuildShop counts on that number for the size
    // of an offer, so a new field must be added there too.
    const auto goods = make<InterGoods>();
    for (int32_t* field : {&goods->pos, &goods->type_id, &goods->price, &goods->price_type,
                           &goods->limit_type, &goods->limit_param, &goods->need_param})
        *field = msg.readInt();
    return goods;
}

// The list of all guilds comes as a beginning, a message for each guild, and an end.

void InterClient::onGuildListBegin(ByteArray& msg)
{
    msg.read(mMainCharacter->mReqGuildTime);
    // Clearing also drops the details, members, friends and enemies that were attached to the old
    // guild objects.
    mGuildList.clear();
}

// Raises no event, so that listeners are not called for every guild; cNotifyListGuildEnd tells
// them that the list is complete.
void InterClient::onGuildListItem(ByteArray& msg)
{
    const auto guild = make<InterGuild>();
    msg.read(guild->mName, guild->mMemberNumber, guild->mMasterLevel, guild->mMasterName,
             guild->mDonation, guild->mLevel, guild->IsKingGuild, guild->Member_Max,
             guild->guild_set, guild->mGuildPower, guild->needLevel, guild->needPower);
    mGuildList.set(guild->mName, guild);
}

void InterClient::onGuildDetails(ByteArray& msg)
{
    static const Fields looks = {
        {"cloth", Int},    {"weapon", Int},    {"mount", Int},     {"wing", Int},   {"helmet", Int},
        {"auratype", Int}, {"addparam1", Int}, {"addparam2", Int}, {"gender", Int}, {"job", Int}};
    // A new object takes the place of the one stored under this name. Members, friends and enemies
    // received earlier do not move over to it, so they have to be received after the details.
    const auto guild = make<InterGuild>();
    msg.read(guild->mName, guild->mMemberNumber, guild->mDesp, guild->mNotice, guild->mDonation,
             guild->mMasterName, guild->mMydonation, guild->mMasterLevel, guild->mLevel,
             guild->IsKingGuild, guild->Member_Max, guild->mGuildPower, guild->mNextLevelDonation,
             guild->guild_set, guild->mGuildMoney, guild->mGuildDailyCost, guild->mGuildStruction,
             guild->mRank);
    guild->mFacades = Map<Text, ValueMap>();
    for (int32_t left = msg.readCount(leastSize(looks)); left > 0; --left) {
        // The name needs a statement of its own: C++ does not fix the order in which arguments are
        // evaluated, so reading it inside the call could swap it with the looks.
        const Text member = msg.readText();
        guild->mFacades.set(member, readFields(msg, looks));
    }
    mGuildList.set(guild->mName, guild);
    dispatchMsg(Id::cResGetGuildInfo, guild);
}

void InterClient::onGuildMembers(ByteArray& msg)
{
    // One message type serves two lists, told apart by this number. Any other number stores
    // nothing, though the event still goes out.
    enum { Applicants = 100, Members = 101 };
    static const Fields member = {
        {"rollid", Long},    {"nick_name", String}, {"title", Short},     {"online", Short},
        {"gender", Short},   {"job", Short},        {"level", Short},     {"lasttime", Int},
        {"vip", Int},        {"donation", Int},     {"rebornlevel", Int}, {"power", Long},
        {"headIconID", Int}, {"frameID", Int},      {"hookStatus", Int},  {"clothID", Int},
        {"weaponID", Int},   {"wingID", Int},       {"weekCharm", Int},   {"sumCharm", Int}};
    const Ref<InterGuild> guild = mGuildList.get(msg.readText());
    const int32_t kind = msg.readInt();
    Map<Text, ValueMap> members;
    // The nickname is the key, so of two records with the same name the later one stays.
    for (const ValueMap& record : readFieldMaps(msg, member))
        members.set(record.at("nick_name").to<Text>(), record);
    if (guild && kind == Applicants)
        guild->mEnteringMembers = members;
    if (guild && kind == Members)
        guild->mRealMembers = members;
    dispatchMsg(Id::cResListGuildMember);
}

// Wraps bare names as records with a single guild_name. A name "A" becomes the entry A with
// guild_name = A, and a repeated name yields one entry.
static Map<Text, ValueMap> readGuildNames(ByteArray& msg)
{
    Map<Text, ValueMap> guilds;
    for (const Text& name : readValues<Text>(msg))
        guilds.set(name, {{"guild_name", name}});
    return guilds;
}

void InterClient::onGuildEnemies(ByteArray& msg)
{
    const Ref<InterGuild> guild = mGuildList.get(msg.readText());
    const Map<Text, ValueMap> enemies = readGuildNames(msg);
    // An empty list of enemies is stored as null, unlike the friends below, which stay an empty
    // map. Code that reads mEnemys must allow for null.
    if (guild)
        guild->mEnemys = enemies.empty() ? nullptr : enemies;
    dispatchMsg(Id::cResListGuildEnemy);
}

void InterClient::onGuildFriends(ByteArray& msg)
{
    const Ref<InterGuild> guild = mGuildList.get(msg.readText());
    const Map<Text, ValueMap> friends = readGuildNames(msg);
    if (guild)
        guild->mFriends = friends;
    dispatchMsg(Id::cResListGuildFriend);
}

// Keeps the names of the guilds to which the player has applied. All replaces the list, Made adds
// names that are not yet there, and Ended removes the given ones. From {A, B}, Ended with {A}
// leaves {B}; Ended without any name clears the rest.
void InterClient::onGuildApplications(ByteArray& msg)
{
    enum { Ended, Made, All };
    const int32_t change = msg.readInt();
    const List<Text> guilds = readValues<Text>(msg);
    if (change == All)
        applyGuildNameList = guilds;
    else if (change == Ended && guilds.empty())
        applyGuildNameList.clear();
    // After All this loop changes nothing, as the list has already been replaced.
    for (const Text& guild : guilds)
        if (change == Ended)
            applyGuildNameList.remove(guild);
        else if (change == Made && !applyGuildNameList.contains(guild))
            applyGuildNameList.add(guild);
    dispatchMsg(Id::cNotApplyGuildChange);
}

void InterClient::onGuildState(ByteArray& msg)
{
    enum { Left, Joined };
    const int32_t state = msg.readInt();
    const Text guild = msg.readText();
    // The name is tested separately for each state, so an unknown state leaves it alone while the
    // event still reports the number.
    if (state == Joined)
        mMainCharacter->mGuildName = guild;
    else if (state == Left)
        mMainCharacter->mGuildName.clear();
    dispatchMsg(Id::cNotGuildStateChange, state);
}

void InterClient::onGuildEvents(ByteArray& msg)
{
    static const Fields event = {{"nType", Int},      {"nTime", Int},   {"szName1", String},
                                 {"szName2", String}, {"nParam1", Int}, {"nParam2", Int}};
    Map<int32_t, ValueMap> events;
    for (const ValueMap& entry : readFieldMaps(msg, event))
        events.set(events.size(), entry);
    dispatchMsg(Id::cNotifyGuildEventLog, events);
}

void InterClient::onOwnGuild(ByteArray& msg)
{
    InterCharacter& self = *mMainCharacter;
    // mGuildName is also the key with which netNotifyGuildLevel finds the player's guild in
    // mGuildList.
    msg.read(self.mGuildName, self.mGuildTitle, self.GuildDonation, self.MemberDonation,
             self.mGuildSet, self.mGuildLimitLevel, self.mGuildLimitPower);
    dispatchMsg(Id::cNotifyGuildInfo);
}

void InterClient::netNotifyGuildLevel(ByteArray& msg)
{
    // Separate statements keep the three reads in message order, and they come before the lookup
    // so that the message is used up even if the guild is not in the list.
    const auto level = msg.read<int32_t>();
    const auto donation = msg.read<int32_t>();
    const auto mostMembers = msg.read<int32_t>();
    if (const Ref<InterGuild> guild = mGuildList.get(mMainCharacter->mGuildName)) {
        guild->mLevel = level;
        guild->mDonation = donation;
        guild->Member_Max = mostMembers;
    }
    dispatchMsg(Id::cNotifyGuildLevel);
}

// The shop of the player's guild.

void InterClient::netNotifyGuildShop(ByteArray& msg)
{
    // The leading number is not used, but it has to be read to reach the count.
    msg.readInt();
    Map<int32_t, Ref<InterGoods>> page;
    for (int32_t left = msg.readCount(7 * sizeof(int32_t)); left > 0; --left) {
        const Ref<InterGoods> goods = readGuildGoods(msg);
        // The main character gathers offers from all messages by position, while page holds those
        // of this message. After positions 1 to 8 and then 9 to 16, mGuildGoods has sixteen offers
        // and the second event carries eight.
        mMainCharacter->mGuildGoods.set(goods->pos, goods);
        page.set(goods->pos, goods);
    }
    dispatchMsg(Id::cResGuildShop, page);
}

void InterClient::netNotifyGuildShop_Update(ByteArray& msg)
{
    dispatchMsg(
        Id::GuildShop_Update,
        readFields(
            msg,
            {{"playerid", Int}, {"page", Int}, {"index", Int}, {"itemid", Int}, {"num", Int}}));
}
