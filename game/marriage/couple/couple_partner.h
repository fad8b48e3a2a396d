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

// One of a married couple, in person.
class CouplePartner : public Component {
public:
    void show(const Ref<InterMsg::InterGhost>& player, const Text& mate, bool isOnline);

    Ref<RoleModeChangeData> figure;
    Ref<TextureWidget> title_tex;
    Ref<Label> titleName_lbl, name_lbl, nickName_lbl;
    Ref<Node> power_tf;
    Ref<Node> online_go;  // the mark of one who is offline

private:
    Ref<PubPowerData> power;
};
