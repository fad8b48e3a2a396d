/*
 * Keeps a role's mount in its Stable state and answers the client's requests about feeding,
 * grades, names and other players' mounts. The numbers shown and counted come from
 * Stable::attributes, which joins table rows with the growth by level; power and describe build on
 * it. Feeding and advancing check first, then take the goods, change the state, reply to the
 * window and tell the power, so that a reply carries the new state. A new grade also goes through
 * tellGrade to the growth system and the figure's look.
 */
#include "sandbox/growth/mounts/mount_server.h"

#include "config/json_db.h"
#include "config/table_keys.h"
#include "config/table_text.h"
#include "core/events/event_ids.h"
#include "core/helpers/check_func_helper.h"
#include "messages/Mount.h"
#include "sandbox/actors/character_server.h"
#include "sandbox/actors/looks_server.h"
#include "sandbox/growth/growth_server.h"
#include "sandbox/items/belongings_server.h"
#include "sandbox/social/people_server.h"
#include "tables/MountAdvancedCfgDB.h"
#include "tables/MountAttrElixirDB.h"
#include "tables/MountBloodlineCfgDB.h"
#include "tables/MountLevelCfgDB.h"
#include "tables/MountPublicCfgDB.h"
#include "tables/MountSkillCfgDB.h"
#include "tables/MountWashingMarrowCfgDB.h"
#include "ui/kit/attribute_sum.h"

