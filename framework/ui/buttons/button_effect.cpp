/*
 * Draws an animated glow around a button, which can be switched on and off and change its colour.
 * ButtonEffectData only sends messages; ButtonEffectLogic listens for them and keeps the glow in
 * obj and the wanted state in selfActive. The glow is made when the view is first enabled with a
 * target, begins in green, and is reused when the view is enabled again.
 */
#include "ui/buttons/button_effect.h"

#include "core/global.h"
#include "ui/panels/interface_root.h"
#include "ui/widgets/frame_animation.h"

using ButtonColor = ButtonEffectData::ButtonColor;

// The beginning of the sprite names of each glow.
static const Map<ButtonColor, Text> colorDic{
    {ButtonColor::GREEN, "lvan"},
    {ButtonColor::RED, "hongan"},
};

void ButtonEffectData::onCreate()
{
    pairWith("ButtonEffectLogic", "buttonEffect_Awake");
}

void ButtonEffectData::onEnable()
{
    tellLogic("buttonEffect_OnEnable");
}

void ButtonEffectData::SetActive(bool active)
{
    const ValueMap request{{"this", Ref(this)}, {"param", active}};
    MsgDispatch::SendMsg("buttonEffect_SetActive", request, true);
}

void ButtonEffectData::ChangeColor(ButtonColor color)
{
    const ValueMap request{{"this", Ref(this)}, {"param", color}};
    MsgDispatch::SendMsg("buttonEffect_ChangeColor", request, true);
}

void ButtonEffectData::onDestroy()
{
    tellLogic("buttonEffect_OnDestroy");
}

namespace LogicLibrary {

ButtonEffectLogic::ButtonEffectLogic() : ViewLogic("buttonEffect_Awake") {}

void ButtonEffectLogic::bind()
{
    listenToView("buttonEffect_OnEnable", &ButtonEffectLogic::OnEnable);
    listenToView("buttonEffect_SetActive", &ButtonEffectLogic::SetActive);
    listen("buttonEffect_ChangeColor", &ButtonEffectLogic::ChangeColor);
    listenToView("buttonEffect_OnDestroy", &ButtonEffectLogic::OnDestroy);
    listenToView("buttonEffect_TestAdd", &ButtonEffectLogic::TestAdd);
    listen("buttonEffect_ClearTest", &ButtonEffectLogic::ClearTest);
    listenToView("buttonEffect_TestChangeColor", &ButtonEffectLogic::TestChangeColor);
}

void ButtonEffectLogic::OnEnable(const Ref<ButtonEffectData>&)
{
    // Without a target no glow is made, but the next enabling tries again.
    if (!Data->spriteTarget)
        return;
    if (!obj)
        obj = createGlow();
    obj->setActive(selfActive);
}

void ButtonEffectLogic::SetActive(const ValueMap& request)
{
    // The state is kept even while there is no glow, so that a button switched off early gets a
    // hidden glow when OnEnable creates it.
    selfActive = request.at("param").to<bool>();
    if (obj)
        obj->setActive(selfActive);
}

void ButtonEffectLogic::ChangeColor(const ValueMap& request)
{
    // This message is bound with listen, since it may come without a view. A request that names a
    // view therefore has to be compared with this one here.
    if (!request.has("this") || request.at("this") == Value(Data))
        glowIn(request.at("param").to<ButtonColor>());
}

void ButtonEffectLogic::OnDestroy(const Ref<ButtonEffectData>&)
{
    unlistenAll();
}

void ButtonEffectLogic::TestAdd(const Ref<ButtonEffectData>&)
{
    if (Data->spriteTarget)
        obj = createGlow();
}

void ButtonEffectLogic::ClearTest() {}

void ButtonEffectLogic::TestChangeColor(const Ref<ButtonEffectData>&)
{
    glowIn(ButtonColor::RED);
}

static void animate(const Ref<Node>& glow, const Text& prefix)
{
    glow->component<BQFrameAnimation>()->ChangeAnimation(prefix, 0, 7, 0.125f);
}

Ref<Node> ButtonEffectLogic::createGlow() const
{
    const Ref<Widget>& button = Data->spriteTarget;
    const Ref<Node> glow = Node::create("ButtonEffect", button->node());
    glow->setLayer(button->node()->layer());
    glow->setLocalPosition(Data->offset);

    const auto sprite = glow->add<Sprite>();
    sprite->setAtlas(InterfaceRoot::current()->ButtonEffect);
    // The glow is 3 percent wider and 56 percent higher than the button: a button of 200 by 100
    // gets one of 206 by 156. Its depth is one more than the button's, which puts it in front.
    sprite->setSize(button->width() * 103 / 100, button->height() * 156 / 100);
    sprite->setDepth(button->depth() + 1);
    // The animation and its sprite must be in place before animate is called, which looks the
    // component up on the node.
    glow->add<BQFrameAnimation>()->spriteList.add(sprite);
    animate(glow, colorDic.at(ButtonColor::GREEN));
    return glow;
}

void ButtonEffectLogic::glowIn(ButtonColor color) const
{
    // A colour without an entry in colorDic changes nothing. One that is asked for before the glow
    // exists isn't kept, as createGlow begins with green.
    if (obj && colorDic.has(color))
        animate(obj, colorDic.at(color));
}

}
