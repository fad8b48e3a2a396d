/*
 * Writes the text rows of a plate and picks their colours. SetName is the main path: it sets the
 * VIP mark, lets nameByType choose a method by the record's type, stores the returned colour in
 * the record, and lets a special name replace the text. Names go through UpdateName, and the
 * guild, couple, follow and pet owner lines through showLine; both blank what the settings hide
 * and then recalculate the plate's area. The free functions ahead of the methods only work out
 * texts and colours.
 */
#include "actors/actor/player3d.h"
#include "actors/head_ui/scene_head_name_item_data.h"
#include "config/json_db.h"
#include "config/table_text.h"
#include "core/diagnostics/log.h"
#include "core/global.h"
#include "core/text/parse.h"
#include "core/text/server_tag.h"
#include "core/text/string_helper.h"
#include "engine/widgets/label.h"
#include "items/equip_util.h"
#include "net/inter_client.h"
#include "protocol/records/character.h"
#include "protocol/records/social.h"
#include "settings/setting3d_static.h"
#include "tables/mondefDB.h"
#include "tables/npcdefDB.h"
#include "tables/realm_base_infoDB.h"
#include "ui/color_format_helper.h"
#include "world/map/current_map.h"
#include "world/map/display_map.h"
#include "world/scene/attack_mode.h"
#include "world/scene/display_ground.h"

#include <fmt/format.h>

using InterMsg::InterGhost;

