/*
 * Fills the client with made-up pieces and opens the forge and equipment panels on them, one
 * sample for each panel. Samples that need a dressed player begin with enterDressed, and change or
 * add pieces before the panel reads them. Where a panel expects a reply from the server, the
 * sample makes the message itself and delivers it after opening. Samples that only call another
 * one show their part inside that larger panel.
 */
#include "sandbox/equipment/forge_samples.h"

#include "config/json_db.h"
#include "core/global.h"
#include "equipment/advance/equip_advance_logic.h"
#include "equipment/cells/equip_item.h"
#include "equipment/dress_tip/dress_equip_tip_data.h"
#include "equipment/goals/equipment_goals.h"
#include "equipment/improve/improve_logic.h"
#include "equipment/suits/suit_add_attr_item_data.h"
#include "equipment/worn/other_equips_data.h"
#include "messages/AllTargetSpace.h"
#include "messages/sjsp.h"
#include "messages/upgrade.h"
#include "net/inter_client.h"
#include "protocol/records/character.h"
#include "protocol/records/item.h"
#include "sandbox/items/bag_samples.h"
#include "settings/functions/system_open_util.h"
#include "ui/panels/ui_manager.h"

namespace {

// The first digit decides the slot: type / 10000 * -2, so 20304 goes to -4 and 90202 to -18. No
// type here starts with 8, which leaves slot -16 empty.
constexpr int32_t sampleOutfit[] = {20304, 30303, 40405, 50202, 60303, 70101, 90202};

Ref<InterMsg::InterItem> samplePiece(int32_t type, int32_t position)
{
    const auto piece = make<InterMsg::InterItem>();
    piece->mTypeID = type;
    piece->mPosition = position;
    piece->DB = JsonDB::Get_itemdefDB(type);
    // Negative positions are worn and hold one piece; bag positions hold a stack of 26.
    piece->mZipNum = position < 0 ? 1 : 26;
    piece->mDuration = 100;
    // The weapon at -4 gets 14, other worn pieces half their slot number, such as 3 at -6, and bag
    // items 0. The bonuses below grow with it: 14 gives a power of 588 and a vitality of 1680.
    piece->mUpgradeCount = position == -4 ? 14 : position < 0 ? -position / 2 : 0;
    piece->mExcellentStar = position == -4 ? 3 : 0;
    piece->mStrongPower = 42 * piece->mUpgradeCount;
    piece->mStrongVitality = 120 * piece->mUpgradeCount;
    return piece;
}

// Enters the piece both in the character's items and in the client's own index, so that lookups
// through either find the same object. The piece is returned for callers that want to alter it or
// pass it on.
Ref<InterMsg::InterItem> holdPiece(int32_t type, int32_t position)
{
    const auto piece = samplePiece(type, position);
    Global::mInterClient->mMainCharacter->mItems.set(position, piece);
    Global::mInterClient->AddToDic(position, piece);
    return piece;
}

void holdMaterial(int32_t type, int32_t position)
{
    holdPiece(type, position);
    // The bag's totals are kept apart from the items. The 26 must equal the stack size that
    // samplePiece gives to bag positions, so position must not be negative here.
    Global::mInterClient->BagItemNumAdd(type, 26);
}

void answerSoon(int32_t window, int32_t talk, const Ref<Object>& message)
{
    // The lambda copies the reference to the message, which keeps it alive after the calling
    // sample has returned.
    Sample::soon([=] { Sample::tellReply(window, talk, message); });
}

}

void ForgeSamples::enterDressed()
{
    BagSamples::enterWithBag(25, 0);
    for (const int32_t type : sampleOutfit)
        holdPiece(type, type / 10000 * -2);
    // Bag slots 0 and 1 are taken from here on, so samples put further items at 2.
    holdMaterial(1170, 0);
    holdMaterial(5001, 1);
}

void ForgeSamples::equipsystem()
{
    enterDressed();
    SystemOpenUtil::OpenPanel(1075);
    const auto gains = make<upgrade::upgradesystem>();
    gains->attri = {120, 42, 0, 0, 0, 0, 0, 0, 10752, 448};
    gains->nFailedTimes = 1;
    answerSoon(7, 1, gains);
}

void ForgeSamples::equipupgrade()
{
    equipsystem();
}

void ForgeSamples::equipsystemitem()
{
    equipsystem();
}

void ForgeSamples::equipadvance()
{
    enterDressed();
    SystemOpenUtil::OpenPanel(1051);
    const auto preview = make<sjsp::Equipupgrade>();
    preview->windowparam = {18432};
    answerSoon(9, 1, preview);
}

