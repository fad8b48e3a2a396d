#pragma once

#include "core/custom_behavior.h"

namespace engine {
class Label;
}
struct supreme_bossDB;

// Offers to bring a supreme boss back before his time. The parameter is the boss's monster.
class ResurgenceBossPanelData : public CustomBehavior {
public:
    void Init(const Value& param) override;
    void ResurgenceClick();
    void OnClickBtn();  // closes the panel

    Ref<Node> icon_tf;  // the price
    Ref<Label> text_lbl;

private:
    void SetText();

    Ref<supreme_bossDB> db;  // none for an unknown boss
};