namespace {

namespace NameColor {
constexpr int32_t plain = 0x381414;
constexpr int32_t friendly = SceneHeadNameItemData::friendlyColor;
constexpr int32_t hostile = SceneHeadNameItemData::hostileColor;
constexpr int32_t ownGuild = 0x0C747E, otherGuild = 0xFF99FF;  // in the guild's attack mode
constexpr int32_t warFriend = 0x339900, warFoe = 0xFF00FF;
constexpr int32_t suspect = 0xFFFF00, attacker = 0x888888;
constexpr int32_t special = 0xFF9922, neutral = 0x00FFFF, white = 0xFFFFFF;
constexpr int32_t guildLine = 0x70057A, coupleLine = 0xFF287D, realmLine = 0xBC0B0B;
}

// clang-format off
constexpr std::string_view mapNameColorWhite[] = {
    "zysxzs11",  "zysxzs12",  "zysxzs13",  "zysxzs14",  "zysxzs15",
    "zysxzs16",  "zysxzs17",  "zysxzs18",  "zysxzs19",  "zysxzs110",  "zysxzs2",
    "zysxfs11",  "zysxfs12",  "zysxfs13",  "zysxfs14",  "zysxfs15",
    "zysxfs16",  "zysxfs17",  "zysxfs18",  "zysxfs19",  "zysxfs110",  "zysxfs2",
    "zysxgjs11", "zysxgjs12", "zysxgjs13", "zysxgjs14", "zysxgjs15",
    "zysxgjs16", "zysxgjs17", "zysxgjs18", "zysxgjs19", "zysxgjs110", "zysxgjs2",
    "zysxss11",  "zysxss12",  "zysxss13",  "zysxss14",  "zysxss15",
    "zysxss16",  "zysxss17",  "zysxss18",  "zysxss19",  "zysxss110",  "zysxss2",
    "lxmk1", "lxmk2", "lxmk3", "lxmk4", "lxmk5", "lxmk6", "mwmk",
};
// clang-format on

// How the name of another player looks in the hero's attack mode.
struct Standing {
    int32_t color = NameColor::plain;
    // If true, the crime colours in playerColor take precedence over this one.
    bool showsCrimes = true;
};

Standing standingOf(const Ref<InterGhost>& other)
{
    constexpr int32_t applicant = 101;
    const InterMsg::InterCharacter& self = *world::self();
    // A guild counts only with a title above 101 on both sides. Thus an applicant with title 101
    // is nobody's guild mate, even if the guild names are equal.
    const bool bothInGuilds = !other->mGuildName.empty() && other->mGuildTitle > applicant &&
                              !self.mGuildName.empty() && self.mGuildTitle > applicant;
    const bool isGuildMate = bothInGuilds && other->mGuildName == self.mGuildName;
    switch (self.mAttackMode) {
    case AttackMode::camp:
        return {DisplayGround::IsSameTeamID(other) ? NameColor::friendly : NameColor::hostile};
    case AttackMode::team:
        // A team mate stays friendly whatever his crimes; a stranger is plain and can be marked
        // for them.
        return DisplayGround::IsSameGroup(other) ? Standing{NameColor::friendly, false}
                                                 : Standing{};
    case AttackMode::guild:
        if (isGuildMate)
            return {NameColor::ownGuild, false};
        return {bothInGuilds ? NameColor::otherGuild : NameColor::plain};
    default: return {isGuildMate ? NameColor::friendly : NameColor::plain};
    }
}

// Takes the first rule that applies: the map, the guild war, crimes, then the attack mode. The
// order of the checks is thus their rank.
int32_t playerColor(const Ref<InterGhost>& player)
{
    constexpr int32_t suspectFrom = 100;
    const bool isHero = world::isSelf(player->mID);
    if (SceneHeadNameItemData::CheckForceNameColorWhite())
        return NameColor::plain;
    // War splits players by guild name alone, without regard to title or crimes. A player without
    // a guild falls through to the ordinary rules.
    if (Global::mInterClient->mWarState > 0 && !player->mGuildName.empty())
        return isHero || player->mGuildName == world::self()->mGuildName ? NameColor::warFriend
                                                                         : NameColor::warFoe;
    // Only records of type PLAYER are judged against the hero. His own record of type THIS gets
    // the default standing, so his own crimes still show.
    const Standing standing =
        player->mType == InterGhost::GHOST_TYPE_PLAYER ? standingOf(player) : Standing{};
    // Crimes show only while mTeamID is 0. A value of 100 that is below evilFrom gives the
    // suspect's colour, but with mPKState 1 it gives the attacker's, as that check comes first.
    if (standing.showsCrimes && player->mTeamID == 0) {
        if (player->mPKValue >= AttackMode::evilFrom)
            return NameColor::hostile;
        if (player->mPKState > 0)
            return NameColor::attacker;
        if (player->mPKValue >= suspectFrom)
            return NameColor::suspect;
    }
    return isHero ? NameColor::plain : standing.color;
}

bool isSpecial(const InterGhost& record)
{
    // Only the lowest bit counts: 3 is special, 2 is not.
    return record.mTeXiao & 1;
}

int32_t monsterColor(const InterGhost& monster)
{
    // Side 0 means none, so two zeros don't make an ally. Coming first, this check keeps allies
    // friendly even on the maps that turn monsters red.
    if (const int32_t side = world::self()->mTeamID; side > 0 && side == monster.mTeamID)
        return NameColor::friendly;
    if (Global::NeedSetEnemyNameRedColorMaps())
        return NameColor::hostile;
    // A prefix makes the name plain even if the monster is special. nameMonster shows the prefix
    // itself on the guild line.
    if (!monster.mNamePre.empty())
        return NameColor::plain;
    return isSpecial(monster) ? NameColor::special : NameColor::friendly;
}

Text withLevel(const Text& name, int32_t level, const mondefDB& kind)
{
    enum { nothing = 1, nameOnly = 2 };
    // Here 1 yields no text and 2 the bare name; other values add the level.
    const int32_t shown = BQUtil::ParseInt(kind._head_msg);
    if (shown == nothing)
        return {};
    if (shown == nameOnly || Global::NeedHideMonsterLevel())
        return name;
    // Level 85 gives "Lv85 Wolf" if GetRebornLevel returns 0 for it; from 1 on,
    // GetTotalLevelString words the level instead.
    return Global::GetRebornLevel(level) < 1 ? fmt::format("Lv{} {}", level, name)
                                             : Global::GetTotalLevelString(level) + " " + name;
}

Text neutralName(const InterGhost& record)
{
    // The prefix stands on a line above the name and the suffix on one below. RemoveNumber gets
    // the joined text, so it acts on all three parts.
    return StringHelper::RemoveNumber((record.mNamePre.empty() ? "" : record.mNamePre + "\n") +
                                      record.mName +
                                      (record.mNamePro.empty() ? "" : "\n" + record.mNamePro));
}

Text coupleLineOf(const InterGhost& player)
{
    if (player.mCoupleName.empty())
        return {};
    // Genders 200 and 201 get the same ending; with another value the short name stands alone.
    const bool hasGender = isWithin(player.mGhostGender, 200, 201);
    return StringHelper::GetShortName(player.mCoupleName) +
           (hasGender ? Global::GetTip("S_H_N_I_D_11686") : "");
}

Text guildLineOf(const InterGhost& player)
{
    constexpr int32_t firstRank = 201;
    static constexpr const char* rankKeys[] = {"S_H_N_I_D_11687", "S_H_N_I_D_11688",
                                               "S_H_N_I_D_11689", "S_H_N_I_D_11690"};
    // The unsigned cast folds both bounds into one check: title 202 gives index 1, while 101 gives
    // -100, which becomes a huge number and is refused. Subtracting in 64 bits keeps a very low
    // title from overflowing.
    const auto rank = size_t(int64_t(player.mGuildTitle) - firstRank);
    if (player.mGuildName.empty() || rank >= std::size(rankKeys))
        return {};
    return Global::GetTip(rankKeys[rank], withoutServerTag(player.mGuildName));
}

// Covers other players and pets that aren't the hero's. Monsters and NPCs keep their names.
bool isHiddenBySetting(const Player3D& model)
{
    return Setting3DStatic::hideOtherName &&
           ((model.mObjectType == InterGhost::GHOST_TYPE_SLAVE && !model.mIsMainSlave) ||
            (model.mObjectType == InterGhost::GHOST_TYPE_PLAYER && !model.mIsMain));
}

}

