#pragma once

#include "engine/names.h"
#include "engine/widgets/label.h"

namespace InterMsg {
struct InterGhost;
}
namespace engine {
class TextureWidget;
}
class PubPowerData;
class RoleModeChangeData;

// The husband or the wife on the couple's page, with figure, name and title.
class CouplePartner : public Component {
public:
    void show(const Ref<InterMsg::InterGhost>& player, const Text& mate, bool isOnline);

    Ref<RoleModeChangeData> figure;
    Ref<TextureWidget> title_tex;
    Ref<Label> titleName_lbl, name_lbl, nickName_lbl;
    Ref<Node> power_tf;
    Ref<Node> online_go;  // shown while the player is offline

private:
    Ref<PubPowerData> power;
};
