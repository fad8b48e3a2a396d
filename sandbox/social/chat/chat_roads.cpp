/*
 * Plays a player's way through chat, mail and support, by touching widgets and checking the words
 * and states that follow. ChatRoad keeps one panel open through write, speak and shout, so each
 * starts where the last one ended. Its small helpers look up the open panel anew at each call,
 * which lets a waiting check see rows that come later. Some steps reach behind the screen: they
 * feed raw input, make a web request fail, or let a game master speak.
 */
#include "sandbox/social/chat/chat_roads.h"

#include "core/global.h"
#include "core/helpers/file_helper.h"
#include "engine/platform/device.h"
#include "engine/platform/input.h"
#include "engine/platform/text_entry.h"
#include "engine/widgets/controls.h"
#include "protocol/records/chat.h"
#include "sandbox/items/belongings_server.h"
#include "sandbox/social/chat/chat_server.h"
#include "sandbox/social/voice/file_microphone.h"
#include "sandbox/tour/finger.h"
#include "sandbox/world.h"
#include "social/chat_panel/chat_item_data.h"
#include "social/chat_panel/chat_panel_data.h"
#include "social/chat_panel/chat_panel_logic.h"
#include "social/voice/voice_controller.h"
#include "ui/panels/ui_manager.h"

namespace sandbox {

static Ref<ChatPanelData> openChatPanel()
{
    return findNode("UI")->below<ChatPanelData>();
}

// Needs at least one row, as it takes the last one.
static Ref<ChatItemData> newestChatRow()
{
    return openChatPanel()->GetLogic<LogicLibrary::ChatPanelLogic>()->mRows.back();
}

// Taps a widget that is at hand as a node instead of by name. Press and release fall in different
// frames, so that the widget meets them one after the other.
static Routine touch(Ref<Node> widget)
{
    Finger::touch(widget, Phase::Began);
    co_await nextFrame();
    Finger::touch(widget, Phase::Ended);
}

Routine ChatRoad::travel()
{
    co_await enterAsVeteran();
    co_await tap("ChatButton");
    co_await write();
    co_await speak();
    co_await shout();
}

// Writes a line with the three ways to enter words: an input method, which makes characters of
// letters, the clipboard, and the pickers.
Routine ChatRoad::write()
{
    co_await tap("chatpanel/tab1");
    co_await tap("mInputMsg");
    // The unfinished letters, as an input method shows them; 8 is the length of the text.
    TextEntry::compose({"yi'qi'qu", 8});
    co_await picture("composing");
    // The composition is emptied before the finished characters arrive, so that none of its
    // letters stay in the field.
    TextEntry::compose({});
    Input::feed(TypedText{"一起去"});
    // The text ends in a line break, but the value expected below has none, so pasting has to drop
    // it.
    Device::setClipboard("狼王的洞穴\n");
    // Control is held around V and then released, so that later keys do not count as shortcuts.
    Input::feed(KeyChange{Key::LeftControl, true});
    co_await press(Key::V);
    Input::feed(KeyChange{Key::LeftControl, false});
    co_await expect("the words",
                    [] { return openChatPanel()->mInputMsg->value() == "一起去狼王的洞穴"; });
    co_await tap("chatpanel/pick");
    co_await tap("face2/mBiaoQing");
    co_await picture("emoticons");
    co_await tap("mSmileContent/bag");
    co_await picture("items");
    co_await tap("mSmileContent/pets");
    co_await picture("pets");
    co_await tap("mSlaveParent/ground");
    co_await tap("chatpanel/send");
    co_await expect("an empty input", [] { return openChatPanel()->mInputMsg->value().empty(); });
    co_await picture("world");
}

Routine ChatRoad::speak()
{
    // Plugged in before the button is pressed, so that the recorded bytes are known and can be
    // compared below.
    FileMicrophone::plugIn();
    co_await tap("mIconType");
    // The node is kept because the release must reach the same button as the press. The two real
    // seconds between them are the time of speaking.
    const Ref<Node> button = Finger::reachable("chatpanel/speak");
    Finger::touch(button, Phase::Began);
    co_await realSeconds(2);
    co_await picture("recording");
    Finger::touch(button, Phase::Ended);
    co_await expect("a voice line", [] { return newestChatRow()->isSoundMsg; });

    const Text key = newestChatRow()->soundKey;
    co_await picture("voice");
    co_await touch(newestChatRow()->mMsg_Bg->node());
    // The key must be listed as downloaded, the local file must hold the microphone's very bytes,
    // and the row must be playing, all at the same moment.
    co_await expect("the voice, fetched and playing", [&] {
        return VoiceController::record_download_list.contains(key) &&
               FileHelper::ReadBytes(VoiceController::GetLocalSoundPath(key)) ==
                   FileMicrophone::recording() &&
               newestChatRow()->mPlayingSound;
    });
}

Routine ChatRoad::shout()
{
    co_await tap("chatpanel/filter");
    co_await tap("objContent/near");
    co_await picture("filter");
    co_await tap("objContent/ok");

    co_await tap("chatpanel/horn");
    co_await type("labapanel/mInput", "今晚八点讨伐狼王，来者不拒");
    co_await tap("labapanel/pick");
    co_await tap("labapanel/face7/mBiaoQing");
    co_await picture("horn");
    co_await tap("labapanel/send");
    co_await tap("slideOut");
    co_await see("mMsgLab", "讨伐狼王");

    constexpr int32_t wedding = 18;
    // Opened directly, since no wedding is held on this road.
    UIManager::Open("barrageeditpanel", wedding);
    co_await type("editorInput", "白头偕老！");
    co_await picture("barrage");
    co_await tap("sendBarrage_btn");
    co_await see("barragePanel/Barrage", "白头偕老");
    // Lets the barrage travel for a while, so that the picture shows it on its way.
    co_await realSeconds(2);
    co_await picture("flying");
}

Routine MailRoad::travel()
{
    constexpr int32_t pill = 4001;
    co_await enterAsVeteran();
    // Read from the server's belongings before the mail is emptied. The mail must then add exactly
    // three pills to whatever the role has.
    const int64_t pills = player().role->state<Belongings>().count(pill);
    co_await see("mEmailCount", "3");
    co_await tap("mEmailIcon");
    co_await see("emailpanel/mContent", "一点薄礼");
    co_await picture("read");
    co_await tap("mRecieveBtn");
    co_await expect("the pills",
                    [&] { return player().role->state<Belongings>().count(pill) == pills + 3; });
    co_await picture("taken");
    co_await tap("mDeleteBtn");
    co_await seeGone("mTtemParent/开服贺礼");

    // This mail has not been emptied, so deleting it asks first. The answer 取消 keeps it, and the
    // two buttons for all mails then deal with it.
    co_await see("emailpanel/mContent", "淬炼");
    co_await tap("mDeleteBtn");
    co_await picture("question");
    co_await tap("取消");
    co_await tap("takeAll_btn");
    co_await tap("deleteAll_btn");
    // One mail is still there after deleteAll_btn. It is deleted on its own, and only then is the
    // page empty.
    co_await see("emailpanel/mContent", "江湖路远");
    co_await tap("mDeleteBtn");
    co_await see("暂时没有邮件");
    co_await picture("empty");
}

Routine SupportRoad::travel()
{
    co_await enterAsVeteran();
    co_await tap("mEmailIcon");
    co_await tap("客服");
    co_await see("mKefuContact", "客服时间");
    co_await tap("Item3");
    // The title holds a space and an &, which must come back unchanged in the list of tickets.
    co_await type("BiaoTi", "卡在桥上 & 下不来");
    co_await type("NeiRong", "我在新手村的桥上走不动了，重新登录也没有用。");
    co_await picture("written");

    // The error is announced as allowed before the service is told to fail, so that the failure
    // does not end the road.
    allowError("/ticket");
    world().web.spoil("/ticket", WebService::Trouble::Fails);
    co_await tap("submit_btn");
    co_await see("提交失败，请重试");
    // Nothing is typed again, so the form must have kept its words through the failed try.
    co_await tap("submit_btn");
    co_await see("ItemParent/Text", "卡在桥上 & 下不来");
    co_await see("state_lbl", "未回复");

    // Leaving the page and coming back brings the ticket up again, now with its answer.
    co_await tap("邮件");
    co_await tap("客服");
    co_await tap("我的问题");
    co_await see("mReply", "已经处理");
    co_await picture("answered");
    co_await tap("mHuiFuPanel/remove");
    co_await seeGone("ItemParent/Text");
    UIManager::CloseAll();
    co_await talkWithGameMaster();
}

Routine SupportRoad::talkWithGameMaster()
{
    // The game master speaks first, which brings the button that the player taps next.
    ChatServer::speakAsGameMaster(player(), "少侠你好，请问桥上的问题解决了吗？");
    co_await tap("mGmBtn");
    co_await type("dialogbox/mInput", "还有一把剑不见了");
    co_await tap("sendMsg_btn");
    co_await see("收到，我这就去查，请稍候。");
    co_await picture("game-master");
    // scale_btn only folds the talk away, and mGmBtn brings it back. close_btn ends it, and the
    // button goes too.
    co_await tap("scale_btn");
    co_await tap("mGmBtn");
    co_await tap("dialogbox/close_btn");
    co_await seeGone("mGmBtn");
}

}
