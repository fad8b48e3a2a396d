/*
 * Answers questions about the current map, the own character and fixed ids, mostly for the
 * interface, and ends activities that two players share. The map checks read the map afresh on
 * each call and answer false while there is none. The texts and the ending action for a shared
 * activity come from one table, so the dialog, its confirm button and the displayed name agree on
 * the type. Rules that come from configuration are read from the tables at the time of the call.
 */
#include "config/json_db.h"
#include "config/table_text.h"
#include "core/events/event_bus.h"
#include "core/events/event_ids.h"
#include "core/global.h"
#include "core/text/string_helper.h"
#include "net/features.h"
#include "net/inter_client.h"
#include "protocol/records/character.h"
#include "protocol/records/map.h"
#include "tables/MountPublicCfgDB.h"
#include "tables/mondefDB.h"
#include "world/map/current_map.h"
#include "world/map/display_map.h"

List<Text> Global::mapNeedShowHPBar = {
    "mwmk",     "zysxzs11", "zysxzs12", "zysxzs13",  "zysxzs14", "zysxzs15", "zysxzs16",
    "zysxzs17", "zysxzs18", "zysxzs19", "zysxfs110", "zysxss11", "zysxss12", "zysxss13",
    "zysxss14", "zysxss15", "zysxss16", "zysxss17",  "zysxss18", "zysxss19", "zysxss110",
    "zysxzs2",  "zysxfs2",  "zysxgjs2", "zysxss2",   "dqz",      "dfdj",     "lxmk1",
    "lxmk2",    "lxmk3",    "lxmk4",    "lxmk5",     "lxmk6",
};

// The id of an instance is the map's id with a suffix.
static bool isOnOneOf(std::initializer_list<std::string_view> mapIds)
{
    const Ref<InterMsg::InterMap> map = world::map();
    return map && std::ranges::any_of(mapIds, [&](std::string_view id) {
               // A match anywhere in the id is enough, so "dqz#3" counts as "dqz". A short entry
               // therefore also covers longer ids that contain it.
               return map->mMap_ID.find(id) != Text::npos;
           });
}

bool Global::NeedShowCrossServerFlag()
{
    return isOnOneOf({"kfzc", "crosswar", "crossfightwar", "huanjtz", "kfrw"});
}

bool Global::NeedHidePlayerHead()
{
    return isOnOneOf({"dqz", "dfdj"});
}

bool Global::NeedHideMonsterLevel()
{
    return isOnOneOf({"dqz", "dfdj"});
}

bool Global::NeedSetEnemyNameRedColorMaps()
{
    return isOnOneOf({"dqz", "dfdj", "lxmk1", "lxmk2", "lxmk3", "lxmk4", "lxmk5", "lxmk6",
                      "crosswar", "crossfightwar", "wjjjc", "xianlingfb"});
}

bool Global::NeedShowRelive()
{
    return isOnOneOf({"supremeboss1", "supremeboss2", "supremeboss3", "supremeboss4",
                      "supremeboss5", "supremeboss6"});
}

bool Global::NeedShowEnemyNameMap()
{
    return isOnOneOf({"wjjjc", "xianlingfb"});
}

bool Global::NeedRotationMap()
{
    return isOnOneOf({"wjjjc", "xianlingfb"});
}

bool Global::IsShowSingleTaskTag()
{
    return IsInMag("kfrw");
}

// Needs the whole id to be equal, unlike isOnOneOf: an instance's id with a suffix doesn't match
// the plain map id.
bool Global::IsInMag(const Text& map_id)
{
    const Ref<InterMsg::InterMap> map = world::map();
    return map && map->mMap_ID == map_id;
}

Text Global::GetMapID()
{
    const Ref<InterMsg::InterMap> map = world::map();
    // Cuts off the instance's suffix: "dqz#3" becomes "dqz". Without a '#', find returns npos and
    // substr keeps the whole id.
    return map ? map->mMap_ID.substr(0, map->mMap_ID.find('#')) : Text();
}

bool Global::IsInCrossServer()
{
    return DisplayMap::mServerId == DisplayMap::mServerCrossId;
}

Ref<InterMsg::InterGhost> Global::GetMiniPlayer(uint32_t targetID)
{
    const Ref<InterMsg::InterMap> map = world::map();
    return map ? map->mMiniGhosts.get(targetID) : nullptr;
}

bool Global::NeedShowDBLevel(const Text& id)
{
    return id == "3500118" || id == "4300002" || id == "4300001";
}

