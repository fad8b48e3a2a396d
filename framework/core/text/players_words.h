#pragma once

#include "engine/names.h"

// What another player has written may stand in a text of the server's: his name in a notice.

// It keeps its colours, but is no link, voice message or anything else that the client reads.
Text asPlainWords(const Text& words);

// The fields between "#". His words are in the second one, so that a "#" too many is theirs.
List<Text> fieldsWithWords(const Text& text, int32_t count);
