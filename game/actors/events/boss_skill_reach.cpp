/*
 * Scales a boss's skill effect by a percentage, walking down from its root node and skipping every
 * inactive branch whole.
 */
#include "actors/events/boss_skill_reach.h"

static void scaleAllShown(const Ref<Node>& node, float scale)
{
    if (!node->active())
        return;
    node->setLocalScale({scale, scale, 0});
    for (const Ref<Node>& child : node->children())
        scaleAllShown(child, scale);
}

void bossbigskilleffectData::InitSize(int32_t percent)
{
    scaleAllShown(mEffect, float(percent) / 100);
}
