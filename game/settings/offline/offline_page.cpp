/*
 * Runs the page of cards that prolong fighting while the player is away, and the two rolling name
 * lists beside them. LogicStart asks the server for the state, builds the cards and fills the
 * labels. A press on a card sends a request, and either the server's info reply or a change of the
 * used bag place ends the wait. Item changes also redraw the counts and the status. Each slider
 * keeps its own index and shows the name before it, the chosen one and the next.
 */
#include "settings/offline/offline_page.h"

#include "config/json_db.h"
#include "core/global.h"
#include "core/text/format_text.h"
#include "core/text/time_format.h"
#include "core/time/timers.h"
#include "engine/animation/tween.h"
#include "engine/platform/input.h"
#include "engine/templates/furnish.h"
#include "items/cells/pub_item_init_data.h"
#include "items/equip_util.h"
#include "items/item_util.h"
#include "messages/Plugin.h"
#include "net/changed_item.h"
#include "net/inter_client.h"
#include "net/window_reply.h"
#include "protocol/inter_protocol.h"
#include "protocol/records/character.h"
#include "protocol/records/item.h"
#include "protocol/records/skill.h"
#include "tables/handbook_seedeDB.h"
#include "tables/offlineitemDB.h"
#include "tables/worldmapDB.h"

using LogicLibrary::Setting3DOfflineLogic;

void Setting3DOfflineData::onCreate()
{
    pairWith("Setting3DOfflineLogic", "Setting3DOfflineData_Awake");
}

void Setting3DOfflineData::OnUse(const Ref<Node>& button)
{
    LogicOnUse(useButtons.indexOf(button));
}

Setting3DOfflineLogic::Setting3DOfflineLogic() : ViewLogic("Setting3DOfflineData_Awake") {}

void Setting3DOfflineLogic::bind()
{
    Data->LogicStart = {this, &Setting3DOfflineLogic::LogicStart};
    Data->LogicOnUse = {this, &Setting3DOfflineLogic::LogicOnUse};
    Data->LogicOnDestroy = {this, [this] { unlistenAll(); }};
    Data->objContent->setActive(false);
    listen(InterMsg::InterProtocol::cResCommonLuaMsg, &Setting3DOfflineLogic::CommonLuaMsg);
    listen(InterMsg::InterProtocol::cNotifyItemChange, &Setting3DOfflineLogic::OnItemChange);
    listen(InterMsg::InterProtocol::cNotifyStatusChange, &Setting3DOfflineLogic::showStatus);
}

void Setting3DOfflineLogic::LogicStart()
{
    Global::SendLuaMsg("plugin", 105);
    // Each row holds two cards, so row 1 gives cards 0 and 1 and row 2 gives cards 2 and 3.
    // LogicOnUse and the buttons count on this order.
    for (const int32_t key : {1, 2}) {
        const Ref<offlineitemDB> pair = JsonDB::Get_offlineitemDB(key);
        addCard(pair->_id1, pair->_item1);
        addCard(pair->_id2, pair->_item2);
    }
    number1 = ItemUtil::CountItemNumber(hookCardIDs.front());
    showCounts();
    showStatus();
    showPlaces();
    Data->labelShow->setText(Global::GetTip("TIP_SETTING3DOFFLINE_LBLSHOW",
                                            FormatTime2(TimerManager::LXGJTime), Global::LXGJExp));
    Data->labelTip1->setText(Global::GetTip("TIP_OFFLINESETTINGPANEL_TIP1"));
    Data->labelTip2->setText(Global::GetTip("TIP_OFFLINESETTINGPANEL_TIP2"));
    Data->labelTip3->setText(Global::GetTip("TIP_OFFLINESETTINGPANEL_TIP3"));
}

