/*
 * Runs the shared help panel and a small line of help. The view sends its creation, its end and
 * the close click as messages, and PubHelpLogic listens for them and for requests to show, title
 * or close the help. Showing activates the panel, adds its layer and then fills in the texts.
 * Closing goes through InitDefault, which empties the texts, hides the panel and removes the layer
 * again.
 */
#include "ui/help/pub_help.h"

#include "config/json_db.h"
#include "core/global.h"
#include "core/text/format_text.h"
#include "tables/HelpDB.h"
#include "ui/panels/ui_manager.h"

void PubHelpData::onCreate()
{
    pairWith("PubHelpLogic", "PubHelp_Awake");
}

void PubHelpData::onDestroy()
{
    tellLogic("PubHelp_OnDestroy");
}

void PubHelpData::Close_Click()
{
    MsgDispatch::SendMsg("PubHelp_Close_Click", {}, true);
}

namespace LogicLibrary {

static constexpr const char* titleKey = "Playing_instrution_tip";

PubHelpLogic::PubHelpLogic() : ViewLogic("PubHelp_Awake") {}

void PubHelpLogic::bind()
{
    listenToView("PubHelp_OnDestroy", &PubHelpLogic::unbind);
    listen("PubHelp_ShowHelp", &PubHelpLogic::ShowHelp);
    listen("PubHelp_ShowHelpByString", &PubHelpLogic::ShowHelpByString);
    listen("PubHelp_SetHelpTitle", &PubHelpLogic::SetTitle);
    listen("PubHelp_Close_Click", &PubHelpLogic::Close_Click);
    listen("PubHelp_CloseHelp", &PubHelpLogic::CloseHelp);
    // Brings the panel into the same empty and hidden state that closing leaves.
    InitDefault();
}

void PubHelpLogic::unbind(const Ref<PubHelpData>&)
{
    // The view can go away while the help is open, so its layer is removed here as well.
    UIManager::RemoveOtherPanelLayer(Data->node());
    unlistenAll();
}

void PubHelpLogic::ShowHelp(const Value& param)
{
    showFrame();
    // Without an id only the frame opens, and the title and content stay as they were.
    if (!param.is<int32_t>())
        return;
    SetTitle(Global::GetTip(titleKey));
    // The table writes a line break as "#", so "a#b" is shown on two lines.
    if (const Ref<HelpDB> help = JsonDB::Get_HelpDB(param.exact<int32_t>()))
        SetContent(replaceAll(help->_content, "#", "\n"));
}

void PubHelpLogic::ShowHelpByString(const Value& param)
{
    showFrame();
    SetTitle(Global::GetTip(titleKey));
    if (param.is<Text>())
        SetContent(param.exact<Text>());
}

void PubHelpLogic::showFrame()
{
    Data->mObj->setActive(true);
    UIManager::AddOtherPanelLayer(Data->node(), false, 1000);
}

void PubHelpLogic::SetTitle(const Value& param)
{
    Data->mTitle->setText(textOf(param));
}

// Shows the text in white, except where it has colours of its own.
void PubHelpLogic::SetContent(const Text& content)
{
    constexpr const char* white = "[FFFFFF]";
    Text text = content;
    // The replacement is literal, so both spellings of the grey are listed. Other colour codes in
    // the text stay and take over from the white in front.
    for (const char* pale : {"[DDDDDD]", "[dddddd]", "[ffffff]"})
        text = replaceAll(text, pale, white);
    Data->mContent->setText(white + text);
    ReSetClip();
}

void PubHelpLogic::Close_Click(const Value& param)
{
    Global::CloseButtonSound();
    CloseHelp(param);
}

void PubHelpLogic::CloseHelp(const Value&)
{
    InitDefault();
}

void PubHelpLogic::InitDefault()
{
    Data->mTitle->setText("");
    Data->mContent->setText("");
    ReSetClip();
    Data->mObj->setActive(false);
    UIManager::RemoveOtherPanelLayer(Data->node());
}

void PubHelpLogic::ReSetClip()
{
    // New text can have another length, so the view goes back to its start.
    Data->uiScrollView->resetPosition();
}

}

// Leaves the line hidden, so the owner activates the node when the text is to be seen.
void HelpTip::SetHelpTips(const Text& str)
{
    mShowLabel->setText(str);
    node()->setLocalScale({1, 1, 1});
    Close();
}

void HelpTip::Close()
{
    node()->setActive(false);
}
