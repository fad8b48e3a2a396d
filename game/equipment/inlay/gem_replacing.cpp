#include "equipment/inlay/gem_replacing.h"

#include "core/global.h"
#include "equipment/gems/gem_requests.h"
#include "equipment/gems/gem_stock.h"
#include "messages/StoneInlay.h"
#include "net/inter_client.h"
#include "protocol/records/item.h"

// Returns where the gem of a step lies in the bag. The player may have moved it since the step was
// planned.
static int32_t placeOfGem(const ReplaceGemInfo& step)
{
    const ItemsByPosition& bag = Global::mInterClient->BagItemDic;
    const auto liesAt = [&](int32_t position) {
        const auto gem = bag.get(position);
        return gem && gem->mTypeID == step.replaceGemTypeID;
    };
    if (liesAt(step.replaceGemBagpackPos))
        return step.replaceGemBagpackPos;
    const List<int32_t> places = bag.keys();
    const auto found = std::ranges::find_if(places.view(), liesAt);
    return found == places.view().end() ? gems::nowhere : *found;
}

static void putGemIn(const ReplaceGemInfo& step)
{
    if (const int32_t place = placeOfGem(step); place != gems::nowhere)
        gemRequests::inlay(step.targetEquipPos, step.targetGemPos, place);
}

namespace LogicLibrary {

void GemReplacing::Init()
{
    listen(gems::replyWindow, 4, &GemReplacing::OnExtracted);
}

void GemReplacing::start(const List<Step>& plan)
{
    steps = plan.clone();
    goOn();
}

// Takes out a single gem. An older plan may have lost its answer with the connection, so what is
// left of it is dropped.
void GemReplacing::extract(int32_t position, int32_t hole)
{
    if (!isGoingOn())
        steps.clear();
    gemRequests::extract(position, hole);
}

void GemReplacing::goOn()
{
    for (; !steps.empty(); steps.removeAt(0)) {
        const ReplaceGemInfo& step = *steps.front();
        if (step.nowDressGemTypeID != 0) {
            extracting.ask();
            return gemRequests::extract(step.targetEquipPos, step.targetGemPos);
        }
        putGemIn(step);
    }
}

// Hears that a gem has come out. If the plan has taken it out, the next gem goes in. The player may
// also have taken out a single gem.
void GemReplacing::OnExtracted(const Ref<Extraction>& answer)
{
    if (answer->success != 1) {
        steps.clear();
        extracting.answered();
        return Global::Alert(Global::GetTip("Backpack_Full"), false);
    }
    if (steps.empty() || steps.front()->targetEquipPos != answer->nPos ||
        steps.front()->targetGemPos != answer->nStonePos)
        return;
    extracting.answered();
    putGemIn(*steps.front());
    steps.removeAt(0);
    goOn();
}

void GemReplacing::endAfterThisStep()
{
    steps.resize(std::min(steps.size(), 1));
}

}
