/*
 * Runs the lottery wheel between two partners. Talk messages from the game server open the panel,
 * update the count and bring the prize, while the web service decides the draw. A tap sends a
 * signed request; a valid win turns the pointer, and after the turn stopAtPrize asks the game
 * server for the prize, which ShowPrize displays. The running flag spans this whole path and
 * blocks further draws.
 */
#include "activities/web_lottery/web_lottery.h"

#include "activities/web_lottery/lottery_service.h"
#include "actors/events/event_fields.h"
#include "assets/net_load_data.h"
#include "core/global.h"
#include "core/text/format_text.h"
#include "core/text/json.h"
#include "core/text/parse.h"
#include "core/text/query.h"
#include "core/text/string_helper.h"
#include "engine/animation/tween.h"
#include "items/cells/item_cells.h"
#include "net/inter_client.h"
#include "protocol/inter_protocol.h"
#include "protocol/records/character.h"
#include "ui/assets/ui_texture_manager.h"
#include "ui/kit/common_picture.h"
#include "ui/panels/ui_manager.h"
#include "world/map/current_map.h"
#include "world/map/display_map.h"

using ChouJiang::ChouJiangHelper;

// The panel says "100" when it starts, "101" for help and "102" to ask for a prize; after sharing
// it sends the words that open has stored.
static void talkToWheel(const Text& words)
{
    Global::mInterClient->IconTalk("luckwheel", "", words);
}

void ChouJiangPanel::onCreate()
{
    listen(InterMsg::InterProtocol::cResNPCTalkWindow, &ChouJiangPanel::onTalk);
    mContent->setActive(false);
    mJieGuo->setActive(false);
    mShareButton->setActive(false);
}

void ChouJiangPanel::onStart()
{
    lamps.start(blink());
    talkToWheel("100");
}

// If a draw is under way, the player may have won already, so this asks for his prize.
void ChouJiangPanel::onDestroy()
{
    if (running)
        talkToWheel("102");
}

void ChouJiangPanel::onTalk(const ValueMap& talk)
{
    constexpr int32_t lottery = 60;
    enum { Wheel = 1, Count = 2, Prize = 10 };
    const EventFields fields(talk);
    // Only the part before the first question mark is used. From "pic_3_text_200?x" the wheel
    // message takes the four parts pic, 3, text and 200.
    const List<Text> words = StringHelper::SplitString(fields.text("msg"), '?');
    if (fields.number("windowid") != lottery || words.empty())
        return;
    switch (fields.number("talkid")) {
    case Wheel: return open(StringHelper::SplitString(words[0], '_'));
    case Count: return mCountText->setText(words[0]);
    case Prize: return ShowPrize(StringHelper::SplitString(words[0], '_'));
    default: return;
    }
}

// The parts of `news` are the picture of the prizes, how many draws are left, what sharing brings,
// and what to tell the server after it.
void ChouJiangPanel::open(const List<Text>& news)
{
    if (news.empty())
        return;
    // Later parts may be missing. Their labels then keep their text, and without a fourth part the
    // share button stays as it was.
    if (news.size() > 1)
        mCountText->setText(news[1]);
    if (news.size() > 2)
        mShareText->setText(news[2]);
    if (news.size() > 3) {
        mShareEvent = news[3];
        mShareButton->setActive(true);
    }
    showCommonPicture(mRewardTexture, news[0]);
    StartOk();
}

void ChouJiangPanel::StartOk()
{
    mContent->setActive(true);
    reloading.start(reload());
}

// Each group of lamps is lit for a quarter of a second in turn. The loop has no end of its own.
Routine ChouJiangPanel::blink()
{
    constexpr double interval = 0.25;
    for (bool isFirst = true;; isFirst = !isFirst) {
        for (const Ref<Sprite>& lamp : mDengList1)
            lamp->setAlpha(isFirst ? 1 : 0);
        for (const Ref<Sprite>& lamp : mDengList2)
            lamp->setAlpha(isFirst ? 0 : 1);
        co_await seconds(interval);
    }
}

Routine ChouJiangPanel::reload()
{
    constexpr double interval = 30;
    for (;;) {
        loadWins();
        co_await seconds(interval);
    }
}

