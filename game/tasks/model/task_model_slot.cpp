/*
 * Gives a node a slot for a figure, which later calls find again, and builds the description of
 * the model to show in it.
 */
#include "tasks/model/task_model_slot.h"

#include "actors/panel_models/ui_3d_model_mgr.h"
#include "engine/widgets/widget.h"

Ref<UI3DModel> modelSlot(const Ref<Node>& holder, bool turnsByDrag)
{
    // A slot found here keeps its setting, so turnsByDrag counts only when the slot is made.
    if (const Ref<UI3DModel> made = holder->component<UI3DModel>())
        return made;
    const Ref<UI3DModel> slot = UI3DModelMgr::instance()->Pool(holder);
    slot->SetRotateStatus(turnsByDrag);
    return slot;
}

Ref<PlayerSculptParam> modelOn(const Ref<Sprite>& centre, int32_t systemId, int32_t modelId)
{
    const auto model = make<PlayerSculptParam>();
    model->systemUId = systemId;
    model->instanceID = modelId;
    model->centerSprite = centre;
    return model;
}
