/*
 * Gives the equipment code one set of names for the two bodies of the tip, so that the same code
 * can fill either. A body is picked with shown() or compared(), which gather the references from
 * MatItemTipData. The methods are const because they change the widgets and not the references.
 * The filling code writes the texts first and calls fitHeight() afterwards, since the height is
 * measured from the content.
 */
#include "items/tips/equip_tip_body.h"

#include "engine/widgets/label.h"
#include "engine/widgets/list.h"
#include "engine/widgets/panel.h"
#include "engine/widgets/scroll.h"
#include "items/tips/tip_lines.h"
#include "ui/assets/ui_texture_manager.h"

// Each line pairs a widget of the shown piece with its counterpart beside it, and the names of the
// two don't follow one pattern. Designated initializers must keep the order in which EquipTipBody
// declares its fields. A widget added to the struct needs its line here too, at the same place, or
// its reference stays empty.
static EquipTipBody bodyOf(const MatItemTipData& tip, bool isShown)
{
    // clang-format off
    return {
        .root           = isShown ? tip.mainEquipTipObj           : tip.secEquipTipObj,
        .name           = isShown ? tip.mainEquipName             : tip.secEquipName,
        .banner         = isShown ? tip.mQuaSpr                   : tip.secQuaSpr,
        .frame          = isShown ? tip.mainEquipQua              : tip.secEquipQua,
        .effects        = isShown ? tip.mainEquipQuaEffecParent   : tip.secEquipQuaEffectParent,
        .icon           = isShown ? tip.mainEquipICON             : tip.secEquipICON,
        .wornMark       = isShown ? tip.mainDressTip              : tip.secDressTip,
        .excellentStars = isShown ? tip.mainEquipExcellentStar    : tip.secEquipExcellentStar,
        .kind           = isShown ? tip.mainEquipType             : tip.secEquipType,
        .level          = isShown ? tip.mainEquipLevel            : tip.secEquipLevel,
        .timeLeft       = isShown ? tip.remainTime                : tip.secRemainTime,
        .basePower      = isShown ? tip.mainEquipBasicCom         : tip.secEquipBasicCom,
        .power          = isShown ? tip.mainEquipMultCom          : tip.secEquipMultCom,
        .scroll         = isShown ? tip.mainEquipSV               : tip.secEquipSV,
        .sections       = isShown ? tip.mainCenterObjs            : tip.secCenterObjs,
        .stars          = isShown ? tip.mainEquipStar             : tip.secEquipStar,
        .specialTitle   = isShown ? tip.mainEquipSpecilaAttTitle  : tip.secEquipSpecilaAttTitle,
        .specialGrade   = isShown ? tip.mainEquipSpecilaQuaLabel  : tip.secEquipSpecilaQuaLabel,
        .special        = isShown ? tip.mainEquipSpecilaAttLabel  : tip.secEquipSpecilaAttLabel,
        .basicTitle     = isShown ? tip.mainEquipBasicAttTitle    : tip.secEquipBasicAttTitle,
        .basic          = isShown ? tip.mainEquipBasicAttLabel    : tip.secEquipBasicAttLabel,
        .excellent      = isShown ? tip.refineInfo                : tip.secRefineInfo,
        .washTitle      = isShown ? tip.mainEquipPlugTitleLabel   : tip.secEquipPlugAttTitle,
        .wash           = isShown ? tip.mainEquipPlugAttLabel     : tip.secEquipPlugAttLabel,
        .gemHint        = isShown ? tip.mainGemTip                : tip.secGemTip,
        .holes          = isShown ? tip.mainGems                  : tip.secGems,
        .holeLocks      = isShown ? tip.mainEquipHoleLock         : tip.secEquipHoleLock,
        .holeIcons      = isShown ? tip.mainEquipHoleGemIcon      : tip.secEquipHoleGemIcon,
        .holeLabels     = isShown ? tip.mainEquipHoleGemLabel     : tip.secEquipHoleGemLabel,
        .suit           = isShown ? tip.mSuitAttrPanel            : tip.mSecSuitAttrPanel,
        .suitTitle      = isShown ? tip.mSuitNumLab               : tip.mSecSuitNumLab,
        .suitTiers      = isShown ? tip.mSuitAttrTB               : tip.mSecSuitAttrTB,
        .godSuit        = isShown ? tip.mainGodPowerSuitAttr_go   : tip.secGodPowerSuitAttr_go,
        .godSuitParts   = isShown ? tip.mainGodPowerSuitPart_lbl  : tip.secGodPowerSuitPart_lbl,
        .godSuitRows    = isShown ? tip.mainGodPowerSuitAttr_grid : tip.secGodPowerSuitAttr_grid,
        .levels         = isShown ? tip.mainGodAttrTab            : tip.secGodAttrTab,
        .thisLevel      = isShown ? tip.mainGodCurLvAttrLab       : tip.secGodCurLvAttrLab,
        .nextLevel      = isShown ? tip.mainGodNextLvAttrLab      : tip.secGodNextLvAttrLab,
        .lastLevel      = isShown ? tip.mainGodMaxLvAttrLab       : tip.secGodMaxLvAttrLab,
    };
    // clang-format on
}

