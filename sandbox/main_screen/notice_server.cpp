/*
 * Sends the short messages that appear over the main screen and runs the bulletin with its award.
 * On entering, a player is welcomed once, gets the bulletin's red point, and is then told that he
 * has entered. The role's Claims decide what the bulletin, its award and its red point say, so a
 * claim changes them first and then sends both answers again. Banners, notices and count-downs
 * keep no state, and other code can call them without the part itself.
 */
#include "sandbox/main_screen/notice_server.h"

#include "config/json_db.h"
#include "messages/AutoPushFunction.h"
#include "messages/Bulletin.h"
#include "messages/FuBenDisplayInfo.h"
#include "sandbox/main_screen/red_point_server.h"
#include "sandbox/server/names.h"
#include "tables/auto_push_functionDB.h"
#include "tables/bulletinDB.h"

namespace sandbox {

// A player also enters after a lost connection, and on the second server, but he is welcomed only
// once.
struct Welcome {
    bool isGiven = false;
};

void NoticeServer::onOpen()
{
    answer("autopushfunction", 100, &NoticeServer::suggest);
    answer("Bulletin", 100, &NoticeServer::tellBulletin, Request::Form::Blank);
    answer("Bulletin", 101, &NoticeServer::claimBulletin);
}

void NoticeServer::onEnter(Session& session)
{
    constexpr int32_t hasEntered = 10102;
    // The flag is read and set in one step, so a second entry finds it true and skips the
    // greeting.
    if (!std::exchange(session.role->state<Welcome>().isGiven, true))
        session.alert("欢迎你，" + inNotice(session.role->name) + "！愿你一路平安");
    tellRedPoint(session);
    session.reply(Id::cNotifyEveryDayWindowid, hasEntered);
}

// Uses the same message as notice; the first number tells the client how to show the words. The
// second is 1 for news about players and 3 for other news.
void NoticeServer::banner(Session& session, const Text& words, bool isPlayers)
{
    constexpr int32_t broadcast = 10000;
    session.reply(Id::cNotifyAlert, broadcast, int32_t(isPlayers ? 1 : 3), words);
}

void NoticeServer::notice(Session& session, const Text& words)
{
    constexpr int32_t floating = 10, notKept = 4;
    session.reply(Id::cNotifyAlert, floating, notKept, words);
}

// Count-downs go to a window of their own instead of through the alert message. Callers take the
// kind from the constants of TopTips.
void NoticeServer::countDown(Session& session, int32_t kind, int32_t seconds)
{
    const auto tip = make<FuBenDisplayInfo::TopTipsType>();
    tip->nType = kind;
    tip->nTime = seconds;
    session.replyToWindow(36, 9, tip);
}

void NoticeServer::suggest(Session& session)
{
    const auto push = make<AutoPushFunction::Msg_S2C_Apf_Main_PanelInfo>();
    for (const Ref<auto_push_functionDB>& function : JsonDB::auto_push_functionDBDict.values()) {
        // The key and its words belong together by their place in the two lists, so both must grow
        // in each round.
        push->nKey.add(function->_t_id);
        push->strDisNum.add("现在就去");
    }
    session.replyToWindow(92, 1, push);
}

// Answers a request and also follows each claim, so the client always learns from here whether the
// award has been taken.
void NoticeServer::tellBulletin(Session& session)
{
    const auto bulletin = make<Bulletin::Msg_S2C_Bulletin_SendBulletinInfo>();
    bulletin->nHaveBulletin = 1;
    bulletin->nBulletinid = currentBulletin;
    bulletin->nIsGetAward = session.role->state<Claims>().bulletins.contains(currentBulletin);
    session.replyToWindow(2011, 1, bulletin);
}

void NoticeServer::claimBulletin(Session& session, const Bulletin::Msg_C2S_Bulletin_getaward& claim)
{
    // The id is compared first, so that a claim for another bulletin doesn't use up this one.
    // insert succeeds just the first time, so a repeated claim gives nothing, but the client still
    // gets the current state below.
    if (claim.nBulletinid == currentBulletin &&
        session.role->state<Claims>().bulletins.insert(currentBulletin).second)
        give(session, JsonDB::Get_bulletinDB(currentBulletin)->_awards);
    tellBulletin(session);
    tellRedPoint(session);
}

// The point stays at 1 until the current bulletin is claimed. A new value of currentBulletin
// brings it back, because the set holds claims by id.
void NoticeServer::tellRedPoint(Session& session)
{
    constexpr int32_t bulletin = 1194;
    const bool isClaimed = session.role->state<Claims>().bulletins.contains(currentBulletin);
    part<RedPointServer>().set(session, bulletin, isClaimed ? 0 : 1);
}

}