void SceneHeadNameItemData::SetName(const Record& record, const Ref<Player3D>& model)
{
    if (!isOwn(record) || !model)
        return;
    model->mName = model->ghostName = record->mName;
    SetVIP(record->mVipLevel);
    // Stored before the special name is written, since a SpecialNameColor of -1 falls back on it.
    record->mNameColor = nameByType(record, model);
    if (!model->SpecialName.empty())
        UpdateName(record, model->SpecialName,
                   model->SpecialNameColor == -1 ? record->mNameColor : model->SpecialNameColor,
                   model);
}

// Writes the name of an object and returns its colour, as the functions do that this one calls.
int32_t SceneHeadNameItemData::nameByType(const Record& record, const Ref<Player3D>& model)
{
    const auto name = [&](const Text& text, int32_t color) {
        UpdateName(record, text, color, model);
        return color;
    };
    // An unlisted type writes no text, so the label keeps what it had, whereas an item writes an
    // empty name, which hides the label.
    switch (record->mType) {
    case InterGhost::GHOST_TYPE_NPC: return nameNpc(record, model);
    case InterGhost::GHOST_TYPE_PLAYER:
    case InterGhost::GHOST_TYPE_THIS: return namePlayer(record, model);
    case InterGhost::GHOST_TYPE_MONSTER: return nameMonster(record, model);
    case InterGhost::GHOST_TYPE_SLAVE: return namePet(record, model);
    case InterGhost::GHOST_TYPE_NEUTRAL: return name(neutralName(*record), NameColor::neutral);
    case InterGhost::GHOST_TYPE_PLANT:
        return name(record->mName, isSpecial(*record) ? NameColor::special : NameColor::friendly);
    case InterGhost::GHOST_TYPE_GHOST_ITEM: return name("", NameColor::white);
    default: return NameColor::white;
    }
}

int32_t SceneHeadNameItemData::nameNpc(const Record& record, const Ref<Player3D>& model)
{
    // The switch stops only the writing; SetName still needs a colour to store.
    if (!DisplayMap::mShowPlayerName)
        return NameColor::friendly;
    if (const Ref<npcdefDB> kind = JsonDB::npcdefDBDict.get(record->mNpcDefId))
        UpdateName(record, kind->_t_name, NameColor::friendly, model);
    else
        LoggerHelper::Debug(fmt::format("npc配置表不包含:{}", record->mNpcDefId));
    return NameColor::friendly;
}

int32_t SceneHeadNameItemData::namePlayer(const Record& record, const Ref<Player3D>& model)
{
    const int32_t color = playerColor(record);
    UpdateName(record, record->mName, color, model);
    // A line that isn't allowed gets an empty text, so that one shown earlier disappears.
    UpdateCoupleName(record, model->ShowCoupleName ? coupleLineOf(*record) : "",
                     NameColor::coupleLine);
    UpdateGuildName(record, model->ShowGuildName ? guildLineOf(*record) : "", NameColor::guildLine);
    showRide(record, *model);
    SetTeamQiIsShow(record);
    // The hero is left out, as UpdateHP ignores him too.
    if (!model->mIsMain)
        model->RefreshHpBar(true);
    return color;
}

