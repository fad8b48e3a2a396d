#pragma once

#include "engine/names.h"

// A link taken apart, with what came along with it. Scripts have it as the list of its parts.
struct ParsedLink {
    static ParsedLink of(const Text& link);
    static ParsedLink fromValue(const Value& value);  // a link, or a list of parts

    int32_t size() const { return parts.size(); }
    Text operator[](int32_t index) const;  // empty beyond the last part
    int32_t number(int32_t index) const;   // 0 for what is none

    List<Text> parts;  // of the body; the first is the kind. They stand first, for the scripts.
    Text body;         // behind the first ":"
    Text label;
    int32_t seed = 0;
    bool isFromDetect = false;
};

template<>
const Type& engine::typeOf<ParsedLink>();

Text lastLinkIn(const Text& markup);  // empty where it has no whole one
bool isInteger(const Text& text);
bool holds(std::string_view text, std::string_view part);

void closeDialogue();
void stopGathering();
void dropOrders();                              // the hero's
void dropOrdersButTask();                       // where it is the task that sends him
void aimAt(const Text& uniqueId, uint32_t id);  // what he turns to when his way ends
bool localActionIsForPlayers(const Text& action);
