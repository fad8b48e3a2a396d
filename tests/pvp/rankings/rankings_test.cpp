/*
 * Tests the ranking panels and the chart data behind them, from the client's request to the words
 * in the rows. Some tests silence the server and write the reply by hand, which pins columns,
 * paging and late answers; others let the sandbox answer after its guild, marriage or growth state
 * was changed. The fixture serves both ways: visit opens a chart, tellPage answers it, and places
 * turns the rows into lines to compare. Tests that change the state ask for the chart again before
 * they check it. The last three leave the chart panel for player details, rewards and the
 * activity's list.
 */
#include "config/json_db.h"
#include "core/text/string_helper.h"
#include "engine/widgets/events.h"
#include "engine/widgets/label.h"
#include "engine/widgets/list.h"
#include "engine/widgets/scroll.h"
#include "items/cells/item_cells.h"
#include "pvp/rankings/act_rank_panel_data.h"
#include "pvp/rankings/new_ranking3d_item_data.h"
#include "pvp/rankings/rank_award_panel_data.h"
#include "pvp/rankings/ranking3d_panel_data.h"
#include "sandbox/actors/character_server.h"
#include "sandbox/growth/growth_server.h"
#include "sandbox/growth/mounts/mount_server.h"
#include "sandbox/growth/pets/pet_server.h"
#include "sandbox/growth/wings/wing_server.h"
#include "sandbox/guild/guild_server.h"
#include "sandbox/marriage/marriage_server.h"
#include "sandbox/social/gifts/flower_server.h"
#include "sandbox/social/people_server.h"
#include "sandbox/tour/finger.h"
#include "settings/functions/system_open_util.h"
#include "social/player_card/ranked_player_card.h"
#include "tables/DBReward.h"
#include "tables/common_front_award_showDB.h"
#include "tables/marriageDB.h"
#include "tables/pet_levelDB.h"
#include "tests/kit/playing.h"
#include "ui/kit/show_rows.h"

#include <fmt/format.h>

using testing::Contains;
using testing::ElementsAre;
using testing::EndsWith;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::Not;

