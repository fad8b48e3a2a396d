#pragma once

#include "engine/names.h"

// A text of the server's may contain what another player has written, such as his name in a notice.

// Returns words that keep their colours, but can't act as a link, a voice message or anything else
// that the client reads.
Text asPlainWords(const Text& words);

// Cuts a text at "#" into `count` fields. The player's words are in the second field, so a "#" too
// many belongs to them.
List<Text> fieldsWithWords(const Text& text, int32_t count);
