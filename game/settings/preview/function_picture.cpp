/*
 * Shows a function as a flat picture or as a model, and words the text about the level that opens
 * it.
 */
#include "settings/preview/function_picture.h"

#include "actors/panel_models/ui_3d_model.h"
#include "core/global.h"
#include "tables/level_noticeDB.h"
#include "ui/kit/common_picture.h"

FunctionPicture::FunctionPicture(UI3DModelMgr::UISystemUID system, float modelScale)
    : system(system), modelScale(modelScale)
{
}

void FunctionPicture::show(const level_noticeDB& function, const Ref<TextureWidget>& picture,
                           const Ref<Sprite>& modelPlace)
{
    const bool hasModel = function._avata >= 1;
    picture->node()->setActive(!hasModel);
    modelPlace->node()->setActive(hasModel);
    if (!hasModel)
        return showItemPicture(picture, function._texture);
    // The same model twice in a row isn't loaded again. The exchange also notes the new one for
    // the next call.
    if (std::exchange(shownModel, function._avata) == function._avata)
        return;

    const auto look = modelOn(modelPlace, system, function._avata);
    look->scale = modelScale;
    look->modelRotate = look->boxColliderSize = {};
    // Taken from the pool once and then kept, so it stays with the modelPlace of the first model.
    if (!ui3DModel)
        ui3DModel = UI3DModelMgr::instance()->Pool(modelPlace->node());
    ui3DModel->LoadOtherModel(look);
}

Text openingText(const level_noticeDB& function)
{
    return Global::GetTotalLevelString(function._open_level, true) + function._desp_main;
}