namespace sandbox {

namespace {

constexpr int32_t mountWindow = 2012;
constexpr int32_t whole = 10000;  // 100 %, as conversion rates count

// The grade must have a row in the table, since the result is dereferenced without a check.
const MountAdvancedCfgDB& rowOfGrade(int32_t grade)
{
    return *JsonDB::Get_MountAdvancedCfgDB(grade);
}

const MountPublicCfgDB& mountSettings()
{
    return *JsonDB::Get_MountPublicCfgDB(1);
}

// Adds to what is there, and a type that is missing starts at 0. A pair of type 1 and value 120
// with `times` 4 raises values[1] by 480.
void addPairs(std::map<int32_t, int64_t>& values, const Text& pairs, int64_t times = 1)
{
    for (const DBVector2& gain : TableText::pairs(pairs))
        values[gain._key] += gain._value * times;
}

// Returns the experience that the mount needs to reach its highest level.
int32_t untilGrown(const Stable& stable)
{
    // Starts below zero because the present level is already partly filled. At level 8 with 20
    // experience, if levels 8 and 9 need 100 and 150 and 10 is the highest, the result is -20 +
    // 100 + 150 = 230. At the highest level the loop adds nothing, and the maximum turns leftover
    // experience into 0.
    int32_t missing = -stable.experience;
    for (int32_t level = stable.level; JsonDB::MountLevelCfgDBDict.has(level + 1); ++level)
        missing += JsonDB::Get_MountLevelCfgDB(level)->_exp;
    return std::max(missing, 0);
}

std::map<int32_t, int64_t> growthOf(int32_t grade)
{
    std::map<int32_t, int64_t> growth;
    addPairs(growth, rowOfGrade(grade)._growthVal);
    return growth;
}

// Returns null if no main bloodline is chosen or the table has no row for its type and quality.
// extraRates turns that into an empty map, so its callers need no check.
Ref<MountBloodlineCfgDB> mainBloodlineRow(const Stable& stable)
{
    const auto main = stable.bloodlines.find(stable.mainBloodline);
    return main == stable.bloodlines.end()
               ? nullptr
               : JsonDB::MountBloodlineCfgDBDict.get(
                     TableKeys::mountBloodline(main->first, main->second.quality));
}

// Only the main bloodline raises a conversion rate, and only that of its own attribute type.
std::map<int32_t, int64_t> extraRates(const Stable& stable)
{
    const Ref<MountBloodlineCfgDB> main = mainBloodlineRow(stable);
    return main ? std::map<int32_t, int64_t>{{main->_attrType, main->_conversionRate}}
                : std::map<int32_t, int64_t>();
}

}

// Each level adds the growth of the mount's grade, which the conversion rates increase.
std::map<int32_t, int64_t> Stable::attributes() const
{
    std::map<int32_t, int64_t> values;
    addPairs(values, rowOfGrade(grade)._attributes);
    const std::map<int32_t, int64_t> extra = extraRates(*this);
    for (const auto& [type, growth] : growthOf(grade)) {
        const auto rate = rates.find(type);
        const auto more = extra.find(type);
        // The washed rate and the main bloodline's rate add up on top of 100 %. With 1250 and 500
        // the share is 11750, so a growth of 20 at level 12 gives 240 * 11750 / 10000 = 282. The
        // division comes last, which keeps the rounding to a single step.
        const int64_t share = whole + (rate == rates.end() ? 0 : rate->second) +
                              (more == extra.end() ? 0 : more->second);
        values[type] += growth * level * share / whole;
    }
    // Every bloodline with a row gives its attributes here, whether or not it is the main one.
    for (const auto& [type, bloodline] : bloodlines)
        if (const auto row = JsonDB::MountBloodlineCfgDBDict.get(
                TableKeys::mountBloodline(type, bloodline.quality)))
            addPairs(values, row->_attributes);
    for (const auto& [slot, skill] : skills)
        addPairs(values, JsonDB::Get_MountSkillCfgDB(skill)->_attr);
    // The stable counts elixirs by item, so the table is searched for those taken, and a row's
    // gain counts once for each elixir.
    for (const auto& [key, elixir, _] : JsonDB::MountAttrElixirDBDict)
        if (const auto taken = elixirs.find(elixir->_itemId); taken != elixirs.end())
            addPairs(values, elixir->_addAttr, taken->second);
    return values;
}

int64_t Stable::power() const
{
    return AttributeSum(attributes()).fightPower();
}

List<Ref<Mount::attrKeyValue>> mountValues(const std::map<int32_t, int64_t>& values)
{
    return listOf(values, &Mount::attrKeyValue::nKey, &Mount::attrKeyValue::nValue);
}

void MountServer::onOpen()
{
    using Self = MountServer;
    answer(Id::cReqInfoPlayer, &Self::showOther);
    answer(Id::cReqBagUseItem, &Self::takeElixir);
    answer("mount", 300, &Self::feed);
    answer("mount", 301, &Self::showGrade);
    answer("mount", 302, &Self::advance);
    answer("mount", 303, &Self::learn);
    answer("mount", 304, &Self::showBloodlines);
    answer("mount", 305, &Self::smelt);
    answer("mount", 306, &Self::breakBloodline);
    answer("mount", 307, &Self::setMainBloodline);
    answer("mount", 308, &Self::showRates);
    answer("mount", 309, &Self::wash);
    answer("mount", 310, &Self::keepWashed);
    answer("mount", 311, &Self::rename);
    answer("mount", 312, &Self::dropWashed);
    answer("mount", 313, &Self::feedAll);
    answer("mount", 314, &Self::showElixirs);
}

// Sets up a new mount from the table of initial rates. A role without rates has no mount yet,
// which is how showOther recognizes it.
void MountServer::onCreateRole(Role& role)
{
    Stable& stable = role.state<Stable>();
    for (const DBVector2& rate : TableText::pairs(mountSettings()._initialConversionRate)) {
        stable.rates[rate._key] = rate._value;
        // Looks idle, but the lookup creates a bloodline with its default values for this type.
        stable.bloodlines[rate._key];
    }
}

// Expects the rates from onCreateRole, which count in the power. The power is stored last, after
// the level, bloodline and skill that it depends on.
void MountServer::makeVeteran(Role& role)
{
    Stable& stable = role.state<Stable>();
    stable.level = 8;
    stable.bloodlines[1] = {1, 20};
    stable.skills = {{1, 1}};
    role.state<FeaturePowers>().byFeature["mount"] = stable.power();
}

void MountServer::onEnter(Session& session)
{
    // Sends the full record of the mount; reach calls this method as well, to refresh the client
    // after it has set a grade.
    session.replyToWindow(mountWindow, 10, describe(*session.role));
}

// A smaller result is faster. On foot it is 150; a mount with a speed gain of 5000 gives 150 *
// 10000 / 15000 = 100.
int32_t MountServer::paceOf(const Role& role)
{
    constexpr int32_t onFoot = 150;
    if (!role.state<Looks>().isRiding)
        return onFoot;
    // The attributes are a fresh map, so a mount without this attribute reads as 0 and the role
    // isn't touched.
    const int64_t gain = role.state<Stable>().attributes()[AttriType::TYPE_P_WSPD];
    return int32_t(onFoot * whole / (whole + gain));
}

Ref<Mount::S_C_MountData> MountServer::describe(const Role& role)
{
    const Stable& stable = role.state<Stable>();
    const auto told = make<Mount::S_C_MountData>();
    // Reply 10 serves for the player's own mount and for those of others, and this id tells them
    // apart.
    told->nTargetUIID = int32_t(role.object());
    told->sMountName = stable.name;
    told->nCE = stable.power();
    told->nFacadeId = rowOfGrade(stable.grade)._facadeId;
    told->nLevel = stable.level;
    told->nExp = stable.experience;
    told->nGrade = stable.grade;
    told->attrList = mountValues(stable.attributes());
    told->growthValList = mountValues(growthOf(stable.grade));
    told->conversionRateList = mountValues({stable.rates.begin(), stable.rates.end()});
    told->extraConversionRateList = mountValues(extraRates(stable));
    told->skillList = listOf(stable.skills, &Mount::skillNode::nPos, &Mount::skillNode::nSkillId);
    // Made even without a main bloodline, so the client gets a node with default values and not
    // null.
    told->mainBlooblineInfo = make<Mount::BloodlineNode>();
    if (const auto main = stable.bloodlines.find(stable.mainBloodline);
        main != stable.bloodlines.end()) {
        told->mainBlooblineInfo->nAttrType = main->first;
        told->mainBlooblineInfo->nQuality = main->second.quality;
        told->mainBlooblineInfo->nExp = main->second.experience;
    }
    return told;
}

// Returns for each page of the window whether it needs a mark, by the page's function number. It
// only compares what the role holds with what the pages ask for, and takes nothing.
std::map<int32_t, int32_t> MountServer::marksOf(const Role& role)
{
    constexpr int32_t advancing = 123501, skills = 123502, bloodlines = 123503, washing = 123504,
                      feeding = 123505, worthALook = 5;
    const Belongings& belongings = role.state<Belongings>();
    const Stable& stable = role.state<Stable>();
    const MountAdvancedCfgDB& grade = rowOfGrade(stable.grade);
    const List<DBVector2> cost = TableText::pairs(grade._consume);
    // Food of all kinds is added up, but for potions the largest single kind counts. So 3 and 2 of
    // two foods make 5 and are worth a look, while 3 and 2 of two potions are not.
    int64_t food = 0, potions = 0;
    for (const DBVector2& eaten : TableText::pairs(mountSettings()._expItemAddExp))
        food += belongings.count(eaten._key);
    for (const DBVector2& drunk :
         TableText::pairs(JsonDB::Get_MountWashingMarrowCfgDB(1)->_consume))
        potions = std::max(potions, belongings.count(drunk._key));
    // The price may be empty, so that is checked before its first entry is read.
    return {{advancing, !cost.empty() && belongings.count(cost[0]._key) >= cost[0]._value},
            {skills, canLearnFromBook(role)},
            {bloodlines, canTrainBloodline(role)},
            {washing, potions >= worthALook},
            {feeding, food >= worthALook && untilGrown(stable) > 0}};
}

// Tells a client about another player's mount. The client must have that player's own record
// before.
void MountServer::showOther(Session& session, int64_t role)
{
    const Role* found = part<PeopleServer>().find(role);
    if (!found || role == session.role->id)
        return;
    // The copy still shares its states with the original through a pointer. An invented player
    // therefore gets new states before anything is written to them.
    Role other = *found;
    if (PeopleServer::isInvented(role)) {
        // Filling the invented player's own states would make him stronger with each look at him.
        other.states = std::make_shared<Role::States>();
        // Must run before makeVeteran, whose power includes the rates that are set here.
        onCreateRole(other);
        makeVeteran(other);
    }
    if (!other.state<Stable>().rates.empty())
        session.replyToWindow(mountWindow, 10, describe(other));
}

void MountServer::feed(Session& session, const Mount::C_S_UpLevel& food)
{
    eat(session, food.nItemId, food.nCount);
}

void MountServer::feedAll(Session& session)
{
    // With 0 for the kind and the largest number for the count, the limits left are what the bag
    // holds and what the mount can use.
    eat(session, 0, INT32_MAX);
}

// Feeds the mount with one kind of food, or with all if `wanted` is 0. It never eats more than it
// can use.
void MountServer::eat(Session& session, int32_t wanted, int32_t most)
{
    const int32_t missing = untilGrown(session.role->state<Stable>());
    if (missing == 0)
        return session.refuse("坐骑已经满级");
    int32_t experience = 0;
    for (const DBVector2& food : TableText::pairs(mountSettings()._expItemAddExp)) {
        if (wanted != 0 && food._key != wanted)
            continue;
        // Rounds up, so the last piece may give more than is missing. With 250 missing and food
        // worth 100, (250 + 99) / 100 = 3 pieces are useful.
        const int64_t held = session.role->state<Belongings>().count(food._key),
                      useful = (missing - experience + food._value - 1) / food._value;
        // The limit `most` keeps the result within 32 bits. Once an earlier food has covered what
        // is missing, the useful count is 0 or negative, and the check below then skips this kind.
        const auto count = int32_t(std::min({held, useful, int64_t(most)}));
        if (count > 0 && take(session, food._key, count))
            experience += food._value * count;
    }
    // Reached when the wanted kind isn't food, when the bag has none of it, or when nothing could
    // be taken. The state is unchanged then.
    if (experience == 0)
        return session.refuse("没有可以喂养的食物");
    grow(session, experience);
}

void MountServer::grow(Session& session, int32_t experience)
{
    Stable& stable = session.role->state<Stable>();
    stable.experience += experience;
    // Rises as long as a next level exists and the present one is filled; the postfix increment
    // makes the level being left set the price. If levels 8 and 9 need 100 and 150, a mount at
    // level 8 with 220 experience ends at level 9 with 120. At the highest level the surplus
    // simply stays.
    while (JsonDB::MountLevelCfgDBDict.has(stable.level + 1) &&
           stable.experience >= JsonDB::Get_MountLevelCfgDB(stable.level)->_exp)
        stable.experience -= JsonDB::Get_MountLevelCfgDB(stable.level++)->_exp;
    const auto result = make<Mount::S_C_UpLevelResult>();
    result->nLevel = stable.level;
    result->nExp = stable.experience;
    result->attrList = mountValues(stable.attributes());
    result->nCE = stable.power();
    result->nAddExp = experience;
    session.replyToWindow(mountWindow, 11, result);
    tellPower(session);
}

// Takes the stable by value, so trying out another grade doesn't change the role's mount.
static List<Ref<Mount::attrKeyValue>> attributesAt(Stable stable, int32_t grade)
{
    stable.grade = grade;
    return mountValues(stable.attributes());
}

void MountServer::showGrade(Session& session)
{
    const Stable& stable = session.role->state<Stable>();
    const int32_t next = rowOfGrade(stable.grade)._next_id;
    const auto info = make<Mount::S_C_UpGradePanel>();
    info->nExp = stable.gradeExperience;
    info->beforeUpGradeAttrList = attributesAt(stable, stable.grade);
    // At the highest grade there is no next row, so both lists show the present attributes.
    info->afterUpGradeAttrList = attributesAt(stable, next > 0 ? next : stable.grade);
    session.replyToWindow(mountWindow, 12, info);
}

void MountServer::advance(Session& session, const Mount::C_S_Cultivate& attempt)
{
    Stable& stable = session.role->state<Stable>();
    // Remains the row of the old grade even after the grade changes below, which is why the next
    // grade is looked up anew for the reply.
    const MountAdvancedCfgDB& row = rowOfGrade(stable.grade);
    // Comes before the payment, whose first price entry is read without a check.
    if (row._next_id == 0)
        return session.refuse("已达最高阶");
    if (!pay(session, TableText::pairs(row._consume)[0], attempt.nAutoBuy == 1))
        return session.refuse("进阶材料不足");
    // An attempt adds a fixed amount and no chance is involved. With 10 for an attempt and 60
    // needed, the sixth one brings the new grade.
    stable.gradeExperience += row._failedExp;
    const bool rises = stable.gradeExperience >= row._needExp;
    const auto result = make<Mount::S_C_CultivateResult>();
    if (rises) {
        // The bar starts empty at the new grade, and experience beyond the needed amount isn't
        // carried over.
        stable.gradeExperience = 0;
        stable.grade = row._next_id;
        result->nUpGradeSucc = 1;
        result->nFacadeId = rowOfGrade(stable.grade)._facadeId;
        result->growthValList = mountValues(growthOf(stable.grade));
    }
    const int32_t next = rowOfGrade(stable.grade)._next_id;
    result->nGrade = stable.grade;
    result->nExp = stable.gradeExperience;
    result->attrList = mountValues(stable.attributes());
    result->nCE = stable.power();
    result->beforeUpGradeAttrList = attributesAt(stable, stable.grade);
    result->afterUpGradeAttrList = attributesAt(stable, next > 0 ? next : stable.grade);
    session.replyToWindow(mountWindow, 13, result);
    // The experience towards a grade doesn't count in the attributes, so without a rise there is
    // no new power or look to tell.
    if (!rises)
        return;
    tellGrade(session);
}

// Sets a grade directly, without a price. No reply to a request carries the change here, so the
// whole record is sent before the grade is told.
void MountServer::reach(Session& session, int32_t grade)
{
    Stable& stable = session.role->state<Stable>();
    stable.grade = grade;
    stable.gradeExperience = 0;
    onEnter(session);
    tellGrade(session);
}

void MountServer::tellGrade(Session& session)
{
    const int32_t grade = session.role->state<Stable>().grade;
    tellPower(session);
    part<GrowthServer>().tellLevel(session, GrowthServer::mount);
    // The figure shows the higher grade of two, this one and that of the growth system. With grade
    // 2 here and 5 there, the look stays as it is; at equal grades this mount is shown.
    if (grade >= session.role->state<Growth>().grade(GrowthServer::mount))
        part<LooksServer>().show(session, Looks::Mount, rowOfGrade(grade)._facadeId);
}

void MountServer::rename(Session& session, const Mount::C_S_MountRename& wish)
{
    const Text name = wish.sName;
    // An empty name is dropped without a reply and before anything is paid.
    if (name.empty())
        return;
    if (!take(session, mountSettings()._renameConsume))
        return session.refuse("改名所需的元宝不足");
    session.role->state<Stable>().name = name;
    const auto result = make<Mount::S_C_MountRenameResult>();
    result->sName = name;
    session.replyToWindow(mountWindow, 22, result);
}

// Takes the cost from the bag and, if the player agreed, replaces missing pieces by diamonds. For
// a cost of 5 with 3 held, 2 are paid at the shop's price and the 3 held are taken; the bought
// ones don't pass through the bag. InnateSkillServer::raise pays this way too.
bool MountServer::pay(Session& session, const DBVector2& cost, bool buysMissing)
{
    const auto held = int32_t(session.role->state<Belongings>().count(cost._key));
    const int32_t missing = std::max(cost._value - held, 0);
    if (missing > 0) {
        // A price of 0 counts as not for sale, so the payment fails instead of being free. The
        // full price is asked from one kind of diamonds and then from the other, and is not split
        // between them.
        const int32_t price = CheckFuncHelper::GetShopPrice(ItemType::diamonds, cost._key, missing);
        if (!buysMissing || price == 0 ||
            // The price is shown in diamonds, so they go first.
            !(take(session, ItemType::diamonds, price) ||
              take(session, ItemType::boundDiamonds, price)))
            return false;
    }
    return take(session, cost._key, cost._value - missing);
}

// Call it after any change to the mount's attributes. The new power is stored first, so that it is
// in place when the attributes are told.
void MountServer::tellPower(Session& session)
{
    session.role->state<FeaturePowers>().byFeature["mount"] = session.role->state<Stable>().power();
    part<CharacterServer>().tellAttributes(session);
}

// Sends the attributes and the power along with the extra rates, because the main bloodline's rate
// changes them too. It leaves FeaturePowers as it is; storing the power there is the work of
// tellPower.
void MountServer::tellExtraRates(Session& session)
{
    const Stable& stable = session.role->state<Stable>();
    const auto told = make<Mount::S_C_ExtraConversionRate>();
    told->extraConversionRateList = mountValues(extraRates(stable));
    told->attrList = mountValues(stable.attributes());
    told->nCE = stable.power();
    session.replyToWindow(mountWindow, 24, told);
}

}
