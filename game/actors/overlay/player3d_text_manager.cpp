/*
 * Lets numbers, words and pictures rise in combat, over a figure or at a fixed place on the
 * screen. Most Add methods put a closure into one of four queues; showInTurn, a routine of the
 * player, runs them one by one with a pause between. Each closure takes a pooled label with
 * takeLabel, fills it and calls Play. AddHPChangeText and AddInjuryText do this at once. Where the
 * pool gives no label, the text is dropped. Init must come first, since the queues and screenPlace
 * use player unchecked.
 */
#include "actors/overlay/player3d_text_manager.h"

#include "actors/actor/player3d.h"
#include "combat/damage_text/fight_label_manager.h"
#include "combat/damage_text/rising_text.h"
#include "config/json_db.h"
#include "core/diagnostics/log.h"
#include "core/global.h"
#include "engine/base/clock.h"
#include "engine/widgets/label.h"
#include "main_screen/controller/ui_msg_receive.h"
#include "main_screen/root/game_panel_controller.h"
#include "protocol/records/ghost.h"
#include "protocol/records/notices.h"
#include "tables/skill_fly_pictureDB.h"
#include "ui/assets/ui_texture_manager.h"
#include "ui/color_format_helper.h"
#include "ui/panels/ui_texture_param.h"
#include "world/map/current_map.h"
#include "world/math_cast_helper.h"

namespace {

using LabelKind = FightLabelManager::LabelType;
using Cut = RisingText::CutType;

constexpr int32_t plainBlow = 0, missedBlow = 32;

// The texts that rise for each kind of blow. RisingText replaces the sign before the number by its
// word. Blows without a kind of label show a text only if a pet has struck them.
// clang-format off
constexpr struct BlowText {
    int32_t flags;
    std::optional<LabelKind> kind;
    Cut cut;
    const char* format;
} blowTexts[] = {
    {0,  LabelKind::otherCutHp,     Cut::Empty,          "?{}"},
    {1,  LabelKind::shenSheng,      Cut::ShenSheng,      "?{}"},
    {2,  LabelKind::crit,           Cut::Crit,           "?{}"},
    {4,  {},                        Cut::Rebound,        "?{}"},
    {8,  LabelKind::poJia,          Cut::PoJia,          "?{}"},
    {20, {},                        Cut::Miss,           "?"},
    {21, LabelKind::soulDuanHunDmg, Cut::soulDuanHunDmg, "a{}"},
    {22, LabelKind::soulLongYin,    Cut::soulLongYin,    "b{}"},
    {23, LabelKind::soulQieGeDmg,   Cut::soulQieGeDmg,   "c{}"},
};
// clang-format on

const BlowText* textOfBlow(int32_t flags)
{
    // The value is compared whole, not bit by bit: 3 matches neither row 1 nor row 2.
    const auto* found = std::ranges::find(blowTexts, flags, &BlowText::flags);
    return found == std::end(blowTexts) ? nullptr : found;
}

std::optional<LabelKind> labelOfBlow(int32_t flags, bool byPet, bool byHero, bool onHero)
{
    // The order of these tests matters. A pet's blow gets the slave label whatever its flags. A
    // plain blow on the hero takes mainCutHp before the table can give otherCutHp. A miss between
    // two others falls through to the table, which has no row 32, and so gets no label.
    if (byPet)
        return LabelKind::slave;
    if (flags == plainBlow && onHero)
        return LabelKind::mainCutHp;
    if (flags == missedBlow && (byHero || onHero))
        return LabelKind::miss;
    const BlowText* const text = textOfBlow(flags);
    return text ? text->kind : std::nullopt;
}

Ref<Node> combatTips()
{
    return Global::uiMsgReceive->combatSkillTipPanel;
}

// Takes a label from the pool. The result is none while all labels of that kind are in use.
Ref<RisingText> takeLabel(LabelKind kind, RisingText::LabelType motion, const Ref<Node>& parent,
                          Vec3 place)
{
    const Ref<RisingText> label =
        FightLabelManager::Instance ? FightLabelManager::Instance->Get(kind) : nullptr;
    if (label) {
        label->RisingTextType = motion;
        // A label from the pool may still have the parent and layer of its last use. The position
        // comes last, as it is local to the parent.
        label->node()->setParent(parent);
        label->node()->setLayerBelow(parent->layer());
        label->node()->setLocalPosition(place);
    }
    return label;
}

}

