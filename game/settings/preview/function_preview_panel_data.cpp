/*
 * Lists the functions with their levels and rewards, and lets the player claim a reward. The rows
 * are built from the table first, and then the server is asked for the states, which come back
 * through the refresh event and set the buttons. A tapped row sends the select event, and the
 * panel scrolls to it; the opening choice goes the same way. Rows and states are matched by the
 * key of the table.
 */
#include "settings/preview/function_preview_panel_data.h"

#include "config/json_db.h"
#include "core/diagnostics/log.h"
#include "core/global.h"
#include "core/text/number_in.h"
#include "items/cells/item_cells.h"
#include "messages/Misc.h"
#include "net/inter_client.h"
#include "protocol/records/character.h"
#include "tables/level_noticeDB.h"
#include "ui/kit/award_button.h"
#include "ui/kit/common_picture.h"
#include "ui/kit/show_rows.h"
#include "ui/panels/ui_manager.h"

#include <fmt/format.h>

using Claim = SystemOpenAwardsGetStates;

void FunctionPreviewPanelData::onCreate()
{
    listen(FunctionPreviewItemData::selectEvent, &FunctionPreviewPanelData::OnItemSelect);
    listen(FunctionPreviewProxy::refreshEvent, &FunctionPreviewPanelData::OnRefreshItems);
}

void FunctionPreviewPanelData::Init(const Value& param)
{
    locateIndex = numberIn(param);
}

void FunctionPreviewPanelData::onStart()
{
    showCommonPicture(title_tex, "img_gongnangkaiqi");
    showCommonPicture(bg_tex, "img_gnkaidadi1");
    showRows(item_grid, functionPreviewItem_pref, JsonDB::level_noticeDBDict.keys(),
             [this](FunctionPreviewItemData& row, int32_t key) {
                 const Ref<level_noticeDB> function = JsonDB::level_noticeDBDict.at(key);
                 row.SetData(function, key);
                 funcItemDict.set(key, Ref(&row));
                 // Compares levels, not keys; if two functions open at the same level, the later
                 // row wins. A waiting reward can still replace this choice in OnRefreshItems.
                 if (function->_open_level == locateIndex)
                     selectItemData = Ref(&row);
             });
    // Asked only now, as the answer is applied to the rows in funcItemDict.
    FunctionPreviewProxy::RequestFunctionPreviewInfos();
}

void FunctionPreviewPanelData::OnRefreshItems(const List<Ref<Misc::SystemOpenAwardState>>& states)
{
    // Merged into what is known, so a function that this answer leaves out keeps its earlier
    // state.
    for (const Ref<Misc::SystemOpenAwardState>& award : states)
        configKey_states_pairs.set(award->id, Claim(award->state));
    for (const auto& [key, row, _] : funcItemDict) {
        const Claim* state = configKey_states_pairs.find(key);
        if (!state) {
            LoggerHelper::Error(
                fmt::format("前后端level_notice表配置不同，前端表缺少Key为：{}的配置!", key));
            // Without a state the row keeps the look that SetData gave it.
            continue;
        }
        // CanGetIndex stays set once a waiting reward is found, so later answers don't pull the
        // player away from the row in view.
        if (*state == Claim::CanGet && CanGetIndex < 0) {
            CanGetIndex = key;
            selectItemData = row;
        }
        row->SetServerInfo(*state);
    }
    // Emptied as it is used, so that a later refresh doesn't repeat the choice.
    if (const auto first = std::exchange(selectItemData, nullptr))
        first->BgClick();
}

void FunctionPreviewPanelData::OnItemSelect(const Value& param)
{
    // The event is shared with the pet panels, so a value of another type is passed over.
    if (!param.is<Ref<FunctionPreviewItemData>>())
        return;
    const auto row = param.exact<Ref<FunctionPreviewItemData>>();
    if (!row || row == currentFuncItemData)
        return;
    if (currentFuncItemData)
        currentFuncItemData->SetSelectStatus(false);
    currentFuncItemData = row;
    row->SetSelectStatus(true);
    Global::CenterOnScrollView(item_sv, row->node());
}

void FunctionPreviewPanelData::CloseClick()
{
    UIManager::Close("functionpreviewpanel");
}

void FunctionPreviewItemData::onCreate()
{
    award_sv->node()->events().click = {this, &FunctionPreviewItemData::BgClick};
}

void FunctionPreviewItemData::SetData(const Ref<level_noticeDB>& config, int32_t configKey)
{
    this->configKey = configKey;
    // Goes by the level until the server's state replaces it: a function that opens at 30 counts
    // as reached for a player of level 30.
    showReached(Global::mInterClient->mMainCharacter->mLevel >= config->_open_level);
    name_lbl->setText(config->_system_name);
    level_lbl->setText(openingText(*config));
    desp_lbl->setText(config->_desp_func);
    picture.show(*config, icon_tex, model_go);
    effectGo.show("move_effect", iconEffect_tf);
    if (config->_award_show_front >= 1)
        showRewards(awardGrid, Global::ParseAwardMsg(config->_award_show_front));
}

void FunctionPreviewItemData::SetServerInfo(Claim state)
{
    // Any state from the server ends the wait for a claim, whatever that state is.
    claiming.answered();
    systemOpenAwardsGetStates = state;
    showReached(state == Claim::CanGet || state == Claim::HasGot);
    showAward({btn_getAwards, redPoint, hasGet_go}, awardOf(int32_t(state)));
}

void FunctionPreviewItemData::OnClickGetAwards()
{
    Global::PlayTabSound();
    // The slot is asked last, so that a tap with nothing to claim doesn't touch it.
    if (systemOpenAwardsGetStates == Claim::CanGet && configKey != 0 && claiming.ask())
        FunctionPreviewProxy::RequestGetAwards(configKey);
}

void FunctionPreviewItemData::BgClick()
{
    MsgDispatch::SendMsg(selectEvent, Ref(this));
}

void FunctionPreviewItemData::SetSelectStatus(bool) {}

void FunctionPreviewItemData::showReached(bool isReached)
{
    showCommonPicture(bg_tex, isReached ? "img_gnkqdtu1" : "img_gnkqdtu11");
    Global::SetGrey(btn_getAwards, !isReached);
}
