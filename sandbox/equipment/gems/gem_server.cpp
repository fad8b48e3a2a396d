/*
 * Keeps the gems inlaid at each position of a role and carries out the requests of the gem page. A
 * request for a hole goes through openHole, which rejects holes that the player may not use, then
 * through its own checks and the payment, and only then changes the hole. Afterwards tell sends
 * the new holes, attributes, red points and the full record. Polish, enchantment, experience and
 * rate belong to the hole, so they stay when its gem is taken out or replaced.
 */
#include "sandbox/equipment/gems/gem_server.h"

#include "config/json_db.h"
#include "config/table_text.h"
#include "core/global.h"
#include "core/text/parse.h"
#include "engine/base/clock.h"
#include "equipment/gems/gem_stock.h"
#include "sandbox/actors/character_server.h"
#include "sandbox/equipment/forge_purchase.h"
#include "sandbox/equipment/forge_server.h"
#include "sandbox/items/belongings_server.h"
#include "tables/AutoFusionDB.h"
#include "tables/StoneBurnishDB.h"
#include "tables/StoneEnchantDB.h"
#include "tables/itemdefDB.h"

namespace sandbox {

using namespace StoneInlay;

// Returns 0 for a position without gems, which openHole and composeAll use as their test. Times
// 10000, the value is also the base of the keys for polish and enchantment, so 1000 leads to
// 10000000.
int32_t Gems::stoneTypeOf(int32_t position)
{
    constexpr int32_t attack = 1000, life = 1100;
    if (!gems::takesGems(position))
        return 0;
    return position == -4 || position == -10 || position <= -40 ? attack : life;
}

// Polish stays in a hole without a gem but has no power there. Level 3 gives 285 under a gem and 0
// in an empty hole.
int64_t Gems::polishPower(const Hole& hole)
{
    return hole.gem != 0 ? 95 * hole.polish : 0;
}

int64_t Gems::enchantPower(const Hole& hole)
{
    return hole.gem != 0 ? 400 * hole.enchantment : 0;
}

int64_t Gems::power(int32_t position) const
{
    int64_t sum = 0;
    if (holes.contains(position))
        for (const Hole& hole : holes.at(position))
            if (const Ref<itemdefDB> row = JsonDB::itemdefDBDict.get(hole.gem))
                sum += row->_combat_effectiveness + polishPower(hole) + enchantPower(hole);
    return sum;
}

int64_t Gems::power() const
{
    int64_t sum = 0;
    for (const int32_t position : gems::positions)
        sum += power(position);
    return sum;
}

int32_t Gems::lowestLevel(int32_t position)
{
    int32_t lowest = INT32_MAX;
    // The last hole can require a VIP level, so it is left out. One empty hole among the others
    // brings the result down to 0.
    for (const Hole& hole : std::span(holes[position]).first(holeCount - 1))
        lowest = std::min(lowest, levelFor(position, hole.gem));
    return lowest;
}

Ref<gems::Record> Gems::record(int32_t chosen, int32_t vip)
{
    const auto all = make<gems::Record>();
    all->nPos = chosen;
    all->nAllce = power();
    for (const int32_t position : gems::positions) {
        const auto piece = make<gems::Piece>();
        piece->nPos = position;
        piece->nStoneType = stoneTypeOf(position);
        for (const Hole& hole : holes[position]) {
            const auto told = make<gems::Hole>();
            // The size is read before the hole is added, so the first hole gets 1. vipNeededFor
            // below relies on this count from 1.
            told->nStonePos = piece->stoneList.size() + 1;
            told->nItemID = hole.gem;
            told->nBurnishLevel = hole.polish;
            told->nEnchantLevel = hole.enchantment;
            told->nEnchantExp = hole.experience;
            told->nEnchantRate = hole.rate;
            told->nNeedVipLevel = vipNeededFor(told->nStonePos, vip);
            piece->stoneList.add(told);
            all->nBurnishCE += polishPower(hole);
            all->nEnchantCE += enchantPower(hole);
        }
        all->posList.add(piece);
    }
    return all;
}

void GemServer::onOpen()
{
    answer("stone_inlay", 100, &GemServer::tellRecord, Request::Form::Blank);
    answer("stone_inlay", 101, &GemServer::inlay);
    answer("stone_inlay", 102, &GemServer::extract);
    answer("stone_inlay", 103, &GemServer::levelUp);
    answer("stone_inlay", 104, &GemServer::composeAll);
    answer("stone_inlay", 105, &GemServer::preview);
    answer("stone_inlay", 106, &GemServer::polish);
    answer("stone_inlay", 107, &GemServer::enchant);
    answer("fusion", 100, &GemServer::composeOne);
}

void GemServer::onEnter(Session& session)
{
    session.sendMessages(inlaid(*session.role));
}

// Positions whose gems add no power are left out, and the messages for the others are joined into
// one block.
Bytes GemServer::inlaid(const Role& role)
{
    Bytes all;
    for (const int32_t position : gems::positions)
        if (role.state<Gems>().power(position) > 0)
            all = all + holesOf(role, position);
    return all;
}

// Runs after each change to a hole. The position is stored first, because tellRecord reads it to
// keep the page at the place just worked on.
void GemServer::tell(Session& session, int32_t position)
{
    session.role->state<Gems>().lastPosition = position;
    session.sendMessages(holesOf(*session.role, position));
    part<CharacterServer>().tellAttributes(session);
    part<GoalServer>().tellRedPoint(session);
    tellRecord(session);
}

void GemServer::tellRecord(Session& session)
{
    Gems& own = session.role->state<Gems>();
    const auto all = own.record(own.lastPosition, session.role->state<Character>().vipLevel);
    // record knows only the holes, so the mark that depends on the bag is added here.
    for (const Ref<gems::Piece>& piece : all->posList)
        piece->bCanInlay = canInlay(session, *piece);
    session.replyToWindow(gems::replyWindow, 1, all);
}

// Looks for an empty open hole and, separately, for a fitting gem in the bag. A gem that fits the
// position fits each of its holes, so the two need no matching. Unlike Gems::canInlay, it ignores
// gems that could be raised or replaced.
bool GemServer::canInlay(const Session& session, const gems::Piece& piece)
{
    const Belongings& bag = session.role->state<Belongings>();
    const auto isOpen = [](const Ref<gems::Hole>& hole) {
        return hole->nItemID == 0 && hole->nNeedVipLevel == 0;
    };
    const auto fits = [&](const auto& held) {
        return bag.isInBag(held.first) && Gems::levelFor(piece.nPos, held.second->typeId) > 0;
    };
    return std::ranges::any_of(piece.stoneList.view(), isOpen) &&
           std::ranges::any_of(bag.items, fits);
}

Bytes GemServer::holesOf(const Role& role, int32_t position)
{
    constexpr int32_t open = 0;
    const auto& holes = role.state<Gems>().holes[position];
    // Job and position travel as one number: job 2 and position -4 give 204. The gems follow in
    // the order of their holes.
    return message(Id::cNotifyGemStonePosChange, role.object(), role.job * 100 - position,
                   role.state<Gems>().power(position), holes[0].gem, holes[1].gem, holes[2].gem,
                   holes[3].gem, holes[4].gem, open, open, open, open,
                   Gems::vipNeededFor(Gems::holeCount, role.state<Character>().vipLevel));
}

// Points into the role's state, so a write through the result changes the hole itself. Numbers
// count from 1 and are checked before they become an index. Null stands for a wrong position or
// number or a lacking VIP level, and callers test for it before they take anything.
Gems::Hole* GemServer::openHole(Session& session, int32_t position, int32_t number)
{
    if (Gems::stoneTypeOf(position) == 0 || number < 1 || number > Gems::holeCount ||
        Gems::vipNeededFor(number, session.role->state<Character>().vipLevel) != 0)
        return nullptr;
    return &session.role->state<Gems>().holes[position][size_t(number - 1)];
}

void GemServer::inlay(Session& session, const Msg_C2S_StoneInlay_Notify_Inlay& request)
{
    Gems::Hole* hole = openHole(session, request.nPos, request.nStonePos);
    const Belongings::Item gem = session.role->state<Belongings>().at(request.nBagStonePos);
    if (!hole || hole->gem != 0 || !gem || Gems::levelFor(request.nPos, gem->typeId) == 0)
        return;
    hole->gem = gem->typeId;
    part<BelongingsServer>().subtractAt(session, request.nBagStonePos, 1);
    tell(session, request.nPos);
}

void GemServer::extract(Session& session, const Msg_C2S_StoneInlay_Notify_Extract& request)
{
    Gems::Hole* hole = openHole(session, request.nPos, request.nStonePos);
    if (!hole || hole->gem == 0)
        return;

    const auto result = make<Msg_S2C_StoneInlay_Extract_Res>();
    result->nPos = request.nPos;
    result->nStonePos = request.nStonePos;
    // Room is checked before the gem leaves its hole. Without room the gem stays, and the reply
    // tells the page so.
    result->success = session.role->state<Belongings>().hasRoomFor(hole->gem, 1);
    if (result->success)
        give(session, std::exchange(hole->gem, 0), 1);
    session.replyToWindow(gems::replyWindow, 4, result);
    tell(session, request.nPos);
}

// Raises an inlaid gem with more gems of its kind. If there are too few, the best gem in the bag
// takes its place, if it is better.
void GemServer::levelUp(Session& session, const Msg_C2S_StoneInlay_Notify_LvUp& request)
{
    Gems::Hole* hole = openHole(session, request.nPos, request.nStonePos);
    if (!hole || hole->gem == 0)
        return;
    const Ref<AutoFusionDB> recipe = JsonDB::AutoFusionDBDict.get(hole->gem);
    // The inlaid gem is one of those needed, so a recipe of 3 takes two. A gem without a recipe
    // goes to the other branch, like one with too few of its kind.
    if (recipe && take(session, hole->gem, recipe->_need_num - 1))
        hole->gem = recipe->_fusion_id;
    else {
        const Belongings& bag = session.role->state<Belongings>();
        // The search starts from the inlaid gem, so one of equal level does not replace it, and
        // best stays unchanged if nothing better turns up.
        int32_t best = hole->gem;
        for (const auto& [position, item] : bag.items)
            if (bag.isInBag(position) &&
                Gems::levelFor(request.nPos, item->typeId) > Gems::levelFor(request.nPos, best))
                best = item->typeId;
        if (best != hole->gem && take(session, best, 1))
            give(session, std::exchange(hole->gem, best), 1);
    }
    tell(session, request.nPos);
}

// The page gets no new record, because that would lead it away from the position that the player
// looks at.
void GemServer::composeOne(Session& session, const Text& type)
{
    const Ref<AutoFusionDB> recipe = JsonDB::AutoFusionDBDict.get(BQUtil::ParseInt(type));
    // No gem of the recipe is in a hole here, so the full number is charged and not one less as in
    // levelUp.
    if (recipe && charge(session, recipe->_id, recipe->_need_num))
        give(session, recipe->_fusion_id, 1);
}

// The table lists each family from its lowest gem up, so gems made on the way are composed further.
GemServer::Counts GemServer::composition(const Session& session)
{
    Counts change;
    for (const auto& [type, recipe, _] : JsonDB::AutoFusionDBDict) {
        // Gems made by earlier rows count as held. Ten gems at three to one note -9 for their type
        // and +3 for the next. The next row makes one from these three and returns to 0, and the
        // third type gets +1.
        const int64_t held = session.role->state<Belongings>().count(type) + change[type];
        const int64_t made = held / std::max(recipe->_need_num, 1);
        change[type] -= made * recipe->_need_num;
        change[recipe->_fusion_id] += made;
    }
    return change;
}

void GemServer::composeAll(Session& session, const Msg_C2S_StoneInlay_Notify_Auto_Fusion& request)
{
    if (Gems::stoneTypeOf(request.nPos) == 0)
        return;
    // The whole plan is worked out before the belongings change. It covers all types in the table,
    // and the requested position only decides what the page shows afterwards.
    for (const auto& [type, change] : composition(session))
        if (change < 0)
            take(session, type, -change);
        else
            give(session, type, change);
    tell(session, request.nPos);
}

void GemServer::preview(Session& session, const Msg_C2S_StoneInlay_Notify_Dummy_Auto_Fusion&)
{
    const auto result = make<Msg_S2C_StoneInlay_Answer_Dummy_Auto_Fusion_Result>();
    // This is the same plan as in composeAll, but nothing is taken or given. Types that are used
    // up on the way show no gain and are left out.
    for (const auto& [type, change] : composition(session))
        if (change > 0) {
            const auto line = make<sStoneInlayAutoFusionInfo>();
            line->nItemID = type;
            line->nCount = int32_t(change);
            result->stoneList.add(line);
        }
    session.replyToWindow(gems::replyWindow, 2, result);
}

void GemServer::polish(Session& session, const Msg_C2S_StoneBurnish& request)
{
    constexpr int32_t polishing = 1;
    const int32_t stoneType = Gems::stoneTypeOf(request.nPos);
    Gems::Hole* hole = openHole(session, request.nPos, request.nStonePos);
    const auto cost = hole ? Gems::polishCost(request.nPos, *hole) : std::nullopt;
    if (!cost)
        return;
    // Flag 1 allows missing material to be bought, and only then does a failure bring a message.
    // The hole is changed after the payment, so a failure leaves its level as it was.
    if (!takeOrBuy(part<BelongingsServer>(), session, cost->_key, cost->_value,
                   request.nFlag == 1)) {
        if (request.nFlag == 1)
            session.refuse("元宝不足，无法购买打磨材料");
        return;
    }

    const auto result = make<Msg_S2C_StoneBurnishOrEnchantResult>();
    result->nOperType = polishing;
    result->nStoneType = stoneType;
    result->nResult = 1;
    result->nCurLevel = ++hole->polish;
    session.replyToWindow(gems::replyWindow, 3, result);
    tell(session, request.nPos);
}

void GemServer::enchant(Session& session, const Msg_C2S_StoneEnchant& request)
{
    constexpr int32_t enchanting = 2, failed = 0;
    const int32_t stoneType = Gems::stoneTypeOf(request.nPos);
    Gems::Hole* hole = openHole(session, request.nPos, request.nStonePos);
    const auto step = hole ? Gems::enchantStep(request.nPos, *hole) : nullptr;
    // The index counts from 1, so 3 means the third material of the step.
    if (!step || !isWithin(request.nConsumeIndex, 1, step->_consume.size()))
        return;
    const DBVector3 material = step->_consume[request.nConsumeIndex - 1];
    // The three values are the item, the number to take and the rate. The material is gone whether
    // or not the attempt succeeds.
    if (!take(session, material._value_x, material._value_y))
        return;

    const auto result = make<Msg_S2C_StoneBurnishOrEnchantResult>();
    result->nOperType = enchanting;
    result->nStoneType = stoneType;
    // The attempt has to come before the next two lines, which report the level and experience
    // that it leaves.
    result->nResult = tryEnchanting(*hole, *step, material._value_z) ? gems::raised : failed;
    result->nCurLevel = hole->enchantment;
    result->nEnchantExp = hole->experience;
    session.replyToWindow(gems::replyWindow, 3, result);
    tell(session, request.nPos);
}

// The attempt that fills the bar succeeds in any case.
bool GemServer::tryEnchanting(Gems::Hole& hole, const StoneEnchantDB& step, int32_t rate)
{
    constexpr int32_t sure = 10000;
    // The rates are parts of 10000: 3000 from the material and 1000 gathered in the hole make 40
    // percent. With a maximum of 100 and 20 for a failure, an attempt at experience 80 succeeds
    // whatever the draw.
    const bool isRaised = Random::index(sure) < rate + hole.rate ||
                          hole.experience + step._fail_add_exp >= step._fail_exp_max;
    if (isRaised)
        ++hole.enchantment;
    // The outcome is settled before these values change. A success starts both over, so rate
    // gathered for one level does not help with the next.
    hole.experience = isRaised ? 0 : hole.experience + step._fail_add_exp;
    hole.rate = isRaised ? 0 : hole.rate + step._fail_add_rate;
    return isRaised;
}

}
