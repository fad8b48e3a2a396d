#pragma once

#include "core/custom_behavior.h"
#include "engine/widgets/label.h"
#include "social/player_card/person.h"

// Somebody has sent flowers: a word of thanks, or some in return.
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
