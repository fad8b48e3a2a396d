/*
 * Turns rewards from tables, server messages and texts into lists that the interface can show, and
 * tells the player about items got or lacking. The ParseAwardMsg overloads bring different sources
 * to CommonAwardInfo through awardOf. GetDBRewardStr fetches the text of a reward column by table
 * and key, asking scripts before its own list of columns. SplitItemConfig and SplitItemConfig2 cut
 * such texts into items and counts. The rest shows tips, sends chat messages and draws prices.
 */
#include "config/json_db.h"
#include "core/diagnostics/log.h"
#include "core/events/event_bus.h"
#include "core/events/event_ids.h"
#include "core/global.h"
#include "core/text/parse.h"
#include "core/text/string_helper.h"
#include "engine/widgets/label.h"
#include "items/client_get_item_data.h"
#include "items/equip_util.h"
#include "items/tips/item_tip.h"
#include "messages/CommonSpace.h"
#include "net/inter_client.h"
#include "protocol/records/character.h"
#include "tables/Guild_bossDB.h"
#include "tables/common_front_award_showDB.h"
#include "tables/grab_flag_war_rank_awardDB.h"
#include "tables/itemdefDB.h"
#include "tables/jinjie_fb_configDB.h"
#include "tables/peakedness_fight_rank_awardDB.h"
#include "ui/assets/ui_texture_manager.h"
#include "ui/kit/common_picture.h"
#include "ui/rows/common_award_info.h"

#include <fmt/format.h>

static Ref<CommonAwardInfo> awardOf(int32_t typeId, int32_t num, int32_t bind)
{
    const auto award = make<CommonAwardInfo>();
    award->typeId = typeId;
    award->num = num;
    // Zero and negative values mean that the item is not bound.
    award->bind = bind > 0;
    return award;
}

List<Ref<CommonAwardInfo>> Global::ParseAwardMsg(int32_t id)
{
    const Ref<common_front_award_showDB> row = JsonDB::Get_common_front_award_showDB(id);
    // An unknown id gives an empty list, the same as a row without rewards for the hero's level.
    return row ? ParseAwardMsg(row->_award) : List<Ref<CommonAwardInfo>>();
}

// Returns the rewards of all groups that are meant for the hero's level.
List<Ref<CommonAwardInfo>> Global::ParseAwardMsg(const List<Ref<DBReward>>& award)
{
    // Needs a client, since mInterClient is used without a check.
    const int32_t level = GetTotalLevel(mInterClient->mMainCharacter);
    List<Ref<CommonAwardInfo>> awards;
    // Both limits of a group are inclusive, and groups may overlap: at level 50, groups for 1 to
    // 50 and for 50 to 80 both add their items. In an item, x is the type, y the count and z the
    // binding.
    for (const Ref<DBReward>& group : award)
        if (level >= group->_min_level && level <= group->_max_level)
            for (const DBVector3& item : group->_value)
                awards.add(awardOf(item._value_x, item._value_y, item._value_z));
    return awards;
}

List<Ref<CommonAwardInfo>> Global::ParseAwardMsg(const List<Ref<CommonSpace::AwardItemNode>>& award)
{
    List<Ref<CommonAwardInfo>> awards;
    for (const Ref<CommonSpace::AwardItemNode>& item : award)
        awards.add(awardOf(item->nItemID, item->nItemMinNum, item->nBind));
    return awards;
}

List<Ref<CommonAwardInfo>> Global::ParseAwardMsg(const List<Ref<CommonSpace::ItemNode>>& award)
{
    List<Ref<CommonAwardInfo>> awards;
    for (const Ref<CommonSpace::ItemNode>& item : award)
        awards.add(awardOf(item->nItemID, item->nCount, item->nBind));
    return awards;
}

// Splits "4001;3|4002;1" into pairs of an item and its count. Entries with more than `mostFields`
// fields are left out.
static List<Vec2> itemsAndCounts(const Text& config, int mostFields)
{
    // The numbers are stored as floats, which are exact for whole numbers up to 16777216. Larger
    // ids or counts could be rounded.
    List<Vec2> items;
    for (const Text& entry : StringHelper::SplitString(config, '|')) {
        const List<Text> fields = StringHelper::SplitString(entry, ';');
        // An entry without a count, such as "4001", is dropped without a warning.
        if (fields.size() >= 2 && fields.size() <= mostFields)
            items.add(
                {float(StringExpand::BQToInt(fields[0])), float(StringExpand::BQToInt(fields[1]))});
    }
    return items;
}

// Takes entries of exactly two fields, so "4001;3;1" is left out.
List<Vec2> Global::SplitItemConfig(const Text& config)
{
    return itemsAndCounts(config, 2);
}

// Accepts longer entries and ignores what follows the count: "4001;3;1" gives 4001 and 3.
List<Vec2> Global::SplitItemConfig2(const Text& config)
{
    return itemsAndCounts(config, std::numeric_limits<int>::max());
}

