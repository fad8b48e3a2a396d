/*
 * Fills the rows that stand for the players of a battle, with a title until the player arrives and
 * a head and name afterwards. SetData must come first, because showPlayer picks the head's sprite
 * by the side. DianFengItemData does this work directly. DuoQiItemData sends its calls as messages
 * to a DuoQiItemLogic, which writes the values back into the view's fields through Data.
 */
#include "pvp/battlegrounds/script_rows.h"

#include "core/text/string_helper.h"
#include "engine/widgets/label.h"
#include "messages/GrabFlagWar.h"
#include "messages/PeakednessFight.h"
#include "pvp/battlegrounds/sign_up_page.h"

// The heads at the left side have sprites of their own ("_b"), which look to the right.
void BattleRow::showPlayer(int32_t job, const Text& name)
{
    mjob = job;
    // A job that headDic lacks keeps the sprite from before. Job 101 gives "tx1_b" at the left and
    // "tx1" at the right.
    if (headDic.has(job))
        mTouXiang->setSpriteName(headDic.at(job) + (mType == leftSide ? "_b" : ""));
    mTouXiang->fitToPixels();
    mTouXiang->node()->setActive(true);
    mTitle->node()->setActive(false);
    mName->node()->setActive(true);
    mName->setText(StringHelper::GetShortName(name));
}

void DianFengItemData::SetData(const Ref<DianFengPanelData>& target, int32_t type)
{
    mTarget = target;
    mType = type;
    mTouXiang->node()->setActive(false);
    mName->node()->setActive(false);
    mTitle->node()->setActive(true);
}

void DianFengItemData::GetServerData(const Ref<PeakednessFight::sSignUpPlayerInfo>& playerInfo)
{
    // Null leaves the row as it was, so a row without a player goes on showing its title.
    if (playerInfo)
        showPlayer(playerInfo->nJob, playerInfo->strName);
}

void DuoQiItemData::onCreate()
{
    // The event name must be the one that DuoQiItemLogic passes to its base, as the names sent
    // below must match those it listens to.
    pairWith("DuoQiItemLogic", "DuoQiItemData_Awake");
}

void DuoQiItemData::onDestroy()
{
    tellLogic("DuoQiItemData_OnDestroy");
}

void DuoQiItemData::SetData(const Ref<DuoQiPanelData>& target, int32_t type)
{
    MsgDispatch::SendMsg("DuoQiItemData_SetData",
                         ValueMap{{"this", Ref(this)}, {"target", target}, {"type", type}}, true);
}

void DuoQiItemData::GetServerData(const Ref<GrabFlagWar::sSignUpPlayerInfo>& PlayerInfo)
{
    MsgDispatch::SendMsg("DuoQiItemData_GetServerData",
                         ValueMap{{"this", Ref(this)}, {"PlayerInfo", PlayerInfo}}, true);
}

namespace LogicLibrary {

DuoQiItemLogic::DuoQiItemLogic() : ViewLogic("DuoQiItemData_Awake")
{
    listenToView("DuoQiItemData_SetData", &DuoQiItemLogic::SetData);
    listenToView("DuoQiItemData_GetServerData", &DuoQiItemLogic::GetServerData);
    listenToView("DuoQiItemData_OnDestroy", &DuoQiItemLogic::OnDestroy);
}

// Only a row at the right is moved; one at the left keeps the places it has. Unlike
// DianFengItemData::SetData, this doesn't switch between title and head.
void DuoQiItemLogic::SetData(const ValueMap& side)
{
    constexpr float wordsAtRight = -480, headAtRight = -247;
    const auto moveTo = [](const Ref<Node>& node, float x) {
        const Vec3 place = node->localPosition();
        node->setLocalPosition({x, place.y, place.z});
    };
    Data->mTarget = side.at("target").to<Ref<DuoQiPanelData>>();
    Data->mType = side.at("type").to<int32_t>();
    const bool isLeft = Data->mType == BattleRow::leftSide;
    Data->mTouXiang->setPivot(isLeft ? Pivot::Left : Pivot::Right);
    Data->Bg->setMainTexture((isLeft ? Data->mHong_bg : Data->mLan_bg)->mainTexture());
    if (isLeft)
        return;
    moveTo(Data->mTitle->node(), wordsAtRight);
    moveTo(Data->mName->node(), wordsAtRight);
    moveTo(Data->mTouXiang->node(), headAtRight);
    // The half turn about the vertical axis mirrors the head. As its pivot is the right edge, the
    // turned head reaches to the right from x = -247.
    Data->mTouXiang->node()->setLocalRotation(Quat::fromEuler({0, 180, 0}));
}

void DuoQiItemLogic::GetServerData(const ValueMap& param)
{
    if (const auto player = param.at("PlayerInfo").to<Ref<GrabFlagWar::sSignUpPlayerInfo>>())
        Data->showPlayer(player->nJob, player->strName);
}

void DuoQiItemLogic::OnDestroy(const Ref<DuoQiItemData>&)
{
    unlistenAll();
}

}