// If two players share a mount, only the driver's plate is shown. It names the passenger too.
void SceneHeadNameItemData::showRide(const Record& record, const Player3D& model)
{
    enum { driver = 1, passenger = 2 };
    const DoubleMountFollowInfo& ride = *model.mDoubleMountFollowInfo;
    isShowTopInfo = ride.nState != passenger;
    root_go->setActive(isShowTopInfo && !isFlying);
    // Anyone but a driver gets an empty line, which removes the passenger's name after a ride.
    UpdateFollowName(
        record,
        ride.nState == driver ? Global::GetDoubleMountModeName(ride.nType, ride.szTName) : "",
        NameColor::coupleLine);
}

int32_t SceneHeadNameItemData::nameMonster(const Record& record, const Ref<Player3D>& model)
{
    Text name = StringHelper::GetShortName(record->mName);
    if (!record->IsHookMonster())
        name = StringHelper::RemoveNumber(name);
    // A monster's prefix borrows the guild line. Without a prefix the line isn't touched.
    if (!record->mNamePre.empty())
        UpdateGuildName(record, record->mNamePre, NameColor::guildLine);

    const int32_t color = monsterColor(*record);
    // With ShowNameJointLv the text depends on the monster's row; without a row only the colour is
    // returned.
    if (!model->ShowNameJointLv)
        UpdateName(record, name, color, model);
    else if (const Ref<mondefDB> kind = JsonDB::mondefDBDict.get(record->mMonsterTypeID))
        UpdateName(record, withLevel(name, record->mLevel, *kind), color, model);
    return color;
}

int32_t SceneHeadNameItemData::namePet(const Record& record, const Ref<Player3D>& model)
{
    const int32_t color = EquipUtil::GetEffectLabelColorInt(record->mPetQuality + 1);
    UpdateName(record, record->mName, color, model);
    // The owner may have no record here, and then the line stays as it was.
    if (const Record owner = world::record(uint32_t(record->mOwnerID)))
        UpdatePetOwnerName(record, StringHelper::GetShortName(owner->mName) +
                                       Global::GetTip("S_H_N_I_D_11691"));
    model->RefreshHpBar(true);
    return color;
}

void SceneHeadNameItemData::UpdateName(const Record& record, const Text& text, int32_t color,
                                       const Ref<Player3D>& model)
{
    if (!isOwn(record))
        return;
    const bool isMonster = record->mType == InterGhost::GHOST_TYPE_MONSTER;
    Text name = text;
    if (model && isMonster && record->mBossEnhancementLevel > 0)
        name += Global::GetTip("B_H_C_L_10790", record->mBossEnhancementLevel);
    // UpdateBossReliveTime hides the name while it counts down, and a rename in that time must not
    // bring it back.
    const bool isDeadBoss = isMonster && isSpecial(*record) && player && player->isDie;
    const bool isHidden = isDeadBoss || (model && isHiddenBySetting(*model));

    playerName = isHidden ? "" : StringHelper::GetShortName(name);
    name_lbl->setText(playerName);
    name_lbl->setEffectColor(Color::fromHex(uint32_t(color)));
    name_lbl->node()->setActive(!playerName.empty());
    RecalculateHeadInfoRect();
}

void SceneHeadNameItemData::UpdateGuildName(const Record& record, const Text& text, int32_t color)
{
    if (!isOwn(record))
        return;
    guildName_lbl->setEffectColor(Color::fromHex(uint32_t(color)));
    showLine(record, *guildName_lbl, text);
}

void SceneHeadNameItemData::UpdateCoupleName(const Record& record, const Text& text, int32_t color)
{
    if (!isOwn(record))
        return;
    coupleName_lbl->setEffectColor(Color::fromHex(uint32_t(color)));
    showLine(record, *coupleName_lbl, text);
}

void SceneHeadNameItemData::UpdateFollowName(const Record& record, const Text& text, int32_t color)
{
    if (!isOwn(record))
        return;
    // Colours the text itself, while the guild and couple lines colour the effect.
    followName_lbl->setColor(Color::fromHex(uint32_t(color)));
    showLine(record, *followName_lbl, StringHelper::GetShortName(text));
}

