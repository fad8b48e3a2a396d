/*
 * Tells where an item lies from its position number alone, by comparing it with fixed numbers,
 * ranges and lists. Negative numbers are worn places. The growth systems have bags of positions
 * from 10000 upwards and lists of six worn slots from -3602 downwards. Two predicates join the
 * tests of the nine systems, one for the bags and one for the slots.
 */
#include "items/equip_util.h"

#include "protocol/records/item.h"
#include "protocol/records/item_def.h"

// Counts down in steps of two: -3602 gives -3602, -3604, -3606, -3608, -3610 and -3612.
static List<int32_t> slotsFrom(int32_t first)
{
    return {first, first - 2, first - 4, first - 6, first - 8, first - 10};
}

// These lists are filled during static initialisation, so initialisers of statics in other source
// files must not rely on them.
List<int32_t> EquipUtil::horseEquipPos = slotsFrom(-3602);
List<int32_t> EquipUtil::wingEquipPos = slotsFrom(-3702);
List<int32_t> EquipUtil::fazhenEquipPos = slotsFrom(-3802);
List<int32_t> EquipUtil::traceEquipPos = slotsFrom(-3902);
List<int32_t> EquipUtil::jadeEquipPos = slotsFrom(-4602);
List<int32_t> EquipUtil::cloakEquipPos = slotsFrom(-4702);
List<int32_t> EquipUtil::trumpEquipPos = slotsFrom(-4802);
// Starts at the same number as horseEquipPos, so -3604 passes both IsDressedInHorse and
// IsDressedInHunHuan. The position alone can't tell the two systems apart.
List<int32_t> EquipUtil::hunHuanEquipPos = slotsFrom(-3602);
List<int32_t> EquipUtil::huDunEquipPos = slotsFrom(-3702);

bool EquipUtil::IsItemInBag(int32_t pos)
{
    return InterItemDef::IsPosInBag(pos);
}

// The item must not be none, as its position is read without a check. The same holds for the
// overload of IsItemEquiping.
bool EquipUtil::IsItemInBag(const Ref<InterItem>& item)
{
    return IsItemInBag(item->mPosition);
}

bool EquipUtil::IsItemEquiping(int32_t pos)
{
    // Any negative position counts, so the slots of the growth systems do too: -3702 is worn. The
    // second test adds worn places whose numbers are not negative.
    return pos < 0 || InterItemDef::IsGodPowerEquipWearedPos(pos);
}

bool EquipUtil::IsItemEquiping(const Ref<InterItem>& item)
{
    return IsItemEquiping(item->mPosition);
}

bool EquipUtil::IsItemInPet(int32_t pos)
{
    // Both ends belong to the range: 8199 is inside, 8200 is not.
    return pos >= 8000 && pos <= 8199;
}

bool EquipUtil::IsItemInPetEquip(int32_t pos)
{
    return pos >= 9000 && pos <= 9999;
}

bool EquipUtil::IsItemInSpiritEquip(int32_t pos)
{
    return pos >= 6000 && pos <= 6099;
}

bool EquipUtil::IsSQSJPos(int32_t pos)
{
    return pos == -20 || pos == -22;
}

bool EquipUtil::IsJewelryPos(int32_t pos)
{
    return pos == -40 || pos == -42;
}

bool EquipUtil::IsGuardEquipPos(int32_t pos)
{
    return pos == -44 || pos == -46;
}

bool EquipUtil::IsTalisman(int32_t pos)
{
    return pos == -28;
}

bool EquipUtil::IsShirt(int32_t pos)
{
    return pos == -34;
}

bool EquipUtil::IsInFourSysEquipBag(int32_t pos)
{
    // Pieces of wings are still found here, through the range of IsHuDunEquipBag, although
    // IsInWingEquipBag refuses every position.
    return IsInHorseEquipBag(pos) || IsInWingEquipBag(pos) || IsInFazhenEquipBag(pos) ||
           IsInTraceEquipBag(pos) || IsInJadeEquipBag(pos) || IsInCloakEquipBag(pos) ||
           IsInTrumpEquipBag(pos) || IsHunHuanEquipBag(pos) || IsHuDunEquipBag(pos);
}

static bool isInBagFrom(int32_t first, int32_t pos)
{
    // Both ends count, which makes 121 positions: a bag from 12000 runs to 12120. The first
    // positions are at least 1000 apart, so different bags don't overlap.
    return pos >= first && pos <= first + 120;
}

bool EquipUtil::IsInHorseEquipBag(int32_t pos)
{
    return isInBagFrom(10000, pos);
}

bool EquipUtil::IsInWingEquipBag(int32_t)
{
    return false;  // the pieces of wings lie in the bag of shields
}

bool EquipUtil::IsInFazhenEquipBag(int32_t pos)
{
    return isInBagFrom(12000, pos);
}

bool EquipUtil::IsInTraceEquipBag(int32_t pos)
{
    return isInBagFrom(13000, pos);
}

bool EquipUtil::IsInJadeEquipBag(int32_t pos)
{
    return isInBagFrom(14000, pos);
}

bool EquipUtil::IsInCloakEquipBag(int32_t pos)
{
    return isInBagFrom(15000, pos);
}

bool EquipUtil::IsInTrumpEquipBag(int32_t pos)
{
    return isInBagFrom(16000, pos);
}

// Gives the same answer as IsInHorseEquipBag for any position, so a caller that must tell the two
// apart needs the item's type as well.
bool EquipUtil::IsHunHuanEquipBag(int32_t pos)
{
    return isInBagFrom(10000, pos);  // soul rings share the bag of mounts
}

bool EquipUtil::IsHuDunEquipBag(int32_t pos)
{
    return isInBagFrom(22000, pos);
}

bool EquipUtil::IsDressInFourSystemEquipPos(int32_t pos)
{
    return IsDressedInHorse(pos) || IsDressedInWing(pos) || IsDressedInFazhen(pos) ||
           IsDressedInTrace(pos) || IsDressedInJade(pos) || IsDressedInCloak(pos) ||
           IsDressedInTrump(pos) || IsDressedInHunHuan(pos) || IsDressedInHuDun(pos);
}

bool EquipUtil::IsDressedInHorse(int32_t pos)
{
    return horseEquipPos.contains(pos);
}

bool EquipUtil::IsDressedInWing(int32_t pos)
{
    return wingEquipPos.contains(pos);
}

bool EquipUtil::IsDressedInFazhen(int32_t pos)
{
    return fazhenEquipPos.contains(pos);
}

bool EquipUtil::IsDressedInTrace(int32_t pos)
{
    return traceEquipPos.contains(pos);
}

bool EquipUtil::IsDressedInJade(int32_t pos)
{
    return jadeEquipPos.contains(pos);
}

bool EquipUtil::IsDressedInCloak(int32_t pos)
{
    return cloakEquipPos.contains(pos);
}

bool EquipUtil::IsDressedInTrump(int32_t pos)
{
    return trumpEquipPos.contains(pos);
}

bool EquipUtil::IsDressedInHunHuan(int32_t pos)
{
    return hunHuanEquipPos.contains(pos);
}

bool EquipUtil::IsDressedInHuDun(int32_t pos)
{
    return huDunEquipPos.contains(pos);
}
