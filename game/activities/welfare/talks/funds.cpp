/*
 * Shows funds for sale, as told by the server in talk messages. JiJin asks for them when created;
 * one kind of answer fills the cards, another marks a single card as bought. The key that a card
 * receives goes out with its purchase and finds the card again in BuyDown.
 */
#include "activities/welfare/talks/funds.h"

#include "config/table_text.h"
#include "core/global.h"
#include "core/text/parse.h"
#include "engine/widgets/label.h"
#include "net/inter_client.h"
#include "protocol/inter_protocol.h"
#include "ui/panels/ui_manager.h"

void FundCard::show(const List<Text>& fund)
{
    enum { State, Cost, Gain, Key };
    // "D" marks a bought fund and "E" one for sale; other states leave the button as it was.
    if (fund[State] == "E" || fund[State] == "D")
        showBought(fund[State] == "D");
    cost_lbl->setText(fund[Cost]);
    gain_lbl->setText(fund[Gain]);
    const int64_t cost = BQUtil::ParseInt(fund[Cost]), gain = BQUtil::ParseInt(fund[Gain]);
    // The division drops fractions: 980 and 4900 give 5. A cost of 0 shows 0 instead of dividing
    // by it.
    times_lbl->setText(std::to_string(cost == 0 ? 0 : gain / cost) + Global::GetTip("J_J_11631"));
    key_ = fund[Key];
}

void FundCard::showBought(bool isBought)
{
    buy_btn->setActive(!isBought);
    bought_go->setActive(isBought);
}

void FundCard::Buy_Click()
{
    if (buying_.ask())
        Global::mInterClient->IconTalk("foundation", {}, key_);
}

void JiJin::onCreate()
{
    listen(InterMsg::InterProtocol::cResNPCTalkWindow, &JiJin::OnNpcTalkWindow);
    Global::mInterClient->IconTalk("foundation", {}, "100");
}

void JiJin::OnNpcTalkWindow(const ValueMap& talk)
{
    enum { itsWindow = 33, Funds = 0, Bought = 1 };
    // The event serves other talk windows too, so their messages must be passed over.
    if (talk.at("windowid").to<int32_t>() != itsWindow)
        return;
    const Text words = talk.at("msg").to<Text>();
    // The text from the first '?' on is cut off, so that the key compared in BuyDown stands alone.
    const Text msg = words.substr(0, words.find('?'));
    switch (talk.get("talkid", 0).to<int32_t>()) {
    case Funds: return SetDate(msg);
    case Bought: return BuyDown(msg);
    }
}

// Shows the funds as the server tells them: "E_980_4900_first#D_...#E_...".
void JiJin::SetDate(const Text& msg)
{
    constexpr int32_t fields = 4;
    const List<Text> told = TableText::entries(msg, '#');
    // With fewer funds than cards nothing is drawn; surplus funds are ignored. The check of the
    // fields below lets show read all four without testing.
    if (told.size() < funds.size())
        return;
    for (int32_t at = 0; at < funds.size(); ++at)
        if (const List<Text> fund = TableText::entries(told[at], '_'); fund.size() >= fields)
            funds[at]->show(fund);
}

void JiJin::BuyDown(const Text& msg)
{
    for (const Ref<FundCard>& fund : funds)
        if (fund->key() == msg)
            return fund->showBought(true);
}

void JiJin::Close()
{
    UIManager::Close("jijinpanel");
}
