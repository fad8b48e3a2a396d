/*
 * Turns the JSON text of a menu into Menu and BqMenuItem objects and caches the result by file
 * name. ReadJson picks the text, CreateMenuNew parses it, and readMenu and readTab fill the
 * objects. ProcessMenuItem and readTab call each other, so sub-tabs are read in the same way as
 * tabs.
 */
#include "core/ask_game.h"
#include "core/diagnostics/log.h"
#include "core/text/json.h"
#include "engine/assets/resource.h"
#include "ui/windows/bq_window.h"

namespace {

// Reads a value of exactly type T. A missing value gives the default, or throws if there is none;
// a value of another type throws even with a default. So a missing panelType is 0, but "2" in
// quotes is a Fault.
template<class T>
T member(const JsonData& object, const Text& key, std::optional<T> whenAbsent)
{
    const Value value = object.exact<ValueMap>().get(key);
    if (value.is<T>())
        return value.exact<T>();
    if (value || !whenAbsent)
        throw Fault("\"" + key + "\" is " + (value ? writeJson(value) : "missing"));
    return *whenAbsent;
}

Ref<BqMenuItem> readTab(const JsonData& json, const Ref<Menu>& file)
{
    using Tab = BqMenuItem;
    const auto tab = make<Tab>();
    tab->Name = BQJsonUtil::GetString(json, Tab::KEY_NAME);
    tab->UID = BQJsonUtil::GetString(json, Tab::KEY_UID);
    tab->DisplayName = BQJsonUtil::GetString(json, Tab::KEY_DISPLAY_NAME);
    tab->Path = BQJsonUtil::GetString(json, Tab::KEY_PATH);
    tab->OpenOther = BQJsonUtil::GetString(json, Tab::KEY_OPEN_OTHER);
    tab->ShowCoinBar = member<bool>(json, Tab::KEY_SHOW_COIN_BAR, false);
    tab->ShowBG = member<bool>(json, Tab::KEY_SHOW_BG, false);
    BqWindow::ProcessMenuItem(tab->SubMenus, json.exact<ValueMap>().get(Tab::KEY_SUB_MENUS), {});
    tab->Style = BQJsonUtil::GetString(json, Tab::KEY_STYLE);
    tab->Size = BQJsonUtil::GetString(json, Tab::KEY_SIZE);
    tab->TipCount = BQJsonUtil::GetIntSafe(json, Tab::KEY_TIP_COUNT);
    tab->activityKey = BQJsonUtil::GetIntSafe(json, Tab::KEY_ACTIVITY_KEY);
    tab->title = BQJsonUtil::GetString(json, Tab::KEY_TITLE);
    tab->titleDisplayName = BQJsonUtil::GetString(json, Tab::KEY_TITLE_DISPLAY_NAME);
    // Sub-tabs come without a file, so their titles stay empty unless they have their own.
    if (file && tab->title.empty())
        tab->title = file->title;
    if (file && tab->titleDisplayName.empty())
        tab->titleDisplayName = file->titleDisplayName;
    return tab;
}

Ref<Menu> readMenu(const JsonData& json)
{
    const auto menu = make<Menu>();
    menu->title = BQJsonUtil::GetString(json, Menu::KEY_TITLE);
    menu->titleDisplayName = BQJsonUtil::GetString(json, Menu::KEY_TITLE_DISPLAY_NAME);
    // Has no default: a menu that leaves out nolist is rejected as a whole.
    menu->nolist = member<bool>(json, Menu::KEY_NOLIST, std::nullopt);
    menu->panelType = member<int32_t>(json, Menu::KEY_PANELTYPE, 0);
    // Must follow the titles above, because readTab copies them into tabs that have none.
    BqWindow::ProcessMenuItem(menu->menus, json.exact<ValueMap>().get(Menu::KEY_MENUS), menu);
    return menu;
}

}

Ref<Menu> BqWindow::ReadJson(const Text& fileName)
{
    if (const Ref<Menu>* known = cacheMenuDic.find(fileName))
        return *known;
    Ref<Menu> menu;
    // A downloaded text takes precedence, and if it is damaged the built-in file isn't tried
    // instead.
    if (const Text* text = Game::downloadedMenu(fileName))
        menu = CreateMenuNew(*text);
    else if (const auto file = builtin<TextAsset>("BqMenu/" + fileName))
        menu = CreateMenuNew(file->text());
    // A failure is stored too, so the file isn't read again on the next call.
    cacheMenuDic.set(fileName, menu);
    return menu;
}

// A damaged menu is only a warning here, to tell its author what is wrong. The error comes when a
// window needs the menu.
Ref<Menu> BqWindow::CreateMenuNew(const Text& jsonStr)
{
    try {
        return readMenu(parseJson(jsonStr));
    } catch (const Fault& problem) {
        // A Fault from deep inside a single sub-tab also ends here, so it costs the whole menu.
        LoggerHelper::Warning(Text("a damaged menu: ") + problem.what());
        return nullptr;
    }
}

void BqWindow::ProcessMenuItem(List<Ref<BqMenuItem>>& target, const Value& value,
                               const Ref<Menu>& menu)
{
    if (!value)
        target = nullptr;
    // A value that is present but isn't a list leaves the target unchanged.
    if (!value.is<ValueList>())
        return;
    if (target)
        target.clear();
    else
        target = {};
    for (const Value& entry : value.exact<ValueList>()) {
        const bool isTab = entry.is<ValueMap>();
        if (!isTab)
            LoggerHelper::Error("a menu has " + writeJson(entry) + " in the place of a tab");
        // A damaged entry becomes a null that holds its place, which is why code that walks these
        // lists checks each tab.
        target.add(isTab ? readTab(entry, menu) : nullptr);
    }
}

Text BqWindow::JsonDataGetString(const Value& jsonData, const Text& key)
{
    return BQJsonUtil::GetString(jsonData, key);
}
