/*
 * Answers the requests of two windows in which a player worships a king for silver. Both windows
 * show the same role, the first of the chart's officials, but each has its own counts in the
 * player's Devotions. A request goes to its handler and from there to worship(), which checks,
 * charges and rewards; only on success does the handler send the window's state anew. The notices
 * are read and written through atHome, and only the king can change them.
 */
#include "sandbox/pvp/worship/worship_server.h"

#include "messages/FuBenDisplayInfo.h"
#include "messages/KingKneel.h"
#include "sandbox/activities/daily/daily_server.h"
#include "sandbox/guild/guild_server.h"
#include "sandbox/items/belongings_server.h"
#include "sandbox/pvp/rankings/chart_server.h"
#include "sandbox/server/calendar_server.h"

using namespace FuBenDisplayInfo;

namespace sandbox {

// The price is in diamonds and holds for one paid worship of either king.
static constexpr int32_t price = 20, kingWindow = 72, warWindow = 36, title = 11301;

void WorshipServer::onOpen()
{
    answer("kingkneel", 100, &WorshipServer::tellKing);
    answer("kingkneel", 200, &WorshipServer::worshipFreely);
    answer("kingkneel", 300, &WorshipServer::worshipForMoney);
    answer("kingkneel", 400, &WorshipServer::keepNotice);
    answer("crossfightwar", 500, &WorshipServer::tellWarKing);
    answer("crossfightwar", 600, &WorshipServer::keepWarNotice);
    answer("crossfightwar", 700, &WorshipServer::worshipWarKing);
    // worship() only lowers the counts, so without this renewal a player could never worship again
    // once they are used up.
    part<CalendarServer>().renew<Devotions>(eachDay);
}

// Returns null while there are no officials, so callers must check the result.
const Role* WorshipServer::king()
{
    const std::vector<const Role*> officials = part<ChartServer>().officials();
    return officials.empty() ? nullptr : officials.front();
}

// Returns false after a refusal, with no count or reward changed. A paid worship with three left
// takes 20 diamonds, leaves two and gives 4 * 5000 = 20000 silver.
bool WorshipServer::worship(Session& session, Deed deed, bool isPaid)
{
    Devotions& devotions = session.role->state<Devotions>();
    Devotion& devotion = deed == KingWorship ? devotions.king : devotions.warKing;
    constexpr int32_t silver = 5000, times = 4;  // a player who pays gets so many times the silver
    // A reference into the role's state, so that the decrement below is kept.
    int32_t& left = isPaid ? devotion.paidLeft : devotion.freeLeft;
    if (left < 1) {
        session.refuse("今日膜拜次数已用完");
        return false;
    }
    // The count is checked before this, so nobody pays for a worship that he has used up. A free
    // one never reaches take().
    if (isPaid && !take(session, ItemType::diamonds, price)) {
        session.refuse("钻石不足");
        return false;
    }
    --left;
    // The deed doubles as the row of the daily activity: 140 for the king, 141 for the war king.
    part<DailyServer>().note(session, deed);
    give(session, ItemType::gold, isPaid ? times * silver : silver);
    return true;
}

void WorshipServer::tellKing(Session& session)
{
    const Devotion& devotion = session.role->state<Devotions>().king;
    const Role* who = king();
    const auto info = make<KingKneel::KingKneelInfo>();
    // An id of 0 tells the client that there is no king.
    info->sKingID = std::to_string(who ? who->id : 0);
    info->sNotice = atHome<WorshipServer>().notice_;
    // The amounts in these texts, and in tellWarKing(), are typed by hand. They must change along
    // with `silver` and `times` in worship().
    info->sComItem = Text("免费膜拜，可得5000银两");
    info->sDimItem = Text("诚心膜拜，可得20000银两");
    info->nFreeRemainTms = devotion.freeLeft;
    info->nDiamRemainTms = devotion.paidLeft;
    session.replyToWindow(kingWindow, 1, info);
}

void WorshipServer::worshipFreely(Session& session)
{
    if (worship(session, KingWorship, false))
        tellKing(session);
}

void WorshipServer::worshipForMoney(Session& session)
{
    if (worship(session, KingWorship, true))
        tellKing(session);
}

// Words from anybody but the king are dropped without a refusal.
void WorshipServer::keepNotice(Session& session, const Text& words)
{
    if (const Role* who = king(); who && who->id == session.role->id)
        atHome<WorshipServer>().notice_ = words;
}

// Without a king, the name, title and notice stay unset, but the rewards, price and counts are
// still sent.
void WorshipServer::tellWarKing(Session& session)
{
    const Devotion& devotion = session.role->state<Devotions>().warKing;
    const auto panel = make<MoBaiPanel>();
    panel->strNotice = make<NoticeInfo>();
    if (const Role* who = king()) {
        panel->strName = who->name;
        panel->strGuildName = who->state<Membership>().guild;
        panel->nJob = who->job;
        panel->nTitleID = title;
        panel->nKingRoleID = std::to_string(who->id);
        panel->strNotice->strNotice = atHome<WorshipServer>().warNotice_;
    }
    for (const char* effect : {"免费膜拜，可得5000银两", "诚心膜拜，可得20000银两"}) {
        panel->listAwardDes.add(make<AwardDes>());
        panel->listAwardDes.back()->strFreeAwardDes = Text(effect);
    }
    panel->nNeedMoney = price;
    panel->nFreeRemainTms = devotion.freeLeft;
    panel->nDiamRemainTms = devotion.paidLeft;
    session.replyToWindow(warWindow, 22, panel);
}

// The kind "2" is the paid worship, and every other text counts as the free one.
void WorshipServer::worshipWarKing(Session& session, const Text& kind)
{
    if (worship(session, WarKingWorship, kind == "2"))
        tellWarKing(session);
}

void WorshipServer::keepWarNotice(Session& session, const C2S_Edit_Notice& edit)
{
    const Role* who = king();
    if (!who || who->id != session.role->id)
        return;
    atHome<WorshipServer>().warNotice_ = edit.strNotice;
    const auto notice = make<NoticeInfo>();
    notice->strNotice = atHome<WorshipServer>().warNotice_;
    // Everybody gets the same message at once. It carries the notice alone, so the readers' own
    // counts need not be sent again.
    for (Session* const reader : server().everybody())
        reader->replyToWindow(warWindow, 23, notice);
}

}
