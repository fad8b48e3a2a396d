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

// The rules of mounts that several of their pages need.
namespace mountRules {

// These three return none if there is no such row.
Ref<MountAdvancedCfgDB> gradeRow(int32_t grade);
Ref<MountPublicCfgDB> publicRow();
Ref<MountBloodlineCfgDB> bloodlineRow(const Ref<Mount::BloodlineNode>& bloodline);
Text bloodlineName(const Ref<Mount::BloodlineNode>& bloodline);  // such as "青龙·精良"

Text rateText(int64_t hundredths);  // such as "12.50%"

// Whether the player can pay for a step that repeats by itself. He can if he has the material, or
// if he buys what is missing and has enough diamonds of one kind.
bool canPay(const DBVector2& cost, bool buysMissing);

// Returns the strongest piece in the equipment bag that the mount can wear at this position, or
// none if the worn piece is as strong.
Ref<InterMsg::InterItem> strongerPiece(int32_t position, int32_t mountLevel);

}
