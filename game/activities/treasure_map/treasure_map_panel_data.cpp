/*
 * Digs at the place the hero has reached and plays out the draw for its prize. Creating the panel
 * sends the dig request, and the reply fills the rows and starts the light. When the light stops,
 * the prize is announced, the button is enabled and a countdown begins that presses it by itself.
 * The prize is held until it is announced, so closing the panel early does not lose the message.
 */
#include "activities/treasure_map/treasure_map_panel_data.h"

#include "activities/treasure_map/treasure_map_panel_logic.h"
#include "actors/events/event_fields.h"
#include "actors/hero/player3d_main.h"
#include "core/events/event_ids.h"
#include "core/global.h"
#include "items/cells/item_cells.h"
#include "items/item_name.h"
#include "messages/DigSystem.h"
#include "ui/kit/show_rows.h"
#include "ui/panels/ui_manager.h"
#include "world/map/display_map.h"

using LogicLibrary::TreasureMapPanelLogic;

void TreasureMapItemData::Init(int32_t typeId, int32_t num)
{
    showItem(item_tf, typeId, num);
    item_name->setText(itemName(typeId));
}

void TreasureMapPanelData::onCreate()
{
    // Listening begins before the dig request goes out, so that its reply finds the panel ready.
    listen(TreasureMapPanelLogic::TreasureMapPanelData_UpdateAwardInfo,
           &TreasureMapPanelData::UpdateAwardInfo);
    Global::SetGreyRecursively(sure_btn, true);
    DigTreasureMap();
}

void TreasureMapPanelData::onDestroy()
{
    ShowGetItemChatMessage();
}

void TreasureMapPanelData::DigTreasureMap()
{
    // Taking the place out of DigDic makes sure that it is dug only once. If none is set, the
    // collecting state is still ended but no request is sent.
    const ValueMap place = std::exchange(DisplayMap::DigDic, nullptr);
    DisplayMap::mIsCollecting = false;
    if (DisplayMap::mTarget)
        DisplayMap::mTarget->EndCollect();
    if (place)
        Global::SendLuaMsg("DigSystem", 100, std::to_string(EventFields(place).number("id")));
}

void TreasureMapPanelData::UpdateAwardInfo(
    const Ref<DigSystem::Msg_S2C_DigSystem_Notify_Lottery>& prizes)
{
    if (prizes->AwardInfo.empty())
        return;
    int32_t place = -1;
    // Finds the row where the light must stop: if the third prize is marked, place becomes 2.
    // Should several be marked, the last one counts.
    for (int32_t i = 0; i < prizes->AwardInfo.size(); ++i)
        if (prizes->AwardInfo[i]->nIsAward > 0) {
            place = i;
            won = prizes->AwardInfo[i];
        }
    showRows(itemGrid_grid, treasureMapItem_pref, prizes->AwardInfo,
             [](TreasureMapItemData& row, const Ref<DigSystem::sAwardInfo>& prize) {
                 row.Init(prize->nAwardId, prize->nAwardNum);
             });
    // The rows are laid out before the light runs over them, and the marker takes the grid's scale
    // to match their size.
    itemGrid_grid->reposition();
    selected_tf->setLocalScale(itemGrid_grid->node()->localScale());
    light.run(shownRows(itemGrid_grid), place, selected_tf,
              {this, &TreasureMapPanelData::offerNext});
}

void TreasureMapPanelData::offerNext()
{
    constexpr int32_t secondsToNext = 5;
    ShowGetItemChatMessage();
    canSure = true;
    Global::SetGreyRecursively(sure_btn, false);
    // After 5 seconds the countdown calls SureClick, so the hero goes on without the player.
    untilNext.start(secondsToNext, countTime_lbl, {this, &TreasureMapPanelData::SureClick},
                    [](int32_t left) { return Global::GetTip("G_I_E_11315", left); });
}

void TreasureMapPanelData::ShowGetItemChatMessage()
{
    // Clearing the prize while reading it keeps the message to one, though both offerNext and
    // onDestroy come here.
    if (const auto prize = std::exchange(won, nullptr))
        MsgDispatch::SendMsg(LocalMsgType::CLIENT_GET_ITEM_CHATMESSAGE,
                             ValueMap{{"typeId", prize->nAwardId}, {"num", prize->nAwardNum}});
}

void TreasureMapPanelData::SureClick()
{
    // The grey look is only for the eye. This check is what stops a press before the light has
    // finished.
    if (!canSure)
        return;
    CloseClick();
    ModelManager::Get<TreasureMapPanelLogic>()->DigNextTreasureMap(false);
}

void TreasureMapPanelData::CloseClick()
{
    UIManager::Close("treasuremappanel");
}
