/*
 * Draws the market's tree, in which a button unfolds the small buttons of its kinds, and the
 * larger tiles that show a kind with its picture. Rows are filled from categories, and a tap is
 * passed on through a callback that the owner sets. The code kept in a row is the key by which
 * goods counts and red points find it later.
 */
#include "economy/auction/market/auction_tag_item_data.h"

#include "core/global.h"
#include "engine/widgets/label.h"
#include "engine/widgets/list.h"
#include "items/equip_util.h"
#include "tables/auction_tag_defDB.h"
#include "ui/kit/common_picture.h"
#include "ui/kit/show_rows.h"
#include "ui/kit/tabs.h"

void SmallTagItemData::show(const AuctionCategory& category)
{
    code = category.code;
    lab_lbl->setText(category.name);
    // The number stays blank until SetNum() brings it, so an unknown count doesn't look like 0.
    mOnSaleNumLab->setText("");
    SetRedPoint(false);
    markChosen(false);
}

void SmallTagItemData::markChosen(bool isChosen)
{
    ground_btn->setSpriteName(isChosen ? "btn_bkdi4" : "btn_bkdi5");
}

void SmallTagItemData::SetRedPoint(bool isOn)
{
    redPoint_spr->setActive(isOn);
}

void SmallTagItemData::SetNum(int32_t goods)
{
    mOnSaleNumLab->setText(std::to_string(goods));
}

void SmallTagItemData::SmallTagItemOnClick()
{
    // A tap that counts as a repetition of the last one is not passed on.
    if (!Global::Auction_IsSameClick(std::to_string(code)))
        chosen();
}

void AuctionTagItemData::InitData(const auction_tag_defDB& row, const Chosen& chooseOne)
{
    name = row._tag_name;
    categories = AuctionCategory::of(row);
    mBtnTextLab->setText(name);
    // The rows are built from indices into categories, as the place is needed to find each one's
    // category.
    const List<int32_t> places;
    for (int32_t i = 0; i < int32_t(categories.size()); ++i)
        places.add(i);
    showRows(grid_grid, small_pref, places, [&](SmallTagItemData& tag, int32_t place) {
        const AuctionCategory& category = categories[size_t(place)];
        tag.show(category);
        // The callback holds copies of the category and of chooseOne, so it stays valid when a
        // later InitData() replaces categories.
        tag.chosen = {Ref(this), [chooseOne, category] { chooseOne(category); }};
    });
    markChosen(false);
    unfold(false);
    UpdateRedPoint({});
}

void AuctionTagItemData::markChosen(bool isChosen)
{
    markTab(ground_btn, isChosen, mBtnTextLab);
}

void AuctionTagItemData::unfold(bool isUnfolded)
{
    grid_grid->node()->setActive(isUnfolded);
    arrow_spr->setFlip(isUnfolded ? Flip::Vertical : Flip::None);
}

bool AuctionTagItemData::isUnfolded() const
{
    // The grid's own visibility is the state, so no separate flag can disagree with it.
    return grid_grid->node()->active();
}

void AuctionTagItemData::UpdateRedPoint(const List<int32_t>& codes)
{
    // The button is marked if at least one of its kinds is, which shows even while they are folded
    // away. With codes {12}, a button with the kinds 11, 12 and 13 marks itself and the second
    // kind. An empty list clears all marks.
    bool isMarked = false;
    for (const auto& tag : shownRows<SmallTagItemData>(grid_grid)) {
        tag->SetRedPoint(codes.contains(tag->code));
        isMarked |= codes.contains(tag->code);
    }
    redpoint_go->setActive(isMarked);
}

void AuctionTagItemData::ClickBtnEvent()
{
    chosen();
}

void AuctionTagChildItemData::InitData(const AuctionCategory& category)
{
    code = category.code;
    mTagNameLab->setText(category.name);
    // Clears the number of the kind that the tile may have shown before.
    mOnSaleNumLab->setText("");
    mQuaBg->setSpriteName(EquipUtil::GetQualityBgSprName(category.quality));
    showItemPicture(mIteTex, category.icon);
}

void AuctionTagChildItemData::SetNum(int32_t goods)
{
    mOnSaleNumLab->setText(std::to_string(goods));
}

void AuctionTagChildItemData::ClickEvent()
{
    chosen();
}
