/*
 * Writes the attribute part of item tips as marked-up text. For a piece of equipment,
 * tip_make_equip_base fills an AttributeBlock with the piece, its definition and perhaps the worn
 * piece, and the block turns each attribute into a line through the formatters of ClientTipTexts.
 * The other methods write the tip of a bare definition, the combat value, and the sections for
 * additions and upgrades. Tip labels come from Global::GetTip by key.
 */
#include "core/global.h"
#include "items/equip_util.h"
#include "items/tip_texts/prompt_string.h"
#include "items/tip_texts/tip_words.h"
#include "net/client_tip_texts.h"
#include "protocol/records/item.h"
#include "tables/itemdefDB.h"

#include <fmt/format.h>

using namespace InterMsg;

namespace {

// Writes the attributes of a piece, compared with the worn piece if there is one.
class AttributeBlock {
public:
    using Def = InterItemDef;
    using Stat = int32_t Def::*;

    AttributeBlock(ClientTipTexts& texts, Ref<InterItem> item, Ref<Def> def)
        : texts(texts), item(std::move(item)), def(std::move(def))
    {
        // text() reads the worn table entry for accuracy and dodge even when nothing is compared,
        // so the empty definition needs one too.
        worn->DB = make<itemdefDB>();
    }

    // Both must be set, and the definition must have its table entry, since text() reads them
    // unchecked.
    void compareWith(const Ref<InterItem>& otherItem, const Ref<Def>& otherDef)
    {
        compares = true;
        wornItem = otherItem;
        worn = otherDef;
    }

    Text text() const
    {
        // Accuracy and dodge are the sum of the table's value and the piece's own: 3 and 2 make 5.
        // The worn piece is summed in the same way below, so that like is compared with like.
        const int32_t accuracy = def->DB->_accuracy + item->mPAccuracy;
        const int32_t dodge = def->DB->_dodge + item->mPDodge;
        // clang-format off
        return tipWords::joinLines({
            range("P_S_10328", &Def::mDC,  &Def::mDCMax,  item->mAddDC,  item->mUpdDC + plus("mDCMax")),
            range("P_S_10329", &Def::mMC,  &Def::mMCMax,  item->mAddMC,  item->mUpdMC + plus("mMCMax")),
            range("P_S_10330", &Def::mSC,  &Def::mSCMax,  item->mAddSC,  item->mUpdSC + plus("mSCMax")),
            luck(),
            amount("I_C_10258", &Def::mMaxHp, item->mAddHp, "MaxHP"),
            amount("I_C_10261", &Def::mMaxMp, item->mAddMp, "MaxMP"),
            percent("I_C_10258", &Def::mMaxHpPres, "MaxHPPres"),
            percent("I_C_10261", &Def::mMaxMpPres, "MaxMPPres"),
            range("P_S_10326", &Def::mAC,  &Def::mACMax,  item->mAddAC,  item->mUpdAC + plus("mACMax")),
            range("P_S_10327", &Def::mMAC, &Def::mMACMax, item->mAddMAC, item->mUpdMAC + plus("mMACMax")),
            knack("P_S_10340", accuracy, worn->DB->_accuracy + wornItem->mPAccuracy, "Accuracy"),
            knack("I_R_dodge", dodge,    worn->DB->_dodge + wornItem->mPDodge,       "Dodge"),
            crit(),
            antiMagic(),
            percent("P_S_10342", &Def::mAntiPoison,    "AntiPosion", 10),
            percent("P_S_10343", &Def::mHpRecover,     "HpRecover"),
            percent("P_S_10344", &Def::mMpRecover,     "MpRecover"),
            percent("P_S_10345", &Def::mPoisonRecover, "PosionRecover"),
        });
        // clang-format on
    }

private:
    // Looks up, by name, the further bonus of this piece, which the lines pass on as their extra
    // part.
    int32_t plus(const char* name) const { return texts.get_equip_plus_attr(item, def, name); }

    // Writes an attribute that has a least and a most value. Only the most value of the worn piece
    // is compared. With an addition of 2, an upgrade of 3 and a plus of 1, added is 2 and extra is
    // 4.
    Text range(const char* key, Stat least, Stat most, int32_t added, int32_t extra) const
    {
        if (!compares)
            return texts.tip_make_equip_base_base(Global::GetTip(key), *def.*least, 0, *def.*most,
                                                  added, extra, base);
        return texts.tip_make_equip_contrastColor(Global::GetTip(key), *def.*least, 0, *def.*most,
                                                  added, extra, float(*worn.*most), base);
    }

    // Every single-value line except those for a weapon's luck and for crit goes through here. The
    // worn value is used only when comparing.
    Text line(const Text& color, const char* key, int32_t value, int32_t added, int32_t wornValue,
              const char* unit, int32_t extra) const
    {
        if (!compares)
            return texts.tip_make_equip_base_adv(color, Global::GetTip(key), value, added, unit,
                                                 extra, 0);
        return texts.tip_make_equip_base_adv_contrastColor(color, Global::GetTip(key), value, added,
                                                           float(wornValue), unit, extra, 0);
    }

