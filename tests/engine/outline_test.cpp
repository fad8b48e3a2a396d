/*
 * Checks that an outline reads the same whether its YAML was packed to bytes and opened again or
 * parsed as text. The packed sample is then cut short and altered byte by byte, and each try has
 * to end in a Fault or in a complete walk by written(). Nested lists mark a depth that still opens
 * and one that is refused.
 */
#include "engine/base/outline.h"

#include "engine/base/files.h"

#include <gmock/gmock.h>
#include <yaml-cpp/yaml.h>

using namespace engine;

namespace {

const Text shop = R"(title: 商店
size: [900, -5.5]
mask: 0x20
open: true
code: "12"
nothing:
rows:
  - {price: 5}
  - {price: 1e3}
)";

Bytes packed(const Text& yaml)
{
    return Outline::pack(YAML::Load(yaml));
}

TEST(Outline, SaysWhatItsTextSays)
{
    const Bytes file = packed(shop), text(shop.begin(), shop.end());
    const OutlineFile fromText(text);
    for (const Outline& keys : {Outline::open(file), fromText.top()}) {
        EXPECT_EQ(keys["title"].as<Text>(), "商店");
        EXPECT_EQ(keys["size"][1].as<float>(), -5.5f);
        EXPECT_EQ(keys["mask"].as<int32_t>(), 32);
        EXPECT_TRUE(keys["open"].as<bool>());
        EXPECT_TRUE(keys["code"].isQuoted());
        EXPECT_TRUE(keys["nothing"] && keys["nothing"].isEmpty());
        EXPECT_FALSE(keys["missing"]["too"]);
        EXPECT_EQ(keys["rows"][1]["price"].as<double>(), 1000);
        EXPECT_EQ(keys["rows"][1].line(), 9);
        EXPECT_EQ(keys["rows"].written(), "[{price: 5}, {price: 1e3}]");
        EXPECT_FALSE(keys["title"].read<int32_t>());
        EXPECT_FALSE(keys["size"][2].read<float>());
        EXPECT_THROW(keys["title"].as<int32_t>(), Fault);
    }
    const Bytes wrong{'a', ':', ' ', '['};
    EXPECT_THROW(OutlineFile{wrong}, Fault);
}

// A damaged download is either refused, or can be read to its end.
TEST(Outline, RefusesWhatIsDamaged)
{
    const Bytes whole = packed(shop);
    for (size_t length = 0; length < whole.size(); ++length)
        EXPECT_THROW(Outline::open(Bytes(whole.begin(), whole.begin() + ptrdiff_t(length))), Fault);
    int refused = 0;
    for (size_t place = 0; place < whole.size(); ++place)
        for (const uint8_t bits : {0x01, 0x04, 0x80, 0xff}) {
            Bytes damaged = whole;
            damaged[place] ^= bits;
            try {
                Outline::open(damaged).written();
            } catch (const Fault&) {
                ++refused;
            }
        }
    EXPECT_GT(refused, 500);
}

TEST(Outline, RefusesWhatIsTooDeepToWalk)
{
    const auto nested = [](int depth) {
        YAML::Node node("end");
        for (int i = 0; i < depth; ++i) {
            YAML::Node around;
            around.push_back(node);
            // Assigning with = would change the node that around already holds, and the list would
            // contain itself. reset() only points the handle at the new list.
            node.reset(around);
        }
        return Outline::pack(node);
    };
    // Each of the 400 lists adds two brackets around the three letters of end: 2 * 400 + 3 = 803.
    EXPECT_EQ(Outline::open(nested(400)).written().size(), 803);
    EXPECT_THROW(Outline::open(nested(600)), Fault);
}

}
