/*
 * Follows the player from map to map and passes on news about the scene and about camps. Entering
 * rebuilds the state of mMap and of the DisplayMap and DisplayGround features before listeners are
 * told; leaving moves the current map's id into the last-map field. Mini NPCs and barrier changes
 * build on what onMapEnter has reset, so it has to run before them. Camp messages become events,
 * and only netNotifyTeamInfo also writes to a record.
 */
#include "core/events/event_bus.h"
#include "core/events/event_ids.h"
#include "core/global.h"
#include "core/text/parse.h"
#include "net/features.h"
#include "net/records.h"
#include "net/replies/reply.h"
#include "protocol/records/camp.h"
#include "protocol/records/character.h"
#include "protocol/records/map.h"

static const Replies mapReplies = {
    {Id::cNotifyMapEnter, &InterClient::onMapEnter},
    {Id::cNotifyMapLeave, &InterClient::onMapLeave},
    {Id::cNotifyMapBye, &InterClient::onMapBye},
    {Id::cNotifyMapMiniNpc, &InterClient::onMapMiniNpc},
    {Id::S_C_Scene_Line_Map_Info, &InterClient::S_C_Scene_Line_Map_Info},
    {Id::S_C_Map_DBlock_Key_Change, &InterClient::S_C_Map_DBlock_Key_Change},
    {Id::cNotifyTeamInfo, &InterClient::netNotifyTeamInfo},
    {Id::S_C_Team_Member_Change, &InterClient::S_C_Team_Member_Change},
    {Id::S_C_Page_Team_Member, &InterClient::netNotifyTeamNum},
    {Id::S_C_Team_Member_Info_Change_Packet, &InterClient::S_C_Team_Member_Info_Change_Packet},
};

namespace InterMsg {

static auto wireFields(InterCampMunber& member)
{
    return std::tie(member.iGameID, member.mName, member.mjob, member.level);
}

}

using namespace InterMsg;

static Ref<Object> ground()
{
    return featureInstance("DisplayMap", "mGround");
}

void InterClient::onMapEnter(ByteArray& msg)
{
    // Messages held back on the previous map must not play out in the new one.
    mDelayMsg.clear();
    InterCharacter& self = *mMainCharacter;
    InterMap& map = *mMap;

    const Text id = msg.readText();
    map.mMap_ID = withoutLine(id);
    // A difference means that the id also names a line. The + 1 steps over one separating
    // character: behind a map id of four characters, the line starts at index 5.
    if (id != map.mMap_ID)
        map.mLine = BQUtil::ParseInt(Text(withoutLine(id.substr(map.mMap_ID.size() + 1))));
    msg.read(self.mX, self.mY, self.mDir, map.mMiniMapID, map.mMapFile, map.mName);
    const int32_t flags = msg.readInt();
    // Bit 0 stands for monsters and bit 1 for players: 2 switches on only mRunPlayer, 3 switches
    // on both.
    map.mRunMonster = flags & 1;
    map.mRunPlayer = flags & 2;
    // The new modes are appended, so those of the previous map have to go first.
    map.pkMode.clear();
    map.pkMode.addAll(readValues<int32_t>(msg));

    // Safe areas and blocks stay if the feature reports the same map; the connections, mini NPCs
    // and mini ghosts below are replaced on every entry.
    if (!callFeature("DisplayMap", "IsSameMapVdm").to<bool>()) {
        map.mSafeArea = Map<int32_t, Ref<InterMapSafeArea>>();
        map.mMapStopBlockPos = Map<int32_t, Ref<InterMapBlockFlagPos>>();
    }
    map.mConn = List<Ref<InterMapConn>>();
    map.mMiniNpc = List<Ref<InterMapMiniNpc>>();
    map.mMiniGhosts = Map<uint32_t, Ref<InterGhost>>();
    Registry::setStatic("DisplayMap", "mEnterMapX", self.mX);
    Registry::setStatic("DisplayMap", "mEnterMapY", self.mY);
    Registry::setStatic("DisplayGround", "mBlockKeyList", ValueList());
    Registry::setStatic("DisplayGround", "mBlockList", ValueList());
    if (ground())
        callFeature(ground(), "ResetMapState");
    dispatchMsg(Id::cNotifyMapEnter, mMap);
}