void ForgeSamples::equiptcq()
{
    enterDressed();
    holdMaterial(5002, 2);
    SystemOpenUtil::OpenPanel(1052);
}

// Both pieces are passed by value because the routine runs on after its caller has returned. It
// first waits, frame by frame, until the panel exists.
static Routine chooseWhoHandsOn(Ref<InterMsg::InterItem> piece, Ref<InterMsg::InterItem> target)
{
    while (!findNode("UI")->below<EquipTCQData>())
        co_await nextFrame();
    const auto logic =
        findNode("UI")->below<EquipTCQData>()->GetLogic<LogicLibrary::EquipTCQLogic>();
    logic->mUIType = LogicLibrary::EquipTCQLogic::Wash;
    logic->SetUIPosition();
    // The panel's mode is set by now. Waiting lets the panel's own updates run before a piece is
    // chosen.
    co_await nextFrame();
    co_await nextFrame();
    logic->FirstOpen = true;
    logic->chooseFirst(piece);
    co_await nextFrame();
    logic->CreatSuitEquip();
    logic->GetEquipDate(target);
    const auto preview = make<sjsp::Equipupgrade>();
    preview->windowparam = {11, 8240};
    logic->SetSPEquipDate(preview);
}

void ForgeSamples::tcqwashselect()
{
    enterDressed();
    // Alters the very object that the character wears, so enterDressed must have run before. The
    // values are set before the panel opens.
    const Ref<InterMsg::InterItem> piece = Global::mInterClient->mMainCharacter->mItems.at(-4);
    piece->mWashPrayAdd1 = 84;
    piece->mWashPrayflags1 = 10005;
    piece->mWashPrayAdd2 = 126;
    piece->mWashPrayflags2 = 61008;
    SystemOpenUtil::OpenPanel(1052);
    // The target 20405 is a weapon like the worn 20304, so both belong to slot -4, but it lies in
    // the bag.
    Global::mInterClient->startRoutine(chooseWhoHandsOn(piece, holdPiece(20405, 2)));
}

void ForgeSamples::tcqwashload()
{
    tcqwashselect();
}

void ForgeSamples::attrbutetip()
{
    enterDressed();
    open<AttrButeTipData>("attrbutetip")->Init(AttrButeTipData::Strength, true);
    const auto goal = make<AllTargetSpace::TargetInfo>();
    // The reply names the same kind of goal that Init was given above.
    goal->nType = AttrButeTipData::Strength;
    goal->nLv = 1;
    goal->nActLv = 1;
    goal->nID = 301;
    const auto goals = make<AllTargetSpace::AllTargetInfo>();
    goals->vecInfo.add(goal);
    answerSoon(87, 2, goals);
}

void ForgeSamples::pubplayershow()
{
    enterDressed();
    SystemOpenUtil::OpenPanel(1041);
}

void ForgeSamples::roleequip()
{
    pubplayershow();
}

void ForgeSamples::dressequiptip()
{
    enterDressed();
    const auto tip = open<DressEquipTipData>("dressequiptip");
    tip->node()->setLocalPosition({279, -405});
    // The offered piece belongs to slot -16, the one that the sample outfit leaves empty.
    tip->AddDic(holdPiece(80303, 2), true);
    tip->callLater("tick", 0.1f);  // Without this, the offer would only appear after a second.
}

void ForgeSamples::otherequipsblueprint()
{
    enterDressed();
    const auto player = make<InterMsg::InterGhost>();
    player->mGhostJob = 101;
    player->mGhostGender = 201;
    player->mCloth = 61002;
    player->mWeapon = 51002;
    for (const int32_t type : sampleOutfit)
        player->mInfoItems.set(type / 10000 * -2, samplePiece(type, type / 10000 * -2));
    open<OtherEquipsBlueprintData>("otherequipsblueprint")->Init(player);
}

void ForgeSamples::otherequipsitem()
{
    otherequipsblueprint();
}

void ForgeSamples::equipitem()
{
    enterDressed();
    // Position -4 gives the cell the highest strength and the stars, without a place among the
    // held items.
    open<EquipItem>("equipitem")->SetEquipInfo(samplePiece(20304, -4));
}

void ForgeSamples::equiptipspanel()
{
    // The panel gets its whole content as text, so no dressed player is needed.
    UIManager::Open("equiptipspanel", "[ffd36b]赤霄剑[-]的耐久不足，请及时修理");
}

void ForgeSamples::suitaddattritem()
{
    open<SuitAddAttrItemData>("suitaddattritem")->Init(3, "生命 +1200  攻击 +80", 1);
}
