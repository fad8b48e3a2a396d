/*
 * Runs the chapters of 仙途: fights, sweeps, bought challenges, star chests and daily meals. Section
 * ids are chapter * 1000 + section, and much of the code gets the chapter back by dividing.
 * Progress in the role holds the stars and claimed chests, which last, and the counters of the
 * day, which start anew each day. A fight or a sweep pays through spendChallenge(), and replies
 * take their counts from countsOf(), so the client sees the same sums that the server uses.
 */
#include "sandbox/tasks/story/storyline_server.h"

#include "config/json_db.h"
#include "config/table_text.h"
#include "core/text/parse.h"
#include "economy/purchase/goods_offer.h"
#include "engine/base/clock.h"
#include "messages/FuBenDisplayInfo.h"
#include "messages/Misc.h"
#include "sandbox/actors/character_server.h"
#include "sandbox/dungeons/trial_server.h"
#include "sandbox/economy/cards/card_server.h"
#include "sandbox/items/belongings_server.h"
#include "sandbox/server/calendar_server.h"
#include "tables/checkpoints_copyDB.h"
#include "tables/meal_configDB.h"
#include "tables/mondefDB.h"
#include "tables/vipfuncDB.h"
#include "tasks/storyline/storyline_manager.h"

#include <fmt/format.h>

