/*
 * Runs the quick potion button: it picks a kind of health potion, shows its count, drinks one on a
 * tap and sweeps a cooldown over the icon. Init collects the kinds and hands one to SelectItemID,
 * which sets itemDef, the picture and the count that the later checks rely on. Bag changes refresh
 * the count and move on to another kind once this one runs out. A row of the list calls
 * SelectItemID back with its own kind.
 */
#include "main_screen/bottom/quick_hp_button.h"

#include "combat/auto_combat/item_user.h"
#include "config/table_text.h"
#include "core/events/event_bus.h"
#include "core/events/event_ids.h"
#include "core/global.h"
#include "core/scene/transform_helpers.h"
#include "engine/base/clock.h"
#include "items/item_util.h"
#include "net/changed_item.h"
#include "net/inter_client.h"
#include "protocol/inter_protocol.h"
#include "protocol/records/character.h"
#include "protocol/records/item.h"
#include "protocol/records/item_def.h"
#include "settings/functions/system_open_util.h"
#include "tables/itemdefDB.h"
#include "tables/mapinfoDB.h"
#include "ui/kit/common_picture.h"
#include "ui/kit/show_rows.h"
#include "world/map/current_map.h"
#include "world/map/guild_util.h"

using InterMsg::InterItemDef;

namespace {

const itemdefDB& potionRow(int32_t itemID)
{
    return *InterClient::mItemDesp2.at(itemID)->DB;
}

Text potionCount(int32_t count)
{
    return fmt::format("[{}]{}[-]", count > 0 ? "FFFFFF" : "FF0000", count);
}

}

void QuickHPButton::onEnable()
{
    listen(InterMsg::InterProtocol::cNotifyItemChange, &QuickHPButton::OnItemChange);
    listen(LocalMsgType::VMHotkey_Click, &QuickHPButton::OnVMHotkeyClick);
    listen(LocalMsgType::ENTER_GAME_OVER, &QuickHPButton::Init);  // the bag is known by then
    Init();
}

void QuickHPButton::onDisable()
{
    unlistenAll();
}

void QuickHPButton::Init()
{
    constexpr int32_t healthPotion = 7;
    itemIDs = {};
    for (const auto& [id, definition, _] : InterClient::mItemDesp2)
        if (definition->DB->_sub_type == healthPotion)
            itemIDs.add(id);
    // With no potion kinds known, itemDef stays as it was. While it is null, number is 0, so a tap
    // opens the list before anything reads itemDef.
    if (itemIDs.empty())
        return;
    // weakestAtHand walks this list from its end and depends on the descending order.
    itemIDs.sort([](int32_t a, int32_t b) { return potionRow(a)._power > potionRow(b)._power; });
    // With no potion in the bag the strongest kind is shown, with a red 0.
    SelectItemID(weakestAtHand().value_or(itemIDs[0]));
}

// Returns the weakest kind of potion in the bag, as that one is used up first.
std::optional<int32_t> QuickHPButton::weakestAtHand() const
{
    for (int rest = itemIDs.size() - 1; rest >= 0; --rest)
        if (InterItemDef::GetItemNumInBag(itemIDs[rest]) > 0)
            return itemIDs[rest];
    return {};
}

void QuickHPButton::SelectItemID(int32_t itemID)
{
    itemDef = InterClient::mItemDesp2.at(itemID);
    showList(false);
    showItemPicture(textureIcon, potionRow(itemID));
    RefreshNumber();
    // A running cooldown is not ended by this: mCDBegin stays set, so coolDown paints the overlay
    // again and changing the kind does not shorten the wait.
    spriteCD->setFillAmount(0);
}

void QuickHPButton::RefreshNumber()
{
    number = itemDef ? InterItemDef::GetItemNumInBag(itemDef->DB->_item_id) : 0;
    labelNumber->setText(potionCount(number));
}

