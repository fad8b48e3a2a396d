/*
 * Trains a role's mount: its bloodlines, conversion rates, skills and elixirs, all kept in the
 * role's Stable. A handler checks the request against the table rows, takes the price where there
 * is one, and then changes the Stable, so a refusal for lack of goods leaves bloodlines, rates and
 * skills as they were. New rates take two steps: wash stores them as washed, and keepWashed or
 * dropWashed settles them. Replies go to one training window, told apart by their message numbers.
 * Steps that put a changed power into effect end with tellPower, after the Stable holds the new
 * values.
 */
#include "config/json_db.h"
#include "config/table_keys.h"
#include "config/table_text.h"
#include "engine/base/clock.h"
#include "messages/Mount.h"
#include "sandbox/growth/mounts/mount_server.h"
#include "sandbox/items/belongings_server.h"
#include "sandbox/main_screen/notice_server.h"
#include "tables/MountAttrElixirDB.h"
#include "tables/MountBloodlineCfgDB.h"
#include "tables/MountPublicCfgDB.h"
#include "tables/MountSkillCfgDB.h"
#include "tables/MountWashingMarrowCfgDB.h"
#include "tables/itemdefDB.h"

#include <fmt/format.h>

namespace sandbox {

namespace {

// Rates are in hundredths of a percent, so 3000 means 30.00%. It is both the upper end of the draw
// in wash and the maximum that ratesOf sends with each rate.
constexpr int32_t trainingWindow = 2012, highestRate = 3000;

// The key joins attribute and quality, so each quality has its own row, with its own food, limit
// and break price. The row must exist, since the result is dereferenced at once. A reference
// fetched before a breakthrough goes on describing the old quality.
const MountBloodlineCfgDB& rowOfBloodline(int32_t type, const Stable::Bloodline& bloodline)
{
    return *JsonDB::Get_MountBloodlineCfgDB(TableKeys::mountBloodline(type, bloodline.quality));
}

Ref<Mount::BloodlineNode> nodeOf(int32_t type, const Stable::Bloodline& bloodline)
{
    const auto node = make<Mount::BloodlineNode>();
    node->nAttrType = type;
    node->nQuality = bloodline.quality;
    node->nExp = bloodline.experience;
    return node;
}

List<Ref<Mount::WashingMarrowNode>> ratesOf(const std::map<int32_t, int32_t>& rates)
{
    const List<Ref<Mount::WashingMarrowNode>> list;
    for (const auto& [type, rate] : rates) {
        list.add(make<Mount::WashingMarrowNode>());
        list.back()->nAttrType = type;
        list.back()->nMax = highestRate;
        list.back()->nExp = rate;
    }
    return list;
}

// Returns what it costs to lock so many rates. Each entry of the table holds the number of locks,
// the item and the count.
DBVector2 priceOfLocks(int32_t locks)
{
    const List<Text> prices =
        TableText::entries(JsonDB::Get_MountWashingMarrowCfgDB(1)->_lockConsume);
    if (locks == 0 || prices.empty())
        return {};
    // The entry is picked by its position, not by the lock count written in it, so the table must
    // list 1, 2, 3... locks in order. Beyond its end the last entry holds: with three entries, 4
    // locks give min(4, 3) - 1 = 2, the third one.
    const List<int32_t> price = TableText::numbers(prices[std::min(locks, prices.size()) - 1], ';');
    return price.size() == 3 ? DBVector2(price[1], price[2]) : DBVector2();
}

bool knows(const Stable& stable, int32_t skill)
{
    // The map is keyed by slot, so a skill has to be sought among the values.
    return std::ranges::count(std::views::values(stable.skills), skill) > 0;
}

// Returns a random skill that the mount doesn't know yet, or 0 if there is none. With a book, it is
// the skill of that book.
int32_t skillFrom(int32_t book, const Stable& stable)
{
    // Candidates are gathered first and drawn from afterwards, so each unknown skill has one place
    // in the draw and a known one can't come up. The caller must handle 0, which learn does by
    // finding no row for it.
    std::vector<int32_t> skills;
    for (const auto& [id, skill, _] : JsonDB::MountSkillCfgDBDict)
        if ((book == 0 || TableText::numbers(skill->_skillBook, ';')[0] == book) &&
            !knows(stable, id))
            skills.push_back(id);
    return skills.empty() ? 0 : skills[size_t(Random::index(int(skills.size())))];
}

}

void MountServer::showBloodlines(Session& session)
{
    const Stable& stable = session.role->state<Stable>();
    const auto panel = make<Mount::S_C_BloodlinePanel>();
    panel->nMainId = stable.mainBloodline;
    for (const auto& [type, bloodline] : stable.bloodlines)
        panel->list.add(nodeOf(type, bloodline));
    session.replyToWindow(trainingWindow, 15, panel);
}

bool MountServer::canTrainBloodline(const Role& role)
{
    // Feeding counts as worthwhile from 10 pieces of one kind of food. Different kinds aren't
    // added up: 9 of one and 9 of another don't suffice.
    constexpr int32_t worthALook = 10;
    const Belongings& own = role.state<Belongings>();
    const Stable& stable = role.state<Stable>();
    return std::ranges::any_of(stable.bloodlines, [&](const auto& one) {
        const auto& [type, bloodline] = one;
        const MountBloodlineCfgDB& row = rowOfBloodline(type, bloodline);
        // This comes before the test for the top quality, because a bloodline that can't grow any
        // more may still become the main one. Quality 0 is left out, as setMainBloodline refuses
        // it.
        if (stable.mainBloodline == 0 && bloodline.quality > 0 && own.holds(row._setMainConsume))
            return true;
        // A _next_id of 0 marks the top quality: there is nothing left to feed or break.
        if (row._next_id == 0)
            return false;
        // A full bloodline takes no more food, so from here the goods for the breakthrough decide,
        // and food in the bag no longer matters.
        if (bloodline.experience >= row._exp)
            return own.holds(row._breakCosume);
        return std::ranges::any_of(
            TableText::pairs(row._upConsume).view(),
            [&](const DBVector2& food) { return own.count(food._key) >= worthALook; });
    });
}

void MountServer::smelt(Session& session, const Mount::C_S_Smelt& food)
{
    Stable& stable = session.role->state<Stable>();
    const auto result = make<Mount::S_C_SmeltResult>();
    const auto fed = stable.bloodlines.find(food.nAttrType);
    if (fed == stable.bloodlines.end())
        return;
    const MountBloodlineCfgDB& row = rowOfBloodline(fed->first, fed->second);
    // Stays 0 if the row doesn't list the item as food for this quality, which then rules out
    // payment below.
    int32_t gain = 0;
    for (const DBVector2& known : TableText::pairs(row._upConsume))
        if (known._key == food.nItemId)
            gain = known._value;
    const bool isFull = row._next_id == 0 || fed->second.experience >= row._exp;
    result->nSucc = 0;
    // The order matters: pay comes last, so it isn't reached, and nothing is taken, when the item
    // is no food or the bloodline is full. One request feeds one piece.
    if (gain > 0 && !isFull && pay(session, {food.nItemId, 1}, food.nAutoBuy == 1)) {
        // Surplus experience is lost at the limit: 190 of 200 with a gain of 50 becomes 200, not
        // 240. The bloodline then waits for breakBloodline.
        fed->second.experience = std::min(fed->second.experience + gain, row._exp);
        result->info = nodeOf(fed->first, fed->second);
        result->nSucc = 1;
    } else
        session.refuse(isFull ? "血脉已满，需要突破" : "血脉材料不足");
    session.replyToWindow(trainingWindow, 16, result);
}

void MountServer::breakBloodline(Session& session, const Mount::C_S_BloodlineBreak& wish)
{
    Stable& stable = session.role->state<Stable>();
    const auto broken = stable.bloodlines.find(wish.nAttrType);
    if (broken == stable.bloodlines.end())
        return;
    const MountBloodlineCfgDB& row = rowOfBloodline(broken->first, broken->second);
    if (row._next_id == 0 || broken->second.experience < row._exp)
        return session.refuse("血脉经验不足，还不能突破");
    // The price is the first pair of the column. Paying comes after the checks on experience, so a
    // bloodline that isn't ready costs nothing.
    if (!pay(session, TableText::pairs(row._breakCosume)[0], wish.nAutoBuy == 1))
        return session.refuse("突破材料不足");
    // Experience starts again from 0 at the next quality. Since rowOfBloodline looks rows up by
    // quality, the qualities of one attribute must be numbered without gaps. The attributes and
    // power below are computed after this change and thus include it.
    broken->second = {broken->second.quality + 1, 0};
    const auto result = make<Mount::S_C_BloodlineBreakResult>();
    result->info = nodeOf(broken->first, broken->second);
    result->attrList = mountValues(stable.attributes());
    result->nCE = stable.power();
    session.replyToWindow(trainingWindow, 17, result);
    if (stable.mainBloodline == broken->first)
        tellExtraRates(session);
    tellPower(session);
}

void MountServer::setMainBloodline(Session& session, const Mount::C_S_SetMainBloodline& wish)
{
    Stable& stable = session.role->state<Stable>();
    const auto chosen = stable.bloodlines.find(wish.nAttrType);
    if (chosen == stable.bloodlines.end())
        return;
    if (chosen->first == stable.mainBloodline)
        return session.refuse("它已经是主血脉");
    if (chosen->second.quality == 0)
        return session.refuse("该血脉尚未激活");
    // Unlike pay, take gets no leave to buy what is missing, so the player must hold the whole
    // price himself.
    if (!take(session, rowOfBloodline(chosen->first, chosen->second)._setMainConsume))
        return session.refuse("更换主血脉的材料不足");
    stable.mainBloodline = chosen->first;
    const auto result = make<Mount::S_C_SetMainBloodlineResult>();
    result->nMainId = chosen->first;
    session.replyToWindow(trainingWindow, 18, result);
    tellExtraRates(session);
    tellPower(session);
}

void MountServer::showRates(Session& session)
{
    const Stable& stable = session.role->state<Stable>();
    const auto panel = make<Mount::S_C_WashingMarrowPanel>();
    panel->list = ratesOf(stable.rates);
    panel->lastWashResult = ratesOf(stable.washed);
    if (!stable.washed.empty()) {
        // The power that the pending rates would give is computed on a copy, so the mount's real
        // rates stay as they are until keepWashed.
        Stable kept = stable;
        kept.rates = stable.washed;
        panel->nCE = kept.power();
    }
    session.replyToWindow(trainingWindow, 19, panel);
}

void MountServer::wash(Session& session, const Mount::C_S_WashingMarrow& wish)
{
    constexpr int32_t mostLocks = 4;
    Stable& stable = session.role->state<Stable>();
    const List<DBVector2> materials =
        TableText::pairs(JsonDB::Get_MountWashingMarrowCfgDB(1)->_consume);
    int32_t material = 0;
    // The position of the material in the table is kept, not just the match, because it sets the
    // lower bound of the draw below. Materials must therefore be listed from worst to best.
    while (material < materials.size() && materials[material]._key != wish.nItemId)
        ++material;
    if (material == materials.size() || wish.nLockId.size() > mostLocks)
        return;
    const DBVector2 locks = priceOfLocks(wish.nLockId.size());
    // Counts by the mount's own rates, not by the length of the request, so locks for attributes
    // it doesn't have can't stand in for real ones. It is also true for a mount without rates,
    // which is refused too.
    if (std::ranges::all_of(std::views::keys(stable.rates),
                            [&](int32_t type) { return wish.nLockId.contains(type); }))
        return session.refuse("属性已全部锁定，无法洗髓");
    // The locks' price is checked before the material is paid for, so a player who can't afford
    // the locks doesn't lose a potion.
    if (session.role->state<Belongings>().count(locks._key) < locks._value)
        return session.refuse("锁定属性所需的元宝不足");
    if (!pay(session, materials[material], wish.nAutoBuy == 1))
        return session.refuse("洗髓材料不足");
    take(session, locks._key, locks._value);
    // The first material gives 0, the second 1 * 3000 / 3 = 1000, the third 2000. With the second,
    // the draw is 1000 + (0 to 2000), so between 10.00% and 30.00%; the + 1 makes the highest rate
    // reachable.
    const int32_t least = material * highestRate / 3;  // Better material guarantees higher rates.
    // Starts from the rates in force, so locked ones carry over unchanged. A former result that
    // was neither kept nor dropped is overwritten.
    stable.washed = stable.rates;
    for (auto& [type, rate] : stable.washed)
        if (!wish.nLockId.contains(type))
            rate = least + Random::index(highestRate - least + 1);
    Stable kept = stable;
    kept.rates = stable.washed;
    const auto result = make<Mount::S_C_WashingMarrow>();
    result->nCE = kept.power();
    result->list = ratesOf(stable.washed);
    session.replyToWindow(trainingWindow, 20, result);
}

void MountServer::keepWashed(Session& session)
{
    Stable& stable = session.role->state<Stable>();
    // Without this, a request with nothing pending would replace the mount's rates with an empty
    // map.
    if (stable.washed.empty())
        return;
    // Moves the rates and empties washed in one step, so a repeated request ends at the check
    // above.
    stable.rates = std::exchange(stable.washed, {});
    const auto result = make<Mount::S_C_SaveWashingMarrowResult>();
    result->list = ratesOf(stable.rates);
    result->attrList = mountValues(stable.attributes());
    result->nCE = stable.power();
    session.replyToWindow(trainingWindow, 21, result);
    tellPower(session);
}

void MountServer::dropWashed(Session& session)
{
    // The rates in force were never touched by wash, so clearing the pending ones is all it takes.
    // With nothing pending this still reports success.
    session.role->state<Stable>().washed.clear();
    const auto result = make<Mount::S_C_CancelWashingMarrowResult>();
    result->nSucc = 1;
    session.replyToWindow(trainingWindow, 23, result);
}

// Returns whether the bag has a book from which the mount can learn. If all slots are full, only
// rare books count.
bool MountServer::canLearnFromBook(const Role& role)
{
    // The bar is higher for a full mount because learning then costs it the skill in the last
    // slot; a book must be of quality 3 or more to count.
    constexpr int32_t common = 2;
    const Belongings& own = role.state<Belongings>();
    const Stable& stable = role.state<Stable>();
    const bool isFull = stable.skills.size() == Stable::skillSlots;
    return std::ranges::any_of(JsonDB::MountSkillCfgDBDict.values().view(), [&](const auto& skill) {
        const int32_t book = TableText::numbers(skill->_skillBook, ';')[0];
        const Ref<itemdefDB> row = JsonDB::Get_itemdefDB(book);
        return own.count(book) > 0 && own.holds(skill->_currency) &&
               !knows(stable, skill->_skillId) && row->_need_level <= stable.level &&
               (!isFull || row->_quality > common);
    });
}

// The skill goes into the first free slot. If all are full, it replaces the one in the last slot.
void MountServer::learn(Session& session, const Mount::C_S_LearnSkill& wish)
{
    Stable& stable = session.role->state<Stable>();
    const auto result = make<Mount::S_C_LearnSkillResutl>();
    const int32_t skill = skillFrom(wish.nSkillBookId, stable);
    const Belongings& belongings = session.role->state<Belongings>();
    const auto row = JsonDB::MountSkillCfgDBDict.get(skill);
    // A book's skill has its own price. Learning without a book has one common price, whichever
    // skill was drawn.
    const Text price = wish.nSkillBookId > 0 && row
                           ? row->_currency
                           : JsonDB::Get_MountPublicCfgDB(1)->_comprehendComsume;
    if (!row)
        session.refuse("坐骑已经领悟了这个技能");
    else if (wish.nSkillBookId > 0 && belongings.count(wish.nSkillBookId) < 1)
        session.refuse("没有这本技能书");
    else if (!take(session, price))
        session.refuse("领悟技能所需的银两不足");
    else {
        if (wish.nSkillBookId > 0)
            take(session, wish.nSkillBookId, 1);
        // The search stops at the last slot without testing it. With 1, 2 and 4 taken it ends at
        // 3; with all five taken it ends at 5, whose skill is replaced.
        int32_t slot = 1;
        while (slot < Stable::skillSlots && stable.skills.contains(slot))
            ++slot;
        // Indexing a free slot creates it with 0, so the exchange returns 0 and no notice is sent.
        // A former skill is at hand here only because the exchange returns it while storing the
        // new one.
        if (const int32_t former = std::exchange(stable.skills[slot], skill))
            NoticeServer::notice(session,
                                 fmt::format("坐骑忘记了“{}”，领悟了“{}”",
                                             JsonDB::Get_MountSkillCfgDB(former)->_skillName,
                                             row->_skillName));
        result->nResult = 1;
        result->nSkillId = skill;
        result->nPos = slot;
        result->skillList = describe(*session.role)->skillList;
        result->attrList = mountValues(stable.attributes());
        result->nCE = stable.power();
    }
    // Refusals get this reply too, without the success fields, so the window hears back either
    // way.
    session.replyToWindow(trainingWindow, 14, result);
    if (result->nResult == 1)
        tellPower(session);
}

void MountServer::showElixirs(Session& session)
{
    std::map<int32_t, int64_t> gains;
    const auto panel = make<Mount::S_C_AttrElixirPanel>();
    for (const auto& [type, count] : session.role->state<Stable>().elixirs) {
        panel->elixirData.add(make<Mount::AttrElixirUseData>());
        panel->elixirData.back()->nItemId = type;
        panel->elixirData.back()->nCount = count;
        // Sums what all elixirs taken so far give: 3 pieces adding 20 each make 60, and kinds that
        // raise the same attribute are added together. The value is widened before multiplying, so
        // the product is computed in 64 bits.
        for (const auto& [key, elixir, _] : JsonDB::MountAttrElixirDBDict)
            if (elixir->_itemId == type)
                for (const DBVector2& gain : TableText::pairs(elixir->_addAttr))
                    gains[gain._key] += int64_t(gain._value) * count;
    }
    panel->attrList = mountValues(gains);
    session.replyToWindow(trainingWindow, 25, panel);
}

// Gives elixirs from the bag to the mount. Each grade allows more of them.
void MountServer::takeElixir(Session& session, int32_t position, int32_t type, int32_t count,
                             int32_t, int32_t)
{
    Stable& stable = session.role->state<Stable>();
    const Belongings::Item item = session.role->state<Belongings>().at(position);
    for (const auto& [key, elixir, _] : JsonDB::MountAttrElixirDBDict) {
        // The request names both a place and a type, and they must agree with the bag; otherwise
        // another item lying there would be used up. An empty place is tested before typeId is
        // read.
        if (elixir->_itemId != type || !item || item->typeId != type)
            continue;
        // A grade that the limits don't list allows none.
        int32_t allowed = 0;
        for (const DBVector2& limit : elixir->_limit)
            if (limit._key == stable.grade)
                allowed = limit._value;
        // The limit is for the total taken, not for one request: with 10 allowed and 8 taken, a
        // wish for 5 gives 2. A count of zero or less ends in the refusal below, so it can't lower
        // the tally.
        const int32_t taken = std::min(count, allowed - stable.elixirs[type]);
        if (taken <= 0)
            return session.refuse("本阶坐骑不能再服用");
        // The bag is charged before the tally grows, so a failed subtraction gives nothing away.
        if (!part<BelongingsServer>().subtractAt(session, position, taken))
            return;
        stable.elixirs[type] += taken;
        onEnter(session);
        return tellPower(session);
    }
}

}
