/*
 * Checks what the client offers for an empty equipment slot: the panel that leads to a source of
 * pieces, and the name and placeholder picture of the position. Each test first supplies the
 * setting or tips that the lookups read, then compares plain results.
 */
#include "tests/kit/client_test.h"

namespace {

struct EmptySlots : ClientTest {};

TEST_F(EmptySlots, LeadToTheSourceInTheirSystemsPlace)
{
    // Entries are split by bars and counted from 0. The leading bar leaves system 0 without an
    // entry, so only system 2, with 1040;1, opens a panel.
    setting("SYSTEM_EQUIP_JUMP_UI_ID", "|1108;2|1040;1");
    const Ref<Calls> opened = replace("SystemOpenUtil", "OpenPanel");
    for (const int32_t system : {0, 2})
        Global::OpenSystemEquipSourceUI(system, 0);
    ASSERT_EQ(opened->made.size(), 1);
    EXPECT_TRUE(opened->made[0].starts_with("1040 0")) << opened->made[0];
}

TEST_F(EmptySlots, HaveANameAndAPlaceholder)
{
    // A tip reads back as its key in angle brackets, so a failing row tells which key was looked
    // up. Positions without a name or picture must give an empty text.
    tips({"H_H_S_Tip_1", "H_H_S_Tip_5", "H_D_S_Tip_6", "F_Z_S_P_12", "G_10500", "G_10447"});
    const std::pair<Text, const char*> cases[] = {
        // The soul ring shares this place with the mount, and names it.
        {Global::GetFourSystemEquipNameByPos(-3602), "<H_H_S_Tip_1>"},
        {Global::GetFourSystemEquipNameByPos(-3710), "<H_H_S_Tip_5>"},
        {Global::GetFourSystemEquipNameByPos(-3712), "<H_D_S_Tip_6>"},
        {Global::GetFourSystemEquipNameByPos(-3804), "<F_Z_S_P_12>"},
        {Global::GetFourSystemEquipNameByPos(-4812), "<G_10500>"},
        {Global::GetFourSystemEquipNameByPos(-4814), ""},
        {Global::GetEquipPosDefaultSpriteName(-6), "img_kuijia01"},
        {Global::GetEquipPosDefaultLabelName(-6), "<G_10447>"},
        {Global::GetEquipPosDefaultSpriteName(-36), ""},
        {Global::GetEquipPosDefaultLabelName(-36), ""},
        {Global::GetSpritPosDefaultTextureName(6004), "130000"},
        {Global::GetSpritPosDefaultTextureName(6018), "137000"},
        {Global::GetSpritPosDefaultTextureName(6005), ""},
        {Global::GetSpritPosDefaultTextureName(6020), ""},
        {Global::GetPetPosDefaultTextureName(3306), "155000"},
        {Global::GetPetPosDefaultTextureName(3300), ""},
    };
    for (const auto& row : cases)
        EXPECT_EQ(row.first, row.second) << "row " << &row - cases;
}

}
