/*
 * Lets the player swap the pet that works in one mine. InitData stores the mine's id, hides the
 * old rows and sends request 402; the answer with talk id 5 fills the two sums and the rows of
 * pets. A click on a row comes back to the panel through the row's callback, and for an idle pet
 * the panel sends request 403. All of this relies on mMineId, which stays the same until the panel
 * is opened again.
 */
#include "growth/pets/mines/slave_change_panel.h"

#include "actors/panel_models/ui_3d_model.h"
#include "core/ask_game.h"
#include "core/global.h"
#include "core/time/new_day.h"
#include "engine/widgets/list.h"
#include "growth/pets/mines/slave_mine.h"
#include "messages/SlaveMine.h"
#include "net/window_reply.h"
#include "protocol/inter_protocol.h"
#include "tables/pet_baseDB.h"
#include "ui/kit/show_rows.h"
#include "ui/panels/awaited_page.h"
#include "ui/tips/tips_panel_def.h"
#include "world/scene/display_ground.h"

using slaveMine::yieldOf;

void SlaveMineSlaveItem::onCreate()
{
    ui3DModel = UI3DModelMgr::instance()->Pool(model_spr->node());
}

// Shows a pet. A free one that is stronger than the present worker has a red point.
void SlaveMineSlaveItem::InitData(const Slave& shown, int32_t scoreHere)
{
    slave = shown;
    const bool isBusy = slave->nFlag == WorksHere || slave->nFlag == WorksElsewhere;
    state_spr->node()->setActive(isBusy);
    state_lbl->setText(
        isBusy ? Global::GetTip(slave->nFlag == WorksHere ? "TIP_SLAVE_STATE1" : "TIP_SLAVE_STATE2")
               : Text());
    select_go->setActive(slave->nFlag == WorksHere);
    // scoreHere is 0 when no pet works in this mine, so then an idle pet with any score above 0
    // gets the point. An equal score gets none.
    redPoint_go->setActive(slave->nFlag == Idle && slave->nScore > scoreHere);
    score_lbl->setText(std::to_string(slave->nScore) + Global::GetTip("G_10437"));
    const slaveMine::Yield tick = yieldOf(slave->strEachAwards);
    speed_lbl->setText(Global::GetTip("TIP_CHANGESLAVE_MONEY", tick.count));
    speed_spr->setSpriteName(Global::GetMoneyTypeSpriteName(tick.item));
    if (const Ref<pet_baseDB> pet = slaveMine::petOf(slave->nSlaveID)) {
        const auto model = modelOn(model_spr, UI3DModelMgr::ChangeSlavePanel, pet->_modelID);
        model->scale = 0.5f;
        ui3DModel->LoadOtherModel(model);
    }
}

void SlaveMineSlaveItem::ClickSlave()
{
    chosen(slave);
}

void SlaveChangePanel::onCreate()
{
    listen(InterMsg::InterProtocol::cResCommonLuaMsg, &SlaveChangePanel::CommonLuaMsg);
}

void SlaveChangePanel::InitData(const Text& mine)
{
    mMineId = mine;
    node()->setActive(true);
    AwaitedPage::begin(node());
    // The rows still show the pets listed for the last mine. They are hidden until the answer
    // comes, because a click on one would send its old index together with the new mine's id.
    for (const auto& cell : shownRows<SlaveMineSlaveItem>(slave_grid))
        cell->node()->setActive(false);
    total_lbl->setText({});
    current_lbl->setText({});
    requestEachDay(this, [mine] { slaveMine::send(402, mine); });
}

void SlaveChangePanel::close()
{
    node()->setActive(false);
    closed();
}

void SlaveChangePanel::closeFor(const Text& mine)
{
    // Unlike close, this doesn't run closed. The page calls it while drawing its mines, and closed
    // would make the page ask for its list again.
    if (node()->active() && mMineId == mine)
        node()->setActive(false);
}

void SlaveChangePanel::CommonLuaMsg(const WindowReply& reply)
{
    const auto list = reply.as<SlaveMine::slaveList>(slaveMine::window, 5);
    if (!list || !node()->active())
        return;
    // The total covers the pets at work in any mine, this one included: 300 here, 500 elsewhere
    // and an idle pet give a total of 800 and 300 for here.
    int64_t total = 0, here = 0;
    int32_t scoreHere = 0;
    for (const auto& slave : list->slaveInfo) {
        const int32_t gathered = yieldOf(slave->strAwards).count;
        if (slave->nFlag != SlaveMineSlaveItem::Idle)
            total += gathered;
        if (slave->nFlag == SlaveMineSlaveItem::WorksHere) {
            here = gathered;
            scoreHere = slave->nScore;
        }
    }
    total_lbl->setText(slaveMine::inUnits(total));
    current_lbl->setText(slaveMine::inUnits(here));
    // The rows need a second pass, since each is compared with scoreHere, and the pet that works
    // here may stand anywhere in the list.
    showRows(slave_grid, slaveItem_pref, list->slaveInfo,
             [&](SlaveMineSlaveItem& cell, const SlaveMineSlaveItem::Slave& slave) {
                 cell.chosen = {this, &SlaveChangePanel::ChangeSlaveIcon};
                 cell.InitData(slave, scoreHere);
             });
}

void SlaveChangePanel::ChangeSlaveIcon(const SlaveMineSlaveItem::Slave& slave)
{
    constexpr double coolDown = 5;
    Global::OpenCloseSound();
    if (slave->nFlag == SlaveMineSlaveItem::WorksElsewhere)
        return Global::Alert("TIP_CHANGESLAVETIP2", true);
    if (slave->nFlag != SlaveMineSlaveItem::Idle)
        return;
    if (coolingDown.running())
        return Global::Alert("TIP_SLAVEMINE_DONCHANGE", true);
    // Nothing has to happen when the time is over. Only running() matters, and it is tested above.
    coolingDown.after(coolDown, [] {});
    // Mine 17 and a pet with index 3 give "17_3".
    slaveMine::send(403, mMineId + "_" + std::to_string(slave->nSlaveIdx));
}

void SlaveChangePanel::GotoGetSlave()
{
    constexpr int32_t whereToGetPets = 1013;
    Global::OpenCloseSound();
    if (const Ref<TipsPanelDef> row = DisplayGround::tipsPanelDefDic.get(whereToGetPets))
        Game::runLink(row->GetRightEvent());
}
