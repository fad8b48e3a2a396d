/*
 * Keeps the bar with the player's VIP grade, experience and diamonds up to date. InitInfo draws
 * what the server tells about the grade, and the diamonds are read from the player's own record at
 * the start, with each InitInfo and whenever the money changes.
 */
#include "economy/vip/vip_top_data.h"

#include "config/json_db.h"
#include "core/global.h"
#include "core/text/string_helper.h"
#include "engine/animation/tween.h"
#include "engine/widgets/label.h"
#include "messages/Vipwindow.h"
#include "protocol/inter_protocol.h"
#include "protocol/records/character.h"
#include "settings/functions/system_open_util.h"
#include "tables/vipuiDB.h"
#include "world/map/current_map.h"

#include <fmt/format.h>

void VIPTopData::onCreate()
{
    listen(InterMsg::InterProtocol::cNotifyGameMoneyChange, &VIPTopData::Process_GameMoneyChange);
}

void VIPTopData::onStart()
{
    glow.show("effect_firstrecharge_ellipse", effect_spr);
    Process_GameMoneyChange();
}

void VIPTopData::Process_GameMoneyChange()
{
    nowHave_f->setText(StringHelper::GetMoneyShortNum(world::self()->mDiamond));
}

void VIPTopData::InitInfo(const Ref<Vipwindow::VipGradeInfo>& info)
{
    const int32_t grade = info->nGrade, experience = info->nVipExp;
    Process_GameMoneyChange();
    nowLevel_f->setText(std::to_string(Global::GetVipLv(grade)));
    // Without a grade the player has no tier yet.
    vipTypeName->setText(grade > 0 ? Global::GetVipName(grade) : "VIP");

    // Rows are keyed by grade times 100, so grade 4 looks for 500. If there is none, the grade is
    // the highest, and the bar is shown full.
    const Ref<vipuiDB> next = JsonDB::vipuiDBDict.get((grade + 1) * 100);
    objDownTitle->setActive(bool(next));
    if (!next) {
        nowExp_f->setText(Global::GetTip("TIP_GODSKILL_MAXLEVEL"));
        return showProgress(1);
    }
    const int32_t needed = next->_need_diamond;
    // With 60 of 300, the tip says 240 and the bar fills to 0.2.
    descLab->setText(Global::GetTip("VIPT_D_11771", needed - experience, next->_vip_name));
    nowExp_f->setText(fmt::format("{}/{}", experience, needed));
    // Experience beyond the need is capped at a full bar, and a need of 0 gives an empty one
    // instead of a division by zero.
    showProgress(needed > 0 ? std::min(float(experience) / float(needed), 1.f) : 0);
}

// The bar grows slowly if the player sees it. Its first value is shown at once.
void VIPTopData::showProgress(float share)
{
    // The exchange stands first so that the flag is cleared even while the bar is hidden.
    const bool isSeen = !std::exchange(isFirstSetExp, false) && node()->activeInTree();
    // A tween still running would go on and overwrite the new value.
    Tweens::kill(nowExpSpr);
    if (isSeen)
        Tweens::fill(nowExpSpr, share, 1);
    else
        nowExpSpr->setFillAmount(share);
}

void VIPTopData::OnToWelfar()
{
    SystemOpenUtil::OpenPanel(FunctionId::mall);
}
