#pragma once

#include "core/global.h"
#include "engine/widgets/label.h"
#include "engine/widgets/widget.h"

namespace InterMsg {
struct InterItem;
}

// Shows an item in widgets that a panel has of its own. All but the frame and the icon may be
// missing.
//
//   ItemBox{Data->CostQua, Data->CostICON}.show(typeId);
struct ItemBox {
    Ref<Sprite> frame;
    Ref<TextureWidget> icon;
    Ref<Node> typeObj = {};  // the node of the caption in the corner
    Ref<Label> typeLabel = {};
    Ref<Node> stars = {};       // a child for each star of excellence
    Ref<Node> upgradeObj = {};  // the mark of a strengthened piece, such as "+7"
    Ref<Label> upgradeLabel = {};

    // Returns false and changes nothing if the type has no definition.
    bool show(int32_t typeId) const;
    bool show(const Ref<InterMsg::InterItem>& item) const;
    void clear(const Text& emptyFrame = "head_kuang04") const;

    // Shows the item as the cells around a figure do: the frame stands still, and its glow and
    // sheen are sprites of their own.
    bool showWorn(int32_t typeId, const Ref<InterMsg::InterItem>& item, const Ref<Sprite>& glow,
                  const Ref<Sprite>& sheen) const;
    void clearWorn(const Ref<Sprite>& glow, const Ref<Sprite>& sheen) const;

private:
    void showFace(int32_t typeId, int32_t iconId, const Ref<InterMsg::InterItem>& item) const;
};

// The boxes of a page that turns the chosen piece into another one. They show the chosen piece, and
// a preview of what it becomes.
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
