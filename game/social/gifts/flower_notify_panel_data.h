#pragma once

#include "core/custom_behavior.h"
#include "engine/widgets/label.h"
#include "social/player_card/person.h"

// Tells the player that somebody has sent him flowers. He can answer with words or with flowers.
class FlowerNotifyPanelData : public CustomBehavior {
public:
    void Init(const Value& param) override;  // the server's notice

    void CloseClick();
    void ChatClick();
    void HandselClick();

    Ref<Sprite> iconQuality_spr, icon_spr;
    Ref<Label> level_lbl, name_lbl;
    Ref<Node> item_tf, chat_btn, handsel_btn;

private:
    Person sender;
};
