/*
 * Lays out a frame from one parameter object, which a static builder can fill for the caller. Init
 * runs the setters one after another on the same nodes, and may do so again for a later request,
 * so the setters overwrite what an earlier one left. The button and the shield both lead to
 * OnClose, which runs the callback stored by SetCloseBtn.
 */
#include "ui/frames/pub_bg_blueprint.h"

#include "core/diagnostics/log.h"
#include "core/global.h"
#include "core/scene/transform_helpers.h"
#include "engine/widgets/label.h"
#include "engine/widgets/panel.h"

Ref<PubBgBlueprintParam> PubBgBlueprintData::BuildPubBgBlueprintParam(const Text& title,
                                                                      const Ref<Node>& parent,
                                                                      const Callback<>& close,
                                                                      PubBgBlueprintType type,
                                                                      int32_t width, int32_t height)
{
    const auto param = make<PubBgBlueprintParam>(title, parent, close);
    param->BgType = type;
    param->Width = width;
    param->Height = height;
    return param;
}

void PubBgBlueprintData::Init(const Ref<PubBgBlueprintParam>& param)
{
    if (!param)
        return LoggerHelper::Error("调用通用框传入参数错误！！");
    bgSpr->setSpriteName("bg_2jjmdi1");
    SetTransform(*param);
    SetSize(*param);
    SetPanelDepth(*param);
    SetTitle(*param);
    SetBgShield(*param);
    SetCloseBtn(*param);
}

void PubBgBlueprintData::SetTransform(const PubBgBlueprintParam& param)
{
    node()->setParent(param.Parent);
    node()->setLocalPosition(param.LocalPostion);
    node()->setLocalEuler(param.LocalRotation);
    node()->setLocalScale(param.LocalScale);
}

void PubBgBlueprintData::SetSize(const PubBgBlueprintParam& param)
{
    // These are whole halves: 992 by 616 gives 496 and 308, which puts the title at y 251 and the
    // button at (464, 262).
    const int32_t right = param.Width / 2, top = param.Height / 2;
    bgSpr->setSize(param.Width, param.Height);
    bgSpr->fitCollider();
    titleTrans->setLocalPosition({0, float(top - 57)});
    closeTrans->setLocalPosition({float(right - 32), float(top - 46)});
}

void PubBgBlueprintData::SetPanelDepth(const PubBgBlueprintParam& param)
{
    if (param.PanelDepth <= 0)
        return;
    auto panel = node()->component<Panel>();
    // A second Init finds the panel that the first one added and just changes its depth.
    if (!panel)
        panel = node()->add<Panel>();
    panel->setDepth(param.PanelDepth);
}

void PubBgBlueprintData::SetTitle(const PubBgBlueprintParam& param)
{
    // The label is emptied as well as hidden, so no title of an earlier request stays in it.
    titleLabel->setText(param.ShowTitleName ? param.TitleName : "");
    titleTrans->setActive(param.ShowTitleName);
    if (param.ShowTitleName)
        SceneNodeExpand::BQShow(bgType0Title);
}

void PubBgBlueprintData::SetCloseBtn(const PubBgBlueprintParam& param)
{
    closeTrans->setActive(param.ShowCloseBtn);
    if (!param.ShowCloseBtn)
        return;
    closeFunc = param.CloseFunction;
    closeSpr->events().click = {this, &PubBgBlueprintData::OnClose};
    SetCloseBtnSize();
}

void PubBgBlueprintData::SetCloseBtnSize()
{
    closeSpr->setSpriteName("btn_2jjmgbj1");
    // The order matters: the size is taken from the sprite just set, and the collider from that
    // size.
    closeSpr->fitToPixels();
    closeSpr->fitCollider();
}

void PubBgBlueprintData::SetBgShield(const PubBgBlueprintParam& param)
{
    bgShieldSpr->setSpriteName(param.ShowBgShield ? param.BgShieldName : "none");
    bgShieldSpr->setAlpha(0.7f);
    bgShieldSpr->node()->setActive(true);
    // The click is cleared first because an earlier request may have set it. It is set again only
    // if there is a close button too, since SetCloseBtn stores the callback in that case alone.
    bgShieldSpr->events().click = nullptr;
    if (param.ShowCloseBtn && param.isBgShieldClosed)
        bgShieldSpr->events().click = {this, &PubBgBlueprintData::OnClose};
}

void PubBgBlueprintData::OnClose()
{
    // Without a callback a click does nothing and makes no sound.
    if (!closeFunc)
        return;
    closeFunc();
    Global::OpenCloseSound();
}
