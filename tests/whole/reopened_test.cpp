#include "actors/hero/player3d_main.h"
#include "engine/widgets/label.h"
#include "engine/widgets/scroll.h"
#include "protocol/records/character.h"
#include "sandbox/activities/welfare/gift_server.h"
#include "sandbox/guild/guild_server.h"
#include "sandbox/items/belongings_server.h"
#include "sandbox/server/calendar_server.h"
#include "sandbox/social/friends/friend_server.h"
#include "sandbox/social/gifts/flower_server.h"
#include "sandbox/social/mail/mail_server.h"
#include "sandbox/social/people_server.h"
#include "sandbox/social/red_packets/lucky_packet_server.h"
#include "sandbox/social/team/team_server.h"
#include "sandbox/tour/finger.h"
#include "settings/functions/system_open_util.h"
#include "tables/bigdealDB.h"
#include "tables/itemdefDB.h"
#include "tables/system_openDB.h"
#include "tests/whole/opened.h"
#include "tests/whole/sight.h"
#include "tests/whole/spent_day.h"
#include "ui/kit/kept_pages.h"
#include "ui/panels/ui_manager.h"
#include "ui/widgets/frame_animation.h"
#include "world/map/display_map.h"

#include <random>
#include <regex>

using namespace sandbox;

namespace {

// An open panel must show what it shows when it is opened anew. Exceptions by design stand here.
struct Reopened : Opened {
    Reopened()
    {
        constexpr int32_t meditation = 1199;  // an idle hero would sit down and gain experience
        row(JsonDB::system_openDBDict, meditation)._t_level_active = INT32_MAX;
        // Otherwise the main screen would put on and use new items by itself.
        replace("DressEquipTipData", "use");
        // Otherwise the hero might get into these fights, and his pet would win them behind a page.
        for (const int32_t fight : {8, 12})
            row(JsonDB::bigdealDBDict, fight)._Starting_time = "24:00";
    }

    static void closeAll()
    {
        UIManager::CloseAll();
        pass(0.5);
    }
    static Sight open(int32_t function)
    {
        SystemOpenUtil::OpenPanel(function);
        frames(150);  // long lists fill frame by frame
        return Sight::ofWindows();
    }

    static bool staysAsItWas(int32_t function)
    {
        constexpr int32_t quiz = 1142;  // each opening begins it anew
        // An open chart isn't brought up to date.
        constexpr int32_t rankings[] = {1059, 1080, 1081};
        constexpr int32_t mail = 1056;  // each opening shows the next unread mail
        return function == quiz || std::ranges::count(rankings, function) || function == mail;
    }

    // An open panel hears of all that happens, so it shows what a newly opened one shows.
    static void expectNewsIn(
        const List<int32_t>& functions, const std::function<void()>& happen,
        const std::function<void(int32_t function)>& prepare = [](int32_t) {})
    {
        for (const int32_t function : functions) {
            closeAll();
            prepare(function);
            if (open(function).empty())
                continue;
            happen();
            frames(150);
            const Sight before = Sight::ofWindows();
            closeAll();
            const Sight after = open(function);
            if (!staysAsItWas(function)) {
                EXPECT_THAT(before.differenceTo(after), testing::IsEmpty())
                    << "function " << function;
            }
        }
    }

    void itemsComeAndGo()
    {
        auto& belongings = part<BelongingsServer>();
        const List<int32_t> types = JsonDB::itemdefDBDict.keys();
        for (int deed = 0; deed < 12; ++deed) {
            const int32_t type = types[int32_t(chance() % uint32_t(types.size()))];
            const int32_t count = int32_t(chance() % 20) + 1;
            if (chance() % 2)
                belongings.add(session(), type, count);
            else
                belongings.subtract(session(), type, count);
            frames(2);
        }
    }

