/*
 * Lets a role win beauties, raise them with presents and meet fates with them, paying with items
 * from the belongings. The role's state keeps a bond for each beauty won, with level, experience
 * and fates; describe joins it with the table row into the message that the client reads, and
 * power and totals are computed from that message. Unlocking, giving and meeting a fate all end in
 * tell, which renews the stored power before it answers.
 */
#include "sandbox/growth/beauties/beauty_server.h"

#include "config/json_db.h"
#include "config/table_text.h"
#include "core/global.h"
#include "growth/beauties/beauty.h"
#include "messages/BeautySystem.h"
#include "sandbox/actors/character_server.h"
#include "sandbox/items/belongings_server.h"
#include "tables/BeautyDB.h"
#include "tables/Beauty_FateDB.h"
#include "tables/Beauty_UpGradeDB.h"

namespace sandbox {

namespace {

constexpr int32_t beautyWindow = 126;

// Raises the attributes of the beauty's level by what her met fates add. An attribute of 500 with
// gains of 50,000 becomes 500 * 1,050,000 / 1,000,000 = 525; fractions are dropped. A gain for an
// attribute that her level lacks has no effect.
Map<int32_t, int64_t> attributesOf(const BeautyInfo& beauty)
{
    constexpr int64_t whole = 1'000'000;  // Fates add ten-thousandths of a percent.
    const Map<int32_t, int64_t> sums, added;
    if (beauty->bActivation != beauties::Unlocked)
        return sums;
    for (const Ref<Beauty_FateDB>& fate : beauties::fatesOf(beauty))
        if (beauty->friendId.contains(fate->_id))
            for (const DBVector2& gain : TableText::pairs(fate->_cy_attribute))
                added[gain._key] += gain._value;
    for (const DBVector2& attribute : TableText::pairs(beauties::levelOf(beauty)->_attribute))
        sums[attribute._key] += attribute._value * (whole + added[attribute._key]) / whole;
    return sums;
}

bool canWin(const Role& role, const BeautyDB& row)
{
    return role.level >= row._t_param && role.state<Belongings>().holds(row._consume);
}

BeautyInfo describe(const Role& role, const BeautyDB& row)
{
    const auto beauty = make<BeautySystem::beauty_info>();
    const Beauties& beauties = role.state<Beauties>();
    beauty->nBeautyId = row._id;
    if (const auto bond = beauties.won.find(row._id); bond != beauties.won.end()) {
        beauty->bActivation = ::beauties::Unlocked;
        beauty->level = bond->second.level;
        beauty->exp = bond->second.experience;
        for (const int32_t fate : bond->second.fates)
            beauty->friendId.add(fate);
        // The power is read from the message itself, so activation, level and fates must be filled
        // in before this line.
        beauty->nCe = int32_t(Global::ComputeFightByAttri(attributesOf(beauty)));
        return beauty;
    }
    beauty->bActivation = canWin(role, row) ? ::beauties::Ready : ::beauties::Locked;
    return beauty;
}

// Sums the power anew over all beauties, so it can be called after any change without counting one
// twice. The client is not told here.
void enterBeautyPower(const Role& role)
{
    int64_t power = 0;
    for (const auto& [id, row, _] : JsonDB::BeautyDBDict)
        power += describe(role, *row)->nCe;
    role.state<FeaturePowers>().byFeature["beauties"] = power;
}

}

void BeautyServer::onOpen()
{
    using Self = BeautyServer;
    answer("BeautySystem", 101, &Self::unlock);
    answer("BeautySystem", 102, &Self::give);
    answer("BeautySystem", 103, &Self::meetFate);
    answer("BeautySystem", 104, &Self::showTotals);
    answer("BeautySystem", 105, &Self::list);
}

void BeautyServer::makeVeteran(Role& role)
{
    role.state<Beauties>().won[1] = {.level = 3, .experience = 20, .fates = {1}};
    enterBeautyPower(role);
}

void BeautyServer::list(Session& session)
{
    const auto list = make<BeautySystem::S_C_OpenBeautyPanel>();
    for (const auto& [id, row, _] : JsonDB::BeautyDBDict)
        list->beautyList.add(describe(*session.role, *row));
    session.replyToWindow(beautyWindow, 1, list);
}

void BeautyServer::unlock(Session& session, const BeautySystem::C_S_UnLockBeauty& wish)
{
    const Ref<BeautyDB> row = JsonDB::BeautyDBDict.get(wish.nBeautyId);
    if (!row || session.role->state<Beauties>().won.contains(row->_id))
        return;
    // The level is tested first, so a role that is too low does not lose the items.
    const bool isDone = session.role->level >= row->_t_param && take(session, row->_consume);
    // Indexing is enough to create the bond, with its default values.
    if (isDone)
        session.role->state<Beauties>().won[row->_id];
    else
        session.refuse("还没有达到结交条件");
    tell(session, wish.nBeautyId, isDone);
}

// Gives one present of the chosen kind, or all that the player has until the beauty reaches her
// highest level.
void BeautyServer::give(Session& session, const BeautySystem::C_S_AddIntimacy& wish)
{
    auto& won = session.role->state<Beauties>().won;
    const auto bond = won.find(wish.nBeautyId);
    if (bond == won.end())
        return;
    bool isGiven = false;
    // These names refer to the bond itself, so changing them changes the role's state.
    auto& [level, experience, fates] = bond->second;
    // Rows are keyed by beauty and level: beauty 2 at level 4 has row 2004. The level is read at
    // each call, so the answer follows the rises below.
    const auto need = [&] {
        return JsonDB::Get_Beauty_UpGradeDB(wish.nBeautyId * 1000 + level)->_need_exp;
    };
    const auto canRise = [&] {
        return JsonDB::Beauty_UpGradeDBDict.has(wish.nBeautyId * 1000 + level + 1);
    };
    for (const DBVector2& present :
         TableText::pairs(JsonDB::Get_BeautyDB(wish.nBeautyId)->_expItemAddExp)) {
        const bool isWanted = wish.bSelectAllSend || present._key == wish.nItemId;
        // Whether she can rise is asked before the present is taken, so none is used up at the
        // highest level. Taking fails when the kind runs out, which ends the loop.
        while (isWanted && canRise() && take(session, present._key, 1)) {
            isGiven = true;
            experience += present._value;
            // One present can bring several levels. If level 1 needs 40 and level 2 needs 60, an
            // experience of 110 leaves 70 at level 2 and then 10 at level 3. The level rises after
            // the subtraction, so the need subtracted is that of the level being left.
            for (; experience >= need() && canRise(); ++level)
                experience -= need();
            if (!canRise())
                experience = need();  // At the highest level, the page expects a full bar.
            if (!wish.bSelectAllSend)
                break;
        }
    }
    tell(session, wish.nBeautyId, isGiven);
}

void BeautyServer::meetFate(Session& session, const BeautySystem::C_S_UnlockFriend& wish)
{
    const Ref<Beauty_FateDB> fate = JsonDB::Beauty_FateDBDict.get(wish.nFriendId);
    auto& won = session.role->state<Beauties>().won;
    // The bond must be known to exist before it is indexed, since indexing would win a beauty that
    // the role does not have.
    if (!fate || !won.contains(fate->_cy_belong) || won[fate->_cy_belong].fates.contains(fate->_id))
        return;
    const bool isDone = take(session, fate->_cy_card);
    if (isDone)
        won[fate->_cy_belong].fates.insert(fate->_id);
    else
        session.refuse("尘缘卡不足");
    tell(session, fate->_cy_belong, isDone);
}

// Looks for a beauty that could be won now, or an unmet fate of a won beauty whose cards are all
// held. It takes nothing, and presents that could be given do not count.
bool BeautyServer::hasWork(const Role& role)
{
    const auto& won = role.state<Beauties>().won;
    for (const auto& [id, row, _] : JsonDB::BeautyDBDict)
        if (!won.contains(id) && canWin(role, *row))
            return true;
    for (const auto& [id, fate, _] : JsonDB::Beauty_FateDBDict)
        if (const auto bond = won.find(fate->_cy_belong);
            bond != won.end() && !bond->second.fates.contains(id) &&
            role.state<Belongings>().holds(fate->_cy_card))
            return true;
    return false;
}

void BeautyServer::showTotals(Session& session)
{
    const auto totals = make<BeautySystem::S_C_OpenAllData>();
    const Map<int32_t, int64_t> sums;
    for (const auto& [id, row, _] : JsonDB::BeautyDBDict) {
        const BeautyInfo beauty = describe(*session.role, *row);
        // Attributes of the same code are added up across beauties; one who is not won has none.
        for (const auto& [code, value, gone] : attributesOf(beauty))
            sums[code] += value;
        totals->nAllCE += beauty->nCe;
    }
    totals->attributeList =
        listOf(sums, &BeautySystem::sAttribute::key, &BeautySystem::sAttribute::value);
    totals->unLockAllBeauty = int32_t(session.role->state<Beauties>().won.size());
    session.replyToWindow(beautyWindow, 3, totals);
}

// Answers failures too, with the beauty as she stands. The power is entered before the attributes
// are told, or the client would get the old one.
void BeautyServer::tell(Session& session, int32_t beauty, bool isDone)
{
    enterBeautyPower(*session.role);
    part<CharacterServer>().tellAttributes(session);

    const auto result = make<BeautySystem::S_C_reqBeautyMsg>();
    result->bSuccess = isDone;
    result->beautyList = describe(*session.role, *JsonDB::Get_BeautyDB(beauty));
    session.replyToWindow(beautyWindow, 2, result);
}

}
