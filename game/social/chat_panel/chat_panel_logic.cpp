#include "social/chat_panel/chat_panel_logic.h"

#include "boot/sdk/game_sdk_manager.h"
#include "core/global.h"
#include "core/text/format_text.h"
#include "core/text/parse.h"
#include "engine/animation/tween.h"
#include "engine/platform/device.h"
#include "engine/platform/input.h"
#include "engine/widgets/controls.h"
#include "engine/widgets/events.h"
#include "engine/widgets/label.h"
#include "engine/widgets/scroll.h"
#include "main_screen/controller/ui_msg_receive.h"
#include "main_screen/notify/little_chat.h"
#include "main_screen/notify/main_panel_icon_notify.h"
#include "protocol/records/character.h"
#include "settings/functions/open_feature.h"
#include "social/chat/chat_channels.h"
#include "social/chat/chat_message.h"
#include "social/chat_panel/chat_item_data.h"
#include "social/chat_panel/chat_panel_data.h"
#include "ui/kit/tabs.h"
#include "world/map/current_map.h"
#include "world/map/guild_util.h"

namespace LogicLibrary {

namespace {

constexpr float slideWay = 832, slideSeconds = 0.4f;

Text lastTabSetting()
{
    const Ref<InterMsg::InterCharacter> self = world::self();
    return GameSdkManager::_instance()->GetChannel() + (self ? self->mName : "") +
           "chatPanelOpenChanel";
}

int32_t firstTab(const ValueMap& opening)
{
    const int32_t tab = BQUtil::ParseInt(opening.has("way") ? textOf(opening.at("way"))
                                                            : Settings::getText(lastTabSetting()));
    return tab >= ChatType::WORLD && tab <= ChatType::SYSTEM ? tab : 0;
}

}

ChatPanelLogic::ChatPanelLogic()
{
    // clang-format off
    listen("ChatPanel_BQUIInit",               &ChatPanelLogic::BQUIInit);
    listen("ChatPanel_Update",                 &ChatPanelLogic::CheckRedPacketClick);
    listen("ChatPanel_SendMsg",                &ChatPanelLogic::AddMsg);
    listen("ChatPanel_GetIconName",            &ChatPanelLogic::GetBagOrZhanChongName);
    listen("ChatPanel_GetBiaoQingName",        &ChatPanelLogic::GetBiaoQingName);
    listen("ChatPanel_SetNowPlayingSoundChat", &ChatPanelLogic::SetNowPlayingSoundChat);
    listen("ChatPanel_ChangeRedPacketState",   &ChatPanelLogic::ChangeRedPacketState);
    listen("ChatPanel_ChangeEmailState",       &ChatPanelLogic::ChangeEmailState);
    // clang-format on
}

void ChatPanelLogic::BQUIInit(const Value& param)
{
    if (!param.is<ValueMap>()) {
        Global::Alert("C_P_L_10583", true);
        return leave();
    }
    const auto opening = param.exact<ValueMap>();
    const auto view = opening.get("data").to<Ref<ChatPanelData>>();
    // The panel may have been closed before this event came.
    if (!view || view->GetTypeObj().get() != this)
        return;
    LittleChatPanelData::setShown(false);
    mData = view;
    bindView();
    slideIn();

    const Ref<MainPanelIconNotify> icons = Global::uiMsgReceive->mainPanelIconNotify;
    const bool hasPacket = icons && icons->RedPacket->active();
    mData->mRedPacketBtn->setActive(GuildUtil::IsInGuild());
    mData->mRedPacketBtnRedPoint->setActive(hasPacket);
    mData->mGrabRedPoint->setActive(hasPacket);

    restoreDraft();
    if (opening.has("text"))
        mData->mInputMsg->setValue(textOf(opening.at("text")));
    showTab(firstTab(opening));
}

void ChatPanelLogic::bindView()
{
    using Logic = ChatPanelLogic;
    ChatPanelData& view = *mData;
    // clang-format off
    view.LogicOnDestroy           = {this, &Logic::OnDestroy};
    view.LogicClosePanel          = {this, &Logic::ClosePanel};
    view.LogicMoveDone            = {this, &Logic::MoveDone};
    view.LogicButton_Click        = {this, &Logic::Button_Click};
    view.LogicSendMsgButton       = {this, &Logic::SendMsgButton};
    view.LogicSendGPSPos          = {this, &Logic::SendGPSPos};
    view.LogicInputValueChange    = {this, &Logic::InputValueChange};
    view.LogicChangeInputType     = {this, &Logic::ChangeInputType};
    view.LogicOpenInputType       = {this, &Logic::OpenInputType};
    view.LogicCloseInputType      = {this, &Logic::CloseInputType};
    view.LogicSoundRecording      = {this, &Logic::SoundRecording};
    view.LogicEndSoundRecording   = {this, &Logic::EndSoundRecording};
    view.LogicDragOut             = {this, &Logic::DragOut};
    view.LogicGou_Click           = {this, &Logic::Gou_Click};
    view.LogicSmilePanel          = {this, &Logic::SmilePanel};
    view.LogicCloseSmilePanel     = {this, &Logic::CloseSmilePanel};
    view.LogicChangeSmalieType    = {this, &Logic::ChangeSmalieType};
    view.LogicSlide_Button        = {this, &Logic::Slide_Button};
    view.LogicClick_NumMsg        = {this, &Logic::Click_NumMsg};
    view.LogicShowRedControllerUI = {this, &Logic::ShowRedControllerUI};
    view.LogicShowRedPacketPanel  = {this, &Logic::ShowRedPacketPanel};
    // clang-format on
    view.mMsgItemList->moved.add({this, &Logic::OnDraging});
    view.mMsgItemList->dragFinished.add({this, &Logic::mScrollBarValue});
    view.mMsgItemList->stopped.add({this, &Logic::listStopped});
    view.mScrollBar->dragFinished.add({this, &Logic::mScrollBarValue});
}

// Slides the panel to the left edge of the screen, whatever the shape of the screen.
void ChatPanelLogic::slideIn()
{
    const float scale = Global::ComputeAndSetUIScale(mData->bgAndContent, true, 1280, 720);
    const float aspect = float(Device::screenWidth()) / float(Device::screenHeight());
    const float margin = (aspect * 720 - 1280) / 2 * scale;
    mData->bgAndContent->setLocalPosition({-slideWay * scale - margin, 0});
    Tweens::moveLocalX(mData->bgAndContent, -margin, slideSeconds)->ease(Ease::Linear);
}

void ChatPanelLogic::Button_Click(const Text& tab)
{
    showTab(BQUtil::ParseInt(tab));
}

void ChatPanelLogic::showTab(int32_t tab)
{
    if (std::exchange(mNowType, tab) == tab)
        return;
    const bool isSilent = tab == ChatType::SYSTEM;
    mData->mGou->setActive(NewChatType(tab) == Global::mAutoChatSoundType);
    mData->mTitleParent->setActive(!isSilent);
    if (isSilent)
        CloseInputType();
    else {
        OpenInputType();
        mData->mTitle->setText(Global::GetTip(chat::channel(tab).titleKey));
    }
    CreateChatItems();
    ChangeButtonEffet(tab);
    ChangeEmailState();
}

void ChatPanelLogic::ChangeButtonEffet(int32_t tab)
{
    markTabs(mData->Button_Effect, tab);
}

// Shows a new line. When the server sends the player's own line back, that line has gone out and
// leaves the input field. If the player has changed the text meanwhile, it stays.
void ChatPanelLogic::AddMsg(const Ref<ChatItemParam>& line)
{
    if (!mData || !line)
        return;
    if (line->isRight) {
        sendingDraft.answered();
        sendingOther.answered();
        forgetSentDraft();
    }
    if (line->showTypes.contains(mNowType))
        AddMsgToList(line);
}

void ChatPanelLogic::forgetSentDraft()
{
    if (mData->mInputMsg->value() != std::exchange(sentDraft, {}))
        return;
    picked = {};
    mData->mInputMsg->setValue({});
    saveDraft();
}

void ChatPanelLogic::ChangeEmailState()
{
    const Ref<MainPanelIconNotify> icons = Global::uiMsgReceive->mainPanelIconNotify;
    if (mData)
        mData->emailObj->setActive(icons && icons->showEmail);
}

void ChatPanelLogic::ShowRedControllerUI()
{
    mData->mRedPacketBtnRedPoint->setActive(false);
    mData->mRedPacketPanel->setActive(!mData->mRedPacketPanel->active());
}

void ChatPanelLogic::CheckRedPacketClick()
{
    const Ref<Node> touched = Ui::nodeAt(Input::pointer());
    if (mData && touched && touched != mData->mRedPacketBtn &&
        touched->parent() != mData->mRedPacketPanel)
        mData->mRedPacketPanel->setActive(false);
}

void ChatPanelLogic::ShowRedPacketPanel(const Ref<Node>& pressed)
{
    const bool wantsToGrab = pressed->name() == "Qiang";
    mData->mGrabRedPoint->setActive(false);
    leave();
    if (wantsToGrab)
        openFeaturePanel("redpacketpanel");
    else
        openFeaturePanel("sendredpacket", 1);
}

void ChatPanelLogic::ChangeRedPacketState(int32_t packet)
{
    for (const Ref<ChatItemData>& row : mRows)
        if (row->redPacketId == packet)
            return row->ChangeRedPacketState();
}

void ChatPanelLogic::ClosePanel()
{
    if (isShowSmilePanel)
        return SmilePanel();
    Settings::set(lastTabSetting(), std::to_string(mNowType));
    const Ref<Node> content = mData->bgAndContent;
    Tweens::kill(content);
    Tweens::moveLocalX(content, content->localPosition().x - slideWay, slideSeconds)
        ->ease(Ease::Linear)
        ->onComplete({mData, &ChatPanelData::MoveDone});
}

void ChatPanelLogic::MoveDone()
{
    leave();
}

void ChatPanelLogic::leave()
{
    LittleChatPanelData::setShown(true);
    if (std::exchange(mIsRecording, false))
        MsgDispatch::SendMsg("EndSoundRecording");
    UIManager::Close("chatpanel");
}

void ChatPanelLogic::OnDestroy()
{
    unlistenAll();
    if (mData && !sentDraft.empty() && !sendingDraft.isAwaited())
        saveDraft();  // the server has refused the line, so the player finds it again
    mData = nullptr;
    mRows = {};
    mNowPlaySoundChatItem = nullptr;
    // Something else has closed the panel while the player was speaking.
    if (std::exchange(mIsRecording, false)) {
        MsgDispatch::SendMsg("VoiceController_DragOut", {}, true);
        MsgDispatch::SendMsg("EndSoundRecording", {}, true);
    }
    Global::mAutoChatSoundType = NewChatType::None;
    MsgDispatch::SendMsg("ChatMessage_StopAutoPlaySoundChat", {}, true);
    LittleChatPanelData::setShown(true);
}

}
