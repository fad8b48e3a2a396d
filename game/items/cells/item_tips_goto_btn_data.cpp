#include "items/cells/item_tips_goto_btn_data.h"

#include "config/json_db.h"
#include "core/diagnostics/log.h"
#include "core/global.h"
#include "core/text/parse.h"
#include "engine/widgets/label.h"
#include "settings/functions/system_open_util.h"
#include "tables/checkpoints_copyDB.h"
#include "tables/shop_itemDB.h"
#include "tables/system_openDB.h"
#include "ui/panels/ui_manager.h"

static constexpr int32_t fusionFunction = 1047, storylineFunction = 1300;

// Cuts the text at the separator, and gives the part that followed.
static std::optional<Text> takeSecondPart(Text& text, char separator)
{
    const size_t cut = text.find(separator);
    if (cut == Text::npos)
        return std::nullopt;
    const Text rest = text.substr(cut + 1);
    text.erase(cut);
    return rest.substr(0, rest.find(separator));
}

ItemSource ItemSource::parse(const Text& entry)
{
    ItemSource source;
    Text id = entry;
    source.buyData = takeSecondPart(id, ';');
    source.param = takeSecondPart(source.buyData ? *source.buyData : id, '#');
    source.function = StringExpand::BQToInt(id);
    return source;
}

int32_t ItemSource::buyLimit(const Text& buyData)
{
    Text itemText = buyData;
    const int32_t shop = StringExpand::BQToInt(takeSecondPart(itemText, '_').value_or(""));
    const int32_t item = StringExpand::BQToInt(itemText);
    for (const auto& offer : JsonDB::shop_itemDBDict)
        if (offer.value->_itemid == item && offer.value->_shopid == shop)
            return offer.value->_maxbuycount;
    return 99;
}

void ItemTipsGotoBtnData::InitData(const Text& btn_name, int32_t target_id)
{
    btnName = btn_name;
    buyDate.clear();
    if (btnName.empty())
        return;
    const ItemSource source = ItemSource::parse(btnName);
    panelUid = source.function;
    buyDate = source.buyData.value_or("");
    param = source.param.value_or("");

    const Ref<system_openDB> function = JsonDB::system_openDBDict.get(panelUid);
    if (!function)
        return LoggerHelper::Debug("功能开启表没有id为：" + std::to_string(panelUid));
    icon_spr->setSpriteName("goto_" + std::to_string(panelUid));
    itemID = function->_t_type;
    if (panelUid == fusionFunction)
        param = std::to_string(target_id);
    const Text chapter = chapterName();
    name_lbl->setText(chapter.empty() ? function->_t_system_name : chapter);
}

Text ItemTipsGotoBtnData::chapterName() const
{
    const int32_t id = panelUid == storylineFunction ? StringExpand::BQToInt(param) : 0;
    const Ref<checkpoints_copyDB> chapter = id > 0 ? JsonDB::Get_checkpoints_copyDB(id) : nullptr;
    return chapter ? chapter->_chapter_name : Text();
}

void ItemTipsGotoBtnData::BgClick()
{
    PlaySound();
    if (!buyDate.empty() && SystemOpenUtil::CheckUIDOpen(std::to_string(panelUid)))
        return;
    if (panelUid < 1)
        return UIManager::CloseAll();
    if (panelUid == fusionFunction)
        return LoggerHelper::Warning("打开合成页面");
    const ItemSource source = ItemSource::parse(btnName);
    SystemOpenUtil::OpenPanel(panelUid, source.param ? source.param : source.buyData);
}

void ItemTipsGotoBtnData::PlaySound()
{
    Global::OpenCloseSound();
}

int32_t ItemTipsGotoBtnData::GetBuyLimit(const Text& buyData)
{
    return ItemSource::buyLimit(buyData);
}
