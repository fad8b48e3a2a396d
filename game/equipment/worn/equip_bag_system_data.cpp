/*
 * Builds the bag's window from its templates and carries out the choice it was opened with. The
 * view creates its parts and announces itself, and the logic binds to it by that message. Init
 * passes its parameter through the LogicInit callback to the logic, which waits a frame and then
 * calls the click handlers of the bag and the shop.
 */
#include "equipment/worn/equip_bag_system_data.h"

#include "actors/panel_models/role_mode_change_data.h"
#include "actors/panel_models/ui_3d_model_mgr.h"
#include "core/global.h"
#include "core/text/string_helper.h"
#include "engine/widgets/label.h"
#include "equipment/decompose/equip_shop_data.h"
#include "equipment/worn/equip_role_data.h"
#include "growth/role/pub_player_show_param.h"
#include "items/bag/equip_bag_data.h"
#include "items/bag/equip_depot_data.h"
#include "main_screen/controller/ui_msg_receive.h"

void EquipBagSystemData::onCreate()
{
    mRole = Global::AddWidget<EquipRoleData>(node(), mRole->node());
    mBag = Global::AddWidget<EquipBagData>(node(), mBag->node());
    mDepot = Global::AddWidget<EquipDepotData>(node(), mDepot->node());
    mShop = Global::AddWidget<EquipShopData>(node(), mShop->node());
    mModelPanel = mRole->node()->below<RoleModeChangeData>(true);
    // The logic's bind uses mModelPanel, so the parts are created before the view announces
    // itself.
    pairWith("EquipBagSystemLogic", "EquipBagSystem_Awake");

    const auto display = make<PubPlayerShowParam>();
    display->parent = node();
    display->showDown = false;
    mRole->data = Global::uiMsgReceive->ShowPubPlayerShowBlueprint(display);
    tip_lbl->setText(Global::GetTip("TIP_BACKPACKPANELTIP"));
}

void EquipBagSystemData::Init(const Value& param)
{
    LogicInit(param);
}

void EquipBagSystemData::OnStart()
{
    MsgDispatch::SendMsg("EquipBagSystem_OnStart", Ref(this));
}

namespace LogicLibrary {

EquipBagSystemLogic::EquipBagSystemLogic() : ViewLogic("EquipBagSystem_Awake") {}

void EquipBagSystemLogic::bind()
{
    Data->LogicInit = {this, &EquipBagSystemLogic::Init};
    Data->mModelPanel->systemPanelUID = int32_t(UI3DModelMgr::UISystemUID::EquipBagSystem);
    listen("EquipRole_ShowMode", &EquipBagSystemLogic::showHint);
}

// The hint tells what taps on items do. While the depot or the page for decomposing is open, they
// do something else.
void EquipBagSystemLogic::showHint(bool isAlone)
{
    Data->tip_lbl->node()->setActive(isAlone);
}

void EquipBagSystemLogic::Init(const Value& param)
{
    // Without a parameter the window keeps its first look. While the node is inactive the
    // parameter is dropped, not kept for later.
    if (param && Data->node()->activeInTree())
        Data->startRoutine(waitSendMsg(StringHelper::BuildString(param)));
}

Routine EquipBagSystemLogic::waitSendMsg(Text side)
{
    co_await nextFrame();
    // The page of goods is reached through the page for decomposing: "3" calls Click_Shop and then
    // Buy_Click, while "1" stops after Click_Shop.
    if (side == "1" || side == "3")
        Data->mBag->Click_Shop();
    if (side == "2")
        Data->mBag->Click_Depot();
    if (side == "3")
        Data->mShop->Buy_Click();
}

}
