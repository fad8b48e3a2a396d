#include "world/interact/map_block_item_data.h"

void MapBlockItemData::InitData(int32_t length)
{
    constexpr float modelLength = 5;
    m_animationBlock->setLocalScale({1, 1, float(length) / modelLength});
}

void MapBlockItemData::ShowBlock(bool isClosed)
{
    m_animationBlock->setActive(isClosed);
}
