#include "tasks/notices/task_tips.h"

#include "engine/widgets/label.h"
#include "ui/panels/ui_manager.h"

void TaskTips::Init(const Value& param)
{
    constexpr int margin = 64;
    TaskLabel->setText(param.to<Text>());
    mBgSpr->setWidth(TaskLabel->width() + margin);
    callLater("CloseTaskTipStart", 2.5f);
}

void TaskTips::CloseTaskTipStart()
{
    UIManager::Close("tasktipspanel");
}
