/*
 * Opens panels and tabs by name, once their template has been found, and tells the player why a
 * function stays closed. Both openFeaturePanel and openFeatureTab go through withTemplate, so the
 * opening happens in a callback, maybe after the caller has returned. The player hears of a
 * failure through a notice; nothing is returned to the caller.
 */
#include "settings/functions/open_feature.h"

#include "config/json_db.h"
#include "core/global.h"
#include "core/text/format_text.h"
#include "settings/functions/system_open_util.h"
#include "tables/system_openDB.h"
#include "ui/panels/awaited_page.h"
#include "ui/windows/bq_window.h"

// Loads a template, and then calls `open`. If the player has left the game meanwhile, nothing is
// opened, since it would lie over the login.
static void withTemplate(const Text& name, const std::function<void()>& open)
{
    // Kept apart from the client, since an empty game could also mean that the call came from
    // outside a game, where opening is allowed.
    const bool isInGame = bool(Global::mInterClient);
    UIManager::loadTemplate(name, [=, game = Global::mInterClient](const Value& found) {
        if (isInGame && (!game || game != Global::mInterClient))
            return;
        if (found)
            open();
        else
            tellFunctionIsNotOpen();
    });
}

// Returns the template that a tab shows first.
static Text contentOf(const BqMenuItem& tab)
{
    // Goes down through the first subtabs to one without any; its Path "a.assetbundle" gives "a".
    for (const Ref<BqMenuItem>& subTab : tab.SubMenus)
        if (subTab)
            return contentOf(*subTab);
    return replaceAll(tab.Path, ".assetbundle", "");
}

// Keeps a new panel out of sight until its first answers have come, as it is empty before.
static UIManager::OpenCallBack awaitAnswers(const Callback<>& opened = {})
{
    return [opened](const Ref<Node>& panel) {
        // Begun before opened runs, so the callback meets a panel that is already waiting.
        AwaitedPage::begin(panel);
        opened();
    };
}

void openFeaturePanel(const Text& name, const Value& param, const Callback<>& opened)
{
    withTemplate(name, [=] { UIManager::Open(name, param, 0, {}, awaitAnswers(opened)); });
}

void openFeaturePanel(const Text& name, const Value& param, int32_t modelZ, UILayerType layer)
{
    withTemplate(name,
                 [=] { UIManager::Open(name, param, modelZ, {}, awaitAnswers(), false, layer); });
}

void openFeatureTab(int32_t windowOf, const Text& titleKey, int32_t tabOf, const Value& param,
                    const Callback<Value>& closed)
{
    const Text file = SystemOpenUtil::GetBqWindowPanelName(windowOf);
    const Text tabUid = SystemOpenUtil::GetBqWindowPanelId(tabOf);
    // The window still gets the empty name, not "menu_nolist", in its message.
    const Ref<Menu> menu = BqWindow::ReadJson(file.empty() ? "menu_nolist" : file);
    const Ref<BqMenuItem> tab = menu ? menu->Get(tabUid) : nullptr;
    if (!tab)
        return tellFunctionIsNotOpen();
    // It is the tab's content that must be found, not the window around it.
    withTemplate(contentOf(*tab), [=] {
        const Text title = titleKey.empty() ? tab->Name : Global::GetTip(titleKey);
        UIManager::Open("bqmenu", make<FullShieldWindowMsg>(file, title, tabUid, param, closed));
    });
}

void tellFunctionIsNotOpen()
{
    Global::Alert(functionIsNotOpen, false);
}

void tellWhyClosed(int32_t function)
{
    if (const Text reason = SystemOpenUtil::GetUIDErrorText(function); !reason.empty())
        Global::Alert(reason, false);
    else
        tellFunctionIsNotOpen();
}

void openOrTellLevel(int32_t function, const Value& param, bool skipzhiyin)
{
    if (isFunctionOpen(function))
        return SystemOpenUtil::OpenPanel(function, param, skipzhiyin);
    const Ref<system_openDB> rule = JsonDB::system_openDBDict.get(function);
    if (!rule)
        return;
    // The level is put before either tip, so a rule for level 30 reads as "30" and the tip. A
    // function without a rule gives no notice.
    const bool opensByLevel = rule->_t_type == 1 && rule->_t_active_way == 1;
    Global::Alert(std::to_string(rule->_t_level_active) +
                      Global::GetTip(opensByLevel ? "D_C_L_10734" : "D_C_L_10735"),
                  false);
}
