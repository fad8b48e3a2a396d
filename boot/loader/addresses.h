#pragma once

#include "engine/names.h"

namespace BrindleEngine {

bool isWebAddress(const Text& url);
Text withSingleSlashes(const Text& url);  // behind the scheme of a web address
Text withoutQuery(const Text& url);       // up to the first "?": what the log may show
Text withoutLastQuery(const Text& url);   // up to the last "?": the name in the caches

}
