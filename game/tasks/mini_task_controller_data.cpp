/*
 * Publishes itself as the shared Instance and reveals the chapter's picture, which nothing here
 * hides again.
 */
#include "tasks/mini_task_controller_data.h"

#include "settings/functions/system_open_util.h"

void MiniTaskControllerData::onCreate()
{
    Instance = this;
}

void MiniTaskControllerData::OnCheckOpenDebrisBtn()
{
    if (SystemOpenUtil::CheckUIDOpen("9527023"))
        sectionPic->node()->setActive(true);
}
