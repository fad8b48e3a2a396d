/*
 * Runs three offers, whose state is kept in the role's Offers. A payment makes the road claimable;
 * then either claimRoad ends it, once its tasks are done, or onTick does, when its time has run
 * out. The tool trades items for times and times for rewards, and tells the new count after each
 * request. The title isn't asked for: onTick looks whether the player owns all the pieces, and
 * awards it.
 */
#include "sandbox/activities/offers/timed_offer_server.h"

#include "config/json_db.h"
#include "core/global.h"
#include "engine/base/clock.h"
#include "messages/GameActivity2.h"
#include "messages/Misc.h"
#include "protocol/records/ghost.h"
#include "sandbox/actors/character_server.h"
#include "sandbox/growth/fashion/fashion_server.h"
#include "sandbox/growth/titles/title_server.h"
#include "sandbox/items/belongings_server.h"
#include "sandbox/main_screen/notice_server.h"
#include "sandbox/server/event_time.h"
#include "sandbox/social/mail/mail_server.h"
#include "sandbox/world/land.h"
#include "tables/CrackToolDB.h"
#include "tables/flyUpRoad_confDB.h"
#include "tables/titleDB.h"
#include "ui/kit/attribute_lines.h"

namespace sandbox {

static constexpr int32_t roadGrade = 4401, miscWindow = 2009, toolItem = 1003, fashionTitle = 1020;

// The pieces of fashion that win a title together, and where the player gets each of them.
static constexpr struct {
    int32_t piece, function;
    const char* way;
} bestFashion[] = {
    {1002, 1119, "登录豪礼"}, {2005, 1026, "商城"}, {3003, 1026, "商城"}, {4002, 1026, "商城"}};

// `done` may exceed `needed`. tellRoad caps it for the client, while canClaimRoad compares it as
// it is.
struct RoadTask {
    int32_t done, needed;
};

// Returns the tasks of the road to flying up, in the order in which the client expects them.
static std::array<RoadTask, 2> roadTasks(const Role& role)
{
    // The first task is to reach a level, the second to slay a number of monsters. Rows 1 and 2 of
    // the table hold their goals.
    const int32_t slain = role.state<TimedOfferServer::Offers>().monstersSlain;
    return {{{role.level, JsonDB::Get_flyUpRoad_confDB(1)->_param},
             {slain, JsonDB::Get_flyUpRoad_confDB(2)->_param}}};
}

void TimedOfferServer::onOpen()
{
    answer("misc", 116, &TimedOfferServer::tellRoad);
    answer("misc", 117, &TimedOfferServer::claimRoad);
    answer("CrackTool", 100, &TimedOfferServer::tellTimes);
    answer("CrackTool", 200, &TimedOfferServer::addTimes);
    answer("CrackTool", 300, &TimedOfferServer::useTool);
    answer("GameActivity", 1048, &TimedOfferServer::tellFashion);
}

void TimedOfferServer::makeVeteran(Role& role)
{
    role.state<Offers>().monstersSlain = 100;
}

void TimedOfferServer::onEnter(Session& session)
{
    // The flag is part of the role's state. Without this reset, a player who comes back might not
    // get the icon again.
    session.role->state<Offers>().isRoadShown = false;
    showRoad(session);
}

void TimedOfferServer::onLevelChange(Session& session)
{
    showRoad(session);
}

void TimedOfferServer::showRoad(Session& session)
{
    constexpr int32_t fromLevel = 80, openFor = 9000;
    Offers& offers = session.role->state<Offers>();
    // The exchange must come last, so that the flag is set only if the offer is really sent. A
    // player of level 79 leaves it false, and so gets the icon when he reaches level 80.
    if (session.role->level < fromLevel || offers.road == Over ||
        std::exchange(offers.isRoadShown, true))
        return;
    const auto offer = make<Misc::s_c_flyUpRoad_cd>();
    offer->cd = offerSecondsLeft(offers.roadEnd, openFor);
    session.replyToWindow(miscWindow, 21, offer);
}

void TimedOfferServer::onTick(double seconds)
{
    // Ends a road that was paid for but not claimed in time, and mails its award, whether or not
    // the tasks are done. An end of 0 must be left out, since it would count as long past.
    for (Session* session : server().players())
        if (Offers& offers = session->role->state<Offers>();
            offers.road == ToClaim && offers.roadEnd != 0 &&
            offers.roadEnd <= Clock::unixSeconds()) {
            // The road must be over before the next tick, or the award would be mailed again.
            endRoad(*session);
            part<MailServer>().sendUnclaimed(*session->role, "飞升之路",
                                             Global::GetGlobalConfig("FlyUpRoad_Award"));
        }
    for (Session* session : server().players())
        awardTitle(*session);
}

// Looks at each tick, so the title comes no matter how the player got the last piece. The check
// for the title comes first and stops a second award, which relies on the title being among the
// owned ones afterwards. The panel is then told anew, so that it shows the title as won.
void TimedOfferServer::awardTitle(Session& session)
{
    const auto& pieces = session.role->state<Wardrobe>().pieces;
    if (!session.role->state<Titles>().owned.contains(fashionTitle) &&
        std::ranges::all_of(bestFashion, [&](auto& one) { return pieces.contains(one.piece); })) {
        part<TitleServer>().award(session, *JsonDB::titleDBDict.get(fashionTitle));
        tellFashion(session);
    }
}

void TimedOfferServer::onKill(Session& session, const Thing& monster)
{
    // Gathered plants are reported here too.
    if (monster.type == InterMsg::InterGhost::GHOST_TYPE_MONSTER)
        ++session.role->state<Offers>().monstersSlain;
}

void TimedOfferServer::onPayment(Session& session, int32_t grade)
{
    // This only marks the road as paid. The award waits for claimRoad, or for the end of the
    // offer.
    if (grade == roadGrade)
        session.role->state<Offers>().road = ToClaim;
}

void TimedOfferServer::tellRoad(Session& session)
{
    const auto told = make<Misc::s_c_flyUpRoad_data>();
    told->state = session.role->state<Offers>().road;
    // Progress is capped at the goal: if 100 monsters were needed, 130 slain would be told as 100.
    for (const auto& [done, needed] : roadTasks(*session.role))
        told->finishList.add(std::min(done, needed));
    session.replyToWindow(miscWindow, 22, told);
}

// Has three outcomes. A road that is paid for and done gives its award, one that is paid for but
// not done is refused with a hint, and in the other states nothing is given. The client hears the
// current state in each case.
void TimedOfferServer::claimRoad(Session& session)
{
    if (canClaimRoad(*session.role)) {
        // Ending the road first means that a repeated request finds it over and gets nothing.
        endRoad(session);
        give(session, Global::GetGlobalConfig("FlyUpRoad_Award"));
        // This is the message of showRoad with no time filled in. The client is expected to take
        // the icon away after it.
        session.replyToWindow(miscWindow, 21, make<Misc::s_c_flyUpRoad_cd>());
    } else if (session.role->state<Offers>().road == ToClaim)
        session.refuse("请先完成飞升任务");
    tellRoad(session);
}

bool TimedOfferServer::canClaimRoad(const Role& role)
{
    return role.state<Offers>().road == ToClaim &&
           std::ranges::all_of(roadTasks(role),
                               [](const RoadTask& task) { return task.done >= task.needed; });
}

// Beside its items, the road gives fight power, which the player keeps.
void TimedOfferServer::endRoad(Session& session)
{
    session.role->state<Offers>().road = Over;
    // The entry is set and not added to, so the same power can't pile up under this key.
    session.role->state<FeaturePowers>().byFeature["road to flying up"] =
        Attributes(Global::GetGlobalConfig("FlyUpRoad_Attr")).fightPower();
    // Must follow the change of the power, so that the client is told the new value.
    part<CharacterServer>().tellAttributes(session);
}

void TimedOfferServer::tellTimes(Session& session)
{
    const auto told = make<CrackTool::S_C_OpenPanel>();
    told->nNum = session.role->state<Offers>().toolTimes;
    session.replyToWindow(2037, 1, told);
}

// Trades one item for one more time. If the player has none, the count stays as it is, and he is
// told why.
void TimedOfferServer::addTimes(Session& session)
{
    if (take(session, toolItem, 1))
        ++session.role->state<Offers>().toolTimes;
    else
        NoticeServer::notice(session, "百宝令不足");
    tellTimes(session);
}

void TimedOfferServer::useTool(Session& session, const CrackTool::C_S_ReceiveReward& wish)
{
    int32_t& times = session.role->state<Offers>().toolTimes;
    // The row is null for an id that the table doesn't hold. Such a wish costs no time and gives
    // nothing, and the client just hears the unchanged count.
    const auto row = JsonDB::CrackToolDBDict.get(wish.nId);
    if (times < 1)
        NoticeServer::notice(session, "可用次数不足");
    else if (row) {
        --times;
        give(session, row->_itemId, row->_num);
    }
    tellTimes(session);
}

// Sends the title and its pieces, each with state 1 if the player owns it and 0 if not. It answers
// the client's request, and also follows the award of the title.
void TimedOfferServer::tellFashion(Session& session)
{
    const auto told = make<GameActivity2::S_C_UnderOnePanel>();
    told->nTitleId = fashionTitle;
    told->nState = session.role->state<Titles>().owned.contains(fashionTitle);
    told->nRemainTime = eventSecondsLeft(2);
    for (const auto& [piece, function, way] : bestFashion) {
        const auto fashion = make<GameActivity2::UnderOneFashion>();
        fashion->nFashionId = piece;
        fashion->nState = session.role->state<Wardrobe>().pieces.contains(piece);
        fashion->nFuncId = function;
        fashion->sDesc = Text(way);
        told->list.add(fashion);
    }
    session.replyToWindow(61, 157, told);
}

}
