#include "main_screen/notify/main_panel_icon_notify.h"

List<ValueMap> MainPanelIconNotify::FriendApplys;

void MainPanelIconNotify::onCreate() {}

void MainPanelIconNotify::onEnable() {}
