#pragma once

#include "engine/names.h"

// A link that is split into its parts, with what the caller has told about it. Scripts see it as
// the list of its parts.
struct ParsedLink {
    static ParsedLink of(const Text& link);
    static ParsedLink fromValue(const Value& value);  // takes a link, or a list of parts

    int32_t size() const { return parts.size(); }
    Text operator[](int32_t index) const;  // empty beyond the last part
    int32_t number(int32_t index) const;   // 0 if the part isn't a number

    // The parts of the body between its "_". The first part is the link's kind. This field must
    // stay the first one, since scripts read it.
    List<Text> parts;
    Text body;  // what stands behind the first ":" of the link
    Text label;
    int32_t seed = 0;
    bool isFromDetect = false;
};

template<>
const Type& engine::typeOf<ParsedLink>();

Text lastLinkIn(const Text& markup);  // empty if the text has no complete link
bool isInteger(const Text& text);
bool holds(std::string_view text, std::string_view part);

void closeDialogue();
void stopGathering();
void dropOrders();                              // ends all that the hero was sent to do
void dropOrdersButTask();                       // like dropOrders, but he goes on with his task
void aimAt(const Text& uniqueId, uint32_t id);  // what the hero turns to when he arrives
bool localActionIsForPlayers(const Text& action);
