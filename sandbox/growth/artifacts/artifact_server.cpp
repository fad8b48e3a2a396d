/*
 * Answers the requests of the artifact pages: making, raising and recasting artifacts,
 * strengthening the places they are worn at, and filling their slots with inscriptions. Handlers
 * check the wish first, then take the cost, and only then change the role and reply, so a refused
 * wish leaves the items as they were. Strength and inscriptions are kept by place, in GodSoldiers,
 * and not by item. Their fight power is summed in tellPower, which the handlers call after
 * changing them, directly or through tellWorn.
 */
#include "sandbox/growth/artifacts/artifact_server.h"

#include "config/json_db.h"
#include "config/table_text.h"
#include "core/global.h"
#include "core/text/parse.h"
#include "engine/base/clock.h"
#include "growth/artifacts/artifact.h"
#include "growth/artifacts/artifact_system_logic.h"
#include "growth/artifacts/inscriptions.h"
#include "messages/Shenqi.h"
#include "net/item_row.h"
#include "sandbox/actors/character_server.h"
#include "sandbox/items/belongings_server.h"
#include "tables/FusionSystemDB.h"
#include "tables/GodEquipDressPosDB.h"
#include "tables/GodEquipInscriptionAttrDB.h"
#include "tables/GodEquipStrongDB.h"
#include "tables/hjwq_make_configDB.h"
#include "tables/hjwq_recast_configDB.h"
#include "tables/hjwq_update_configDB.h"
#include "tables/itemdefDB.h"
#include "ui/kit/attribute_lines.h"

