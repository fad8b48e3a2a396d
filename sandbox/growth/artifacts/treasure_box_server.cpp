/*
 * Answers the client's requests to list, raise, fill and empty a role's treasure boxes. The role's
 * state holds just the box levels, while the equipment in the holes lies among the ordinary items,
 * at positions worked out from box and hole. Power, skills and bonuses are computed afresh from
 * levels, items and tables. A raise, load or unload that succeeds ends in list, which sends the
 * whole panel and brings the role's stored power up to date.
 */
#include "sandbox/growth/artifacts/treasure_box_server.h"

#include "config/json_db.h"
#include "config/table_text.h"
#include "growth/artifacts/artifact.h"
#include "growth/artifacts/boxes/treasure_box.h"
#include "messages/Shenqi.h"
#include "sandbox/actors/character_server.h"
#include "sandbox/combat/buff_server.h"
#include "sandbox/items/belongings_server.h"
#include "tables/GodEquipBoxDataDB.h"
#include "tables/GodEquipBoxHoleDB.h"
#include "tables/GodEquipBoxSkillDB.h"
#include "tables/GodEquipBoxUpLevelDB.h"
#include "ui/kit/attribute_lines.h"

namespace sandbox {

namespace {

// Returns the fight power of the box and of the god equipment in it.
int64_t powerOf(const Role& role, int32_t box, int32_t level)
{
    const auto row = treasureBoxes::levelRow(box, level);
    int64_t power = row ? Attributes(row->_attr).fightPower() : 0;
    for (const auto& [key, hole, _] : JsonDB::GodEquipBoxHoleDBDict) {
        const auto piece =
            role.state<Belongings>().at(TreasureBoxes::positionOf(box, hole->_holePos));
        if (hole->_boxId == box && piece)
            power += Attributes(artifacts::attributesOf(piece->typeId)).fightPower();
    }
    return power;
}

// Returns the box's skills, each at the highest level whose conditions the box meets.
List<Ref<Shenqi::SkillStruct>> skillsOf(int32_t box, int32_t level)
{
    std::map<int32_t, int32_t> levels;
    for (const auto& [key, row, _] : JsonDB::GodEquipBoxSkillDBDict) {
        if (row->_boxId != box)
            continue;
        // Looking a skill up enters it at 0, so a skill whose conditions are not met yet is still
        // listed, at level 0.
        int32_t& reached = levels[row->_skillId];
        const List<DBVector2> wanted = TableText::pairs(row->_condition);
        // The value of a condition is the box level it asks for; its key is not looked at. If
        // skill level 1 wants 1 and skill level 2 wants 5, a box at level 3 gives skill level 1. A
        // row without conditions counts as met.
        if (std::ranges::all_of(wanted.view(),
                                [&](const DBVector2& one) { return level >= one._value; }))
            reached = std::max(reached, row->_skillLevel);
    }
    return listOf(levels, &Shenqi::SkillStruct::nSkillID, &Shenqi::SkillStruct::nSkillLevel);
}

Ref<Shenqi::BoxStruct> describe(const Role& role, int32_t id, int32_t level)
{
    const auto box = make<Shenqi::BoxStruct>();
    box->nBoxID = id;
    box->nBoxLevel = level;
    box->nCE = powerOf(role, id, level);
    box->skillList = skillsOf(id, level);
    for (const auto& [key, row, _] : JsonDB::GodEquipBoxHoleDBDict) {
        if (row->_boxId != id)
            continue;
        // Hole 3 of box 2 lies at 17000 + 20 + 3 = 17023. Hole numbers must stay below 10, or hole
        // 10 of box 1 would share 17020 with hole 0 of box 2.
        const int32_t position = TreasureBoxes::positionOf(id, row->_holePos);
        const auto hole = make<Shenqi::BoxHoleStuct>();
        hole->nHolePos = row->_holePos;
        // The client reads three cases from one number: 0 for a hole that the box's level has not
        // opened, the item's position for a filled one, and -1 for one that is open but empty.
        hole->nBagPos = level < row->_needBoxLevel              ? 0
                        : role.state<Belongings>().at(position) ? position
                                                                : -1;
        box->holeList.add(hole);
    }
    return box;
}

int32_t givenByBoxes(const Role& role, Bonus kind)
{
    int32_t percent = 0;
    for (const auto& [box, level] : role.state<TreasureBoxes>().levels)
        for (const Ref<Shenqi::SkillStruct>& skill : skillsOf(box, level))
            percent += BuffServer::passive(skill->nSkillID, skill->nSkillLevel, kind);
    return percent;
}

}

void TreasureBoxServer::onOpen()
{
    part<BonusServer>().add(&givenByBoxes);
    answer("GodEquip", 604, &TreasureBoxServer::list);
    answer("GodEquip", 605, &TreasureBoxServer::raise);
    answer("GodEquip", 607, &TreasureBoxServer::load);
    answer("GodEquip", 608, &TreasureBoxServer::unload);
}

void TreasureBoxServer::list(Session& session)
{
    constexpr int32_t artifactWindow = 30;
    const auto boxes = make<Shenqi::S_C_BoxPanel>();
    int64_t power = 0;
    for (const int32_t id : JsonDB::GodEquipBoxDataDBDict.keys()) {
        const int32_t level = session.role->state<TreasureBoxes>().levels[id];
        boxes->boxList.add(describe(*session.role, id, level));
        // A box at level 0 is shown with the power its first row would give, but adds nothing to
        // the role until it is activated.
        power += level > 0 ? int64_t(boxes->boxList.back()->nCE) : 0;
    }
    session.replyToWindow(artifactWindow, 6, boxes);
    // The exchange stores the new sum and yields the old one, so attributes are told again just
    // when the power has changed, not whenever the window is opened.
    if (std::exchange(session.role->state<FeaturePowers>().byFeature["treasure boxes"], power) !=
        power)
        part<CharacterServer>().tellAttributes(session);
}

void TreasureBoxServer::raise(Session& session, const Shenqi::C_S_UpLevelBox& wish)
{
    auto& levels = session.role->state<TreasureBoxes>().levels;
    const auto row = treasureBoxes::levelRow(wish.nBoxID, levels[wish.nBoxID]);
    // A next level of 0 marks the highest level.
    if (!row || row->_nextLevel == 0)
        return;
    // All costs are checked before the first is taken, so a refused raise costs nothing.
    for (const DBVector2& cost : row->_consume)
        if (session.role->state<Belongings>().count(cost._key) < cost._value)
            return session.refuse("材料不足");
    for (const DBVector2& cost : row->_consume)
        take(session, cost._key, cost._value);
    levels[wish.nBoxID] = row->_nextLevel;
    list(session);
}

void TreasureBoxServer::load(Session& session, const Shenqi::C_S_LoadGodEquip& wish)
{
    const Belongings& belongings = session.role->state<Belongings>();
    const auto row = treasureBoxes::holeRow(wish.nBoxID, wish.nHolePos);
    const int32_t hole = TreasureBoxes::positionOf(wish.nBoxID, wish.nHolePos);
    // The piece must be the one that the table names for this hole, and the hole must be open and
    // empty.
    if (!row || row->_equipId != wish.nEquipItemID || belongings.at(hole) ||
        session.role->state<TreasureBoxes>().levels[wish.nBoxID] < row->_needBoxLevel)
        return;
    for (const auto& [position, item] : belongings.items)
        if (belongings.isInBag(position) && item->typeId == row->_equipId) {
            // The swap changes the items that the loop walks through, so the loop is left at once,
            // with one piece moved.
            part<BelongingsServer>().swap(session, position, hole);
            return list(session);
        }
}

void TreasureBoxServer::unload(Session& session, const Shenqi::C_S_UnloadGodEquip& wish)
{
    const Belongings& belongings = session.role->state<Belongings>();
    const int32_t hole = TreasureBoxes::positionOf(wish.nBoxID, wish.nHolePos);
    const auto free = belongings.firstFree(0, belongings.bagSize());
    // An empty hole is ignored before a full bag can be reported.
    if (!belongings.at(hole))
        return;
    if (!free)
        return session.refuse("背包空间不足");
    part<BelongingsServer>().swap(session, hole, *free);
    list(session);
}

}