    // Founds a guild with a deputy who stays in it. He ranks above the members who come and go.
    void foundGuild()
    {
        constexpr int64_t deputy = PeopleServer::Swordsman;
        auto& guilds = part<GuildServer>();
        guilds.dismiss(*guilds.guildOf(deputy), deputy);
        Guild& guild = guilds.found(session().role->id, "【1服】白鹿书院");
        guilds.admit(guild, deputy);
        guilds.setTitle(guild, deputy, Membership::SecondLeader);
    }
    // Another player joins the guild, or is expelled from it if he is a member already. Others
    // write to the player, send him a flower and a red packet, and invite him to a team.
    void othersAct()
    {
        using enum PeopleServer::StandIn;
        constexpr int32_t rose = 1;
        const int64_t own = session().role->id;
        auto& guilds = part<GuildServer>();
        Guild& guild = *guilds.guildOf(own);
        if (guilds.guildOf(Novice))
            guilds.dismiss(guild, Novice);
        else {
            guilds.apply(guild, Novice);
            frames(2);
            guilds.admit(guild, Novice);
            guilds.setTitle(guild, Novice, Membership::Elder);
        }
        frames(2);

        const int64_t other = std::array<int64_t, 3>{Mage, Archer, Dancer}[chance() % 3];
        part<FriendServer>().askFriendship(other, own);
        part<FriendServer>().whisper(other, own, "在吗？");
        part<FlowerServer>().giveFrom(*part<PeopleServer>().find(other), *session().role, rose, 1);
        part<LuckyPacketServer>().put(LuckyPacketServer::OfWorld, 20, 5);
        part<TeamServer>().invite(other, own);
    }

    std::mt19937 chance{7};
};

TEST_F(Reopened, EachFunctionShowsWhatItShowedWhenItWasOpen)
{
    expectNewsIn(JsonDB::system_openDBDict.keys(), [this] { itemsComeAndGo(); });
}

TEST_F(Reopened, EachOpenFunctionShowsWhatOthersHaveDone)
{
    foundGuild();
    expectNewsIn(JsonDB::system_openDBDict.keys(), [this] { othersAct(); });
}

// A player opens a panel on a slow line and closes it at once. The answers come when it is closed,
// or when he has opened it again.
TEST_F(Reopened, LateRepliesOpenNothingAndChangeNothing)
{
    constexpr double late = 1;
    foundGuild();
    for (const int32_t function : JsonDB::system_openDBDict.keys()) {
        server->latency = late;
        SystemOpenUtil::OpenPanel(function);
        pass(late / 4);
        const bool opensUnasked = !Sight::ofWindows().empty();
        closeAll();
        pass(2 * late);
        if (opensUnasked) {
            EXPECT_THAT(Sight::ofWindows().differenceTo({}), testing::IsEmpty())
                << "function " << function << " is open again";
        }
        closeAll();

        SystemOpenUtil::OpenPanel(function);
        pass(late / 4);
        UIManager::CloseAll();
        pass(late / 4);
        SystemOpenUtil::OpenPanel(function);
        othersAct();
        pass(3 * late);
        server->latency = 0;
        frames(150);
        const Sight before = Sight::ofWindows();
        closeAll();
        const Sight after = open(function);
        closeAll();
        if (!staysAsItWas(function)) {
            EXPECT_THAT(before.differenceTo(after), testing::IsEmpty()) << "function " << function;
        }
    }
}

// An open panel must show at once what opens at the level that its player has just gained.
struct GainedLevels : Reopened, testing::WithParamInterface<int> {
    // Returns whether the function opens at the entry that suits the player's level. An open page
    // stays at the entry that he is looking at.
    static bool opensAtHisLevel(int32_t function)
    {
        constexpr int32_t growth = 1038, bosses[] = {1103, 1236}, arena = 120301, ladder = 133708;
        return function == growth || std::ranges::count(bosses, function) || function == arena ||
               function == ladder;
    }
};

TEST_P(GainedLevels, ShowInEachOpenFunction)
{
    const int32_t own = hero().mLevel;
    const List<int32_t> functions = functionsOf(GetParam());
    functions.removeIf(opensAtHisLevel);
    expectNewsIn(
        functions, [&] { reachLevel(own); },
        [&](int32_t function) {
            const auto& gate = row(JsonDB::system_openDBDict, function);
            reachLevel(std::clamp(gate._t_level_active, 1, own));
        });
}

// A player has used up his day and leaves a page open at midnight. The page must show all that the
// new day brings, though the server tells it nothing unasked, and must stay where he was in it.
struct SpentDays : Reopened, testing::WithParamInterface<int> {
    SpentDays()
    {
        part<CalendarServer>().isQuiet = true;
        foundGuild();
    }

