/*
 * Plays server replies into a logged-in session and checks what the interface keeps or shows for
 * them. A reply goes through session() to the client, and its result is then read from the client,
 * from Global::uiMsgReceive, from an event or from the dialog. Frames have to pass before the
 * result is read. Several tests also change shared tables or flags, which act on the replies that
 * follow.
 */
#include "config/json_db.h"
#include "core/model_manager.h"
#include "guides/guide_manager_logic.h"
#include "main_screen/controller/ui_msg_receive.h"
#include "messages/Misc.h"
#include "messages/WeddingParty.h"
#include "net/inter_client.h"
#include "protocol/inter_protocol.h"
#include "tests/kit/screen.h"
#include "ui/dialog/comm_tip_data.h"

using Id = InterMsg::InterProtocol;

namespace {

// Replies that the network client hands to the interface. The client knows the interface's classes
// only by their names. Here these are the real classes.
class CommonReply : public Screen {
protected:
    CommonReply() { enterGame(); }

    void receive(int32_t talk, const Ref<Object>& message)
    {
        // The replies of this fixture's helper go to window 2009, where `talk` selects the kind.
        // The frames after it give the interface time to take the message in.
        session().replyToWindow(2009, talk, message);
        frames();
    }
};

TEST_F(CommonReply, CountDownsOfOffersAreKeptForTheMainScreen)
{
    const auto levelUp = make<Misc::s_c_directLevelup_cd>();
    levelUp->cd = 90;
    receive(19, levelUp);
    receive(21, make<Misc::s_c_flyUpRoad_cd>());
    EXPECT_EQ(Global::uiMsgReceive->zsbjData->cd, 90);
    EXPECT_TRUE(Global::uiMsgReceive->flyUpRodeData);
}

TEST_F(CommonReply, OneWithoutBytesEndsWhatTheLastOneBegan)
{
    const auto& ui = *Global::uiMsgReceive;
    const ValueList carriages = hear("WeddingPanelLogic_UPDATE_FOLLOW_DATA");
    // The first round fills the four places and the second sends the same replies without a
    // message. Both have to run in this order, because the second checks that old data is cleared.
    for (const bool isThere : {true, false}) {
        const auto reply = [&](int32_t window, int32_t talk, const Ref<Object>& message) {
            session().replyToWindow(window, talk, isThere ? message : nullptr);
        };
        reply(2009, 16, make<Misc::S_C_OnlineRedPackageIcon>());
        reply(2009, 19, make<Misc::s_c_directLevelup_cd>());
        reply(2009, 21, make<Misc::s_c_flyUpRoad_cd>());
        reply(103, 5, make<WeddingParty::S_C_Wedding_Send_Cruise_Info>());
        frames();
        EXPECT_EQ(bool(client->onlineRedPackageData), isThere);
        EXPECT_EQ(bool(ui.zsbjData), isThere);
        EXPECT_EQ(bool(ui.flyUpRodeData), isThere);
        // The carriages are not kept in a field that could be read here, so the last event tells:
        // its value is null when the reply was empty.
        EXPECT_EQ(bool(carriages.back()), isThere);
    }
}

TEST_F(CommonReply, ARechargeIsOfferedUntilItWasTakenOftenEnough)
{
    // The JSON tables are shared, and another test may have left the column there. It is added
    // under a number of its own if it is absent, and just then removed at the end.
    const bool hadColumn = JsonDB::newJsonKeys.has("rechargeNum");
    if (!hadColumn)
        JsonDB::newJsonKeys.set("rechargeNum", 9001);
    JsonDB::newJson["OneTimesDirectRechargeDB"]["1"][JsonDB::newJsonKeys.at("rechargeNum")] = "3";
    const auto dialog = shown<CommTipData>();
    const auto recharges = make<Misc::S_C_OneTimesDirectRecharge>();
    // The limit is 3. After 3 recharges the dialog stays closed; after 2 there is one left, and
    // the offer opens.
    recharges->nRchgCnt = 3;
    receive(15, recharges);
    EXPECT_FALSE(dialog->mObj_go->active());
    recharges->nRchgCnt = 2;
    receive(15, recharges);
    EXPECT_TRUE(dialog->mObj_go->active());
    EXPECT_TRUE(dialog->buyDiamondPanel_go->active());
    // Without this row the shared table is again free of the offer that was added here.
    JsonDB::newJson.remove("OneTimesDirectRechargeDB");
    if (!hadColumn)
        JsonDB::newJsonKeys.remove("rechargeNum");
}

TEST_F(CommonReply, OnlyTheLastWordsOfAnNpcWaitForAGuideToEnd)
{
    std::vector<int32_t> talks;
    // Records the msgID of each talk handed on. In the replies below that is the number after 9u.
    client->fdispatchmsg.add([&](int32_t id, const Value& talk, bool) {
        if (id == Id::S_C_NPCProtoTalk)
            talks.push_back(talk.to<ValueMap>().at("msgID").to<int32_t>());
    });
    const auto guides = ModelManager::Get<LogicLibrary::GuideManagerLogic>();
    // While a guide runs, both talks are held back. When it ends, the later one has replaced the
    // earlier, so 2 arrives alone.
    guides->isGuiding = true;
    session().reply(Id::S_C_NPCProtoTalk, 9u, 1, 0);
    session().reply(Id::S_C_NPCProtoTalk, 9u, 2, 0);
    frames(15);
    EXPECT_THAT(talks, testing::IsEmpty());
    guides->isGuiding = false;
    frames(15);
    EXPECT_THAT(talks, testing::ElementsAre(2));
}

}
