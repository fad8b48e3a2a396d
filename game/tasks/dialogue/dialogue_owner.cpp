/*
 * Chooses between two talk windows by the content it receives through events. JSON with a "window"
 * member opens the laid-out one; other JSON and plain text open the plain one.
 */
#include "tasks/dialogue/dialogue_owner.h"

#include "core/events/event_ids.h"
#include "core/text/json.h"
#include "ui/panels/ui_manager.h"

static constexpr const char *plainDialogue = "dialogcontroller",
                            *laidOutDialogue = "newdialogcontrollerspecial";

bool DialogueOwner::isOpen()
{
    return UIManager::IsPanelDisplay(plainDialogue) || UIManager::IsPanelDisplay(laidOutDialogue);
}

void DialogueOwner::onCreate()
{
    listen(LocalMsgType::SHOWDIALOGPANEL, &DialogueOwner::show);
    listen(LocalMsgType::QUITDIALOGPANEL, &DialogueOwner::close);
}

void DialogueOwner::show(const Text& content)
{
    // Closing first matters because the new content may need the other window, and both would then
    // be open.
    close();
    const JsonData json = parseJsonObject(content);
    UIManager::Open(json && json.exact<ValueMap>().has("window") ? laidOutDialogue : plainDialogue,
                    content);
}

void DialogueOwner::close()
{
    for (const char* window : {plainDialogue, laidOutDialogue})
        if (UIManager::IsPanelDisplay(window))
            UIManager::Close(window);
}
