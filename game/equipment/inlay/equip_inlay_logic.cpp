/*
 * Drives the inlay page: it asks for the record of all gems and draws the levels, the chosen
 * position and the gem tiles from it. Start() makes the first request, ShowRecord() keeps the
 * answer in mainInfo, and the message Inlay_Equip_Click leads on to Equip_Click(), which sets
 * mPos. Item changes in the bag, the showing of the page and finished extractions lead back to
 * showGems(), which draws the tiles from mainInfo, mPos and the counts in GemStock. GemStock
 * therefore has to be recounted before anything is drawn from it.
 */
#include "equipment/inlay/equip_inlay_logic.h"

#include "core/diagnostics/log.h"
#include "core/events/event_ids.h"
#include "core/global.h"
#include "engine/scene/collider.h"
#include "engine/widgets/label.h"
#include "engine/widgets/scroll.h"
#include "equipment/gems/gem_requests.h"
#include "equipment/goals/equipment_goals.h"
#include "equipment/inlay/inlay_equip.h"
#include "equipment/inlay/inlay_gem.h"
#include "equipment/inlay/inlay_hole.h"
#include "items/equip_util.h"
#include "messages/StoneInlay.h"
#include "net/changed_item.h"
#include "protocol/inter_protocol.h"
#include "ui/kit/show_rows.h"
#include "ui/red_points/red_point_tips_data.h"
#include "ui/rows/pub_power.h"
#include "ui/windows/bq_window_mgr.h"