bool Global::NeedNowShowPanelTask(int32_t taskId)
{
    return TableText::numbers(GetGlobalConfig("CURRENT_WING_TASK_ID")).contains(taskId);
}

bool Global::NeedShowSpecialEffectPlantClothID(int32_t clothID)
{
    return clothID == 70018;
}

int32_t Global::GetServerAreaChange(int32_t area)
{
    // Two blocks of 300 areas are both mapped to 1 to 300: 3450 becomes 150 and 3700 becomes 100.
    // Areas up to 3300 or above 3900 stay as they are.
    if (area <= 3300 || area > 3900)
        return area;
    return area <= 3600 ? area - 3300 : area - 3600;
}

// Returns the kind of a monster's teleport effect.
int32_t Global::GetPlantIDByName(int32_t plant_id)
{
    const Ref<mondefDB> monster = JsonDB::mondefDBDict.get(plant_id);
    // An unknown monster and a negative type both give 0.
    return monster ? std::max(0, monster->_tpeffect_type) : 0;
}

bool Global::IsDoubleMount(int32_t model_id)
{
    return model_id >= 36400 && model_id <= 36500;
}

void Global::CancelDoubleMount()
{
    mInterClient->LuaMsg("mount", 202, "");
}

void Global::CancelDoubleSauan()
{
    mInterClient->LuaMsg("sauna", 105, "");
}

namespace {

// What two players do together.
struct Together {
    int32_t type;
    const char *nameKey, *questionKey;
    void (*end)();
};
// The row for mounts must stay last, because togetherAs falls back to the last row. New types go
// before it.
constexpr Together together[] = {
    {1, "G_10456", "TIP_CANCEL_MARRY_CRUISE",
     [] {
         const Value hero = Registry::getStatic("DisplayMap", "mTarget");
         callFeature(hero.to<Ref<Object>>(), "SetWeddingPartyFollow", false);
     }},
    {2, "G_10457", "TIP_CANCEL_DOUBLE_SAUAN", Global::CancelDoubleSauan},
    {0, "G_10458", "TIP_CANCEL_DOUBLE_MOUNT", Global::CancelDoubleMount},  // for any other type
};

const Together& togetherAs(int32_t type)
{
    // For type 5, find returns the end of the table, and the element before it is the mount row.
    const auto* found = std::ranges::find(together, type, &Together::type);
    return found == std::end(together) ? std::end(together)[-1] : *found;
}

}

void Global::CancelDoubleMountBox(int32_t ntype)
{
    const Together& mode = togetherAs(ntype);
    // Only the right button gets a callback here, so the activity ends on confirmation. The
    // countdown belongs to the left button, which cancels the question.
    const ValueMap dialog = {{"Title", GetTip("A_U_G_P_L_10119")},
                             {"Text", GetTip(mode.questionKey)},
                             {"LButtonFont", GetTip("C_cancel2")},
                             {"RButtonFont", GetTip("Sure_tip2")},
                             {"nCountDown", 10},
                             {"countDownButton", "Left"},
                             {"RCallBack", Callback<>(mode.end)}};
    MsgDispatch::SendMsg(LocalMsgType::PUBCONFIRMWINDOWS, dialog, true);
}

Text Global::GetDoubleMountModeName(int32_t ntype, const Text& name)
{
    return GetTip(togetherAs(ntype).nameKey, StringHelper::GetShortName(name));
}

// Returns the index of the last star that is lit for a mount's rates. Scripts may patch in another
// rule.
int32_t Global::SetMountRateStar(int64_t sum)
{
    const Ref<MountPublicCfgDB> settings = JsonDB::MountPublicCfgDBDict.get(1);
    int32_t stars = 1;
    // Takes the highest star among the steps reached, so their order doesn't matter. With steps
    // 0:1, 100:2 and 500:3, a sum of 250 reaches star 2 and returns index 1. If no step is
    // reached, the result is 0.
    for (const DBVector2& step :
         TableText::pairs(settings ? settings->_conversionRateStarRule : ""))
        if (sum >= step._key)
            stars = std::max(stars, step._value);
    return stars - 1;
}

bool Global::IsMainPlayerInBodyChanging()
{
    return mInterClient && mInterClient->mMainCharacter &&
           mInterClient->mMainCharacter->mBodyId > 0;
}

Text Global::GetTeamSetKey()
{
    const bool isPlaying = mInterClient && mInterClient->mMainCharacter;
    // The character's name is part of the key, so characters on one device keep separate team
    // settings.
    return isPlaying ? "group" + mInterClient->mMainCharacter->mName : "group";
}