void Player3DTextManager::Init(const Ref<Player3D>& owner)
{
    player = owner;
}

void Player3DTextManager::AddHPChangeText(int64_t num)
{
    if (num < 1)
        return;
    if (const auto label = takeLabel(LabelKind::addHp, RisingText::LabelType::AddHp, combatTips(),
                                     screenPlace() + Vec3{27, -50})) {
        label->setText(fmt::format("+{}", num));
        label->Play(false);
    }
}

void Player3DTextManager::AddInjuryTextList(int64_t num, uint32_t attacker, bool die, int32_t flags,
                                            int32_t AttackerType)
{
    // The numbers are copied into the closure, as it may run after this call has returned. The
    // manager itself isn't, so it must outlive the routine.
    enqueue(injureQueue, [=, this] { AddInjuryText(num, attacker, die, flags, AttackerType); });
}

void Player3DTextManager::AddInjuryText(int64_t num, uint32_t attacker, bool, int32_t flags,
                                        int32_t AttackerType)
{
    const bool byPet = AttackerType == InterMsg::InterGhost::GHOST_TYPE_SLAVE;
    const auto kind = labelOfBlow(flags, byPet, world::isSelf(attacker), player->mIsMain);
    // Besides unknown flags, this logs rows 4 and 20 when no pet struck, and a miss that doesn't
    // concern the hero.
    if (!kind)
        return LoggerHelper::Debug(fmt::format("未处理的伤害类型flags:{}", flags));
    const auto label = takeLabel(*kind, RisingText::LabelType::CutHp, combatTips(), screenPlace());
    if (!label)
        return;
    label->RisingTextDir =
        Random::index(2) ? RisingText::LabelDir::Right : RisingText::LabelDir::Left;
    // A pet's blow finds its word here too: flags 2 give the slave label with the Crit word.
    if (const BlowText* const text = textOfBlow(flags)) {
        label->RisingCutType = text->cut;
        // With 250, "?{}" gives "?250". The bare "?" of row 20 leaves the number out, as fmt
        // ignores an argument without a placeholder.
        label->setText(fmt::format(fmt::runtime(text->format), num));
    } else if (byPet)
        label->RisingCutType = Cut::Slave;
    // The text of the last blow may come after the record has gone.
    const Ref<InterMsg::InterGhost> record = world::record(player->mParam);
    label->SetPlayerHeadPos(
        screenPlace(record ? float(record->mNameHeight) : player->mPlayerTitlePos.y));
    label->Play(player->mIsMain);
}

void Player3DTextManager::AddExpText(int64_t num, int32_t multiple, const Text& addType)
{
    if (num >= 1)
        enqueue(addExpParamQueue, [=, this] { MakeAddExpFont(num, multiple, addType); });
}

void Player3DTextManager::MakeAddExpFont(int64_t num, int32_t multiple, const Text& addType)
{
    constexpr int32_t once = 1000;
    const auto label = takeLabel(LabelKind::addExp, RisingText::LabelType::AddExp,
                                 Global::uiMsgReceive->_GamePanelController->expPanel, {310, -450});
    if (!label)
        return;
    // Tenths of a percent above 1000, rounded up: 1500 gives (500 + 9) / 10 = 50, and 1001 gives
    // 10 / 10 = 1. At 1000 or less no bonus is shown.
    const Text bonus =
        multiple > once ? fmt::format("[bdf029] (+{}%)[-]", (multiple - once + 9) / 10) : "";
    label->setText(fmt::format("{}+{}{}", addType, num, bonus));
    label->Play(false);
}

void Player3DTextManager::AddQuillSkillFlyPicture(const SkillBuffFlyPicture& picture)
{
    // The capture copies the picture itself, though the parameter is a reference, so the caller's
    // object may be gone by then.
    enqueue(addQuillSkillFlyPictureQueue, [=, this] { MakeShowsSkillFlyPicture(picture); });
}

