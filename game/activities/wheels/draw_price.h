#pragma once

#include "engine/widgets/label.h"
#include "protocol/records/item_def.h"
#include "ui/dialog/tip_param.h"

// What a draw costs, in diamonds or in bound ones.
struct DrawPrice {
    static constexpr int32_t diamonds = InterMsg::InterItemDef::ITEM_DIAMOND_ID,
                             boundDiamonds = InterMsg::InterItemDef::ITEM_DIAMOND_BIND_ID;

    int32_t currency = diamonds;
    int64_t amount = 0;

    int64_t held() const;
    // Asks before it draws, until the player ticks "not again". If he has too little, it offers the
    // recharge window, for which `panel` closes.
    void pay(bool& isAsking, const QuestionNow& question, const Text& panel,
             const Callback<>& draw) const;
};

// Shows as many ways to draw as the server offers. The price of each stands beside its button.
void showOfferedDraws(const List<Ref<Label>>& prices, int32_t count);
