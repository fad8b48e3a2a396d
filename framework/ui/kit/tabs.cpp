#include "ui/kit/tabs.h"

void markTab(const Ref<Sprite>& tab, bool isChosen, const Ref<Label>& caption)
{
    // The present sprite name tells the kind of tab, so both states must keep the prefix
    // "top_tab".
    const bool isWood = tab->spriteName().starts_with("top_tab");
    tab->setSpriteName(Text(isWood ? "top_tab" : "side_tab") + (isChosen ? "_chosen" : ""));
    if (const Ref<Label> words = caption ? caption : tab->node()->below<Label>(true))
        words->setGround(isWood && !isChosen ? Ground::Dark : Ground::Paper);
}

// A `chosen` outside the list, such as -1, leaves all tabs unchosen.
void markTabs(const List<Ref<Sprite>>& tabs, int32_t chosen)
{
    for (int32_t tab = 0; tab < tabs.size(); ++tab)
        markTab(tabs[tab], tab == chosen);
}
