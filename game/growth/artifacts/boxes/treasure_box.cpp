/*
 * Looks up the table rows of treasure boxes and decides from them, and from the bag, what can be
 * done with a box. The row functions share one search that returns null when nothing fits, and the
 * checks treat a missing row as "no".
 */
#include "growth/artifacts/boxes/treasure_box.h"

#include "config/json_db.h"
#include "growth/artifacts/artifact.h"
#include "items/cells/costs.h"
#include "messages/Shenqi.h"
#include "protocol/records/item_def.h"
#include "tables/GodEquipBoxHoleDB.h"
#include "tables/GodEquipBoxSkillDB.h"
#include "tables/GodEquipBoxUpLevelDB.h"

using InterMsg::InterItemDef;

namespace treasureBoxes {

// Goes through the table in its own order and returns the first row that fits, or an empty
// reference of the same type.
template<class Rows, class Fits>
static auto firstOf(const Rows& rows, Fits fits)
{
    for (const auto& [key, row, _] : rows)
        if (fits(*row))
            return row;
    return decltype(rows.get(0))();
}

Ref<GodEquipBoxUpLevelDB> levelRow(int32_t box, int32_t level)
{
    return firstOf(JsonDB::GodEquipBoxUpLevelDBDict, [=](const GodEquipBoxUpLevelDB& row) {
        return row._boxId == box && row._boxLevel == level;
    });
}

Ref<GodEquipBoxHoleDB> holeRow(int32_t box, int32_t hole)
{
    return firstOf(JsonDB::GodEquipBoxHoleDBDict, [=](const GodEquipBoxHoleDB& row) {
        return row._boxId == box && row._holePos == hole;
    });
}

Ref<GodEquipBoxSkillDB> skillRow(int32_t box, int32_t skill, int32_t level)
{
    return firstOf(JsonDB::GodEquipBoxSkillDBDict, [=](const GodEquipBoxSkillDB& row) {
        return row._boxId == box && row._skillId == skill && row._skillLevel == level;
    });
}

// The first row of a skill says for all its levels whether it is the box's main skill.
bool isMainSkill(int32_t box, int32_t skill)
{
    constexpr int32_t mainOne = 1;
    const auto row = firstOf(JsonDB::GodEquipBoxSkillDBDict, [=](const GodEquipBoxSkillDB& row) {
        return row._boxId == box && row._skillId == skill;
    });
    // A skill without any row isn't a main skill.
    return row && row->_type == mainOne;
}

bool canRise(const Box& box)
{
    // The row of the present level holds the cost of the next one. A next level of 0 marks the
    // last level.
    const Ref<GodEquipBoxUpLevelDB> row = levelRow(box->nBoxID, box->nBoxLevel);
    return row && row->_nextLevel != 0 && holdsAll(row->_consume);
}

bool canLoad(const Hole& hole, int32_t piece)
{
    // A negative bag position means that the hole is empty. The piece has to be a real item id and
    // lie in the bag.
    return piece > 0 && hole->nBagPos < 0 && InterItemDef::GetItemNumInBag(piece) > 0;
}

bool hasSomethingToDo(const Box& box)
{
    // A box has something to do if it can rise, or if one empty hole can take its piece. Holes
    // without a row are passed over.
    return canRise(box) || std::ranges::any_of(box->holeList.view(), [&](const Hole& hole) {
               const Ref<GodEquipBoxHoleDB> row = holeRow(box->nBoxID, hole->nHolePos);
               return row && canLoad(hole, row->_equipId);
           });
}

Text levelWords(const Box& box)
{
    // Level 0 is raised to 1 for the words only; the box itself isn't changed.
    return artifacts::levelWord(std::max<int32_t>(box->nBoxLevel, 1));
}

}