    // Returns whether the function belongs to the auction. Its goods come and go all night, and the
    // player looks for new ones himself.
    static bool isAuction(int32_t function)
    {
        constexpr int32_t pages[] = {1160, 1274, 1276};
        return std::ranges::count(pages, function);
    }
    // Opens the function, goes to its second tab, and scrolls its lists down.
    static Sight lookAround(int32_t function)
    {
        open(function);
        if (const auto tabs = inWindows<PageTab>(); tabs.size() > 1) {
            tap(tabs[1]->node());
            frames(60);
        }
        for (const Ref<ScrollView>& list : inWindows<ScrollView>()) {
            list->moveBy({-50, 50});
            list->confine(true);
        }
        return Sight::ofWindows();
    }
    static Lines placesInLists()
    {
        Lines places;
        for (const Ref<ScrollView>& list : inWindows<ScrollView>())
            places.push_back(fmt::format("{} {}", list->node()->name(),
                                         std::lround(list->node()->localPosition().y)));
        return places;
    }
    template<class Part>
    static List<Ref<Part>> inWindows()
    {
        const List<Ref<Part>> parts;
        for (const char* windows : {"UI/Windows", "UI/BqWindowMgr"})
            parts.addAll(findNode(windows)->allBelow<Part>());
        return parts;
    }

    void passMidnightIn(int32_t function)
    {
        closeAll();
        open(function);
        // By then, an offer that the panel has made for an hour is over.
        HeldClock::turnTo(22, 0, 0);
        pass(1);
        closeAll();
        spendTheDay(*session().role);
        if (staysAsItWas(function) || isAuction(function) || lookAround(function).empty())
            return;
        const Lines places = placesInLists();
        passMidnight();
        // Also a quiet server tells what the player owns.
        part<BelongingsServer>().onEnter(session());
        part<MailServer>().onEnter(session());
        frames(30);
        const Sight before = Sight::ofWindows();
        if (before.empty())
            return;  // the page has closed itself
        EXPECT_EQ(placesInLists(), places) << "function " << function;
        closeAll();
        EXPECT_THAT(before.differenceTo(lookAround(function)), testing::IsEmpty())
            << "function " << function;
    }
};

TEST_P(SpentDays, BeginAnewInEachOpenFunction)
{
    for (const int32_t function : functionsOf(GetParam()))
        passMidnightIn(function);
}

// What the player does in a panel must show there at once, as when the panel is opened anew.
struct OwnDeeds : Reopened, testing::WithParamInterface<int> {
    OwnDeeds() { part<CalendarServer>().isQuiet = true; }

