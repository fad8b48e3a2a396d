/*
 * Shows widgets of chat, mail and support one at a time, filled with fixed words. The single rows
 * and small panels are opened by name and then filled through their own data component. chatpanel
 * takes another way: it enters as a role, puts lines into the chat history and lets the panel read
 * them. sampleLine builds the chat records that several of the samples share.
 */
#include "sandbox/social/chat/chat_samples.h"

#include "core/global.h"
#include "engine/assets/resource.h"
#include "engine/render/graphics.h"
#include "engine/widgets/label.h"
#include "marriage/wedding/barrage_edit_panel.h"
#include "messages/DanMu.h"
#include "net/chat_history.h"
#include "net/inter_client.h"
#include "protocol/records/item.h"
#include "sandbox/samples/windows.h"
#include "social/chat/chat_text.h"
#include "social/chat_panel/chat_item_data.h"
#include "social/chat_panel/chat_panel_data.h"
#include "social/chat_panel/chat_select_data.h"
#include "social/chat_panel/picker_cells.h"
#include "social/mail/email_item_data.h"
#include "social/mail/email_panel_data.h"
#include "social/service/dialog_box_data.h"
#include "social/service/message_item_data.h"
#include "social/voice/voice_controller.h"
#include "ui/panels/ui_manager.h"
#include "ui/tips/tips_label.h"

// A fixed time instead of the clock, so that the samples look the same on each run. In UTC it is
// the very moment that messageitem writes out as text.
static constexpr int32_t sampleTime = 1790000000;

static Ref<ChatItemParam> sampleLine(int32_t channel, const Text& name, const Text& words)
{
    // Set only when it is missing, so that further lines use the same atlas.
    if (!Global::AtlasDic.has("RVMQ_Atlas3"))
        Global::AtlasDic.set("RVMQ_Atlas3", builtin<Atlas>("RVMQ_Atlas3"));
    const auto line = make<ChatItemParam>();
    line->type = line->itemType = channel;
    line->name = name;
    line->msg = words;
    // A line without a name gets role id 0, any other gets 1.
    line->roleid = !name.empty();
    // Job and sex follow from the channel, so that the lines differ without more parameters.
    // Channel 1 gives 101 and 201, channel 2 gives 102 and 200.
    line->job = 100 + channel % 4;
    line->sex = 200 + channel % 2;
    line->vipLv = channel == 1 ? 12 : 0;
    line->title = channel == 2 ? 204 : 0;
    // Lines under this one name stand on the right, so that the panel shows both sides.
    line->isRight = name == "云游";
    line->isNewSound = true;
    return line;
}

void ChatSamples::chatpanel()
{
    WindowSamples::enterAs(40);
    // The lines go into the history before the panel is opened. They mix a nameless line, emoticon
    // codes such as #6$, a voice line and a link, so that one picture covers these forms.
    for (const Ref<ChatItemParam>& line :
         {sampleLine(6, "", "狼王已在洞窟深处现身，各位侠士速往讨伐！"),
          sampleLine(1, "阿青", "有人一起去狼王洞吗？#6$ 还差一位法师，来了就开。"),
          sampleLine(3, "云游", "算我一个#2$"), sampleLine(4, "沈听潮", "soundKey#5#hello.amr#"),
          sampleLine(2, "老江湖", "[url=event:redpacket_7_2_0]红包[/url]")})
        keepChatLine(NewChatType::Normal, line);
    UIManager::Open("chatpanel");
}

void ChatSamples::chatitem()
{
    open<ChatItemData>("chatitem")->GetData({}, sampleLine(1, "阿青", "有人一起去狼王洞吗？#6$"));
}

void ChatSamples::chatboxline()
{
    const Ref<Node> row = openPanel("chatboxline");
    row->setActive(true);
    row->component<ChatText>()->init(sampleLine(1, "阿青", ""), {}, 1,
                                     "阿青：soundKey#5#hello.amr#", false, true);
}

void ChatSamples::chatbagitem()
{
    // Comes first, because the pill below is given by its type number alone and the cell needs the
    // item's data.
    learnItems();
    const auto pill = make<InterMsg::InterItem>();
    pill->mTypeID = 4001;
    const Ref<Node> cell = openPanel("chatbagitem");
    // The list holds a single item, so 0 is the only index that fits.
    ChatBagItemData::fill(cell, builtin<Node>("chatbagitem"), {pill}, 0);
}

void ChatSamples::chatslave()
{
    learnItems();
    const auto row = open<ChatSlaveData>("chatslave");
    row->mName->setText("名字：火狐");
    row->mLevel->setText("等级：32");
    row->mScrose->setText("评分：1860");
    row->LoadIcon(4001);
}

void ChatSamples::characterchatitem()
{
    open<characterChatItemData>("characterchatitem")->InitData(2, "有人一起去狼王洞吗？");
}

void ChatSamples::chatselect()
{
    open<ChatSelectData>("chatselect")->Show();
}

void ChatSamples::gaintip()
{
    const auto tip = open<TipsLabel>("gaintip");
    tip->setEnabled(false);  // otherwise the tip rises and vanishes
    tip->Label->setText("获得 银两x5000");
}

void ChatSamples::voicecontroller()
{
    open<VoiceController>("voicecontroller")->mLuYunLoge->setActive(true);
}

void ChatSamples::barrage()
{
    const Ref<Node> flyer = openPanel("barrage");
    // The colour stands in the text itself: [ff8fb8] begins it and [-] ends it.
    flyer->component<Label>()->setText("[ff8fb8]百年好合，永结同心！[-]");
}

void ChatSamples::barrageeditpanel()
{
    const auto wait = make<DanMu::S_C_OpenTextArea>();
    wait->nCoolTime = 8;
    const auto panel = open<BarrageEditPanelData>("barrageeditpanel");
    panel->Init(18);
    // Applied after Init, so that the panel appears in its waiting state, with 8 still to go.
    panel->UpdateEditNoticeTime(wait);
}

void ChatSamples::emailitem()
{
    const auto row = open<EmailItemData>("emailitem");
    row->mTitle->setText("开服贺礼");
    row->Date->setText("2026/9/21");
}

void ChatSamples::messageitem()
{
    const auto row = open<MessageItemData>("messageitem");
    row->Text->setText("卡在桥上了");
    row->Date->setText("2026-9-21  14:13:20");
    row->state_lbl->setText("未回复");
}

void ChatSamples::dialogbox()
{
    // The dialog takes a list of messages, each a map with a time and the words; here it is a list
    // of one.
    UIManager::Open("dialogbox", ValueList{ValueMap{{"time", sampleTime},
                                                    {"msg", "少侠你好，请问遇到了什么问题？"}}});
}

void ChatSamples::gmchatitem()
{
    float y = 0;
    open<GMChatItemData>("gmchatitem")
        ->SetData({{"time", sampleTime}, {"msg", "少侠你好！"}}, 0, y);
}
