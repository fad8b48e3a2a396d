/*
 * Turns the player's actions on the mount into numbered messages under the protocol name "mount".
 * The methods fill a request where one is needed and pass it to one of the two askMount overloads.
 * They change nothing in the kept mount data and do not wait for an answer, which is why they can
 * be const. The numbers 300 to 313 are each used once and have to agree with the server's.
 */
#include "core/global.h"
#include "growth/mounts/mount_base_panel_logic.h"
#include "messages/Mount.h"
#include "net/inter_client.h"

namespace LogicLibrary {

// For messages that consist of their number alone: the body is an empty text, and no request
// object is made.
static void askMount(int32_t number)
{
    Global::mInterClient->LuaMsg(MountBasePanelLogic::ProtoName, number, "");
}

static void askMount(int32_t number, const Ref<Object>& request)
{
    Global::SendLuaMsg(MountBasePanelLogic::ProtoName, number, request);
}

// Id and count go out as given. A caller that wants to avoid a pointless request has to test them
// beforehand.
void MountBasePanelLogic::Send_UpBtn(int32_t id, int32_t count) const
{
    const auto request = make<Mount::C_S_UpLevel>();
    request->nItemId = id;
    request->nCount = count;
    askMount(300, request);
}

void MountBasePanelLogic::Send_AllUse() const
{
    askMount(313);
}

void MountBasePanelLogic::Send_AdvanceOpenPanel() const
{
    askMount(301);
}

void MountBasePanelLogic::Send_AdvanceUpBtn(int32_t type) const
{
    const auto request = make<Mount::C_S_Cultivate>();
    request->nAutoBuy = type;
    askMount(302, request);
}

void MountBasePanelLogic::Send_SkillLearnBtn(int32_t id) const
{
    const auto request = make<Mount::C_S_LearnSkill>();
    request->nSkillBookId = id;
    askMount(303, request);
}

void MountBasePanelLogic::Send_BloodOpenPanel() const
{
    askMount(304);
}

// All three parameters are int32_t, so swapped arguments would still compile. Send_WashBtn takes
// its item first and this method takes it last.
void MountBasePanelLogic::Send_BloodUpBtn(int32_t nAttrType, int32_t nAutoBuy,
                                          int32_t nItemId) const
{
    const auto request = make<Mount::C_S_Smelt>();
    request->nAttrType = nAttrType;
    request->nAutoBuy = nAutoBuy;
    request->nItemId = nItemId;
    askMount(305, request);
}

void MountBasePanelLogic::Send_BloodBreakBtn(int32_t nAttrType, int32_t nAutoBuy) const
{
    const auto request = make<Mount::C_S_BloodlineBreak>();
    request->nAttrType = nAttrType;
    request->nAutoBuy = nAutoBuy;
    askMount(306, request);
}

void MountBasePanelLogic::Send_BloodSetMainBtn(int32_t nAttrType) const
{
    const auto request = make<Mount::C_S_SetMainBloodline>();
    request->nAttrType = nAttrType;
    askMount(307, request);
}

void MountBasePanelLogic::Send_WashOpenPanel() const
{
    askMount(308);
}

void MountBasePanelLogic::Send_WashBtn(int32_t nItemId, const List<int32_t>& nLockId,
                                       int32_t nAutoBuy) const
{
    const auto request = make<Mount::C_S_WashingMarrow>();
    request->nItemId = nItemId;
    // The request gets a list of its own, so locks that the page changes later do not alter it.
    request->nLockId = nLockId.clone();
    request->nAutoBuy = nAutoBuy;
    askMount(309, request);
}

void MountBasePanelLogic::Send_WashSaveBtn() const
{
    askMount(310);
}

void MountBasePanelLogic::Send_CancelWashSave() const
{
    // The numbers do not follow the order of the methods: 311 belongs to the rename below.
    askMount(312);
}

void MountBasePanelLogic::SendChangeName(const Text& sName) const
{
    const auto request = make<Mount::C_S_MountRename>();
    request->sName = sName;
    askMount(311, request);
}

}
