#pragma once

#include "engine/base/callback.h"
#include "engine/names.h"

struct FullShieldOption : Object {
    Text jsonFileName;
    float scale = 1;
    bool showMainList = false;
};

// Asks for a tabbed window: UIManager::Open("bqmenu", make<FullShieldWindowMsg>(...)).
class FullShieldWindowMsg : public Object {
public:
    using CloseCallback = Callback<Value>;

    FullShieldWindowMsg() = default;
    FullShieldWindowMsg(const Text& assetKey, const Text& menu, const Text& menuUid,
                        const Value& param = {}, int32_t panelZ = 1000, const Text& submenu = {});
    FullShieldWindowMsg(const Text& assetKey, const Text& menu, const Text& menuUid,
                        const Value& param, const CloseCallback& closeCallack,
                        int32_t panelZ = 1000, const Text& submenu = {},
                        const Value& callackParam = {});

    Text assetKey;  // the window's menu file; without one the window has no list of tabs
    Text menu;      // the window's title
    Text menuUid;   // the tab to show, by the id of its function
    Text submenu;
    Value param;  // passed to the tab's content
    Ref<FullShieldOption> option = make<FullShieldOption>();
    CloseCallback closeCallack;
    Value callackParam;
    int32_t modelZ = 1000;  // the room for a model in front of the window
};
