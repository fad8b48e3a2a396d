/*
 * Acts on the windows, alerts, questions and window numbers that the server sends. NpcTalkWindow
 * and processSevenDayWindown choose by number what to open or to note, while Process_ALERT_NOTIFY
 * and CheckPLAYERTalk use bigEventIn to find texts about big events. CheckPLAYERTalk leaves the
 * link and the seed of its question in PkLeftEvent and PKSeed, where OnPKConfirmResult finds them
 * once the player agrees. There is room for one question, so a later one replaces both.
 */
#include "actors/hero/player3d_main.h"
#include "config/table_text.h"
#include "core/ask_game.h"
#include "core/events/event_ids.h"
#include "core/global.h"
#include "core/text/date_text.h"
#include "core/text/format_text.h"
#include "core/text/parse.h"
#include "core/text/players_words.h"
#include "core/text/string_helper.h"
#include "core/time/answer_slot.h"
#include "economy/purchase/npc_purchase.h"
#include "engine/assets/resource.h"
#include "main_screen/controller/ui_msg_receive.h"
#include "main_screen/mini_map/little_map_data.h"
#include "net/inter_client.h"
#include "protocol/records/character.h"
#include "settings/big_event/big_new_icon_logic.h"
#include "settings/big_event/marked_notices.h"
#include "social/barrage/barrage_logic.h"
#include "social/chat/chat_message.h"
#include "tasks/xml_data_parse.h"
#include "ui/dialog/system_dialog.h"
#include "ui/panels/ui_manager.h"
#include "world/map/current_map.h"
#include "world/map/display_map.h"

#include <fmt/format.h>

namespace {

constexpr const char* statisticsPanel = "fbstatistics";

// Returns the text without its mark if it tells of a big event and the player has begun to play.
// Behind "[name]" the mark doesn't count, as it may stand in somebody's name.
std::optional<Text> bigEventIn(const Text& text)
{
    constexpr const char* mark = "<HDTS>";
    // Without "[name]" find returns npos, and substr then takes the whole text. "<HDTS>Hunt
    // [name]" counts as an event, "[name] <HDTS>" doesn't.
    if (!world::self() || world::self()->mLevel < 2 ||
        text.substr(0, text.find("[name]")).find(mark) == Text::npos)
        return {};
    return replaceAll(text, mark, "");
}

void showDungeonStatistics(const Value& figures)
{
    UIManager::Close("bqmenu");
    if (DisplayMap::mTarget)
        DisplayMap::mTarget->dropOrders();
    XmlDataParse::BeginPickUp = true;
    UIManager::Open(statisticsPanel, figures);
}

void showNpcOffer(const Ref<Node>& parent, const Text& item)
{
    // Earlier offers are closed first, so that only the new one remains under this parent.
    for (const Ref<BuyPlugs>& former : parent->allBelow<BuyPlugs>())
        former->Close_Click();
    if (const Ref<Node> panel = builtin<Node>("GameController/Blueprint/BuyVIPPanel/BuyPanel"))
        Global::AddWidget<BuyPlugs>(parent, panel)->SetID(item);
}

auto countCharacters(std::string_view text)
{
    // Counts the characters of UTF-8 by leaving out the bytes that continue one, which have the
    // form 10xxxxxx. The two bytes C3 A9 of "é" count as 1.
    return std::ranges::count_if(text, [](char byte) { return (byte & 0xC0) != 0x80; });
}

// Shows the talk of an NPC far away: "[far_npc:name_id]{...}", with any kind of brackets around the
// head. Further on in a text the mark may stand in somebody's name, and doesn't count.
void showFarNpcTalk(const Text& talk)
{
    // In "[far_npc:Guard_345]{hi}" the brace is at 19. The head gives "Guard" and "345]", from
    // which 345 is left once the bracket is removed, and the talk passed on is "{hi}".
    const size_t content = talk.find('{');
    if (content == Text::npos)
        return;
    Text head = talk.substr(0, content);
    std::erase_if(head, [](char c) { return c == ' ' || c == '\n' || c == '\r' || c == '\t'; });
    const size_t mark = head.find("far_npc");
    // One character may stand before the mark, which is the opening bracket. Characters are
    // counted and not bytes, because a full-width bracket takes three bytes in UTF-8. Blanks are
    // already gone, so "[ far_npc" is found too.
    if (mark == Text::npos || countCharacters(head.substr(0, mark)) > 1)
        return;
    const List<Text> npc = TableText::entries(TableText::entries(head, ':')[1], '_');
    XmlDataParse::mInstance->GetTalkData(npc[0], talk.substr(content),
                                         BQUtil::ParseUInt(StringHelper::RemoveNotNumber(npc[1])));
}

void finishEntering(const Ref<Node>& hideButton)
{
    // Set before the message goes out, so that its receivers already see the game as entered. From
    // now on a gain of power is animated as well.
    Global::mInterClient->isEnterGameOver = true;
    MsgDispatch::SendMsg(LocalMsgType::ENTER_GAME_OVER);
    if (!Global::IsDemo() || !hideButton)
        return;
    hideButton->setActive(true);
    hideButton->component<Sprite>()->setSpriteName("img_zjmbxs1");
    hideButton->component<Sprite>()->fitToPixels();
}

}

