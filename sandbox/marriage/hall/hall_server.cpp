/*
 * Keeps the notices of those who seek a partner and the record of who follows whom, and answers
 * the client's requests about both. onOpen() ties the requests to their handlers, and a handler
 * that changes something does so before it sends the new list or button, so the answer already
 * shows the change. The notices lie on the home server, while follows, friendship and marriage are
 * read from the roles. What a player may do with another is worked out anew for each answer and is
 * stored nowhere.
 */
#include "sandbox/marriage/hall/hall_server.h"

#include "config/json_db.h"
#include "core/text/parse.h"
#include "engine/base/clock.h"
#include "messages/CommonSpace.h"
#include "messages/MarrySystem.h"
#include "sandbox/main_screen/notice_server.h"
#include "sandbox/marriage/marriage_server.h"
#include "sandbox/social/friends/friend_server.h"
#include "sandbox/social/gifts/flower_server.h"
#include "sandbox/social/people_server.h"
#include "tables/marriageDB.h"

namespace sandbox {

namespace {

constexpr int32_t hallWindow = 102;
// Only 1 is ever compared, so a request with another number is handled as one about followers.
constexpr int32_t followed = 1, followers = 2;

// Gives the button number for a poster as this role sees him: 0 for a stranger, 1 once he is
// followed, 2 for a friend, 3 for the role itself. Friendship is tested before following, so a
// friend who was never followed still gets 2.
int32_t nextStep(const Role& role, int64_t other)
{
    enum Step : int32_t { Follow, Befriend, Propose, None };
    if (role.id == other)
        return None;
    if (role.state<Relations>().to(other) == Relations::Friend)
        return Propose;
    return role.state<Followed>().roles.contains(other) ? Befriend : Follow;
}

Ref<MarrySystem::sOnlineState> presence(bool isOnline)
{
    const auto state = make<MarrySystem::sOnlineState>();
    state->bOnline = isOnline;
    return state;
}

}

void HallServer::onOpen()
{
    answer("marrySystem", 101, &HallServer::tellNotices, Request::Form::Blank);
    answer("marrySystem", 102, &HallServer::post);
    answer("marrySystem", 108, &HallServer::askRelations);
    answer("marrySystem", 109, &HallServer::follow);
    answer("marrySystem", 110, &HallServer::endRelation);
    answer("flower", 105, &HallServer::sendAdmirer, Request::Form::Blank);

    const int64_t now = Clock::unixSeconds();
    // Fills this server's own list, though readers go through notices() to the home server's.
    // Times count back from the opening: 7200 is two hours ago, 90000 is twenty-five.
    notices_ = {
        {PeopleServer::Mage, "愿得一心人，白首不相离。", true, now - 7200},
        {PeopleServer::Swordsman, "仗剑天涯，只缺一个同行的你。", false, now - 300},
        {913, "会射箭，会烤肉，不会说情话。", false, now - 4000},
        {PeopleServer::Dancer, "春风十里，不如你。", false, now - 900},
        {PeopleServer::Veteran, "曾经沧海难为水，除却巫山不是云。", false, now - 600},
        {914, "等一个人，等一场江南烟雨。", false, now - 90000},
    };
}

void HallServer::makeVeteran(Role& role)
{
    for (const int64_t admirer :
         {PeopleServer::Mage, PeopleServer::Dancer, PeopleServer::Swordsman})
        part<PeopleServer>().find(admirer)->state<Followed>().roles.insert(role.id);
    // The assignment replaces the whole set, so afterwards the veteran follows nobody but the
    // dancer.
    role.state<Followed>().roles = {PeopleServer::Dancer};
}

// Looks for a notice alone. Somebody who has married since still counts here, although
// tellNotices() no longer shows him.
bool HallServer::isSeeking(int64_t role) const
{
    return std::ranges::find(notices(), role, &Notice::role) != notices().end();
}

void HallServer::tellNotices(Session& session)
{
    const PeopleServer& people = part<PeopleServer>();
    const auto hall = make<MarrySystem::S_C_MarriageSeekingPanel>();
    for (const Notice& notice : notices()) {
        // Notices of unknown or married posters are passed over but stay in the list, so one shows
        // again if its poster is single later.
        const Role* poster = people.find(notice.role);
        if (!poster || poster->state<Marriage>().isMarried())
            continue;
        const auto info = make<MarrySystem::SeekingInfo>();
        info->ullRoleId = uint64_t(notice.role);
        info->nIsFriend = nextStep(*session.role, notice.role);
        info->strNotice = notice.words;
        info->nPayFlag = notice.isOnTop;
        info->nPostTime = uint64_t(notice.time);
        info->sOnlineState = presence(people.isOnline(notice.role));
        info->PlayerInfo = PeopleServer::facadeOf(*poster);
        hall->listInfo.add(info);
    }
    session.replyToWindow(hallWindow, 2, hall);
}

bool HallServer::pays(Session& session, int32_t moneyType) const
{
    constexpr int32_t diamonds = 2;
    const marriageDB& rules = *JsonDB::Get_marriageDB(1);
    // Every money type but diamonds pays the normal price.
    const auto price = moneyType == diamonds ? rules._up_need : rules._normal_need;
    return take(session, price._key, price._value);
}

// A player has only one notice: a new one takes the place of the old one.
void HallServer::post(Session& session, const MarrySystem::C_S_MarriageSeeking& wish)
{
    constexpr int32_t diamonds = 2;
    const auto result = make<MarrySystem::S_C_MarrySeekingResult>();
    const bool isSingle = !session.role->state<Marriage>().isMarried();
    // The order matters: pays() takes the money, so it comes last. A married player or empty words
    // end the test before anything is charged.
    result->bResult = isSingle && !wish.strLable.empty() && pays(session, wish.nMoneyType);
    session.replyToWindow(hallWindow, 11, result);
    if (!result->bResult)
        return NoticeServer::notice(session, "征婚启事没有发布，请查看余额");
    // The old notice goes only after payment, so a failed attempt leaves it in place. The new one
    // is added at the end with a new time.
    std::erase_if(notices(), [&](const Notice& notice) { return notice.role == session.role->id; });
    notices().push_back(
        {session.role->id, wish.strLable, wish.nMoneyType == diamonds, Clock::unixSeconds()});
    tellNotices(session);
}

void HallServer::follow(Session& session, const MarrySystem::C_S_Attention_Somebody& wish)
{
    const int64_t wanted = BQUtil::ParseInt64(wish.strTargetRoleId);
    if (wanted == session.role->id || !part<PeopleServer>().find(wanted))
        return;
    if (session.role->state<Followed>().roles.insert(wanted).second)
        NoticeServer::notice(session, "已关注对方");
    // Sent even when he was followed already, so that a repeated tap still brings the button up to
    // date.
    tellStep(*session.role, wanted);
}

// Addresses the player by role id and not by session, so other server parts can call it with just
// a role.
void HallServer::tellStep(const Role& role, int64_t poster) const
{
    const auto step = make<MarrySystem::S_C_Attention_Somebody>();
    step->ullRoleId = uint64_t(poster);
    step->nButtonResult = nextStep(role, poster);
    part<PeopleServer>().tell(role.id, windowMessage(hallWindow, 8, step));
}

void HallServer::askRelations(Session& session, const MarrySystem::C_S_Relationship_Panel& wish)
{
    tellRelations(session, wish.nRelationType);
}

void HallServer::endRelation(Session& session, const MarrySystem::C_S_Rem_Relationship& wish)
{
    const int64_t other = BQUtil::ParseInt64(wish.strTargetRoleId);
    // Both types cut a follow, but from opposite ends: type 1 takes the other from the player's
    // set, and otherwise the player is taken from the other's set. Erasing an id that isn't there
    // does nothing, and the list is sent in any case.
    if (wish.nRelationType == followed)
        session.role->state<Followed>().roles.erase(other);
    else if (const Role* follower = part<PeopleServer>().find(other))
        follower->state<Followed>().roles.erase(session.role->id);
    tellRelations(session, wish.nRelationType);
}

void HallServer::tellRelations(Session& session, int32_t type) const
{
    const Role& role = *session.role;
    const auto list = make<MarrySystem::S_C_Relationship_Panel>();
    list->nRelationType = type;
    for (const Role* other : part<PeopleServer>().all()) {
        // Nobody stores his followers, so they are found by asking everyone. One test serves both
        // lists by swapping the two: for type 1 the player is the follower, for type 2 he is the
        // idol.
        const Role &follower = type == followed ? role : *other,
                   &idol = type == followed ? *other : role;
        if (follower.state<Followed>().roles.contains(idol.id))
            list->listRelationship.add(describe(role, *other));
    }
    session.replyToWindow(hallWindow, 7, list);
}

Ref<MarrySystem::Relationship_Data> HallServer::describe(const Role& role, const Role& other) const
{
    // These numbers differ from those in nextStep(): here 0 is befriend, 1 propose and 2 talk. The
    // two must not be mixed, because they go to different messages.
    enum Step : int32_t { Befriend, Propose, Talk };
    const int64_t mate = other.state<Marriage>().mate;
    const bool isFriend = role.state<Relations>().to(other.id) == Relations::Friend;
    // A mate of 0 means unmarried, and both must be so. A friend with mate 913 gets button 2, to
    // talk, and not 1.
    const bool isFree = mate == 0 && role.state<Marriage>().mate == 0;
    const auto person = make<MarrySystem::Relationship_Data>();
    person->ullRoleId = uint64_t(other.id);
    person->ullMateRoleId = uint64_t(mate);
    person->nIntimacy = role.state<Flowers>().intimacy[other.id];
    person->nButtonState = !isFriend ? Befriend : isFree ? Propose : Talk;
    person->sOnlineState = presence(part<PeopleServer>().isOnline(other.id));
    person->PlayerInfo = PeopleServer::facadeOf(other);
    return person;
}

// When the player asks everybody for flowers, a stand-in gives him a rose.
void HallServer::sendAdmirer(Session& session)
{
    constexpr int32_t rose = 1;
    const PeopleServer& people = part<PeopleServer>();
    part<FlowerServer>().giveFrom(*people.find(PeopleServer::Archer), *session.role, rose, 1);
}

}
