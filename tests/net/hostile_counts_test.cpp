/*
 * Feeds the client messages whose record count is far larger than what follows it, and checks that
 * parsing stops with a fault before anything is raised. A second test sends payloads that break
 * off inside a field. There the failure must stay with the one message, so it shows up as a logged
 * error and not as a fault.
 */
#include "tests/kit/client_test.h"

namespace {

struct HostileCounts : ClientTest {
    template<class... Fields>
    static Ref<ByteArray> message(int32_t id, const Fields&... fields)
    {
        const auto message = make<ByteArray>();
        // No end tag is written, so the reading runs out right behind the last field given.
        message->write(int16_t(id), fields...);
        message->bytes.resize(size_t(message->wpos));
        return message;
    }
};

// Each message ends behind its count. Fields that are missing read as zeros.
TEST_F(HostileCounts, EndTheMessageBeforeAnyRecordIsMade)
{
    constexpr int32_t count = 1000;
    // The team member change stands here twice, because both its number of camps and the number of
    // members within a camp are counts.
    const Ref<ByteArray> messages[] = {
        message(Id::cResListCharacter, 0, count),
        message(Id::cNotifyItemChangePack, 0, count),
        message(Id::cResGuildShop, 0, count),
        message(Id::cNotifyMapEnter, "town", 1, 2, 3, 4, "file", "name", 0, count),
        message(Id::cNotifyStatusChangePacket, 7, count),
        message(Id::cNotifyStatusChange, 7, 1, 2, 3, 4, 5, "from", count),
        message(Id::cResGetGuildInfo, "guild", 1, "", "", 2, "master", 3, 4, 5, 6, 7, 8L, 9, 10, 11,
                12, 13, 14, count),
        message(Id::cResListGuildMember, "guild", 101, count),
        message(Id::cResListGuildEnemy, "guild", count),
        message(Id::cResListGuildFriend, "guild", count),
        message(Id::S_C_Group_Get_Group_List_By_Type, count),
        message(Id::S_C_Group_Get_Can_Join_Player, 1, count),
        message(Id::S_C_Group_Get_Invite_List, count),
        message(Id::S_C_Want_To_Join_List_Group, count),
        message(Id::cResNPCShop, 7, "", 1, count),
        message(Id::S_C_Page_Team_Member, 1, count),
        message(Id::S_C_Team_Member_Info_Change_Packet, count),
        message(Id::S_C_Team_Member_Info_Change_Packet, 1, 1, count),
    };
    for (const Ref<ByteArray>& each : messages) {
        SCOPED_TRACE(each->bytes[0] | each->bytes[1] << 8);
        // The fault has to name the count. A fault from some later read would not contain 1000.
        EXPECT_THAT([&] { client->ParseMsg(*each); },
                    testing::ThrowsMessage<Fault>(testing::HasSubstr("1000")));
    }
    EXPECT_TRUE(raised.empty());
}

TEST_F(HostileCounts, APayloadThatDoesNotDecodeCostsOnlyItself)
{
    // The payload length of 1 ends the message behind this byte, so the field's value never comes.
    constexpr uint8_t halfAField = 0x08;
    receive(Id::cResCommonItem, 1, halfAField);
    receive(Id::cResCommonLuaMsg, 2009, 4, 1, halfAField);
    // One error for each message: the first failure did not keep the second from being read.
    EXPECT_EQ(errors().size(), 2);
}

}
