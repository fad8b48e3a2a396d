#include "sandbox/growth/pets/pet_equipment_server.h"

#include "config/json_db.h"
#include "config/table_keys.h"
#include "config/table_text.h"
#include "messages/Slave.h"
#include "protocol/records/item_def.h"
#include "sandbox/growth/pets/pet_server.h"
#include "tables/itemdefDB.h"
#include "tables/pet_baseDB.h"
#include "tables/pet_equip_main_attrDB.h"

namespace sandbox {

namespace {

constexpr ItemDetail locked{3, 101}, experienceOfPiece{3, 104};

// Whose pet wears something there; 0 for nobody's.
int32_t wearerOf(const Role& role, int32_t position)
{
    constexpr int32_t holes = 6;
    for (const auto& [id, pet] : role.state<Kennel>().pets)
        if (const int32_t first = JsonDB::Get_pet_baseDB(id)->_pet_equip_pos;
            position > first && position <= first + holes)
            return id;
    return 0;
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
    answer("slave", 105, &PetEquipmentServer::dress);
    answer("slave", 106, &PetEquipmentServer::undress);
    answer("slave", 107, &PetEquipmentServer::lock);
}

std::map<int32_t, int64_t> PetEquipmentServer::attributesOf(const Role& role, int32_t pet)
{
    std::map<int32_t, int64_t> values;
    for (const auto& [position, piece] : role.state<Belongings>().items) {
        if (position < 0 || wearerOf(role, position) != pet)
            continue;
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

void PetEquipmentServer::dress(Session& session, const Slave::C_S_DressSlaveEquip& wish)
{
    const Role& role = *session.role;
    const Belongings::Item piece = role.state<Belongings>().at(wish.nPosition);
    if (!role.state<Kennel>().pets.contains(wish.nSlaveID) || !piece ||
        piece->typeId != wish.nItemID || !InterMsg::InterItemDef::IsPetEquip(piece->typeId) ||
        wearerOf(role, wish.nPosition) != 0)
        return;
    const int32_t hole = JsonDB::Get_pet_baseDB(wish.nSlaveID)->_pet_equip_pos +
                         JsonDB::Get_itemdefDB(piece->typeId)->_sub_type % 100;
    if (PetServer::openHoles(role, wish.nSlaveID).find(std::to_string(hole)) == Text::npos)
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
    PetPiece details(*piece);
    details.isLocked = !details.isLocked;
    details.enter(*piece);
    part<BelongingsServer>().tellItem(session, wish.nPosition);
}

}