    Text amount(const char* key, Stat stat, int32_t added, const char* plusName) const
    {
        return line(base, key, *def.*stat, added, *worn.*stat, "", plus(plusName));
    }

    // The factor scales the value, the worn value and the bonus alike, so all three stay in one
    // unit. With a factor of 10, a value of 3 against a worn 2 is written as 30% against 20%.
    Text percent(const char* key, Stat stat, const char* plusName, int32_t factor = 1) const
    {
        return line(base, key, *def.*stat * factor, 0, *worn.*stat * factor, "%",
                    plus(plusName) * factor);
    }

    // Takes a finished sum, so nothing is passed as added. Unlike amount and percent, it uses the
    // advanced colour.
    Text knack(const char* key, int32_t value, int32_t wornValue, const char* plusName) const
    {
        return line(advanced, key, value, 0, wornValue, "", plus(plusName));
    }

    Text luck() const
    {
        if (!EquipUtil::IsHeroEquip(item->mTypeID))
            return {};
        // Luck and curse are set off against each other: a piece with luck 1 whose definition has
        // luck 0 and curse 3 comes to -2.
        const int32_t luck = item->mLuck + def->mLuck - def->mCurse;
        // A net curse is written as a positive number under its own label, here 2. The worn side
        // is turned round as well, curse minus luck, so that both numbers grow with the curse.
        if (luck < 0)
            return knack("P_S_10337", -luck, worn->mCurse - worn->mLuck - wornItem->mLuck, "mLuck");
        if (!Def::IsWeapon(item->mTypeID))
            return knack("P_S_10336", luck, wornItem->mLuck, "mLuck");
        // This formatter compares whether or not compareWith was called; without a worn piece it
        // gets the luck of the empty one. The same holds for the rate in crit().
        return texts.tip_make_equip_base_adv_contrastColor_for_luck_weapon(
            advanced, Global::GetTip("P_S_10336"), luck, 0, float(wornItem->mLuck), "",
            plus("mLuck"), 0);
    }

    Text crit() const
    {
        // The rate is kept in hundredths of a percent, and dividing as float keeps the fraction:
        // 250 gives 2.5%. Only the rate of the piece itself counts here, without the definition's
        // or a plus.
        return EquipTipMaker::tip_make_equip_base_adv_contrastColor_for_crit(
            advanced, Global::GetTip("I_R_crit"), float(item->mCritRate) / 100, 0,
            float(wornItem->mCritRate) / 100, "%", 0, 0);
    }

    Text antiMagic() const
    {
        // Each number is converted by itself, the bonus included, so that all of them reach the
        // line as percentages.
        const auto share = [this](int32_t value) {
            return tipWords::antiMagicPercent(texts, value);
        };
        return line(base, "P_S_10341", share(def->mAntiMagic), 0, share(worn->mAntiMagic), "%",
                    share(plus("AntiMagic")));
    }

    // Only a reference, so the block must not outlive the ClientTipTexts that made it.
    ClientTipTexts& texts;
    const Ref<InterItem> item;
    const Ref<Def> def;
    bool compares = false;
    // An empty piece unless compareWith is called. All lines are plain then.
    Ref<InterItem> wornItem = make<InterItem>();
    Ref<Def> worn = make<Def>();
    const Text base = PromptString::cColorValueBaseNew, advanced = PromptString::cColorValueAdv;
};

}

Text ClientTipTexts::tip_make_equip_base(const TipItem& item, const TipDef& def,
                                         const TipItem& item_Icontrast, const TipDef& item_contrast,
                                         bool ChangeColor, int32_t)
{
    // The piece and its definition must not be null; only the worn pair is checked. If either half
    // of that pair is missing, or no comparison is wanted, the block keeps its empty worn piece.
    AttributeBlock block(*this, item, def);
    if (ChangeColor && item_Icontrast && item_contrast)
        block.compareWith(item_Icontrast, item_contrast);
    return block.text();
}

