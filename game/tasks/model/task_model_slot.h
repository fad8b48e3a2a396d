#pragma once

#include "actors/panel_models/ui_3d_model.h"

// The figures on the panels of tasks.
Ref<UI3DModel> modelSlot(const Ref<Node>& holder, bool turnsByDrag);  // made at its first use
Ref<PlayerSculptParam> modelOn(const Ref<Sprite>& centre, int32_t systemId, int32_t modelId);
