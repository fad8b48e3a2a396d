#pragma once

#include "engine/names.h"

// A tab of a tabbed window, or a sub-tab of one.
class BqMenuItem : public Object {
public:
    bool HasSub() const;
    bool ContainSub(const Text& name) const;
    Text GetSubPath(const Text& name) const;

    Text Name;         // the caption; a sub-tab is found by it
    Text UID;          // the id of the tab's function; a tab is found by it
    Text DisplayName;  // the sprite of the window's title
    Text Path;         // the template of the content, "bagpanel.assetbundle"
    Text OpenOther;    // the id of a function that the tab opens instead of a content
    Text Style;        // "fullshield": a window of its own; "little": compact sub-tabs
    Text Size;
    bool ShowCoinBar = false;
    bool ShowBG = false;
    List<Ref<BqMenuItem>> SubMenus = nullptr;  // none in the place of a damaged entry
    int32_t TipCount = 0;                      // the number on the tab's badge
    int32_t activityKey = 0;
    Text title, titleDisplayName;  // the titles of the menu file, unless the tab has its own

    static inline Text KEY_NAME = "Name", KEY_UID = "UID", KEY_DISPLAY_NAME = "DisplayName";
    static inline Text KEY_PATH = "Path", KEY_OPEN_OTHER = "OpenOther", KEY_SUB_MENUS = "SubMenus";
    static inline Text KEY_STYLE = "Style", KEY_SIZE = "Size", KEY_TIP_COUNT = "TipCount";
    static inline Text KEY_ACTIVITY_KEY = "activityKey", KEY_TITLE = "title";
    static inline Text KEY_TITLE_DISPLAY_NAME = "titleDisplayName";
    static inline Text KEY_SHOW_COIN_BAR = "ShowCoinBar", KEY_SHOW_BG = "ShowBG";
};

// A tabbed window as its menu file describes it.
class Menu : public Object {
public:
    bool Contain(const Text& uid) const;
    Ref<BqMenuItem> Get(const Text& uid) const;

    List<Ref<BqMenuItem>> menus = nullptr;  // none in the place of a damaged entry
    bool nolist = false;                    // shows only the tab that was asked for
    Text title;                             // windows of one title replace each other
    int32_t panelType = 0;                  // the look of the list of tabs, 0 to 4
    Text titleDisplayName;

    static inline Text KEY_TITLE = "title", KEY_MENUS = "menus", KEY_NOLIST = "nolist";
    static inline Text KEY_PANELTYPE = "panelType", KEY_TITLE_DISPLAY_NAME = "titleDisplayName";
};

// Activity windows have pictures for tabs, and their sub-tabs begin further right.
enum class BQWindowType { None, Activites, NoList, Others };