namespace {

// The order of these numbers matters: the first test picks a category by comparing a chart with
// officials, so guildPower and couples have to stay above it.
constexpr int32_t levels = 100, power = 107, wings = 110, pets = 115, officials = 118,
                  guildPower = 119, couples = 122;

struct Rankings : Playing {
    // Opens a chart and gives the panel ten frames to build itself before looking it up by type.
    Ref<Ranking3DPanelData> visit(int32_t category, int32_t chart)
    {
        SystemOpenUtil::OpenPanel(category, chart);
        frames(10);
        return shown<Ranking3DPanelData>();
    }
    // Joins the rank and three labels of each row with spaces, for example "1 P0 Guild 30级", so
    // that one string pins the order of the columns too.
    static Lines places(const Ref<Ranking3DPanelData>& board)
    {
        Lines rows;
        for (const auto& row : shownRows<NewRanking3DItemData>(board->grid_itemParent_grid))
            rows.push_back(std::to_string(row->rank) + " " + read(row->label_param1_lbl->node()) +
                           " " + read(row->label_param2_lbl->node()) + " " +
                           read(row->label_param3_lbl->node()));
        return rows;
    }
    // Sends a page of a chart. Each field has a value of its own, so that a mix-up shows.
    void tellPage(int32_t chart, int32_t page, int32_t rows, int32_t ownPlace = 0) const
    {
        // Order and type of the written values make up the message, so the casts to int16_t and
        // int64_t have to stay. An ownPlace of 0 stands for a player who isn't listed.
        InterMsg::ByteArray reply;
        reply.write(int16_t(Id::cResGetChartInfo), chart, page, rows, ownPlace, int64_t(7));
        for (int32_t i = 0; i < rows; ++i) {
            // Row 1 of page 1 is named P11, has level 31 and the value 123455. The ids start again
            // at 500 on each page, so the names are what tells the rows of two pages apart.
            reply.write(int64_t(500 + i), "P" + std::to_string(10 * page + i), 30 + i, 101, 0, 0,
                        Text("600"), int64_t(123456 - i));
            reply.write(0, 0, Text("Guild"), 200);
            reply.write(Text("Wife"), 0, 0, 44, 102, 2, Text("Hers"), 201);
            reply.write(int64_t(1), int64_t(), int64_t(), int64_t());
        }
        // The frames let the client handle the reply before tellPage returns, so callers can check
        // the panel at once.
        session().sendMessages(sandbox::finish(reply));
        frames();
    }
};

TEST_F(Rankings, EachChartHasColumnsOfItsOwn)
{
    // asked is the chart number the reply carries. It differs from the opened chart for officials
    // alone, where 118 is opened and 114 is answered.
    const struct {
        int32_t chart, asked;
        const char* row;
    } charts[] = {{levels, levels, "1 P0 Guild 30级"},
                  {power, power, "1 P0 Guild 12万"},
                  {pets, pets, "1 P0 600 12万"},
                  {officials, 114, "1 P0 Guild 镇国大将军"},
                  {guildPower, guildPower, "1 P0 30级 123456"},
                  {couples, couples, "1 P0 Wife 123456"}};
    silenceServer();
    for (const auto& [chart, asked, row] : charts) {
        // Worked through: 118 gives 1082, 119 and 122 are greater and give 1081, and 100, 107 and
        // 115 fall to 1080.
        const auto board = visit(chart == officials  ? 1082
                                 : chart > officials ? 1081
                                                     : 1080,
                                 chart);
        tellPage(asked, 0, 1);
        EXPECT_THAT(places(board), ElementsAre(row)) << chart;
        // Closing the panel keeps the rows of one chart from being read as those of the next.
        SystemOpenUtil::ClosePanel(0);
        frames();
    }
}

TEST_F(Rankings, AGuildIsAsStrongAsAllItsMembers)
{
    const auto& guilds = part<sandbox::GuildServer>();
    // The sandbox needs at least one ranked guild, because front() of an empty list is undefined.
    const sandbox::Guild& first = *guilds.ranked().front();
    // Name and power are computed with the same helpers the game data uses, so the test holds for
    // whichever guild leads.
    EXPECT_EQ(places(visit(1081, guildPower)).front(),
              fmt::format("1 {} {}级 {}", StringHelper::GetShortName(first.name), first.level,
                          guilds.powerOf(first)));
}

TEST_F(Rankings, BeginWithTheCouplesWhoAreMarried)
{
    using sandbox::PeopleServer;
    auto& marriages = part<sandbox::MarriageServer>();
    const auto& people = part<PeopleServer>();
    // Reopens the chart so that it reflects the latest marriage state, checks who must be missing,
    // and returns the leading row.
    const auto names = [&] {
        SystemOpenUtil::ClosePanel(0);
        frames();
        const Lines rows = places(visit(1081, couples));
        // Without this check the Not(Contains) expectations below would pass on an empty chart,
        // and front() would have nothing to return.
        EXPECT_GT(rows.size(), 5) << "others fill the chart";
        for (const char* single : {"温如玉", "叶孤舟"})
            EXPECT_THAT(rows, Not(Contains(HasSubstr(single)))) << "he looks for a partner";
        // The required level comes from the table, and the whole row is searched, so a person who
        // is too young is found in either name column.
        for (const sandbox::Role* person : people.all())
            if (person->level < JsonDB::Get_marriageDB(1)->_married_need_level) {
                EXPECT_THAT(rows, Not(Contains(HasSubstr(person->name)))) << "too young";
            }
        return rows.front();
    };
    marriages.marry(*session().role, *people.find(PeopleServer::Mage), 2081);
    // A new couple leads even with a love of 0, so the first place here doesn't depend on the
    // points added next.
    EXPECT_EQ(names(), "1 云游 苏晚晴 0");
    marriages.addLove(*session().role, 52);
    EXPECT_EQ(names(), "1 云游 苏晚晴 52");
    // Counts the couple once rather than once for each partner. The space before 52 keeps a value
    // such as 152 from matching.
    EXPECT_THAT(places(shown<Ranking3DPanelData>()), Contains(EndsWith(" 52")).Times(1));
    marriages.divorce(*session().role);
    EXPECT_THAT(names(), Not(HasSubstr("云游")));
}

TEST_F(Rankings, AMemberReadsThePlaceOfHisGuildAndAWifeThatOfTheCouple)
{
    using sandbox::PeopleServer;
    sandbox::Role& self = *session().role;
    // The gender is set before the marriage, so the player takes part in it as the wife. Her own
    // place must then be found through the couple, as a member's place is found through the
    // guild's name.
    self.gender = 201;
    self.state<sandbox::Membership>() = {.guild =
                                             part<sandbox::GuildServer>().ranked().front()->name,
                                         .title = sandbox::Membership::Member};
    part<sandbox::MarriageServer>().marry(self, *part<PeopleServer>().find(PeopleServer::Swordsman),
                                          2081);
    for (const int32_t chart : {guildPower, couples}) {
        EXPECT_EQ(read(visit(1081, chart)->label_myRank_lbl->node()), "第1名") << chart;
        SystemOpenUtil::ClosePanel(0);
        frames();
    }
}

TEST_F(Rankings, WhoHasVeryMuchLeadsAndWhoHasNothingIsNotListed)
{
    using namespace sandbox;
    constexpr int32_t mounts = 111, charm = 120, flowersGiven = 121, soulRings = 129, many = 100000;
    constexpr int32_t wingElixir = 8271, seaOfFlowers = 3;
    Role& self = *session().role;
    // Puts a huge number of the first elixir into one growth system; the number passed in selects
    // the system.
    const auto starsOf = [&](int32_t system) { self.state<Growth>().of(system).elixirs[0] = many; };
    const struct {
        int32_t chart;
        std::function<void()> gain;
    } gains[] = {
        {wings, [&] { starsOf(100); }},
        {wings,
         [&] {
             // The elixir count is written straight into the state, so tellPower has to follow
             // before the chart is asked for.
             self.state<Plumage>().elixirs[wingElixir] = many;
             part<WingServer>().tellPower(session());
         }},
        {mounts, [&] { starsOf(200); }},
        {mounts, [&] { self.state<Stable>().level = many; }},
        {soulRings, [&] { starsOf(410); }},
        {pets,
         [&] {
             // The level table gets a row for level 100000 first, since a pet is about to have
             // that level. The second pet is the strong one, so looking at the first alone
             // wouldn't be enough.
             row(JsonDB::pet_levelDBDict, many);
             self.state<Kennel>().pets = {{1, {}}, {2, {.level = many}}};
         }},
        {charm, [&] { self.state<Flowers>().sumCharm = many; }},
        {flowersGiven,
         [&] {
             const Role& mage = *part<PeopleServer>().find(PeopleServer::Mage);
             part<FlowerServer>().giveFrom(self, mage, seaOfFlowers, 100);
         }},
    };
    // The client keeps the rank and value of the latest answer, so they must be read before
    // another chart is asked for.
    const auto ask = [&](int32_t chart) {
        client->GetChartInfo(chart, 0);
        frames();
    };
    // Clears what the player starts with; otherwise the zero ranks below couldn't be expected.
    self.state<Growth>() = {};
    self.state<Kennel>() = {};
    self.state<Flowers>() = {};
    self.state<FeaturePowers>() = {};
    for (const int32_t chart : {wings, pets, soulRings, charm, flowersGiven}) {
        ask(chart);
        EXPECT_EQ(client->mChartMyRank, 0) << chart;
    }
    // The gains add up, as nothing is reset between entries. The second wings entry may therefore
    // start at rank 1 already, and it's the growth of the value that proves its source counts.
    for (const auto& [chart, gain] : gains) {
        ask(chart);
        const int64_t before = client->mChartMyParam;
        gain();
        ask(chart);
        EXPECT_EQ(client->mChartMyRank, 1) << chart;
        EXPECT_GT(client->mChartMyParam, before) << chart;
    }
}

TEST_F(Rankings, ComeTenToAPage)
{
    silenceServer();
    const auto board = visit(1080, power);
    tellPage(power, 0, 10, 3);
    EXPECT_EQ(read(board->label_myRank_lbl->node()), "第3名");
    // Drops the requests made by opening the chart, so that the count below covers the scrolling
    // alone.
    requests();
    board->rows_sv->setOffset({0, 1});
    frames();
    EXPECT_EQ(requests(Id::cReqGetChartInfo).size(), 1);
    // Two rows are fewer than a full page of ten, which marks the end of the chart. The total is
    // 10 + 2 = 12, and the last rank is 12 though its row is the second of its page.
    tellPage(power, 1, 2);
    EXPECT_EQ(places(board).size(), 12);
    EXPECT_EQ(places(board)[11], "12 P11 Guild 12万");
    // Scrolling down once more must ask for nothing, and the wait would also reveal a request that
    // is sent with a delay.
    board->rows_sv->setOffset({0, 1});
    pass(3);
    EXPECT_THAT(requests(Id::cReqGetChartInfo), IsEmpty());
}

TEST_F(Rankings, ALateReplyChangesNothing)
{
    silenceServer();
    const auto board = visit(1080, power);
    // The tab changes to wings while the power chart is still unanswered, so the reply sent next
    // is for a chart the player has left.
    tap("ranking3dpanel/羽翼榜");
    tellPage(power, 0, 3);
    EXPECT_FALSE(board->hide_Content_go->activeInTree());
    tellPage(wings, 0, 0);
    EXPECT_TRUE(board->None_tf->activeInTree());
    // A second answer for the same page replaces the empty state with its two rows.
    tellPage(wings, 0, 2);
    EXPECT_EQ(places(board).size(), 2);
}

TEST_F(Rankings, DetailsBelongToThePlayerWhoWasAskedFor)
{
    const auto param = make<Ranking3DDetailData::OpenParam>();
    param->roleid = 901;
    param->playerName = "叶孤舟";
    param->Roletype = 1;
    SystemOpenUtil::OpenPanel(1233, param);
    frames(10);
    const auto details = shown<Ranking3DDetailData>();
    EXPECT_EQ(read(details->name_lbl->node()), "叶孤舟");
    // Details of another player arrive while the panel is open, and they must not overwrite the
    // name shown.
    client->InfoPlayer(902, "苏晚晴");
    frames(10);
    EXPECT_EQ(read(details->name_lbl->node()), "叶孤舟");

    // Listening has to begin before the click, or a message raised by it would be missed.
    const ValueList friends = hear(LocalMsgType::ADDFRIEND);
    details->ClickAddFriend();
    frames();
    EXPECT_THAT(friends.size(), 0);
    details->ClickTeam();
    frames();
    EXPECT_EQ(requests(Id::C_S_Invite_Group).size(), 1);
}

TEST_F(Rankings, ADragBringsEveryRewardOfAPlaceIntoSight)
{
    constexpr int32_t rewards = 8;
    const auto award = make<DBReward>();
    award->_max_level = 9999;
    for (int32_t i = 0; i < rewards; ++i)
        award->_value.add({4001, 1, 0});
    row(JsonDB::common_front_award_showDBDict, 1)._award = {award};
    const auto panel =
        open<RankAwardPanelData>("rankawardpanel", ValueMap{{"rankNameList", List<Text>{"1"}},
                                                            {"rankAwardList", List<int32_t>{1}}});
    const auto icons = shownRows<PubItemInitData>(
        shownRows<RankAwardItemData>(panel->rankGrid_grid)[0]->itemGrid_grid);
    ASSERT_EQ(icons.size(), rewards);
    // Asks which node lies at the middle of the icon and climbs to the item that owns it. An icon
    // that is clipped or covered thus counts as out of sight, even if it is active.
    const auto isInSight = [&](int32_t icon) {
        const Ref<Node> hit = Ui::nodeAt(sandbox::Finger::middleOf(icons[icon]->node()));
        return hit && hit->above<PubItemInitData>() == icons[icon];
    };
    EXPECT_TRUE(isInSight(0));
    EXPECT_FALSE(isInSight(rewards - 1));
    // The drag starts on an icon, so it also shows that an item under the finger doesn't swallow
    // the movement.
    const Vec2 start = sandbox::Finger::middleOf(icons[3]->node());
    // The finger goes 200 and then 400 to the left and is lifted where it stopped. The first pair
    // is spelled out because the element type of the list is deduced from it.
    for (const auto& [phase, way] : {std::pair(Phase::Began, 0.f),
                                     {Phase::Moved, 200.f},
                                     {Phase::Moved, 400.f},
                                     {Phase::Ended, 400.f}}) {
        Input::feed(Touch{0, phase, start - Vec2{way, 0}});
        frames(1);
    }
    // Gives the list time to come to rest before the last icon is looked for.
    pass(1);
    EXPECT_TRUE(isInSight(rewards - 1));
}

TEST_F(Rankings, AnActivityShowsTheFirstTwenty)
{
    silenceServer();
    const auto panel = open<ActRankPanelData>("actrankpanel", power);
    tellPage(power, 0, 10);
    // A page of another chart comes in between. It must neither add rows nor count as the second
    // page, so two requests and twenty rows remain.
    tellPage(wings, 0, 10);
    tellPage(power, 1, 10);
    EXPECT_EQ(requests(Id::cReqGetChartInfo).size(), 2);
    const auto rows = shownRows<ActRanktiaoData>(panel->grid_grid);
    ASSERT_EQ(rows.size(), 20);
    // Index 19 is row 9 of page 1: 10 * 1 + 9 gives P19, and its rank is one more, 20.
    EXPECT_EQ(read(rows[19]->juesename_lbl->node()), "P19");
    EXPECT_EQ(read(rows[19]->label_toprank_lbl->node()), "20");
}

}