Text ClientTipTexts::make_gem_base_tip(const TipDef& item_define)
{
    const InterItemDef& def = *item_define;
    const int32_t type = def.DB->_item_id;
    // Magic equipment gets no text even if it also counts as equipment.
    if ((!InterItemDef::IsEquip(type) && !InterItemDef::Isshenqi(type)) ||
        InterItemDef::IsMagicEquipment(type))
        return {};
    const Text &base = PromptString::cColorValueBaseNew, &advanced = PromptString::cColorValueAdv;
    // A bare definition has no additions or upgrades, so both helpers pass zeros for them.
    const auto range = [&](const char* key, int32_t least, int32_t most) {
        return tip_make_equip_base_base(Global::GetTip(key), least, 0, most, 0, 0, base);
    };
    const auto line = [&](const Text& color, const char* key, int32_t value, const char* unit) {
        return tip_make_equip_base_adv(color, Global::GetTip(key), value, 0, unit, 0, 0);
    };
    // The order follows AttributeBlock::text, but luck and the percentages of health and mana are
    // left out. Crit becomes a whole number here: 250 gives 2%, not 2.5%.
    return tipWords::joinLines({
        range("P_S_10328", def.mDC, def.mDCMax),
        range("P_S_10329", def.mMC, def.mMCMax),
        range("P_S_10330", def.mSC, def.mSCMax),
        line(base, "I_C_10258", def.mMaxHp, ""),
        line(base, "I_C_10261", def.mMaxMp, ""),
        range("P_S_10326", def.mAC, def.mACMax),
        range("P_S_10327", def.mMAC, def.mMACMax),
        line(advanced, "P_S_10340", def.DB->_accuracy, ""),
        line(advanced, "I_R_dodge", def.DB->_dodge, ""),
        line(advanced, "I_R_crit", def.mCritRate / 100, "%"),
        line(base, "P_S_10341", tipWords::antiMagicPercent(*this, def.mAntiMagic), "%"),
        line(base, "P_S_10342", def.mAntiPoison * 10, "%"),
        line(base, "P_S_10343", def.mHpRecover, "%"),
        line(base, "P_S_10344", def.mMpRecover, "%"),
        line(base, "P_S_10345", def.mPoisonRecover, "%"),
    });
}

Text ClientTipTexts::tip_make_equip_ComatEffectiveness(const TipItem& item, const TipDef&,
                                                       const TipItem& item_Icontrast,
                                                       const TipDef& item_contrast,
                                                       bool ChangeColor)
{
    const bool compares = ChangeColor && item_Icontrast && item_contrast;
    // The definition of the worn piece is only checked for being there. Without a full pair the
    // value compared with is 0, while ChangeColor is passed on unchanged.
    return tip_make_equip_base_Effectiveness(Global::GetTip("t_9"), 0, item->mComat_effectiveness,
                                             compares ? item_Icontrast->mComat_effectiveness : 0, 0,
                                             ChangeColor);
}

Text ClientTipTexts::tip_make_equip_ShenQi(const TipDef& def)
{
    return def->mDesp2;
}

Text ClientTipTexts::tip_make_crite(const TipItem& item)
{
    if (item->mCritRate < 1)
        return {};
    return makespan("i_title_upgrade",
                    Global::GetTip("I_R_crit") + std::to_string(item->mCritRate));
}

Text ClientTipTexts::tip_make_upgrade_star(const TipItem& item)
{
    if (item->mLevel < 1)
        return {};
    // The level picks the picture: level 3 loads diamond3.png from the configured server. A level
    // below 1 has no picture.
    return makespan("i_upgrade_star",
                    fmt::format("<img src='{}Res/data/u/diamond{}.png' vspace='1' hspace='1' "
                                "width='121' height='14' />",
                                Global::GetGlobalConfig("TipPictureServer"), item->mLevel));
}

Text ClientTipTexts::tip_make_equip_jiping(const TipItem& item, const TipDef&)
{
    const auto line = [this](const char* key, int32_t value) {
        return tip_make_equip_jiping_base(Global::GetTip(key), value);
    };
    const Text lines =
        tipWords::joinLines({line("P_S_10346", item->mAddAC), line("P_S_10347", item->mAddMAC),
                             line("P_S_10348", item->mAddDC), line("P_S_10349", item->mAddMC),
                             line("P_S_10350", item->mAddSC), line("I_C_10252", item->mAddHp),
                             line("I_C_10253", item->mAddMp)});
    // The heading is written only if there is something to stand under it.
    if (lines.empty())
        return {};
    return makespan("i_title_jiping", Global::GetTip("P_S_10351")) + "<br>" + lines;
}

Text ClientTipTexts::tip_make_equip_upgrade(const TipItem& item, const TipDef&)
{
    constexpr int32_t mostUpgrades = 10;
    const auto line = [this](const char* key, int32_t value) {
        return tip_make_equip_upgrade_base(Global::GetTip(key), value);
    };
    const Text lines =
        tipWords::joinLines({line("P_S_10346", item->mUpdAC), line("P_S_10347", item->mUpdMAC),
                             line("P_S_10348", item->mUpdDC), line("P_S_10349", item->mUpdMC),
                             line("P_S_10350", item->mUpdSC)});
    if (lines.empty())
        return {};
    // Tells how many upgrades are left: after 3 of the 10 there are 7.
    return makespan("i_title_upgrade", Global::GetTip("P_S_10352")) +
           makespan("i_desp", Global::GetTip("I_C_10268", mostUpgrades - item->mUpgradeCount)) +
           "<br>" + lines;
}
