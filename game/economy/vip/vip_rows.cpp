/*
 * Draws rows for the VIP pages: a grade whose number is made of digit sprites, and an article that
 * is either a pack of diamonds or a month card. For the article, yuekaInfo decides which it is:
 * Init clears it, InitYueKaInfo sets it, and the labels and OnBuy go by it. Buying runs through
 * offer, while claiming from a card is a message to the server. PayPanelData shows the payment
 * buttons that its parameter names.
 */
#include "economy/vip/vip_rows.h"

#include "config/json_db.h"
#include "config/table_text.h"
#include "core/diagnostics/log.h"
#include "core/events/event_ids.h"
#include "core/global.h"
#include "economy/vip/vip_ui_def.h"
#include "engine/platform/web.h"
#include "engine/widgets/label.h"
#include "messages/RechargePanelNamespace.h"
#include "net/inter_client.h"
#include "tables/yuekaDB.h"
#include "ui/red_points/red_point_tips_data.h"

void VIP3DDownItemData::onCreate()
{
    listen(LocalMsgType::FRESH_RED_POINT, &VIP3DDownItemData::RefreshRedPoint);
}

void VIP3DDownItemData::Init(const Ref<VIPUIDef>& grade)
{
    def = grade;
    // The id is the grade times 100, so 1200 is drawn as 12.
    SetLevel(def->id / 100);
    labelName->setText(def->name);
    spritePic->setSpriteName(def->sprite_name);
    RefreshRedPoint();
}

void VIP3DDownItemData::SetLevel(int32_t level)
{
    // 12 puts "v1" on the first sprite and "v2" on the second, and hides the rest. Hiding matters
    // when a row that showed a longer number is filled again. Digits beyond the last sprite are
    // not drawn.
    const Text digits = std::to_string(level);
    for (int32_t i = 0; i < spriteLevelList.size(); ++i) {
        const bool isShown = size_t(i) < digits.size();
        spriteLevelList[i]->node()->setActive(isShown);
        if (isShown)
            spriteLevelList[i]->setSpriteName(Text("v") + digits[size_t(i)]);
    }
}

void VIP3DDownItemData::RefreshRedPoint()
{
    constexpr int32_t firstGrade = 122900;
    // The event can arrive before Init has set def. The point's id is the grade added to the first
    // one: an id of 300 asks for 122903.
    if (def)
        objRedPoint->setActive(RedPointTipsData::HasRedPoint(def->id / 100 + firstGrade));
}

void VIP3DDownItemData::SetSelectLight(bool active)
{
    objSelectLight->setActive(active);
}

void VIP3DRechargeItemData::onCreate()
{
    listen("VIPPanel3D_UpdateYueKaState", &VIP3DRechargeItemData::OnUpdateYueKaState);
}

// The pictures have different heights. Their places make them all stand on the same line.
static void place(const Ref<Sprite>& sprite, const Text& picture)
{
    // A picture that is not listed here is placed at the origin.
    static const std::map<Text, Vec3> places{
        {"zuan1", {0, 97}},  {"zuan2", {8, 94}},   {"zuan3", {6, 104}}, {"zuan4", {7, 110}},
        {"zuan5", {2, 106}}, {"zuan6", {-1, 116}}, {"yue2", {0, 91}},   {"zun2", {0, 91}}};
    const auto found = places.find(picture);
    sprite->setSpriteName(picture);
    // Must follow the change of picture, since the size is taken from the sprite.
    sprite->fitToPixels();
    sprite->node()->setLocalPosition(found == places.end() ? Vec3() : found->second);
}

void VIP3DRechargeItemData::Init(const Ref<RechargePanelNamespace::MoneyInfo>& info)
{
    constexpr int32_t diamondsForOne = 10;
    // Makes the row a pack of diamonds again if it was a card. OnBuy then pays, and updates of
    // card states are ignored.
    yuekaInfo = nullptr;
    objContentNormal->setActive(true);
    objContentYueKa->setActive(false);
    place(spriteZuan, info->strPic);
    // The number is in diamonds, the price below in money: 30 is shown as 300 diamonds.
    labelNumber->setText(std::to_string(info->nMoney * diamondsForOne) +
                         Global::GetTip("VIP_DR_I_L_11133"));
    labelGift->setText(std::to_string(info->nAdd));
    objSong->setActive(info->nFirstFlag == 1);
    offer.show(info->nID);
    labelPrice->setText(std::to_string(info->nMoney) + Global::GetTip("Y_K_L_10706"));
}