namespace sandbox {

namespace {

// Replies to this window are numbered: 1 is the log, 2 a new item, 3 the strengths and 5 the
// inscriptions of one place.
constexpr int32_t artifactWindow = 30;

// Sums what the inscriptions at one place add. A place without an entry gives 0, and so does an id
// that has no row in the table.
int64_t inscriptionPower(const Role& role, int32_t place)
{
    const auto& all = role.state<GodSoldiers>().inscriptions;
    int64_t power = 0;
    if (const auto set = all.find(place); set != all.end())
        for (const auto& [slot, inscription] : set->second)
            if (const auto row = JsonDB::GodEquipInscriptionAttrDBDict.get(inscription))
                power += Attributes(row->_attr).fightPower();
    return power;
}

bool isBagFull(const Session& session)
{
    const Belongings& belongings = session.role->state<Belongings>();
    return !belongings.firstFree(0, belongings.bagSize());
}

}

void ArtifactServer::onOpen()
{
    using Self = ArtifactServer;
    answer("GodEquip", 100, &Self::showLog);
    answer("GodEquip", 200, &Self::build);
    answer("GodEquip", 300, &Self::raise);
    answer("GodEquip", 500, &Self::recast);
    answer("GodEquip", 600, &Self::strengthen);
    answer("GodEquip", 601, &Self::inscribe);
    answer("GodEquip", 602, &Self::takeOff);
    answer("GodEquip", 603, &Self::fuse);
    answer("GodEquip", 606, &Self::raiseInscription);
}

void ArtifactServer::onEnter(Session& session)
{
    tellWorn(session);
}

// Sends the strengths of all worn places in one reply, then a reply with the inscriptions for each
// place. It serves for entering as well as after strengthening, where a new level may have opened
// a slot.
void ArtifactServer::tellWorn(Session& session)
{
    const auto strengths = make<Shenqi::S_C_StrongData>();
    for (const int32_t place : wornPlaces(*session.role)) {
        strengths->data.add(make<Shenqi::StrongStruct>());
        strengths->data.back()->nEquipPos = place;
        strengths->data.back()->nStrongLevel = session.role->state<GodSoldiers>().strength[place];
        strengths->data.back()->nCE = strengthPower(*session.role, place);
    }
    session.replyToWindow(artifactWindow, 3, strengths);
    for (const int32_t place : wornPlaces(*session.role))
        tellInscriptions(session, place);
    tellPower(session);
}

// The table numbers the places from the positive side, but items worn there lie at the negated
// position: key 100 stands for position -100. The result has the negative form, which the other
// methods expect as place.
std::vector<int32_t> ArtifactServer::wornPlaces(const Role& role)
{
    std::vector<int32_t> places;
    for (const int32_t place : JsonDB::GodEquipDressPosDBDict.keys())
        if (role.state<Belongings>().at(-place))
            places.push_back(-place);
    return places;
}

// Turns the place back into the positive number of the table. Returns null if there is no row for
// this place and level, which callers have to check.
Ref<GodEquipStrongDB> ArtifactServer::strengthRow(int32_t place, int32_t level)
{
    for (const auto& [key, row, _] : JsonDB::GodEquipStrongDBDict)
        if (row->_pos == -place && row->_level == level)
            return row;
    return nullptr;
}

// Reads the strength by find, so a place that was never strengthened is treated as level 0 without
// being entered.
int64_t ArtifactServer::strengthPower(const Role& role, int32_t place)
{
    const auto& strength = role.state<GodSoldiers>().strength;
    const auto level = strength.find(place);
    const auto row = strengthRow(place, level == strength.end() ? 0 : level->second);
    return row ? Attributes(row->_addAttr).fightPower() : 0;
}

void ArtifactServer::showLog(Session& session)
{
    const auto told = make<Shenqi::hjwq>();
    told->recode = log();
    session.replyToWindow(artifactWindow, 1, told);
}

void ArtifactServer::build(Session& session)
{
    constexpr int32_t longestLog = 20;
    const auto recipe = JsonDB::hjwq_make_configDBDict.get(1);
    const Belongings& belongings = session.role->state<Belongings>();
    // The free place is looked for before anything is paid. Otherwise the fragments could be gone
    // with no room for the artifact.
    const auto free = belongings.firstFree(0, belongings.bagSize());
    if (!free)
        return session.refuse("背包空间不足");
    if (!take(session, recipe->_need_item, recipe->_need_num))
        return session.refuse("神器碎片不足");
    // One outcome in four makes a holy device, the other three a god soldier.
    const artifacts::Kind kind =
        Random::index(4) == 0 ? artifacts::HolyDevice : artifacts::GodSoldier;
    const List<artifacts::Type> types = artifacts::typesOf(kind);
    // The last argument is the phase, so a new artifact starts at the first one.
    const int32_t made = artifacts::itemOf(kind, types[int32_t(Random::index(types.size()))].id, 1);
    part<BelongingsServer>().put(session, *free, Belongings::makeItem(made));
    // The newest entry goes to the front. Once there are 21, the one at index 20 is the oldest and
    // is dropped.
    log().insert(0, "1$" + session.role->name + "$" + std::to_string(made));
    if (log().size() > longestLog)
        log().removeAt(longestLog);
    tellNew(session, *free, Made);
    showLog(session);
}

// Raises an artifact. This uses up others of its type, but none that are worn.
void ArtifactServer::raise(Session& session, const Text& text)
{
    const int32_t position = BQUtil::ParseInt(text);
    const Belongings& belongings = session.role->state<Belongings>();
    const Belongings::Item item = belongings.at(position);
    const auto row = item ? JsonDB::hjwq_update_configDBDict.get(item->typeId) : nullptr;
    const auto cost = row ? artifacts::costOf(row->_cousume) : std::nullopt;
    if (!cost)
        return;
    // The places are collected first and emptied afterwards, because put changes the items that
    // this loop walks through. Each place counts as one artifact, and the search takes no more
    // than the cost asks for.
    std::vector<int32_t> spent;
    for (const auto& [place, other] : belongings.items)
        if (belongings.isInBag(place) && place != position && other->typeId == cost->_key &&
            int32_t(spent.size()) < cost->_value)
            spent.push_back(place);
    if (int32_t(spent.size()) < cost->_value)
        return session.refuse("同名同阶的神器不足");
    for (const int32_t place : spent)
        part<BelongingsServer>().put(session, place, nullptr);
    // The raised artifact replaces the former one at the same position, so a worn one stays worn.
    part<BelongingsServer>().put(session, position, Belongings::makeItem(row->_next_item));
    // Negative positions are worn ones. An artifact in the bag does not change the attributes.
    if (position < 0)
        part<CharacterServer>().tellAttributes(session);
    tellNew(session, position, Raised);
}

// Replaces an artifact in the bag by a random one of the same kind and phase, but of another type.
// Worn artifacts are ignored, as is an item without a recast row.
void ArtifactServer::recast(Session& session, const Shenqi::C_S_AfreshForge_Req& wish)
{
    constexpr int32_t priceOfOne = 20;
    const Belongings& belongings = session.role->state<Belongings>();
    const Belongings::Item item = belongings.at(wish.nPos);
    const auto row = item && belongings.isInBag(wish.nPos)
                         ? JsonDB::hjwq_recast_configDBDict.get(item->typeId)
                         : nullptr;
    const auto cost = row ? artifacts::costOf(row->_cousume) : std::nullopt;
    if (!cost)
        return;
    // What is lacking can be paid for with bound diamonds, if the player agreed to it. With a cost
    // of 10 and 7 held, 3 are lacking and cost 60.
    const int64_t held = std::min<int64_t>(belongings.count(cost->_key), cost->_value);
    const int64_t lacking = cost->_value - held;
    // The diamonds are taken before the material, so a player who has too few of them keeps his
    // material.
    if (lacking > 0 &&
        (wish.nAutoBuy == 0 || !take(session, ItemType::boundDiamonds, lacking * priceOfOne)))
        return session.refuse("重铸材料不足");
    take(session, cost->_key, held);
    const artifacts::Kind kind = artifacts::kindOf(item->typeId);
    // The present type is left out, so a recast never returns the same item. The draw below needs
    // at least one other type of this kind.
    const List<int32_t> others;
    for (const artifacts::Type& type : artifacts::typesOf(kind))
        if (const int32_t other = artifacts::itemOf(kind, type.id, itemRow(item->typeId)->_phase);
            other != item->typeId)
            others.add(other);
    part<BelongingsServer>().put(
        session, wish.nPos, Belongings::makeItem(others[int32_t(Random::index(others.size()))]));
    tellNew(session, wish.nPos, Recast);
}

// The reply names a position and not an item, so callers put the artifact there before they call
// this.
void ArtifactServer::tellNew(Session& session, int32_t position, Operation operation)
{
    const auto made = make<Shenqi::new_item>();
    made->pos = position;
    made->operate_type = operation;
    session.replyToWindow(artifactWindow, 2, made);
}

void ArtifactServer::strengthen(Session& session, const Shenqi::C_S_ClickStrong& wish)
{
    const Belongings::Item worn = session.role->state<Belongings>().at(wish.nEquipPos);
    // A reference into the role's state, through which the new level is stored below. A place that
    // was not strengthened before starts at 0.
    int32_t& level = session.role->state<GodSoldiers>().strength[wish.nEquipPos];
    const auto row = strengthRow(wish.nEquipPos, level);
    // A wish is dropped without a word if nothing is worn there, the last level is reached, or the
    // phase of the god soldier is too low for this step.
    if (!worn || !row || row->_nextLevel == 0 ||
        itemRow(worn->typeId)->_phase < row->_needGodEqpPhase)
        return;
    if (!take(session, row->_consume))
        return session.refuse("材料不足");
    level = row->_nextLevel;
    // Tells more than the strength, because the new level may have opened a slot and has changed
    // the power.
    tellWorn(session);
}

// Returns what the slot holds, or null while it is locked. A slot opens when its god soldier is
// strong enough.
int32_t* ArtifactServer::openSlot(Session& session, int32_t place, int32_t slot)
{
    // The pointer leads into the role's state, so callers change the slot by writing through it.
    // An open slot that was never filled is entered with 0. Null therefore means locked, and a
    // pointer to 0 means open but empty.
    GodSoldiers& soldiers = session.role->state<GodSoldiers>();
    if (session.role->state<Belongings>().at(place))
        for (const inscriptions::Slot& known : inscriptions::slotsAt(place))
            if (known.number == slot && soldiers.strength[place] >= known.neededLevel)
                return &soldiers.inscriptions[place][slot];
    return nullptr;
}

void ArtifactServer::inscribe(Session& session, const Shenqi::C_S_LoadInscription& wish)
{
    int32_t* slot = openSlot(session, wish.nEquipPos, wish.nInscriptionPos);
    const auto row = itemRow(wish.nInscriptionItemId);
    // The inscription must be of the sort that the slot with this number takes. An unknown item
    // has no row and fits nowhere.
    bool fits = false;
    for (const inscriptions::Slot& known : inscriptions::slotsAt(wish.nEquipPos))
        fits |= row && known.number == wish.nInscriptionPos && known.sort == row->_sub_type;
    if (!slot || !fits)
        return;
    // Room is needed only if an inscription has to go back into the bag. This is checked before
    // the new one is taken, so that neither can get lost.
    if (*slot > 0 && isBagFull(session))
        return session.refuse("背包空间不足");
    if (!take(session, wish.nInscriptionItemId, 1))
        return;
    // The exchange stores the new inscription and yields the former one in a single step. An empty
    // slot yields 0, and nothing is given back.
    if (const int32_t former = std::exchange(*slot, wish.nInscriptionItemId); former > 0)
        give(session, former, 1);
    tellInscriptions(session, wish.nEquipPos);
    tellPower(session);
}

void ArtifactServer::takeOff(Session& session, const Shenqi::UnloadInscription& wish)
{
    int32_t* slot = openSlot(session, wish.nEquipPos, wish.nInscriptionPos);
    if (!slot || *slot == 0)
        return;
    // Checked while the inscription is still in its slot, so with a full bag it stays there.
    if (isBagFull(session))
        return session.refuse("背包空间不足");
    give(session, std::exchange(*slot, 0), 1);
    tellInscriptions(session, wish.nEquipPos);
    tellPower(session);
}

// Fuses as many inscriptions of one sort as possible, from the lowest phase up.
void ArtifactServer::fuse(Session& session, const Shenqi::C_S_OneKeyComposeInscription& wish)
{
    // What one round makes can be fused again in a later round, as long as the table lists lower
    // phases first. With recipes for 3, nine of the lowest become three of the next and then one
    // of the third.
    for (const int32_t inscription : JsonDB::GodEquipInscriptionAttrDBDict.keys()) {
        const Ref<FusionSystemDB> recipe = recipeFrom(inscription);
        if (!recipe || itemRow(inscription)->_sub_type != wish.nInscriptionType)
            continue;
        // The division rounds down and the rest stays in the bag: 7 held with a recipe for 3 make
        // two and leave 1.
        const int64_t times =
            session.role->state<Belongings>().count(inscription) / recipe->_consume[0]._value;
        if (times > 0 && take(session, inscription, times * recipe->_consume[0]._value))
            give(session, recipe->_mergeID, times);
    }
    for (const int32_t place : wornPlaces(*session.role))
        tellInscriptions(session, place);
}

// Finds the recipe whose first ingredient is this inscription and whose result is an inscription
// too, so other uses of the item in the fusion table do not count. Null means that it cannot be
// raised.
Ref<FusionSystemDB> ArtifactServer::recipeFrom(int32_t inscription)
{
    for (const auto& [id, recipe, _] : JsonDB::FusionSystemDBDict)
        if (!recipe->_consume.empty() && recipe->_consume[0]._key == inscription &&
            JsonDB::GodEquipInscriptionAttrDBDict.has(recipe->_mergeID))
            return recipe;
    return nullptr;
}

// Fuses the inscription in the slot with others from the bag, so one less is needed.
void ArtifactServer::raiseInscription(Session& session, const Shenqi::C_S_InscriptionUpLevel& wish)
{
    int32_t* slot = openSlot(session, wish.nEquipPos, wish.nInscriptionPos);
    const Ref<FusionSystemDB> recipe = slot ? recipeFrom(*slot) : nullptr;
    // With a recipe for 3, the slot provides one and the bag is charged for 2. The slot changes
    // only once that is paid.
    if (!recipe || !charge(session, *slot, recipe->_consume[0]._value - 1))
        return;
    *slot = recipe->_mergeID;
    tellInscriptions(session, wish.nEquipPos);
    tellPower(session);
}

// Reads a slot without adding entries, unlike openSlot, and returns 0 for an empty one. It does
// not check whether the slot is open, so marksOf compares the strength itself.
int32_t ArtifactServer::inscriptionIn(const Role& role, int32_t place, int32_t slot)
{
    const auto& all = role.state<GodSoldiers>().inscriptions;
    const auto set = all.find(place);
    return set != all.end() && set->second.contains(slot) ? set->second.at(slot) : 0;
}

// Only open slots are listed, and an empty one among them has item 0. That lets the receiver tell
// an empty slot from a locked one, which is absent.
void ArtifactServer::tellInscriptions(Session& session, int32_t place)
{
    const auto result = make<Shenqi::S_C_InlayInscriptionResult>();
    result->data = make<Shenqi::InscriptionStruct>();
    result->data->nEquipPos = place;
    result->data->nCE = inscriptionPower(*session.role, place);
    for (const inscriptions::Slot& known : inscriptions::slotsAt(place))
        if (const int32_t* slot = openSlot(session, place, known.number)) {
            result->data->posList.add(make<Shenqi::InscriptionPosStruce>());
            result->data->posList.back()->nPos = known.number;
            result->data->posList.back()->nItemId = *slot;
        }
    session.replyToWindow(artifactWindow, 5, result);
}

void ArtifactServer::tellPower(Session& session)
{
    int64_t power = 0;
    for (const int32_t place : wornPlaces(*session.role))
        power += strengthPower(*session.role, place) + inscriptionPower(*session.role, place);
    // The exchange stores the new sum and returns the former, so the attributes are told only if
    // the power has changed. Places where nothing is worn add nothing, even if they have been
    // strengthened.
    if (std::exchange(session.role->state<FeaturePowers>().byFeature["god soldiers"], power) !=
        power)
        part<CharacterServer>().tellAttributes(session);
}

}
