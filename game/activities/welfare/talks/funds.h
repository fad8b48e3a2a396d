#pragma once

#include "core/custom_behavior.h"
#include "core/time/answer_slot.h"

namespace engine {
class Label;
}

// One fund, and the key that buys it.
class FundCard : public CustomBehavior {
public:
    void show(const List<Text>& fund);  // state ("D" if bought), cost, gain, key
    void showBought(bool isBought);
    void Buy_Click();

    const Text& key() const { return key_; }

    Ref<Node> buy_btn, bought_go;
    Ref<Label> cost_lbl, gain_lbl, times_lbl;

private:
    Text key_;
    DeedSlot buying_;
};

// The panel 仙家基金 with three funds side by side. The server tells of them in the texts of NPC
// talks.
class JiJin : public CustomBehavior {
public:
    void Close();

    List<Ref<FundCard>> funds;

protected:
    void onCreate() override;

private:
    void OnNpcTalkWindow(const ValueMap& talk);
    void SetDate(const Text& msg);
    void BuyDown(const Text& msg);
};
