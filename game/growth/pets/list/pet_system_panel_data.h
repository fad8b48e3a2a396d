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

// The page of all pets: the own ones or every one, of one race or of all, and what they give
// together.
class PetSystemPanelData : public CustomBehavior {
public:
    using Pet = Ref<LogicLibrary::PetData>;

    // Below 0: also opens the first own pet at its page -1, -2 and so on. The tab of equipment does
    // that too. From 9000 on: a position where a pet wears a piece, to train it.
    void Requestor(const Ref<FullShieldWindowMsg>& menu) override;
    void Init(const Value& param) override;

    void OnClickActivate();  // the own ones
    void OnClickAllItem();
    void SelectType(int32_t race);  // 0: all
    void OnSelectItem(const Pet& pet);
    void OnInfoItemSelect(const Pet& pet);  // opens it

    void FightButtonClick();  // switches its battle skill
    void MinesClick();        // where they dig
    void HelpButtonClick();

    // For scripts: marks the card of a pet that follows him; a picture behind the chosen one.
    void ChangeFollowFlag(bool isFollow, const Ref<PetInfoItemData>& card);
    void ChangeRoleTex(const Text& name);

    Ref<Grid> itemInfo_grid;
    Ref<ScrollView> itemInfo_sv;
    Ref<PetInfoItemData> petInfoItem_pref;
    Ref<Node> haveTip;  // where no pet is listed
    Ref<Sprite> activateBtn_spr, allItemBtn_spr;
    Ref<Node> YiJiHRed_spr, WeiJiHRed_spr;  // an own one can grow, a missing one be hatched
    List<Ref<Sprite>> btnList;              // by race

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

    List<Pet> petItemList;  // all, in their order
    Pet currentPetData;     // the one that is shown
    int32_t seletType = 0, mSelectID = 0, curShowModelId = 0;
    bool showsOwned = true;
    Ref<UI3DModel> ui3DModel;
    Pet guidedPet;
    Ref<Node> guidedPlace;  // on its card; the guide points there
    RefreshSlot redraw{this, &PetSystemPanelData::refresh};
};