void Setting3DOfflineLogic::showPlaces()
{
    // A kind whose show type is 0 is left out, and a name shared by several kinds is listed once.
    const List<Text> maps, monsters;
    for (const Ref<worldmapDB>& map : JsonDB::worldmapDBDict.values())
        maps.add(map->_mapname);
    for (const Ref<handbook_seedeDB>& kind : JsonDB::handbook_seedeDBDict.values())
        if (kind->_map_show_type != 0 && !monsters.contains(kind->_name))
            monsters.add(kind->_name);
    Data->Maps->show(maps);
    Data->Monsters->show(monsters);
}

void Setting3DOfflineLogic::LogicOnUse(int32_t card)
{
    constexpr int32_t timeCards = 2;
    const auto held = ItemUtil::GetItemInBag(hookCardIDs[card]);
    // The first two cards go to the server even if the bag holds none. Another card that isn't
    // held acts as a click on its icon instead, and no request is begun.
    if (card >= timeCards && !held)
        return icons[card]->On_Click();
    if (!spending.ask())
        return;
    spentPlace = held ? held->mPosition : -1;
    if (card >= timeCards)
        return Global::mInterClient->BagUseItem(held->mPosition, held->mTypeID, 1, 0, 0);
    const auto request = make<Plugin::Msg_C2S_Hook_Notify_Use_Plugin_Item>();
    request->nIndex = card + 1;
    Global::SendLuaMsg("plugin", 102, request);
}

void Setting3DOfflineLogic::CommonLuaMsg(const WindowReply& reply)
{
    constexpr int32_t window = 57;
    if (reply.windowid != window || !reply.msg)
        return;
    Data->objContent->setActive(true);
    // When this gives nothing, the content is shown but the wait and the remaining time stay as
    // they are.
    const auto info = reply.as<Plugin::Msg_S2C_Hook_Send_Info>(window, 2);
    if (!info)
        return;
    spending.answered();
    Data->labelRemainTime->setText(FormatTime(info->nRemainTime));
    // number1 is the count from when the page started, so the finger doesn't follow later changes
    // of the bag. Before that it is -1, which keeps the finger hidden.
    const bool needsACard = number1 == 0 && info->nRemainTime < 1;
    Data->objFingerLeft->node()->setActive(needsACard);
    if (needsACard)
        Data->fingerEffect.show("finger_effect", Data->objFingerLeft);
}

void Setting3DOfflineLogic::OnItemChange(const ChangedItem& change)
{
    if (!change.fromServer || !EquipUtil::IsItemInBag(change.position))
        return;
    if (change.position == spentPlace)
        spending.answered();
    showCounts();
    showStatus();
}

Text Setting3DOfflineLogic::FormatTime(int32_t seconds)
{
    return TimeFormatHelper::Second2Display(std::max(seconds, 0), true, true, true);
}

Text Setting3DOfflineLogic::FormatTime2(int32_t seconds)
{
    // Seconds are cut to whole minutes: 3599 seconds give 59 minutes, and 5400 give 90, shown as 1
    // and 30.
    const int32_t minutes = seconds / 60;
    return minutes < 60 ? std::to_string(minutes) + Global::GetTip("P_S_10284")
                        : Global::GetTip("S_DO_L_11012", minutes / 60, minutes % 60);
}

Text Setting3DOfflineLogic::GetButtonText(int32_t held)
{
    return held != 0 ? Global::GetTip("Use_tip") : Global::GetTip("R_acquire");
}

void Setting3DOfflineLogic::addCard(int32_t typeId, const Text& description)
{
    constexpr Vec3 places[] = {{-350, -140, 0}, {-350, -257, 0}, {152, -140, 0}, {152, -257, 0}};
    // Taken before the id is added, so it is the index of the new card. `places` has four entries,
    // so no more than four cards may be added.
    const int card = hookCardIDs.size();
    Data->labelAddTime[card]->setText(replaceAll(description, "[50371FFF]", "[633a14ff]"));
    const auto icon = ItemParam::BuildItemParam(Data->itemParent, typeId, 0);
    icon->mZipNum = ItemUtil::CountItemNumber(typeId);
    icon->mAlwaysShowNum = true;
    icon->ShowTag = false;
    icon->mLocalPos = places[card];
    hookCardIDs.add(typeId);
    icons.add(PubItemInitData::createFor(icon));
}

