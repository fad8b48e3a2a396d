/*
 * Handles the ways to advance a growth system: one step by click, repeated steps, and items that
 * win a star directly. Requests pass through a DeedSlot, whose ask() decides whether one may be
 * sent. Single clicks and star items use the slot "advance", automatic steps use "nextAdvance",
 * and UpdateAutoStatus reports both as answered. SetUpOneLevelDate picks the star item in advance,
 * and UpOneStarClick later uses that choice.
 */
#include "config/json_db.h"
#include "config/table_text.h"
#include "core/global.h"
#include "core/helpers/check_func_helper.h"
#include "core/text/parse.h"
#include "engine/widgets/label.h"
#include "growth/elixirs/elixirs.h"
#include "growth/stages/player_system_def.h"
#include "growth/systems/blessing_bar.h"
#include "growth/systems/growth_system_data.h"
#include "items/obtaining/batch_use_item_panel_data.h"
#include "messages/funcsystem.h"
#include "net/inter_client.h"
#include "protocol/records/item_def.h"
#include "tables/playersystem_lua_jsonDB.h"
#include "ui/panels/ui_manager.h"

using InterMsg::InterItemDef;

namespace {

// Message numbers for the server. The first two go out with a plain text, byStarItem with a
// request record.
constexpr int32_t once = 101, automatically = 102, byStarItem = 110;

// Returns the item with which the player can win a star. Of several that he holds, it is the one
// with the lowest rank, and the first among equals. 0 if he holds none.
int32_t starItemFor(int32_t stage)
{
    const Ref<playersystem_lua_jsonDB> row = JsonDB::playersystem_lua_jsonDBDict.get(stage);
    int32_t chosen = 0, lowest = 0;
    // An unknown stage has no entries and so gives 0. An entry that doesn't have exactly three
    // parts is skipped.
    for (const Text& entry : TableText::entries(row ? row->_up_star_material : ""))
        if (const List<Text> parts = TableText::entries(entry, ';'); parts.size() == 3) {
            const int32_t item = BQUtil::ParseInt(parts[0]), rank = BQUtil::ParseInt(parts[1]);
            // If items of the ranks 3, 1 and 1 are all held, the second is chosen: 1 is below 3,
            // but the last 1 isn't below 1.
            if ((chosen == 0 || rank < lowest) && InterItemDef::GetItemNumInBag(item) > 0) {
                chosen = item;
                lowest = rank;
            }
        }
    return chosen;
}

}

void GrowthSystemData::SendMsg(int32_t msgid, const Text& data)
{
    Global::mInterClient->LuaMsg(GetLuaName(), msgid, data);
}

void GrowthSystemData::askToAdvance(DeedSlot& answer, int32_t msgid)
{
    // The switch for money is read at each request, so a change during automatic advancing applies
    // from the next step on.
    if (answer.ask())
        SendMsg(msgid, UseVcoinGou->active() ? "1" : "0");
}

void GrowthSystemData::JJClick()
{
    Global::OpenCloseSound();
    // A single step ends automatic advancing first, so the two don't go on side by side.
    setAutoJJ(false);
    askToAdvance(advance, once);
}

// Unless money may be used, the player needs the material also to switch automatic advancing off.
void GrowthSystemData::AutoJJClick()
{
    Global::OpenCloseSound();
    if (!def || (!UseVcoinGou->active() && !CheckFuncHelper::CheckBagNumOrCurrencyIsEnough(
                                               def->consumeID, def->consumeNum, true, true)))
        return;
    advances.toggle();
}

// The step of automatic advancing. It always returns true (go on), since the server's answer ends
// it.
bool GrowthSystemData::advanceByItself()
{
    askToAdvance(nextAdvance, automatically);
    return true;
}

bool GrowthSystemData::AutoJJ() const
{
    return advances.isOn();
}

void GrowthSystemData::setAutoJJ(bool isOn)
{
    if (isOn)
        advances.start();
    else
        advances.stop();
}

void GrowthSystemData::ChangeAutoState(bool isOn)
{
    // Changes only the words on the button; whether the mode is on is known to "advances".
    AutoJJFont->setText(Global::GetTip(isOn ? "C_cancel2" : "F_Z_S_P_6"));
}

void GrowthSystemData::UpdateAutoStatus()
{
    advance.answered();
    nextAdvance.answered();
    setAutoJJ(false);
}

void GrowthSystemData::UseMoneyClick()
{
    Global::OpenCloseSound();
    UseVcoinGou->setActive(!UseVcoinGou->active());
}

void GrowthSystemData::SetUpOneLevelDate()
{
    // At the full level or before a due break no item is offered, whatever the bag holds.
    const bool isOffered = !isFullLevel() && !isBreakDue();
    upOneLevelItemID = isOffered ? starItemFor(def->id) : 0;
    // markNextStar must come first in the condition, because it also clears old red points when
    // there is no item. It returns true for -1, hence the second test. With 3 stars the index 3
    // marks the fourth star, or 4 the fifth if isFilled() holds.
    const bool canRise = bar->markNextStar(upOneLevelItemID == 0 ? -1 : def->star + isFilled()) &&
                         upOneLevelItemID > 0;
    Global::SetGrey(upOneStar_spr, !canRise);
    upOneStarRP_go->setActive(canRise);
}

// Uses the item that the dialog shows, even if another one would win the next star by then.
void GrowthSystemData::UpOneStarClick()
{
    // Copied now, since a change in the bag can choose another item while the dialog is open.
    const int32_t item = upOneLevelItemID;
    if (!def)
        return;
    if (item == 0)
        return Global::Alert("NoItemTips", true);
    const Callback<int32_t> use{Ref(this), [=, this](int32_t count) { useForStar(item, count); }};
    UIManager::Open("batchuseitempanel", {}, 0, {}, [item, use](const Ref<Node>& dialog) {
        if (dialog)
            dialog->component<BatchUseItemPanelData>()->SetInfo(
                item, InterItemDef::GetItemNumInBag(item), use);
    });
}

void GrowthSystemData::useForStar(int32_t item, int32_t count)
{
    // The slot is asked only once the count is confirmed, so a dialog closed without a choice
    // doesn't occupy it.
    if (!advance.ask())
        return;
    const auto request = make<funcsystem::C_S_ReqDirectUpOneStar>();
    request->nUseNum = count;
    request->nItemId = item;
    Global::SendLuaMsg(GetLuaName(), byStarItem, request);
}

void GrowthSystemData::Process_Item_Change()
{
    // SetUpOneLevelDate reads def without a check, and the bag can change before the page has its
    // data.
    if (!def)
        return;
    SetUpOneLevelDate();
    showMarks();
}

void GrowthSystemData::ZZClick()
{
    Global::OpenCloseSound();
    if (!def)
        return;
    if (def->grade < ziZhiOpenLv)
        return Global::Alert("F_Z_S_D_11549", true, Global::NumberToCharacter(ziZhiOpenLv));
    // If either item is missing from the table row, the click has no effect beyond its sound.
    if (def->item1ID > 0 && def->item2ID > 0)
        AttributeData->ShowZZDAttr();
}
