#pragma once

#include "engine/base/callback.h"
#include "engine/names.h"

namespace engine {
class Label;
class Sprite;
}
struct LianLingItemData;

// A talisman with its stars. It is used in the trigrams, in lists and in windows.
class WingLianLingRItemData : public Component {
public:
    // A click calls clickEvent. Without that it opens the talisman's tip, which has buttons if
    // showRightBtn is set.
    void InitShow(const Ref<LianLingItemData>& talisman, bool showRightBtn,
                  const Callback<>& clickEvent = {});
    void ItemBgOnClick();

    Ref<Node> rItem_tf;
    List<Ref<Sprite>> stars;
    Ref<Label> name_lbl, zhanLi_lbl;  // beside the talisman; none if there is no room

private:
    Callback<> click;
};

// Shows one star for each auxiliary attribute. The star is lit while the talisman hangs in the
// trigram of that attribute.
void showTalismanStars(const List<Ref<Sprite>>& stars, const LianLingItemData& talisman);