void Setting3DOfflineLogic::showCounts()
{
    for (int card = 0; card < hookCardIDs.size(); ++card) {
        const int32_t held = ItemUtil::CountItemNumber(hookCardIDs[card]);
        icons[card]->mNumLabel->setText(std::to_string(held));
        setCaption(Data->useButtons[card], GetButtonText(held));
    }
}

void Setting3DOfflineLogic::showStatus()
{
    constexpr int32_t timedStatus = 260001;
    const auto status = Global::mInterClient->mMainCharacter->mStatus.get(timedStatus);
    Data->statusLeft.start(status ? status->secondsLeft() : 0, Data->labelRemainTimeDown, {},
                           FormatTime);
}

namespace {

constexpr float slotHeights[] = {25, -18, -60};

// Returns the place of the only finger, or else of the first one in that phase.
Vec2 fingerIn(Phase phase)
{
    const List<Touch> touches = Input::touches();
    for (const Touch& touch : touches)
        if (touches.size() == 1 || touch.phase == phase)
            return touch.position;
    return {};
}

Ref<Tween> rollTo(const Ref<Label>& label, int slot, float scale)
{
    constexpr float moveTime = 0.1f;
    Tweens::scale(label->node(), {scale, scale, scale}, moveTime)->ease(Ease::Linear);
    return Tweens::moveLocalY(label->node(), slotHeights[slot], moveTime)->ease(Ease::Linear);
}

}

void Setting3DOfflineSlider::show(const List<Text>& names)
{
    names_ = names;
    printNames();
}

void Setting3DOfflineSlider::printNames() const
{
    const int32_t count = names_.size();
    // The double remainder brings a negative index back into the list: with 5 names and chosen_ 0,
    // the top slot gets -1, then 4, the last name. An empty list leaves the labels as they are.
    for (int32_t slot = 0; slot < labels.size() && count > 0; ++slot)
        labels[slot]->setText(names_[((chosen_ + slot - 1) % count + count) % count]);
}

void Setting3DOfflineSlider::onPress(bool down)
{
    constexpr float leastSwipe = 20;
    if (down) {
        startPos2 = fingerIn(Phase::Began);
        return;
    }
    const Vec2 way = fingerIn(Phase::Ended) - startPos2;
    // Without a touch fingerIn() gives the zero point, and `way` would look like a swipe towards
    // it. A negative y steps up to the previous name; x decides only when y is exactly 0.
    if (!Input::touches().empty() && length(way) > leastSwipe)
        Step(way.y < 0 || (way.y == 0 && way.x < 0));
}

void Setting3DOfflineSlider::Step(bool up)
{
    if (std::exchange(isRolling, true))
        return;
    // Going up, the top label rolls to the middle and the middle one to the bottom, so the bottom
    // one is hidden first to make room.
    const int coming = up ? 0 : 2, leaving = 2 - coming;
    labels[leaving]->node()->setActive(false);
    rollTo(labels[coming], 1, 1.2f);
    rollTo(labels[1], leaving, 0.87f)->onComplete({this, [this, up] { settle(up); }});
}

void Setting3DOfflineSlider::settle(bool up)
{
    // The labels go back to their own slots and the names move on by one instead, so the picture
    // stays the same after the roll.
    for (int slot = 0; slot < labels.size(); ++slot) {
        const Ref<Node> name = labels[slot]->node();
        name->setLocalPosition({name->localPosition().x, slotHeights[slot], 0});
        name->setLocalScale({1, 1, 1});
        name->setActive(true);
    }
    // Cleared before stepped() runs, so that a script can start the next roll from there.
    isRolling = false;
    chosen_ += up ? -1 : 1;
    printNames();
    stepped(up);
}
