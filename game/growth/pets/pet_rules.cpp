/*
 * Works out how far a pet is from its next level or star, and whether the player can act on it.
 * levelStep and starStep turn the pet's state and a table row into a Step. canLevel and canWinStar
 * then ask that Step whether its price is held, and hasRedPoint joins them with the checks of
 * PetSystemLogic. Both steps read state(), so they need an owned pet; hasRedPoint sends the others
 * to canHatch first.
 */
#include "growth/pets/pet_rules.h"

#include "config/json_db.h"
#include "core/helpers/check_func_helper.h"
#include "growth/pets/pet_system_logic.h"
#include "messages/Slave.h"
#include "tables/DBVector3.h"
#include "tables/pet_baseDB.h"
#include "tables/pet_feedDB.h"
#include "tables/pet_levelDB.h"

using LogicLibrary::PetData;
using LogicLibrary::PetSystemLogic;

namespace petRules {

float Step::share() const
{
    // 30 of 120 points give 0.25, and 150 of 120 are held at 1. Without a needed count the share
    // is 0, which avoids a division by zero.
    return isTop ? 1 : needed > 0 ? std::clamp(float(points) / float(needed), 0.f, 1.f) : 0;
}

bool Step::canPay(int32_t times) const
{
    return !isTop && item > 0 && isHeld(item, count * times);
}

std::optional<Step> levelStep(const PetData& pet)
{
    const Slave::sSlaveExtraData& state = pet.state();
    const Ref<pet_levelDB> row = JsonDB::pet_levelDBDict.get(state.nLevel);
    if (!row)
        return {};
    const bool isFull = state.nExp >= row->_exp, isBreakDue = isFull && row->_need_break == 1;
    const DBVector2 price = isBreakDue ? row->_break_consume : row->_consume;
    // The last level still takes points: it counts as the top only once its points are full.
    return Step{state.nExp,   row->_exp,  price._key,
                price._value, isBreakDue, isFull && row->_next_id == 0};
}

std::optional<Step> starStep(const PetData& pet)
{
    const Slave::sSlaveExtraData& state = pet.state();
    const Ref<pet_feedDB> row = JsonDB::pet_feedDBDict.get(state.nType);
    if (!row)
        return {};
    const bool isFull = state.nFeedValue >= row->_exp;
    Step step{state.nFeedValue, row->_exp, 0, 0, isFull, isFull && row->_next_quality == 0};
    // An entry holds pet, item and count: 7, 5001, 3 makes pet 7 pay three of item 5001. Without a
    // matching entry the item stays 0, which canPay refuses.
    for (const DBVector3& price : isFull ? row->_up_quality_condition_fix : row->_condition)
        if (price._value_x == pet.pet_baseDB->_id) {
            step.item = price._value_y;
            step.count = price._value_z;
            break;
        }
    return step;
}

bool canLevel(const PetData& pet)
{
    constexpr int32_t worthALook = 25;
    const std::optional<Step> step = levelStep(pet);
    // A break-through is paid once, but at 2 items a gift the player needs 50.
    return step && step->canPay(step->isBreakDue ? 1 : worthALook);
}

bool canWinStar(const PetData& pet)
{
    const std::optional<Step> step = starStep(pet);
    return step && step->canPay();
}

bool isHeld(int32_t type, int32_t count)
{
    return CheckFuncHelper::CheckBagNumOrCurrencyIsEnough(type, count, false, false);
}

bool hasEggs(const pet_baseDB& pet)
{
    return isHeld(pet._egg_id, pet._cost_egg_num);
}

bool canHatch(const PetData& pet)
{
    constexpr int32_t fromEggs = 2;
    return !pet.isOwned() && pet.pet_baseDB->_act_way == fromEggs && hasEggs(*pet.pet_baseDB);
}

bool hasRedPoint(const Ref<PetData>& pet)
{
    if (!pet->isOwned())
        return canHatch(*pet);
    const auto logic = ModelManager::Get<PetSystemLogic>();
    const int32_t id = pet->pet_baseDB->_id;
    return canLevel(*pet) || canWinStar(*pet) || logic->CheckEquipRedPoint(id) ||
           logic->CheckEquipTrainRedPoint(id) || logic->CheckAwakeRedPoint(id, pet);
}

}
