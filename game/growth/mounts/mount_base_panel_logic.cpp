/*
 * Takes the server's answers about mounts, keeps what several pages need and passes the news on as
 * events. mountInfo is the player's own mount, otherPlayerMountInfo the last one seen of somebody
 * else, and bloodNodeList the bloodlines. Where a handler changes mountInfo, it does so before it
 * sends the event, because listeners read the shared object. As long as mountInfo is empty, some
 * handlers drop the message, while others still pass it on.
 */
#include "growth/mounts/mount_base_panel_logic.h"

#include "actors/hero/player3d_main.h"
#include "actors/overlay/player3d_text_manager.h"
#include "core/diagnostics/log.h"
#include "core/global.h"
#include "messages/Mount.h"
#include "net/inter_client.h"
#include "protocol/records/character.h"
#include "world/map/display_map.h"

namespace LogicLibrary {

// An empty list counts as "nothing new" and keeps the known one, so a list can't be cleared this
// way. The clone keeps later changes to the message's list, such as sorting, out of mountInfo.
template<class T>
static void replace(List<T>& known, const List<T>& told)
{
    if (!told.empty())
        known = told.clone();
}

void MountBasePanelLogic::UpdateMountData(const Ref<Mount::S_C_MountData>& mount)
{
    // Stored before anything is checked, so that the later call without arguments has something to
    // take over.
    mountInfoCache = mount;
    UpdateMountData();
}

// The player's own mount may arrive before his character has an id. This is called again when the
// character has been loaded, and takes the mount over then.
void MountBasePanelLogic::UpdateMountData()
{
    const Ref<InterClient> client = Global::mInterClient;
    if (!mountInfoCache || !client || !client->mMainCharacter || client->mMainCharacter->mID == 0)
        return;
    if (client->mMainCharacter->mID == uint32_t(mountInfoCache->nTargetUIID)) {
        // Both references now lead to the same object. Results that change mountInfo change the
        // cache as well, so another call with this cache doesn't bring back old values.
        mountInfo = mountInfoCache;
        return MsgDispatch::SendMsg(MOUNST_INFO, mountInfo);
    }
    otherPlayerMountInfo = mountInfoCache;
    MsgDispatch::SendMsg(MOUNST_OTHER, otherPlayerMountInfo);
}

// Needs mountInfo, which each caller checks first. A power of 0 or less leaves nCE as it is.
void MountBasePanelLogic::takeOver(const List<Ref<Mount::attrKeyValue>>& attributes,
                                   int64_t power) const
{
    replace(mountInfo->attrList, attributes);
    if (power > 0)
        mountInfo->nCE = power;
}

void MountBasePanelLogic::UpResultInfo(const Ref<Mount::S_C_UpLevelResult>& result)
{
    constexpr int32_t once = 1000;
    // Comes before the check of mountInfo, so the gained experience floats up even if the mount
    // isn't known yet.
    if (DisplayMap::mTarget)
        DisplayMap::mTarget->playerTextManager->AddExpText(result->nAddExp, once, "Z");
    if (!mountInfo)
        return;
    mountInfo->nLevel = result->nLevel;
    mountInfo->nExp = result->nExp;
    takeOver(result->attrList, result->nCE);
    MsgDispatch::SendMsg(MountBase_UpResult, result);
}

void MountBasePanelLogic::Update_AdvanceOpenInfo(const Ref<Mount::S_C_UpGradePanel>& info)
{
    MsgDispatch::SendMsg(MountAdvance_OpenInfo, info);
}

void MountBasePanelLogic::Result_AdvanceUpInfo(const Ref<Mount::S_C_CultivateResult>& result)
{
    if (mountInfo) {
        takeOver(result->attrList, result->nCE);
        replace(mountInfo->growthValList, result->growthValList);
        // An id of 0 or less means that the look stays.
        if (result->nFacadeId > 0)
            mountInfo->nFacadeId = result->nFacadeId;
        // The exchange stores the new grade and gives back the old one. From 3 to 4 the whole
        // mount is announced as well, from 3 to 3 only the result below. It comes last, so that
        // listeners find the attributes and the look already updated.
        if (std::exchange(mountInfo->nGrade, result->nGrade) != result->nGrade)
            MsgDispatch::SendMsg(MOUNST_INFO, mountInfo);
    }
    MsgDispatch::SendMsg(MountAdvance_UpResult, result);
}

void MountBasePanelLogic::Result_SkillLearnInfo(const Ref<Mount::S_C_LearnSkillResutl>& result)
{
    // Told of a failure too. Only the result 1 changes the skills.
    learning.answered();
    if (mountInfo && result->nResult == 1) {
        replace(mountInfo->skillList, result->skillList);
        takeOver(result->attrList, result->nCE);
    }
    MsgDispatch::SendMsg(MountSkillBook_LearmResult, result);
}

// Keeps the list of the message itself, not a copy. The page sorts that list, so bloodNodeList is
// sorted too.
void MountBasePanelLogic::Update_BloodOpenInfo(const Ref<Mount::S_C_BloodlinePanel>& info)
{
    bloodNodeList = info->list;
    MsgDispatch::SendMsg(MountBlood_OpenInfo, info);
}

void MountBasePanelLogic::replaceBloodline(const Ref<Mount::BloodlineNode>& bloodline) const
{
    // Without a list, as before the bloodline page has been answered, there is nothing to replace.
    if (!bloodNodeList || !bloodline)
        return;
    // Puts the new node in the place of the old one, so the order of the list stays. A type that
    // the list lacks isn't added.
    for (int32_t i = 0; i < bloodNodeList.size(); ++i)
        if (bloodNodeList[i]->nAttrType == bloodline->nAttrType)
            bloodNodeList[i] = bloodline;
}

void MountBasePanelLogic::Result_BloodUpInfo(const Ref<Mount::S_C_SmeltResult>& result)
{
    replaceBloodline(result->info);
    MsgDispatch::SendMsg(MountBlood_UpResult, result);
}

void MountBasePanelLogic::Result_BloodBreakInfo(const Ref<Mount::S_C_BloodlineBreakResult>& result)
{
    replaceBloodline(result->info);
    if (mountInfo) {
        const Ref<Mount::BloodlineNode> main = mountInfo->mainBlooblineInfo;
        // The main bloodline is a separate copy, so replaceBloodline doesn't reach it. If the one
        // that broke through is the main one, it needs a new copy here.
        if (bloodNodeList && main && result->info && main->nAttrType == result->info->nAttrType)
            mountInfo->mainBlooblineInfo = make<Mount::BloodlineNode>(*result->info);
        takeOver(result->attrList, result->nCE);
    }
    MsgDispatch::SendMsg(MountBlood_BreakResult, result);
}

// Makes the chosen bloodline the main one. This is a copy, so that giving it up later leaves the
// list as it is. The id 0 means that the mount has none.
void MountBasePanelLogic::Result_BloodSetMainInfo(
    const Ref<Mount::S_C_SetMainBloodlineResult>& result)
{
    // An id other than 0 that isn't in the list, or that comes before the list, leaves the main
    // bloodline as it was.
    if (mountInfo && result->nMainId == 0)
        mountInfo->mainBlooblineInfo = make<Mount::BloodlineNode>();
    else if (mountInfo && bloodNodeList)
        for (const Ref<Mount::BloodlineNode>& bloodline : bloodNodeList)
            if (bloodline->nAttrType == result->nMainId)
                mountInfo->mainBlooblineInfo = make<Mount::BloodlineNode>(*bloodline);
    MsgDispatch::SendMsg(MountBlood_SetMainResult, result);
}

void MountBasePanelLogic::Update_WashOpenInfo(const Ref<Mount::S_C_WashingMarrowPanel>& info)
{
    MsgDispatch::SendMsg(MountWash_OpenInfo, info);
}

void MountBasePanelLogic::Result_WashInfo(const Ref<Mount::S_C_WashingMarrow>& result)
{
    // Nothing is stored yet. Washed values get into mountInfo only through Result_WashSaveInfo.
    MsgDispatch::SendMsg(MountWash_WashResult, result);
}

void MountBasePanelLogic::Result_WashSaveInfo(const Ref<Mount::S_C_SaveWashingMarrowResult>& result)
{
    if (!mountInfo)
        return;
    // The message has another type of node than mountInfo, so each one is converted: nAttrType 3
    // with nExp 250 becomes nKey 3 with nValue 250.
    const List<Ref<Mount::attrKeyValue>> rates;
    for (const Ref<Mount::WashingMarrowNode>& saved : result->list) {
        rates.add(make<Mount::attrKeyValue>());
        rates.back()->nKey = saved->nAttrType;
        rates.back()->nValue = saved->nExp;
    }
    replace(mountInfo->conversionRateList, rates);
    takeOver(result->attrList, result->nCE);
    MsgDispatch::SendMsg(MountWash_SaveResult, result);
}

void MountBasePanelLogic::ResultNameInfo(const Ref<Mount::S_C_MountRenameResult>& result)
{
    if (mountInfo)
        mountInfo->sMountName = result->sName;
    MsgDispatch::SendMsg(MOUNST_NAME_INFO, result);
}

void MountBasePanelLogic::ResultCancelSave(const Ref<Mount::S_C_CancelWashingMarrowResult>& result)
{
    MsgDispatch::SendMsg(MountWash_CancelSave, result);
}

void MountBasePanelLogic::Result_ExtraRate(const Ref<Mount::S_C_ExtraConversionRate>& result)
{
    if (!mountInfo)
        return;
    replace(mountInfo->extraConversionRateList, result->extraConversionRateList);
    takeOver(result->attrList, result->nCE);
    // Announced as a change of the whole mount, so the event carries mountInfo and not the
    // message.
    MsgDispatch::SendMsg(MOUNST_INFO, mountInfo);
}

void MountBasePanelLogic::UpdateAttrElixirPanel(const Ref<Mount::S_C_AttrElixirPanel>& info)
{
    // AttributeAddItemUsedPanelData listens for this. Nothing is kept here, so its InitData asks
    // the server each time.
    MsgDispatch::SendMsg(S_C_UpdateAttrElixirPanel, info);
}

void MountBasePanelLogic::UpdateMountTotalPower(const Ref<Mount::S_C_UpdateTotalCE>& power)
{
    // Taken as told, even if it is 0, unlike in takeOver.
    if (mountInfo)
        mountInfo->nCE = power->nCE;
    MsgDispatch::SendMsg(S_C_UpdateTotalCE, power);
}

void MountBasePanelLogic::MyDebugLog(const Text& content) const
{
    LoggerHelper::Debug("坐骑系统==" + content);
}

void MountBasePanelLogic::MyDebugInfo(const Text& content) const
{
    LoggerHelper::Info("坐骑系统==" + content, {}, true);
}

}