void QuickHPButton::OnItemChange(const ChangedItem& change)
{
    // Until the game is entered these notices are skipped; ENTER_GAME_OVER runs Init, which counts
    // afresh.
    if (!Global::mInterClient->isEnterGameOver || !change.fromServer ||
        !InterItemDef::IsPosInBag(change.position))
        return;
    RefreshNumber();
    if (number == 0)  // this kind is used up, or the player never had it
        if (const std::optional<int32_t> other = weakestAtHand())
            SelectItemID(*other);
}

void QuickHPButton::OnVMHotkeyClick(int32_t index)
{
    constexpr int32_t potionKey = 6;
    if (index == potionKey)
        OnButtonClick();
}

void QuickHPButton::OnButtonClick()
{
    if (mCDBegin)
        return Global::Alert("Q_HPB_11432", true);
    if (number == 0)
        return OnMore();
    const Ref<InterMsg::InterItem> potion = ItemUtil::GetItemInBag(itemDef->DB->_item_id);
    if (!potion)
        return;
    if (const Text reason = whyNotDrink(); !reason.empty())
        return Global::Alert(reason, false);
    ItemUser::UseItem(potion, 1, 1);
    // _vitality holds milliseconds: 5000 gives a wait of 5 seconds.
    BeginCD(float(itemDef->DB->_vitality) / 1000);
}

Text QuickHPButton::whyNotDrink() const
{
    const InterMsg::InterCharacter& hero = *world::self();
    if (hero.mHp >= hero.mMaxHp)
        return Global::GetTip("Q_HPB_11433");
    if (hero.mHp <= 0)
        return Global::GetTip("TIP_USE_ITEM_REBORN_ALERT");
    const Ref<mapinfoDB> map = world::mapRow();
    if (map && TableText::numbers(map->_di).contains(itemDef->DB->_item_id))
        return Global::GetTip("TIP_USE_ITEM_MAPALERT", itemDef->DB->_name);
    return {};
}

void QuickHPButton::BeginCD(float seconds)
{
    spriteCD->setFillAmount(0);
    mCDTime = seconds;
    mCurCDTime = 0;
    mCDBegin = true;
}

void QuickHPButton::OnMore()
{
    showList(!objMoreContent->active());
}

void QuickHPButton::showList(bool shown)
{
    objMoreContent->setActive(shown);
    TransformUtil::SetEulerAnglesZ(btnMore, shown ? 180 : 0);
    // The rows are filled at each opening, so their counts date from then.
    if (shown)
        showRows(itemGrid, moreItemBlueprint, itemIDs,
                 [this](QuickHPMoreItem& row, int32_t id) { row.Init(id, this); });
}

void QuickHPButton::onFrame()
{
    if (mCDBegin)
        coolDown();
    if (!objMoreContent->active())
        return;
    mOpenTime -= Clock::frameTime();
    if (mOpenTime <= 0) {
        mOpenTime = listSeconds;
        showList(false);
    }
}

void QuickHPButton::coolDown()
{
    // Unscaled time keeps the wait at its real length when the game's time scale changes. After 2
    // of 5 seconds the fill is 0.4; at the end it drops to 0, and a length of 0 ends at once
    // without dividing.
    mCurCDTime += Clock::unscaledFrameTime();
    mCDBegin = mCurCDTime < mCDTime;
    spriteCD->setFillAmount(mCDBegin ? mCurCDTime / mCDTime : 0);
}

void QuickHPMoreItem::Init(int32_t id, const Ref<QuickHPButton>& button)
{
    itemID = id;
    quickButton = button;
    number = ItemUtil::CountItemNumber(id);
    showItemPicture(textureIcon, potionRow(id));
    labelNumber->setText(potionCount(number));
}

void QuickHPMoreItem::OnItemClick()
{
    // A kind that is not in the bag cannot be chosen; the tap leads to the guild shop instead, or
    // to an alert for a player without a guild.
    if (number > 0)
        quickButton->SelectItemID(itemID);
    else if (GuildUtil::IsInGuild())
        SystemOpenUtil::OpenPanel(FunctionId::guildShop);
    else
        Global::Alert("Q_HPM_I_11434", true);
}
