/*
 * Shows one server in a row of the list and hands a tap on that row to the list's logic. The row's
 * data object holds the widgets and two callbacks, which bind fills so that InitData and
 * OnClickItem reach the logic paired with it. The logic remembers the server in m_serverData, and
 * both the tap and the late answer of the effect's loading read it from there.
 */
#include "boot/login/server_item_data.h"

#include "boot/login/select_list_panel_logic.h"
#include "boot/update/server_list.h"
#include "core/diagnostics/log.h"
#include "core/global.h"
#include "core/scene/transform_helpers.h"
#include "engine/widgets/label.h"

#include <fmt/format.h>

void ServerItemData::onCreate()
{
    pairWith("ServerItemLogic", "ServerItemLogic_Awake");
}

void ServerItemData::InitData(const Ref<ServerItem>& server)
{
    LogicIniteData(server);
}

void ServerItemData::OnClickItem()
{
    LogicOnClickItem({});
}

Text ServerItemData::GetEffectName() const
{
    return effectName;
}

namespace LogicLibrary {

ServerItemLogic::ServerItemLogic() : ViewLogic("ServerItemLogic_Awake") {}

void ServerItemLogic::bind()
{
    Data->LogicIniteData = {this, &ServerItemLogic::InitData};
    Data->LogicOnClickItem = {this, &ServerItemLogic::OnClickItem};
    unlistenAll();  // the next row has a logic of its own
}

void ServerItemLogic::InitData(const Ref<ServerItem>& server)
{
    // Stored before the test, so a null server also clears the old one. The labels then keep their
    // text, but an effect that arrives later stays hidden.
    m_serverData = server;
    if (!server)
        return;
    LoggerHelper::Debug(fmt::format("服务器节点信息==id-->{}==serverIssGuanMing-->{}", server->name,
                                    server->serverIssGuanMing));
    Data->m_serverNameLab->setText(server->name);
    Data->m_Area->setText(std::to_string(server->show_id) + Global::GetTip("N_L_L_10835"));
    Data->IsNew->setActive(server->flag == ServerItem::fresh);
    // A hidden server leaves m_stateBg as the previous server had it.
    if (server->flag != ServerItem::hidden)
        SelectListPanelLogic::SetState(Data->m_stateBg, server->flag);
    SetEffect(server->serverIssGuanMing == 1);
}

void ServerItemLogic::SetEffect(bool show)
{
    if (show)
        Global::LoadEffect(Data->GetEffectName(), Data->effect_spr,
                           {this, &ServerItemLogic::onEffectLoaded});
    else
        SceneNodeExpand::BQHide(effectGo);
}

void ServerItemLogic::onEffectLoaded(const Ref<Node>& effect)
{
    // Each call of SetEffect(true) asks for the effect, so several copies can arrive. The first is
    // kept and the others are destroyed.
    if (effectGo)
        destroy(effect);
    else
        effectGo = effect;
    effectGo->setActive(false);
    // The row may show another server by now.
    effectGo->setActive(m_serverData && m_serverData->serverIssGuanMing == 1);
}

void ServerItemLogic::OnClickItem()
{
    SelectListPanelLogic::ChangeServer(m_serverData);
}

}
