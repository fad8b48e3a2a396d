/*
 * Keeps the set of followed monsters as the server reports it. A click sends a request but leaves
 * the set alone; the set changes when an answer comes, and ChangeItemsAttentionState then brings
 * the rows and the marks of the chosen boss into line.
 */
#include "bosses/pages/boss_panel.h"

#include "bosses/relay/new_boss_logic.h"
#include "messages/BossAttention.h"
#include "ui/kit/show_rows.h"

using LogicLibrary::NewBossLogic;

void BossPanelData::AttentionBgClick()
{
    // ask() stands last, so it isn't reached without a boss or on a page whose kind has no
    // followType.
    if (curBoss && kind().followType && following.ask())
        mLogic->Send_Msg_C_S_Boss_Attention_Action_Req(
            kind().followType, curBoss->monster,
            followed.contains(curBoss->monster) ? NewBossLogic::Unfollow : NewBossLogic::Follow);
}

void BossPanelData::UpdateAttentionStateRes(
    const Ref<BossAttention::Msg_S_C_Boss_Attention_State_Res>& all)
{
    if (!all || all->nType != kind().followType)
        return;
    followed.clear();
    for (const auto& boss : all->list)
        if (boss->nState == 1)
            followed.add(boss->nBossID);
    ChangeItemsAttentionState();
}

void BossPanelData::UpdateAttentionActionRes(
    const Ref<BossAttention::Msg_S_C_Boss_Attention_Action_Res>& one)
{
    if (!one || one->nType != kind().followType)
        return;
    following.answered();
    // Removing first covers both outcomes: an unfollowed monster is gone, and a followed one isn't
    // listed twice.
    followed.remove(one->data->nBossID);
    if (one->data->nState == 1)
        followed.add(one->data->nBossID);
    ChangeItemsAttentionState();
    mLogic->ShowAttentionSuccessTip(one->data);
}

void BossPanelData::ChangeItemsAttentionState()
{
    for (const auto& row : shownRows<BossPanelItemData>(buttonsParent_grid))
        row->SetAttentionState(followed.contains(row->boss()->monster));
    attentionMsg_go->setActive(curBoss && curBoss->canBeFollowed);
    attentionState_go->setActive(curBoss && followed.contains(curBoss->monster));
}
