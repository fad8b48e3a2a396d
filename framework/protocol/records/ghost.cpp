/*
 * Derives an object's looks, identity and mini map data from its fields. The getters of looks are
 * lookups in mPlayerSystem under fixed keys. DDX() and DDY() first ask isHidden(), which may set
 * mHide, so reading the cell can change the object.
 */
#include "protocol/records/ghost.h"

#include "protocol/records/skill.h"

namespace InterMsg {

Text InterGhost::mUniqueID() const
{
    // Without a key the current mName serves, so the result can change when the name does.
    return _mUniqueID.empty() ? mName : _mUniqueID;
}

void InterGhost::setMUniqueID(const Text& key)
{
    _mUniqueID = key;
}

int32_t InterGhost::GetWingModelID() const
{
    return mPlayerSystem.get(100);
}

int32_t InterGhost::GetMountModelID() const
{
    return mPlayerSystem.get(200);
}

int32_t InterGhost::GetFaZhenAModelID() const
{
    return mPlayerSystem.get(300);
}

int32_t InterGhost::GetTuTengModelID() const
{
    return mPlayerSystem.get(400);
}

int32_t InterGhost::GetYinJiModelID() const
{
    return mPlayerSystem.get(401);
}

int32_t InterGhost::GetHunHuanID() const
{
    return mPlayerSystem.get(410);
}

int32_t InterGhost::GetFashionIconBg() const
{
    return mPlayerSystem.get(2000);
}

int32_t InterGhost::GetFashionChatItemBg() const
{
    return mPlayerSystem.get(2100);
}

int32_t InterGhost::GetHeadIcon() const
{
    return mPlayerSystem.get(2200);
}

int32_t InterGhost::GetEidolonID() const
{
    return mPlayerSystem.get(2300);
}

int32_t InterGhost::GetHaloModelID() const
{
    return mPlayerSystem.get(2400);
}

int32_t InterGhost::GetLongShenID() const
{
    return mPlayerSystem.get(2500);
}

int32_t InterGhost::GetExpGuardEquipModelId() const
{
    return mPlayerSystem.get(2600);
}

int32_t InterGhost::GetReduceGuardEquipModelId() const
{
    return mPlayerSystem.get(2700);
}

bool InterGhost::HasMountAvata() const
{
    // Asks for the key itself, so an entry with value 0 counts too, though GetMountModelID() then
    // returns 0.
    return mPlayerSystem.has(200);
}

static constexpr int32_t hiddenCell = -10000;

int32_t InterGhost::DDX()
{
    return isHidden() ? hiddenCell : mX;
}

int32_t InterGhost::DDY()
{
    return isHidden() ? hiddenCell : mY;
}

int32_t InterGhost::DDType() const
{
    return mType;
}

int32_t InterGhost::DDColor() const
{
    return mNameColor;
}

bool InterGhost::isHidden()
{
    constexpr int32_t invisible = 16;
    const Ref<InterStatus> status = mStatus.get(invisible);
    // The player's own character is exempt. For others mHide stays true after the status ends,
    // since nothing here clears it.
    if (status && status->dura >= 1 && mType != GHOST_TYPE_THIS)
        mHide = true;
    return mHide;
}

bool InterGhost::IsHookMonster() const
{
    return mMonsterTypeID == 2300004;
}

bool InterGhost::IsCruiseMonster() const
{
    return mMonsterTypeID == 2300005;
}

bool InterGhost::IsRobotMonster(int32_t id)
{
    // Both ends are excluded: 2300001 to 2399999 pass, among them the ids of hook and cruise
    // monsters.
    return id > 2300000 && id < 2400000;
}

}
