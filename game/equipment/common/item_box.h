#pragma once

#include "core/global.h"
#include "engine/widgets/label.h"
#include "engine/widgets/widget.h"

namespace InterMsg {
struct InterItem;
}

// An item in a panel's own widgets; all but frame and icon may be missing:
//
//   ItemBox{Data->CostQua, Data->CostICON}.show(typeId);
struct ItemBox {
    Ref<Sprite> frame;
    Ref<TextureWidget> icon;
    Ref<Node> typeObj = {};  // the caption in the corner
    Ref<Label> typeLabel = {};
    Ref<Node> stars = {};       // a child for each star of excellence
    Ref<Node> upgradeObj = {};  // "+7"
    Ref<Label> upgradeLabel = {};

    // False, and nothing changes, for a type without definition.
    bool show(int32_t typeId) const;
    bool show(const Ref<InterMsg::InterItem>& item) const;
    void clear(const Text& emptyFrame = "head_kuang04") const;

    // As around a figure: a still frame, with its glow and a sheen in sprites of their own.
    bool showWorn(int32_t typeId, const Ref<InterMsg::InterItem>& item, const Ref<Sprite>& glow,
                  const Ref<Sprite>& sheen) const;
    void clearWorn(const Ref<Sprite>& glow, const Ref<Sprite>& sheen) const;

private:
    void showFace(int32_t typeId, int32_t iconId, const Ref<InterMsg::InterItem>& item) const;
};

// Of a page that makes another piece of the one that was chosen.
template<class Page>
ItemBox chosenBox(const Page& page)
{
    return {page.mEquipQua, page.mEquipICON,       page.mEquipLevelObj,    page.mEquipLevelLabel,
            nullptr,        page.mEquipUpgradeObj, page.mEquipUpgradeLabel};
}

template<class Page>
ItemBox previewBox(const Page& page)
{
    return {page.pEquipQua, page.pEquipICON,       page.pEquipLevelObj,    page.pEquipLevelLabel,
            nullptr,        page.pEquipUpgradeObj, page.pEquipUpgradeLabel};
}
