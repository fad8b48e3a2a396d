/*
 * Shows another player's mount as a figure and as a sheet of values. MountBasePanelLogic keeps the
 * last mount received and the TempId of the player being viewed, and a mount is drawn only if its
 * nTargetUIID matches, so a late reply about somebody else changes nothing. A mount already held
 * is drawn in Init and onStart, and a later one when MOUNST_OTHER is sent. The figure is made in
 * onEnable and has to exist before UpdateOther draws on it.
 */
#include "growth/mounts/viewing_mount_base_panel_data.h"

#include "core/global.h"
#include "growth/mounts/mount_base_panel_logic.h"
#include "growth/mounts/mount_sheet.h"
#include "main_screen/controller/pub_mount_show_param.h"
#include "main_screen/controller/ui_msg_receive.h"
#include "messages/Mount.h"
#include "protocol/records/ghost.h"

#include <fmt/format.h>

void PubViweingMountShowData::Init(const Ref<PubMountShowParam>& param)
{
    takePlace(*param);
    // If no matching mount is held yet, the figure waits for the page to call show.
    const Ref<MountBasePanelLogic> logic = ModelManager::Get<MountBasePanelLogic>();
    const Ref<Mount::S_C_MountData> mount = logic->otherPlayerMountInfo;
    if (mount && uint32_t(mount->nTargetUIID) == logic->TempId)
        show(*mount);
}

void PubViweingMountShowData::SetData(const Ref<InterMsg::InterGhost>& owner)
{
    mIg = owner;
}

void PubViweingMountShowData::show(const Mount::S_C_MountData& mount)
{
    ShowModel(mount.nFacadeId);
    showWords(mount);
}

Value PubViweingMountShowData::suitsOf() const
{
    constexpr int32_t ofTheMount = 2;
    return ValueMap{{"type", ofTheMount}, {"InterGhost", mIg}};
}

void ViewingMountBasePanelData::onCreate()
{
    listen(MountBasePanelLogic::MOUNST_OTHER, &ViewingMountBasePanelData::UpdateOther);
    // The sheet shows a power of 0 until a mount arrives.
    sheet->SetPower(0);
}

void ViewingMountBasePanelData::onEnable()
{
    const auto param = make<PubMountShowParam>();
    param->parent = node();
    mountShow = Global::uiMsgReceive->ShowViewPubMountShowBlueprint(param);
    mountShow->SetData(ModelManager::Get<MountBasePanelLogic>()->otherPlayerIg);
}

// The other player's mount may have arrived before this page was made.
void ViewingMountBasePanelData::onStart()
{
    if (const auto mount = ModelManager::Get<MountBasePanelLogic>()->otherPlayerMountInfo)
        UpdateOther(mount);
}

void ViewingMountBasePanelData::UpdateOther(const Ref<Mount::S_C_MountData>& mount)
{
    const Ref<MountBasePanelLogic> logic = ModelManager::Get<MountBasePanelLogic>();
    logic->MyDebugLog(fmt::format("坐骑查看数据=={}=={}", logic->TempId, mount->nTargetUIID));
    if (uint32_t(mount->nTargetUIID) != logic->TempId)
        return;
    mountShow->show(*mount);
    sheet->show(*mount, false);
}
