#include "config/table_text.h"
#include "core/global.h"
#include "core/text/parse.h"
#include "core/text/string_helper.h"
#include "items/equip_util.h"
#include "settings/functions/system_open_util.h"

// Returns the name of a slot in which a growth system wears a piece. Soul rings share the slots of
// mounts, and shields those of wings. There the name is that of the first system in this table.
Text Global::GetFourSystemEquipNameByPos(int32_t pos)
{
    struct System {
        const List<int32_t>& slots;
        std::array<const char*, 6> nameKeys;
    };
    // clang-format off
    static const System systems[] = {
        {EquipUtil::hunHuanEquipPos, {"H_H_S_Tip_1", "H_H_S_Tip_2", "H_H_S_Tip_3",
                                      "H_H_S_Tip_4", "H_H_S_Tip_5", "H_H_S_Tip_6"}},
        {EquipUtil::huDunEquipPos,   {"H_D_S_Tip_1", "H_D_S_Tip_2", "H_D_S_Tip_3",
                                      "H_D_S_Tip_4", "H_H_S_Tip_5", "H_D_S_Tip_6"}},
        {EquipUtil::horseEquipPos,   {"F_S_E_P_1",   "F_S_E_P_2",   "F_S_E_P_3",
                                      "F_S_E_P_4",   "F_S_E_P_5",   "F_S_E_P_6"}},
        {EquipUtil::wingEquipPos,    {"W_S_P_2",     "W_S_P_3",     "W_S_P_4",
                                      "W_S_P_5",     "W_S_P_6",     "W_S_P_7"}},
        {EquipUtil::fazhenEquipPos,  {"F_Z_S_P_11",  "F_Z_S_P_12",  "F_Z_S_P_13",
                                      "F_Z_S_P_14",  "F_Z_S_P_15",  "F_Z_S_P_16"}},
        {EquipUtil::traceEquipPos,   {"T_S_P_4",     "T_S_P_5",     "T_S_P_6",
                                      "T_S_P_7",     "T_S_P_8",     "T_S_P_9"}},
        {EquipUtil::jadeEquipPos,    {"G_10483",     "G_10484",     "G_10485",
                                      "G_10486",     "G_10487",     "G_10488"}},
        {EquipUtil::cloakEquipPos,   {"G_10489",     "G_10490",     "G_10491",
                                      "G_10492",     "G_10493",     "G_10494"}},
        {EquipUtil::trumpEquipPos,   {"G_10495",     "G_10496",     "G_10497",
                                      "G_10498",     "G_10499",     "G_10500"}},
    };
    // clang-format on
    for (const System& system : systems)
        if (const auto slot = size_t(system.slots.indexOf(pos)); slot < system.nameKeys.size())
            return GetTip(system.nameKeys[slot]);
    return {};
}

namespace {

struct HeroSlot {
    int32_t position;
    const char *sprite, *nameKey;
};

// clang-format off
constexpr HeroSlot heroSlots[] = {
    { -4, "img_wupi01",     "G_10445"},
    { -6, "img_kuijia01",   "G_10447"},
    { -8, "img_toukui01",   "G_10446"},
    {-10, "img_jiezi01",    "G_10449"},
    {-12, "img_hujian01",   "G_10448"},
    {-14, "img_yaodai01",   "G_10450"},
    {-16, "img_xiezi01",    "G_10452"},
    {-18, "img_hutui01",    "G_10451"},
    {-20, "img_holyDevice", "G_10454"},
    {-22, "img_godSoldier", "G_10453"},
    {-28, "talisman_1",     "G_10423"},
    {-34, "img_shirt",      "G_10455"},
    {-40, "200001",         "G_10501"},
    {-42, "210001",         "G_10502"},
    {-44, "220000",         "G_10503"},
    {-46, "230000",         "G_10504"},
};
// clang-format on

const HeroSlot* heroSlotAt(int32_t position)
{
    const auto slot = std::ranges::find(heroSlots, position, &HeroSlot::position);
    return slot == std::end(heroSlots) ? nullptr : slot;
}

}

Text Global::GetEquipPosDefaultSpriteName(int32_t Pos)
{
    const HeroSlot* slot = heroSlotAt(Pos);
    return slot ? slot->sprite : "";
}

Text Global::GetEquipPosDefaultLabelName(int32_t pos)
{
    const HeroSlot* slot = heroSlotAt(pos);
    return slot ? GetTip(slot->nameKey) : "";
}

// An empty slot of spirit equipment shows the first item of its kind: 130000, 131000 and so on.
Text Global::GetSpritPosDefaultTextureName(int32_t Pos)
{
    if (Pos < 6004 || Pos > 6018 || Pos % 2 != 0)
        return {};
    return std::to_string(130000 + (Pos - 6004) / 2 * 1000);
}

Text Global::GetPetPosDefaultTextureName(int32_t Pos)
{
    if (Pos < 3301 || Pos > 3306)
        return {};
    return std::to_string(150000 + (Pos - 3301) * 1000);
}

// Opens the page on which the pieces of a growth system can be got. The setting names a function
// and its tab, counted from 1, for each system: "1108;2|1040;1".
void Global::OpenSystemEquipSourceUI(int32_t type, int32_t model_z)
{
    const List<Text> sources = TableText::entries(GetGlobalConfig("SYSTEM_EQUIP_JUMP_UI_ID"));
    if (type < 0 || type >= sources.size())
        return;
    const List<Text> source = StringHelper::SplitString(sources[type], ';');
    if (source.size() >= 2)
        SystemOpenUtil::OpenPanel(StringExpand::BQToInt(source[0]),
                                  StringExpand::BQToInt(source[1]) - 1, false, nullptr, model_z);
}
