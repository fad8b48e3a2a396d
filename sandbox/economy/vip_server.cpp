/*
 * Runs VIP grades and memberships, two systems that share the role's Vip state. Payments bring
 * experience, which raises the grade and opens slots in bag and depot; a grade also allows one
 * free award and the purchase of one gift. Memberships are counted in days, started by a payment
 * or for diamonds, and give an award each day. beginDay takes off a day and reopens the daily
 * awards. After a change, tell sends the memberships and tellGrades the grades.
 */
#include "sandbox/economy/vip_server.h"

#include "config/json_db.h"
#include "core/global.h"
#include "core/text/parse.h"
#include "messages/Vipwindow.h"
#include "sandbox/actors/bonus_server.h"
#include "sandbox/actors/character_server.h"
#include "sandbox/actors/looks_server.h"
#include "sandbox/items/belongings_server.h"
#include "sandbox/server/calendar_server.h"
#include "tables/RechargeGradeDB.h"
#include "tables/bag_slotDB.h"
#include "tables/depot_slotDB.h"
#include "tables/vip_levelDB.h"
#include "tables/vipuiDB.h"

namespace sandbox {

// Rows have the keys 100, 200 and so on, and the climb ends at the first missing key or unmet
// need. If grade 1 needs 100 and grade 2 needs 500, an experience of 300 gives grade 1.
static int32_t gradeReached(int32_t experience)
{
    int32_t grade = 0;
    while (const Ref<vipuiDB> next = JsonDB::vipuiDBDict.get(100 * (grade + 1))) {
        if (next->_need_diamond > experience)
            break;
        ++grade;
    }
    return grade;
}

// Returns how many slots open on the way from one VIP grade to another.
static int32_t slotsOpened(const auto& blocks, int32_t before, int32_t reached)
{
    int32_t slots = 0;
    // The old grade is left out and the new one included: from 1 to 3, the blocks of grades 2 and
    // 3 count. Skipped grades are thus paid out too, and none twice.
    for (const auto& [id, block, _] : blocks)
        if (block->_vip > before && block->_vip <= reached)
            slots += block->_slotcount;
    return slots;
}

static int32_t givenByMembership(const Role& role, Bonus kind)
{
    constexpr int32_t highest = 3, moreExperience = 20;
    const std::map<int32_t, int32_t>& days = role.state<VipServer::Vip>().days;
    const auto own = days.find(highest);
    // Any number of days but 0 means active, as -1 stands for a membership without end.
    return kind == Bonus::Experience && own != days.end() && own->second != 0 ? moreExperience : 0;
}

void VipServer::onOpen()
{
    answer("vip", 100, &VipServer::tell);
    answer("vip", 101, &VipServer::buyMembership);
    answer("vip", 103, &VipServer::claimDaily);
    answer("vip", 104, &VipServer::tellGrades);
    answer("vip", 105, &VipServer::claimGrade);
    answer("vip", 106, &VipServer::tellLoan);
    answer("vip", 107, &VipServer::buyGift);
    part<CalendarServer>().atStart(eachDay, [this](Session& session) { beginDay(session); });
    part<BonusServer>().add(&givenByMembership);
}

// The local world lends no VIP grades, so the answer is empty.
void VipServer::tellLoan(Session& session)
{
    session.replyToWindow(13, 5, make<Vipwindow::S_C_Free_vip_Grade_Info>());
}

void VipServer::beginDay(Session& session)
{
    Vip& vip = session.role->state<Vip>();
    vip.claimedToday.clear();
    // A membership without end is stored as -1 and must not be counted down; one at 0 stays there.
    for (auto& [kind, days] : vip.days)
        if (days > 0)
            --days;
    tell(session);
}

void VipServer::onPayment(Session& session, int32_t grade)
{
    constexpr int32_t byRecharging = 1;
    const int32_t ratio = BQUtil::ParseInt(Global::GetGlobalConfig("RECHARGE_PROPORTION"));
    // Experience comes first, so that the messages below already tell the new grade.
    gainExperience(session, JsonDB::Get_RechargeGradeDB(grade)->_rechargePrice * ratio);
    for (const auto& [id, kind, _] : JsonDB::vip_levelDBDict)
        if (kind->_active_way == byRecharging || kind->_rmb_id == grade)
            activate(session, *kind, kind->_last_day);
    tell(session);
    tellGrades(session);
}

// Starts or extends a membership. The award for buying it is only given at the start.
void VipServer::activate(Session& session, const vip_levelDB& kind, int32_t days)
{
    int32_t& left = session.role->state<Vip>().days[kind._id];
    if (left == 0)
        give(session, kind._buy_awards);
    // A negative number on either side makes the membership endless: 5 days left plus 30 are 35,
    // but -1 plus 30 stays -1.
    left = days < 0 || left < 0 ? -1 : left + days;
}

void VipServer::buyMembership(Session& session, const Vipwindow::c_s_buy_vip_level_req& wish)
{
    constexpr int32_t forDiamonds = 2;
    const Ref<vip_levelDB> kind = JsonDB::vip_levelDBDict.get(int32_t(wish.nType));
    if (!kind || kind->_active_way != forDiamonds)
        return;
    // The memberships are sent after a refusal too, so the client's window matches the server
    // either way.
    if (!take(session, ItemType::diamonds, kind->_buy_cost))
        session.refuse("钻石不足");
    else
        activate(session, *kind, kind->_last_day);
    tell(session);
}

void VipServer::claimDaily(Session& session, const Vipwindow::c_s_vip_get_daily_award_req& wish)
{
    Vip& vip = session.role->state<Vip>();
    const Ref<vip_levelDB> kind = JsonDB::vip_levelDBDict.get(int32_t(wish.nType));
    // `insert` reports whether the id was new, so checking and marking the claim are one step. The
    // days are tested before it, so a membership that has run out isn't marked as claimed.
    if (kind && vip.days[kind->_id] != 0 && vip.claimedToday.insert(kind->_id).second)
        give(session, kind->_daily_awards);
    tell(session);
}

// Tells whether at least one active membership still has its award for today.
bool VipServer::hasDailyAward(const Role& role)
{
    const Vip& vip = role.state<Vip>();
    return std::ranges::any_of(vip.days, [&](const auto& membership) {
        return membership.second != 0 && !vip.claimedToday.contains(membership.first);
    });
}

void VipServer::tellGrades(Session& session)
{
    const Vip& vip = session.role->state<Vip>();
    const int32_t own = session.role->state<Character>().vipLevel;
    const auto told = make<Vipwindow::s_c_vip_grade_award_Info_res>();
    told->commonInfo = make<Vipwindow::VipGradeInfo>();
    told->commonInfo->nGrade = own;
    told->commonInfo->nVipExp = vip.experience;
    for (const int32_t key : JsonDB::vipuiDBDict.keys()) {
        const int32_t grade = key / 100;
        // 0 means the grade isn't reached, 1 that the award or gift can be had, 2 that it was
        // taken. At grade 3 with grade 2 taken, grades 2, 3 and 4 give 2, 1 and 0.
        const auto stateOf = [&](const std::set<int32_t>& taken) {
            return own < grade ? 0 : taken.contains(grade) ? 2 : 1;
        };
        const auto state = make<Vipwindow::GradeAwardInfo>();
        state->nGrade = grade;
        state->nState = stateOf(vip.awarded);
        state->buyState = stateOf(vip.gifts);
        told->stateList.add(state);
    }
    session.replyToWindow(13, 4, told);
}

void VipServer::claimGrade(Session& session, const Vipwindow::c_s_vip_get_grade_award_req& wish)
{
    const Ref<vipuiDB> row = JsonDB::vipuiDBDict.get(wish.nGrade * 100);
    // The row must exist as well, since a grade of 0 or less passes the test for the reached
    // grade.
    if (row && hasAwardOf(*session.role, wish.nGrade)) {
        session.role->state<Vip>().awarded.insert(wish.nGrade);
        give(session, row->_awards);
    }
    tellGrades(session);
}

bool VipServer::hasAwardOf(const Role& role, int32_t grade)
{
    return role.state<Character>().vipLevel >= grade && !role.state<Vip>().awarded.contains(grade);
}

void VipServer::buyGift(Session& session, const Vipwindow::c_s_vip_buy_grade_award_req& wish)
{
    const Ref<vipuiDB> row = JsonDB::vipuiDBDict.get(wish.grade * 100);
    std::set<int32_t>& gifts = session.role->state<Vip>().gifts;
    if (row && session.role->state<Character>().vipLevel >= wish.grade &&
        !gifts.contains(wish.grade)) {
        // The gift is marked only after payment, so a player short of diamonds can try again.
        if (take(session, row->_buy_cost)) {
            gifts.insert(wish.grade);
            give(session, row->_buy_awards);
        } else
            session.refuse("钻石不足");
    }
    tellGrades(session);
}

// Adds experience and, if that reaches a higher grade, hands out everything the step brings. The
// grade never falls here.
void VipServer::gainExperience(Session& session, int32_t amount)
{
    int32_t& experience = session.role->state<Vip>().experience;
    int32_t& grade = session.role->state<Character>().vipLevel;
    experience += amount;
    if (gradeReached(experience) <= grade)
        return;
    // `grade` refers to the role's own value, so this stores the new grade and keeps the old one
    // for counting the slots.
    const int32_t before = std::exchange(grade, gradeReached(experience));
    session.reply(Id::cNotifyVipChange, grade, grade);
    part<LooksServer>().tellAll(session);
    Belongings& own = session.role->state<Belongings>();
    const auto& blocks = JsonDB::bag_slotDBDict;
    // The bag can't grow beyond the sum of all blocks that a VIP grade opens.
    own.addedBagSlots = std::min(own.addedBagSlots + slotsOpened(blocks, before, grade),
                                 slotsOpened(blocks, 0, INT32_MAX));
    own.addedDepotSlots += slotsOpened(JsonDB::depot_slotDBDict, before, grade);
    part<BelongingsServer>().tellSizes(session);
}

void VipServer::tell(Session& session)
{
    const Vip& vip = session.role->state<Vip>();
    const auto info = make<Vipwindow::s_c_vip_level_info_res>();
    info->commonInfo = make<Vipwindow::VipGradeInfo>();
    info->commonInfo->nGrade = session.role->state<Character>().vipLevel;
    info->commonInfo->nVipExp = vip.experience;
    // Every membership in the table is sent, with 0 days for those the player doesn't have.
    for (const auto& [kind, row, _] : JsonDB::vip_levelDBDict) {
        const auto level = make<Vipwindow::VipLevelInfo>();
        level->nType = Vipwindow::VipLevelType(kind);
        level->nRemainDay = vip.days.contains(kind) ? vip.days.at(kind) : 0;
        info->levelList.add(level);
        const auto award = make<Vipwindow::DailyAwardInfo>();
        award->nType = level->nType;
        // Same codes as for the grades: 0 not active, 1 claimable, 2 claimed today.
        award->nState = level->nRemainDay == 0 ? 0 : vip.claimedToday.contains(kind) ? 2 : 1;
        info->stateList.add(award);
    }
    session.replyToWindow(13, 1, info);
}

}
