/*
 * Sends the client the icons of the day's activities and keeps each player's attack mode in step
 * with his map, camp, team and guild. Icons go out on entering, on a level change and at the start
 * of each day. The attack mode lives in the role's Stance: attackMode is the one in force, and own
 * is the one he waits to get back while another is lent to him. chooseAttackMode, adaptAttackMode
 * and onTick decide on a mode and hand it to changeAttackMode, which stores it and tells the
 * client.
 */
#include "sandbox/main_screen/hud_server.h"

#include "config/json_db.h"
#include "config/table_text.h"
#include "messages/GameActivity.h"
#include "sandbox/guild/guild_server.h"
#include "sandbox/pvp/camps/camp_server.h"
#include "sandbox/server/calendar_server.h"
#include "sandbox/server/event_time.h"
#include "sandbox/social/team/team_server.h"
#include "sandbox/world/land.h"
#include "tables/mapinfoDB.h"

namespace sandbox {

namespace {

constexpr int32_t activitiesFromLevel = 10;

// The icons go out in the order of these rows. A row without a picture still announces its
// function as open but adds no icon to the list.
constexpr struct {
    int32_t function;
    const char* picture;
    bool inGroup;
    int32_t days = 0;  // the length of the event, as on the activity's page; 0 for no count-down
} todaysActivities[] = {
    {20001, "function_seven_days", true},
    {20002, "function_flash_sale", true, 2},
    {20003, "function_podium", true},
    {20004, "function_cornucopia", true},
    {20005, "function_door", true},
    {1135, "function_gift", true},
    {1128, "function_month_card", true},
    {10071, "function_guild", true},
    {10069, "function_expert", true},
    {10070, "function_friend", true},
    {20006, "function_firework", true, 1},
    {10011, "function_packet", true},
    {10093, "function_rare_fashion", true},
    {10016, "function_investment", true},
    {10075, "function_limited_gift", true},
    {10033, "function_gourd", true},
    {10157, "function_fashion", true},
    {10020, "function_egg", true},
    {10012, "function_cornucopia", true},
    {10017, "function_super_wheel", true},
    {10087, "function_draw_hall", true},
    {1142, "function_quiz", true},
    // The main screen itself has the icons of this activity and the next two.
    {10010, nullptr, true},
    {1008611, nullptr, true},
    {1008607, nullptr, false},
};

}

// listActivities puts this icon first, outside the table, because the loop there would also
// announce its function.
static Ref<GameActivity::IconPic> auctionIcon()
{
    const auto icon = make<GameActivity::IconPic>();
    icon->nID = 1160;  // The function opens by its level, so it isn't announced below.
    icon->nPic = "function_auction";
    icon->nPos = 1;
    return icon;
}

void HudServer::onOpen()
{
    answer(Id::cReqChangeAttackMode, &HudServer::chooseAttackMode);
    // The list is sent again each day because icons with a count-down carry the seconds left at
    // the moment of sending.
    part<CalendarServer>().atStart(eachDay, [this](Session& session) { listActivities(session); });
}

void HudServer::onEnter(Session& session)
{
    // The stored mode is sent even though it hasn't changed, since a client that has just
    // connected can't know it.
    changeAttackMode(session, session.role->state<Stance>().attackMode);
    listActivities(session);
}

void HudServer::onLevelChange(Session& session)
{
    listActivities(session);
}

// Each function is announced in a message of its own, while the icons are gathered and sent
// together at the end. Below level 10 nothing is sent at all. From level 10 on, each level change
// sends the whole list again.
void HudServer::listActivities(Session& session)
{
    if (session.role->level < activitiesFromLevel)
        return;
    const auto icons = make<GameActivity::NotifyIconPic>();
    icons->iconList.add(auctionIcon());
    for (const auto& [function, picture, inGroup, days] : todaysActivities) {
        session.reply(Id::cNotifyWindowIcon, 1, function, 1);  // one function, which is open
        if (!picture)
            continue;
        const auto icon = make<GameActivity::IconPic>();
        icon->nID = function;
        icon->nPic = picture;
        icon->nPos = inGroup ? 0 : 1;
        // For a row with 2 days, the icon gets eventSecondsLeft(2). A row with 0 leaves nCountDown
        // at its default.
        if (days > 0)
            icon->nCountDown = eventSecondsLeft(days);
        icons->iconList.add(icon);
    }
    session.replyToWindow(61, 11, icons);
}

// Who has left his guild can't go on sparing its members.
void HudServer::onTick(double)
{
    // Only the mode in force is looked at. If guild mode is waiting in own while the player loses
    // his guild, adaptAttackMode may still bring it back, and the next tick then turns it into
    // peace.
    for (Session* const player : server().players())
        if (player->role->state<Stance>().attackMode == AttackMode::guild &&
            player->role->state<Membership>().guild.empty())
            changeAttackMode(*player, AttackMode::peace);
}

// The map's type is a text of mode numbers. An empty one stands for peace, team, everybody and
// guild. The order matters, because adaptAttackMode falls back on the first mode. Camp is
// therefore added at the end, and just for a role that has a camp.
List<int32_t> HudServer::attackModesOf(const Role& role)
{
    const Text& map = role.state<Whereabouts>().map;
    List<int32_t> modes = TableText::numbers(JsonDB::Get_mapinfoDB(map)->_pk_type);
    if (modes.empty())
        modes = {AttackMode::peace, AttackMode::team, AttackMode::everybody, AttackMode::guild};
    if (CampServer::campOf(role) != 0)
        modes.add(AttackMode::camp);
    return modes;
}

// The list is never empty here, as attackModesOf fills in four modes for a map that names none. So
// all_of can't be true merely for want of modes.
bool HudServer::isOnPeacefulMap(const Role& role)
{
    return std::ranges::all_of(attackModesOf(role).view(),
                               [](int32_t mode) { return mode == AttackMode::peace; });
}

// Suppose he has team mode and comes to a map that allows peace alone: mode becomes peace and own
// keeps team. On the next map that allows team, with his team there, mode is team again and own
// goes back to 0.
void HudServer::adaptAttackMode(Session& session)
{
    const Role& role = *session.role;
    Stance& stance = role.state<Stance>();
    const List<int32_t> modes = attackModesOf(role);
    // An own of 0 means that the mode in force is his own, so that one is taken as the wish to be
    // kept.
    int32_t own = stance.own != 0 ? stance.own : stance.attackMode;
    const bool lacksTeam = own == AttackMode::team && role.state<TeamPlace>().team == 0;
    // A missing team here isn't proof that he has left it, so his home server is asked before the
    // wish for team mode is given up.
    if (lacksTeam && !atHome<TeamServer>().teamOf(role.id))
        own = AttackMode::peace;  // he has left his team meanwhile
    // The order decides. A camp overrides any wish, a team that is elsewhere gives peace for the
    // time being, then his own mode counts if the map allows it, and last comes the map's first
    // mode.
    const int32_t mode = CampServer::campOf(role) != 0 ? AttackMode::camp
                         : lacksTeam                   ? AttackMode::peace
                         : modes.contains(own)         ? own
                                                       : modes[0];
    // The wish is kept just while it differs from the mode in force. This must be stored even when
    // the mode itself stays the same and no message goes out.
    stance.own = mode == own ? 0 : own;
    if (mode != stance.attackMode)
        changeAttackMode(session, mode);
}

// Guild mode without a guild is refused with words, while a mode that the map doesn't allow is
// dropped silently.
void HudServer::chooseAttackMode(Session& session, int32_t mode)
{
    if (mode == AttackMode::guild && session.role->state<Membership>().guild.empty())
        return session.refuse("加入帮会后才能使用帮会模式");
    const List<int32_t> modes = attackModesOf(*session.role);
    if (!modes.contains(mode))
        return;
    Stance& stance = session.role->state<Stance>();
    // If own isn't allowed on this map, or a camp lends the mode, the choice holds for the stay
    // and own survives it. If own is allowed, as when team mode waits for his team, the new choice
    // replaces it.
    if (CampServer::campOf(*session.role) == 0 && modes.contains(stance.own))
        stance.own = 0;  // this map lends him none, so he has chosen another mode of his own
    changeAttackMode(session, mode);
}

// Leaves own alone, so a caller that lends or gives back a mode must set own itself.
void HudServer::changeAttackMode(Session& session, int32_t mode)
{
    session.role->state<Stance>().attackMode = mode;
    session.reply(Id::cResChangeAttackMode, mode);
}

}