void VIP3DRechargeItemData::InitYueKaInfo(const Ref<RechargePanelNamespace::NotifyYueKa>& card)
{
    yuekaInfo = card;
    const Ref<yuekaDB> row = JsonDB::Get_yuekaDB(card->nID);
    if (!row)
        return;
    objContentNormal->setActive(false);
    objContentYueKa->setActive(true);
    place(spriteZuan, row->_jpg2);
    spriteMid->setSpriteName(row->_jpg_mid);
    labelYueKaWord->setText(row->_desp);
    const List<Text> lines = TableText::entries(row->_desp, '\n');
    // Empty lines do not count, so "a\n\nb" has two lines and shows objXing2 but not objXing3.
    lines.removeIf([](const Text& line) { return line.empty(); });
    objXing2->setActive(lines.size() > 1);
    objXing3->setActive(lines.size() > 2);
    offer.show(card->nID);
    // Fills the day and the price at once, by the same path that later events take.
    OnUpdateYueKaState();
}

// The event brings no data to this method. The labels are written anew from the card kept in
// yuekaInfo, so a change has to be made in that object to be seen.
void VIP3DRechargeItemData::OnUpdateYueKaState()
{
    if (!yuekaInfo)
        return;
    labelYueKaDay->setText(GetYueKaDay());
    labelPrice->setText(GetYueKaButtonWord());
}

Text VIP3DRechargeItemData::GetYueKaDay() const
{
    // More than 10000 days count as a card without an end. Exactly 10000 is still written as a
    // number.
    constexpr int32_t forGood = 10000;
    if (yuekaInfo->nState == 0)
        return Global::GetTip("VIP_DR_I_L_11134");
    return yuekaInfo->leftTime > forGood
               ? Global::GetTip("VIP_DR_I_L_11135")
               : Global::GetTip("VIP_DR_I_L_11136", int32_t(yuekaInfo->leftTime));
}

Text VIP3DRechargeItemData::GetYueKaButtonWord() const
{
    // State 0 is a card not yet bought, so the button bears its price. In the other states it
    // bears a word, and OnBuy claims instead of paying.
    if (yuekaInfo->nState == 0)
        return std::to_string(JsonDB::Get_yuekaDB(yuekaInfo->nID)->_rmb) +
               Global::GetTip("Y_K_L_10706");
    return Global::GetTip(yuekaInfo->nState == 1 ? "B_X_I_2" : "B_X_I_1");
}

void VIP3DRechargeItemData::OnBuy()
{
    // Both a pack of diamonds and a card in state 0 are paid for. What passes this line is a card
    // the player already has.
    if (!yuekaInfo || yuekaInfo->nState == 0)
        return offer.pay();
    if (claiming.ask())
        Global::mInterClient->LuaMsg("vip", 400, std::to_string(yuekaInfo->nID));
}

void PayPanelData::Init(const Value& param)
{
    if (!param)
        return;
    const Ref<Node> buttons[] = {Button1, Button2, Button3};
    // "1#3" shows Button1 and Button3. Buttons are switched on here but not off, so they have to
    // be hidden beforehand. The comparison with the three digits also keeps the index within 0 to
    // 2; other entries are logged.
    for (const Text& number : TableText::entries(param.to<Text>(), '#'))
        if (number == "1" || number == "2" || number == "3")
            buttons[number[0] - '1']->setActive(true);
        else
            LoggerHelper::Debug("PayId错误，请联系服务器！");
}

// clang-format off
void PayPanelData::Boss1ButtonClick() { Global::Alert("等待接入服务器！", false); }
void PayPanelData::Boss2ButtonClick() { Boss1ButtonClick(); }
void PayPanelData::Boss3ButtonClick() { Boss1ButtonClick(); }
// clang-format on

Routine PayPanelData::Pay(Text url, Text fromId, int32_t)
{
    // The texts are parameters by value, so they stay alive in the coroutine while it waits for
    // the request.
    Form form;
    form.add("act", "l");
    form.add("fromId", fromId);
    const Ref<WebRequest> told = WebRequest::post(url, form);
    co_await request(told);
}
