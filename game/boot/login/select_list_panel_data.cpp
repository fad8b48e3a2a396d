/*
 * Passes the life cycle and the clicks of the server list panel to its logic as messages. They
 * carry the panel itself, by which a logic tells its own panel from another.
 */
#include "boot/login/select_list_panel_data.h"

#include "core/events/event_ids.h"
#include "core/global.h"
#include "ui/frames/pub_bg_blueprint.h"
#include "ui/panels/ui_manager.h"

void SelectListPanelData::onCreate()
{
    const auto frame = PubBgBlueprintData::BuildPubBgBlueprintParam(
        Global::GetTip("A_W_M_11230"), bgParent_tf, {this, &SelectListPanelData::Close},
        PubBgBlueprintType::BgType0, 1060, 664);
    MsgDispatch::SendMsg(LocalMsgType::SHOW_PUBBGBLUEPRINT, frame, true);
    // Pairing belongs in onCreate, because the messages from Init and onStart need a logic that
    // listens.
    pairWith("SelectListPanelLogic", "selectListPanel_Awake");
}

void SelectListPanelData::Init(const Value& param)
{
    CustomBehavior::Init(param);
    MsgDispatch::SendMsg("selectListPanel_Init", ValueMap{{"this", Ref(this)}, {"param", param}},
                         true);
}

void SelectListPanelData::onStart()
{
    // Goes through the public method, so the first filling and a later refill take the same path.
    FindServerList();
}

void SelectListPanelData::onDestroy()
{
    tellLogic("selectListPanel_OnDestroy");
}

void SelectListPanelData::FindServerList()
{
    tellLogic("selectListPanel_Start");
}

void SelectListPanelData::Change_Button(const Text& num)
{
    MsgDispatch::SendMsg("Change_Button", ValueMap{{"this", Ref(this)}, {"num", num}}, true);
}

void SelectListPanelData::Close()
{
    UIManager::Close("serverlistpanel");
}
