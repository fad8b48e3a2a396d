/*
 * Stretches a sprite between two points by moving it to their middle, turning it and setting its
 * width.
 */
#include "growth/star_veins/star_line.h"

#include "engine/widgets/label.h"

void layStarLine(const Ref<Sprite>& line, Vec3 from, Vec3 to)
{
    constexpr float degrees = 57.29578f;
    const Vec3 way = to - from;
    line->node()->setLocalPosition(from + way * 0.5f);
    line->node()->setLocalEuler({0, 0, std::atan2(way.y, way.x) * degrees});
    // From (0, 0) to (30, 40) the width is 50.
    line->setSize(int(std::hypot(way.x, way.y)), line->height());
}
