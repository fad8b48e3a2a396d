/*
 * Checks how replies about mails and their enclosed items become events. Messages with several
 * groups are the tricky part: for parameters the event describes the last group alone, while
 * attributes are gathered from all groups into common lists.
 */
#include "tests/kit/client_test.h"

using testing::ElementsAre;

namespace {

struct MailReplies : ClientTest {
    template<class T>
    T field(const char* name)
    {
        return lastFields().at(name).template to<T>();
    }
};

TEST_F(MailReplies, ListAndOpenMails)
{
    // Two mails of four fields each; the time is the third.
    receive(Id::cResMail, 2, 5, 1, 1000, 0, 6, 2, 2000, 1);
    const auto mails = raised.back().param.to<List<ValueMap>>();
    ASSERT_EQ(mails.size(), 2);
    EXPECT_EQ(mails[1].at("mailtime"), Value(2000));

    receive(Id::cResMailData, "Thanks", 5, 1, 1000, 1, 4001, 3, 1);
    EXPECT_EQ(field<Text>("strContent"), "Thanks");
    EXPECT_EQ(field<List<ValueMap>>("items")[0].at("num"), Value(3));

    receive(Id::cNotifyDeleteMessages, 3, 5, 6, 7);
    EXPECT_THAT(field<List<int32_t>>("index").view(), ElementsAre(5, 6, 7));

    receive(Id::cNotifyEmailChangePack, 2, 5, 1, 5, 2);  // the same mail twice
    EXPECT_EQ(lastFields().size(), 1);
    // The map is keyed by the mail, so the later state 2 replaces 1.
    EXPECT_EQ(lastFields().at(5), Value(2));
}

TEST_F(MailReplies, TellWhatAnEnclosedItemIsLike)
{
    const auto receiveParameters = [&](const auto&... fields) {
        receive(Id::S_C_EmailItem_CommonInfo_Ntfy, 1, 2, 20001, fields...);
    };
    // One group with key 3 and two pairs, 101 and 104.
    receiveParameters(1, 3, 2, 101, "1", 104, "50");
    EXPECT_TRUE(field<bool>("petLockFlag"));
    EXPECT_EQ(field<int>("petExp"), 50);
    EXPECT_EQ(field<int>("petUpgradeCount"), 0);

    // Two groups, 3 and then 7. The pet's lock from the first one is no longer in the event.
    receiveParameters(2, 3, 1, 101, "1", 7, 1, 201, "4");
    EXPECT_EQ(field<int>("excellentStar"), 4);
    EXPECT_FALSE(lastFields().has("petLockFlag"));

    receiveParameters(2, 2, 1, 101, "3", 5, 1, 100, "9");
    EXPECT_EQ(field<int>("sysEqpState"), 9);

    receiveParameters(0);
    // Without any group only the four basic fields remain, and the type is 0.
    EXPECT_EQ(lastFields().size(), 4);
    EXPECT_EQ(field<int>("type"), 0);

    // Attribute 10 comes from group 3 and 11 from group 7. Both are listed, but the type is that
    // of the last group.
    receive(Id::S_C_EmailItem_AttrInfo_Ntfy, 1, 2, 20001, 2, 3, 1, 10, 100L, 7, 1, 11, 200L);
    EXPECT_THAT(field<List<int32_t>>("propIDList").view(), ElementsAre(10, 11));
    EXPECT_THAT(field<List<int64_t>>("propValList").view(), ElementsAre(100, 200));
    EXPECT_EQ(field<int>("type"), 7);

    receive(Id::S_C_EmailItem_StrongInfo_Ntfy, 1, 2, 20001, 1, 2, 3L, 4, 5, 6, 7, 8, 9, 10);
    EXPECT_EQ(field<int>("strongAntiCritRate"), 10);
    receive(Id::S_C_EmailItem_WashPrayInfo_Ntfy, 1, 2, 20001, 1, 2, 3, 4, 5, 6, 7, 8, 9, 10, 11,
            12);
    // Checking the first and the last of twelve values would reveal a shift in the reading.
    EXPECT_EQ(field<int>("WashPrayAdd1"), 1);
    EXPECT_EQ(field<int>("WashPrayflags6"), 12);
}

}
