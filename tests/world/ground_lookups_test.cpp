/*
 * Checks table lookups for riders, monster routes and task steps, and how lightmaps and sharp
 * textures reach their renderers and materials. The lookup tests write rows or static map state
 * first and then ask DisplayGround, whose answer depends on the ids, the entry cell and the rows
 * that exist. The lightmap test compares the shared list of lightmaps with the index that a
 * renderer holds, before and after another terrain goes.
 */
#include "tables/mounting_yDB.h"
#include "tables/task150defDB.h"
#include "tables/taskbranchdefDB.h"
#include "tables/taskrewarddefDB.h"
#include "tasks/model/task_x_def.h"
#include "tests/kit/client_test.h"
#include "world/map/display_map.h"
#include "world/scene/display_ground.h"
#include "world/scene/lightmaps.h"

namespace {

using GroundLookups = ClientTest;

TEST_F(GroundLookups, SeatARiderByHisGender)
{
    row(JsonDB::mounting_yDBDict, 7)._yHeight = {91, 86};
    row(JsonDB::mounting_yDBDict, 7)._nameHeight = {250};
    row(JsonDB::mounting_yDBDict, 8)._nameHeight = {250, 240};
    // Gender 201 takes the second height. 202 is past the end of the list and gets 80.
    EXPECT_EQ(DisplayGround::GetMountingY(7, 201), 86);
    EXPECT_EQ(DisplayGround::GetMountingY(7, 202), 80);
    // A list with a single name height gives 0, while the first of two, 250, comes back as 150.
    EXPECT_EQ(DisplayGround::GetMountingNameY(7, 200), 0);
    EXPECT_EQ(DisplayGround::GetMountingNameY(8, 200), 150);
}

TEST_F(GroundLookups, FindTheRouteThatBeginsAtTheEntry)
{
    DisplayGround::mapFindMonsterDic["cave"] = {{13020, {{1, 1}}}, {12022, {{2, 2}}}};
    DisplayMap::mEnterMapX = 10;
    DisplayMap::mEnterMapY = 20;
    // The entry decides, not the order in the list: (10, 20) takes the second route. With y at 19
    // neither route fits, and the map counts as having none.
    EXPECT_EQ(DisplayGround::GetMapMonsterList("cave")[0], Vec2(2, 2));
    DisplayMap::mEnterMapY = 19;
    EXPECT_FALSE(DisplayGround::ContainsMapMonsterMap("cave"));
    EXPECT_FALSE(DisplayGround::GetMapMonsterList("cave"));
    EXPECT_FALSE(DisplayGround::GetMapMonsterList("field"));
}

TEST_F(GroundLookups, TakeATasksStepFromTheTableOfItsKind)
{
    tips({"D_G_10537"});
    row(JsonDB::task150defDBDict, 3)._t_chapter = "初入江湖";
    row(JsonDB::taskbranchdefDBDict, 200003)._t_target_num = "12";
    EXPECT_EQ(DisplayGround::GetTaskXDef(150, 3)->t_chapter, "初入江湖");
    // The row's key is task * 100 + step, so this needs 2000 * 100 + 3 = 200003. Task 2001 has no
    // row 200103 yet, and its step is named by the tip.
    EXPECT_EQ(DisplayGround::GetTaskXDef(2000, 3)->t_target_num, 12);
    EXPECT_EQ(DisplayGround::GetTaskXDef(2001, 3)->t_name, "<D_G_10537>");

    row(JsonDB::taskrewarddefDBDict, 200103)._t_name = "悬赏";
    // The row exists now, so the earlier miss must not have been remembered. A step that was found
    // is kept, and asking again returns the same object.
    const Ref<TaskXDef> step = DisplayGround::GetTaskXDef(2001, 3);
    EXPECT_EQ(std::pair(step->t_name, step->t_status), std::pair(Text("悬赏"), 200103));
    EXPECT_EQ(DisplayGround::GetTaskXDef(2001, 3), step);
}

using Lightmaps = KitTest;

// Adds a copy of a terrain and returns its ground, which is lit by the second of these lightmaps.
Ref<Renderer> addLitTerrain(const List<Ref<Texture>>& lightmaps)
{
    const Ref<Node> terrain = Node::createTemplate("terrain");
    const auto data = terrain->add<BlueprintLightmapData>();
    data->m_Lightmaps = lightmaps;
    // Index 1 counts within this terrain's own list. The copy's renderer must end up with an index
    // into the shared list.
    data->m_RendererInfo = {{.renderer = terrain->add<MeshRenderer>(), .lightmapIndex = 1}};
    return instantiate(terrain)->component<Renderer>();
}

TEST_F(Lightmaps, GoWithTheirTerrain)
{
    const auto wanted = make<Texture>();
    const Ref<Renderer> last = addLitTerrain({make<Texture>(), make<Texture>(), make<Texture>()});
    const Ref<Renderer> next = addLitTerrain({make<Texture>(), wanted});
    EXPECT_EQ(surroundings().lightmaps[next->lightmapIndex], wanted);
    destroyNow(last->node());
    // Three of five lightmaps are gone, so the remaining renderer's index must now be below 2.
    EXPECT_EQ(surroundings().lightmaps.size(), 2);
    EXPECT_EQ(surroundings().lightmaps[next->lightmapIndex], wanted);
}

TEST_F(Lightmaps, SharpTexturesFindTheirMaterials)
{
    const Map3dHDMaterialData wall{5, make<Material>(), {}};
    const Map3dHDTextureData sharp{1, make<Texture>(), {{4, "", "_MainTex"}, {5, "", "_Detail"}}};
    // The links join by id: 5 puts the texture into _Detail, and 4 matches no material here, so
    // the main texture stays empty.
    Map3DHDTextures::ApplyHDMapTexs({sharp}, {wall});
    EXPECT_EQ(wall.mMainMateria->texture("_Detail"), sharp.mMainTexture);
    EXPECT_FALSE(wall.mMainMateria->mainTexture());
}

}
