/*
 * Compares the packaged art with two sources of names: the sprites that sit in the layout bundles,
 * and the ids that the tables carry. Both tests gather what they cannot find in one set of texts
 * and expect that set to be empty at the end. A run therefore goes on after the first gap and
 * tells each one with its asker.
 */
#include "engine/assets/bundle.h"
#include "engine/base/files.h"
#include "engine/platform/device.h"
#include "engine/render/sprite_book.h"
#include "engine/widgets/widget.h"
#include "tables/ani_dicDB.h"
#include "tables/mapinfoDB.h"
#include "tables/mondefDB.h"
#include "tables/skilldefDB.h"
#include "tests/kit/screen.h"

#include <fmt/format.h>

namespace {

using engine::SpriteBook;

// All art that layouts and tables name must be there. What only the code asks for is found by the
// roads of the tour, which fail for each missing sprite.
struct LocalArt : Screen {
    void need(const Text& path, const auto& asker)
    {
        if (!std::filesystem::exists(Device::packagePath() + "/and/" + path))
            lacking.insert(fmt::format("{} for {}", path, asker));
    }
    void needBundle(const auto& name, const auto& asker)
    {
        need(fmt::format("ab/{}.assetbundle", name), asker);
    }
    void needIcon(const auto& name, const auto& asker)
    {
        need(fmt::format("data/i/{}.bytes", name), asker);
    }

    // A set, because many sprites of one layout may ask for the same name; such a gap is told
    // once.
    std::set<Text> lacking;
};

TEST_F(LocalArt, HasEverySpriteOfTheLayouts)
{
    int sprites = 0;
    for (const auto& file :
         std::filesystem::directory_iterator(Device::packagePath() + "/and/ab")) {
        // The stem has neither directory nor last extension: "ab/x.assetbundle" gives "x", the
        // name under which the root is looked up in the bundle.
        const Text name = file.path().stem();
        const auto bundle = engine::Bundle::read(engine::readFile(file).value(), name);
        const auto root = bundle->get(name).as<Node>();
        // A bundle whose root is no Node gives an empty list and is passed over without a failure.
        for (const auto& sprite : root ? root->allBelow<Sprite>(true) : List<Ref<Sprite>>()) {
            ++sprites;
            const Text atlas = sprite->atlas() ? sprite->atlas()->name() : "";
            SpriteBook& book = SpriteBook::standard();
            // A sprite is lacking only if demand() gives nothing and the book also lists the name
            // as missing. Either sign alone does not count.
            if (!book.demand(atlas, sprite->spriteName()) &&
                book.missing().contains(sprite->spriteName()))
                lacking.insert(sprite->spriteName() + " for " + name);
        }
    }
    // Without this check the test would also pass if no sprite had been looked at, since the set
    // would be empty then too.
    EXPECT_GT(sprites, 0);
    EXPECT_THAT(lacking, testing::IsEmpty());
}

TEST_F(LocalArt, HasEveryIconModelEffectAndMapOfTheTables)
{
    for (const auto& item : JsonDB::itemdefDBDict.values())
        needIcon(item->_icon_id, item->_name);
    for (const auto& skill : JsonDB::skilldefDBDict.values()) {
        if (!skill->_t_icon.empty())  // a monster's skill has no icon
            needIcon(skill->_t_icon, skill->_t_name);
        // A named effect goes first. Without one, a skill whose _t_pro_type is not 0 needs the
        // bundle of its own number, so that skill 12 asks for "ab/skill3d12.assetbundle". A skill
        // with neither needs no bundle.
        if (!skill->_t_effect_name.empty())
            needBundle(skill->_t_effect_name, skill->_t_name);
        else if (skill->_t_pro_type != 0)
            needBundle(fmt::format("skill3d{}", skill->_skill_id), skill->_t_name);
    }
    for (const auto& monster : JsonDB::mondefDBDict.values())
        if (!monster->_res_id.empty())
            needBundle(monster->_res_id, monster->_name);
    for (const auto& controller : JsonDB::ani_dicDBDict.values())
        needBundle(controller->_controller_name, "a job");
    for (const auto& map : JsonDB::mapinfoDBDict.values()) {
        needBundle(map->_kilnname, map->_mapname);
        need("data/vdm/" + map->_vdm + ".vdm", map->_mapname);
        need("data/mm/" + map->_vdm + ".bytes", map->_mapname);
    }
    EXPECT_THAT(lacking, testing::IsEmpty());
}

}
