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
    void showFriendship();  // called again when friendships have changed

    void AddClick();
    void SendClick();
    void ChatClick();
    void ProposeClick();

    Ref<Sprite> headIcon_spr, headKuang_spr, sex_spr;
    Ref<TextureWidget> headKuang_tex;  // for portrait frames that are files of their own
    Ref<Label> name_lbl, lv_lbl, power_lbl, clossneed_lbl;
    Ref<Label> text_lbl;  // the words by which this player introduces himself
    Ref<Node> add_btn;

private:
    Person person;
    bool isFriend = false;
};
