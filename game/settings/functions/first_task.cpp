/*
 * Clicks the task in the task panel, if there is one.
 */
#include "settings/functions/first_task.h"

void startFirstTask(RepeatedTask kind)
{
    if (MiniTaskPanelData::Intance)
        MiniTaskPanelData::Intance->ClickFirstTask(kind);
}
