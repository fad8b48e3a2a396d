/*
 * Tells by plain number ranges whether an item's position is a worn slot or lies in one of the
 * bags, and builds the lists of worn slots. IsInFourSysEquipBag joins the separate checks of the
 * growth systems, so a new bag must be added there as well. The bags of these systems start at
 * 10000 or above, while their worn slots are negative.
 */
#include "equipment/equip_util.h"

#include "protocol/records/item.h"
#include "ui/color_format_helper.h"

// The six slots go down in steps of two: -3602 gives -3602, -3604, -3606, -3608, -3610 and -3612.
static List<int32_t> slotsFrom(int32_t first)
{
    return {first, first - 2, first - 4, first - 6, first - 8, first - 10};
}

List<int32_t> EquipUtil::horseEquipPos = slotsFrom(-3602);
List<int32_t> EquipUtil::wingEquipPos = slotsFrom(-3702);
List<int32_t> EquipUtil::fazhenEquipPos = slotsFrom(-3802);
List<int32_t> EquipUtil::traceEquipPos = slotsFrom(-3902);
List<int32_t> EquipUtil::jadeEquipPos = slotsFrom(-4602);
List<int32_t> EquipUtil::cloakEquipPos = slotsFrom(-4702);
List<int32_t> EquipUtil::trumpEquipPos = slotsFrom(-4802);
List<int32_t> EquipUtil::hunHuanEquipPos = slotsFrom(-3602);
List<int32_t> EquipUtil::huDunEquipPos = slotsFrom(-3702);

Text EquipUtil::GetEffectLabelColor(int32_t quality)
{
    return ColorFormatHelper::GetHexColorByQuality(quality, false);
}

// Each negative position counts as worn. The second test adds worn positions that the sign doesn't
// show.
bool EquipUtil::IsItemEquiping(int32_t pos)
{
    return pos < 0 || InterMsg::InterItemDef::IsGodPowerEquipWearedPos(pos);
}

bool EquipUtil::IsItemInSpiritEquip(int32_t pos)
{
    return pos >= 6000 && pos <= 6099;
}

bool EquipUtil::IsInFourSysEquipBag(int32_t pos)
{
    return IsInHorseEquipBag(pos) || IsInWingEquipBag(pos) || IsInFazhenEquipBag(pos) ||
           IsInTraceEquipBag(pos) || IsInJadeEquipBag(pos) || IsInCloakEquipBag(pos) ||
           IsInTrumpEquipBag(pos) || IsHunHuanEquipBag(pos) || IsHuDunEquipBag(pos);
}

// Both ends count, so a bag spans 121 positions: with 10000 as the first, 10120 is still in it and
// 10121 is not.
static bool isInBagFrom(int32_t first, int32_t pos)
{
    return pos >= first && pos <= first + 120;
}

bool EquipUtil::IsInHorseEquipBag(int32_t pos)
{
    return isInBagFrom(10000, pos);
}

bool EquipUtil::IsInWingEquipBag(int32_t)
{
    return false;  // wings keep theirs with the talismans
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

bool EquipUtil::IsHunHuanEquipBag(int32_t pos)
{
    return isInBagFrom(10000, pos);  // soul rings share the bag of mounts
}

bool EquipUtil::IsHuDunEquipBag(int32_t pos)
{
    return isInBagFrom(22000, pos);
}
