/*
 * Shows up to four lines of text on a figure: guild, couple, follow and pet owner. Each Show and
 * Close method passes its own slot to show or close, which take a line from the pool or give it
 * back and keep the player's headgearText in step. Init must come before a line is shown.
 */
#include "actors/overlay/player3d_title_manager.h"

#include "actors/actor/player3d.h"
#include "assets/pools/pool_manager.h"
#include "core/scene/transform_helpers.h"
#include "engine/widgets/label.h"
#include "protocol/records/ghost.h"
#include "world/map/current_map.h"

namespace {

constexpr const char* linePool = "LablePool";
// Each key is both the name of the node and its key in headgearText, so the four must differ.
constexpr const char *guildLine = "gangsName", *coupleLine = "coupleName";
constexpr const char *followLine = "followName", *ownerLine = "petOwnerName";

void dressLine(const Ref<Node>& line, int32_t color)
{
    line->setLocalEuler({30, 0, 0});
    line->setLocalScale({0.5f, 0.5f, 1});
    SceneNodeExpand::BQHideShow(line);
    // The nodes of the pool must carry a Label.
    Label& label = *line->component<Label>();
    label.setFontSize(40);
    label.setEffectStyle(Effect::Outline);
    label.setEffectDistance({1, 1});
    label.setColor(Color::fromHex(uint32_t(color)));
}

}

void Player3DTitleManager::Init(const Ref<Player3D>& owner)
{
    player = owner;
}

void Player3DTitleManager::Release()
{
    // Closing an empty slot does nothing, so Release may be called twice.
    CloseGuildName();
    ClosewPetOwnerName();
    CloseCoupleName();
    CloseFollowName();
}

void Player3DTitleManager::ShowGuildName(const Text& text, int32_t color)
{
    show(objGuildName, guildLine, player->playerRoot, text, color);
}

void Player3DTitleManager::ShowCoupleName(const Text& text, int32_t color)
{
    show(objCoupleName, coupleLine, player->playerRoot, text, color);
}

void Player3DTitleManager::ShowFollowNameName(const Text& text, int32_t color)
{
    // This line hangs on the figure's node, the other three on playerRoot.
    show(objFollowName, followLine, player->node(), text, color);
}

void Player3DTitleManager::ShowPetOwnerName(const Text& text)
{
    show(objPetOwnerName, ownerLine, player->playerRoot, text, 0xffffff);
}

void Player3DTitleManager::CloseGuildName()
{
    close(objGuildName);
}

void Player3DTitleManager::CloseCoupleName()
{
    close(objCoupleName);
}

void Player3DTitleManager::CloseFollowName()
{
    close(objFollowName);
}

void Player3DTitleManager::ClosewPetOwnerName()
{
    close(objPetOwnerName);
}

void Player3DTitleManager::show(Ref<Node>& line, const Text& key, const Ref<Node>& parent,
                                const Text& text, int32_t color)
{
    if (!line) {
        // `line` is the member itself, so the slot is filled here. If the pool gives nothing it
        // stays empty, and the next call tries again.
        line = PoolManager::Instance()->Spawn(linePool, parent);
        if (!line)
            return;
        line->setName(key);
        player->headgearText.set(key, line);
        dressLine(line, color);
    }
    const Ref<Label> label = line->component<Label>();
    // Done on each call, so that a label switched off meanwhile shows again.
    label->setEnabled(true);
    label->setText(text);
    HeadgearPos();
}

void Player3DTitleManager::close(Ref<Node>& line)
{
    // Emptied first, so that a second call returns early and HeadgearPos finds the line gone.
    const Ref<Node> shown = std::exchange(line, nullptr);
    if (!shown)
        return;
    // The name is read before the node goes back, since the pool may hand it to another user.
    player->headgearText.remove(shown->name());
    PoolManager::Instance()->Recycle(linePool, shown);
    HeadgearPos();
}

Ref<Node> Player3DTitleManager::GetObjGuildName() const
{
    return objGuildName;
}

Ref<Node> Player3DTitleManager::GetObjCoupleName() const
{
    return objCoupleName;
}

Text Player3DTitleManager::GetGuildName() const
{
    // Reads the record, not the line, so the text given to ShowGuildName doesn't count. Without a
    // record the result is empty.
    const Ref<InterMsg::InterGhost> record = world::record(player->mParam);
    return record ? record->mGuildName : Text();
}

Text Player3DTitleManager::GetCoupleName() const
{
    const Ref<InterMsg::InterGhost> record = world::record(player->mParam);
    return record ? record->mCoupleName : Text();
}

bool Player3DTitleManager::IsGangsNameActive(const Ref<Player3D>& actor) const
{
    // Asks the actor's headgearText rather than this manager's slots, so it works for other
    // figures too.
    return actor->headgearText.has(guildLine);
}

bool Player3DTitleManager::IsCoupleNameActive(const Ref<Player3D>& actor) const
{
    return actor->headgearText.has(coupleLine);
}

bool Player3DTitleManager::IsfollowNameActive(const Ref<Player3D>& actor) const
{
    return actor->headgearText.has(followLine);
}

void Player3DTitleManager::HeadgearPos()
{
    // Both show and close end here, so whatever a script puts in for AdjustTitle runs after each
    // change.
    AdjustTitle(player, player->mParam);
}

void Player3DTitleManager::ShowRealm()
{
    ShowRealmPos(player);
}

bool Player3DTitleManager::IsHpBarActive(const Ref<Player3D>&) const
{
    return false;
}

Ref<Node> Player3DTitleManager::GetHpBarTransform(const Ref<Player3D>&) const
{
    return nullptr;
}

void Player3DTitleManager::AdjustTitle(const Ref<Player3D>&, uint32_t) {}
void Player3DTitleManager::ShowRealmPos(const Ref<Player3D>&) {}
void Player3DTitleManager::IsHideOtherName() {}
void Player3DTitleManager::ShowHPBar() {}
void Player3DTitleManager::ShowTitle() {}
void Player3DTitleManager::ShowMainPoint() {}
void Player3DTitleManager::ShowGuildWarCamp() {}
