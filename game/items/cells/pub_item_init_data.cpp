#include "items/cells/pub_item_init_data.h"

#include "engine/scene/collider.h"
#include "engine/widgets/panel.h"
#include "engine/assets/resource.h"
#include "ui/rows/reward_item.h"
#include "main_screen/controller/ui_msg_receive.h"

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

void PubItemInitData::Create(const Ref<ItemParam>& param)
{
    node()->setParent(param->mParent);
    icon->node()->component<BoxCollider>()->setEnabled(param->CanClick);
    icon->AutoSetData(param->mTypeID, std::to_string(param->mZipNum));
}
