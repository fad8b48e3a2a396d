#include "tasks/xml_data_parse.h"

#include "config/table_text.h"
#include "core/global.h"
#include "core/text/parse.h"
#include "net/inter_client.h"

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
    const List<Text> parts = TableText::entries(link_text.substr(link_text.find(':') + 1), '_');
    if (parts.empty())
        return;
    if (parts[0] != "lua")
        HotLuaParseLinkText(parts);
    else if (parts.size() >= 3)
        Global::mInterClient->LuaMsg(parts[1], BQUtil::ParseInt(parts[2]),
                                     parts.size() > 3 ? parts[3] : "");
}

void XmlDataParse::HotLuaParseLinkText(const List<Text>&) {}
