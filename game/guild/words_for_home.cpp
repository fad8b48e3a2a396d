/*
 * Keeps the words in one map whose key joins role id and panel, so role 12 and panel "notice" give
 * "12notice". What take() returns is removed, so it is handed out once.
 */
#include "guild/words_for_home.h"

#include "core/global.h"
#include "protocol/records/character.h"
#include "world/map/current_map.h"

static Text drawerOf(const Text& panel)
{
    const Ref<InterMsg::InterCharacter> self = world::self();
    return std::to_string(self ? self->roleID : 0) + panel;
}

void WordsForHome::keep(const Text& panel, const Text& words)
{
    if (Global::IsInCrossServer())
        kept.set(drawerOf(panel), words);
}

Text WordsForHome::take(const Text& panel)
{
    const Text drawer = drawerOf(panel), words = kept.get(drawer);
    kept.remove(drawer);
    return words;
}
