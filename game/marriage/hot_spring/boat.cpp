/*
 * Holds the rules on boats that two panels share: which boats count as owned, which model stands
 * for a boat and how its time reads. A model is found in two steps, from the boat's row to its
 * costume and from there to a number, and show() puts it on a figure with the player's own job and
 * gender.
 */
#include "marriage/hot_spring/boat.h"

#include "actors/panel_models/ui_3d_model.h"
#include "config/json_db.h"
#include "core/global.h"
#include "core/text/time_format.h"
#include "messages/Sauna.h"
#include "net/inter_client.h"
#include "protocol/records/character.h"
#include "tables/fashionsystemDB.h"
#include "tables/sauna_boatDB.h"

bool boat::isOwned(const Sauna::BoatInfo& boat)
{
    // Times of -1 and 30 both mean owned, and 0 means the boat has lapsed.
    constexpr int32_t forGood = -1;
    return boat.remainTime == forGood || boat.remainTime > 0;
}

int32_t boat::modelOf(int32_t id)
{
    const Ref<sauna_boatDB> row = JsonDB::Get_sauna_boatDB(id);
    const Ref<fashionsystemDB> costume =
        row ? JsonDB::Get_fashionsystemDB(row->_fashion_id) : nullptr;
    return costume ? costume->_avata : 0;
}

Text boat::timeLeft(int32_t seconds)
{
    return Global::GetTip("F_I_P_D_11364") + TimeFormatHelper::ConvertTime(seconds, false);
}

void boat::show(const Ref<UI3DModel>& figure, const Ref<Sprite>& stand, int32_t system,
                int32_t model)
{
    // modelOf gives 0 for a missing row, and the figure then stays as it was.
    if (!figure || model == 0)
        return;
    const InterMsg::InterCharacter& hero = *Global::mInterClient->mMainCharacter;
    const auto look = modelOn(stand, system, model);
    look->clothID = model;
    look->job = hero.mJob;
    look->gender = hero.mGender;
    figure->LoadOtherModel(look);
}
