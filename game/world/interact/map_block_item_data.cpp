/*
 * Passes calls on a barrier to callbacks that MapBlockItemLogic installs in bind, so the pairing
 * must come before InitData or ShowBlock can take effect.
 */
#include "world/interact/map_block_item_data.h"

void MapBlockItemData::onCreate()
{
    pairWith("MapBlockItemLogic", "MapBlockItemLogic_Awake");
}

void MapBlockItemData::InitData(int32_t length)
{
    LogicInitData(length);
}

void MapBlockItemData::ShowBlock(bool isClosed)
{
    LogicShowBlock(isClosed);
}

namespace LogicLibrary {

MapBlockItemLogic::MapBlockItemLogic() : ViewLogic("MapBlockItemLogic_Awake") {}

void MapBlockItemLogic::bind()
{
    Data->LogicInitData = {this, &MapBlockItemLogic::InitData};
    Data->LogicShowBlock = {this, &MapBlockItemLogic::ShowBlock};
}

void MapBlockItemLogic::InitData(int32_t length)
{
    constexpr float modelLength = 5;
    // The model is 5 long at scale 1, so a length of 10 stretches it to 2 along z.
    Data->m_animationBlock->setLocalScale({1, 1, float(length) / modelLength});
}

void MapBlockItemLogic::ShowBlock(bool isClosed)
{
    Data->m_animationBlock->setActive(isClosed);
}

}
