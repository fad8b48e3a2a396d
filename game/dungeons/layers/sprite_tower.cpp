/*
 * Drives the tower keeper's panel and the banner with a floor's name. The keeper's words reach the
 * panel as one text, which Init hands on to be cut into the cleared floors and a sentence. A tween
 * fills the bar, and onFrame makes the end mark follow it. The id stored by Init is the one sent
 * to the server when the player goes in.
 */
#include "dungeons/layers/sprite_tower.h"

#include "config/table_text.h"
#include "core/global.h"
#include "core/text/parse.h"
#include "engine/animation/tween.h"
#include "net/inter_client.h"
#include "protocol/records/character.h"
#include "protocol/records/ghost.h"
#include "protocol/records/map.h"
#include "tasks/xml_data_parse.h"
#include "ui/panels/ui_manager.h"
#include "world/map/current_map.h"
#include "world/map/display_map.h"

static constexpr double secondsToGrow = 0.95;

// Returns whether the hero stands beside the keeper, who is the NPC with the tower's name in his
// own.
static bool isBesideTheKeeper()
{
    // The limit holds for each axis on its own, so the area is a square. With the hero at (10,
    // 10), a keeper at (15, 5) is near enough and one at (16, 10) is not.
    constexpr int32_t cells = 5;
    const auto hero = world::self();
    const Text tower = Global::GetTip("S_T_11714");
    const auto isKeeper = [&](const auto& other) {
        return other->mType == InterMsg::InterGhost::GHOST_TYPE_NPC &&
               other->mName.find(tower) != Text::npos;
    };
    const List<Ref<InterMsg::InterGhost>> others = world::map()->mGhosts.values();
    // Only the first match is measured. A second NPC with the tower's name would not count,
    // however near.
    const auto keeper = std::ranges::find_if(others.view(), isKeeper);
    return keeper != others.view().end() && std::abs((*keeper)->mX - hero->mX) <= cells &&
           std::abs((*keeper)->mY - hero->mY) <= cells;
}

void SpriteTower::Init(const Value& param)
{
    const ValueMap talk = param.to<ValueMap>();
    ShowSpriteTower(talk.get("srcid").to<uint32_t>(), talk.get("msg").to<Text>());
}

// Shows what the keeper says. The text reads "A_B_FLOORS_WORDS?C". Only two parts are shown:
// FLOORS, the number of floors that the player has cleared, and WORDS.
void SpriteTower::ShowSpriteTower(uint32_t keeper, const Text& words)
{
    enum { Floors = 2, Words = 3 };
    mSrcid = keeper;
    // Without a '?', find returns npos and substr keeps the whole text. "A_B_20_Welcome?C" gives
    // 20 floors and "Welcome".
    const List<Text> parts = TableText::entries(words.substr(0, words.find('?')), '_');
    const Text cleared = parts.size() > Floors ? parts[Floors] : "";
    mTongguanLabel->setText(cleared);
    mSpriteLabel->setText(parts.size() > Words ? parts[Words] : "");
    // A tween left over from an earlier call would go on writing the fill amount, so it is stopped
    // before the reset.
    Tweens::kill(floorProcess_spr);
    floorProcess_spr->setFillAmount(0);
    // The cast keeps the division from being one of integers: 20 of 50 floors fill 0.4 of the bar.
    Tweens::fill(floorProcess_spr, float(BQUtil::ParseInt(cleared)) / floors, secondsToGrow)
        ->ease(Ease::Linear);
}

void SpriteTower::onFrame()
{
    const auto width = float(floorProcess_spr->width());
    // Positions count from the middle of the bar. At a width of 200 and a fill of 0.75 the mark
    // stands at x = 50, and at an empty bar at -100.
    mProcessLine->setLocalPosition({width * (floorProcess_spr->fillAmount() - 0.5f), 0});
}

void SpriteTower::GotoTheFb()
{
    if (!isBesideTheKeeper())
        return Global::Alert("S_T_11715", true);
    ClosePublicPanel();
    Global::mInterClient->NpcTalk(mSrcid, "ry101", 0, 0);
    DisplayMap::mFlyToFight = true;
    XmlDataParse::mInstance->PlayFlyEffect();
}

void SpriteTower::ClosePublicPanel()
{
    UIManager::Close("bqmenu");
}

void SpriteTower::CloseSpriteTower()
{
    UIManager::Close("spritetower");
}

void ShenShiZhiTaLevel::onStart()
{
    constexpr float below = 200;
    node()->setLocalPosition({0, Anchor->localPosition().y - below, 0});
}

void ShenShiZhiTaLevel::MoveOver()
{
    constexpr double secondsToFade = 0.1;
    // The callback holds the node itself and not the component, and removes the whole banner once
    // the label has faded.
    Tweens::fade(_Label, 0, secondsToFade)->onComplete([banner = node()] { destroy(banner); });
}