    // Returns whether the button's page opens at what can be claimed or worked on first. While it
    // is open, it stays at what the player has just done.
    static bool leadsElsewhere(const Text& path)
    {
        constexpr std::string_view deeds[] = {"slavemineplayer(Clone)/join_btn", "/recast_btn",
                                              "/personAwards/claim_btn"};
        return std::ranges::any_of(deeds, [&](auto deed) { return path.ends_with(deed); });
    }
    static bool isDeed(const Request& request)
    {
        return !request.system.empty() || request.id == Id::cReqBagUseItem ||
               request.id == Id::cReqUndressItem;
    }
    // Presses the button, and agrees if asked. What the last press has won may still cover it, so
    // the player closes that first. Returns whether a request went to the server.
    bool press(const Text& path)
    {
        for (const char* won : {"unlockpanel(Clone)/bg_btn", "treasurehuntgetitempanel/exit_btn"})
            if (const Ref<Node> seen = shown(won))
                tap(seen);
        const Ref<Node> pressed = buttonAt(path);
        if (!pressed)
            return false;
        requests();
        place_ = Finger::middleOf(pressed);
        tap(pressed);
        frames(20);
        if (const Ref<Node> agree = shown("normal_go/RButton_btn")) {
            tap(agree);
            frames(20);
        }
        pass(path.ends_with("match_btn") ? 5 : 2);  // until opponents are found
        if (DisplayMap::mTarget)
            // Otherwise he would go on for days with what the button has sent him to do.
            DisplayMap::mTarget->StopAutoMove();
        return std::ranges::any_of(requests(), isDeed);
    }
    // What the button has begun may go on by itself, until the player presses the button that has
    // taken its place.
    void endWhatGoesOn()
    {
        Ref<Node> button = Ui::nodeAt(place_);
        while (button && !isButton(button))
            button = button->parent();
        if (button && length(Finger::middleOf(button) - place_) < 1)
            tap(button);
    }
    // Presses the button until it works, for some seconds at most. A wheel may still turn before,
    // or a new look may cover the button.
    bool pressAgain(const Text& path)
    {
        if (!buttonAt(path))
            endWhatGoesOn();
        const auto isCovered = [&path] {
            const Ref<Node> window = findNode("UI/Windows" + path),
                            page = findNode("UI/BqWindowMgr" + path);
            return (window && window->activeInTree()) || (page && page->activeInTree());
        };
        for (int tries = 0; tries < 6; ++tries) {
            if (press(path))
                return true;
            if (!isCovered())
                return false;
            pass(1);
        }
        return false;
    }
    // Returns what the windows show when the last request has been answered. A wheel must stand
    // still by then, and what goes on by itself must have ended.
    Sight answeredAfter(const Text& path)
    {
        until([this] {
            frames(2);
            return std::ranges::none_of(requests(), isDeed);
        });
        if (path.ends_with("/draw_btn") || path.ends_with("/automatic"))
            pass(8);
        return Sight::ofWindows();
    }
    // Returns whether the button is grey, because it can't be pressed again yet.
    static bool isResting(const Text& path)
    {
        const Ref<Node> pressed = buttonAt(path);
        return pressed && std::ranges::any_of(pressed->allBelow<Sprite>().view(), &Sprite::grey);
    }

private:
    Vec2 place_;  // of the button that was pressed last
};

TEST_P(OwnDeeds, ShowAtOnceAndTheNextPressWorks)
{
    std::set<Text> pressed;
    for (const int32_t function : functionsOf(GetParam())) {
        closeAll();
        // Otherwise a reward for time online might fall due at any moment.
        part<GiftServer>().skipOnlineTime(session(), 86400);
        Sight fresh = open(function);
        for (const auto& [path, _] : buttonsOfWindows()) {
            if (!pressed.insert(path).second)
                continue;
            if (!buttonAt(path)) {
                closeAll();
                fresh = open(function);
            }
            if (!press(path))
                continue;
            const bool worksAgain = isResting(path) || pressAgain(path);
            const Sight now = answeredAfter(path);
            closeAll();
            if (hasLeft()) {
                comeHome();
                continue;
            }
            const Sight anew = open(function);
            if (!staysAsItWas(function) && !leadsElsewhere(path)) {
                const Text place = fmt::format("{} {}", function, path);
                EXPECT_THAT(now.missedNews(fresh, anew), testing::IsEmpty()) << place;
                const bool hasDone = !fresh.differenceTo(anew).empty();
                EXPECT_FALSE(hasDone && !worksAgain && press(path)) << place << " is dead by then";
            }
            closeAll();
            fresh = open(function);
        }
        closeAll();
    }
}

INSTANTIATE_TEST_SUITE_P(Part, GainedLevels, Opened::inParts(), testing::PrintToStringParamName());
INSTANTIATE_TEST_SUITE_P(Part, SpentDays, Opened::inParts(), testing::PrintToStringParamName());
INSTANTIATE_TEST_SUITE_P(Part, OwnDeeds, Opened::inParts(), testing::PrintToStringParamName());

}
