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

// One pet of the player: what it looks like, can do and wears, and beside that the page on which it
// grows or is dressed.
class PetEquipPanelData : public CustomBehavior {
public:
    using Pet = Ref<LogicLibrary::PetData>;
    using Piece = Ref<InterMsg::InterItem>;

    // The pages, in the order of their tabs.
    enum Tab { LevelUp, Train, Bag, Swallow };

    // With "curPetData", the "dataList" that the arrows walk through, and maybe "openPage" and, to
    // train it, the "piece" that it wears.
    void Init(const Value& param) override;
    void ClosePanel();

    void ClickTag(int32_t tab);
    void ClickLeftBtn();
    void ClickRightBtn();

    void FightButtonClick();  // sends it out, or calls it back
    void ShowTagTips();       // of its race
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
    Ref<PetGrowthPage> growth;  // of the first two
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
    Pet neighbour(int32_t direction) const;  // an own one, or none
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
    void redrawSoon();  // what goes by items

    void InitGuide();
    void GuideClose();

    Pet currentPetData;
    List<Pet> petDataList;
    int32_t openTab = LevelUp;
    Ref<PubPowerData> pubPowerData;
    Ref<UI3DModel> ui3DModel;
    RefreshSlot redraw{this, &PetEquipPanelData::ShowEquipData};
};
