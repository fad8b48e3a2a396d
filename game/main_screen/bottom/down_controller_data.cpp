#include "main_screen/bottom/down_controller_data.h"

Ref<DownControllerData> DownControllerData::Instance;
