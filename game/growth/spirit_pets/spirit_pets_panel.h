#pragma once

#include "core/custom_behavior.h"
#include "core/time/answer_slot.h"
#include "growth/spirit_pets/spirit_pet_row.h"

namespace engine {
class Grid;
class ScrollView;
}
namespace spiritPet {
struct S_C_ActiveSpiritPetList;
}
class AttributeRow;
class PubPowerData;
class UI3DModel;
struct ChangedItem;

// The spirit pets: light rings that the player's pet wears. Cards activate one; then it gives
// attributes and a buff, and one at a time is seen by all.
class LingChongPanelData : public CustomBehavior {
public:
    void Init(const Value& param) override;  // a spirit pet, or the item type of its card

    void JiHuoClickItem();       // activates it
    void HuanHuaClickItem();     // shows it, or hides it again
    void QianWangHuoQu_Click();  // tells where its card comes from
    void UpdateZongInfo();
    void Desp();

    static Text ParseTime2(int32_t seconds);

    Ref<ScrollView> mScrollView;
    Ref<Grid> ItemPare, SxjcPare;
    Ref<LingChongItemData> LCItemBlueprint;
    Ref<AttributeRow> attrsBlueprint;
    Ref<Label> _CurrentLcTitle, time_lbl;
    Ref<Sprite> mModTran, skillicon;
    Ref<Label> _skillDescLabel;
    Ref<Node> powerParent_tf;
    Ref<Node> cards_go, _NeedItemParent;
    Ref<Sprite> _NeedItemProgressSP;  // how many of the cards he has
    Ref<Label> _getPetCardTips;
    Ref<Node> _JiHuoButton, _GoToGet, _HuanHuaButton, _YingCangButton, _YiJihuo;

    // What the server has told, by the spirit pet.
    Map<int32_t, Ref<spiritPet::SpiritPetInfo>> CacheLingChongServerData;

protected:
    void onCreate() override;

private:
    using Told = Ref<spiritPet::S_C_ActiveSpiritPetList>;

    void showAll(const Told& all);
    void UpdateServerInfo(const Told& changed);
    void onLookChanged(const Told& changed);
    void onActivated(const Told& changed);
    void onItemChange(const ChangedItem& change);
    List<Ref<spirit_petDB>> sorted() const;
    int32_t wanted(const List<Ref<spirit_petDB>>& pets) const;
    void select(int32_t id);
    void showDetails(const spirit_petDB& pet);
    void UpdateButtonState();
    void ShowMode(int32_t model);
    SpiritPetState state() const;  // of the chosen one

    int32_t paramId = 0;
    Ref<spirit_petDB> chosen;  // none before the list has come
    Ref<UI3DModel> ui3DModel;
    Ref<PubPowerData> mPubPowerData;
    Map<int32_t, int64_t> ends;  // of those that last for a time, in unix seconds; else 0
    DeedSlot asking;
    CountdownSlot timeLeft{this};
};