namespace LogicLibrary {

// The names of the positions, in the order of gems::positions.
static constexpr const char* inlayPositionNames[] = {
    "E_I_L_10628", "E_I_L_10629", "E_I_L_10630", "E_I_L_10631", "E_I_L_10632",
    "E_I_L_10633", "E_I_L_10634", "E_I_L_10635", "E_I_L_10636", "E_I_L_10637"};

// The collider is what takes the clicks, so it is switched together with the colour. Greying alone
// would leave a button that still reacts.
static void enableComposing(const Ref<Node>& button, bool isEnabled)
{
    button->component<BoxCollider>()->setEnabled(isEnabled);
    Global::SetGreyRecursively(button, !isEnabled);
}

EquipInlayLogic::EquipInlayLogic() : ViewLogic("EquipInlay_Awake") {}

void EquipInlayLogic::bind()
{
    using Self = EquipInlayLogic;
    listenToView("EquipInlay_Init", &Self::Init);
    listenToView("EquipInlay_OnEnable", &Self::OnEnable);
    listenToView("EquipInlay_Start", &Self::Start);
    listenToView("EquipInlay_OnDisable", &Self::OnDisable);
    listenToView("EquipInlay_MallBuy_Click", &Self::MallBuy_Click);
    listenToView("EquipInlay_AutoCompose_Click", &Self::AutoCompose_Click);
    listenToView("AutoComposeOk_Click", &Self::AutoComposeOk_Click);
    listenToView("AutoComposeCancel_Click", &Self::AutoComposeCancel_Click);
    listenToView("AutoComposeDuiHao_Click", &Self::AutoComposeDuiHao_Click);
    listenToView("InlayTarget_Click", &Self::InlayTarget_Click);
    listenToView("EquipInlay_Help_Click", &Self::Help_Click);
    listen("Inlay_Equip_Click", &Self::Equip_Click);
    listen("GemSystemHasReplaceGems", &Self::showReplaceHint);
    listen(LocalMsgType::FRESH_RED_POINT, &Self::showTargetRedPoint);
    listen(InterMsg::InterProtocol::cNotifyItemChange, &Self::Process_Item_Change);
    listen(InterMsg::InterProtocol::cNotifyVipChange, &Self::askAgain);
    listen(gems::replyWindow, 1, &Self::ShowRecord);
    listen(gems::replyWindow, 2, &Self::ShowPreview);
    replacing = ModelManager::Get<GemReplacing>();
    // GemReplacing hears this reply first, so showGems knows whether the replacing has ended.
    listen(gems::replyWindow, 4, &Self::showGems);

    mPubPowerData = Global::AddWidget<PubPowerData>(Data->mPowerParent, Data->Go_PubPower);
    // setUp() names each tile by the number of its position, and showLevels() and Equip_Click()
    // find the tile by that name. The tiles have to stand in the order of gems::positions, because
    // a tile's index also picks its text from inlayPositionNames.
    showRows(Data->equietParent, Data->equipBlueprint,
             List<int32_t>(std::span<const int32_t>(gems::positions)), &InlayEquipData::setUp);
    for (const Ref<Node>& anchor : Data->holeAnchors->children())
        Global::AddWidget(anchor, Data->holeBlueprint);
}

void EquipInlayLogic::Init(const ValueMap& opening)
{
    if (const Value position = opening.get("param"); position.is<int32_t>())
        clickPosParam = position.to<int32_t>();
}

void EquipInlayLogic::Start()
{
    LoadBgEffect();
    mPubPowerData->SetPower(0, false);
    Data->Tips->setText(Global::GetTip("BAOSHISHUOMING"));
    // Composing stays off until showGems() finds a tile whose gem can be composed.
    enableComposing(Data->OneKeyButton, false);
    Global::SetGreyRecursively(Data->OneKeySetBtn, true);
    ClearEquip();
    // This has to come before SendMsg(): with a cached record the page is drawn within that call,
    // and showGems() reads the counts.
    GemStock::recount();
    BqWindowCacheMgr& cache = BqWindowCacheMgr::GetInstance();
    // A position left in the cache wins over the one that Init() got. It is deleted once read, so
    // that the next opening does not jump there again.
    if (const Value position = cache.GetCache(gems::positionToShow); position.is<int32_t>())
        clickPosParam = position.to<int32_t>();
    cache.DeleteCache(gems::positionToShow);
    SendMsg(gemRequests::Open);
}

// Shows the gems anew. This also plans anew how to replace them, because the last plan has ended
// when the page was hidden.
void EquipInlayLogic::OnEnable()
{
    showTargetRedPoint();
    showGems();
}

// Reads the gems again after the player's VIP grade has changed, since that may open a hole. The
// page keeps its position.
void EquipInlayLogic::askAgain()
{
    if (!Data)
        return;
    // ShowRecord() would otherwise go to the position that the record itself names.
    if (mPos != gems::nowhere)
        clickPosParam = mPos;
    SendMsg(gemRequests::Open);
}

void EquipInlayLogic::LoadBgEffect() {}

void EquipInlayLogic::ClearEquip() {}

// An opening request is met from the cached record if there is one, and then nothing is sent.
// Other messages go to the server in any case.
void EquipInlayLogic::SendMsg(int32_t msgid, const Ref<Object>& data)
{
    const auto cached = BqWindowCacheMgr::GetInstance().GetCache<gems::Record>(gemRequests::system);
    if (msgid == gemRequests::Open && cached)
        ShowRecord(cached);
    else
        Global::SendLuaMsg(gemRequests::system, msgid, data);
}

void EquipInlayLogic::ShowRecord(const Ref<gems::Record>& record)
{
    if (!Data)
        return;
    mainInfo = record;
    // A new record counts as the answer to composing, whatever led to it.
    composing.answered();
    mPubPowerData->SetPower(record->nAllce, false);
    // 0 means that no position was asked for. If the opener asked for 5, the record's nPos becomes
    // 5 and clickPosParam goes back to 0, so a later record keeps its own position.
    if (clickPosParam != 0)
        record->nPos = std::exchange(clickPosParam, 0);
    showLevels();
    // Equip_Click() returns early if the position is already on show, so the message below would
    // not redraw the gems in that case.
    showGems();
    // The position tiles each pick their own piece out of this record and draw frame and arrow.
    // The message after it chooses a position just as a click on a tile does.
    MsgDispatch::SendMsg("EquipInlay_CommonLuaMsg", record);
    MsgDispatch::SendMsg("Inlay_Equip_Click", record->nPos);
}

void EquipInlayLogic::Equip_Click(int32_t position)
{
    if (!Data || position == mPos)
        return;
    mPos = position;
    Data->DragPanel->stop();
    Data->mPosBG->setSpriteName(Global::GetEquipPosDefaultSpriteName(mPos));
    if (const Ref<Node> tile = Data->equietParent->node()->find(std::to_string(mPos))) {
        Data->mPosName->setText(Global::GetTip(inlayPositionNames[tile->index()]));
        Data->Slected->setParent(tile);
        Data->Slected->setLocalPosition({});
        Data->Slected->setActive(true);
    }
    showGems();
}

void EquipInlayLogic::Process_Item_Change(const ChangedItem& change)
{
    if (!Data || !change.fromServer)
        return;
    // The count comes first, because the position tiles ask GemStock for better gems as soon as
    // they hear the message below.
    GemStock::recount();
    MsgDispatch::SendMsg("EquipInlay_Process_Item_Change", change.position);
    if (EquipUtil::IsItemInBag(change.position))
        showGems();
}

void EquipInlayLogic::showLevels()
{
    constexpr int32_t longWordSize = 22;
    const Text word = Global::GetTip("G_10437");
    for (const Ref<gems::Piece>& piece : mainInfo->posList) {
        const Text position = std::to_string(piece->nPos);
        const Ref<Node> tile = Data->equietParent->node()->find(position);
        // A position without a tile is logged and skipped, so the others still get their levels.
        if (!tile) {
            LoggerHelper::Error("宝石镶嵌前端没有装备：" + position);
            continue;
        }
        int32_t sum = 0;
        for (const Ref<gems::Hole>& hole : piece->stoneList)
            sum += gems::phaseOf(hole->nItemID);

        const Ref<Label> label = tile->component<InlayEquipData>()->mLevel;
        // Vietnamese puts the word before the number and gets a fixed font size. A sum of 12 reads
        // as the word and then 12 there, and as 12 and then the word elsewhere.
        if (Global::IsVietnam())
            label->setFontSize(longWordSize);
        label->setText(Global::IsVietnam() ? word + std::to_string(sum)
                                           : std::to_string(sum) + word);
    }
}

void EquipInlayLogic::showGems()
{
    constexpr int32_t tilesInSight = 20;
    const Ref<gems::Piece> piece = gems::shownAt(mainInfo, mPos);
    if (!piece)
        return;
    // The list is filled up after sorting, so that the zeros, which stand for empty tiles, come
    // last. With 3 kinds of gems 17 empty tiles follow; with 25 kinds none is added and none is
    // cut off.
    const List<int32_t> types = GemStock::GemNum.keys();
    types.sort();
    types.resize(std::max(types.size(), tilesInSight));

    bool canCompose = false;
    showRows(Data->GemTran, Data->GemBlueprint, types, [&](InlayGemData& tile, int32_t type) {
        if (type == 0)
            return tile.CleanGem();
        // InitGem() has to come before Equip_Click(), which works with the mTypeID set by it and
        // then sets couldCompose for the line below.
        tile.InitGem(type);
        tile.mGemLogic->Equip_Click(mPos, piece);
        canCompose |= tile.mGemLogic->couldCompose;
    });
    enableComposing(Data->OneKeyButton, canCompose);
    // Extractions and item changes lead here while a plan is still being carried out, so a new one
    // is made only after that has ended.
    if (!replacing->isGoingOn())
        planReplacing(*piece);
}

void EquipInlayLogic::showReplaceHint()
{
    if (!Data)
        return;
    const auto holes = Data->holeAnchors->allBelow<InlayHoleData>();
    // One hole with hasReplace is enough to make the button glow.
    Data->replaceGlow.show(
        "shengzhuangqianghua_effect", Data->OneKeyEffect,
        std::ranges::any_of(holes.view(), [](const auto& hole) { return hole->hasReplace; }));
}

void EquipInlayLogic::showTargetRedPoint()
{
    if (Data)
        Data->targetRedPoint->setActive(RedPointTipsData::HasRedPoint(gems::targetRedPoint));
}

void EquipInlayLogic::InlayTarget_Click()
{
    AttrButeTipData::open(tip, Data->node(), Data->levelPanel, AttrButeTipData::Gems,
                          gems::dialogDepth);
}

void EquipInlayLogic::Help_Click()
{
    constexpr int32_t help = 7;
    Global::OpenCloseSound();
    MsgDispatch::SendMsg("PubHelp_ShowHelp", help, true);
}

}
