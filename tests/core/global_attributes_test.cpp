/*
 * Checks how attribute codes and item values become texts, sort keys, lists and fight power. The
 * fixture registers one item and sets the hero's job, and each test adds the attribute rows it
 * needs. Codes without a row are tried too and must give an empty or zero result.
 */
#include "core/events/event_ids.h"
#include "protocol/records/item.h"
#include "tables/character_attributeDB.h"
#include "tables/itemdefDB.h"
#include "tests/kit/client_test.h"

using testing::Pair;

namespace {

struct Attributes : ClientTest {
    // The table holds this same object, so values that a test sets later are seen by lookups of
    // 4001.
    Ref<itemdefDB> item = make<itemdefDB>();

    Attributes()
    {
        JsonDB::itemdefDBDict.set(4001, item);
        self->mJob = 101;
        tips({"T_P_7", "P_S_10333"});
    }
    // The row sorts by its own code, which is why code 12 gives the sort text 0012_.
    void attribute(int32_t code, const Text& name, int32_t isPercent = 0, double rate = 0)
    {
        character_attributeDB& attribute = row(JsonDB::character_attributeDBDict, code);
        attribute._name = name;
        attribute._show_percent = isPercent;
        attribute._rate = rate;
        attribute._sort = code;
    }
};

TEST_F(Attributes, ValuesAreNumbersOrPercents)
{
    attribute(1, "Life");
    attribute(7, "Crit", 1);
    // Halves go to the even neighbour: 2.5 gives 2 and 3.5 gives 4. Percents come in hundredths,
    // so 1234 is 12.34%, and a value below 1 gets a third decimal.
    struct {
        int32_t code;
        double number;
        const char* text;
    } const cases[] = {
        {1, 2.5, "2"},       {1, 3.5, "4"},       {1, -7, "-7"},   {1, 123456789, "123456789"},
        {7, 1234, "12.34%"}, {7, 1200, "12.00%"}, {7, 1, "0.01%"}, {7, 0.45, "0.005%"},
        {99, 5, ""},
    };
    for (const auto& [code, number, text] : cases)
        EXPECT_EQ(Global::GetAttributeNum(code, number), text) << code << ": " << number;
    EXPECT_EQ(Global::GetAttributeNum(1, 8, true), "[B87C50]8[-]");
}

TEST_F(Attributes, NamesFollowTheJob)
{
    tip("I_R_attack", "attack");
    attribute(AttriType::TYPE_VITALITY, "生命");
    attribute(AttriType::TYPE_POWER, "Power");
    attribute(AttriType::TYPE_P_POWER, "attack rate of attack");
    // Job 0 means the hero's own, which the fixture set to 101. Where the name contains the attack
    // word, each occurrence is replaced by the word for the job.
    struct {
        int32_t code, job;
        const char* name;
    } const cases[] = {
        {1, 0, "生命"},
        {2, 0, "<T_P_7>"},
        {2, 102, "<P_S_10333>"},
        {51, 103, "<T_P_7> rate of <T_P_7>"},
        {99, 0, ""},
    };
    for (const auto& [code, job, name] : cases)
        EXPECT_EQ(Global::GetAttributeName(code, job), name) << code << " of " << job;
    EXPECT_EQ(Global::GetCommonAttrDesc(1, 30, true), "[633a14]生      命[-] [B87C50]30[-]");
}

TEST_F(Attributes, SortTextsHaveFourDigits)
{
    attribute(12, "Anti");
    EXPECT_EQ(Global::GetAttrSortName(12), "0012_");
    EXPECT_EQ(Global::GetAttrSortName(13), "0000_");
    // Four digits are the least and not the limit, so a longer number isn't cut.
    EXPECT_EQ(Global::GetSortName(12345), "12345_");
}

TEST_F(Attributes, AnItemsBlockHoldsMoreThanItsSingleValues)
{
    item->_vitality = 10;
    item->_anti_crit_dmg = 20;
    // Too large for 32 bits, so it shows that the value stays 64 bits wide.
    item->_sacred = 1ll << 40;
    const Map<int32_t, int64_t> block = Global::GetBasicAttribute(4001);
    // Three values are set, yet the block has 26 entries: those without a value are listed too.
    EXPECT_EQ(block.size(), 26);
    EXPECT_EQ(block.keys()[8], AttriType::TYPE_CDR);
    EXPECT_EQ(block.at(AttriType::TYPE_ACDR), 20);
    EXPECT_TRUE(Global::GetBasicAttribute(4002).empty());
    const std::pair<int32_t, int64_t> singles[] = {{1, 10}, {12, 0}, {15, 1ll << 40}, {17, 0}};
    for (const auto& [code, value] : singles)
        EXPECT_EQ(Global::GetBasicAttributeValue(4001, code), value) << code;
}

TEST_F(Attributes, AnItemsTextListsWhatItHas)
{
    tips({"M_I_T_L_10909", "A_U_L_P_D_11265", "A_U_L_P_D_11268"});
    EXPECT_EQ(Global::GetAttrItem(item), "");
    item->_crit = 155;
    item->_sacred = 7;
    item->_dmg_add = 250;
    // The units differ by attribute: 155 is shown in tenths as 15.5, 7 as it is, and 250 in
    // hundredths as 2.50%.
    EXPECT_EQ(Global::GetAttrItem(item), "[633a14]<M_I_T_L_10909> [-][B87C50]15.5\n"
                                         "[633a14]<A_U_L_P_D_11265> [-][B87C50]7[-]\n"
                                         "[633a14]<A_U_L_P_D_11268> [-][B87C50]2.50%[-]");
}

TEST_F(Attributes, FightPowerIsTheServers)
{
    attribute(1, "Life", 0, 0.5);
    attribute(2, "Power", 0, 1);
    // 7 times 0.5 plus 10 times 1 is 13.5, cut to 13. Code 99 has no row and adds nothing.
    EXPECT_EQ(Global::ComputeFightByAttri({{1, 7}, {2, 10}, {99, 1000}}), 13);
    // The sum goes through single precision, which can't hold 16777217 and gives 16777216.
    EXPECT_EQ(Global::ComputeFightByAttri({{2, (1 << 24) + 1}}), 1 << 24);
    EXPECT_EQ(Global::ComputeFightByAttri({}), 0);
}

}
