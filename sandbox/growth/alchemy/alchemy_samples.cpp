/*
 * Opens the elixir window and hands it a prepared reply about one elixir, whose entries are built
 * here by hand.
 */
#include "sandbox/growth/alchemy/alchemy_samples.h"

#include "messages/alchemy.h"
#include "sandbox/samples/windows.h"

// The list is passed as const but still grows, since const covers the handle and not its contents.
static void addEntry(const List<Ref<alchemy::ScheduleStruct>>& list, int32_t item, int32_t taken)
{
    list.add(make<alchemy::ScheduleStruct>());
    list.back()->nKey = item;
    list.back()->nValue = taken;
}

void AlchemySamples::alchemypanel()
{
    constexpr int32_t firstSoul = 8911, innerPill = 8919;
    WindowSamples::enterAs(200);
    learnItems();
    openPanel("alchemypanel");
    soon([] {
        const auto all = make<alchemy::S_C_ElixirInfo>();
        all->list.add(make<alchemy::SingleElixirInfo>());
        const alchemy::SingleElixirInfo& elixir = *all->list[0];
        all->list[0]->nId = all->list[0]->nState = 1;
        all->list[0]->nLeachLv = 2;
        all->list[0]->nLeachCountSum = 7;
        // The five souls get 0, 5, 10, 15 and 20 taken in, so rows of different progress stand
        // together.
        for (int32_t soul = 0; soul < 5; ++soul)
            addEntry(elixir.YaoHunInfo, firstSoul + soul, soul * 5);
        addEntry(elixir.NeiDanInfo, innerPill, 1);
        tellReply(2003, 1, all);
    });
}
