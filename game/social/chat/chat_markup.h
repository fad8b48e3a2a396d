#pragma once

#include "engine/names.h"

#include <optional>

struct ChatItemParam;

// What a chat line may hold besides words. Other players write these lines, so each function reads
// its text once, from left to right.
namespace chat {

inline constexpr int32_t noPosition = INT32_MAX;  // the line shows no item or pet

// Links travel masked, "[***=event:...]...[/***]", whether the panel or the player wrote them.
Text mask(Text line);
// No longer than any true line. So is what the next three give: marks are read in that alone.
Text shortened(const Text& line);
Text unmasked(const Text& line);  // for a label: with its links
// The same. The system's lines name players, and lose the tags of their servers.
Text forDisplay(const Text& line, bool isOfSystem);
Text inOneLine(const Text& line);  // a player can't type line breaks

bool isOfSystem(const ChatItemParam& line);  // and no player's
// A tapped link. That of a player's line runs only if it can't act in the reader's name.
bool mayRun(const Text& link, bool isOfSystem);
void runLink(const Text& link, bool isOfSystem);

// The first `name`, such as "[青锋剑]", becomes a link; the server fills in the id of its details.
Text withItemLink(Text line, const Text& name, int32_t typeId, int32_t quality);

bool hasTooManyEmoticons(const Text& line);  // more than four codes such as "#12$"

// "soundKey#12#file#"
struct Voice {
    Text key;
    int32_t seconds = 0;
    size_t at = 0;  // where the marker begins
};
std::optional<Voice> voiceIn(const Text& line);
bool isVoiceKey(const Text& key);  // one that is safe in an address and in a path
Text voiceMarker(const Text& seconds, const Text& key);

// "[url=event:redpacket_5_9_0]"
struct RedPacket {
    int32_t id = 0, description = 0;
    bool isTaken = false;
};
std::optional<RedPacket> redPacketIn(const Text& line);
Text withRedPacketState(const Text& line);  // the server leaves the state out

Text titleSprite(int32_t title);  // the mark before a name; most titles have none

}
