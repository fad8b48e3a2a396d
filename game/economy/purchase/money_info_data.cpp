/*
 * Keeps the labels of a money bar up to date and opens a source for each kind of money. The bar
 * fills itself at creation and again on each money notification. ShowMoney differs in two buttons,
 * which check the item's table entry before they show its tips.
 */
#include "economy/purchase/money_info_data.h"

#include "config/json_db.h"
#include "config/table_text.h"
#include "core/diagnostics/log.h"
#include "core/global.h"
#include "core/text/parse.h"
#include "core/text/string_helper.h"
#include "economy/recharge/open_recharge.h"
#include "engine/widgets/label.h"
#include "protocol/inter_protocol.h"
#include "protocol/records/character.h"
#include "protocol/records/item_def.h"
#include "settings/functions/system_open_util.h"
#include "tables/itemdefDB.h"
#include "world/map/current_map.h"

#include <fmt/format.h>

static constexpr int32_t boundDiamondItem = 19009;

static void showSources(int32_t typeId)
{
    Global::ShowItemTips(typeId);
}

static void showSoundSources(int32_t typeId)
{
    const Ref<itemdefDB> item = JsonDB::itemdefDBDict.get(typeId);
    if (!item)
        return LoggerHelper::Error(fmt::format("不存在物品id：{}", typeId));
    // Each source has to begin with a number that isn't negative, up to the first '#' or to the
    // end of the text. Text that can't be parsed counts as -1, so one malformed entry stops the
    // tips for the whole item: "12#3" passes, "x#3" doesn't.
    for (const Text& source : TableText::entries(item->_button_name))
        if (BQUtil::ParseInt(source.substr(0, source.find('#')), -1) < 0)
            return LoggerHelper::Error(fmt::format("{}物品来源格式错误", typeId));
    showSources(typeId);
}

void MoneyInfoData::onCreate()
{
    listen(InterMsg::InterProtocol::cNotifyGameMoneyChange, &MoneyInfoData::GameMoneyChange);
    GameMoneyChange();
}

void MoneyInfoData::GameMoneyChange()
{
    const Ref<InterMsg::InterCharacter> hero = world::self();
    // Without a hero the labels keep their texts until the next notification.
    if (!hero)
        return;
    const std::pair<Ref<Label>, int32_t> amounts[] = {{YinliangLab, hero->mGold},
                                                      {YuanbaoLab, hero->mDiamondBind},
                                                      {XianyuLab, hero->mDiamond},
                                                      {ZuanShiLab, hero->mNewDiamond}};
    // A layout may leave labels out, as a bar without coloured diamonds does.
    for (const auto& [label, amount] : amounts)
        if (label)
            label->setText(StringHelper::GetMoneyShortNum(amount));
}

void MoneyInfoData::AddYinliang()
{
    showSources(InterMsg::InterItemDef::ITEM_GOLD_ID);
}

void MoneyInfoData::AddYuanbao()
{
    showSources(boundDiamondItem);
}

void MoneyInfoData::AddXianyu()
{
    openRecharge();
}

void MoneyInfoData::AddZuanShi()
{
    SystemOpenUtil::OpenPanel(FunctionId::infiniteGifts);
}

void ShowMoney::AddYinliang()
{
    showSoundSources(InterMsg::InterItemDef::ITEM_GOLD_ID);
}

void ShowMoney::AddYuanbao()
{
    showSoundSources(boundDiamondItem);
}
