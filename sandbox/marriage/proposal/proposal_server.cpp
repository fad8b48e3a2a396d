/*
 * Keeps the proposals that await an answer in pending_ and settles each of them once. propose()
 * adds one if obstacle() has nothing against it; an answer, a withdrawal, a departure or its age
 * removes it through taken(), and end() then tells both. Since obstacle() turns down whoever is
 * part of a pending proposal, a player is in one at most. The ring is only checked at first and is
 * taken on acceptance. divorce() stands apart from all this and works on the marriage itself.
 */
#include "sandbox/marriage/proposal/proposal_server.h"

#include "config/json_db.h"
#include "core/text/parse.h"
#include "messages/CommonSpace.h"
#include "messages/MarrySystem.h"
#include "sandbox/items/belongings_server.h"
#include "sandbox/main_screen/notice_server.h"
#include "sandbox/marriage/marriage_server.h"
#include "sandbox/marriage/wedding/wedding_server.h"
#include "sandbox/social/friends/friend_server.h"
#include "sandbox/social/gifts/flower_server.h"
#include "sandbox/social/mail/mail_server.h"
#include "sandbox/social/people_server.h"
#include "tables/marriageDB.h"

#include <fmt/format.h>

namespace sandbox {

static constexpr int32_t proposalWindow = 102;

// other is the one whom the receiver gets to see: the suitor is shown his beloved in message 15,
// and she is shown the suitor in message 3.
static Bytes announcement(const Role& other, const MarrySystem::ProposeInfo& words,
                          int32_t intimacy, bool isOwn)
{
    const auto info = make<MarrySystem::ProposeInfo>();
    info->PlayerInfo = PeopleServer::facadeOf(other);
    info->strLable = words.strLable;
    info->nRingID = words.nRingID;
    info->nIntimacy = intimacy;
    info->nCountDown = ProposalServer::patience;
    if (!isOwn) {
        const auto received = make<MarrySystem::S_C_RecPropose>();
        received->RecInfo = info;
        return windowMessage(proposalWindow, 3, received);
    }
    const auto sent = make<MarrySystem::S_C_SendProposeInfo>();
    sent->RecInfo = info;
    return windowMessage(proposalWindow, 15, sent);
}

static bool isOffered(const marriageDB& rules, int32_t ring)
{
    for (const DBVector3& offered : rules._ring)
        if (offered._value_x == ring)
            return true;
    return false;
}

void ProposalServer::onOpen()
{
    answer("marrySystem", 103, &ProposalServer::propose);
    answer("marrySystem", 104, &ProposalServer::answerSuitor);
    answer("marrySystem", 112, &ProposalServer::divorce, Request::Form::Message);
    answer("marrySystem", 116, &ProposalServer::withdraw, Request::Form::Blank);
}

void ProposalServer::propose(Session& session, const MarrySystem::C_S_SendPropose& request)
{
    const PeopleServer& people = part<PeopleServer>();
    const Role& suitor = *session.role;
    const MarrySystem::ProposeInfo& words = *request.SendInfo;
    const Role* beloved = people.find(BQUtil::ParseInt64(words.PlayerInfo->strRoleID));
    const Text refusal = obstacle(suitor, beloved, words.nRingID);
    const auto result = make<MarrySystem::S_C_SendPropose>();
    result->bResult = refusal.empty();
    // The client gets a result in either case; the reason for a refusal follows as a notice.
    session.replyToWindow(proposalWindow, 12, result);
    if (!refusal.empty())
        return NoticeServer::notice(session, refusal);

    // beloved can't be null from here on, because obstacle() returns a refusal for that.
    pending_.push_back({suitor.id, beloved->id, words.nRingID});
    const int32_t intimacy = suitor.state<Flowers>().intimacy[beloved->id];
    session.sendMessages(announcement(*beloved, words, intimacy, true));
    people.tell(beloved->id, announcement(suitor, words, intimacy, false));
}

// Returns the first reason against the proposal, or an empty text if there is none. The check for
// null has to stay first, as the later ones dereference beloved.
Text ProposalServer::obstacle(const Role& suitor, const Role* beloved, int32_t ring) const
{
    if (!beloved || beloved->id == suitor.id || !part<PeopleServer>().isOnline(beloved->id))
        return "对方不在线";
    if (!PeopleServer::isStandIn(beloved->id) && !part<PeopleServer>().sessionOf(beloved->id))
        return "对方在另一个服务器上，见面再求婚吧";
    if (suitor.state<Marriage>().isMarried() || beloved->state<Marriage>().isMarried())
        return "你们之中有人已经成婚";
    for (const Proposal& other : pending_)
        if (other.isOf(suitor.id) || other.isOf(beloved->id))
            return "还有一份求婚在等待答复";
    const marriageDB& rules = *JsonDB::Get_marriageDB(1);
    // The lower level decides: of 120 and 50, the 50 is compared.
    if (std::min(suitor.level, beloved->level) < rules._married_need_level)
        return fmt::format("双方达到{}级才能结为仙侣", rules._married_need_level);
    if (suitor.state<Relations>().to(beloved->id) != Relations::Friend)
        return "先成为好友，才能求婚";
    if (suitor.state<Flowers>().intimacy[beloved->id] < rules._need_intimacy)
        return "亲密度达到" + std::to_string(rules._need_intimacy) + "才能求婚，送花可以增进感情";
    if (!isOffered(rules, ring) || suitor.state<Belongings>().count(ring) < 1)
        return "求婚需要一枚戒指";
    return "";
}

void ProposalServer::answerSuitor(Session& session, const MarrySystem::C_S_ProposeResult& decision)
{
    const int64_t suitor = BQUtil::ParseInt64(decision.strTargetRoleID);
    // The beloved must be the one who answers, so nobody can decide on a proposal made to somebody
    // else. Nothing is found if it has ended in the meantime.
    const std::optional<Proposal> proposal = taken([&](const Proposal& one) {
        return one.suitor == suitor && one.beloved == session.role->id;
    });
    if (!proposal)
        return NoticeServer::notice(session, "这份求婚已经结束了");
    // Only 1 means yes; any other result counts as a refusal.
    if (decision.nResult == 1)
        accept(*proposal);
    else
        end(*proposal, session.role->name + "婉言谢绝了求婚");
}

// The caller has already removed the proposal from pending_. The suitor's session is used without
// a check, which relies on onLeave() ending his proposals when he goes.
void ProposalServer::accept(const Proposal& proposal)
{
    const PeopleServer& people = part<PeopleServer>();
    const Role &suitor = *people.find(proposal.suitor), &beloved = *people.find(proposal.beloved);
    // He may have lost the ring since he proposed. Then nobody gets married, and both hear why.
    if (!take(*people.sessionOf(proposal.suitor), proposal.ring, 1))
        return end(proposal, "求婚的戒指不见了");
    part<MarriageServer>().marry(suitor, beloved, proposal.ring);
    end(proposal, "恭喜" + suitor.name + "与" + beloved.name + "结为仙侣");
}

void ProposalServer::withdraw(Session& session)
{
    if (const auto proposal =
            taken([&](const Proposal& one) { return one.suitor == session.role->id; }))
        end(*proposal, session.role->name + "收回了求婚");
}

void ProposalServer::end(const Proposal& proposal, const Text& news)
{
    for (const int64_t role : {proposal.suitor, proposal.beloved})
        if (Session* session = part<PeopleServer>().sessionOf(role)) {
            session->replyToWindow(proposalWindow, 16);
            NoticeServer::notice(*session, news);
        }
}

// Removes the first proposal that fits and returns it, or nothing. It is copied before erase(),
// which would leave found invalid. Callers that mean several call it in a loop.
std::optional<ProposalServer::Proposal>
ProposalServer::taken(const std::function<bool(const Proposal&)>& isMeant)
{
    const auto found = std::ranges::find_if(pending_, isMeant);
    if (found == pending_.end())
        return {};
    const Proposal proposal = *found;
    pending_.erase(found);
    return proposal;
}

void ProposalServer::onTick(double seconds)
{
    constexpr double standInsThought = 4;
    for (Proposal& proposal : pending_)
        proposal.age += seconds;
    // Each round searches afresh, so removing a proposal can't upset an iteration over pending_.
    while (const auto proposal = taken([](const Proposal& one) {
               return PeopleServer::isStandIn(one.beloved) && one.age > standInsThought;
           }))
        accept(*proposal);
    // Two seconds beyond the client's countdown leave room for a late answer: at an age of 61 a
    // proposal still stands, at 63 it has lapsed.
    while (const auto proposal = taken([](const Proposal& one) { return one.age > patience + 2; }))
        end(*proposal, "求婚没有等到答复");
}

void ProposalServer::onLeave(Session& session)
{
    while (const auto proposal =
               taken([&](const Proposal& one) { return one.isOf(session.role->id); }))
        end(*proposal, session.role->name + "离开了");
}

void ProposalServer::divorce(Session& session)
{
    const auto price = JsonDB::Get_marriageDB(1)->_divorce_need;
    if (!session.role->state<Marriage>().isMarried())
        return;
    if (!take(session, price._key, price._value))
        return NoticeServer::notice(session, "离婚的费用不足");
    // Has to come before divorce(), which sets the mate's id back to 0; the mail below would then
    // find nobody.
    const Role* mate = part<PeopleServer>().find(session.role->state<Marriage>().mate);
    part<MarriageServer>().divorce(*session.role);
    part<WeddingServer>().cancel(session);
    if (mate)
        part<MailServer>().send(*mate,
                                {.title = "离婚通知",
                                 .content = session.role->name + "已经与你离婚，你们不再是仙侣。"});
}

}
