/*
 * Draws one section on the chapter's map, as a banner or as a boss, and opens its page on a click.
 * SetInfo stores the section, switches the parts for its kind and then calls checkLevel, which
 * compares the player's level and has showState redraw whatever depends on it. checkLevel can be
 * called again on its own, but only after SetInfo, because it reads the stored section. The end of
 * the item's position tween is passed on as a message.
 */
#include "tasks/storyline/chapters/section_item.h"

#include "actors/panel_models/ui_3d_model.h"
#include "core/global.h"
#include "engine/scene/collider.h"
#include "engine/widgets/tweener.h"
#include "protocol/records/character.h"
#include "tables/checkpoints_copyDB.h"
#include "tasks/storyline/storyline_manager.h"
#include "ui/kit/common_picture.h"
#include "ui/panels/ui_manager.h"
#include "world/map/current_map.h"

void SectionItem::onCreate()
{
    node()->component<PositionTween>()->finished.add({this, &SectionItem::FinishTweenPosition});
}

void SectionItem::SetInfo(const Ref<StorylineInfo>& info, int32_t index, bool isNew, float delay)
{
    sectionInfo = info;
    itemId = index;
    isTheLast = info->sectionShowType == StorylineInfo::AsModel;
    // The item may be filled again while an earlier delayed appear is pending, and that call must
    // not show it too soon.
    cancelCalls();
    appear();
    normalSection_tex->node()->setActive(!isTheLast);
    for (const Ref<Node>& part :
         {finalSection_tex->node(), modelSprite->node(), modelQuilitySprite->node(),
          modelName_label->node(), limit_label->node()})
        part->setActive(isTheLast);
    effectSprite->node()->setActive(!isTheLast && !info->IsPassSection());
    isTheLast ? showBoss() : showBanner();
    checkLevel();
    // The banner is filled completely before it is hidden. hide cancels pending calls, so the
    // delayed appear has to be ordered after it. A boss is shown at once, even if it is new.
    if (isNew && !isTheLast) {
        hide();
        callLater("appear", delay);
    }
}

void SectionItem::checkLevel()
{
    canChallenge = world::self()->mLevel >= sectionInfo->playerLevelLimit;
    showState();
}

void SectionItem::hide()
{
    cancelCalls();
    node()->setActive(false);
}

bool SectionItem::CanChallenge() const
{
    return canChallenge;
}

int32_t SectionItem::GetSection() const
{
    return sectionInfo->key();
}

bool SectionItem::isSliding() const
{
    // A new banner that still waits for its delay is inactive, so it doesn't count as sliding.
    return node()->active() && node()->component<PositionTween>()->enabled();
}

void SectionItem::OnClickChallenge()
{
    Global::PlayTabSound();
    if (!sectionInfo)
        return;
    // The player's level isn't tested here, so he can look at the page of a section he can't fight
    // yet. The page tests the level when he sets out.
    if (sectionInfo->IsPassSection() || sectionInfo->isSelf)
        UIManager::Open("storylinsectiondetailpanel", sectionInfo);
    else
        Global::Alert("STORYLINEPLAYER_CHALLENGE_TIMES_1", true);
}

void SectionItem::FinishTweenPosition()
{
    MsgDispatch::SendMsg(StorylineMsg::SECTION_FINISH_MOVE, {}, true);
}

void SectionItem::appear()
{
    node()->setActive(true);
}

void SectionItem::showBanner()
{
    const Ref<BoxCollider> touchArea = node()->component<BoxCollider>();
    // Banner and boss both set size and centre, so an item that changes its kind doesn't keep the
    // other's touch area.
    touchArea->size = {600, 124, 0};
    touchArea->centre = {};
    showCommonPicture(normalSection_tex, sectionInfo->sectionTexName);
    sectionName_label->setText(sectionInfo->sectionName);
}

void SectionItem::showBoss()
{
    constexpr int32_t pose = 4;
    const Ref<BoxCollider> touchArea = node()->component<BoxCollider>();
    touchArea->size = {300, 500, 0};
    touchArea->centre = {0, -100, 0};
    // A quality that the list lacks leaves the sprite as it was.
    for (const auto& [quality, sprite] : modelQuilityList)
        if (quality == sectionInfo->sectionModelQuility)
            modelQuilitySprite->setSpriteName(sprite);
    showCommonPicture(finalSection_tex, finalTexName);
    // A boss has its name on modelName_label, so the banner's label is emptied.
    sectionName_label->setText("");
    modelName_label->setText(sectionInfo->sectionModelShowName);

    const Ref<PlayerSculptParam> boss =
        modelOn(modelSprite, UI3DModelMgr::Storyline, sectionInfo->sectionModelID);
    boss->defaultAni = pose;
    modelSlot(modelSprite->node(), false)->LoadOtherModel(boss);
}

void SectionItem::showState()
{
    const int32_t ahead = StorylineManager::sectionAhead()->_id;
    // A section is open if it is passed or not beyond the section ahead, and the level suffices.
    // With 105 ahead, an unpassed 105 is open and 106 is closed.
    const bool isOpen = canChallenge && (sectionInfo->IsPassSection() || GetSection() <= ahead);
    const bool isDue = canChallenge && sectionInfo->isSelf;
    placeParts(isOpen);

    chanllengeBtn->node()->setActive(isDue);
    challengeEffect.show(challengeEffectName, challengeEffectSpr, isDue);
    allstars->setActive(isOpen);
    elite_flag->setActive(sectionInfo->degree == SectionDifficultDegree::Elite);
    Global::SetGrey(normalSection_tex, !isOpen);
    for (int32_t i = 0; i < allStarsList.size(); ++i)
        allStarsList[i]->setSpriteName(i < sectionInfo->sectionStars ? starSpriteName
                                                                     : starSpriteBGName);
    // The section ahead can be closed only because of the level, so this is the one banner that
    // names the level it needs.
    lvlimit_label->node()->setActive(!isOpen && !isTheLast && GetSection() == ahead);
    showLevel(lvlimit_label, std::to_string(sectionInfo->playerLevelLimit));
    showLevel(limit_label, Global::GetTotalLevelString(sectionInfo->playerLevelLimit));
}

// Places the stars, the name and the button. On banners the button changes sides from one to the
// next.
void SectionItem::placeParts(bool isReached)
{
    struct Places {
        Vec3 stars, button;
    };
    constexpr Places bossAhead{{34, -304, 0}, {81, -288, 0}}, boss{{-41, -296, 0}, {81, -288, 0}},
        odd{{233, -39, 0}, {-234, -6, 0}}, even{{-136, -39, 0}, {228, -6, 0}};
    constexpr Vec3 nameOverStars{0, 50, 0};
    // An item with index 3 takes the odd places: stars at x 233 and the button at x -234. Its name
    // stands 50 above the stars, at y 11.
    const Places& places = isTheLast ? (isReached ? boss : bossAhead) : (itemId % 2 ? odd : even);
    allstars->setLocalPosition(places.stars);
    sectionName_label->node()->setLocalPosition(places.stars + nameOverStars);
    chanllengeBtn->node()->setLocalPosition(places.button);
    // The button and the level's label can share a place because they don't show together: the
    // button needs a sufficient level, the label a level that is too low.
    lvlimit_label->node()->setLocalPosition(places.button);
}

void SectionItem::showLevel(const Ref<Label>& label, const Text& level)
{
    label->setText(Global::GetTip("STORYLINEPLAYER_LEVEL_LIMIT", level));
    // The colour follows canChallenge, so checkLevel must set it before showState gets here.
    label->setColor(canChallenge ? nonPlayerLevelLimit : playerLevelLimit);
}
