#include "sandbox/growth/talismans/talisman_server.h"

#include "config/json_db.h"
#include "config/table_text.h"
#include "core/global.h"
#include "core/text/parse.h"
#include "growth/talismans/wing_lian_ling_panel_logic.h"
#include "messages/Wing.h"
#include "protocol/records/item_def.h"
#include "sandbox/actors/character_server.h"
#include "sandbox/growth/mounts/mount_server.h"
#include "sandbox/growth/talismans/talisman_items.h"
#include "tables/GossipArrayDB.h"
#include "tables/SpiritSymbolDB.h"
#include "tables/itemdefDB.h"
#include "tables/refineSpirit_publicDB.h"

using Rules = WingLianLingPanelLogic;
using InterMsg::InterItemDef;

namespace sandbox {

namespace {

constexpr int32_t refiningWindow = 1;

Refining::Trigram& trigramOf(const Role& role, int32_t trigram)
{
    return role.state<Refining>().trigrams[trigram];
}

const GossipArrayDB& rowOf(const Role& role, int32_t trigram)
{
    return *Rules::GetGossipArrayDB(trigram, trigramOf(role, trigram).level);
}

bool isOpen(const Role& role, int32_t trigram)
{
    const Ref<GossipArrayDB> row = Rules::GetGossipArrayDB(trigram);
    return row && role.level >= row->_open_level;
}

Ref<Wing::gossipArrayData> describe(const Role& role, int32_t trigram)
{
    const auto state = make<Wing::gossipArrayData>();
    state->nId = trigram;
    state->nLevel = trigramOf(role, trigram).level;
    for (const DBVector2& need : TableText::pairs(rowOf(role, trigram)._level_exp)) {
        state->expList.add(make<Wing::expData>());
        state->expList.back()->nId = need._key;
        state->expList.back()->nExp = trigramOf(role, trigram).experience[need._key];
    }
    return state;
}

int32_t arrayBonus(const Role& role)
{
    int32_t sum = 0;
    for (const int32_t trigram : Rules::guaIds())
        if (isOpen(role, trigram))
            sum += BQUtil::ParseInt(rowOf(role, trigram)._attributes);
    return sum;
}

// Of the talismans whose trigram holds the one that they want.
int32_t chainBonus(const Role& role)
{
    int32_t sum = 0;
    const auto bonuses = TableText::pairs(Rules::GetRefineSpirit_PublicDB()->_soul_chain_attr);
    for (const Ref<LianLingItemData>& talisman : talismans::wornBy(role)) {
        const Belongings::Item other = role.state<Belongings>().at(talisman->pairedGua);
        const Ref<SpiritSymbolDB> kind =
            other ? JsonDB::SpiritSymbolDBDict.get(other->typeId) : nullptr;
        for (const DBVector2& bonus : bonuses)
            if (kind && kind->_type == talisman->wantedType &&
                bonus._key == talisman->row()->_quality)
                sum += bonus._value;
    }
    return sum;
}

Map<int32_t, int64_t> attributesOf(const Role& role)
{
    const Map<int32_t, int64_t> sums;
    for (const Ref<LianLingItemData>& talisman : talismans::wornBy(role))
        for (const auto& [code, value, _] : talismans::attributesOf(*talisman))
            sums[code] += value;
    return sums;
}

}

void TalismanServer::onOpen()
{
    using Self = TalismanServer;
    answer("wing", 200, &Self::open);
    answer("wing", 201, &Self::grow);
    answer("wing", 202, &Self::operate);
    answer("wing", 203, &Self::transform);
    answer("wing", 204, &Self::showTotals);
}

// Some of each, none of which hangs yet.
void TalismanServer::makeVeteran(Role& role)
{
    Belongings& belongings = role.state<Belongings>();
    role.state<Refining>().hasBegun = true;
    int32_t position = talismans::bagBegin;
    for (const int32_t type : JsonDB::SpiritSymbolDBDict.keys())
        belongings.put(position++, talismans::roll(type, chance));
}

void TalismanServer::add(Session& session, int32_t type, int64_t count)
{
    const Belongings& belongings = session.role->state<Belongings>();
    for (int64_t i = 0; i < count; ++i)
        if (const auto free = belongings.firstFree(talismans::bagBegin, talismans::bagSize))
            part<BelongingsServer>().put(session, *free, talismans::roll(type, chance));
}

int32_t TalismanServer::wingBonus(const Role& role)
{
    return arrayBonus(role) + chainBonus(role);
}

// Who begins finds his first talismans, and material for a level.
void TalismanServer::open(Session& session)
{
    if (!std::exchange(session.role->state<Refining>().hasBegun, true))
        give(session, "190101;1|191101;1|192102;1|8181;4|8183;4");
    const auto panel = make<Wing::S_C_RefineSpiritPanel>();
    for (const int32_t trigram : Rules::guaIds())
        panel->gossipArrayList.add(describe(*session.role, trigram));
    panel->nCe = tellPower(session);
    panel->nWingAdd = wingBonus(*session.role);
    session.replyToWindow(refiningWindow, 2, panel);
}

void TalismanServer::showTotals(Session& session)
{
    const auto totals = make<Wing::S_C_RefineSpiritAllAttr>();
    totals->nGossipArrayAdd = arrayBonus(*session.role);
    totals->nSoulChainAdd = chainBonus(*session.role);
    for (const auto& [code, value, _] : attributesOf(*session.role)) {
        totals->attributeList.add(make<Wing::sAttribute>());
        totals->attributeList.back()->key = code;
        totals->attributeList.back()->value = value;
    }
    session.replyToWindow(refiningWindow, 6, totals);
}

void TalismanServer::grow(Session& session, const Wing::C_S_ClickGossipLevel& wish)
{
    constexpr int32_t raises = 2;
    const Role& role = *session.role;
    if (!Rules::GetGossipArrayDB(wish.nId))
        return;
    const int32_t before = trigramOf(role, wish.nId).level;
    if (!isOpen(role, wish.nId))
        session.refuse("这个卦位还没有开启");
    else if (wish.nType == raises)
        raise(session, wish.nId);
    else
        feed(session, wish.nId, wish.nItemId);
    const auto result = make<Wing::S_C_GossipLevel>();
    result->gossipArray = describe(role, wish.nId);
    result->nCe = tellPower(session);
    result->nType = trigramOf(role, wish.nId).level > before ? raises : 1;
    session.replyToWindow(refiningWindow, 3, result);
}

// No more of a material than is needed.
void TalismanServer::feed(Session& session, int32_t trigram, int32_t material)
{
    constexpr int32_t yang = 100;
    const auto settings = Rules::GetRefineSpirit_PublicDB();
    bool isFed = false;
    for (const DBVector2& need : TableText::pairs(rowOf(*session.role, trigram)._level_exp)) {
        int32_t& experience = trigramOf(*session.role, trigram).experience[need._key];
        for (const DBVector2& food :
             TableText::pairs(need._key == yang ? settings->_sun_exp : settings->_shade_exp)) {
            const int32_t lack = std::max(need._value - experience, 0);
            const auto held = int32_t(session.role->state<Belongings>().count(food._key));
            const int32_t count = std::min(held, (lack + food._value - 1) / food._value);
            if (count == 0 || (material != 0 && material != food._key) ||
                !take(session, food._key, count))
                continue;
            experience = std::min(experience + count * food._value, need._value);
            isFed = true;
        }
    }
    if (!isFed)
        session.refuse("没有可以注入的材料");
}

void TalismanServer::raise(Session& session, int32_t trigram)
{
    const GossipArrayDB& row = rowOf(*session.role, trigram);
    Refining::Trigram& state = trigramOf(*session.role, trigram);
    for (const DBVector2& need : TableText::pairs(row._level_exp))
        if (state.experience[need._key] < need._value)
            return session.refuse("经验还没有满");
    if (!Rules::GetGossipArrayDB(trigram, state.level + 1))
        return session.refuse("已经是最高等级");
    if (!take(session, row._level_cost))
        return session.refuse("银两不足");
    ++state.level;
    state.experience.clear();
}

void TalismanServer::operate(Session& session, const Wing::C_S_SpiritSymbol& wish)
{
    enum { Wear = 1, TakeOff, Decompose };
    const bool isDone = wish.nType == Wear      ? wear(session, wish.nStarPos, wish.nTargetPos)
                        : wish.nType == TakeOff ? takeOff(session, wish.nStarPos)
                                                : decompose(session, wish);
    const auto result = make<Wing::S_C_RetOperate>();
    result->nType = wish.nType;
    result->nResult = isDone;
    result->nCe = tellPower(session);
    session.replyToWindow(refiningWindow, 4, result);
}

bool TalismanServer::wear(Session& session, int32_t position, int32_t trigram)
{
    return InterItemDef::IsLingFuItem(position) && isOpen(*session.role, trigram) &&
           !session.role->state<Belongings>().at(trigram) && moveTo(session, position, trigram);
}

bool TalismanServer::takeOff(Session& session, int32_t position)
{
    const auto free =
        session.role->state<Belongings>().firstFree(talismans::bagBegin, talismans::bagSize);
    return free && InterItemDef::IsBaGuaItem(position) && moveTo(session, position, *free);
}

bool TalismanServer::moveTo(Session& session, int32_t from, int32_t to)
{
    const Item item = session.role->state<Belongings>().at(from);
    if (!item)
        return false;
    part<BelongingsServer>().put(session, from, nullptr);
    talismans::write(item, *talismans::read(to, item));
    part<BelongingsServer>().put(session, to, item);
    return true;
}

bool TalismanServer::decompose(Session& session, const Wing::C_S_SpiritSymbol& wish)
{
    std::vector<int32_t> positions;
    for (const auto& [position, item] : session.role->state<Belongings>().items)
        if (InterItemDef::IsLingFuItem(position) &&
            (position == wish.nStarPos ||
             wish.nDecomType.contains(JsonDB::Get_itemdefDB(item->typeId)->_quality)))
            positions.push_back(position);
    for (const int32_t position : positions) {
        const int32_t type = session.role->state<Belongings>().at(position)->typeId;
        part<BelongingsServer>().put(session, position, nullptr);
        give(session, JsonDB::Get_SpiritSymbolDB(type)->_decompose);
    }
    if (positions.empty())
        session.refuse("没有这些品质的灵符");
    return !positions.empty();
}

void TalismanServer::transform(Session& session, const Wing::C_S_SpiritSymbolFusionTransform& wish)
{
    constexpr int32_t fuses = 1;
    const bool isDone = wish.nType == fuses ? fuse(session, wish) : remodel(session, wish);
    const auto result = make<Wing::S_C_SpiritSymbolFusionTransform>();
    result->nType = wish.nType;
    result->nResult = isDone;
    result->nCe = tellPower(session);
    session.replyToWindow(refiningWindow, 5, result);
}

// The attribute that is taken over comes beside a single one, else in the place of one that isn't
// locked.
bool TalismanServer::fuse(Session& session, const Wing::C_S_SpiritSymbolFusionTransform& wish)
{
    constexpr uint32_t places = 2;
    const Belongings& belongings = session.role->state<Belongings>();
    const Item kept = belongings.at(wish.nTargetPos), used = belongings.at(wish.nAssistPos);
    if (!kept || !used || kept == used || !InterItemDef::IsLingFuItem(wish.nAssistPos))
        return false;
    const auto talisman = talismans::read(wish.nTargetPos, kept);
    const auto material = talismans::read(wish.nAssistPos, used);
    const int32_t taken = wish.nAssistSelectAttr, locked = wish.nLockAttr;
    if (!talisman->kind() || taken < 1 || taken > material->auxiliary.size() || locked < 0 ||
        locked > int32_t(places))
        return false;
    const List<DBVector2> costs = TableText::pairs(talisman->kind()->_costInfo4);
    if (locked == 0)
        costs.removeAt(1);
    if (!pay(session, costs, wish.bSelectAutoBuy))
        return false;
    const LianLingItemData::Attribute& won = material->auxiliary[taken - 1];
    if (talisman->auxiliary.size() < int32_t(places))
        talisman->auxiliary.add(won);
    else
        talisman->auxiliary[locked == 0 ? int32_t(chance() % places) : int32_t(places) - locked] =
            won;
    talismans::write(kept, *talisman);
    part<BelongingsServer>().put(session, wish.nAssistPos, nullptr);
    part<BelongingsServer>().put(session, wish.nTargetPos, kept);
    return true;
}

bool TalismanServer::remodel(Session& session, const Wing::C_S_SpiritSymbolFusionTransform& wish)
{
    const Item item = session.role->state<Belongings>().at(wish.nTargetPos);
    const auto talisman = item ? talismans::read(wish.nTargetPos, item) : nullptr;
    if (!talisman || !talisman->kind())
        return false;
    const List<DBVector2> costs = TableText::pairs(talisman->kind()->_costInfo1);
    costs.addAll(TableText::pairs(talisman->kind()->_costInfo3));
    if (!pay(session, costs, wish.bSelectAutoBuy))
        return false;
    talismans::chain(*talisman, chance);
    talismans::write(item, *talisman);
    part<BelongingsServer>().put(session, wish.nTargetPos, item);
    return true;
}

// All of it, or nothing.
bool TalismanServer::pay(Session& session, const List<DBVector2>& costs, bool buysMissing)
{
    const auto isHeld = [&](const DBVector2& cost) {
        return session.role->state<Belongings>().count(cost._key) >= cost._value;
    };
    bool isPaid = buysMissing || std::ranges::all_of(costs.view(), isHeld);
    for (int32_t i = 0; isPaid && i < costs.size(); ++i)
        if (!part<MountServer>().pay(session, costs[i], buysMissing)) {
            isPaid = false;
            while (--i >= 0)
                give(session, costs[i]._key, costs[i]._value);
        }
    if (!isPaid)
        session.refuse("材料不足");
    return isPaid;
}

int32_t TalismanServer::tellPower(Session& session)
{
    const auto power = int32_t(Global::ComputeFightByAttri(attributesOf(*session.role)));
    int64_t& told = session.role->state<FeaturePowers>().byFeature["talismans"];
    if (std::exchange(told, power) != power)
        part<CharacterServer>().tellAttributes(session);
    return power;
}

}
