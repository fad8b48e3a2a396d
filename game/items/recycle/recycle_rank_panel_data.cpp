/*
 * Fills the recycling ranking: its rows, the player's own place and a 3D model of the leader. The
 * data comes in two answers. OnGetChartInfo builds the rows from the first, keeps the leading
 * entry in firstdic and asks for the looks of that player; OnResChartPlayerFacade joins the second
 * with firstdic to show the model. Each row derives its medal and its rewards from its rank.
 */
#include "items/recycle/recycle_rank_panel_data.h"

#include "actors/panel_models/ui_3d_model.h"
#include "config/json_db.h"
#include "core/events/event_ids.h"
#include "core/global.h"
#include "core/text/parse.h"
#include "core/text/string_helper.h"
#include "engine/widgets/label.h"
#include "items/cells/item_cells.h"
#include "items/recycle/recycling.h"
#include "items/recycle/row_rewards.h"
#include "net/inter_client.h"
#include "protocol/inter_protocol.h"
#include "protocol/records/character.h"
#include "tables/itemRecycleRankAwardsDB.h"
#include "ui/kit/show_rows.h"
#include "ui/panels/interface_root.h"

void RecycleRankPanelData::onCreate()
{
    ui3DModel = UI3DModelMgr::instance()->Pool(model_tf->node());
    listen(InterMsg::InterProtocol::cResGetChartInfo, &RecycleRankPanelData::OnGetChartInfo);
    listen(InterMsg::InterProtocol::cResChartPlayerFacade,
           &RecycleRankPanelData::OnResChartPlayerFacade);
    listen(LocalMsgType::FRESH_RED_POINT, &RecycleRankPanelData::OnRedPointFresh);
}

void RecycleRankPanelData::OnGetChartInfo(const List<ValueMap>& entries)
{
    // Other rankings can arrive through the same message, so mChartType decides whether this one
    // is meant.
    if (!entries || Global::mInterClient->mChartType != recycling::rankingType)
        return;
    // The notice is made at the first empty ranking and from then on only shown or hidden.
    if (entries.empty() && !noRankTips)
        noRankTips = InterfaceRoot::current()->AddNotEnoughTips(Global::GetTip("r_2"), none_tf);
    if (noRankTips)
        noRankTips->setActive(entries.empty());
    // Comes before the return, so that the rows follow an empty ranking too.
    CreatItem(entries);
    if (entries.empty())
        return;
    showOwnRank();
    // Has to be stored before the request, since the handler of the reply ignores it while
    // firstdic is empty.
    firstdic = entries.front();
    Global::mInterClient->GetChartPlayerFacade(firstdic.at("DDRoleID").to<int64_t>());
    OnRedPointFresh();
}

void RecycleRankPanelData::showOwnRank()
{
    const InterClient& client = *Global::mInterClient;
    // Rank 0 stands for a player outside the ranking: a text replaces the number, and name and
    // score stay blank.
    const bool isRanked = client.mChartMyRank != 0;
    myRank_lbl->setText(isRanked ? std::to_string(client.mChartMyRank)
                                 : Global::GetTip("P_A_I_D_11543"));
    myName_lbl->setText(isRanked ? StringHelper::GetShortName(client.mMainCharacter->mName) : "");
    myNum_lbl->setText(isRanked ? std::to_string(client.mChartMyParam) : "");
}

void RecycleRankPanelData::CreatItem(const List<ValueMap>& dicList)
{
    constexpr int64_t perPage = 10;
    showRows(rankItem_tf, item_go, dicList,
             [](recycleRankItemData& row, const ValueMap& entry, int32_t index) {
                 // The rank follows from the page, counted from 0, and the place on it: page 2 and
                 // index 3 give 10 * 2 + 3 + 1 = 24.
                 row.SetData(
                     {.playerName = entry.at("DDName").to<Text>(),
                      .num = StringHelper::BuildString(entry.at("DDParam")),
                      .rank = int32_t(perPage * entry.at("DDPage").to<int32_t>() + index + 1),
                      .roleId = entry.at("DDRoleID").to<int64_t>()});
             });
}

void RecycleRankPanelData::OnResChartPlayerFacade(const Value& param)
{
    // The job comes from the ranking entry and the other parts from the reply, so both are needed
    // for a model.
    if (!param.is<ValueMap>() || firstdic.empty())
        return;
    const auto part = [looks = param.exact<ValueMap>()](const char* name) {
        return looks.at(name).to<int32_t>();
    };
    ShowModel(BQUtil::ParseInt(StringHelper::BuildString(firstdic.at("DDJob"))), part("gender"),
              part("cloth"), part("weapon"), part("wing"), true);
}

void RecycleRankPanelData::ShowModel(int32_t job, int32_t gender, int32_t clothID,
                                     int32_t lWeaponID, int32_t wingID, bool needShowWing)
{
    const auto look = modelOn(model_tf, UI3DModelMgr::RecycleRankPanel);
    look->job = job;
    look->gender = gender;
    look->clothID = clothID;
    look->lWeaponID = lWeaponID;
    if (needShowWing)
        look->wingID = wingID;
    ui3DModel->LoadClothModel(look);
}

void RecycleRankPanelData::OnRedPointFresh()
{
    rp_go->setActive(recycling::hasTargetToClaim());
}

void RecycleRankPanelData::TargetClick()
{
    recycling::openTargets();
}

void RecycleRankPanelData::HelpClick()
{
    Global::ShowHelp(211);
}

void recycleRankItemData::SetData(const RecycleRankData& data)
{
    // Set before CreatAward runs, which reads the rank from the member.
    rank = data.rank;
    roleId = data.roleId;
    // Ranks 1 to 3 show a sprite, img_ph1 to img_ph3, and a blank label. From 4 on the sprite is
    // hidden and the label has the number.
    const bool hasMedal = rank >= 1 && rank <= 3;
    rankNum_spr->node()->setActive(hasMedal);
    if (hasMedal)
        rankNum_spr->setSpriteName("img_ph" + std::to_string(rank));
    rankNum_lbl->setText(hasMedal ? "" : std::to_string(rank));
    node()->setName(data.playerName);
    name_lbl->setText(StringHelper::GetShortName(data.playerName));
    num_lbl->setText(data.num);
    CreatAward();
}

// Both ends of a range belong to it, so a row from 4 to 10 covers 4 and 10. The first row that
// fits is taken, and null means that there is none for this rank.
Ref<itemRecycleRankAwardsDB> recycleRankItemData::SetAward(int32_t rank)
{
    for (const auto& row : JsonDB::itemRecycleRankAwardsDBDict)
        if (rank >= row.value->_minRank && rank <= row.value->_maxRank)
            return row.value;
    return nullptr;
}

void recycleRankItemData::CreatAward()
{
    const Ref<itemRecycleRankAwardsDB> row = SetAward(rank);
    // A rank without a row passes on empty rewards instead of skipping the call, so award_tf is
    // brought up to date for it as well.
    showRewardsInRow(award_tf, row ? Rewards(row->_rankAwards) : Rewards());
}

void recycleRankItemData::OnClickBg()
{
    // Sends the row itself, from which a listener can read the rank and roleId that SetData
    // stored.
    MsgDispatch::SendMsg("RecycleRankItem_Click", Ref(this));
}
