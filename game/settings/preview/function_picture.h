#pragma once

#include "actors/panel_models/ui_3d_model_mgr.h"
#include "engine/widgets/widget.h"

struct level_noticeDB;

// Shows a coming function by its picture or its model, whichever its row has.
class FunctionPicture {
public:
    FunctionPicture(UI3DModelMgr::UISystemUID system, float modelScale);

    void show(const level_noticeDB& function, const Ref<TextureWidget>& picture,
              const Ref<Sprite>& modelPlace);

private:
    UI3DModelMgr::UISystemUID system;
    float modelScale;
    Ref<UI3DModel> ui3DModel;
    int32_t shownModel = 0;
};

Text openingText(const level_noticeDB& function);  // the function's level, and what comes then
