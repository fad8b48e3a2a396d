#include "net/own_clothes.h"

#include "config/json_db.h"
#include "core/global.h"
#include "protocol/records/character.h"
#include "tables/fashionsystemDB.h"
#include "tables/sauna_boatDB.h"

using InterMsg::InterCharacter;

static constexpr int32_t clothes = 2;  // the key of the clothes in mPlayerSystem

static bool isBoat(int32_t model)
{
    for (const auto& [id, boat, _] : JsonDB::sauna_boatDBDict)
        if (const auto costume = JsonDB::fashionsystemDBDict.get(boat->_fashion_id);
            costume && costume->_avata == model)
            return true;
    return false;
}

// Returns whether the model is one that the hero wears only at the hot spring: a boat, or -1, which
// stands for the boat that is lent to those who have none.
static bool isForTheBath(int32_t model)
{
    constexpr int32_t plain = -1;
    return model == plain ? Global::GetMapID().find("sauna") != Text::npos : isBoat(model);
}

void ownClothes::keep(InterCharacter& hero, int32_t before)
{
    if (!isForTheBath(hero.mCloth))
        hero.mPlayerSystem.remove(clothes);
    else if (!hero.mPlayerSystem.has(clothes))
        hero.mPlayerSystem.set(clothes, before);
}

int32_t ownClothes::of(const InterCharacter& hero)
{
    return hero.mPlayerSystem.get(clothes, hero.mCloth);
}