EquipTipBody EquipTipBody::shown(const MatItemTipData& tip)
{
    return bodyOf(tip, true);
}

EquipTipBody EquipTipBody::compared(const MatItemTipData& tip)
{
    return bodyOf(tip, false);
}

// Puts the widgets back to a neutral state, so that the next piece doesn't begin with the stars,
// gems or texts of this one.
void EquipTipBody::clear() const
{
    for (const Ref<Label>& label :
         {name, kind, level, timeLeft, basePower, power, special, basic, wash})
        label->setText({});
    tipLines::clearPicture(frame, icon, effects);
    for (const Ref<Sprite>& star : stars)
        star->setSpriteName(tipLines::unlitStar);
    // Each hole goes back to showing its lock, and its gem picture and label are emptied below.
    for (const Ref<Node>& lock : holeLocks)
        lock->setActive(true);
    for (const Ref<TextureWidget>& gem : holeIcons)
        UITextureManager::Instance().ClearTexture(gem);
    for (const Ref<Label>& label : holeLabels)
        label->setText({});
    scroll->resetPosition();
    wornMark->setActive(false);
    root->setActive(false);
}

float EquipTipBody::fitHeight() const
{
    // These are the parts of the height that don't scroll. Together they take 204 of the 690,
    // which leaves at most 486 for the sections.
    constexpr float aboveSections = 186, belowSections = 18, screen = 690;
    const Ref<Node> view = scroll->node();
    // The nested layouts must be placed before the bounds are measured, or the height would come
    // from the positions of the content before.
    for (const Ref<ChildLayout>& rows : view->allBelow<ChildLayout>())
        rows->reposition();
    const float told = widgetBounds(view, view).size().y;
    // Content 300 high gives 186 + 300 + 18 = 504, and all of it is seen. Content 800 high would
    // give 1004, so the body stops at 690, 486 is seen and the rest has to be scrolled.
    const float height = std::min(aboveSections + told + belowSections, screen);
    const float seen = height - aboveSections - belowSections;
    const auto ground = root->find("ground")->component<Sprite>();
    ground->setHeight(int(height));
    // The collider follows the new size of the background, so it has to be fitted after
    // setHeight().
    ground->fitCollider();
    const auto panel = view->component<Panel>();
    const Vec4 region = panel->baseClipRegion();
    // The region is given by its centre and size. With 486 seen, the centre is at -243, so the
    // region reaches from 0 down to -486 and its upper edge stays in place for any height. The
    // horizontal values are kept.
    panel->setBaseClipRegion({region.x, -seen / 2, region.z, seen});
    // The scroll position is reset once more, because the region it refers to has just changed.
    scroll->resetPosition();
    return height;
}

// Clears the room for the levels of a god-hood. The suits, the worn mark and the excellent stars
// aren't in the list of sections, so they are hidden by name.
void EquipTipBody::hideSections() const
{
    for (const Ref<Node>& section : sections)
        section->setActive(false);
    for (const Ref<Node>& part : {suit, godSuit, wornMark, excellentStars})
        part->setActive(false);
}
