#pragma once

#include "core/events/event_bus.h"

namespace engine {
class Label;
}

// Shows how many tokens the player has, and how many he has spent of those that he may spend today.
// In a page it is a field `Ref<TokenPurse> purse`, and in the page's layout
// `purse: {style: tokenPurse, at: [300, 290]}`.
class TokenPurse : public Component, public Listener {
public:
    void SetTodayLimit(int32_t total, int32_t spent);
    void showQuota();  // shows what the server has last told to any page

    Ref<Label> haveMoney_lbl, todaylimit_lbl;

protected:
    void onCreate() override;

private:
    void GameMoneyChange();
};
