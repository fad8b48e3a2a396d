/*
 * FreshSJSPDic rebuilds both dictionaries from scratch by running the red-point tests over worn
 * items first and bag items second. Worn items are tested for both upgrades, bag items only for
 * advancing and with system type 0. The shengjie and shengpin functions match fixed type ids and
 * don't look at any item.
 */
#include "net/inter_client.h"
#include "protocol/records/item.h"
#include "ui/red_points/red_point_tips_data.h"

// Finds the equipment that the hero could advance (进阶) or improve (升品) with what he has.

void InterClient::FreshSJSPDic()
{
    ShengJieDic.clear();
    ShengPinDic.clear();
    for (const auto& [position, item, _] : EquipInRole) {
        if (RedPointTipsData::ShengJiePoint(item, Pos2SyatemType(item->mPosition)))
            ShengJieDic.set(position, item);
        if (RedPointTipsData::ShengPinPoint(item))
            ShengPinDic.set(position, item);
    }
    for (const auto& [position, item, _] : EquipInBag)
        if (RedPointTipsData::ShengJiePoint(item, 0))
            ShengJieDic.set(position, item);
}

int32_t InterClient::Pos2SyatemType(int32_t position)
{
    // For example, -124 is even and lies between -126 and -120, so it gives 400. -125 has the
    // remainder -1 and gives 0, as does a position outside all ranges.
    static constexpr struct {
        int32_t first, type;
    } systems[] = {{-146, 401}, {-126, 400}, {-106, 300}, {-86, 200}, {-66, 100}};
    for (const auto& [first, type] : systems)  // each system has four positions, at even distances
        if (position >= first && position <= first + 6 && position % 2 == 0)
            return type;
    return 0;
}

bool InterClient::shengjieNeed(int32_t typeId)
{
    return shengjie1Need(typeId) || shengjie2Need(typeId) || shengjie3Need(typeId);
}

bool InterClient::shengjie1Need(int32_t typeId)
{
    return typeId == 1100 || typeId == 1101;
}

bool InterClient::shengjie2Need(int32_t typeId)
{
    return typeId == 1110;
}

bool InterClient::shengjie3Need(int32_t typeId)
{
    return typeId == 1280;
}

bool InterClient::shengpinNeed(int32_t typeId)
{
    return typeId == 1110;
}
