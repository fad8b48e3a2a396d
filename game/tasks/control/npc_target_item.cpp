/*
 * Fills one entry of the NPC list: the name goes to its label, the numbers into its fields.
 */
#include "tasks/control/npc_target_item.h"

#include "engine/widgets/label.h"

void NpcTargetItem::SetData(const Text& name, uint32_t id, int32_t type, int32_t x, int32_t y,
                            int32_t defId)
{
    mNameLab->setText(name);
    mID = id;
    mType = type;
    mX = x;
    mY = y;
    mDefId = defId;
}
