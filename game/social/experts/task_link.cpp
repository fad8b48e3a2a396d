/*
 * Turns a task's link into an open panel: 0 leads nowhere, 999 still goes to the chat as its
 * "way", and 1000 is the first function.
 */
#include "social/experts/task_link.h"

#include "settings/functions/system_open_util.h"
#include "ui/panels/ui_manager.h"

bool followTaskLink(int32_t link, const Text& words)
{
    constexpr int32_t firstFunction = 1000;
    if (link < 1)
        return false;
    if (link >= firstFunction) {
        SystemOpenUtil::OpenPanel(link);
        return true;
    }
    const ValueMap opening{{"way", std::to_string(link)}};
    if (!words.empty())
        opening["text"] = words;
    UIManager::Open("chatpanel", opening);
    return true;
}
