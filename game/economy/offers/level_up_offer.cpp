/*
 * Shows a paid package whose button follows the state the server last sent. onCreate adds the
 * listener before Ask sends the request, and the reply goes to takeState, which keeps it for
 * GetRewardClick to choose between paying and claiming. A credited payment runs Ask again through
 * the package, so the panel moves on to the claim by itself.
 */
#include "economy/offers/level_up_offer.h"

#include "config/json_db.h"
#include "core/global.h"
#include "engine/widgets/label.h"
#include "engine/widgets/list.h"
#include "engine/widgets/scroll.h"
#include "items/cells/item_cells.h"
#include "messages/Misc.h"
#include "net/inter_client.h"
#include "ui/panels/ui_manager.h"

static constexpr int32_t paymentGrade = 4301;

void ZSBJPanelData::onCreate()
{
    listen(2009, 20, &ZSBJPanelData::takeState);
    showRewards(rewardItem_grid, Global::GetGlobalConfig("DirectLevelup_Award"),
                [](ItemParam& icon) { icon.mAlwaysShowNum = true; });
    rewardItem_sv->resetPosition();
    rays.show("tczs_effect", effect_spr);
    Ask();
}

void ZSBJPanelData::Ask()
{
    Global::mInterClient->LuaMsg("misc", 114, "");
}

void ZSBJPanelData::takeState(const Ref<Misc::s_c_directLevelup_data>& data)
{
    panelData = data;
    package.show(data->state == ToBuy ? paymentGrade : 0);
    if (data->state == ToClaim)
        return getReward_lbl->setText(Global::GetTip("B_P_Get"));
    // A state that is neither ToBuy (0) nor ToClaim (1), say 2, leaves nothing to do here, so the
    // panel closes.
    if (data->state != ToBuy)
        return CloseClick();
    // price() gives 0 when the grade has no row, and the button then keeps its former text.
    if (const float price = package.price(); price > 0)
        getReward_lbl->setText(Global::GetTip("xianshiFuZeng_Moneny", price));
}

void ZSBJPanelData::GetRewardClick()
{
    if (!panelData)
        return;
    if (panelData->state == ToBuy)
        package.pay();
    else if (panelData->state == ToClaim && claiming.ask())
        Global::mInterClient->LuaMsg("misc", 115, "");
}

void ZSBJPanelData::CloseClick()
{
    UIManager::Close("zsbjpanel");
}
