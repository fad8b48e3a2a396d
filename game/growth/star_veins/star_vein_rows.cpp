/*
 * Fills the rows of the star pages and passes their clicks on. A row first receives its number,
 * table row or item and keeps it. A click later hands the kept value, or for a material the row
 * itself, to the callback "chosen". StarPlace turns a table id into its place and a place back
 * into the id of its page.
 */
#include "growth/star_veins/star_vein_rows.h"

#include "config/table_text.h"
#include "core/global.h"
#include "core/text/parse.h"
#include "items/cells/item_cells.h"
#include "protocol/records/item_def.h"
#include "tables/StarPulseDB.h"

// The id 406031205 gives chapter 3, page 12 and level 5; its baseRow() is 406031200.
StarPlace StarPlace::of(int32_t id)
{
    return {id / 10000 % 100, id / 100 % 100, id % 100};
}

int32_t StarPlace::baseRow() const
{
    constexpr int32_t veins = 406000000;
    return veins + chapter * 10000 + page * 100;
}

void StarVeinTopBtnData::Init(const Text& name)
{
    btnlabel->setText(name);
}

void StarVeinTopBtnData::setChapter(int32_t number, bool isBright)
{
    node()->setName(std::to_string(number));
    chapter = number;
    Global::SetGreyRecursively(btnspr->node(), !isBright);
}

void StarVeinTopBtnData::Btn_Click()
{
    chosen(chapter);
}

void StarVeinXingIconData::Init(const Text& name, int32_t, int32_t number)
{
    node()->setName(std::to_string(number));
    page = number;
    starlabel->setText(name);
    starspr->setSpriteName("img_slt" + std::to_string(number));
}

void StarVeinXingIconData::Btn_Click()
{
    chosen(page);
}

void StarVeinPointData::show(const StarPulseDB& star, bool isLit)
{
    const List<Text> place = TableText::entries(star._point_pos, ';');
    // With fewer than two coordinates the point stays where it was.
    if (place.size() >= 2)
        node()->setLocalPosition({BQUtil::ParseFloat(place[0]), BQUtil::ParseFloat(place[1])});
    node()->setName(std::to_string(star._nowlv));
    level = star._nowlv;
    Global::SetGrey(pointSpr, !isLit);
    // The effect plays on lighton, so this node is switched on before LoadEff starts it.
    lighton->node()->setActive(isLit);
    isLit ? LoadEff() : shine.hide();
}

void StarVeinPointData::LoadEff()
{
    shine.show("tianxin_btn_nolight", lighton);
}

void StarVeinPointData::Btn_Click()
{
    chosen(level);
}

void StarVeinUpLvlItemData::SetInfo(int32_t itemId, int32_t needNum, int32_t successRate)
{
    node()->setName(std::to_string(itemId));
    mItemID = itemId;
    mNeedNum = needNum;
    mSuccessRate = successRate;
    Fresh();
}

void StarVeinUpLvlItemData::Fresh()
{
    showCost(itemParent_tf, mItemID, mNeedNum, [](ItemParam& icon) { icon.CanClick = false; });
}

// A needed number of 0 counts as held, even with an empty bag.
bool StarVeinUpLvlItemData::isHeld() const
{
    return InterMsg::InterItemDef::GetItemNumInBag(mItemID) >= mNeedNum;
}

void StarVeinUpLvlItemData::MaterialClick()
{
    chosen(this);
}
