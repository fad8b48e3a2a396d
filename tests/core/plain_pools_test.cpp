/*
 * Checks two pools that hand out used objects again before making new ones. ClassObjectPool gives
 * back the latest first, BuffPool the earliest. BuffPool's state is static, so its test returns
 * each buffer it borrows.
 */
#include "core/helpers/buff_pool.h"
#include "core/helpers/class_object_pool.h"

#include <gtest/gtest.h>

namespace {

struct Cell : Object {
    int visits = 0;
};

TEST(ClassObjectPool, MakesObjectsOnlyWhenNoneIsLeft)
{
    int made = 0;
    ClassObjectPool<Cell> pool(
        8, [](const Ref<Cell>& cell) { cell->visits = 0; }, [&](const Ref<Cell>&) { ++made; });
    pool.PreCreate(2);
    const Ref<Cell> last = pool.New();
    last->visits = 3;
    pool.Recycle(last);
    // The recycled cell comes first, and its visits have been reset on the way.
    EXPECT_EQ(pool.New(), last);
    EXPECT_EQ(last->visits, 0);
    pool.New();
    EXPECT_EQ(made, 2);
    EXPECT_EQ(pool.Count(), 0);
    // Pop() only takes what is there, while New() makes a third cell.
    EXPECT_THROW(pool.Pop(), RangeFault);
    pool.New();
    EXPECT_EQ(made, 3);
}

TEST(BuffPool, KeepsEightBuffersAndLendsMoreForATime)
{
    std::vector<Ref<bufPoolStruct>> lent;
    for (int i = 0; i < 9; ++i)
        lent.push_back(BuffPool::getBuf());
    EXPECT_EQ(lent[7]->bufid, 7);
    // The eight kept buffers have the ids 0 to 7, but the extra one is numbered with the new
    // count, 9.
    EXPECT_EQ(lent[8]->bufid, 9);
    EXPECT_EQ(lent[8]->data.size(), 8192u);
    EXPECT_EQ(BuffPool::bufCount, 9);

    for (const Ref<bufPoolStruct>& buffer : lent)
        BuffPool::releaseBuf(buffer);
    BuffPool::releaseBuf(nullptr);
    // The ninth buffer is dropped on its return, and a null is ignored.
    EXPECT_EQ(BuffPool::bytesArr.size(), 8);
    EXPECT_EQ(BuffPool::getBuf(), lent[0]);
    BuffPool::releaseBuf(lent[0]);
}

}
