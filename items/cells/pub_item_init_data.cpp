/*
 * Makes a cell from the item blueprint under the parent that param names, then has Create() fill
 * it in.
 */
#include "items/cells/pub_item_init_data.h"

#include "engine/collider.h"
#include "engine/panel.h"
#include "engine/resource.h"
#include "ui/rows/reward_item.h"
#include "ui/ui_msg_receive.h"

Ref<PubItemInitData> UIMsgReceive::CreatPubItem(const Ref<ItemParam>& param)
{
    if (!param || !param->mParent)
        return nullptr;
    const Ref<Node> node =
        instantiate(builtin<Node>("ItemBlueprint/PubItemBlueprint"), param->mParent);
    destroyNow(node->component<Panel>());  // it is drawn among its parent's widgets
    const auto cell = node->component<PubItemInitData>();
    cell->Create(param);
    return cell;
}

// CreatPubItem() has checked param and its mParent before it calls this. Nothing is checked again
// here, so other callers must pass both.
void PubItemInitData::Create(const Ref<ItemParam>& param)
{
    node()->setParent(param->mParent);
    icon->node()->component<BoxCollider>()->setEnabled(param->CanClick);
    icon->AutoSetData(param->mTypeID, std::to_string(param->mZipNum));
}
