#pragma once

#include "engine/names.h"

namespace BrindleEngine {

bool isWebAddress(const Text& url);
Text withSingleSlashes(const Text& url);  // leaves the slashes behind "http:" alone
Text forLog(const Text& url);  // without host and query, since they may contain login data
// Returns the address up to its last "?". The caches name their files so.
Text withoutLastQuery(const Text& url);

}
