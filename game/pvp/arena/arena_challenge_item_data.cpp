/*
 * Fills one card of the arena with a player's rank, name, power and dressed figure, and keeps his
 * record for whoever handles the card later.
 */
#include "pvp/arena/arena_challenge_item_data.h"

#include "actors/panel_models/ui_3d_model.h"
#include "core/global.h"
#include "core/text/string_helper.h"
#include "engine/widgets/label.h"
#include "messages/Arena.h"
#include "ui/panels/interface_root.h"
#include "ui/rows/pub_power.h"

void ArenaChallengeItemData::UpdateInfo(const Ref<Arena::sArenaPlayerInfo>& info)
{
    player = info;
    Rank->setText(Global::GetTip("A_P_L_10563", info->nRank));
    Name->setText(StringHelper::GetShortName(info->strName));
    // The power display is made at the first call and kept. Later calls for the same card only
    // change its number, so displays don't pile up.
    if (!pubPowerData)
        pubPowerData = InterfaceRoot::current()->AddPubPower(power_tf, info->nFightPower);
    pubPowerData->SetPower(info->nFightPower, false);

    const auto sculpt = modelOn(ModelParentTf, UI3DModelMgr::AarenaPanelSystem);
    sculpt->job = info->nJob;
    sculpt->gender = info->nGender;
    sculpt->clothID = info->nCloth;
    sculpt->lWeaponID = info->nWeapon;
    sculpt->wingID = info->nWing;
    modelSlot(ModelParentTf->node(), false)->LoadClothModel(sculpt);
}
