/*
 * Shows the pages of the forge with invented data. visitSmith fills the client with pieces and
 * gems and opens a page by its function number. Where a page needs more, the sample adds it,
 * either straight into the client's objects or as a reply that answerAsSmith sends some frames
 * later. Samples named after a part of a page open the whole page.
 */
#include "sandbox/equipment/gems/gem_samples.h"

#include "config/json_db.h"
#include "core/global.h"
#include "equipment/refine/refine_choice.h"
#include "equipment/refine/refine_panel_data.h"
#include "messages/equippray.h"
#include "net/inter_client.h"
#include "protocol/records/character.h"
#include "protocol/records/item.h"
#include "sandbox/equipment/gems/gem_server.h"
#include "sandbox/items/bag_samples.h"
#include "settings/functions/system_open_util.h"
#include "tables/itemdefDB.h"

namespace {

// Enters a new item in the hero's items, in the client's dictionary and, for a bag cell, in the
// count by type. Worn pieces have negative positions and stay out of that count.
Ref<InterMsg::InterItem> holdForSmith(int32_t position, int32_t type, int32_t count = 1)
{
    const auto item = make<InterMsg::InterItem>();
    item->mPosition = position;
    item->mTypeID = type;
    item->DB = JsonDB::Get_itemdefDB(type);
    item->mZipNum = count;
    item->mComat_effectiveness = item->DB->_combat_effectiveness;
    Global::mInterClient->mMainCharacter->mItems.set(position, item);
    Global::mInterClient->AddToDic(position, item);
    if (position >= 0)
        Global::mInterClient->BagItemNumAdd(type, count);
    return item;
}

// Opens a page of the forge for a player with some pieces and gems. Returns his sword.
Ref<InterMsg::InterItem> visitSmith(int32_t function)
{
    BagSamples::enterWithBag(25, 0);
    Sample::learnItems();
    int32_t position = 0;
    // The twelve types fill cells 0 to 11. The remainder gives counts from 1 to 7: 7150 leaves 3,
    // so four are held.
    for (const int32_t type :
         {7412, 7150, 7160, 7180, 7350, 7370, 7101, 5003, 7102, 7103, 7104, 7106})
        holdForSmith(position++, type, 1 + type % 7);
    holdForSmith(-6, 30304);
    holdForSmith(-8, 40101);
    holdForSmith(-40, 200001);
    const auto sword = holdForSmith(-4, 20405);
    SystemOpenUtil::OpenPanel(function);
    // This is the object that the client holds, so a caller can still change the sword after the
    // page is opened.
    return sword;
}

// Sends a reply once the page has started.
Routine answerAsSmith(int32_t window, Ref<Object> message)
{
    // The parameters are values, so the message stays alive through these frames even when the
    // caller has returned.
    for (int32_t frame = 0; frame < 10; ++frame)
        co_await nextFrame();
    MsgDispatch::SendMsg(EventId::ofReply(window, 1), Global::ProtoSerialize(message));
    // Window 17 gets the record a second time under a name of its own, as an object and not
    // serialized.
    if (window == 17)
        MsgDispatch::SendMsg("EquipGemLogic_Main_Info", message);
}

void showSampleGems(int32_t function)
{
    visitSmith(function);
    sandbox::Gems gems;
    gems.holes[-4] = {{{7190, 4, 2, 40, 1000}, {7160, 2}, {7170, 0}}};
    gems.holes[-6] = {{{7400, 0}, {7390, 0}, {7390, 0}, {7380, 0}}};
    // The record copies the numbers into new messages, so the local gems may be gone when the
    // answer is sent.
    Global::mInterClient->startRoutine(answerAsSmith(17, gems.record(-4, 0)));
}

}

void GemSamples::gemsystempanel()
{
    showSampleGems(1054);
}

void GemSamples::equipgempolishpanel()
{
    showSampleGems(1287);
}

void GemSamples::equipgemenchantpanel()
{
    showSampleGems(1288);
}

void GemSamples::equipgembar()
{
    constexpr int32_t bag = 1041;
    visitSmith(bag);
    InterMsg::InterCharacter& hero = *Global::mInterClient->mMainCharacter;
    for (const int32_t position : {-4, -6, -40}) {
        const auto gems = make<InterMsg::EquipGemInfo>();
        gems->mHoldItemId1 = 7150;
        gems->mHoldItemId2 = 7160;
        gems->mHoldItemId4 = 7190;
        // The key joins job and position, as in GemServer::holesOf: for job 1, the weapon at -4
        // becomes 104.
        hero.mEquipGemInfoDic.set(hero.mJob * 100 - position, gems);
    }
}

void GemSamples::equipappendspiritpanel()
{
    visitSmith(1289)->mSpiritLevel = 1;
}

void GemSamples::refinepanel()
{
    visitSmith(1202);
    // The keys are positions: -4 is the sword, and 0 is the first bag cell, which holds type 7412.
    Global::mInterClient->mEquipRefineDataDic.set(-4, {2, 4});
    Global::mInterClient->mEquipRefineDataDic.set(0, {1, 3, 5});
}

void GemSamples::refinecailiaoitem()
{
    refinepanel();
    // The page was opened just before, so the choice of material is put off for a moment.
    findNode("UI")->below<RefinePanelData>()->callLater("SelectCaiL", 0.1f);
}

void GemSamples::lianhuapanel()
{
    const auto panel = open<LianHuaPanelData>("lianhuapanel");
    panel->oldPro->setText("攻击 +36");
    panel->newPro->setText("破甲 +60");
    MsgDispatch::SendMsg("LianhuaData_ShowTip");
}

void GemSamples::equippray()
{
    InterMsg::InterItem& sword = *visitSmith(1053);
    sword.mWashPrayAdd1 = 180;
    sword.mWashPrayflags1 = 11010;
    sword.mWashPrayAdd2 = 36;
    sword.mWashPrayflags2 = 30003;
    sword.mWashPrayAdd3 = 24;
    sword.mWashPrayflags3 = 60002;
    const auto state = make<::equippray::praysystem>();
    state->level = 1;
    state->successrate = 1000;
    // The lines of the prayer are set on the sword at once, while the level and the rate come as a
    // reply to window 12.
    Global::mInterClient->startRoutine(answerAsSmith(12, state));
}

void GemSamples::equipinlay()
{
    gemsystempanel();
}

void GemSamples::inlayequip()
{
    gemsystempanel();
}

void GemSamples::inlayhole()
{
    gemsystempanel();
}

void GemSamples::inlaygem()
{
    gemsystempanel();
}

void GemSamples::equipgempolishpositem()
{
    equipgempolishpanel();
}

void GemSamples::equipgempolishholeitem()
{
    equipgempolishpanel();
}

void GemSamples::equipgemenchantpositem()
{
    equipgemenchantpanel();
}

void GemSamples::equipgemenchantholeitem()
{
    equipgemenchantpanel();
}

void GemSamples::equipgemenchantmaterial()
{
    equipgemenchantpanel();
}

void GemSamples::refineattritem()
{
    refinepanel();
}

void GemSamples::prayattr()
{
    equippray();
}

void GemSamples::jewelrysystempanel()
{
    visitSmith(1342);
}

void GemSamples::jewelryitem()
{
    jewelrysystempanel();
}

void GemSamples::jewelryconsumeitem()
{
    jewelrysystempanel();
}
