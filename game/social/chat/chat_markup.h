#pragma once

#include "engine/names.h"

#include <optional>

struct ChatItemParam;

// Reads and writes what a chat line may hold besides words. Other players write these lines, so
// each function reads its text once, from left to right.
namespace chat {

inline constexpr int32_t noPosition = INT32_MAX;  // the line shows no item or pet

// Turns the links of a line into the form in which they are sent, "[***=event:...]...[/***]". Links
// that the player has typed are turned too.
Text mask(Text line);
// Cuts off what is longer than any honest line. The next three functions do this too, and read no
// marks beyond that length.
Text shortened(const Text& line);
Text unmasked(const Text& line);  // for a label, with links that work
// Does the same as unmasked. In a line of the system, players' names also lose the tags of their
// servers.
Text forDisplay(const Text& line, bool isOfSystem);
Text inOneLine(const Text& line);  // without line breaks, which a player can't type

bool isOfSystem(const ChatItemParam& line);  // true if no player wrote the line
// Returns whether a tapped link may run. A link in a player's line may run only if it can't act in
// the reader's name.
bool mayRun(const Text& link, bool isOfSystem);
void runLink(const Text& link, bool isOfSystem);

// Turns the first `name` in the line, such as "[青锋剑]", into a link to an item. The server fills
// in the id of the item's details.
Text withItemLink(Text line, const Text& name, int32_t typeId, int32_t quality);

bool hasTooManyEmoticons(const Text& line);  // more than four codes such as "#12$"

// A voice message in a line, written as "soundKey#12#file#": its length in seconds, and its key.
struct Voice {
    Text key;
    int32_t seconds = 0;
    size_t at = 0;  // where the marker begins in the line
};
std::optional<Voice> voiceIn(const Text& line);
bool isVoiceKey(const Text& key);  // true if the key is safe in an address and in a path
Text voiceMarker(const Text& seconds, const Text& key);

// A red packet in a line, written as "[url=event:redpacket_5_9_0]".
struct RedPacket {
    int32_t id = 0, description = 0;
    bool isTaken = false;
};
std::optional<RedPacket> redPacketIn(const Text& line);
// Adds the state "not taken" to the link of a red packet, because the server leaves the state out.
Text withRedPacketState(const Text& line);

Text titleSprite(int32_t title);  // the mark of a title before a name; empty for most titles

}
