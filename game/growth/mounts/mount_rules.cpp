/*
 * Looks up the mount tables and works out answers that depend on the bag and the player's
 * character. Nothing is kept between calls, so a result holds only for the moment it was asked
 * for, and pages have to ask again after a change.
 */
#include "growth/mounts/mount_rules.h"

#include "config/json_db.h"
#include "config/table_keys.h"
#include "core/global.h"
#include "core/helpers/check_func_helper.h"
#include "equipment/growth/growth_equipment.h"
#include "items/cells/item_face.h"
#include "messages/Mount.h"
#include "net/inter_client.h"
#include "net/item_row.h"
#include "protocol/records/character.h"
#include "protocol/records/item.h"
#include "protocol/records/item_def.h"
#include "tables/MountAdvancedCfgDB.h"
#include "tables/MountBloodlineCfgDB.h"
#include "tables/MountPublicCfgDB.h"
#include "tables/itemdefDB.h"

#include <fmt/format.h>

using InterMsg::InterItemDef;

namespace mountRules {

Ref<MountAdvancedCfgDB> gradeRow(int32_t grade)
{
    return JsonDB::MountAdvancedCfgDBDict.get(grade);
}

Ref<MountPublicCfgDB> publicRow()
{
    return JsonDB::MountPublicCfgDBDict.get(1);
}

Ref<MountBloodlineCfgDB> bloodlineRow(const Ref<Mount::BloodlineNode>& bloodline)
{
    // A bloodline of attribute type 0 counts as none, just like a null one.
    return bloodline && bloodline->nAttrType != 0
               ? JsonDB::MountBloodlineCfgDBDict.get(
                     TableKeys::mountBloodline(bloodline->nAttrType, bloodline->nQuality))
               : nullptr;
}

Text bloodlineName(const Ref<Mount::BloodlineNode>& bloodline)
{
    if (!bloodline || bloodline->nAttrType == 0)
        return Global::GetTip("MountSystem_Tip_1");
    const Ref<MountBloodlineCfgDB> row = bloodlineRow(bloodline);
    // A bloodline that exists but has no table row gives an empty text, unlike the tip for having
    // none.
    return row ? row->_name + "·" +
                     Global::GetTip("MountSystemTip_Q_" + std::to_string(bloodline->nQuality))
               : Text();
}

Text rateText(int64_t hundredths)
{
    // 1250 becomes 12.5 and is printed as 12.50%. An integer division would lose the hundredths.
    return fmt::format("{:.2f}%", double(hundredths) / 100);
}

bool canPay(const DBVector2& cost, bool buysMissing)
{
    // Only the shortfall is priced: with a cost of 10 and 7 in the bag, the shop price of 3 is
    // asked for.
    const int32_t missing = cost._value - InterItemDef::GetItemNumInBag(cost._key);
    if (missing <= 0)
        return true;
    if (!buysMissing)
        return false;
    const int32_t price =
        CheckFuncHelper::GetShopPrice(InterItemDef::ITEM_DIAMOND_ID, cost._key, missing);
    // The two kinds of diamonds are not added up: 60 of each do not cover a price of 100.
    const InterMsg::InterCharacter& hero = *Global::mInterClient->mMainCharacter;
    // A price of 0 means that no shop sells it.
    return price > 0 && std::max(hero.mDiamond, hero.mDiamondBind) >= price;
}

static int64_t powerOfPiece(const Ref<InterMsg::InterItem>& piece)
{
    if (!piece)
        return 0;
    // The server's figure is used once it is at least 1, otherwise the piece's own value.
    return piece->serverEquipCE >= 1 ? piece->serverEquipCE : piece->mComat_effectiveness;
}

Ref<InterMsg::InterItem> strongerPiece(int32_t position, int32_t mountLevel)
{
    const Ref<InterMsg::InterItem> worn = itemFace::heldAt(position);
    Ref<InterMsg::InterItem> best = worn;
    for (const auto& [at, piece, _] : Global::mInterClient->FourSysEquipInBag) {
        const Ref<itemdefDB> row = itemRow(piece);
        // The position is the item's subtype with its sign turned: subtype 5 fits position -5.
        // Level limits are tested against both the mount and growthEquipment.
        if (row && row->_sub_type == -position && row->_need_level <= mountLevel &&
            row->_need_param <= growthEquipment::levelForPiece(piece->mTypeID) &&
            InterItemDef::IsHorseEquip(piece->mTypeID) &&
            (!best || powerOfPiece(piece) > powerOfPiece(best)))
            best = piece;
    }
    return best == worn ? nullptr : best;
}

}
