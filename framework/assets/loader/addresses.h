#pragma once

#include "engine/names.h"

namespace BrindleEngine {

bool isWebAddress(const Text& url);
Text withSingleSlashes(const Text& url);  // behind the scheme of a web address
Text forLog(const Text& url);             // without its host and its query, which may carry a login
Text withoutLastQuery(const Text& url);   // up to the last "?": the name in the caches

}
