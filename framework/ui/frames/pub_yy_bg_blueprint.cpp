/*
 * Places a frame under its parent, shows its title as a sprite and keeps the caller's callback,
 * which a click on the button runs through OnClose before the sound is played.
 */
#include "ui/frames/pub_yy_bg_blueprint.h"

#include "core/diagnostics/log.h"
#include "core/global.h"
#include "engine/widgets/widget.h"

void PubYYbgBlueprintData::Init(const Ref<PubYYbgParam>& param)
{
    if (!param)
        return LoggerHelper::Error("调用通用框传入参数错误！！");
    node()->setParent(param->Parent);
    node()->setLocalPosition(param->LocalPostion);
    node()->setLocalEuler(param->LocalRotation);
    node()->setLocalScale(param->LocalScale);
    img_Title_spr->setSpriteName(param->TitleName);
    // This has to follow the new sprite name, as titles differ in size.
    img_Title_spr->fitToPixels();
    closeFunc = param->CloseFunction;
    close_btn_btn->events().click = {this, &PubYYbgBlueprintData::OnClose};
}

void PubYYbgBlueprintData::OnClose()
{
    if (!closeFunc)
        return;
    closeFunc();
    Global::OpenCloseSound();
}
