/*
 * Runs the fight's display from events. begin() fills in both fighters, hides the main screen and
 * starts two counts, one to the first blow and one for the whole fight; onFrame() then follows
 * their health. Leaving the map goes through leave() to end(), and the next loaded map lets
 * reopenArena() bring the arena's page back. Whether a fight is on is read from ControlShow alone,
 * so its visibility is state and not just looks.
 */
#include "pvp/arena/arena_fight_data.h"

#include "core/events/event_ids.h"
#include "core/global.h"
#include "core/text/string_helper.h"
#include "engine/animation/tween.h"
#include "main_screen/root/controller_show_ui_fun.h"
#include "messages/Arena.h"
#include "protocol/inter_protocol.h"
#include "protocol/records/character.h"
#include "protocol/records/map.h"
#include "settings/functions/system_open_util.h"
#include "tasks/xml_data_parse.h"
#include "ui/panels/ui_manager.h"
#include "world/map/current_map.h"

void ArenaVsItem::show(const Fighter& fighter)
{
    Icon->setSpriteName(Global::GetJobHeadIconName(fighter.gender, fighter.job));
    IconBg->setSpriteName(Global::GetPlayerHeadIconBgName(fighter.frame));
    Name->setText(StringHelper::GetShortName(fighter.name));
    Job->setText(Global::GetJobString(fighter.job));
    showLevel(fighter.level);
    Power->setText(std::to_string(fighter.power));
    HP->setFillAmount(1);
}

void ArenaVsItem::showLevel(int32_t level)
{
    Level->setText(level > 0 ? Global::GetTotalLevelString(level) : "");
}

void ArenaVsItem::showHealth(int64_t health, int64_t full)
{
    // A full health of 0 leaves the bar as it is and avoids the division. Otherwise 30 of 120
    // fills a quarter.
    if (full > 0)
        HP->setFillAmount(float(double(health) / double(full)));
}

void ArenaFightData::onCreate()
{
    constexpr int32_t arenaWindow = 39;
    listen(arenaWindow, 8, &ArenaFightData::begin);
    listen(InterMsg::InterProtocol::cNotifyMapLeave, &ArenaFightData::leave);
    listen(LocalMsgType::END_MAP_LOADING, &ArenaFightData::reopenArena);
    listen(LocalMsgType::ResetGameData, &ArenaFightData::end);
    listen("ControllerShowUIFun", &ArenaFightData::giveWay);
    // Hidden means that no fight is on, so the handlers above that test isFighting() do nothing
    // until begin().
    ControlShow->setActive(false);
}

void ArenaFightData::begin(const Ref<Arena::Msg_S_C_Arena_Answer_Battle_Info>& info)
{
    constexpr int32_t secondsToTheFirstBlow = 4;
    UIManager::CloseAll();
    // reopenArena() compares this with the map on which the player arrives after the fight.
    calledFrom = world::map()->mLastMap_ID;
    foeId = uint32_t(info->nID);
    // The level isn't filled in here, so it is 0 and its label stays blank until onFrame() finds
    // the foe's record on the map.
    foe->show({.name = info->strTargetName,
               .gender = info->nGender,
               .job = info->nJob,
               .frame = info->nHeadBackground,
               .power = info->nAllce});
    const InterMsg::InterCharacter& self = *world::self();
    hero->show({.name = self.mName,
                .gender = self.mGender,
                .job = self.mJob,
                .frame = self.GetFashionIconBg(),
                .level = self.mLevel,
                .power = self.mAllce});

    ControlShow->setActive(true);
    showMainScreen(false);
    // The lock holds until end() lifts it, so every way out of the fight must pass there.
    XmlDataParse::mInstance->LockMouseClickMove = true;
    mLeaveButton->setActive(true);
    clock.start(info->nRemainTime, fubenTime, {this, [this] { mLeaveButton->setActive(false); }});
    timerBg->setActive(true);
    firstBlow.start(secondsToTheFirstBlow, {this, &ArenaFightData::countToTheFirstBlow},
                    {this, [this] {
                         timerBg->setActive(false);
                         MsgDispatch::SendMsg("hook", true, true);
                     }});
}

void ArenaFightData::countToTheFirstBlow(int32_t left)
{
    // Zero gets no picture; the callback at the end hides the timer instead.
    if (left < 1)
        return;
    Timer->setSpriteName("countdown" + std::to_string(left));
    Timer->fitToPixels();
    // Each number starts at four times its size and shrinks to normal in a tenth of a second.
    Timer->node()->setLocalScale(Vec3(4, 4, 4));
    Tweens::scale(Timer->node(), Vec3(1, 1, 1), 0.1f);
}

void ArenaFightData::onFrame()
{
    if (!isFighting())
        return;
    const InterMsg::InterCharacter& self = *world::self();
    hero->showHealth(self.mHp, self.mMaxHp);
    // The foe's record may be absent. His level and health then keep the values last shown.
    if (const auto record = world::record(foeId)) {
        foe->showLevel(record->mLevel);
        foe->showHealth(record->mHp, record->mMaxHp);
    }
}

void ArenaFightData::ClickLeaveButton()
{
    // The display isn't closed here. That follows in leave(), once the hero leaves the map.
    MsgDispatch::SendMsg("littleMap_ClickLeaveButton", {}, true);
}

void ArenaFightData::leave()
{
    if (!isFighting())
        return;
    end();
    // This must come after end(), which clears the wish.
    wantsArena = true;
}

// A script may want the whole main screen back during a fight, which goes on.
void ArenaFightData::giveWay(const ControllerShowData& request)
{
    // showMainScreen() sends this same event with the type Arena, so testing for All also keeps
    // the class from reacting to itself.
    if (request.Type != ControllerShowData::EventType::All || !request.Object || !isFighting())
        return;
    // Read before leave(), which stops the count. The message that the count would have sent at
    // its end is then sent here.
    const bool isWaiting = firstBlow.running();
    leave();
    if (isWaiting)
        MsgDispatch::SendMsg("hook", true, true);
}

// Shows the arena's page again after a fight, since the change of maps has closed all panels. If
// the player has gone on to another fight, the page stays closed.
void ArenaFightData::reopenArena()
{
    // The map he came from may itself be a copy map, so returning there counts as being back too.
    const bool isBack = !XmlDataParse::IsInCopyMap() || world::mapId() == calledFrom;
    // The exchange stands first, so the wish is used up by this map even if the page isn't opened.
    if (std::exchange(wantsArena, false) && isBack && !UIManager::IsPanelDisplay("bqmenu"))
        SystemOpenUtil::OpenPanel(FunctionId::arena);
}

// Ends the display of the fight. This also runs at the end of a session, because the main screen
// stays for the next one, whose hero must find it free.
void ArenaFightData::end()
{
    // Cleared before the test, so that a wish left from a finished fight doesn't outlive a reset
    // of the game.
    wantsArena = false;
    if (!isFighting())
        return;
    // Both counts are stopped, lest they go on to change a display that is already closed.
    firstBlow.stop();
    clock.stop();
    ControlShow->setActive(false);
    showMainScreen(true);
    XmlDataParse::mInstance->LockMouseClickMove = false;
}

void ArenaFightData::showMainScreen(bool isShown)
{
    MsgDispatch::SendMsg("ControllerShowUIFun",
                         ControllerShowData{ControllerShowData::EventType::Arena, isShown});
}
