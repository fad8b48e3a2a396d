#pragma once

#include "tasks/list/mini_task_panel_data.h"

// Functions and activities start the reward, border and guild tasks as a click in the list does.
using RepeatedTask = MiniTaskPanelData::ClickTaskType;

void startFirstTask(RepeatedTask kind);