void ChouJiangPanel::loadWins()
{
    const Text name = world::self()->mName, account = DisplayMap::mLoginName;
    Global::netload->LoadUrl(ChouJiangHelper::URL_NEW(), {this, [this](const Value& wins) {
                                                              mRightUpText->setText(textOf(wins));
                                                          }});
    Global::netload->LoadUrl(
        withQuery(ChouJiangHelper::URL_MY(), {{"account", account}, {"playername", name}}),
        {this, &ChouJiangPanel::ownWins});
}

void ChouJiangPanel::ownWins(const Value& reply)
{
    const JsonData wins = parseJsonObject(textOf(reply));
    // A reply that can't be parsed or has no list of records leaves the earlier text standing.
    const Value records = wins ? wins.exact<ValueMap>().get("record") : Value();
    if (!records.is<ValueList>())
        return;
    Text lines;
    for (const JsonData& win : records.exact<ValueList>())
        lines += BQJsonUtil::GetString(win, "time") + BQJsonUtil::GetString(win, "msg") + '\n';
    mRightDownText->setText(lines);
}

void ChouJiangPanel::OnChouJiangClick()
{
    if (running)
        return Global::Alert("C_J_P_11301", true);
    running = true;
    // The time stamp is read once, because the value sent as tstamp must be the one that was
    // signed.
    const Text account = DisplayMap::mLoginName, name = world::self()->mName,
               zone = DisplayMap::mServerId, stamp = ChouJiangHelper::GetTimeStamp();
    Global::netload->LoadUrl(
        withQuery(ChouJiangHelper::URL_CJ(),
                  {{"account", account},
                   {"playername", name},
                   {"zoneid", zone},
                   {"tstamp", stamp},
                   {"sign", ChouJiangHelper::sign({account, name, zone, stamp})}}),
        {this, &ChouJiangPanel::drawn});
}

void ChouJiangPanel::drawn(const Value& reply)
{
    constexpr int32_t noAnswer = -1, refused = 0, alreadyDrawn = 1, won = 2;
    constexpr int32_t places = 12, wholeTurns = 4;
    constexpr float duration = 6;
    const JsonData result = parseJsonObject(textOf(reply));
    // A reply without a code counts as noAnswer, not as a refusal, so the prize is still asked for
    // below.
    const int32_t code = BQJsonUtil::GetInt(result, "code", noAnswer);
    if (code == alreadyDrawn)
        return fail(Global::TIP_ALREADY);
    const int32_t place = BQJsonUtil::GetInt(result, "id");
    if (code != won || !isWithin(place, 1, places)) {
        // Nobody knows whether the draw took place. If it has won a prize, the server gives it upon
        // this.
        if (code != refused)
            talkToWheel("102");
        return fail(Global::TIP_ERROE);
    }
    // Twelve places lie 30 degrees apart. Place 1 turns the pointer by -1440 degrees, four whole
    // turns; place 4 adds 90 and gives -1530.
    const float angle = float(place - 1) * 360 / places;
    Tweens::rotate(mPointer, {0, 0, -(wholeTurns * 360 + angle)}, duration, true)
        ->ease(Ease::InOutSine);
    // Half a second after the pointer has come to rest.
    turning.after(duration + 0.5, {this, &ChouJiangPanel::stopAtPrize});
}

// Frees the wheel for another try. After a valid win that is left to ShowPrize, so a tap during
// the turn is turned away.
void ChouJiangPanel::fail(const Text& notice)
{
    running = false;
    Global::Alert(notice, false);
}

void ChouJiangPanel::stopAtPrize()
{
    loadWins();
    talkToWheel("102");
}

void ChouJiangPanel::ShowPrize(const List<Text>& prize)
{
    running = false;
    mJieGuo->setActive(true);
    // The parts are the item's type and its number. With fewer the result still opens, but the
    // item isn't updated.
    if (prize.size() >= 2)
        showItem(mItem, BQUtil::ParseInt(prize[0]), BQUtil::ParseInt(prize[1]));
}

void ChouJiangPanel::OnHelpClick()
{
    talkToWheel("101");
}

void ChouJiangPanel::OnQueDing()
{
    mJieGuo->setActive(false);
}

void ChouJiangPanel::OnFenxiang() {}

void ChouJiangPanel::shareCallBack(bool successful)
{
    if (successful)
        talkToWheel(mShareEvent);
}

void ChouJiangPanel::Close()
{
    UIManager::Close("choujiangpanel");
}
