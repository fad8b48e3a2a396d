/*
 * Draws the lines of the prayer page, one logic for each row. A row gets its number from setUp,
 * takes its piece from a selection message, and reads its own line of that piece whenever it
 * draws. Server answers and item changes lead to redraw, which keeps the player's lock where it
 * still fits, while a new selection opens it. Clicks on the lock are announced by message, and the
 * page's logic listens.
 */
#include "equipment/prayer/pray_attr_data.h"

#include "core/global.h"
#include "core/text/parse.h"
#include "engine/animation/tween.h"
#include "equipment/window/equip_system_item_data.h"
#include "items/cells/item_face.h"
#include "messages/equippray.h"
#include "net/changed_item.h"
#include "net/inter_client.h"
#include "net/window_reply.h"
#include "protocol/inter_protocol.h"
#include "protocol/records/item.h"
#include "settings/not_today.h"
#include "tables/itemdefDB.h"

#include <fmt/format.h>

namespace {

// The name and the icon of each kind of attribute. Kinds are counted from 1.
constexpr struct {
    const char* nameKey;
    int32_t icon;
} prayKinds[] = {{"I_R_attack", 2}, {"S_E_P_1", 3},  {"I_R_life", 1},      {"I_R_hit", 5},
                 {"I_R_dodge", 6},  {"I_R_crit", 7}, {"I_R_toughness", 8}, {"A_P_2", 4}};

// Each new text moves the labels up by this distance, which is also the gap between the two.
constexpr float rollDistance = 30, rollTime = 0.15f;

}

bool PrayAttrData::IsPropertyOpen(const Ref<PrayAttrData>& row)
{
    return row && row->isOpenProperty;
}

void PrayAttrData::onCreate()
{
    pairWith("PrayAttrLogic", "PrayAttr_Awake");
}

void PrayAttrData::onDisable()
{
    sucEff.hide();
    ResetEff.hide();
}

void PrayAttrData::setUp(int32_t number)
{
    // The name must be set before LogicStart, because InitDefault parses the row's number from it.
    node()->setName(std::to_string(number));
    LogicStart(this);
}

void PrayAttrData::SetPropertyOpen(bool isOpen)
{
    isOpenProperty = isOpen;
    mLock->setActive(!isOpen);
    mObj->setActive(isOpen);
}

void PrayAttrData::SetLockSpr(bool isLocked)
{
    isLock = isLocked;
    ChooseLock->setSpriteName(isLocked ? "img_suo2" : "img_suo1");
}

void PrayAttrData::SetHasWash(bool has)
{
    hasProperty = has;
    // A line without an attribute has nothing to keep from a wash, so its lock button is hidden
    // along with its level.
    ChooseLock->node()->setActive(has);
    lv_lbl->node()->setActive(has);
}

bool PrayAttrData::HasFirstProperty() const
{
    return hasProperty;
}

void PrayAttrData::ChooseLock_Click()
{
    LogicChooseLock_Click(this);
}

void PrayAttrData::TouZi_Click()
{
    LogicTouZi_Click(this);
}

