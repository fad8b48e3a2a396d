/*
 * Draws a talisman as an icon with stars and, where the labels exist, its name and power. InitShow
 * settles what a click does before it builds the icon, whose click then runs through ItemBgOnClick
 * to that callback. The stars are drawn by a free function, which the tip uses too.
 */
#include "growth/talismans/talisman_cells.h"

#include "core/global.h"
#include "engine/widgets/label.h"
#include "growth/talismans/talisman.h"
#include "growth/talismans/talisman_tip.h"
#include "items/cells/item_cells.h"

void WingLianLingRItemData::InitShow(const Ref<LianLingItemData>& talisman, bool showRightBtn,
                                     const Callback<>& clickEvent)
{
    click = clickEvent ? clickEvent : [=] { LLingItemTipPanelData::open(talisman, showRightBtn); };
    showItem(rItem_tf, talisman->typeId, 0, [this](ItemParam& icon) {
        icon.BgClick = {Ref(this), [this](const auto&) { ItemBgOnClick(); }};
    });
    showTalismanStars(stars, *talisman);
    if (name_lbl)
        name_lbl->setText(talisman->name());
    if (zhanLi_lbl)
        zhanLi_lbl->setText(Global::GetTip("WingLianLing_Tip_11", talisman->nCe));
}

void WingLianLingRItemData::ItemBgOnClick()
{
    click();
}

void showTalismanStars(const List<Ref<Sprite>>& stars, const LianLingItemData& talisman)
{
    const List<int32_t>& trigrams = talisman.haveGuaIds;
    for (int32_t i = 0; i < stars.size(); ++i) {
        const bool isThere = i < trigrams.size();
        stars[i]->node()->setActive(isThere);
        // A worn talisman's position is the number of its trigram. At position 5 with trigrams 3
        // and 5, the second star is lit and the first isn't.
        stars[i]->setSpriteName(isThere && trigrams[i] == talisman.mPosition ? "img_hsexx"
                                                                             : "img_heisexx1");
    }
}
