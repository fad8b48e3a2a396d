/*
 * Reads an item's attributes by name through reflection, and builds an item definition around its
 * table row.
 */
#include "protocol/records/item_def.h"

#include "engine/reflection/registry.h"

namespace InterMsg {

int32_t InterItemPlusDef::GetAttr(const Text& name)
{
    const Class& type = Registry::classOf(*this);
    return Registry::field(type, name) ? Registry::get(*this, name).to<int32_t>() : 0;
}

// Only the row is kept; the key is not used.
InterItemDef::InterItemDef(int32_t, Ref<itemdefDB> row) : DB(std::move(row)) {}

}
