/*
 * Draws the two kinds of ball cell. They decide nothing themselves: show() keeps the place number
 * or the ball, and a click hands it to the callback that the page has set.
 */
#include "growth/dragon_gods/balls/dragon_ball_rows.h"

#include "items/cells/item_cells.h"
#include "protocol/records/item.h"

void DragonBallPlaceData::show(int32_t number, const Text& name,
                               const Ref<InterMsg::InterItem>& worn, bool isRed)
{
    place = number;
    name_lbl->setText(name);
    showItem(item_tf, worn ? worn->mTypeID : emptyIcon, 1, [&](ItemParam& icon) {
        icon.mItem = worn;
        // An empty place shows its substitute icon in grey, without a quality background, and the
        // icon can't be clicked.
        icon.IsSetGrey = !worn;
        icon.ShowQualityBg = icon.CanClick = bool(worn);
    });
    wear_btn->setActive(isRed);
    redPoint_go->setActive(isRed);
}

void DragonBallPlaceData::PlaceClick()
{
    chosen(place);
}

void DragonBallBagItemData::show(const Ball& ball, bool isBetter, bool isChoosing, bool isTicked)
{
    selfInterItem = ball;
    showItem(item_tf, ball->mTypeID, 1, [&](ItemParam& icon) { icon.mItem = ball; });
    jianTou_spr->setActive(isBetter);
    gou_btn->setActive(isChoosing);
    gou_spr->setActive(isTicked);
}

void DragonBallBagItemData::GouClick()
{
    tapped(selfInterItem);
}