void Player3DTextManager::MakeShowsSkillFlyPicture(const SkillBuffFlyPicture& picture)
{
    const Ref<skill_fly_pictureDB> row = JsonDB::Get_skill_fly_pictureDB(picture.nTypeId);
    // The row is looked up first, so that an unknown id takes no label from the pool.
    const auto label =
        row ? takeLabel(LabelKind::FlyQuillSkillPicture,
                        RisingText::LabelType::FlyQuillSkillPicture, combatTips(), {330, 240})
            : nullptr;
    if (!label)
        return;
    label->labelQuill->setText(row->_name);
    label->_icon->node()->setLocalPosition(
        {float(row->_iconPos._key), float(row->_iconPos._value)});
    // Clears the picture of the label's last use, which could otherwise stay when _IconId is 0 or
    // less.
    UITextureManager::Instance().ClearTexture(label->_icon);
    if (row->_IconId > 0) {
        const auto icon = make<UITextureParam>(label->node());
        icon->texture = label->_icon;
        icon->texturePath = fmt::format("data/sfp/{}", row->_IconId);
        icon->isMakePixelPerfect = true;
        UITextureManager::Instance().LoadTexture(icon);
    }
    label->Play(false);
}

void Player3DTextManager::AddCombatUISkillFlyPicture(const SkillBuffFlyPicture& picture)
{
    enqueue(addCombatUISkillFlyPictureQueue,
            [=, this] { MakeCombatShowsSkillFlyPicture(picture); });
}

// Shows the picture of a skill behind the hero's back.
void Player3DTextManager::MakeCombatShowsSkillFlyPicture(const SkillBuffFlyPicture& picture)
{
    const int32_t facing = player->Direction();
    // Facing 0 to 3 puts the picture 200 to the left of the figure, 4 to 7 puts it 240 to the
    // right. Another value leaves it in the middle.
    const float aside = isWithin(facing, 0, 3) ? -200 : isWithin(facing, 4, 7) ? 240 : 0;
    const Ref<skill_fly_pictureDB> row = JsonDB::Get_skill_fly_pictureDB(picture.nTypeId);
    const auto label = row ? takeLabel(LabelKind::FlyCombatSkillPicture,
                                       RisingText::LabelType::FlyCombatSkillPicture, combatTips(),
                                       screenPlace() + Vec3{aside, 110})
                           : nullptr;
    if (!label)
        return;
    label->labelQuill->setText(row->_name);
    if (row->_lableColors.size() >= 1)
        label->labelQuill->setGradientTop(ColorFormatHelper::ParseColorByStr(row->_lableColors[0]));
    if (row->_lableColors.size() >= 2)
        label->labelQuill->setGradientBottom(
            ColorFormatHelper::ParseColorByStr(row->_lableColors[1]));
    if (label->bgSpr)
        label->bgSpr->setSpriteName(row->_bgColor);
    label->Play(false);
}

// Lets a text rise when its turn comes. Over a hidden figure no text rises, since its routines
// don't run.
void Player3DTextManager::enqueue(Queue& queue, std::function<void()> show)
{
    if (!player->node()->activeInTree())
        return;
    queue.waiting.push_back(std::move(show));
    // One routine at a time serves a queue, else the pause would not hold. A running one finds the
    // new entry when it wakes.
    if (!queue.showing.running())
        queue.showing = player->startRoutine(showInTurn(queue));
}

Routine Player3DTextManager::showInTurn(Queue& queue)
{
    while (!queue.waiting.empty()) {
        const std::function<void()> show = std::move(queue.waiting.front());
        queue.waiting.pop_front();
        show();
        // The pause also follows the last text, so one that arrives meanwhile still waits. Three
        // blows at once rise about 0.2 s apart.
        co_await seconds(queue.pause);
    }
}

Vec3 Player3DTextManager::screenPlace(float height) const
{
    // The height is added in the world, before the projection. The result is relative to
    // combatTips, the parent of the labels placed with it, so it can serve as their local position
    // once its depth is dropped.
    const Vec3 place = MathCastHelper::WorldToScreenPosOverNode(
        player->node()->position() + Vec3{0, height}, combatTips());
    return {place.x, place.y, 0};
}
