#pragma once

#include "tasks/list/mini_task_panel_data.h"

// The reward, border and guild tasks. startFirstTask begins one as a tap in the list of tasks does.
using RepeatedTask = MiniTaskPanelData::ClickTaskType;

void startFirstTask(RepeatedTask kind);