namespace {

// Reads one text column of one table. As the getter and the column are template arguments, each
// use is a plain function whose address fits in the constexpr table below. A missing row gives an
// empty text.
template<auto getRow, auto column>
Text cell(int32_t id)
{
    const auto row = getRow(id);
    return row ? *row.*column : Text();
}

struct RewardColumn {
    std::string_view table, key;
    Text (*read)(int32_t id);
};

// To make another column available, add an entry here. The table and key must match the caller's
// strings exactly, including case.
constexpr RewardColumn rewardColumns[] = {
    {"Guild_boss", "reward_show", cell<JsonDB::Get_Guild_bossDB, &Guild_bossDB::_reward_show>},
    {"grab_flag_war_rank_award", "awards",
     cell<JsonDB::Get_grab_flag_war_rank_awardDB, &grab_flag_war_rank_awardDB::_awards>},
    {"jinjie_fb_config", "pass_awards1",
     cell<JsonDB::Get_jinjie_fb_configDB, &jinjie_fb_configDB::_pass_awards1>},
    {"jinjie_fb_config", "pass_awards2",
     cell<JsonDB::Get_jinjie_fb_configDB, &jinjie_fb_configDB::_pass_awards2>},
    {"jinjie_fb_config", "pass_awards3",
     cell<JsonDB::Get_jinjie_fb_configDB, &jinjie_fb_configDB::_pass_awards3>},
    {"jinjie_fb_config", "pass_awards4",
     cell<JsonDB::Get_jinjie_fb_configDB, &jinjie_fb_configDB::_pass_awards4>},
    {"jinjie_fb_config", "pass_awards5",
     cell<JsonDB::Get_jinjie_fb_configDB, &jinjie_fb_configDB::_pass_awards5>},
    {"peakedness_fight_rank_award", "awards",
     cell<JsonDB::Get_peakedness_fight_rank_awardDB, &peakedness_fight_rank_awardDB::_awards>},
};

}

Text Global::GetDBRewardStr(const Text& jsonName, const Text& id, const Text& key)
{
    // Scripts are asked first and so can also override the columns listed above. An empty answer
    // means that they have none, and the search goes on.
    if (Text scripted = Lua_GetDBRewardStr(jsonName, id, key); !scripted.empty())
        return scripted;
    // For "jinjie_fb_config", "3" and "pass_awards2" this reads _pass_awards2 from row 3. If the
    // column is listed but the row is missing, the result is empty and nothing is logged.
    for (const RewardColumn& column : rewardColumns)
        if (column.table == jsonName && column.key == key)
            return column.read(StringExpand::BQToInt(id));

    // Tells an unknown table from a known table without that key, so the log shows which of the
    // two names to check.
    if (std::ranges::count(rewardColumns, jsonName, &RewardColumn::table) == 0)
        LoggerHelper::Warning("can not find jsonName: " + jsonName);
    else
        LoggerHelper::Warning(
            fmt::format("jsonName: {}   id: {}   can not find key: {}", jsonName, id, key));
    return {};
}

// Scripts that add tables replace this to return the rewards in them.
Text Global::Lua_GetDBRewardStr(const Text&, const Text&, const Text&)
{
    return {};
}

void Global::ShowItemTips(int32_t itemId)
{
    ItemTip{.type = itemId}.show();
}

void Global::ShowItemInsufficientTips(int32_t itemID, bool needShowItemTips)
{
    // An unknown item causes neither the alert nor the tip, as its name and quality are needed for
    // the message.
    const Ref<itemdefDB> item = JsonDB::Get_itemdefDB(itemID);
    if (!item)
        return;
    const Text color = EquipUtil::GetEffectLabelColor(item->_quality);
    Alert(GetTip("TIP_ITEM_INSUFFICIENT", color, item->_name), false);
    if (needShowItemTips)
        ItemTip{.type = itemID}.showNext();
}

void Global::ShowGetItemTips(const List<Ref<ClientGetItemData>>& itemList)
{
    // Sends one message per entry without adding up equal types, so two entries of the same item
    // are announced separately.
    for (const Ref<ClientGetItemData>& item : itemList)
        MsgDispatch::SendMsg(LocalMsgType::CLIENT_GET_ITEM_CHATMESSAGE,
                             ValueMap{{"typeId", item->typeId}, {"num", item->num}});
}

Text Global::GetMoneyTypeSpriteName(int32_t itemID)
{
    // The sprite is named after the item's id in decimal: 19017 gives "19017".
    return std::to_string(itemID);
}

// The atlas has sprites for the common currencies. For any other item its picture is loaded.
void Global::SetPrice(const Text& sprName, const Text& price, const Ref<Sprite>& spr,
                      const Ref<TextureWidget>& tex, const Ref<Label>& lbl)
{
    lbl->setText(price);
    spr->setSpriteName(sprName);
    const bool isInAtlas = spr->atlas() && spr->atlas()->has(sprName);
    // A picture that already bears this name is kept, so setting the same price again doesn't
    // reload it. When the atlas has the sprite, the texture is left alone and merely hidden below.
    if (!isInAtlas && !(tex->mainTexture() && tex->mainTexture()->name() == sprName)) {
        UITextureManager::Instance().ClearTexture(tex);
        showItemPicture(tex, sprName);
    }
    // Exactly one of the two widgets is shown. Both are set on every call because a reused cell
    // may change from a currency to another item.
    spr->node()->setActive(isInAtlas);
    tex->node()->setActive(!isInAtlas);
}
