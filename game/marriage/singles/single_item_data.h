#pragma once

#include "core/custom_behavior.h"
#include "engine/widgets/label.h"
#include "social/player_card/person.h"

namespace GameActivity2 {
struct WantFindMatePlayerInfo;
}
namespace engine {
class TextureWidget;
}

// Somebody whom the server suggests to a single player.
class SingleItemData : public CustomBehavior {
public:
    void SetData(const Ref<GameActivity2::WantFindMatePlayerInfo>& info);
    void showFriendship();  // again when it may have changed

    void AddClick();
    void SendClick();
    void ChatClick();
    void ProposeClick();

    Ref<Sprite> headIcon_spr, headKuang_spr, sex_spr;
    Ref<TextureWidget> headKuang_tex;  // for frames that are files
    Ref<Label> name_lbl, lv_lbl, power_lbl, clossneed_lbl;
    Ref<Label> text_lbl;  // his manifesto
    Ref<Node> add_btn;

private:
    Person person;
    bool isFriend = false;
};
