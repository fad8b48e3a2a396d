/*
 * Connects the widgets of the chat panel with its logic. onCreate ties buttons, the input field
 * and the speaking button to methods that mostly just pass the call to a function of the same name
 * with "Logic" in front. Init has to load that logic and hand it this panel before those calls can
 * do their work. The buttons for the horn, friends and blocking act here directly.
 */
#include "social/chat_panel/chat_panel_data.h"

#include "core/global.h"
#include "engine/platform/input.h"
#include "engine/scene/collider.h"
#include "engine/widgets/controls.h"
#include "engine/widgets/events.h"
#include "engine/widgets/scroll.h"
#include "main_screen/root/main_panel.h"
#include "settings/functions/system_open_util.h"
#include "social/chat_panel/chat_select_data.h"
#include "ui/panels/ui_manager.h"

void ChatPanelData::onCreate()
{
    // Each handler keeps its own copy of `tab`, and the logic gets it as text: the first button
    // sends "0".
    for (int tab = 0; tab < Button_Effect.size(); ++tab)
        Button_Effect[tab]->events().click = {this,
                                              [this, tab] { Button_Click(std::to_string(tab)); }};
    for (int page = 0; page < Smile_Button_Effect.size(); ++page)
        Smile_Button_Effect[page]->events().click = {
            this, [this, page] { ChangeSmalieType(std::to_string(page)); }};
    for (const char* entry : {"Qiang", "Fa"})
        mRedPacketPanel->find(entry)->events().click = {this, &ChatPanelData::ShowRedPacketPanel};

    NodeEvents& speaking = mSoundButtonBgCol->node()->events();
    // The same event reports pressing and letting go. `isDown` tells them apart, so one handler
    // both starts and ends a recording.
    speaking.press = {this, [this](const Ref<Node>&, bool isDown) {
                          isDown ? SoundRecording() : EndSoundRecording();
                      }};
    speaking.dragOut = {this, &ChatPanelData::DragOut};
    mInputMsg->changed.add({this, &ChatPanelData::InputValueChange});
    mMsgItemList->setVerticalBar(mScrollBar);
}

void ChatPanelData::Init(const Value& param)
{
    // The logic is loaded first, so that it is there when the message below goes out.
    LoadLogic("ChatPanelLogic");
    // The map is cloned because "data" is added to it, and the caller's map should stay as it was.
    // A parameter that isn't a map counts as an empty one.
    const ValueMap opening = param.is<ValueMap>() ? param.exact<ValueMap>().clone() : ValueMap();
    opening.set("data", Ref(this));
    MsgDispatch::SendMsg("ChatPanel_BQUIInit", opening);
}

void ChatPanelData::onFrame()
{
    // The message goes out only in the frame of the press, and only while the red packet panel is
    // open.
    if (Input::buttonDown(0) && mRedPacketPanel->active())
        MsgDispatch::SendMsg("ChatPanel_Update");
}

void ChatPanelData::onDestroy()
{
    LogicOnDestroy();
    // The selection hangs under the centre of the main panel and not under this node, so it
    // wouldn't go away with the chat panel.
    if (chatSelect)
        destroy(chatSelect->node());
}

// clang-format off
void ChatPanelData::ClosePanel()                       { LogicClosePanel(); }
void ChatPanelData::MoveDone()                         { LogicMoveDone(); }
void ChatPanelData::Button_Click(const Text& tab)      { LogicButton_Click(tab); }
void ChatPanelData::SendMsgButton()                    { LogicSendMsgButton(); }
void ChatPanelData::SendGPSPos()                       { LogicSendGPSPos(); }
void ChatPanelData::InputValueChange()                 { LogicInputValueChange(); }
void ChatPanelData::ChangeInputType()                  { LogicChangeInputType(); }
void ChatPanelData::OpenInputType()                    { LogicOpenInputType(); }
void ChatPanelData::CloseInputType()                   { LogicCloseInputType(); }
void ChatPanelData::SoundRecording()                   { LogicSoundRecording(); }
void ChatPanelData::EndSoundRecording()                { LogicEndSoundRecording(); }
void ChatPanelData::DragOut()                          { LogicDragOut(); }
void ChatPanelData::Gou_Click()                        { LogicGou_Click(); }
void ChatPanelData::SmilePanel()                       { LogicSmilePanel(); }
void ChatPanelData::CloseSmilePanel()                  { LogicCloseSmilePanel(); }
void ChatPanelData::ChangeSmalieType(const Text& page) { LogicChangeSmalieType(page); }
void ChatPanelData::Slide_Button()                     { LogicSlide_Button(); }
void ChatPanelData::Click_NumMsg()                     { LogicClick_NumMsg(); }
void ChatPanelData::ShowRedControllerUI()              { LogicShowRedControllerUI(); }
// clang-format on

void ChatPanelData::ShowRedPacketPanel(const Ref<Node>& pressed)
{
    // Both "Qiang" and "Fa" lead here, and the pressed node tells the logic which one it was.
    LogicShowRedPacketPanel(pressed);
}

void ChatPanelData::ClickLabaBtn()
{
    UIManager::Open("labapanel");
}

void ChatPanelData::ClickFriendBtn()
{
    // While emailObj is shown, the same button leads to the mail instead of the friends.
    SystemOpenUtil::OpenPanel(emailObj->active() ? FunctionId::mail : FunctionId::friends);
    Global::OpenCloseSound();
}

void ChatPanelData::ClickForbidBtn()
{
    // The selection is made with the first click and then shown again. It lives until onDestroy.
    if (!chatSelect)
        chatSelect = Global::AddWidget<ChatSelectData>(MainPanel::_instance()->centerPanel,
                                                       chatSelectBlueprint);
    chatSelect->Show();
}
