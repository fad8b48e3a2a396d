/*
 * Fills the rows of the alchemy page from table rows and from what an elixir has taken. An
 * elixir's row keeps the id from SetDB and reports it through `chosen` when clicked. A soul's row
 * remembers what it showed last, to tell growth from a mere change of content.
 */
#include "growth/alchemy/alchemy_rows.h"

#include "assets/cache/assets_manager.h"
#include "config/json_db.h"
#include "config/table_text.h"
#include "core/global.h"
#include "items/cells/item_cells.h"
#include "messages/alchemy.h"
#include "tables/alchemy_attrDB.h"
#include "tables/alchemy_base_infoDB.h"
#include "ui/assets/ui_texture_manager.h"
#include "ui/rows/pub_percentage.h"

#include <fmt/format.h>

void AlchemyItemData::SetDB(const alchemy_base_infoDB& row)
{
    id = row._id;
    name_lbl->setText(row._name);
    icon_spr->setSpriteName(row._icon);
}

void AlchemyItemData::show(bool isLocked, bool isChosen, bool isRed)
{
    Global::SetGrey(icon_spr, isLocked);
    lock_go->setActive(isLocked);
    select_go->setActive(isChosen);
    redPoint_spr->setActive(isRed);
}

void AlchemyItemData::ClickItem()
{
    chosen(id);
}

void AlchemyItemData::SetPercentage(int32_t percent)
{
    percent_lbl->setText(std::to_string(percent) + "%");
}

void AlchemyItemData::SetEffectPercentage(int32_t percent)
{
    // The globe is created at the first call and reused afterwards, so rows that never show one
    // don't pay for it.
    if (!mPercentageData)
        mPercentageData =
            Global::AddWidget<PubPercentageData>(effectParent_tf, Go_PercentagePre->node());
    mPercentageData->SetPercentageNum(percent);
}

void AlchemyItemData::LoadEffect()
{
    constexpr int32_t aboveTheIcon = 80;
    // This call also creates the globe if there is none yet, so it must come before the depth and
    // the colours are set.
    SetEffectPercentage(0);
    mPercentageData->SetDepth(aboveTheIcon);
    mPercentageData->SetHighColor(217, 84, 255, 255);
    mPercentageData->SetRippleColor(255, 152, 248);
}

// Shows how much of the soul the elixir has taken. At the present limit the label says 已完成 while
// the limit can still rise, and 已满 at the highest one.
void AlchemySpiritItemData::SetInfo(const Ref<alchemy::ScheduleStruct>& soul)
{
    constexpr float effectTime = 1;
    const auto row = JsonDB::alchemy_attrDBDict.get(soul->nKey);
    // A soul without a table row hides the whole row. The next soul that has one shows it again.
    node()->setActive(bool(row));
    if (!row)
        return;
    const List<int32_t> caps = TableText::numbers(row->_alchemy_max_new);
    // Say the limits are 10, 20 and 30, and the present one is 20. Then 15 shows "15/20", and 20
    // shows the first tip because 30 is still to come. Once the present limit is 30, a value of 30
    // shows the second tip. Without a list of limits the present one counts as the highest.
    const int32_t target = row->_alchemy_max, highest = caps.empty() ? target : caps.back();
    num_lbl->setText(soul->nValue < target ? fmt::format("{}/{}", soul->nValue, target)
                     : target < highest    ? Global::GetTip("R_I_3")
                                           : Global::GetTip("Alchemy_Tips_2"));
    showItem(itemParent_tf, soul->nKey, 0,
             [](ItemParam& icon) { icon.ShowNumInBag = icon.freshNum = true; });
    // The effect plays only if the same soul has grown since the last call. A fresh row has itemID
    // -1, so its first filling plays nothing. The two fields below must be updated after this
    // test, or it would compare the soul with itself.
    if (soul->nKey == itemID && soul->nValue > used)
        upEffect.play("upskill_effect", effectParent_tf, effectTime);
    itemID = soul->nKey;
    used = soul->nValue;
}

void AlchemySpiritItemData::LoadTex(int32_t width, int32_t height,
                                    const Ref<TextureWidget>& texture, const Text& name)
{
    texture->setSize(width, height);
    UITextureManager::Instance().show(texture, AssetsManager::data_CommonTexPath + name);
}
