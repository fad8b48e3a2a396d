/*
 * Builds the tabs of two boss windows from lists of function numbers in the global settings. Init
 * adds a page for each number, in the order of the setting, and showPages then opens the one that
 * was asked for. A number without a page of its own gets an empty node for scripts to fill. The
 * callback given with a page prepares it and asks for its bosses.
 */
#include "bosses/pages/boss_window.h"

#include "bosses/pages/boss_panel.h"
#include "bosses/pages/mount_boss_panel.h"
#include "bosses/relay/new_boss_logic.h"
#include "config/table_text.h"
#include "core/global.h"
#include "core/text/format_text.h"
#include "protocol/inter_protocol.h"
#include "settings/functions/function_id.h"
#include "ui/panels/ui_manager.h"

void BossWindowData::onCreate()
{
    listen(InterMsg::InterProtocol::cNotifyMapLeave, &BossWindowData::ClosePanel);
}

void BossWindowData::addScriptPage(int32_t function)
{
    // The empty node serves as the blueprint, named after the function's number. The bare
    // component is there because pages are handed over as components, and leads the callback back
    // to the node.
    const Ref<Node> empty = Node::createTemplate(std::to_string(function));
    pages.add(function, ModelManager::Get<LogicLibrary::NewBossLogic>()->GetPageName(function),
              empty->add<Component>(),
              [this, function](Component& page) { LuaLoadPanel(function, page.node()); });
}

void BossWindowData::showPages(int32_t asked)
{
    // The pages must have been added by now. LuaCall comes last, so that scripts find the tabs in
    // place.
    pages.show(panelParent_tf, itemParent_grid, item_pref, asked);
    LuaCall();
}

void BossWindowData::LuaCall() {}

void BossWindowData::LuaLoadPanel(int32_t, const Ref<Node>&) {}

void ThisServerBossPanelData::Init(const Value& param)
{
    const Map<int32_t, Ref<BossPanelData>> known{
        {1103, WorldBossPanel_pref}, {1104, SecretBossPanel_pref},
        {1107, VIPBossPanel_pref},   {1179, PersonalBossPanel_pref},
        {1302, PowerBossPanel_pref}, {123602, SupremeBossPanel_pref},
    };
    const auto logic = ModelManager::Get<LogicLibrary::NewBossLogic>();
    for (const int32_t function :
         TableText::numbers(Global::GetGlobalConfig("THISSERVERBOSS_PANELPAGE_SET"))) {
        if (const Ref<BossPanelData> blueprint = known.get(function))
            pages.add(function, logic->GetPageName(function), blueprint,
                      [this](BossPanelData& page) { choose(page); });
        else
            addScriptPage(function);
    }

    const List<int32_t> asked = TableText::numbers(textOf(param), ';');
    // The text counts layers from 1, SetLayer from 0. "1103;2" opens page 1103 with openLayer 1,
    // which SetLayer turns back into layer 2. "1103" alone gives -1, and the page chooses.
    openLayer = asked.size() >= 2 ? asked[1] - 1 : -1;
    showPages(asked.empty() ? 0 : asked[0]);
}

void ThisServerBossPanelData::choose(BossPanelData& page)
{
    const bool isNew = !begun.contains(&page);
    if (isNew)
        begun.add(&page);
    // The first page chosen uses up openLayer, so later pages get -1 and choose for themselves. A
    // page that has begun is left alone unless a layer was asked for, and so keeps the layer the
    // player last saw. SetLayer must come before the request, since the answer is laid out by it.
    if (isNew || openLayer >= 0)
        page.SetLayer(std::exchange(openLayer, -1));
    page.SendPanelMsg();
}

void ThisServerBossPanelData::ClosePanel()
{
    UIManager::Close("thisserverbosspanel");
}

// All mirages share one page, which is told which of them to show.
void CrossServerPageBossPanelData::Init(const Value& param)
{
    constexpr int32_t firstMirage = 123800, lastMirage = 123807;
    const auto asked = param ? param.to<Map<Text, int32_t>>() : Map<Text, int32_t>();
    const int32_t layer = asked.has("panelLayer") ? asked.at("panelLayer") : -1;
    const auto logic = ModelManager::Get<LogicLibrary::NewBossLogic>();
    for (const int32_t function :
         TableText::numbers(Global::GetGlobalConfig("CROSSSERVERPAGEBOSS_PANELPAGE_SET")))
        if (function == FunctionId::bossesAcrossServers)
            pages.add(function, logic->GetPageName(function), CrossServerBossPanel_pref,
                      &BossPanelData::SendPanelMsg);
        else if (isWithin(function, firstMirage, lastMirage))
            pages.add(function, logic->GetPageName(function), MirageBossPanel_pref,
                      [type = function - firstMirage + 1, layer](MountBossPanelData& page) {
                          page.SendPanelMsg(type, layer);
                      });
        else
            addScriptPage(function);
    showPages(asked.get("panelUID"));
}

void CrossServerPageBossPanelData::ClosePanel()
{
    UIManager::Close("crossserverpagebosspanel");
}
