#pragma once

#include "core/events/event_bus.h"

namespace engine {
class Label;
}

// The player's tokens, and how many of those that he may spend today are spent. In a page it is a
// field `Ref<TokenPurse> purse`, and in its layout `purse: {style: tokenPurse, at: [300, 290]}`.
class TokenPurse : public Component, public Listener {
public:
    void SetTodayLimit(int32_t total, int32_t spent);
    void showQuota();  // as the server has last told it to any page

    Ref<Label> haveMoney_lbl, todaylimit_lbl;

protected:
    void onCreate() override;

private:
    void GameMoneyChange();
};
