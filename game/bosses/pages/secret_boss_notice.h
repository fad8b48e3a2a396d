#pragma once

#include "core/custom_behavior.h"

// Tells a player of the right level what the secret bosses have for him.
class SecretBossNoticeData : public BQBaseData {
public:
    void ClickBtn();  // opens the page of the secret bosses
    void Close();
};
