/*
 * Fills the picker with one entry for each item on offer, and gives the tapped entry to the
 * callbacks of whoever opened it. All entries share one SkillBookDate, which holds both the kind
 * of the offer and the callbacks, so an entry has to get it through SetInfo before it can answer a
 * tap. Whether an item suffices is worked out from the bag each time, not remembered. A tap
 * doesn't close the picker here; only CloseClick does.
 */
#include "growth/mounts/training/skill_book_panel_data.h"

#include "config/json_db.h"
#include "config/table_text.h"
#include "core/global.h"
#include "core/helpers/check_func_helper.h"
#include "engine/widgets/label.h"
#include "engine/widgets/list.h"
#include "growth/mounts/mount_base_panel_logic.h"
#include "items/cells/item_cells.h"
#include "protocol/records/item_def.h"
#include "tables/itemdefDB.h"
#include "ui/color_format_helper.h"
#include "ui/kit/show_rows.h"
#include "ui/panels/ui_manager.h"

void BookItemData::SetInfo(int32_t offered, const Text& item, const Ref<SkillBookDate>& picker)
{
    const List<DBVector2> needs = TableText::pairs(item);
    key = offered;
    // For "8241;2" the key is 8241 and the value 2. An empty text leaves a default pair, and an
    // item without a table row an empty name.
    need = needs.empty() ? DBVector2() : needs[0];
    date = picker;
    const int32_t type = need._key;
    const bool isBook = date->bookType == UtilBookType::MountSkill;
    const Ref<itemdefDB> row = JsonDB::itemdefDBDict.get(type);
    name_lbl->setText(row ? ColorFormatHelper::GetHexColorByQuality(row->_quality, true) +
                                row->_name + "[-]"
                          : "");
    const Vec3 place = name_lbl->node()->localPosition();
    name_lbl->node()->setLocalPosition({place.x, isBook ? 17.f : 0.f, place.z});

    const int32_t held = InterMsg::InterItemDef::GetItemNumInBag(type);
    other_go->setActive(isBook && held > 0);
    have_lbl->setText(Global::GetTip("MountSystem_Tip_19") + std::to_string(held));
    // The caption decides only for books; a bloodline keeps its button even without one.
    buy_btn->setActive(!isBook || !date->btnName.empty());
    buyBtn_lbl->setText(date->btnName);
    showItem(item_tf, type, isBook ? 0 : held, [&](ItemParam& icon) {
        icon.mAlwaysShowNum = !isBook;
        icon.IsSetGrey = !canUse();
        icon.freshNum = true;
    });
    // Rows may be filled again, so this also takes the grey off once the item suffices.
    Global::SetGreyRecursively(node(), !canUse());
}

bool BookItemData::canUse() const
{
    return CheckFuncHelper::CheckBagNumOrCurrencyIsEnough(need._key, need._value, false, false);
}

void BookItemData::BgClick()
{
    if (!date->bgBtnCallBack)
        return;
    Global::OpenCloseSound();
    // A grey entry still takes the tap, so that the player is told why nothing happens.
    if (!canUse())
        return Global::Alert("MountSystem_Tip_20", true);
    date->bgBtnCallBack(Ref(this));
}

void BookItemData::BuyClick()
{
    if (!date->buyBtnCallBack)
        return;
    Global::OpenCloseSound();
    date->buyBtnCallBack(Ref(this));
}

void SkillBookPanelData::Init(const Value& param)
{
    if (param)
        SetInfo(param.to<Ref<SkillBookDate>>());
}

void SkillBookPanelData::SetInfo(const Ref<SkillBookDate>& date)
{
    title_lbl->setText(date->titleName);
    down_lbl->setText(date->DownTip);
    const auto rows = showRows(item_grid, item_pref, date->itemDic.size());
    int32_t place = 0;
    for (const auto& [key, item, _] : date->itemDic)
        rows[place++]->SetInfo(key, item, date);
}

void SkillBookPanelData::CloseClick()
{
    Global::OpenCloseSound();
    UIManager::Close(MountBasePanelLogic::SkillBookPupUp);
}
