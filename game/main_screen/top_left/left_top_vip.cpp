/*
 * Runs the free VIP time in the corner and takes the offers down when the session ends. The
 * server's grade starts a countdown, which hands the seconds left to setMExpVipTime. That stores
 * them in mtime, from which the label, the look of the VIP button and the place of the tip follow.
 */
#include "config/json_db.h"
#include "core/global.h"
#include "core/text/time_format.h"
#include "main_screen/top_left/left_top_controller_logic.h"
#include "messages/Vipwindow.h"
#include "protocol/records/character.h"
#include "tables/free_vip_gradeDB.h"
#include "world/map/current_map.h"

namespace LogicLibrary {

void LeftTopControllerLogic::Process_NOTIFY_VIP_CHANGE() {}

void LeftTopControllerLogic::RefreshVIPStatus()
{
    const Ref<InterMsg::InterCharacter> hero = world::self();
    if (!hero)
        return;
    Data->VipButtonBg->setSpriteName("img_vipdi1");
    Global::SetGrey(Data->VipButtonBg, hero->mVip <= 0 && mtime <= 0 && hero->mLevel <= 0);
}

void LeftTopControllerLogic::showFreeVip(const Ref<Vipwindow::S_C_Free_vip_Grade_Info>& grade)
{
    // Stops the former countdown first. For an index below 1 this is all that happens, and the
    // display stays hidden.
    Close();
    if (grade->nIndex < 1)
        return;
    Data->TiYanVipObj->setActive(true);
    mTasklet.start(grade->nRemainTime, {this, &LeftTopControllerLogic::setMExpVipTime});
    // Comes after the start of the countdown, because the place of the tip depends on mtime.
    placeFreeVipTip(grade->nIndex);
}

void LeftTopControllerLogic::placeFreeVipTip(int32_t grade)
{
    const Ref<free_vip_gradeDB> row = JsonDB::Get_free_vip_gradeDB(grade);
    if (!row)
        return;
    const Ref<Sprite> tip = Data->TiYanVipSprTips;
    tip->setSpriteName(row->_mainUI_IconTips);
    tip->fitToPixels();
    const bool counts = mtime > 0 && Data->node()->activeInTree();
    // Each grade has two places, one for beside the running time and one for without it. A grade
    // that isn't listed leaves the tip where it was.
    for (const Ref<TiYanVipTipsVector>& place : Data->vipTiYanTipPos)
        if (place->key == grade)
            return tip->node()->setLocalPosition(counts ? place->pos : place->dontHaveTimeLabelPos);
}

int32_t LeftTopControllerLogic::mExpVipTime() const
{
    return mtime;
}

void LeftTopControllerLogic::setMExpVipTime(int32_t left)
{
    // Must be stored before RefreshVIPStatus, which reads it.
    mtime = left;
    Data->TiYanVip->setText(left > 0 ? TimeFormatHelper::Second2Display(left, true, true, true)
                                     : "");
    if (left <= 0)
        Data->TiYanVipObj->setActive(false);
    RefreshVIPStatus();
}

void LeftTopControllerLogic::Close()
{
    mTasklet.stop();
    Data->TiYanVipObj->setActive(false);
}

void LeftTopControllerLogic::endOffers()
{
    Close();
    // The countdowns stop before the buttons are hidden, as a further step of theirs would show
    // the buttons again while time is left.
    for (CountdownSlot* const offer : {&zsbjCountTimeCor, &flyUpRodeCountTimeCor})
        offer->stop();
    for (const Ref<Node>& button : {Data->zsbjBtn, Data->flyUpRodeBtn})
        button->setActive(false);
    Data->endRecycling();
    Data->ShowRechargeCard(1, {}, 0);
    Data->ShowSoulDiscount(nullptr);
}

}
