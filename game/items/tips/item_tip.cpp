/*
 * Turns an ItemTip into the message that opens the tip. Both ways of showing go through toMap(),
 * which writes the keys that MatItemTipLogic reads.
 */
#include "items/tips/item_tip.h"

#include "config/table_text.h"
#include "core/text/parse.h"
#include "items/tips/mat_item_tip_logic.h"
#include "net/client_state.h"
#include "protocol/records/item.h"
#include "protocol/records/item_def.h"
#include "protocol/records/slave.h"
#include "tables/itemdefDB.h"

using LogicLibrary::MatItemTipLogic;

// The column `_client_effect` of a god-hood has "level;experience" for each level.
std::optional<ItemTip::GodHood> ItemTip::GodHood::firstLevelOf(int32_t type)
{
    constexpr int32_t usual = 1000;
    const auto definition = ClientState::TryGetItemDesp(type);
    if (!definition || !InterMsg::InterItemDef::IsGodHood(type))
        return {};
    const List<Text> levels = TableText::entries(definition->DB->_client_effect);
    // A first entry of "1;500" gives a needed experience of 500. If the entry or its second part
    // is missing, the usual amount is taken.
    const List<Text> first = TableText::entries(levels.empty() ? "" : levels[0], ';');
    return GodHood{type, 1, 0, first.size() > 1 ? BQUtil::ParseInt(first[1]) : usual};
}

void ItemTip::show() const
{
    MsgDispatch::SendMsg(MatItemTipLogic::SHOW_TIP, toMap(), true);
}

void ItemTip::showNext() const
{
    MsgDispatch::SendMsg(MatItemTipLogic::SHOW_TIP, toMap());
}

ValueMap ItemTip::toMap() const
{
    const ValueMap map;
    // Tests whether a value was given, not what it is. A `compares` of false is therefore sent,
    // while an unset one leaves the choice to the tip.
    const auto set = [&](const char* key, const auto& value) {
        if (value)
            map.set(key, *value);
    };
    // An explicit type wins over that of the item. If neither is given, the key is left out.
    if (const int32_t shown = type == 0 && item ? item->mTypeID : type; shown != 0)
        map.set("typeid", shown);
    if (item)
        map.set("interitem", item);
    if (pet)
        map.set("slave", pet);
    set("srcid", wearer);
    set("buttons", buttons);
    set("uipos", place);
    set("showsec", compares);
    if (petType != 0)
        map.set("currentPetID", petType);
    if (hidesSources)
        map.set("closeGoto", true);
    if (hidesShade)
        map.set("closeBlackBg", true);
    if (countsHeld)
        map.set("inbag", true);
    // The type isn't sent here, since "typeid" already names the shown god-hood. The one beside it
    // has no such key and brings its own type.
    if (godHood) {
        map.set("level", godHood->level);
        map.set("curexp", godHood->experience);
        map.set("maxexp", godHood->neededExperience);
    }
    if (godHoodBeside) {
        map.set("secItemid", godHoodBeside->type);
        map.set("secLevel", godHoodBeside->level);
        map.set("secCurexp", godHoodBeside->experience);
        map.set("secMaxexp", godHoodBeside->neededExperience);
    }
    return map;
}
