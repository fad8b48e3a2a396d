/*
 * Fills one half of the couple's page from a player's record: names, offline mark, power, title
 * and figure.
 */
#include "marriage/couple/couple_partner.h"

#include "actors/panel_models/role_mode_change_data.h"
#include "core/global.h"
#include "core/text/string_helper.h"
#include "growth/titles/title.h"
#include "protocol/records/ghost.h"
#include "ui/panels/interface_root.h"
#include "ui/rows/pub_power.h"
#include "world/map/current_map.h"

void CouplePartner::show(const Ref<InterMsg::InterGhost>& player, const Text& mate, bool isOnline)
{
    name_lbl->setText(StringHelper::GetShortName(player->mName));
    nickName_lbl->setText(Global::GetTip("M_C_P_D_11519", StringHelper::GetShortName(mate)));
    online_go->setActive(!isOnline);
    // The power display is created once and then only updated, as show runs again with each new
    // record.
    if (!power)
        power = InterfaceRoot::current()->AddPubPower(power_tf, player->mAllce);
    power->SetPower(player->mAllce, false);

    showTitle(title_tex, titleName_lbl, player->mUsedTitles[0]);
    // The player's own figure is found by id, the mate's is built from the record passed in.
    if (world::isSelf(player->mID))
        figure->ShowModel(player->mID);
    else
        figure->ShowOtherPlayerModel(player);
}
