#pragma once

#include "engine/base/callback.h"
#include "engine/names.h"

namespace engine {
class Label;
class Sprite;
}
struct LianLingItemData;

// A talisman with its stars, in a trigram, a list or a window.
class WingLianLingRItemData : public Component {
public:
    // A click opens its tip, with buttons if they are wanted, unless there is something else to do.
    void InitShow(const Ref<LianLingItemData>& talisman, bool showRightBtn,
                  const Callback<>& clickEvent = {});
    void ItemBgOnClick();

    Ref<Node> rItem_tf;
    List<Ref<Sprite>> stars;
    Ref<Label> name_lbl, zhanLi_lbl;  // beside it, if there is room

private:
    Callback<> click;
};

// One for each auxiliary attribute, lit while the talisman hangs in the trigram of that one.
void showTalismanStars(const List<Ref<Sprite>>& stars, const LianLingItemData& talisman);
