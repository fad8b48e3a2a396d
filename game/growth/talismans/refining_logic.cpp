/*
 * Sends the player's refining requests to the server, and stores and announces the answers. Each
 * request that changes something first asks its DeedSlot, and the matching Receive method or
 * SpiritSymbolFusionTransform reports the answer to that slot. The answers to changes bring the
 * new fight power at once; unless the method returns early, it then calls askPanel, and
 * ReceivePanelInfo replaces the list of trigrams, the power and the bonus together.
 */
#include "growth/talismans/refining_logic.h"

#include "core/global.h"
#include "messages/Wing.h"
#include "net/inter_client.h"

static constexpr const char* refiningSystem = "wing";

// The numbers run on from 200, so TotalsRequest is 204. An entry inserted in the middle would
// shift those after it, and they would no longer match what the server expects.
enum { PanelRequest = 200, GrowthRequest, OperationRequest, TransformRequest, TotalsRequest };

void WingLianLingPanelLogic::askPanel()
{
    Global::SendLuaMsg(refiningSystem, PanelRequest, Ref<Object>());
}

void WingLianLingPanelLogic::askAttributes()
{
    Global::SendLuaMsg(refiningSystem, TotalsRequest, Ref<Object>());
}

void WingLianLingPanelLogic::feed(int32_t gua, int32_t material)
{
    constexpr int32_t addExperience = 1;
    grow(gua, addExperience, material);
}

void WingLianLingPanelLogic::raise(int32_t gua)
{
    constexpr int32_t levelUp = 2;
    grow(gua, levelUp, 0);
}

void WingLianLingPanelLogic::grow(int32_t gua, int32_t kind, int32_t material)
{
    // Once the slot agrees, it waits for an answer, so the request must go out on every path after
    // this line.
    if (!growing.ask())
        return;
    const auto wish = make<Wing::C_S_ClickGossipLevel>();
    wish->nId = gua;
    wish->nType = kind;
    wish->nItemId = material;
    // True for feeding with material 0, and also for raise, which names no material.
    wish->bSelectAll = material == 0;
    Global::SendLuaMsg(refiningSystem, GrowthRequest, wish);
}

void WingLianLingPanelLogic::wear(int32_t position, int32_t gua)
{
    operate(Wear, position, gua);
}

void WingLianLingPanelLogic::takeOff(int32_t position)
{
    operate(TakeOff, position);
}

bool WingLianLingPanelLogic::decompose(int32_t position)
{
    return operate(Decompose, position);
}

void WingLianLingPanelLogic::decomposeAll(const List<int32_t>& qualities)
{
    // Uses the same operation as decompose, but with position 0 and a list of qualities instead of
    // one position and an empty list.
    operate(Decompose, 0, 0, qualities);
}

bool WingLianLingPanelLogic::operate(Operation kind, int32_t position, int32_t gua,
                                     const List<int32_t>& qualities)
{
    if (!operating.ask())
        return false;
    const auto wish = make<Wing::C_S_SpiritSymbol>();
    wish->nType = kind;
    wish->nStarPos = position;
    wish->nTargetPos = gua;
    wish->nDecomType = qualities;
    Global::SendLuaMsg(refiningSystem, OperationRequest, wish);
    return true;
}

void WingLianLingPanelLogic::transform(const Ref<Wing::C_S_SpiritSymbolFusionTransform>& wish)
{
    if (transforming.ask())
        Global::SendLuaMsg(refiningSystem, TransformRequest, wish);
}

void WingLianLingPanelLogic::ReceivePanelInfo(const Ref<Wing::S_C_RefineSpiritPanel>& panel)
{
    guaZhengData = panel->gossipArrayList;
    nCe = panel->nCe;
    wingAttrAdd = panel->nWingAdd;
    // Told last, because listeners such as the main page read the new values from this logic and
    // not from the message.
    MsgDispatch::SendMsg(WingLL_PanelInfo, panel, true);
}

void WingLianLingPanelLogic::ReceiveGossipLevelInfo(const Ref<Wing::S_C_GossipLevel>& result)
{
    // Comes before the early return, so an answer without a trigram ends the wait too.
    growing.answered();
    if (!result->gossipArray)
        return;
    // The loop variable is a reference, so the assignment replaces the entry in the list. A
    // trigram that isn't in the list yet isn't added here.
    for (Gua& gua : guaZhengData)
        if (gua->nId == result->gossipArray->nId)
            gua = result->gossipArray;
    nCe = result->nCe;
    MsgDispatch::SendMsg(WingLL_UpLv_Refresh, result, true);
    askPanel();
}

void WingLianLingPanelLogic::ReceiveRetOperate(const Ref<Wing::S_C_RetOperate>& result)
{
    operating.answered();
    nCe = result->nCe;
    MsgDispatch::SendMsg(operateBack, result);
    askPanel();
}

void WingLianLingPanelLogic::SpiritSymbolFusionTransform(
    const Ref<Wing::S_C_SpiritSymbolFusionTransform>& result)
{
    constexpr int32_t succeeded = 1, fused = 1;
    // A failed transformation must end the wait as well, so this precedes the check of the result.
    transforming.answered();
    if (result->nResult != succeeded)
        return;
    nCe = result->nCe;
    MsgDispatch::SendMsg(result->nType == fused ? RefreshWingRhPanel : RefreshWingGzPanel, result);
    // Sent in addition to the specific event, so that pages that listen for any operation, such as
    // the main page, redraw too.
    MsgDispatch::SendMsg(operateBack);
    askPanel();
}

void WingLianLingPanelLogic::UpdateAttrElixirPanel(const Ref<Wing::S_C_AttrElixirPanel>& panel)
{
    MsgDispatch::SendMsg(S_C_AttrElixirPanel, panel);
}
