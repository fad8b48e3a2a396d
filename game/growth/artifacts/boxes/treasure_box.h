#pragma once

#include "engine/names.h"

namespace Shenqi {
struct BoxHoleStuct;
struct BoxStruct;
struct SkillStruct;
}
struct GodEquipBoxHoleDB;
struct GodEquipBoxSkillDB;
struct GodEquipBoxUpLevelDB;

// What the tables say about treasure boxes: each grows by levels, opens holes for god equipment,
// and has skills of its own.
namespace treasureBoxes {

using Box = Ref<Shenqi::BoxStruct>;
using Hole = Ref<Shenqi::BoxHoleStuct>;

Ref<GodEquipBoxUpLevelDB> levelRow(int32_t box, int32_t level);
Ref<GodEquipBoxHoleDB> holeRow(int32_t box, int32_t hole);
Ref<GodEquipBoxSkillDB> skillRow(int32_t box, int32_t skill, int32_t level);
bool isMainSkill(int32_t box, int32_t skill);

bool canRise(const Box& box);  // there is a next level, and the bag holds its cost
bool canLoad(const Hole& hole, int32_t piece);
bool hasSomethingToDo(const Box& box);
Text levelWords(const Box& box);  // a box that isn't active yet shows its first level

}
