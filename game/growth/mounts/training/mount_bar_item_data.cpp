/*
 * Draws one washed attribute as two bars and a text, and reports taps on its lock. The row does
 * not change its own lock: it sends itself with MountWash_Locktem, and showLock() sets the
 * picture.
 */
#include "core/global.h"
#include "engine/widgets/label.h"
#include "growth/mounts/mount_base_panel_logic.h"
#include "growth/mounts/mount_rules.h"
#include "growth/mounts/training/mount_wash_panel_data.h"
#include "messages/Mount.h"

using mountRules::rateText;

static float shareOf(const Mount::WashingMarrowNode& rate)
{
    // The check keeps a maximum of 0 from being divided by, and the casts keep the fraction: 25 of
    // 100 gives 0.25.
    return rate.nMax < 1 ? 0 : float(rate.nExp) / float(rate.nMax);
}

// Shows the present rate and the washed one. The brighter bar behind the other one shows how much
// the player would win or lose.
void mountBarItemData::SetInfo(const Rate& now, const Rate& next)
{
    type = now->nAttrType;
    name_lbl->setText(Global::GetDBAttriTypeName(type) + "：");
    const Text present = "[927A71FF]" + rateText(now->nExp);
    // Without a difference the second bar is emptied. The text then shows the washed rate if there
    // is one, otherwise the maximum.
    if (!next || next->nExp == now->nExp) {
        bar_spr->setFillAmount(shareOf(*now));
        addBar_spr->setFillAmount(0);
        return barNum_lbl->setText(
            present + (next ? " → " + rateText(next->nExp) : " / " + rateText(now->nMax)));
    }
    const bool rises = next->nExp > now->nExp;
    // The front bar takes the lower rate, or it would cover the difference. For 30 to 50 of 100
    // the bars are 0.3 and 0.5, and for 50 to 30 they are the same with another sprite behind.
    bar_spr->setFillAmount(shareOf(rises ? *now : *next));
    addBar_spr->setFillAmount(shareOf(rises ? *next : *now));
    addBar_spr->setSpriteName(rises ? "img_jssl_jdtlv" : "img_jssl_jdthong");
    barNum_lbl->setText(present + " → " + rateText(next->nExp) + "[-]" +
                        (rises ? "[64CC72FF](+" : "[A51614FF](-") +
                        rateText(std::abs(next->nExp - now->nExp)) + ")");
}

void mountBarItemData::LockClick()
{
    Global::OpenCloseSound();
    MsgDispatch::SendMsg(MountBasePanelLogic::MountWash_Locktem, Ref(this));
}

void mountBarItemData::showLock(bool isLocked)
{
    lock_btn->setSpriteName(isLocked ? "btn_hbsuo" : "btn_hbsuo_kai");
}