namespace LogicLibrary {

PrayAttrLogic::PrayAttrLogic() : ViewLogic("PrayAttr_Awake") {}

void PrayAttrLogic::bind()
{
    Data->LogicStart = {this, &PrayAttrLogic::InitDefault};
    Data->LogicChooseLock_Click = {this, &PrayAttrLogic::ChooseLock_Click};
    Data->LogicTouZi_Click = {this, &PrayAttrLogic::TouZi_Click};
    listen("PrayAttr_FirstOpen", &PrayAttrLogic::SetDate);
    listen("EquipSystem_Select_Equip", &PrayAttrLogic::Select_Equip);
    listen("IsAllSou", &PrayAttrLogic::IsAllSou);
    listen("Open_Sou", &PrayAttrLogic::GetDesp);
    listen(InterMsg::InterProtocol::cResCommonLuaMsg, &PrayAttrLogic::CommonLuaMsg);
    listen(InterMsg::InterProtocol::cNotifyItemChange, &PrayAttrLogic::Process_Item_Change);
}

void PrayAttrLogic::InitDefault()
{
    // This runs before every draw as well as at setup, so whatever a draw doesn't set again falls
    // back to an empty, closed line with an open lock.
    mKey = BQUtil::ParseInt(Data->node()->name());
    // The count and the positions of the labels go together, because RecMsg and AnimOver compute
    // every place from the count.
    AnimCount = 0;
    Data->AnimObj->setLocalPosition({-50, 0});
    Data->Label1->node()->setLocalPosition({-114, -41});
    Data->Label2->node()->setLocalPosition({0, -rollDistance});
    Data->Label1->setText("");
    Data->attrIcon_spr->setSpriteName("img_wushuxing");
    Data->qua_spr->setSpriteName("img_dzlpt1");
    Data->type = PropertyType::Normal;
    Data->SetHasWash(false);
    Data->SetLockSpr(false);
    Data->SetPropertyOpen(false);
}

void PrayAttrLogic::Select_Equip(const EquipChoice& choice)
{
    // A selection without an item leaves the row as it is.
    if (choice.item)
        SetDate(choice.item);
}

void PrayAttrLogic::SetDate(const Ref<InterMsg::InterItem>& item)
{
    mEquip = item;
    GetDesp();
    if (Data && mKey != 1 && !Data->isOpenProperty)
        Data->LockLabel->setText(std::to_string(mKey - 1) + Global::GetTip("P_A_L_10649"));
}

// Draws the line anew if it has changed. Another piece may lie in the place now, even one of the
// same type.
void PrayAttrLogic::Process_Item_Change(const ChangedItem& change)
{
    const auto piece = mEquip ? itemFace::heldAt(mEquip->mPosition) : nullptr;
    if (piece && change.position == piece->mPosition && PrayLine::of(*piece, mKey) != shownLine)
        redraw();
}

// Draws the line, and opens the lock that the player may have set.
void PrayAttrLogic::GetDesp()
{
    draw(false);
}

// Draws the line anew. Its lock stays closed if the attribute has only risen.
void PrayAttrLogic::redraw()
{
    // The lock is read here, before draw calls InitDefault, which would clear it.
    draw(Data && Data->isLock);
}

void PrayAttrLogic::draw(bool keepsLock)
{
    const Ref<InterMsg::InterItem> piece = mEquip ? itemFace::heldAt(mEquip->mPosition) : nullptr;
    if (!Data || !piece || !piece->DB)
        return;
    InitDefault();
    Data->SetPropertyOpen(mKey <= piece->DB->_pol_att_cnt);
    // The new line is stored while the earlier one is kept for the comparison below.
    const PrayLine lockedLine = std::exchange(shownLine, PrayLine::of(*piece, mKey));
    // An open line whose value is 0 has no attribute yet, and gets the red text instead.
    if (Data->isOpenProperty && shownLine.value > 0)
        showAttribute(shownLine, piece->DB->_polished);
    else if (Data->isOpenProperty)
        Data->Label1->setText("[CB0B05]" + Global::GetTip("P_A_L_10653"));
    // The lock closes again only over the same sort of attribute. If another sort has come, the
    // player's choice no longer applies to it and the lock stays open.
    if (keepsLock && shownLine.isOfSort(lockedLine))
        Data->SetLockSpr(true);
    MsgDispatch::SendMsg("EquipPray_ResiveData", IsMaxWashData);
    // This message carries no line number, unlike the one sent by a click, because the lock may
    // have changed without the player touching it.
    MsgDispatch::SendMsg("ChooseLock_Click", {}, true);
}

void PrayAttrLogic::showAttribute(const PrayLine& line, int32_t highestLevel)
{
    // Kind 1 gives index 0. Kind 0 would give -1, which turns into a huge size_t, so the single
    // comparison below rejects kinds that are too low as well as too high.
    const auto kind = size_t(line.kind() - 1);
    const bool isKnown = kind < std::size(prayKinds);
    IsMaxWashData = line.level() >= highestLevel;
    Data->type = line.isBest() ? PropertyType::BestQuality : PropertyType::Normal;
    Data->SetHasWash(true);
    // An unknown kind falls back to icon 1 and gets no name, so a value of 25 reads just +25.
    Data->attrIcon_spr->setSpriteName(
        fmt::format("img_attr{}", isKnown ? prayKinds[kind].icon : 1));
    Data->qua_spr->setSpriteName(line.isBest() ? "img_dzhgj1" : "img_dzlpt1");
    Data->Label1->setText(fmt::format(
        "[43BA27FF]{}+{}", isKnown ? Global::GetTip(prayKinds[kind].nameKey) : "", line.value));
    // Below the highest level the number is shown. At the highest level a text takes its place,
    // with one of its own for the best quality.
    Data->lv_lbl->setText(!IsMaxWashData  ? std::to_string(line.level()) + Global::GetTip("G_10437")
                          : line.isBest() ? Global::GetTip("P_A_L_10656")
                                          : Global::GetTip("E_max_lv"));
}

void PrayAttrLogic::ChooseLock_Click()
{
    if (!Data->hasProperty)
        return Global::Alert(Global::GetTip("P_A_L_10651"), false);
    // The lock changes before the message goes out, so a listener that looks at the rows sees the
    // new state. IsAllSou with this row's number opens it again.
    Data->SetLockSpr(!Data->isLock);
    MsgDispatch::SendMsg("ChooseLock_Click", mKey, true);
}

void PrayAttrLogic::IsAllSou(int32_t number)
{
    if (!Data || number != mKey)
        return;
    Global::Alert(Global::GetTip("P_A_L_10647"), false);
    Data->SetLockSpr(false);
}

void PrayAttrLogic::CommonLuaMsg(const WindowReply& reply)
{
    constexpr int32_t washed = 2, prayed = 3;
    if (!Data || (reply.talkid != washed && reply.talkid != prayed))
        return;
    const auto result = reply.as<equippray::praysystemresult>(PrayLine::replyWindow, reply.talkid);
    // The answer reaches all rows, and useflag names the line it concerns, so the others leave it
    // alone.
    if (!result || result->useflag != mKey)
        return;
    if (reply.talkid == prayed)
        return TouZi_Click();
    // The line is drawn before the effect starts, so that the effect plays over the new attribute.
    redraw();
    Data->ResetEff.play("rvmq_washandreset_effect", Data->EffParent);
}

void PrayAttrLogic::TouZi_Click()
{
    redraw();
    Data->sucEff.play("pray_light_effect", Data->EffParent);
}

void PrayAttrLogic::SendMsg()
{
    // Passes the line's own number, which limits the prayer to this line. A piece must have been
    // set.
    Global::mInterClient->EquipPrayerUpgrade(mEquip->mPosition, mKey);
}

void PrayAttrLogic::ContinuPray()
{
    // The choice made through DontShowPrayTipToday is stored before the prayer is sent.
    notToday::choose(PrayLine::washQuestion, DonotShowTipToday);
    SendMsg();
}

void PrayAttrLogic::DontShowPrayTipToday(bool select)
{
    DonotShowTipToday = select;
}

void PrayAttrLogic::IsChoooseLock()
{
    Data->SetLockSpr(true);
}

// Returns the first of the two texts that isn't empty.
Text PrayAttrLogic::BackLabel(const Text& label1, const Text& label2)
{
    return label1.empty() ? label2 : label1;
}

void PrayAttrLogic::RecMsg(const Text& newdesp)
{
    (++AnimCount % 2 == 1 ? Data->Label2 : Data->Label1)->setText(newdesp);
    // An unfinished roll is dropped so that two don't pull at the same node. The target is
    // computed from the count and not from the current place, so an interrupted roll still ends at
    // the right height: 30 for the first text, 60 for the second.
    Tweens::kill(Data->AnimObj);
    Tweens::moveLocalY(Data->AnimObj, rollDistance * float(AnimCount), rollTime);
    Data->roll.start(AnimOver());
}

// Puts the label that has rolled out of sight below the other one, where it waits for the next
// text.
Routine PrayAttrLogic::AnimOver()
{
    // Waits 0.1 s longer than the roll takes, so that no label jumps while it is moving.
    co_await realSeconds(rollTime + 0.1);
    const int32_t isOdd = AnimCount % 2;
    // After the first text the count is 1: Label1 goes to -60, and Label2 stays at -30, which the
    // raised parent shows at height 0. The second text goes into Label1, and the parent's move to
    // 60 brings it to 0. Then Label2 goes to -90.
    Data->Label1->node()->setLocalPosition({0, -rollDistance * float(AnimCount + isOdd)});
    Data->Label2->node()->setLocalPosition({-236, -rollDistance * float(AnimCount + 1 - isOdd)});
    (isOdd ? Data->Label1 : Data->Label2)->setText("");
}

}
