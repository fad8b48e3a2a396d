#pragma once

#include "core/custom_behavior.h"
#include "core/time/slots.h"
#include "engine/widgets/label.h"

namespace InterMsg {
struct InterItem;
}
namespace LogicLibrary {
class PetSystemLogic;
struct PetData;
}
namespace Slave {
struct S_C_ResSlaveStateChange;
struct S_C_SendSingleSlaveInfo;
struct S_C_SlaveCEChange;
struct S_C_SlaveSkillChange;
}
namespace engine {
class Grid;
}
class PetBagPage;
class PetEquipItemData;
class PetGrowthPage;
class PetSkillItemData;
class PetTrainPanelData;
class PubPowerData;
class UI3DModel;

// The panel of one of the player's pets. It shows the pet with its skills and equipment, and beside
// them the page on which the pet grows or is dressed.
class PetEquipPanelData : public CustomBehavior {
public:
    using Pet = Ref<LogicLibrary::PetData>;
    using Piece = Ref<InterMsg::InterItem>;

    // The pages, in the order of their tabs.
    enum Tab { LevelUp, Train, Bag, Swallow };

    // The parameter has the pet as "curPetData" and, as "dataList", the pets through which the
    // arrows lead. It may have "openPage", and as "piece" a worn piece to train.
    void Init(const Value& param) override;
    void ClosePanel();

    void ClickTag(int32_t tab);
    void ClickLeftBtn();
    void ClickRightBtn();

    void FightButtonClick();  // sends the pet out, or calls it back
    void ShowTagTips();       // opens the help about the pet's race
    void HelpButtonClick();

    Ref<Label> titleName_lbl, fightStatus_lbl;
    Ref<Sprite> quality_spr, tagBG_spr, model_go;
    Ref<Node> power_tf;
    Ref<PubPowerData> pubPower_pref;
    Ref<Node> left_btn, right_btn;

    Ref<Grid> skillItem_grid;
    Ref<PetSkillItemData> petSkillItem_pref;
    Ref<Grid> equips_grid;
    Ref<PetEquipItemData> petEquipItem_pref;

    List<Ref<Sprite>> AllButtons;  // the tabs
    List<Ref<Node>> btnRedPointList;
    Ref<PetGrowthPage> growth;  // the page of the first two tabs
    Ref<PetBagPage> bag;
    Ref<PetTrainPanelData> swallow;

    Ref<Node> close_btn;

protected:
    void onCreate() override;
    void onStart() override;
    void onDestroy() override;

private:
    static Ref<LogicLibrary::PetSystemLogic> logic();
    void choose(const Pet& pet);
    void step(int32_t direction);
    Pet neighbour(int32_t direction) const;  // none unless the player has that pet
    void showTab(const Piece& piece = {});
    void trainPiece(const Piece& piece);

    void ShowDatas();
    void ShowTitle();
    void ShowModel();
    void ShowSkillData();
    void ShowEquipData();
    void CheckPetSystemRedPoint();

    bool isShown(int32_t petID) const;
    void UpdatePetData(const Ref<Slave::S_C_SendSingleSlaveInfo>& one);
    void UpdatePowerData(const Ref<Slave::S_C_SlaveCEChange>& change);
    void UpdateFollowStatus(const Ref<Slave::S_C_ResSlaveStateChange>& change);
    void UpdateSkillData(const Ref<Slave::S_C_SlaveSkillChange>& change);
    void redrawSoon();  // draws equipment and red points anew

    void InitGuide();
    void GuideClose();

    Pet currentPetData;
    List<Pet> petDataList;
    int32_t openTab = LevelUp;
    Ref<PubPowerData> pubPowerData;
    Ref<UI3DModel> ui3DModel;
    RefreshSlot redraw{this, &PetEquipPanelData::ShowEquipData};
};
