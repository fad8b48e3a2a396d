#pragma once

#include "core/custom_behavior.h"
#include "core/time/slots.h"
#include "engine/widgets/label.h"

namespace LogicLibrary {
class PetSystemLogic;
struct PetData;
}
namespace engine {
class Grid;
class ScrollView;
}
class AttributeRow;
class PetInfoItemData;
class UI3DModel;

// The page of all pets. It lists the player's pets or every pet, of one race or of all, and shows
// what his pets give together.
class PetSystemPanelData : public CustomBehavior {
public:
    using Pet = Ref<LogicLibrary::PetData>;

    // The parameter can also open a pet. Below 0 it opens the player's first pet, with -1 at its
    // first page, with -2 at its second, and so on. From 9000 on it is the position of a worn
    // piece, and opens the training of that piece. The menu's tab of equipment opens the first pet,
    // too.
    void Requestor(const Ref<FullShieldWindowMsg>& menu) override;
    void Init(const Value& param) override;

    void OnClickActivate();  // lists the pets that the player has
    void OnClickAllItem();
    void SelectType(int32_t race);  // 0 stands for all races
    void OnSelectItem(const Pet& pet);
    void OnInfoItemSelect(const Pet& pet);  // opens the panel of the pet

    void FightButtonClick();  // switches the pet's battle skill on or off
    void MinesClick();        // opens the mines in which pets dig
    void HelpButtonClick();

    // For scripts. The first marks the card of a pet that follows the player, the second shows a
    // picture behind the chosen pet.
    void ChangeFollowFlag(bool isFollow, const Ref<PetInfoItemData>& card);
    void ChangeRoleTex(const Text& name);

    Ref<Grid> itemInfo_grid;
    Ref<ScrollView> itemInfo_sv;
    Ref<PetInfoItemData> petInfoItem_pref;
    Ref<Node> haveTip;  // shown if no pet is listed
    Ref<Sprite> activateBtn_spr, allItemBtn_spr;
    // Shown if a pet of the player can grow, and if another one can be hatched.
    Ref<Node> YiJiHRed_spr, WeiJiHRed_spr;
    List<Ref<Sprite>> btnList;  // the tabs, by race

    Ref<Sprite> mode_spr;
    Ref<TextureWidget> RoleBig_tex;
    Ref<Node> infoFollowStatus_go;
    Ref<Label> petName_lbl, fight_lbl;
    Ref<Node> fight_btn;
    Ref<Grid> attrGrid_grid;
    Ref<AttributeRow> attItem_pre;

protected:
    void onCreate() override;
    void onStart() override;

private:
    static Ref<LogicLibrary::PetSystemLogic> logic();
    void redrawSoon();
    void refresh();
    List<Pet> listed() const;
    void showTabs();
    void ShowAttributeData();
    void ShowModel(int32_t id);
    void openAsked();
    void openWorn(int32_t position);
    void InitGuide();
    void GuideClose();

    List<Pet> petItemList;  // all pets, sorted
    Pet currentPetData;     // the pet that is shown
    int32_t seletType = 0, mSelectID = 0, curShowModelId = 0;
    bool showsOwned = true;
    Ref<UI3DModel> ui3DModel;
    Pet guidedPet;
    Ref<Node> guidedPlace;  // the spot on that pet's card to which the guide points
    RefreshSlot redraw{this, &PetSystemPanelData::refresh};
};