void InterClient::onMapLeave(ByteArray&)
{
    // Gives up an NPC's talk that still waits for a free screen, so that it does not open after
    // the map has been left.
    stopRoutine(NPCPanelTasklet);
    // The id moves over and leaves the current one empty, while the map file below is only copied
    // and stays set.
    mMap->mLastMap_ID = std::exchange(mMap->mMap_ID, {});
    mMap->mLastMapFile = mMap->mMapFile;
    mMainCharacter->mX = mMainCharacter->mY = 0;
    dispatchMsg(Id::cNotifyMapLeave);
    MsgDispatch::SendMsg(LocalMsgType::OPEN_FAILED_UI);
}

void InterClient::onMapBye(ByteArray& msg)
{
    const uint32_t id = msg.readUnsignedInt();
    // The event goes out before the record is removed, so that listeners can still look it up by
    // its id.
    dispatchMsg(Id::cNotifyMapBye, id);
    mMap->mGhosts.remove(id);
}

void InterClient::onMapMiniNpc(ByteArray& msg)
{
    const auto npc = make<InterMapMiniNpc>();
    msg.read(npc->mMapID, npc->mNpcName, npc->mAliasName, npc->mX, npc->mY, npc->mNpcDefId);
    // Both ids are compared without their line, so an NPC is kept whichever line of the current
    // map it is reported for; NPCs of other maps are dropped.
    if (withoutLine(npc->mMapID) == mMap->mMap_ID)
        mMap->mMiniNpc.add(npc);
}

void InterClient::S_C_Scene_Line_Map_Info(ByteArray& msg)
{
    dispatchMsg(Id::S_C_Scene_Line_Map_Info, readValues<int32_t>(msg));
}

void InterClient::S_C_Map_DBlock_Key_Change(ByteArray& msg)
{
    enum { Close, Open };
    const int32_t change = msg.readInt();
    const auto opened = Registry::getStatic("DisplayGround", "mBlockKeyList").to<List<int32_t>>();
    // A change of 0 takes a key out and 1 puts it in, at most once however often it is opened.
    for (const int32_t barrier : readValues<int32_t>(msg))
        if (change == Close)
            opened.remove(barrier);
        else if (change == Open && !opened.contains(barrier))
            opened.add(barrier);
    if (ground())
        callFeature(ground(), "UpdateBlockKey");
}

// The camps of a battleground, which the server calls teams.

void InterClient::netNotifyTeamInfo(ByteArray& msg)
{
    const Ref<InterGhost> member = ghost(msg.readUnsignedInt());
    const int32_t camp = msg.readInt();
    const Text name = msg.readText();
    if (!member)
        return;
    member->mTeamID = camp;
    member->mTeamName = name;
    dispatchMsg(Id::cNotifyTeamInfo, member);
    // For other members the event above is enough; the rest concerns the player's own camp.
    if (member->mID != mMainCharacter->mID)
        return;
    const bool isInCrossFight = callFeature("DisplayGround", "isSYZB").to<bool>();
    if (Global::IsInCrossServer() && !isInCrossFight)
        dispatchMsg(LocalMsgType::ZHENYING_SHOW);
    dispatchMsg(LocalMsgType::GUILD_WAR_ROLE_CAMP, member);
}

void InterClient::S_C_Team_Member_Change(ByteArray& msg)
{
    dispatchMsg(Id::S_C_Team_Member_Change, readFields(msg, {{"page", Int},
                                                             {"flage", Int},
                                                             {"iGameID", Int},
                                                             {"roleName", String},
                                                             {"iJob", Int},
                                                             {"iLevel", Int}}));
}

using Camps = Map<int32_t, List<Ref<InterCampMunber>>>;

void InterClient::netNotifyTeamNum(ByteArray& msg)
{
    const int32_t camp = msg.readInt();
    const List<Ref<InterCampMunber>> members = readRecords<InterCampMunber>(msg);
    // Without members the event carries an empty map, so the camp's number is not passed on; the
    // packet below keeps empty camps under their numbers.
    dispatchMsg(Id::S_C_Page_Team_Member, members.empty() ? Camps() : Camps{{camp, members}});
}

void InterClient::S_C_Team_Member_Info_Change_Packet(ByteArray& msg)
{
    constexpr int32_t leastCamp = 8;  // bytes of an empty camp: its number and a count
    Camps camps;
    for (int32_t left = msg.readCount(leastCamp); left > 0; --left) {
        // Read ahead of the members, since the order of two reads among the arguments of one call
        // would be open.
        const int32_t camp = msg.readInt();
        camps.set(camp, readRecords<InterCampMunber>(msg));
    }
    dispatchMsg(Id::S_C_Team_Member_Info_Change_Packet, camps);
}
