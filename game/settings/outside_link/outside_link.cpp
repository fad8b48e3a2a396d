/*
 * Opens the page that the server names in the player's browser, and closes the panel once the
 * answer is in, with or without an address.
 */
#include "settings/outside_link/outside_link.h"

#include "core/global.h"
#include "engine/platform/device.h"
#include "messages/Misc.h"
#include "ui/panels/ui_manager.h"

using LogicLibrary::ThirdPartSkipAddrPanelLogic;

void ThirdPartSkipAddrPanelData::onCreate()
{
    mLogic = ModelManager::Get<ThirdPartSkipAddrPanelLogic>();
}

void ThirdPartSkipAddrPanelData::onStart()
{
    // Listening comes before the request, so that the answer finds the handler in place.
    listen(ThirdPartSkipAddrPanelLogic::UpdateThird_Part_Skip_addr,
           &ThirdPartSkipAddrPanelData::OpenAddress);
    mLogic->Request_ThirdPartSkipAddrInfo();
}

// A reply without an address has no bytes, so there is no `page` then.
void ThirdPartSkipAddrPanelData::OpenAddress(const Ref<Misc::Msg_S_C_Third_Part_Skip_addr>& page)
{
    if (page && !page->addr.empty())
        Device::openExternal(page->addr);
    CloseClick();
}

void ThirdPartSkipAddrPanelData::CloseClick()
{
    UIManager::Close("thirdpartskipaddrpanel");
}
