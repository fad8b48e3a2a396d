/*
 * RefreshNeedHelpButton has an empty body, so calling it changes nothing.
 */
#include "world/little_map_data.h"

void LittleMapData::RefreshNeedHelpButton() {}
