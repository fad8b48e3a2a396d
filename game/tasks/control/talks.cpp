/*
 * Opens the dialog for an NPC's words or for the text of an item's task, and sends the player's
 * answer back. Both kinds of text end in ShowDialog, which stores name and text before it
 * announces the panel. GetTaskButton answers to the NPC in mCurNpcID, so that id must be set
 * before the player replies.
 */
#include "core/events/event_bus.h"
#include "core/events/event_ids.h"
#include "core/global.h"
#include "net/inter_client.h"
#include "tasks/control/link.h"
#include "tasks/xml_data_parse.h"
#include "world/map/display_map.h"

// NPCs, and the answers with which the player takes a task from them that leads straight into a
// fight.
static constexpr std::pair<uint32_t, std::string_view> tasksWithFight[] = {
    {1007, "t32413"}, {1029, "t3245"},  {1035, "t32422"},
    {1049, "t32411"}, {1107, "t32413"}, {1113, "t32413"},
};

void XmlDataParse::processNPCTalk(const Value& param)
{
    if (!param.is<ValueMap>())
        return;
    const auto talk = param.exact<ValueMap>();
    GetTalkData(talk.at("title").to<Text>(), talk.at("msg").to<Text>(),
                talk.at("srcid").to<uint32_t>());
}

void XmlDataParse::GetTalkData(const Text& npc_name, const Text& content, uint32_t srcid)
{
    mRewardImgUrlList.clear();
    mCurNpcID = srcid;
    mDialogButtonText.clear();
    ShowDialog(npc_name, content);
}

void XmlDataParse::ShowDialog(const Text& npc_name, const Text& content)
{
    mTalkNPCName = npc_name;
    mDialogHtml = content;
    MsgDispatch::SendMsg(LocalMsgType::SHOWDIALOGPANEL, content);
}

void XmlDataParse::ShowItemTask(const Text& content, int32_t item_id, int32_t seed)
{
    mRewardImgUrlList.clear();
    mItemID = item_id;
    mSeed = seed;
    // Item and seed are stored by now, so a text with the silent tip updates them without a
    // dialog. An empty tip is ruled out first, since a search for nothing would match any text.
    if (const Text silent = Global::GetTip("X_D_P_11447");
        !silent.empty() && holds(content, silent))
        return;
    mState = mDialogButtonText = "";
    ShowDialog(mTalkNPCName, content);
}

void XmlDataParse::GetTaskButton()
{
    if (mState != "acpt" && mState != "done")
        return;
    // NPC and answer must match as a pair: t32413 counts at 1007, but not at 1029.
    if (mState == "acpt" &&
        std::ranges::count(tasksWithFight, std::pair(mCurNpcID, std::string_view(mTaskID))))
        DisplayMap::mFlyToFight = true;
    Global::mInterClient->NpcTalk(mCurNpcID, mTaskID, 0, 0);
}

bool XmlDataParse::IsSell(const Text& str)
{
    return holds(str, Global::GetTip("M_T_B_L_10932"));
}