void SceneHeadNameItemData::UpdatePetOwnerName(const Record& record, const Text& text)
{
    if (!isOwn(record))
        return;
    const List<Text> secretMaps = TableText::entries(Global::GetGlobalConfig("MAP_HIDE_SLAVENAME"));
    showLine(record, *petOwnerName_lbl, secretMaps.contains(world::mapId()) ? "" : text);
}

void SceneHeadNameItemData::showLine(const Record& record, Label& line, const Text& text)
{
    // Reaches further than the setting does in UpdateName: only the hero's lines survive, and even
    // a monster's prefix goes.
    line.setText(Setting3DStatic::hideOtherName && !world::isSelf(record->mID) ? "" : text);
    line.node()->setActive(!line.text().empty());
    RecalculateHeadInfoRect();
}

void SceneHeadNameItemData::UpdateRealm(const Record& record, const Ref<Player3D>& model)
{
    if (!isOwn(record) || !model)
        return;
    Color color = Color::fromHex(NameColor::realmLine);
    // A realm below 1 means none. A row that is found supplies both the text and the colour.
    if ((!model->mIsMain && Setting3DStatic::hideOtherName) || !model->ShowRealmTitle ||
        record->mRealm < 1)
        realmName.clear();
    else if (const auto realm = JsonDB::realm_base_infoDBDict.get(record->mRealm)) {
        realmName = "[" + realm->_name + "]";
        color = ColorFormatHelper::GetRBGColorByQuality(realm->_quality);
    }
    realm_lbl->setText(realmName);
    realm_lbl->setEffectColor(color);
    realm_lbl->node()->setActive(!realmName.empty());
    RecalculateHeadInfoRect();
}

void SceneHeadNameItemData::SetVIP(int32_t level)
{
    // Level 0 is never shown, even if showVipLv is 0. With showVipLv 3, level 2 stays hidden and
    // level 3 appears.
    vip_go->setActive(level >= std::max(showVipLv, 1));
    if (vip_go->active())
        vipLv_lbl->setText(Global::GetVipNameFromDB(level));
}

void SceneHeadNameItemData::SetTeamQiIsShow(const Record& record)
{
    constexpr int32_t leader = 1;
    if (!isOwn(record))
        return;
    // Members are matched by roleID, and the match must itself be the leader, so an ordinary
    // member isn't marked.
    team_lbl->node()->setActive(
        std::ranges::any_of(Global::mInterClient->mGroupMemberList.view(), [&](const auto& member) {
            return member->rollid == record->roleID && member->type == leader;
        }));
    RecalculateHeadInfoRect();
}

void SceneHeadNameItemData::UpdateCrossServerFlag(const Record& record)
{
    if (!isOwn(record))
        return;
    if (Global::NeedShowCrossServerFlag())
        ShowCrossServerFlag(record);
    else
        camp_lbl->node()->setActive(false);
    RecalculateHeadInfoRect();
}

void SceneHeadNameItemData::ShowCrossServerFlag(const Record& record)
{
    // Team 2 looks up the tip crossServerFlag_2. The record's owner isn't checked here and the
    // area isn't recalculated, since UpdateCrossServerFlag does both.
    camp_lbl->setText("[" + Global::GetTip(fmt::format("crossServerFlag_{}", record->mTeamID)) +
                      "]");
    camp_lbl->node()->setActive(true);
}

bool SceneHeadNameItemData::CheckForceNameColorWhite()
{
    // The whole id must match: zysxzs11 is found, zysxzs1 is not.
    return std::ranges::count(mapNameColorWhite, world::mapId()) > 0;
}

int32_t SceneHeadNameItemData::GetJueXingNameColor(int32_t level)
{
    static constexpr int32_t byAwakening[] = {0xCBEBF4, 0xDBD9C4, 0xDBB49B, 0xF5B753, 0xFFFD2A};
    // Levels 1 to 5 map to entries 0 to 4, so 1 gives 0xCBEBF4 and 5 gives 0xFFFD2A. Levels 0 and
    // 6 give white.
    return isWithin(level, 1, std::ssize(byAwakening)) ? byAwakening[level - 1] : NameColor::white;
}
