/*
 * Handles the two bulk actions of the inlay page: putting the best gems into the holes of a piece,
 * and composing gems. planReplacing prepares a list of steps, and MallBuy_Click hands it to the
 * replacing model. Composing goes from AutoCompose_Click either straight to the request or through
 * a preview, which the player confirms or cancels. The plan and the previewed stock are kept as
 * members between these calls.
 */
#include "core/global.h"
#include "engine/widgets/label.h"
#include "engine/widgets/scroll.h"
#include "equipment/gems/gem_requests.h"
#include "equipment/inlay/equip_inlay_logic.h"
#include "items/equip_util.h"
#include "messages/StoneInlay.h"
#include "net/item_row.h"
#include "protocol/records/item.h"
#include "settings/not_today.h"
#include "tables/itemdefDB.h"
#include "ui/panels/ui_manager.h"

#include <fmt/format.h>

namespace LogicLibrary {

static constexpr const char* composeQuestion = "hechengtishi";

// Plans how the best gems get into the holes of a piece. They go to the empty holes first, then to
// those with the poorest gems.
void EquipInlayLogic::planReplacing(const gems::Piece& piece)
{
    // Tuples compare from left to right, and false comes before true. If hole 1 has a gem of phase
    // 5, hole 2 is empty and hole 3 has phase 2, the order is 2, 3, 1. The position breaks ties.
    const auto rank = [](const Ref<gems::Hole>& hole) {
        return std::tuple(hole->nItemID != 0, gems::phaseOf(hole->nItemID), hole->nStonePos);
    };
    // Locked holes are removed and the rest sorted below, so this works on a clone and leaves the
    // list of the piece as it was.
    const List<Ref<gems::Hole>> holes = piece.stoneList.clone();
    holes.removeIf([](const Ref<gems::Hole>& hole) { return hole->nNeedVipLevel != 0; });
    holes.sort([&](const Ref<gems::Hole>& one, const Ref<gems::Hole>& other) {
        return rank(one) < rank(other);
    });

    canOneKeyReplaceList = {};
    const auto stacks = GemStock::stacksFor(piece.nStoneType);
    int32_t taken = 0;  // how many gems of the first stack are planned already
    for (const Ref<gems::Hole>& hole : holes) {
        // The holes run from poorest to richest and the first stack is taken as the best one left,
        // so the first hole that gains nothing ends the plan. An equal phase also ends it, as such
        // a swap would bring no gain.
        if (stacks.empty() || gems::phaseOf(stacks[0]->mTypeID) <= gems::phaseOf(hole->nItemID))
            break;
        const auto step = make<ReplaceGemInfo>();
        step->targetEquipPos = piece.nPos;
        step->targetGemPos = hole->nStonePos;
        step->nowDressGemTypeID = hole->nItemID;
        step->replaceGemTypeID = stacks[0]->mTypeID;
        step->replaceGemBagpackPos = stacks[0]->mPosition;
        canOneKeyReplaceList.add(step);
        // A stack with mZipNum 2 serves two holes. After the second, taken is 2, so the stack is
        // dropped and the third hole starts on the next one with a count of 0.
        if (++taken >= stacks[0]->mZipNum) {
            stacks.removeAt(0);
            taken = 0;
        }
    }
    Global::SetGreyRecursively(Data->OneKeySetBtn, canOneKeyReplaceList.empty());
}

void EquipInlayLogic::MallBuy_Click()
{
    if (canOneKeyReplaceList.empty() || replacing->isGoingOn())
        return;
    Global::SetGreyRecursively(Data->OneKeySetBtn, true);
    // The exchange moves the plan out and leaves an empty one, so another click does nothing until
    // planReplacing has run again.
    replacing->start(std::exchange(canOneKeyReplaceList, {}));
}

void EquipInlayLogic::OnDisable()
{
    replacing->endAfterThisStep();
    // The plan was made for the stock and piece of that moment, so it is dropped with the page and
    // has to be made anew.
    canOneKeyReplaceList = {};
}

void EquipInlayLogic::AutoCompose_Click()
{
    // A player who has chosen not to be asked today composes at once, without a preview.
    if (notToday::isChosen(composeQuestion))
        OneKeyComposeMsg();
    else
        gemRequests::preview(mPos);
}

// Shows which gems composing would give, two to a line, the highest first.
void EquipInlayLogic::ShowPreview(const Ref<Preview>& preview)
{
    using Line = Ref<StoneInlay::sStoneInlayAutoFusionInfo>;
    if (!Data)
        return;
    // A clone keeps the stock as it was at the preview. AutoComposeOk_Click compares it with the
    // live counts, which would be pointless if both were the same map.
    previewedGems = GemStock::GemNum.clone();
    const List<Line> lines = preview->stoneList;
    lines.sort([](const Line& one, const Line& other) { return one->nItemID > other->nItemID; });
    Text text;
    for (int32_t i = 0; i < lines.size(); ++i) {
        // Three entries give two lines: entry 0 is followed by a gap, entry 1 by a line break, and
        // entry 2 by nothing because it is the last.
        const bool isLeft = i % 2 == 0, isLast = i == lines.size() - 1;
        const char* tail = isLeft ? "    " : "\n";
        if (const Ref<itemdefDB> gem = itemRow(lines[i]->nItemID))
            text += fmt::format("{}{}{}[-][078707FF] x{}[-]{}", isLeft || isLast ? " " : "",
                                EquipUtil::GetEffectLabelColor(gem->_quality), gem->_name,
                                lines[i]->nCount, isLast ? "" : tail);
    }
    Data->resultTitle->setText(Global::GetTip("E_autosynthesis"));
    Data->contents->setText(text);
    Data->resultPanel->setActive(true);
    UIManager::ChangeInternalLayer(Data->resultPanel, gems::dialogDepth, 0);
    Data->contents_sv->resetPosition();
}

void EquipInlayLogic::AutoComposeDuiHao_Click()
{
    Data->duiHao->setActive(!Data->duiHao->active());
    DontShowComposeTipToday(Data->duiHao->active());
}

void EquipInlayLogic::DontShowComposeTipToday(bool select)
{
    // Only remembered for now. AutoComposeOk_Click stores the choice, so cancelling the preview
    // does not.
    DonotShowTipToday = select;
}

// Composes all gems. If some have come or gone since the preview, the result would be another one,
// so the player gets a new preview instead.
void EquipInlayLogic::AutoComposeOk_Click()
{
    const Map<int32_t, int32_t>& gems = GemStock::GemNum;
    // Types and counts are compared in turn. If one gem went from 3 to 2, the types still match
    // but the counts differ, and a new preview is requested.
    if (!std::ranges::equal(previewedGems.keys().view(), gems.keys().view()) ||
        !std::ranges::equal(previewedGems.values().view(), gems.values().view()))
        return gemRequests::preview(mPos);
    Data->resultPanel->setActive(false);
    notToday::choose(composeQuestion, DonotShowTipToday);
    OneKeyComposeMsg();
}

void EquipInlayLogic::AutoComposeCancel_Click()
{
    Data->resultPanel->setActive(false);
}

void EquipInlayLogic::OneKeyComposeMsg()
{
    // The slot keeps a repeated confirmation from sending a second request while one is pending.
    if (composing.ask())
        gemRequests::composeAll(mPos);
}

}
