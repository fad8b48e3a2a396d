/*
 * Checks how scripts see message classes through the registry, where fields, flags and constants
 * are reached by name. Access by name must have the same effect as access in C++, including the
 * link between an optional field and its flag.
 */
#include "engine/reflection/registry.h"
#include "messages/CommonSpace.h"
#include "messages/copy_checkpoint.h"
#include "messages/spiritPet.h"
#include "tables/itemdefDB.h"

#include <gtest/gtest.h>

using engine::List;
using engine::make;
using engine::Ref;
using engine::Value;
namespace Registry = engine::Registry;

namespace {

TEST(MessageClasses, HaveTheirFieldsAndFlagsByName)
{
    const auto node = Registry::create("CommonSpace.ItemNode").as<CommonSpace::ItemNode>();
    Registry::set(*node, "nItemID", 1001);
    EXPECT_EQ(node->nItemID, 1001);

    EXPECT_EQ(Registry::get(*node, "nCountSpecified"), Value(false));
    // The 64-bit value is converted to the field's own type, and setting it also raises the flag.
    Registry::set(*node, "nCount", int64_t(5));
    EXPECT_EQ(node->nCount, 5);
    EXPECT_EQ(Registry::get(*node, "nCountSpecified"), Value(true));
    // Lowering the flag clears the value, so the 5 is gone.
    Registry::set(*node, "nCountSpecified", false);
    EXPECT_EQ(Registry::get(*node, "nCount"), Value(0));

    const auto pet = make<spiritPet::SpiritPetInfo>();
    // Raising the flag alone makes the field count as given, with its default of -1.
    Registry::set(*pet, "nTimeSpecified", true);
    EXPECT_TRUE(pet->nTimeSpecified());
    EXPECT_EQ(pet->nTime, -1);
}

TEST(MessageClasses, AColumnIsKnownWithoutItsUnderscoreToo)
{
    const auto item = make<itemdefDB>();
    Registry::set(*item, "quality", 4);
    EXPECT_EQ(item->_quality, 4);
    EXPECT_EQ(Registry::get(*item, "_quality"), Value(4));
}

TEST(MessageClasses, TheirEnumerationsHaveConstants)
{
    EXPECT_EQ(Registry::getStatic("Vipwindow.VipLevelType", "enAdvanced"), Value(3));
    EXPECT_EQ(Registry::getStatic("copy.MateState", "enOffline"), Value(1));
}

TEST(MessageClasses, ShareTheirListsWithScripts)
{
    const auto page = make<copy_checkpoint::SweepNode>();
    const Value seen = Registry::get(*page, "items");
    // The value refers to the page's own list and isn't a copy, so the page sees what is added.
    seen.to<List<Ref<CommonSpace::ItemNode>>>().add(make<CommonSpace::ItemNode>());
    EXPECT_EQ(page->items.size(), 1);

    const auto box = seen.exact<Ref<engine::AnyBoxed>>();
    const engine::ListType& list = *box->type().list;
    // This adds an entry without knowing the list's type in C++. The entry's class is still
    // checked, as the fault below shows.
    list.add(box->address(), make<CommonSpace::ItemNode>());
    EXPECT_EQ(page->items.size(), 2);
    EXPECT_THROW(list.add(box->address(), make<CommonSpace::AwardItemNode>()), engine::KindFault);

    // Setting the field replaces the two entries with one.
    Registry::set(*page, "items", engine::ValueList{Value(make<CommonSpace::ItemNode>())});
    EXPECT_EQ(page->items.size(), 1);
}

}
