#pragma once

#include "core/custom_behavior.h"
#include "core/time/answer_slot.h"
#include "economy/payment/paid_offer.h"
#include "growth/souls/soul_system.h"
#include "ui/kit/effect_slot.h"

namespace engine {
class Grid;
class Label;
class TextureWidget;
}
namespace funcsystem {
struct SoulData;
struct s_c_soul_active;
struct s_c_soul_base_data;
}
class AttributeRow;
class PubPowerData;

// The panel of the growth systems' souls, one at a time. It shows what the soul gives. The player
// awakens the soul here for diamonds or real money, and raises it with an item.
class SoulInfoPanelData : public CustomBehavior {
public:
    void Init(const Value& param) override;  // param: the id of a system's function

    void CloseClick();
    void LeftClick();
    void RightClick();
    void UpClick();  // awakens or raises the soul

    Ref<Label> titleName_lbl, lv_lbl;
    Ref<TextureWidget> soulIcon_tex;
    Ref<Sprite> soulIcon_spr;
    Ref<Node> left_btn, right_btn;
    Ref<Node> discount_go;
    Ref<Label> discount_lbl, discountTime_lbl;
    Ref<Node> power_tf;
    Ref<Grid> info_grid;
    Ref<AttributeRow> attrItem;
    Ref<Sprite> skillIcon_spr;
    Ref<Label> skillName_lbl, skillLv_lbl, skillDes_lbl;
    Ref<Node> moneyInfo_go, oldPrice_go, up_go, item_tf, fullLv_go, redPoint_go;
    Ref<Label> newPrice_lbl, oldPrice_lbl, propName_lbl;
    // The diamonds beside the prices. They are hidden if the soul costs real money.
    List<Ref<Node>> moneySprites;
    Ref<Sprite> up_btn;
    Ref<Label> btnName_lbl;

protected:
    void onCreate() override;

private:
    void choose(int32_t place);
    void Ask();
    const SoulSystem& system() const;  // the shown one; without id if no system has a soul
    void CommonLuaMsg(const ValueMap& news) override;
    void showBaseData(const SoulSystem& of, const Ref<funcsystem::s_c_soul_base_data>& data);
    void drop(int32_t id);
    void showArrows();
    void onActive(const SoulSystem& of, const Ref<funcsystem::s_c_soul_active>& active);

    void showSuccess(const SoulSystem& of, const Ref<funcsystem::SoulData>& data);
    void show(const Ref<funcsystem::SoulData>& data);
    void showDiscount();
    void showPrice();
    void showCostOfLevel();
    void showSkill(const Text& skill);

    List<int32_t> systemArr;  // the systems that may have a soul
    int32_t mIndex = -1;
    bool goesLeft = false;           // whether the player leafed to the left last
    Ref<funcsystem::SoulData> soul;  // none until the server has told it
    int32_t price = 0, discountPrice = 0;
    bool costsMoney = false;
    Ref<PubPowerData> mPower;
    DeedSlot acting;
    // The key in RechargeGradeDB of the soul that the player has asked to awaken.
    int32_t askedGrade = 0;
    PaidOffer offer{this, &SoulInfoPanelData::Ask};
    CountdownSlot timeLeft{this};
    EffectSlot iconEffect{this}, success{this};
};
