/*
 * Shows how a battle ended and takes the player out of it. Init picks the result type that fits
 * the match type, and show then fills the ranking, the player's own row, the rewards and the
 * countdown. The countdown and a direct call both end in ExitClick, which does its work once. The
 * title is separate: show takes no winner from the result, so SetTitle has to be told.
 */
#include "pvp/battlegrounds/match_account_panel_data.h"

#include "assets/net_load_data.h"
#include "core/global.h"
#include "core/text/string_helper.h"
#include "engine/widgets/scroll.h"
#include "messages/CommonSpace.h"
#include "messages/GrabFlagWar.h"
#include "messages/PeakednessFight.h"
#include "protocol/records/character.h"
#include "ui/assets/ui_texture_manager.h"
#include "ui/kit/show_rows.h"
#include "ui/panels/ui_manager.h"
#include "world/map/current_map.h"

void MatchAccountItemData::Init(int32_t rank, const Text& playerName, int32_t kill, int32_t death,
                                int32_t score, bool isMyRank)
{
    constexpr int32_t lastMedal = 3;
    const std::pair<Ref<Label>, Text> cells[] = {
        {ranking_lbl, std::to_string(rank)}, {name_lbl, StringHelper::GetShortName(playerName)},
        {killNum_lbl, std::to_string(kill)}, {deathNum_lbl, std::to_string(death)},
        {score_lbl, std::to_string(score)},
    };
    for (const auto& [label, words] : cells) {
        label->setText(words);
        // Only the player's own row is recoloured, while the others keep the colour they have.
        if (isMyRank)
            label->setColor(Color());
    }
    honor_spr->node()->setActive(rank <= lastMedal);
    if (rank <= lastMedal)
        honor_spr->setSpriteName("img_xmpm" + std::to_string(rank));
    // Odd ranks and the player's own row get the full background, so rank 2 is nearly clear in the
    // list but solid in the row below it.
    bg_spr->setAlpha(isMyRank || rank % 2 == 1 ? 1 : 0.01f);
}

void MatchAccountPanelData::Init(const Value& param)
{
    const auto end = param.to<ValueMap>();
    matchType = end.get("matchType", 0).to<int32_t>();
    const Value result = end.get("msg");
    // The type of the message and matchType must agree, or nothing is filled in and no countdown
    // starts. A missing matchType counts as PeakFight.
    if (result.is<Ref<PeakednessFight::Msg_S2C_EndInfo>>() && matchType == PeakFight)
        show(*result.exact<Ref<PeakednessFight::Msg_S2C_EndInfo>>());
    if (result.is<Ref<GrabFlagWar::Msg_S2C_EndInfo>>() && matchType == FlagWar)
        show(*result.exact<Ref<GrabFlagWar::Msg_S2C_EndInfo>>());
}

void MatchAccountPanelData::onStart()
{
    shine.play("tongyong_effect", effect_spr);
}

// Returns the player's place in the result, or -1 if he isn't there. A player from another server
// may have the same short name, so it counts only if no line has the whole name.
static int32_t ownPlace(const auto& players)
{
    const Text &whole = world::self()->mName, own = StringHelper::GetShortName(whole);
    // Running from the back leaves the highest-placed short match in place, while a whole match
    // returns at once. With short matches at 5 and 2 the answer is 2, but a whole match at 4 wins
    // over both.
    int32_t place = -1;
    for (int32_t i = players.size() - 1; i >= 0; --i)
        if (players[i]->playerName == whole)
            return i;
        else if (StringHelper::GetShortName(players[i]->playerName) == own)
            place = i;
    return place;
}

// A template, because the two results are separate types that share the field names used here. The
// rank is the position in rankList plus one, so the list must arrive in order.
template<class Result>
void MatchAccountPanelData::show(const Result& result)
{
    const auto fill = [](MatchAccountItemData& row, const auto& player, int32_t place, bool isOwn) {
        row.Init(place + 1, player->playerName, player->nKillPlayerCount,
                 player->nBeKilledPlayerCount, player->nCredit, isOwn);
    };
    showRows(rank_grid, rankItem_pref, result.rankList,
             [&](MatchAccountItemData& row, const auto& player, int32_t place) {
                 // The player's line in the list is drawn like the others, and only the extra row
                 // below is marked as his.
                 fill(row, player, place, false);
             });
    if (const int32_t place = ownPlace(result.rankList); place >= 0)
        fill(*showRows(ownRank_tf, rankItem_pref, 1)[0], result.rankList[place], place, true);
    showRewards(award_grid, result.itemList);
    countDown(result.nLeftTime, exitTime_lbl, "U_L_P_D_11774",
              {this, &MatchAccountPanelData::ExitClick}, true);
}

void MatchAccountPanelData::SetTitle(bool win)
{
    UITextureManager::Instance().show(title_tex,
                                      AssetsManager::data_CommonTexPath +
                                          (win ? "word_shengliwenzi" : "word_shibaiwenzi"));
}

void MatchAccountPanelData::ExitClick()
{
    // The button and the end of the countdown can both come here, and the second call must not
    // send the leave messages again.
    if (std::exchange(hasLeft, true))
        return;
    MsgDispatch::SendMsg("leaveDianFeng");
    // The match type also decides which battle is told to let the player go, so it has to be kept
    // from Init until now.
    Global::SendLuaMsg(matchType == PeakFight ? "peakedness_fight" : "grab_flag_war", 104);
    UIManager::Close("matchaccountpanel");
}
