/*
 * Feeds single server notices to the client and checks what the player sees, which values the
 * client keeps and which requests leave it. notify() serializes a message object into the bytes
 * that the client takes from the network, so reading is tested along with handling. Looking at
 * sent() also empties it, so an expectation lists just the requests since the last look. The
 * handler for outside links is static, and the fixture puts it back at its end.
 */
#include "config/json_db.h"
#include "core/time/timers.h"
#include "engine/platform/device.h"
#include "engine/widgets/label.h"
#include "messages/BossTarget.h"
#include "messages/MarrySystem.h"
#include "messages/Misc.h"
#include "protocol/inter_protocol.h"
#include "protocol/records/character.h"
#include "settings/functions/system_open_util.h"
#include "social/service/proper_service_panel_data.h"
#include "tables/global_configDB.h"
#include "tasks/storyline/storyline_manager.h"
#include "tasks/storyline/storyline_proxy.h"
#include "tests/kit/screen.h"

using testing::ElementsAre;
using testing::HasSubstr;

namespace {

class ServerNotices : public Screen {
protected:
    ServerNotices()
    {
        enterGame();
        silenceServer();
        // Takes out what entering the game has sent, so that the tests find just their own
        // requests.
        sent();
        Device::setup().openExternal = [this](const Text& url) {
            opened.push_back(url);
            return true;
        };
    }
    ~ServerNotices() override { Device::setup().openExternal = browser; }

    void notify(int32_t window, int32_t talk, const Ref<Object>& message) const
    {
        ByteArray notice;
        const Bytes payload = Global::ProtoSerialize(message)->bytes;
        // The client reads window, talk and payload length in this order before the payload
        // itself.
        notice.write(window, talk, int32_t(payload.size()));
        notice.writeBytes(payload);
        client->netResCommonLuaMsg(notice);
        frames();
    }

    // Initialized before the constructor body runs, and so still holds the handler that the body
    // replaces.
    const std::function<bool(const Text&)> browser = Device::setup().openExternal;
    std::vector<Text> opened;
};

TEST_F(ServerNotices, AnOutsideLinkOpensWebPagesOnlyAndEndsInAnyCase)
{
    constexpr int32_t forum = 30001;
    client->serverSystemOpenDic.set(forum, 1);
    const auto page = make<Misc::Msg_S_C_Third_Part_Skip_addr>();
    // Only the first of the five is a web page. The others, down to the address that is not set,
    // leave no entry in opened, yet they close the panel and let the next OpenPanel send its
    // request again.
    for (const char* address : {"https://a.example/forum", "", "file:///bin/sh", "--help",
                                static_cast<const char*>(nullptr)}) {
        SystemOpenUtil::OpenPanel(forum);
        frames();
        EXPECT_THAT(sent(), ElementsAre("misc 102 "));
        if (address)
            page->addr = address;
        else
            page->addr.clear();
        notify(2009, 7, page);
        EXPECT_FALSE(UIManager::IsPanelDisplay("thirdpartskipaddrpanel"));
    }
    // The last request was answered in the loop, so nobody waits for this address and it stays
    // closed, web page or not.
    page->addr = "https://a.example/unasked";
    notify(2009, 7, page);
    EXPECT_THAT(opened, ElementsAre("https://a.example/forum"));
}

TEST_F(ServerNotices, TheAgentsNumberIsShownFromTheThresholdOn)
{
    // With a threshold of 500, 499 still gives the stars and 500 gives the number; an empty
    // threshold gives the stars even at 9000.
    const struct {
        Text threshold;
        int32_t recharged;
        Text shown;
    } cases[] = {{"500", 499, "******"}, {"500", 500, "4711"}, {"", 9000, "******"}};
    const auto info = make<Misc::msg_s_c_gm_info_ntfy>();
    info->contactNo = "4711";
    for (const auto& each : cases) {  // the first notice opens the panel, the others find it open
        row(JsonDB::global_configDBDict, "VipServiceTopUpAmount")._var = each.threshold;
        info->rechargeLimit = each.recharged;
        notify(2009, 14, info);
        EXPECT_THAT(shown<ProperServicePanelData>()->serviceContact_lbl->text(),
                    HasSubstr(each.shown));
    }
    UIManager::Close("properservicepanel");
    UIManager::Open("properservicepanel");
    frames();
    EXPECT_THAT(sent(), ElementsAre("misc 111 "));
}

TEST_F(ServerNotices, TheMealIsThatOfTheLastNoticeToThisCharacter)
{
    const auto meal = make<Misc::Msg_S_C_Send_Meal>();
    meal->state = 1;
    notify(2009, 10, meal);
    EXPECT_EQ(StorylineManager::GetMeal()->state, 1);
    StorylineProxy::RequestGetMeal();
    frames();
    EXPECT_THAT(sent(), ElementsAre("misc 107 "));

    // Loading a character drops the meal, even if it is the same character object as before.
    MsgDispatch::SendMsg(InterMsg::InterProtocol::cNotifyCharacterLoad, client->mMainCharacter,
                         true);
    EXPECT_FALSE(StorylineManager::GetMeal());
}

TEST_F(ServerNotices, ChangeTheOwnCharacter)
{
    const auto status = make<MarrySystem::S_C_MateRoleID>();
    status->nMarryState = 3;
    // 9000000001 does not fit into 32 bits. The text without a number comes second, so its 0 must
    // replace an id that was set.
    for (const auto& [text, id] : {std::pair("9000000001", 9000000001), {"nobody", 0}}) {
        status->strMateRoleID = text;
        notify(102, 10, status);
        EXPECT_EQ(client->mMainCharacter->mMarryRoleID, id);
    }
    EXPECT_EQ(client->mMainCharacter->GetMarriageStatus(), 3);

    const auto points = make<BossTarget::S_C_BossTargetPoint>();
    points->nPoint = 40;
    notify(1009, 6, points);
    EXPECT_EQ(client->mMainCharacter->mBossTreasureScore, 40);
    EXPECT_EQ(client->CurrencyNumDic.get(19032), 40);
}

TEST_F(ServerNotices, TellTheServersAgeAndHighestLevel)
{
    const auto day = make<Misc::Msg_S_C_ServerStartDay>();
    const auto level = make<Misc::Msg_S_C_PlayerMaxLevel>();
    day->nDay = TimerManager::serverOpenDates + 1;
    level->nMaxLevel = Global::maxLevel + 2;
    notify(2009, 5, day);
    notify(2009, 4, level);
    // The exchange hands the value from the notice to the comparison and puts the former one back,
    // since both are static; the subtractions undo the additions above.
    EXPECT_EQ(std::exchange(TimerManager::serverOpenDates, day->nDay - 1), day->nDay);
    EXPECT_EQ(std::exchange(Global::maxLevel, level->nMaxLevel - 2), level->nMaxLevel);
}

}
