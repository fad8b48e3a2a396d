/*
 * Offers the player a blessing on maps whose id contains "jytz". ZhuFuButton sends a request,
 * offerBlessing turns the server's message into a tip, and the tip's button leads to ZhuFuMe,
 * which pays. mIsClickButton links the payment to the message that follows it.
 */
#include "core/global.h"
#include "engine/widgets/widget.h"
#include "main_screen/mini_map/little_map_logic.h"
#include "messages/JingYanFuBen.h"
#include "net/inter_client.h"
#include "ui/kit/questions.h"
#include "world/map/current_map.h"

namespace LogicLibrary {

void LittleMapLogic::IsJingYan()
{
    const bool isHere = world::mapId().find("jytz") != Text::npos;
    Data->mZhuFuButton->setActive(isHere);
    fingerHint.show("finger_effect", Data->zhuFuFingerEff_spr, isHere);
}

void LittleMapLogic::ClearZhufuEffect()
{
    mZhufuEffect.hide();
}

void LittleMapLogic::ZhuFuButton()
{
    mIsClickButton = false;  // the last payment may have been refused, which has no reply
    Global::SendLuaMsg("jyfb", 200);
    fingerHint.hide();
}

void LittleMapLogic::offerBlessing(const Ref<JingYanFuBen::Blessinfo>& blessing)
{
    // ZhuFuTips reads up to index 4. A shorter list is dropped before the flag is touched, so a
    // payment still awaits its effect.
    constexpr int32_t allEntries = 5;
    if (blessing->info.size() < allEntries)
        return;
    ZhuFuTips(blessing->info);
    // Reading the flag clears it, so one payment plays the effect once.
    if (std::exchange(mIsClickButton, false))
        mZhufuEffect.play("guwu_effect", Data->blessingEffect_spr);
}

void LittleMapLogic::ZhuFuTips(const List<int32_t>& zhufuParam)
{
    enum { forGold = 1, forMoney };
    // Kinds other than 1 and 2 have nothing to buy and get a tip without a callback.
    const int32_t kind = zhufuParam[1];
    Ref<TipParam> tip;
    if (kind == forGold || kind == forMoney) {
        tip = ask(Global::GetTip(kind == forGold ? "TIP_BLESSING_GOLD" : "TIP_BLESSING_MONEY",
                                 zhufuParam[4], zhufuParam[2], zhufuParam[3]),
                  {this, &LittleMapLogic::ZhuFuMe});
        tip->LButtonFont = Global::GetTip("A_leave");
        tip->RButtonFont = Global::GetTip("BUTTON_NAME_BLESS");
    } else {
        tip = inform(Global::GetTip("TIP_BLESSING_FILLED", zhufuParam[3]));
        tip->MButtonFont = Global::GetTip("A_leave");
    }
    tip->Width = 750;
    tip->Height = 450;
}

void LittleMapLogic::ZhuFuMe()
{
    mIsClickButton = true;
    Global::SendLuaMsg("jyfb", 600);
}

}
