/*
 * Builds item icons from a blueprint, and hands what happens to them to a logic object through
 * callbacks. createFor leads to CreatPubItem, which copies the blueprint and calls Create on the
 * copy. The callbacks are empty until pairWithLogic has run, so Create pairs first and only then
 * passes the record on. The view owns its logic through typeObj.
 */
#include "items/cells/pub_item_init_data.h"

#include "core/global.h"
#include "engine/animation/tween.h"
#include "engine/assets/resource.h"
#include "engine/widgets/panel.h"
#include "main_screen/controller/ui_msg_receive.h"

Ref<ItemParam> ItemParam::BuildItemParam(const Ref<Node>& parent, int32_t itemID, int64_t itemNum)
{
    const auto param = make<ItemParam>();
    param->mParent = parent;
    param->mTypeID = itemID;
    param->mZipNum = itemNum;
    return param;
}

Ref<PubItemInitData> UIMsgReceive::CreatPubItem(const Ref<ItemParam>& param)
{
    // The blueprint is loaded once and kept; if the load fails, the next call tries again.
    if (!PubItemBlueprint)
        PubItemBlueprint = PubItemInitData::blueprint();
    if (!param || !param->mParent || !PubItemBlueprint)
        return nullptr;
    const auto icon = instantiate(PubItemBlueprint, param->mParent)->component<PubItemInitData>();
    if (icon)
        icon->Create(param);
    return icon;
}

Ref<Node> PubItemInitData::blueprint()
{
    const auto source = builtin<Node>("ItemBlueprint/PubItemBlueprint");
    // The panel is removed from the blueprint itself, and at once, so the copies made afterwards
    // have none.
    if (source)
        if (const auto panel = source->component<Panel>())
            destroyNow(panel);  // without it, the icon is drawn among its parent's widgets
    return source;
}

Ref<PubItemInitData> PubItemInitData::createFor(const Ref<ItemParam>& param)
{
    return Global::uiMsgReceive->CreatPubItem(param);
}

void PubItemInitData::onCreate()
{
    pairWithLogic();
}

// Create calls this too, since an icon below a hidden node may be filled before onCreate.
void PubItemInitData::pairWithLogic()
{
    if (typeObj)
        return;
    // typeObj is set before the message goes out, so isPairedWith can already recognise the new
    // logic while the message is handled.
    typeObj = HotInterface::InitObject("LogicLibrary.PubItemInitLogic");
    MsgDispatch::SendMsg("pubItemInit_Awake", Ref(this), true);
}

void PubItemInitData::onEnable()
{
    // Hides what an earlier effect left behind when the icon is shown again; PlayEffect switches
    // the holder back on.
    ItemEffectParent->node()->setActive(false);
}

void PubItemInitData::onDestroy()
{
    StopTweens();
    LogicOnDestroy(this);
}

void PubItemInitData::Create(const Ref<ItemParam>& param)
{
    pairWithLogic();
    itemParam = param;
    LogicCreate(param);
}

void PubItemInitData::PlayEffect(const Text& effectName)
{
    // The callback carries only the view, so the name travels in this field.
    tryPlayEffectName = effectName;
    TryPlayEffect(this);
}

void PubItemInitData::ScaleToMin()
{
    // The stop has to come first: the logic starts the shrinking tween on the same node, and a
    // later stop would kill it.
    StopTweens();
    LogicScaleToMin(this);
}

void PubItemInitData::ScaleOver()
{
    StopTweens();
}

void PubItemInitData::StopTweens()
{
    Tweens::kill(node());
}

void PubItemInitData::CreateGodHoodEffect()
{
    DelayCreateGodHoodEffect();
}

void PubItemInitData::DelayCreateGodHoodEffect()
{
    LogicCreateGodHoodEffect(this);
}

void PubItemInitData::On_Click()
{
    LogicOn_Click(this);
}
