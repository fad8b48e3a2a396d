#pragma once

#include "engine/names.h"
#include "tables/DBVector2.h"

#include <optional>

namespace engine {
class TextureWidget;
}
namespace InterMsg {
struct InterItem;
}
struct hjwq_recast_configDB;
struct hjwq_update_configDB;
struct itemdefDB;

// An artifact that the player holds, with what it costs to raise and to recast.
struct EquipDate : Object {
    enum Kind { Worn = 1, InBag, ForRecast };

    int32_t type = 0;
    Ref<hjwq_update_configDB> _updateDB;
    Ref<hjwq_recast_configDB> _recastDB;
    Ref<InterMsg::InterItem> _it;
};

// The two kinds of artifacts, and what tables and texts say of them.
namespace artifacts {

enum Kind { GodSoldier, HolyDevice };

struct Type {
    int32_t id = 0;  // 0 to 9
    Text name, icon;
};

Kind kindOf(int32_t typeId);
List<Type> typesOf(Kind kind);  // in the order of their table
int32_t itemOf(Kind kind, int32_t type, int32_t level);
List<int32_t> positionsOf(Kind kind);

// Returns the worn and carried artifacts of a kind, by their type. Those that the table for raising
// lacks are left out; those that can't be recast have no _recastDB.
Map<int32_t, List<Ref<EquipDate>>> heldBy(Kind kind);

std::optional<DBVector2> costOf(const Text& cost);   // none at the highest level
Text levelWord(int32_t phase);                       // "三级"
Text plainName(const itemdefDB& row);                // "栖霞剑", without the level
Text fullName(const itemdefDB& row);                 // "三级栖霞剑"
Map<int32_t, int64_t> attributesOf(int32_t typeId);  // only those above 0
Text specialAttributes(const itemdefDB& row, const Text& valueColor, const Text& separator);

}