namespace sandbox {

namespace {

using Chest = StorylineChapterRewardsInfo;
using Sections = StorylineServer::Progress;

constexpr int32_t storylineWindow = 2022, firstSection = 1001, sectionDungeon = 353;

// The first section's row also carries what belongs to its whole chapter, such as the chests, and
// that of chapter 1 the limits and prices of challenges. The result is null for a chapter that
// doesn't exist, which callers use as a test.
Ref<checkpoints_copyDB> firstOf(int32_t chapter)
{
    return JsonDB::checkpoints_copyDBDict.get(chapter * 1000 + 1);
}

// The furthest section a role may fight: the first one for a newcomer, else the one after his
// furthest. At the end of the line _next_id is 0, and the last section stays due.
int32_t sectionDue(const Sections& progress)
{
    if (progress.stars.empty())
        return firstSection;
    const int32_t next = JsonDB::Get_checkpoints_copyDB(progress.furthest())->_next_id;
    return next != 0 ? next : progress.furthest();
}

int32_t starsIn(const Sections& progress, int32_t chapter)
{
    int32_t sum = 0;
    // Whole division gives the chapter, so 1004 counts for chapter 1.
    for (const auto& [key, stars] : progress.stars)
        sum += key / 1000 == chapter ? stars : 0;
    return sum;
}

// There is one chest for each star count in the table, numbered from 1. A claimed chest is
// recognised before its stars are compared, or it would become claimable again. One that is still
// out of reach keeps the state it was made with.
List<Ref<copy_checkpoint::StarAward>> chestsOf(const Sections& progress, int32_t chapter)
{
    List<Ref<copy_checkpoint::StarAward>> chests;
    for (const int32_t needed :
         TableText::numbers(firstOf(chapter)->_chapter_award_condition, ';')) {
        const auto chest = make<copy_checkpoint::StarAward>();
        chest->index = chests.size() + 1;
        if (progress.claimedChests.contains({chapter, chest->index}))
            chest->state = Chest::Claimed;
        else if (starsIn(progress, chapter) >= needed)
            chest->state = Chest::Claimable;
        chests.add(chest);
    }
    return chests;
}

// With 10 free, 1 bought, 2 from meals and 4 spent, 9 are left.
int32_t challengesLeft(const Sections& progress)
{
    return firstOf(1)->_free_num + progress.bought + progress.fromMeals - progress.spent;
}

bool hasChestIn(const Sections& progress, int32_t chapter)
{
    return std::ranges::any_of(chestsOf(progress, chapter).view(),
                               [](const auto& chest) { return chest->state == Chest::Claimable; });
}

Ref<copy_checkpoint::Params> countsOf(const Role& role)
{
    const Sections& progress = role.state<Sections>();
    const Ref<vipfuncDB> vip = JsonDB::vipfuncDBDict.get(role.state<Character>().vipLevel);
    const auto counts = make<copy_checkpoint::Params>();
    counts->costNum = progress.spent;
    // A VIP level without a row in the table adds nothing to the basic limit.
    counts->buySum = firstOf(1)->_buy_num + (vip ? vip->_checkpoint_copy_buy : 0);
    counts->costBuyNum = progress.bought;
    counts->extNum = progress.fromMeals;
    return counts;
}

// Tells the aim only once, when the fight begins: told again after a kill, it would start the clock
// for the stars anew.
void tellAim(Session& session, const checkpoints_copyDB& section, int32_t slain)
{
    if (slain > 0)
        return;
    const auto [kind, count] = TableText::pairs(section._monster)[0];
    const auto aim =
        DungeonServer::aim(section._section_name, fmt::format("击败{}只{}，越快星数越多。", count,
                                                              JsonDB::Get_mondefDB(kind)->_name));
    aim->param1 = section._id;
    DungeonServer::tellAims(session, {aim});
}

// Takes the first meal that ends after the current hour, so the table has to be in order of time.
// With ends at 14:00 and 20:00, the first is served until 13:59 and the second from 14:00; from
// 20:00 on there is none. Minutes in the table don't count.
Ref<meal_configDB> mealServed()
{
    for (const Ref<meal_configDB>& meal : JsonDB::meal_configDBDict.values())
        if (Clock::local().hour < TableText::numbers(meal->_end_tm, ':')[0])
            return meal;
    return nullptr;
}

}

void StorylineServer::onOpen()
{
    answer("copy_checkpoint", 100, &StorylineServer::tellChapter);
    answer("copy_checkpoint", 101, &StorylineServer::challenge);
    answer("copy_checkpoint", 102, &StorylineServer::buy, Request::Form::Message);
    answer("copy_checkpoint", 103, &StorylineServer::sweep);
    answer("copy_checkpoint", 104, &StorylineServer::openChest);
    answer("misc", 107, &StorylineServer::eat, Request::Form::Blank);
    // Stars and claimed chests are left out here, because they last beyond the day.
    part<CalendarServer>().atStart(eachDay, [](Session& session) {
        Progress& own = session.role->state<Progress>();
        own.spent = own.bought = own.fromMeals = 0;
        own.mealsEaten.clear();
    });
}

void StorylineServer::makeVeteran(Role& role)
{
    // Nine stars in chapter 1, with 1004 as the furthest section.
    role.state<Progress>().stars = {{1001, 3}, {1002, 3}, {1003, 2}, {1004, 1}};
}

void StorylineServer::onEnter(Session& session)
{
    constexpr int32_t levelOfMeals = 8;
    if (session.role->level >= levelOfMeals)
        tellMeal(session, false);
}

// A role who has just reached the level of meals hears of the current one in this way, without
// entering again.
void StorylineServer::onLevelChange(Session& session)
{
    onEnter(session);
}

void StorylineServer::onTick(double seconds)
{
    const int32_t hour = Clock::local().hour;
    // The exchange stores the new hour and yields the old one. The first tick has a negative one
    // and only records, and later ticks do nothing until the hour changes.
    if (const int32_t before = std::exchange(hour_, hour); before < 0 || before == hour)
        return;
    for (Session* session : server().players())
        onEnter(*session);  // the next meal may be served
}

void StorylineServer::tellChapter(Session& session,
                                  const copy_checkpoint::C_S_Get_Chapter_Info& request)
{
    const Progress& progress = session.role->state<Progress>();
    const int32_t asked = request.chapter;
    const auto reply = make<copy_checkpoint::S_C_Chapter_Info>();
    // A chapter that is out of range or not in the table is answered with the one that is due. The
    // range is tested first, which keeps the multiplication in firstOf() from overflowing.
    reply->chapter =
        asked > 0 && asked < 1000 && firstOf(asked) ? asked : sectionDue(progress) / 1000;
    reply->param = countsOf(*session.role);
    reply->passMaxCopyId = progress.furthest();
    reply->starAwards = chestsOf(progress, reply->chapter);
    reply->starSum = starsIn(progress, reply->chapter);
    for (const Ref<checkpoints_copyDB>& row : JsonDB::checkpoints_copyDBDict.values())
        if (row->_chapter == reply->chapter) {
            reply->list.add(make<copy_checkpoint::CheckpointInfo>());
            reply->list.back()->id = row->_section;
            reply->list.back()->copyId = row->_id;
            reply->list.back()->star =
                progress.stars.contains(row->_id) ? progress.stars.at(row->_id) : 0;
        }
    // The loop ends at the first chapter without a row, so chapters have to be numbered without
    // gaps.
    for (int32_t chapter = 1; firstOf(chapter); ++chapter)
        if (hasChestIn(progress, chapter))
            reply->hasAwardChapterIds.add(chapter);
    session.replyToWindow(storylineWindow, 1, reply);
}

void StorylineServer::challenge(Session& session, const copy_checkpoint::C_S_Challenge& request)
{
    const Ref<checkpoints_copyDB> row = JsonDB::checkpoints_copyDBDict.get(request.copyId);
    // Sections already passed have smaller ids and may be fought again; only those beyond the due
    // one are turned down. This check and the two after it come before the payment, so a refusal
    // costs nothing.
    if (!row || row->_id > sectionDue(session.role->state<Progress>()))
        return;
    const int32_t neededLevel = TableText::numbers(row->_limit, ';')[2];
    if (session.role->level < neededLevel)
        return session.refuse(fmt::format("需要达到{}级", neededLevel));
    if (part<DungeonServer>().detains(session))
        return;
    // Has to be noted before the payment. With one challenge left this is false, but after
    // spending it none would be left, and a broken-off fight would give back a ticket that was
    // never paid.
    const bool paysTicket = challengesLeft(session.role->state<Progress>()) <= 0;
    if (!spendChallenge(session))
        return session.refuse("挑战次数不足");
    tellCounts(session);
    const auto [kind, count] = TableText::pairs(row->_monster)[0];
    // The callbacks run after this method has returned, so they hold the row by value.
    part<TrialServer>().begin(
        session,
        {.map = row->_map_id,
         .monsterKind = kind,
         .count = count,
         .seconds = row->_time,
         .progress = [row](Session& player, int32_t slain) { tellAim(player, *row, slain); },
         .won = [this, row](Session& winner, double time) { win(winner, *row, time); },
         .lost = part<DungeonServer>().tellsLoss(sectionDungeon, row->_id),
         .brokenOff =
             [this, paysTicket](Session& fighter) {
                 // A new day may have set the counter to 0 during the fight. Without the bound it
                 // would fall to -1 and give an extra challenge.
                 int32_t& spent = fighter.role->state<Progress>().spent;
                 if (paysTicket)
                     give(fighter, StorylineManager::ticketItem, 1);
                 else
                     spent = std::max(spent - 1, 0);
             }});
}

// Gives the section's reward, and more stars for a quicker victory.
void StorylineServer::win(Session& winner, const checkpoints_copyDB& section, double seconds)
{
    // A first victory creates the entry with 0 stars. The prize has to be chosen before the stars
    // rise, as 0 is what marks the section as new.
    int32_t& stars = winner.role->state<Progress>().stars[section._id];
    const int32_t prize = stars == 0 ? section._front_section_award : section._front_sweep_award;
    // Exactly 30 seconds still give three stars, 59.9 give two and 60 give one. A slower victory
    // never lowers the stars, and one star at least makes the section open to sweeping.
    stars = std::max(stars, seconds <= 30 ? 3 : (seconds < 60 ? 2 : 1));
    part<DungeonServer>().tellResult(winner,
                                     {DungeonServer::Result::Won, sectionDungeon, section._id,
                                      part<DungeonServer>().award(winner, prize)});
}

void StorylineServer::buy(Session& session)
{
    Progress& progress = session.role->state<Progress>();
    if (progress.bought >= countsOf(*session.role)->buySum)
        return;
    // The number already bought picks the price, so the first purchase of the day takes the first
    // entry.
    const int32_t price = TableText::numbers(firstOf(1)->_buy_cost, ';')[progress.bought];
    const int32_t rate = CardServer::granted(*session.role, PrivilegeType::BuyStoryLineTimes);
    if (!take(session, ItemType::diamonds, rate > 0 ? GoodsOffer::discounted(price, rate) : price))
        return session.refuse("钻石不足");
    // Counted only once the diamonds are taken, so a refused purchase raises neither the price nor
    // the count.
    ++progress.bought;
    tellCounts(session);
}

// Tickets only pay if no challenge is left, because only then the client has asked the player about
// them.
void StorylineServer::sweep(Session& session, const copy_checkpoint::C_S_Sweep& request)
{
    const Progress& progress = session.role->state<Progress>();
    if (!progress.stars.contains(request.copyId))
        return;
    const int32_t left = challengesLeft(progress);
    // With 3 challenges left and 5 sweeps wanted, 3 are made and no ticket is touched. With none
    // left, all 5 are tried with tickets.
    const int32_t wanted = left > 0 ? std::min<int32_t>(request.num, left) : request.num;
    const auto reply = make<copy_checkpoint::S_C_Sweep_Res>();
    // Stops at the first run that can't be paid: 2 tickets for 5 wanted sweeps give 2 runs. The
    // reply goes out even without any.
    for (; reply->num < wanted && spendChallenge(session); ++reply->num) {
        reply->list.add(make<copy_checkpoint::SweepNode>());
        reply->list.back()->items = part<DungeonServer>().award(
            session, JsonDB::Get_checkpoints_copyDB(request.copyId)->_front_sweep_award);
    }
    reply->param = countsOf(*session.role);
    session.replyToWindow(storylineWindow, 3, reply);
}

void StorylineServer::openChest(Session& session,
                                const copy_checkpoint::C_S_Get_Star_Award& request)
{
    Progress& progress = session.role->state<Progress>();
    if (chestsOf(progress, request.chapter)[request.index - 1]->state != Chest::Claimable)
        return;
    // The claim is recorded before the chests are listed again for the reply, which therefore
    // shows this one as claimed.
    progress.claimedChests.insert({request.chapter, request.index});
    part<DungeonServer>().award(
        session,
        TableText::numbers(firstOf(request.chapter)->_front_chapter_award, '_')[request.index - 1]);
    const auto reply = make<copy_checkpoint::S_C_Get_Star_Award_Res>();
    reply->chapter = request.chapter;
    reply->starAwards = chestsOf(progress, request.chapter);
    session.replyToWindow(storylineWindow, 4, reply);
}

bool StorylineServer::hasChestToOpen(const Role& role)
{
    const Progress& progress = role.state<Progress>();
    // Chapters beyond the furthest section have no stars yet, so the search starts at its chapter
    // and goes down: 2003 means chapters 2 and 1.
    for (int32_t chapter = progress.furthest() / 1000; chapter > 0; --chapter)
        if (hasChestIn(progress, chapter))
            return true;
    return false;
}

void StorylineServer::eat(Session& session)
{
    constexpr int32_t givesChallenges = 1;
    Progress& progress = session.role->state<Progress>();
    const Ref<meal_configDB> meal = mealServed();
    // The insertion both checks and records the meal, so a second request for it fails here and
    // gives nothing.
    if (!meal || !progress.mealsEaten.insert(meal->_id).second)
        return;
    // Meals of this kind raise fromMeals, which challengesLeft() adds to the day's challenges.
    // Others give items from the entry for the role's level, each written as kind;count.
    if (meal->_award_type == givesChallenges)
        progress.fromMeals += BQUtil::ParseInt(meal->_award);
    else
        for (const Text& dish :
             TableText::entries(TableText::inRange(meal->_award, session.role->level)))
            give(session, TableText::numbers(dish, ';')[0], TableText::numbers(dish, ';')[1]);
    tellCounts(session);
    tellMeal(session, true);
}

// Uses a challenge, or a ticket if none is left.
bool StorylineServer::spendChallenge(Session& session)
{
    // The caller must stop if this returns false, as then neither a challenge nor a ticket has
    // paid.
    Progress& progress = session.role->state<Progress>();
    if (challengesLeft(progress) <= 0)
        return take(session, StorylineManager::ticketItem, 1);
    ++progress.spent;
    return true;
}

void StorylineServer::tellCounts(Session& session)
{
    // The same message also serves after a challenge is spent or a meal eaten, not only after a
    // purchase.
    const auto reply = make<copy_checkpoint::S_C_Buy_Challenge_Num_Res>();
    reply->param = countsOf(*session.role);
    session.replyToWindow(storylineWindow, 2, reply);
}

void StorylineServer::tellMeal(Session& session, bool hasJustEaten)
{
    constexpr int32_t served = 1, eaten = 2;
    // After the last meal of the day nothing is sent.
    const Ref<meal_configDB> meal = mealServed();
    if (!meal)
        return;
    const auto notice = make<Misc::Msg_S_C_Send_Meal>();
    notice->index = meal->_id;
    notice->state = session.role->state<Progress>().mealsEaten.contains(meal->_id) ? eaten : served;
    // Tells the answer to eating apart from the notices sent on entry, on a new level or at a new
    // hour.
    notice->getAwardRes = hasJustEaten;
    session.replyToWindow(2009, 10, notice);
}

}
