/*
 * Serves the client's wishes about pets' equipment: wearing a piece, taking it off, locking it and
 * feeding others to it. What a pet wears isn't stored with the pet but follows from an item's
 * position among the player's belongings, which wearerOf turns into a pet. A request is checked
 * against the belongings first, then the items are changed, and only then is the client told the
 * item or the pet's new strength. The static methods read the same positions to add up attributes
 * and to find out whether there is something to do.
 */
#include "sandbox/growth/pets/pet_equipment_server.h"

#include "config/json_db.h"
#include "config/table_keys.h"
#include "config/table_text.h"
#include "core/global.h"
#include "engine/base/clock.h"
#include "growth/pets/equipment/piece_training.h"
#include "messages/Slave.h"
#include "protocol/records/item_def.h"
#include "sandbox/growth/pets/pet_server.h"
#include "tables/itemdefDB.h"
#include "tables/pet_baseDB.h"
#include "tables/pet_equip_evolutionDB.h"
#include "tables/pet_equip_infoDB.h"
#include "tables/pet_equip_main_attrDB.h"

namespace sandbox {

namespace {

constexpr ItemDetail locked{3, 101}, experienceOfPiece{3, 104};

// Returns the pet that wears the piece at this position, or 0.
int32_t wearerOf(const Role& role, int32_t position)
{
    // The holes of a pet are the six positions after its _pet_equip_pos, which itself is none of
    // them. With 100 there, 101 to 106 belong to the pet. Only pets that the player owns are
    // looked at.
    constexpr int32_t holes = 6;
    for (const auto& [id, pet] : role.state<Kennel>().pets)
        if (const int32_t first = JsonDB::Get_pet_baseDB(id)->_pet_equip_pos;
            position > first && position <= first + holes)
            return id;
    return 0;
}

// Returns the attributes that training has added to the piece.
const List<Ref<item::AttrKeyValue>>& addedTo(const item::SingleItemData& piece)
{
    constexpr int32_t ofPets = 3;
    for (const Ref<item::AttrInfo>& group : piece.extAttr->attrInfoList)
        if (group->key == ofPets)
            return group->kvList;
    // A piece without training has no such group yet, so it gets an empty one. Callers can thus
    // add to the returned list directly, but even a mere reading, as in attributesOf, may leave
    // this group behind.
    piece.extAttr->attrInfoList.add(make<item::AttrInfo>());
    piece.extAttr->attrInfoList.back()->key = ofPets;
    return piece.extAttr->attrInfoList.back()->kvList;
}

// Raises a random attribute of the piece. As long as the piece can have more attributes, this may
// also be a new one.
void addAttribute(const item::SingleItemData& piece)
{
    constexpr int32_t kinds = 6, points = 20;
    const auto row = JsonDB::pet_equip_infoDBDict.get(piece.typeId);
    const auto& added = addedTo(piece);
    // The last number of the range is the most attributes that a piece can have. With "1;3" and
    // three attributes, one of these three is raised; with two, one of the six kinds is drawn,
    // which may be there already or be new. A piece without a row counts as full, yet still gets a
    // first attribute if it has none.
    const bool isFull =
        !row || added.size() >= TableText::numbers(row->_attr_num_range, ';').back();
    const int32_t kind = isFull && !added.empty() ? added[Random::index(added.size())]->subKey
                                                  : 1 + Random::index(kinds);
    for (const Ref<item::AttrKeyValue>& attribute : added)
        if (attribute->subKey == kind) {
            attribute->value += points;
            return;
        }
    added.add(make<item::AttrKeyValue>());
    added.back()->subKey = kind;
    added.back()->value = points;
}

}

PetPiece::PetPiece(const item::SingleItemData& item)
    : isLocked(locked.of(item) == 1),
      upgrades(ItemDetail::petUpgrades.of(item)),
      experience(experienceOfPiece.of(item))
{
}

void PetPiece::enter(const item::SingleItemData& item) const
{
    // The lock has to be set before the list is fetched, as the two numbers join the group that is
    // last at that moment. They are added through a copy of the List, which relies on copies
    // sharing their entries.
    locked.set(item, isLocked);
    const List<Ref<item::ParamKeyValue>> all = item.extData->paramInfoList.back()->kvList;
    for (const auto& [key, number] :
         {std::pair(ItemDetail::petUpgrades.key, upgrades), {experienceOfPiece.key, experience}}) {
        all.add(make<item::ParamKeyValue>());
        all.back()->subKey = key;
        all.back()->value = std::to_string(number);
    }
}

void PetEquipmentServer::onOpen()
{
    answer("slave", 104, &PetEquipmentServer::train);
    answer("slave", 105, &PetEquipmentServer::dress);
    answer("slave", 106, &PetEquipmentServer::undress);
    answer("slave", 107, &PetEquipmentServer::lock);
}

// Adds up two shares for each worn piece: what training has added, and the main attributes for its
// subtype, phase and upgrades. With 40 trained on type 1 and a row of "1;2" and "100;50", the
// result is 140 for type 1 and 50 for type 2.
std::map<int32_t, int64_t> PetEquipmentServer::attributesOf(const Role& role, int32_t pet)
{
    std::map<int32_t, int64_t> values;
    for (const auto& [position, piece] : role.state<Belongings>().items) {
        if (position < 0 || wearerOf(role, position) != pet)
            continue;
        for (const Ref<item::AttrKeyValue>& attribute : addedTo(*piece))
            values[attribute->subKey] += attribute->value;
        const itemdefDB& type = *JsonDB::Get_itemdefDB(piece->typeId);
        const auto row = JsonDB::pet_equip_main_attrDBDict.get(
            TableKeys::petEquipAttr(type._sub_type, type._phase, PetPiece(*piece).upgrades));
        if (!row)
            continue;
        const List<int32_t> types = TableText::numbers(row->_attr_type, ';'),
                            gains = TableText::numbers(row->_attr_value, ';');
        for (int32_t i = 0; i < std::min(types.size(), gains.size()); ++i)
            values[types[i]] += gains[i];
    }
    return values;
}

bool PetEquipmentServer::wearsAny(const Role& role)
{
    return std::ranges::any_of(role.state<Belongings>().items, [&](const auto& item) {
        return item.first >= 0 && wearerOf(role, item.first) != 0;
    });
}

bool PetEquipmentServer::isWorthTraining(const Role& role)
{
    constexpr int32_t worthALook = 20;
    const Belongings& own = role.state<Belongings>();
    const int32_t free = own.freeSlots(Belongings::petBag, Belongings::petBagSize);
    const auto canGrow = [&](const auto& item) {
        if (item.first < 0 || wearerOf(role, item.first) == 0)
            return false;
        const auto step = JsonDB::pet_equip_evolutionDBDict.get(TableKeys::petEquipEvolution(
            JsonDB::Get_itemdefDB(item.second->typeId)->_quality, PetPiece(*item.second).upgrades));
        return step && step->_next_id > 0;
    };
    // Taken slots are counted, so 20 pieces in the bag and a worn one that can still rise are
    // enough. Neither the price nor locked pieces are considered here; train does this.
    return Belongings::petBagSize - free >= worthALook && std::ranges::any_of(own.items, canGrow);
}

static bool isHoleOpen(const Role& role, int32_t pet, int32_t position)
{
    return PetServer::openHoles(role, pet).find(std::to_string(position)) != Text::npos;
}

// Returns whether some pet could wear such a piece, in an open hole or instead of a weaker piece.
static bool isPieceWanted(const Role& role, int32_t type)
{
    const auto powerOf = [](int32_t piece) {
        return Global::ComputeFightByAttri(Global::GetBasicAttribute(piece));
    };
    // The last two digits of the subtype give the hole: 304 would mean the fourth one after
    // _pet_equip_pos. dress finds the hole in the same way, so both have to change together.
    const int32_t place = JsonDB::Get_itemdefDB(type)->_sub_type % 100;
    return std::ranges::any_of(role.state<Kennel>().pets, [&](const auto& pet) {
        const int32_t position = JsonDB::Get_pet_baseDB(pet.first)->_pet_equip_pos + place;
        const Belongings::Item worn = role.state<Belongings>().at(position);
        // Only the basic attributes of the two types are compared, not upgrades or training, and
        // an equal piece isn't wanted.
        return worn ? powerOf(type) > powerOf(worn->typeId) : isHoleOpen(role, pet.first, position);
    });
}

bool PetEquipmentServer::canDress(const Role& role)
{
    const auto& items = role.state<Belongings>().items;
    // A set, so that many copies of a piece are compared only once.
    std::set<int32_t> types;
    for (auto piece = items.lower_bound(Belongings::petBag);
         piece != items.end() && piece->first < Belongings::petBag + Belongings::petBagSize;
         ++piece)
        types.insert(piece->second->typeId);
    return std::ranges::any_of(types, [&](int32_t type) { return isPieceWanted(role, type); });
}

void PetEquipmentServer::dress(Session& session, const Slave::C_S_DressSlaveEquip& wish)
{
    const Role& role = *session.role;
    const Belongings::Item piece = role.state<Belongings>().at(wish.nPosition);
    // The client names both position and item, so a wish that no longer fits the belongings is
    // dropped without an answer. A piece that a pet already wears has to be taken off first.
    if (!role.state<Kennel>().pets.contains(wish.nSlaveID) || !piece ||
        piece->typeId != wish.nItemID || !InterMsg::InterItemDef::IsPetEquip(piece->typeId) ||
        wearerOf(role, wish.nPosition) != 0)
        return;
    const int32_t hole = JsonDB::Get_pet_baseDB(wish.nSlaveID)->_pet_equip_pos +
                         JsonDB::Get_itemdefDB(piece->typeId)->_sub_type % 100;
    if (!isHoleOpen(role, wish.nSlaveID, hole))
        return session.refuse("灵宠的这个部位还没有开启");
    part<BelongingsServer>().swap(session, wish.nPosition, hole);
    part<PetServer>().tellStrength(session, wish.nSlaveID);
}

void PetEquipmentServer::undress(Session& session, const Slave::C_S_UndressSlaveEquip& wish)
{
    const Belongings& belongings = session.role->state<Belongings>();
    if (!belongings.at(wish.nPosition) || wearerOf(*session.role, wish.nPosition) != wish.nSlaveID)
        return;
    const std::optional<int32_t> free =
        belongings.firstFree(Belongings::petBag, Belongings::petBagSize);
    if (!free)
        return session.refuse("灵宠背包已满");
    part<BelongingsServer>().swap(session, wish.nPosition, *free);
    part<PetServer>().tellStrength(session, wish.nSlaveID);
}

void PetEquipmentServer::lock(Session& session, const Slave::C_S_ReqSlaveEquipLockOrUnlock& wish)
{
    const Belongings::Item piece = session.role->state<Belongings>().at(wish.nPosition);
    if (!piece || !InterMsg::InterItemDef::IsPetEquip(piece->typeId))
        return;
    // All details are read and entered again, not just the lock, because enter writes the upgrades
    // and the experience as well.
    PetPiece details(*piece);
    details.isLocked = !details.isLocked;
    details.enter(*piece);
    part<BelongingsServer>().tellItem(session, wish.nPosition);
}

// A worn piece swallows others and rises as far as their experience reaches. The swallowed pieces
// are gone in any case.
void PetEquipmentServer::train(Session& session, const Slave::C_S_SlaveEquipEvolution& wish)
{
    const Belongings& belongings = session.role->state<Belongings>();
    const int32_t pet = wearerOf(*session.role, wish.nPos);
    const Belongings::Item piece = belongings.at(wish.nPos);
    if (!piece || pet == 0)
        return;
    const auto eaten = wish.eatPosKList.view();
    // The set drops positions that are named twice, which would otherwise feed the piece twice.
    const std::set<int32_t> positions(eaten.begin(), eaten.end());
    if (positions.empty())
        return session.refuse("请先选择要吞噬的装备");
    int64_t food = 0;
    for (const int32_t position : positions) {
        const Belongings::Item meal = belongings.at(position);
        // One unfit or locked piece ends the whole request. Nothing has been taken so far, so no
        // change has to be undone.
        if (!meal || !belongings.isInBagOf(meal->typeId, position) ||
            !InterMsg::InterItemDef::IsPetEquip(meal->typeId) || PetPiece(*meal).isLocked)
            return;
        const PetPiece details(*meal);
        food += PieceTraining{meal->typeId, details.upgrades, details.experience}.asFood();
    }

    PetPiece details(*piece);
    PieceTraining training{piece->typeId, details.upgrades, details.experience};
    const auto step = training.step();
    if (!step || training.isTop())
        return session.refuse("该装备已经满级");
    // The price is that of the present step, however many steps the food brings. It's the last
    // thing that can fail, and so comes before the pieces are removed.
    if (!take(session, step->_cost_money._key, step->_cost_money._value))
        return session.refuse("银两不足");
    for (const int32_t position : positions)
        part<BelongingsServer>().put(session, position, nullptr);
    // feed is called once, at the start of the loop, and returns how many times an attribute is to
    // be added. The new upgrades and experience are read from training below.
    for (int32_t added = training.feed(food); added > 0; --added)
        addAttribute(*piece);
    details.upgrades = training.upgrades;
    // At the top, experience that is left over is dropped.
    details.experience = training.isTop() ? 0 : int32_t(training.experience);
    details.enter(*piece);
    part<BelongingsServer>().tellItem(session, wish.nPos);
    part<PetServer>().tellStrength(session, pet);
}

}
