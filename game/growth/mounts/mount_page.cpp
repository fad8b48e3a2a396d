/*
 * Gives a page the shared mount display, parented to the page's own node. A subclass that
 * overrides onCreate must call this one, or mountShow stays empty.
 */
#include "growth/mounts/mount_page.h"

#include "core/global.h"
#include "growth/mounts/mount_base_panel_logic.h"
#include "growth/mounts/pub_mount_show_data.h"
#include "main_screen/controller/pub_mount_show_param.h"
#include "main_screen/controller/ui_msg_receive.h"

void MountPage::onCreate()
{
    const auto param = make<PubMountShowParam>();
    param->parent = node();
    mountShow = Global::uiMsgReceive->ShowPubMountShowBlueprint(param);
}

Ref<MountBasePanelLogic> MountPage::logic()
{
    return ModelManager::Get<MountBasePanelLogic>();
}
