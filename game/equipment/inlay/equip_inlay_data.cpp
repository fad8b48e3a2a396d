/*
 * Turns the page's lifecycle calls and button clicks into messages, which EquipInlayLogic takes up
 * through the listeners in its bind(). onCreate() pairs the page with that logic, and the later
 * calls rely on this pairing. The message names must match those in bind() letter for letter; the
 * names for the compose dialog and for InlayTarget_Click() go without the EquipInlay_ prefix.
 */
#include "equipment/inlay/equip_inlay_data.h"

#include "core/global.h"

void EquipInlayData::onCreate()
{
    pairWith("EquipInlayLogic", "EquipInlay_Awake");
    forgeGlow.show("duanzao_effect", effectSpr);
}

void EquipInlayData::Init(const Value& param)
{
    MsgDispatch::SendMsg("EquipInlay_Init", ValueMap{{"this", Ref(this)}, {"param", param}}, true);
}

void EquipInlayData::onEnable()
{
    tellLogic("EquipInlay_OnEnable");
}

void EquipInlayData::onStart()
{
    tellLogic("EquipInlay_Start");
}

void EquipInlayData::onDisable()
{
    tellLogic("EquipInlay_OnDisable");
}

void EquipInlayData::MallBuy_Click()
{
    tellLogic("EquipInlay_MallBuy_Click");
}

void EquipInlayData::AutoCompose_Click()
{
    tellLogic("EquipInlay_AutoCompose_Click");
}

void EquipInlayData::AutoComposeOk_Click()
{
    tellLogic("AutoComposeOk_Click");
}

void EquipInlayData::AutoComposeCancel_Click()
{
    tellLogic("AutoComposeCancel_Click");
}

void EquipInlayData::AutoComposeDuiHao_Click()
{
    tellLogic("AutoComposeDuiHao_Click");
}

void EquipInlayData::InlayTarget_Click()
{
    tellLogic("InlayTarget_Click");
}

void EquipInlayData::Help_Click()
{
    tellLogic("EquipInlay_Help_Click");
}
