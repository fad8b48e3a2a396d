/*
 * Keeps the lines of the task list and the data of the current dialogue, and runs text links.
 * Dialogue texts are stored here and announced by a message, while links are split at underscores
 * and handled by their first part.
 */
#include "tasks/xml_data_parse.h"

#include "config/table_text.h"
#include "core/events/event_bus.h"
#include "core/events/event_ids.h"
#include "core/global.h"
#include "core/text/parse.h"
#include "net/inter_client.h"
#include "settings/functions/open_feature.h"
#include "world/map/display_map.h"

void XmlDataParse::onCreate()
{
    mInstance = this;
}

void XmlDataParse::StartToDoTask(int32_t taskid)
{
    followedTask = taskid;
}

void XmlDataParse::ParseLinkText(const Text& link_text, const Text&, bool, int32_t, bool)
{
    // Without a colon, find returns npos, and adding 1 wraps to 0, so the whole text is split.
    // "event:lua_foo_5_bar" gives lua, foo, 5 and bar, and sends foo with 5 and "bar".
    const List<Text> parts = TableText::entries(link_text.substr(link_text.find(':') + 1), '_');
    if (parts.empty())
        return;
    if (parts[0] == "local")
        tellFunctionIsNotOpen();
    else if (parts[0] != "lua")
        HotLuaParseLinkText(parts);
    else if (parts.size() >= 3)
        Global::mInterClient->LuaMsg(parts[1], BQUtil::ParseInt(parts[2]),
                                     parts.size() > 3 ? parts[3] : "");
}

void XmlDataParse::HotLuaParseLinkText(const List<Text>&) {}

void XmlDataParse::ShowItemTask(const Text& content, int32_t item_id, int32_t seed)
{
    // The fields are set before the message goes out, so a receiver that reads them finds the new
    // dialogue.
    mItemID = item_id;
    mSeed = seed;
    mDialogHtml = content;
    MsgDispatch::SendMsg(LocalMsgType::SHOWDIALOGPANEL, content);
}

void XmlDataParse::GetTalkData(const Text&, const Text& content, uint32_t)
{
    mDialogHtml = content;
    MsgDispatch::SendMsg(LocalMsgType::SHOWDIALOGPANEL, content);
}

void XmlDataParse::GetTaskData(const Text& desp, const Text&, int32_t id, int32_t, int32_t, int32_t,
                               int32_t, int32_t, int32_t)
{
    if (desp.empty())
        taskLines.remove(id);
    else
        taskLines.set(id, desp);
}

void XmlDataParse::GotoGPSPos()
{
    DisplayMap::CrossAutoFindRoad(mMapName, mX, mY, "", mFlyLevel, false);
}

void XmlDataParse::CleanData()
{
    followedTask = 0;
    taskLines.clear();
    mTaskHtml = mDialogHtml = "";
    ClearTargetSelect(false);
    MsgDispatch::SendMsg(LocalMsgType::FLYSHOESTATE, 0);
}

Text XmlDataParse::FindTaskTargetName(const Text& p)
{
    // If there is no link, begin is npos and the search for the bracket fails too, so one test
    // covers both cases.
    const size_t begin = p.rfind("url=event:"), end = p.find(']', begin);
    if (end == Text::npos)
        return {};
    const List<Text> parts = TableText::entries(p.substr(begin, end - begin), '_');
    parts.reverse();
    for (const Text& part : parts)
        if (BQUtil::ParseInt(part, 0) != BQUtil::ParseInt(part, 1))  // no number
            return part;
    return {};
}

void XmlDataParse::PlayFlyEffect() {}
