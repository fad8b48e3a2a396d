#pragma once

#include "engine/names.h"
#include "tables/DBVector2.h"

namespace InterMsg {
struct InterItem;
}
namespace Mount {
struct BloodlineNode;
}
struct MountAdvancedCfgDB;
struct MountBloodlineCfgDB;
struct MountPublicCfgDB;

// What the tables say of mounts, as several of their pages need it.
namespace mountRules {

Ref<MountAdvancedCfgDB> gradeRow(int32_t grade);  // or none, as all of these
Ref<MountPublicCfgDB> publicRow();
Ref<MountBloodlineCfgDB> bloodlineRow(const Ref<Mount::BloodlineNode>& bloodline);
Text bloodlineName(const Ref<Mount::BloodlineNode>& bloodline);  // "青龙·精良"

Text rateText(int64_t hundredths);  // "12.50%"

// Whether a step that repeats by itself can go on: its material is held, or the diamonds of one
// kind buy what is missing.
bool canPay(const DBVector2& cost, bool buysMissing);

// The strongest piece of the mount's bag for that place that is stronger than the worn one, or
// none.
Ref<InterMsg::InterItem> strongerPiece(int32_t position, int32_t mountLevel);

}
