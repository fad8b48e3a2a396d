/*
 * Makes the preview from a clone, so the changes to its type and gains don't reach the piece
 * itself.
 */
#include "equipment/common/piece_preview.h"

#include "config/json_db.h"
#include "protocol/records/item.h"

Ref<InterMsg::InterItem> previewAs(const InterMsg::InterItem& piece, int32_t typeId)
{
    const Ref<InterMsg::InterItem> preview = piece.Clone();
    preview->mTypeID = typeId;
    // The clone still refers to the row of the old type, so DB has to change together with
    // mTypeID.
    preview->DB = JsonDB::Get_itemdefDB(typeId);
    preview->mComat_effectiveness = preview->serverEquipCE = preview->mStrongVitality = 0;
    for (int32_t* gain : {&preview->mStrongPower, &preview->mStrongDef, &preview->mStrongMDef,
                          &preview->mStrongAccuracy, &preview->mStrongDodge,
                          &preview->mStrongCritRate, &preview->mStrongAntiCritRate})
        *gain = 0;
    return preview;
}
