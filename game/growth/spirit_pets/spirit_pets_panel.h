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

// The page of spirit pets, which are rings of light around the player's pet. A spirit pet is
// activated with cards. Then it gives attributes and a buff. Other players see only the one that is
// chosen for show.
class LingChongPanelData : public CustomBehavior {
public:
    // param: the id of a spirit pet, or the type of its card.
    void Init(const Value& param) override;

    void JiHuoClickItem();       // activates the chosen spirit pet
    void HuanHuaClickItem();     // shows the chosen one to everybody, or hides it again
    void QianWangHuoQu_Click();  // tells where the cards of the chosen one come from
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
    Ref<Sprite> _NeedItemProgressSP;  // the share of the needed cards that the player holds
    Ref<Label> _getPetCardTips;
    Ref<Node> _JiHuoButton, _GoToGet, _HuanHuaButton, _YingCangButton, _YiJihuo;

    // The server's record of each spirit pet.
    Map<int32_t, Ref<spiritPet::SpiritPetInfo>> CacheLingChongServerData;

protected:
    void onCreate() override;

private:
    using Told = Ref<spiritPet::S_C_ActiveSpiritPetList>;

    void showAll(const Told& all);
    void UpdateServerInfo(const Told& changed);
    void onLookChanged(const Told& changed);
    void onActivated(const Told& changed);
    void onOverdue(const Told& changed);
    void onItemChange(const ChangedItem& change);
    List<Ref<spirit_petDB>> sorted() const;
    int32_t wanted(const List<Ref<spirit_petDB>>& pets) const;
    void select(int32_t id);
    void showDetails(const spirit_petDB& pet);
    void UpdateButtonState();
    void ShowMode(int32_t model);
    SpiritPetState state() const;  // the state of the chosen spirit pet

    int32_t paramId = 0;
    Ref<spirit_petDB> chosen;  // none until the server has sent the list
    Ref<UI3DModel> ui3DModel;
    Ref<PubPowerData> mPubPowerData;
    // When each spirit pet expires, in unix seconds. 0 for one that never does.
    Map<int32_t, int64_t> ends;
    DeedSlot asking;
    CountdownSlot timeLeft{this};
};
