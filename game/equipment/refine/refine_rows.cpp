/*
 * Fills the two kinds of rows on the refining page, one for an attribute and one for a material. A
 * row stores what it shows and reports a click by a message that carries the row itself. The page
 * then decides whether to mark it.
 */
#include "equipment/refine/refine_rows.h"

#include "core/events/event_bus.h"
#include "core/global.h"
#include "protocol/records/item.h"
#include "tables/itemdefDB.h"

void RefineAttrItemData::InitData(const Text& attr, bool canSelect, int32_t attrId)
{
    this->canSelect = canSelect;
    this->attrId = attrId;
    node()->setActive(!attr.empty());
    attrLab->setText(attr);
    selectBg->node()->setActive(canSelect);
    // Filling a row removes its mark, so the page has to choose the slot after it has filled the
    // rows.
    SetSelect(false);
}

void RefineAttrItemData::SetSelect(bool show)
{
    selectYuan->node()->setActive(show && canSelect);
    selectkuang->node()->setActive(show && canSelect);
}

int32_t RefineAttrItemData::GetAttrId() const
{
    return attrId;
}

void RefineAttrItemData::SelectAttr()
{
    MsgDispatch::SendMsg("RefinePanel_SelectItem",
                         ValueMap{{"data", Ref(this)}, {"desp", attrLab->text()}}, true);
}

void RefineCaiLiaoItemData::SetData(const Ref<InterMsg::InterItem>& item)
{
    constexpr int32_t bestCommonQuality = 4;
    // Resetting first leaves an empty or unshowable entry as a blank cell without an item, and a
    // click on such a cell sends nothing.
    Reset();
    if (!item || !box().show(item))
        return;
    bagItem = item;
    JueBan_go->setActive(item->DB->_quality > bestCommonQuality);
    // The count appears only for stacks of two or more.
    numBG_go->setActive(item->mZipNum > 1);
    num_lbl->setText(std::to_string(item->mZipNum));
}

void RefineCaiLiaoItemData::Reset()
{
    bagItem = nullptr;
    box().clear();
    for (const Ref<Node>& mark : {select_go, numBG_go, JueBan_go})
        mark->setActive(false);
}

Ref<InterMsg::InterItem> RefineCaiLiaoItemData::BagItem() const
{
    return bagItem;
}

void RefineCaiLiaoItemData::IconBGClick()
{
    if (bagItem)
        MsgDispatch::SendMsg("IconBG_Click", Ref(this));
}

ItemBox RefineCaiLiaoItemData::box() const
{
    return {iconQuality_spr, icon_tex, levelBG_go, level_lbl};
}
