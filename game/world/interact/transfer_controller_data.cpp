/*
 * Carries what happens in a destination menu from the view to its logic, which turns a click into
 * a task link. The view sends each step as a message that holds itself and one value. The logic
 * keeps the mode that Init brings and builds the link's prefix from it, so Init has to arrive
 * before a click. The table row at the end holds a transfer's price and its target for each job.
 */
#include "world/interact/transfer_controller_data.h"

#include "config/table_text.h"
#include "core/ask_game.h"
#include "core/diagnostics/log.h"
#include "core/global.h"
#include "core/text/json.h"
#include "core/text/parse.h"
#include "tasks/xml_data_parse.h"
#include "ui/panels/ui_manager.h"

void TransferControllerData::onCreate()
{
    pairWith("TransferControllerLogic", "transferController_Awake");
}

void TransferControllerData::Init(const Value& param)
{
    tell("transferController_Init", param);
}

void TransferControllerData::ClickToFly(const Ref<Node>& button)
{
    tell("transferController_ClickToFly", button);
}

void TransferControllerData::onDestroy()
{
    tellLogic("transferController_OnDestroy");
}

void TransferControllerData::tell(EventId id, const Value& param)
{
    MsgDispatch::SendMsg(id, ValueMap{{"this", Ref(this)}, {"param", param}}, true);
}

namespace LogicLibrary {

TransferControllerLogic::TransferControllerLogic() : ViewLogic("transferController_Awake") {}

void TransferControllerLogic::bind()
{
    listenToView("transferController_Init", &TransferControllerLogic::Init);
    listenToView("transferController_ClickToFly", &TransferControllerLogic::ClickToFly);
    listenToView("transferController_OnDestroy", &TransferControllerLogic::OnDestroy);
}

void TransferControllerLogic::OnDestroy()
{
    unlistenAll();
}

void TransferControllerLogic::Init(const ValueMap& event)
{
    // A value that does not convert to a number becomes -1, for which linkPrefix() gives the bare
    // "event:".
    mState = event.get("param").to<std::optional<int32_t>>().value_or(-1);
}

void TransferControllerLogic::ClickToFly(const ValueMap& event)
{
    const auto button = event.get("param").to<Ref<Node>>();
    if (!button)
        return;
    Global::OpenCloseSound();
    // A button named "go_1203" gives the target "1203", so mode 0 runs "event:talk_1203". A name
    // without a target ends here and leaves the menu open.
    const List<Text> parts = TableText::entries(button->name(), '_');
    if (parts.size() < 2)
        return;
    const Ref<Node> page = button->parent() ? button->parent()->parent() : nullptr;
    if (page && page->name() != "3_FB")  // the way into a dungeon is no flight
        XmlDataParse::mInstance->PlayFlyEffect();
    Game::runLink(linkPrefix() + parts[1]);
    Close();
}

Text TransferControllerLogic::linkPrefix() const
{
    enum { ofNpc, ofItem };
    switch (mState) {
    case ofNpc: return "event:talk_";
    case ofItem: return "event:itemtalk_";
    default: LoggerHelper::Debug("mTransferStateError!!!"); return "event:";
    }
}

void TransferControllerLogic::Close()
{
    UIManager::Close("bqmenu");
}

}

TransferSystem::TransferSystem(const Value& json)
    : id(BQJsonUtil::GetInt(json, "id")),
      warrior_id(BQJsonUtil::GetInt(json, "warrior_id")),
      wizard_id(BQJsonUtil::GetInt(json, "wizard_id")),
      archer_id(BQJsonUtil::GetInt(json, "archer_id")),
      taoist_id(BQJsonUtil::GetInt(json, "taoist_id"))
{
    const List<Text> cost = TableText::entries(BQJsonUtil::GetString(json, "need_item"), ';');
    // Makes both indexes below exist even if the text is short. "5001;3" gives item 5001 and the
    // number 3.
    cost.resize(2);
    need_item_id = BQUtil::ParseInt(cost[0]);
    need_item_num = BQUtil::ParseInt(cost[1]);
}
