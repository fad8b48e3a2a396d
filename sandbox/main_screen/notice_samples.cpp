/*
 * Opens the panels and rows of the notice area one by one and fills them by hand, with no server
 * to send anything. Some samples go through the panel's own methods, such as InitMsg or InitData.
 * Others set active flags and texts directly, where the game would do so on an event. The two
 * little chats share one helper, as they differ just in the panel that is opened.
 */
#include "sandbox/main_screen/notice_samples.h"

#include "engine/widgets/label.h"
#include "engine/widgets/list.h"
#include "main_screen/notice_board/announcement_page.h"
#include "main_screen/notice_board/notice_board.h"
#include "main_screen/notify/little_chat.h"
#include "main_screen/notify/main_panel_icon_notify.h"
#include "main_screen/tips/activity_tips.h"
#include "main_screen/tips/friendly_tips_panel_data.h"
#include "main_screen/tips/top_tips.h"
#include "social/chat/chat_message.h"
#include "social/horn/chat_horn_item_data.h"
#include "ui/kit/show_rows.h"

// Switches on parts that would otherwise wait for an event, so that the sample shows the bar at
// its fullest.
static void showAllIcons(const Ref<MainPanelIconNotify>& bar)
{
    for (const Ref<Node>& icon : bar->otherGrid->node()->children())
        icon->setActive(true);
    bar->mEmailCount->setText("3");
    bar->cNotifySlaveState(30);
    // The layout comes after the icons are switched on, so that all of them get a place.
    bar->Reposition();
    const auto box = bar->node()->below<LittleChatPanelData>();
    for (const Ref<Node>& part :
         {box->tokenFuLi_btn, box->NPCTalkButton, box->onlineRedPackage_btn})
        part->setActive(true);
    int32_t channel = 0;
    for (const auto& row : box->node()->allBelow<ChatMessageChatText>(true)) {
        row->node()->setActive(true);
        // The channel is counted up before use, so the first row gets 1, the second 2 and so on,
        // and each row shows a different one.
        row->init({}, {}, ++channel, "狼王已在洞窟深处现身，速往讨伐！", false, true);
    }
    // The rows are laid out once they are active and have their words.
    box->messTable->reposition();
}

void NoticeSamples::littlechat()
{
    showAllIcons(open<MainPanelIconNotify>("littlechat"));
}

void NoticeSamples::littlechatpc()
{
    showAllIcons(open<MainPanelIconNotify>("littlechatpc"));
}

// The strip takes its message as pairs of key and value, so both keys must be spelt as InitMsg
// reads them.
void NoticeSamples::chathorn()
{
    const Ref<Node> strip = openPanel("chathorn");
    strip->setActive(true);
    strip->component<ChatHornItemData>()->InitMsg(
        {{"playerName", "沈听潮"}, {"msg", "今晚八点讨伐狼王，还差两位，来者不拒！"}});
}

// The words carry a colour and a link, so the sample also shows how the tip treats markup.
void NoticeSamples::activitytips()
{
    open<ActivityTips>("activitytips")
        ->AddAcitivityTips(
            "<font color='#7fd4ff'>狼王</font>已在洞窟深处现身[url=event:local_openui_boss]");
}

void NoticeSamples::topanchor()
{
    const Ref<Node> bar = openPanel("topanchor");
    // The two tips are moved apart, one up to 100 and one down to -40, so that both can be seen
    // together.
    bar->findBelow("TopTips")->setLocalPosition({0, 100, 0});
    bar->find("BOOSSPK")->setLocalPosition({0, -40, 0});
    bar->find("BOOSSPK")->setActive(true);
    const auto tips = bar->below<TopTips>(true);
    tips->node()->setActive(true);
    // The tip is made active before it gets its data, here a count-down from 45 seconds.
    tips->InitData({{"key", TopTips::BossComes}, {"second", 45}});
    tips->ShowPKTip();
}

void NoticeSamples::friendlytipspanel()
{
    const auto tips = open<FriendlyTipsPanelData>("friendlytipspanel");
    tips->setEnabled(false);  // Without a player, the panel would close itself.
    tips->G_Panel->setActive(true);
    // Makes a row from the blueprint for each of the keys 1 to 4. The words are the same in each,
    // so the rows differ by their key alone.
    showRows(tips->mItemGrid, tips->G_ItemBlueprint, List<int32_t>{1, 2, 3, 4},
             [](FriendlyTipsItemData& item, int32_t key) { item.InitData(key, "今日还有3次"); });
}

// The same row as in the panel above, with the first of its keys, but opened alone.
void NoticeSamples::friendlytipsitem()
{
    open<FriendlyTipsItemData>("friendlytipsitem")->InitData(1, "今日还有3次");
}

// Just the title and the kind are set, and the kind is a text, not a number. The other fields keep
// their defaults.
void NoticeSamples::bullentinrow()
{
    const auto notice = make<BullentinData>();
    notice->Title = "新区今日开启";
    notice->Tpye = "1";
    const auto row = open<BullebtinBlueprint>("bullentinrow");
    row->SetData(row->node(), notice, 0);
}

// The text is set on the label directly. Its colour tag isn't closed, so it holds to the end of
// the line.
void NoticeSamples::bullentinlabel()
{
    open<BullentinLabel>("bullentinlabel")
        ->mContent->setText("[fff3d6]本次维护预计两小时，请各位侠士提前下线。");
}
