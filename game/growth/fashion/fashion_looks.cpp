/*
 * Picks a name that suits the hero and paints a row of stars by level, keeping no state between
 * calls.
 */
#include "growth/fashion/fashion_looks.h"

#include "core/text/string_helper.h"
#include "engine/widgets/widget.h"
#include "protocol/records/character.h"
#include "world/map/current_map.h"

namespace fashionLooks {

Text forHero(const Text& names)
{
    const List<Text> choices = StringHelper::SplitString(names, '|');
    if (choices.size() < 2)
        return names;
    const int32_t sex = world::self()->mGender % 100, job = world::self()->mJob % 100;
    // Sex 1 and job 2 give index 5. If there are only two names, that is out of range and the sex
    // alone picks the second.
    const int32_t wanted = sex + 2 * job;
    return choices[wanted < choices.size() ? wanted : std::min(sex, choices.size() - 1)];
}

void showStars(const List<Ref<Sprite>>& stars, int32_t level)
{
    constexpr const char* colours[] = {"img_hsexx", "img_lansexx", "img_zisexx", "img_hongsexx"};
    for (int32_t i = 0; i < stars.size(); ++i) {
        // At level 7 the first of five stars has 7 points and the third has 5, so two stars take
        // the second colour and three the first. The fourth colour is the last, however high the
        // level.
        const int32_t points = level - i;
        stars[i]->node()->setActive(points > 0);
        if (points > 0)
            stars[i]->setSpriteName(colours[std::min((points - 1) / 5, 3)]);
    }
}

}