void UIMsgReceive::NpcTalkWindow(const ValueMap& window)
{
    enum { Dungeons = 1, Toast = 3, Wines = 4, RechargeActivities = 40, Statistics = 61 };
    enum { Friends = 63, NpcOffer = 69, Killer = 2000 };
    enum { Open = 0, Close = 10 };
    // A window without a "talkid" counts as Open, as that is 0 too.
    const auto talk = window.get("talkid", 0).to<int32_t>();
    switch (window.at("windowid").to<int32_t>()) {
    case Dungeons: return UIManager::Open("dungeonspanel", window);
    case Toast:
        if (!UIManager::IsPanelDisplay("toastpanel"))  // an open panel hears the news itself
            UIManager::Open("toastpanel", window);
        return;
    case Wines:
        if (!UIManager::IsPanelDisplay("winepanel"))
            UIManager::Open("winepanel", window);
        return;
    case Friends: return MsgDispatch::SendMsg("RecommendFriendData", window, true);
    case Killer: WhoKillMe = window.at("msg").to<Text>(); return;
    case RechargeActivities:
        if (talk == Open)
            UIManager::Open("rechargeactivitypanel", window);
        return;
    case Statistics:
        if (talk == Open)
            showDungeonStatistics(window.at("msg"));
        else if (talk == Close)
            UIManager::Close(statisticsPanel);
        return;
    case NpcOffer:
        if (talk == Open)
            showNpcOffer(Windows, window.at("msg").to<Text>());
    }
}

void UIMsgReceive::Process_ALERT_NOTIFY(const ValueMap& alert)
{
    // A notice to this player alone most often tells why his last request has failed, so nothing
    // waits for an answer any longer.
    constexpr int32_t announcements = 1000;
    // An alert without a level is taken for an announcement, and so releases nothing.
    const auto lv = alert.get("lv", announcements).to<int32_t>();
    if (lv < announcements)
        AnswerSlot::releaseAll();
    const Value text = alert.get("msg");
    if (!text.is<Text>())
        return;
    const bool isPlayers =
        LogicLibrary::BarrageLogic::isBarrage(lv, alert.get("flags", 0).to<int32_t>());
    // The words of a player are never searched for the mark, so nobody can start a big event by
    // typing it.
    const auto event = isPlayers ? std::nullopt : bigEventIn(text.exact<Text>());
    if (event)
        startRoutine(WaitSendHDTS(*event));
    else if (_ChatMessage)
        _ChatMessage->ShowSystemMessage(alert);
}

// The text is taken by value because the routine goes on after its caller has returned. While
// loadController is set, it waits two seconds before the panel opens.
Routine UIMsgReceive::WaitSendHDTS(Text text)
{
    co_await seconds(loadController ? 2 : 0);
    HDTSData::HDTSSeed = -1;
    ModelManager::Get<LogicLibrary::BigNewIconLogic>()->OpenHDTSPanel(text);
}

// A question has the form "title#text#left button#link of the right button#right button".
void UIMsgReceive::CheckPLAYERTalk(const ValueMap& talk)
{
    // Every entry is tried, and before the checks below, so a far NPC can talk even if the message
    // holds no question.
    for (const Value& entry : talk.values())
        showFarNpcTalk(textOf(entry));

    const auto question = bigEventIn(textOf(talk.get("msg")));
    if (!HDTSData::RecPKHDTS || !question)
        return;
    // "Duel#Will you fight?#No#link#Yes" gives the title "Duel", the buttons "No" and "Yes", and
    // "link" for PkLeftEvent.
    const List<Text> parts = fieldsWithWords(*question, 5);
    const auto tip = make<TipParam>();
    tip->Title = parts[0];
    tip->Text = parts[1];
    tip->LButtonFont = parts[2];
    tip->RButtonFont = parts[4];
    tip->RCallBack = {this, &UIMsgReceive::OnPKConfirmResult};
    // In spite of its name this is the link of the right button, which OnPKConfirmResult follows.
    PkLeftEvent = parts[3];
    PKSeed = talk.at("seed").to<int32_t>();
    // A dead hero keeps his open panels.
    if (DisplayMap::mTarget && !DisplayMap::mTarget->isDie)
        UIManager::CloseAll();
    showDialog(tip);
}

void UIMsgReceive::OnPKConfirmResult()
{
    XmlDataParse::mInstance->ParseLinkText(PkLeftEvent, "", false, PKSeed);
}

void UIMsgReceive::processSevenDayWindown(int32_t windowId)
{
    enum { ActivationCode = 100, FirstOffer = 200, SecondOffer = 201, MoreGuides = 500 };
    enum { LeaveServer = 10000, Entered = 10102, Rename = 3000000 };
    enum { UnusedMillion = 1, MoviesMillion = 2 };
    if (!Global::mInterClient)
        return;
    // Each case returns, so only numbers that aren't listed get to the division below.
    switch (windowId) {
    case ActivationCode: DisplayMap::ShowJHM = true; return;
    case FirstOffer:
    case SecondOffer: DisplayMap::HCorZYZ = windowId; return;
    case MoreGuides: return Game::runLink("event:local_guide_more");
    case LeaveServer: return littleMap->SetLeaveServerBtnState(true);
    case Entered: return finishEntering(hideUIBtn);
    case Rename: return MsgDispatch::SendMsg(LocalMsgType::CHANGE_NAME, world::self(), true);
    }
    // The division drops the rest: 2000015 gives 2 and plays "movie2000015", 1000007 gives 1 and
    // does nothing, and 305 gives 0 and opens a panel. Rename lies in the third million, but has
    // been dealt with above.
    if (const int32_t million = windowId / 1'000'000; million == MoviesMillion)
        MsgDispatch::SendMsg(LocalMsgType::PLAY_GAME_MOVIE, fmt::format("movie{}", windowId));
    else if (million != UnusedMillion)
        startRoutine(WaitOpenPanel(windowId));
}

Text UIMsgReceive::GetTodayString()
{
    return todayText();
}
