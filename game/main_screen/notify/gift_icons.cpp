/*
 * Drives the icons for red packets and for flowers. Red packet icons are switched by the server's
 * count for a kind, and those of guild and world also by chat lines that carry a packet link. A
 * click opens the shared panel with the kind as text.
 */
#include "core/text/parse.h"
#include "engine/base/letter_case.h"
#include "main_screen/notify/main_panel_icon_notify.h"
#include "messages/FlowerSystem.h"
#include "settings/functions/open_feature.h"

namespace {

// The values matter: they are compared with the kind in the server's message and passed to the
// panel, so OfGuild must stay 1 and the order must not change.
enum PacketKind { OfGuild = 1, OfWorld, OfActivity, OfSystem };

void openRedPackets(PacketKind kind)
{
    openFeaturePanel("redpacketpanel", std::to_string(kind));
}

}

void MainPanelIconNotify::takeRedPackets(int32_t kind, bool any)
{
    // A kind outside 1 to 4 changes no icon.
    switch (kind) {
    case OfGuild: return FreshRedPack(any);
    case OfWorld: return FreshWorldRedPack(any);
    case OfActivity: return FreshActivityRedPack(any);
    case OfSystem: return FreshSystemActiRedPack(any);
    }
}

void MainPanelIconNotify::processGuildChat(const ValueMap& line)
{
    // A chat line can show the icon but not hide it; hiding is left to takeRedPackets, when no
    // packets remain.
    if (GetPackID(line.at("msg").to<Text>()) > 0)
        FreshRedPack(true);
}

void MainPanelIconNotify::processWorldChat(const ValueMap& line)
{
    if (GetPackID(line.at("msg").to<Text>()) > 0)
        FreshWorldRedPack(true);
}

// Returns the id of a red packet from its link, "[url=event:redpacket_<id>_<kind>]words[/url]".
int32_t MainPanelIconNotify::GetPackID(const Text& text)
{
    constexpr std::string_view opening = "[url=event:redpacket_";
    // The opening is searched in lower case, so the line is lowered first; the digits of the id
    // don't suffer from it.
    const Text line = lowerCase(text);
    const size_t link = line.find(opening);
    if (link == Text::npos || line.find("[/url]", link) == Text::npos)
        return 0;
    const size_t id = link + opening.size();
    // "[url=event:redpacket_42_1]words[/url]" gives 42. Negative numbers become 0, which callers
    // take as no packet.
    return std::max(BQUtil::ParseInt(line.substr(id, line.find('_', id) - id)), 0);
}

void MainPanelIconNotify::FreshRedPack(bool shown)
{
    show(RedPacket, shown);
}

void MainPanelIconNotify::FreshWorldRedPack(bool shown)
{
    show(WorldRedPacket, shown);
}

void MainPanelIconNotify::FreshActivityRedPack(bool shown)
{
    show(ActivityRedPacket, shown);
}

void MainPanelIconNotify::FreshSystemActiRedPack(bool shown)
{
    show(SystemActiRedPacket, shown);
}

void MainPanelIconNotify::RedPack_Click()
{
    openRedPackets(OfGuild);
}

void MainPanelIconNotify::WorldRedPack_Click()
{
    openRedPackets(OfWorld);
}

void MainPanelIconNotify::ActivityRedPack_Click()
{
    openRedPackets(OfActivity);
}

void MainPanelIconNotify::SystemActiRedPack_Click()
{
    openRedPackets(OfSystem);
}

void MainPanelIconNotify::OpenFlowerNotifyClick()
{
    show(mFlowerNotify, false);
    // Hands over the message that CommonLuaMsg kept when it showed the icon.
    openFeaturePanel("flowernotifypanel", S_C_InformReceIcon);
}
