/*
 * Goes through a table of slots and models and dresses the figure in each; the wing comes from the
 * caller, the mount is chosen by the figure, and the rest is read from the record.
 */
#include "actors/events/outfit.h"

#include "actors/actor/player3d.h"
#include "protocol/records/ghost.h"

void dressFromRecord(Player3D& figure, const InterMsg::InterGhost& record, int32_t wing)
{
    const std::pair<int32_t, int32_t> slots[] = {
        {Player3D::PLAYER_TYPE_CLOTH, record.mCloth},
        {Player3D::PLAYER_TYPE_WEAPON, record.mWeapon},
        {Player3D::PLAYER_TYPE_WING, wing},
        {Player3D::PLAYER_TYPE_MOUNT, figure.mountToWear(record)},
        {Player3D::PLAYER_TYPE_FAZHEN, record.GetFaZhenAModelID()},
        {Player3D::PLAYER_TYPE_TUTENG, record.GetTuTengModelID()},
        {Player3D::PLAYER_TYPE_YINJI, record.GetYinJiModelID()},
        {Player3D::PLAYER_TYPE_EIDOLON, record.GetEidolonID()},
        {Player3D::PLAYER_TYPE_HunHuan, record.GetHunHuanID()},
        {Player3D::PLAYER_TYPE_LongShen, record.GetLongShenID()},
        {Player3D::PLAYER_TYPE_HALO, record.GetHaloModelID()},
    };
    // A model of 0 is passed on as well, so Dress also hears of slots that are now empty.
    for (const auto& [slot, model] : slots)
        figure.Dress(slot, model);
}
