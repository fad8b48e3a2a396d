/*
 * Finds tabs in a menu and sub-tabs in a tab through one search, which takes the field to compare,
 * skips damaged entries and returns the first match.
 */
#include "ui/windows/menu.h"

static Ref<BqMenuItem> findTab(const List<Ref<BqMenuItem>>& tabs, Text BqMenuItem::* key,
                               const Text& value)
{
    for (const Ref<BqMenuItem>& tab : tabs.view())
        if (tab && (*tab).*key == value)
            return tab;
    return nullptr;
}

bool BqMenuItem::HasSub() const
{
    return !SubMenus.empty();
}

bool BqMenuItem::ContainSub(const Text& name) const
{
    return bool(findTab(SubMenus, &BqMenuItem::Name, name));
}

Text BqMenuItem::GetSubPath(const Text& name) const
{
    const Ref<BqMenuItem> sub = findTab(SubMenus, &BqMenuItem::Name, name);
    return sub ? sub->Path : Text();
}

bool Menu::Contain(const Text& uid) const
{
    return bool(Get(uid));
}

Ref<BqMenuItem> Menu::Get(const Text& uid) const
{
    // Without this check, an empty uid would match a tab that has no UID.
    return uid.empty() ? nullptr : findTab(menus, &BqMenuItem::UID, uid);
}
