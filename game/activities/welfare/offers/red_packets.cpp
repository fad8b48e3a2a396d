/*
 * Shows a set of red packets with their sum, and one button that leads to the shop or claims the
 * diamonds. onCreate listens first and then asks for the page. Show fills the packets and hides
 * the button until a state is known, either from the page itself or from message 75/2. FreshButton
 * stores that state, and Go_BtnClick acts on it.
 */
#include "activities/welfare/offers/red_packets.h"

#include "core/global.h"
#include "core/time/new_day.h"
#include "engine/widgets/label.h"
#include "messages/SevenDayPacket.h"
#include "net/inter_client.h"
#include "protocol/inter_protocol.h"
#include "settings/functions/system_open_util.h"
#include "ui/kit/show_rows.h"
#include "ui/panels/ui_manager.h"

static constexpr const char* redPackets = "SevenDayRedPacket";

// Places three packets above and the others below them, half a packet to the left.
void SevenDayPacketItem::SetInfo(int32_t diamonds, int32_t place)
{
    constexpr int32_t above = 3;
    constexpr float width = 154;
    // A missed day arrives as a negative number. It is greyed and shows 0 diamonds.
    const bool isMissed = diamonds < 0, isAbove = place < above;
    day->setText(Global::GetTip(isMissed ? "H_B_L_10689" : "H_B_L_10688",
                                Global::NumberToCharacter(place + 1)));
    num->setText(std::to_string(std::max(diamonds, 0)));
    Global::SetGreyRecursively(node(), isMissed);
    // Place 2 lies at x 308 in the upper line. Place 3 starts the lower one at (0 - 0.5) * 154 =
    // -77, and place 4 follows at 77.
    node()->setLocalPosition(isAbove ? Vec3{float(place) * width, 0, 0}
                                     : Vec3{(float(place - above) - 0.5f) * width, -172, 0});
}

void HongBaoData::onCreate()
{
    listen(75, 1, &HongBaoData::Show);
    listen(75, 2, &HongBaoData::FreshButton);
    listen(InterMsg::InterProtocol::cNotifyWindowIcon, &HongBaoData::closeIfOver);
    requestEachDay(this, [] { Global::mInterClient->LuaMsg(redPackets, 100, ""); });
}

void HongBaoData::Show(const Ref<SevenDayPacket::PanelInfo>& info)
{
    showRows(itemParent_tf, itemsBlueprint, info->tabDiamond, &SevenDayPacketItem::SetInfo);
    savenum_lbl->setText(info->strDes);
    leijinum_lbl->setText(std::to_string(info->nSumDiamond));
    total_go->setActive(true);
    go_Btn_btn->setActive(false);
    // Forgets the state of an earlier page, so that a click does nothing unless this page or a
    // later message brings a new one.
    btState = None;
    if (info->nButton)
        FreshButton(info->nButton);
}

// Shows what the button does. In any other state the activity is over, and the panel closes.
void HongBaoData::FreshButton(const std::optional<Ref<SevenDayPacket::ButtonState>>& state)
{
    if (!state)
        return;
    // Every real state ends the wait for an answer, even one that closes the panel. An empty
    // message has returned above and leaves the claim waiting.
    claim.answered();
    btState = (*state)->nState;
    if (btState != GoAndEarn && btState != Claim)
        return CloseClick();
    go_Btn_btn->setActive(true);
    Btn_Label->setText(Global::GetTip(btState == GoAndEarn ? "VIPT_1" : "H_B_L_10691"));
}

void HongBaoData::Go_BtnClick()
{
    constexpr int32_t shop = 1157;
    if (btState == GoAndEarn) {
        CloseClick();
        SystemOpenUtil::OpenPanel(shop);
    } else if (btState == Claim && claim.ask())
        Global::mInterClient->LuaMsg(redPackets, 200, "");
}

void HongBaoData::WenhaoClick()
{
    constexpr int32_t rules = 10002;
    Global::ShowHelp(rules);
}

void HongBaoData::closeIfOver()
{
    constexpr int32_t function = 10011;
    if (!isFunctionOpen(function))
        CloseClick();
}

void HongBaoData::CloseClick()
{
    UIManager::Close("qitianhongbao");
}
