/*
 * Carries the arguments for opening a tabbed window. The longer constructor delegates to the
 * shorter one and then adds the close callback with its parameter.
 */
#include "ui/panels/full_shield_window_msg.h"

FullShieldWindowMsg::FullShieldWindowMsg(const Text& assetKey, const Text& menu,
                                         const Text& menuUid, const Value& param, int32_t panelZ,
                                         const Text& submenu)
    : assetKey(assetKey),
      menu(menu),
      menuUid(menuUid),
      submenu(submenu),
      param(param),
      modelZ(panelZ)
{
}

FullShieldWindowMsg::FullShieldWindowMsg(const Text& assetKey, const Text& menu,
                                         const Text& menuUid, const Value& param,
                                         const CloseCallback& closeCallack, int32_t panelZ,
                                         const Text& submenu, const Value& callackParam)
    : FullShieldWindowMsg(assetKey, menu, menuUid, param, panelZ, submenu)
{
    // `this->` is needed in both assignments, because the parameters hide the fields of the same
    // names.
    this->closeCallack = closeCallack;
    this->callackParam = callackParam;
}
