#pragma once

#include "core/custom_behavior.h"
#include "core/time/answer_slot.h"
#include "engine/widgets/label.h"
#include "growth/pets/equipment/piece_training.h"
#include "ui/kit/attribute_lines.h"
#include "ui/kit/effect_slot.h"

namespace InterMsg {
struct InterItem;
}
namespace LogicLibrary {
struct PetData;
}
namespace engine {
class Grid;
}
class PetBagItemData;
class RunningBar;
struct ChangedItem;

// An attribute of a piece. One that training has just added glitters.
class PetPieceAttributeRow : public AttributeRow {
public:
    void showNew(bool isNew);

    Ref<Sprite> glitter_spr;

private:
    EffectSlot glitter{this};
};

// The page on which a piece that the pet wears is trained. It swallows other pieces from the bag.
class PetTrainPanelData : public BQBaseData {
public:
    using Piece = Ref<InterMsg::InterItem>;

    void SetCurrentData(const Ref<LogicLibrary::PetData>& shown, const Piece& piece = {});
    void SelectEquipItem(const Piece& piece);
    void SelectLowQualityButtonClick();
    void TrainButtonClick();
    void MainEquipLockButtonClick();

    // The next two are about the piece of the bag that was tapped last.
    void LockButtonClick();
    void CompareButtonClick();
    void HelpButtonClick();
    void HideAddAttrEffect(const Ref<Node>& effect);

    Ref<Grid> equips_grid;  // what the pet wears; belongs to the panel around this page
    Ref<Node> main_go, none_go, noFood_go, item_tf, newAttribute_go, low_go, cost_go;
    Ref<Label> mainLock_lbl, grade_lbl, nextGrade_lbl, cost_lbl, train_lbl, lock_lbl;
    Ref<Grid> attr_grid, food_grid;
    Ref<PetPieceAttributeRow> attrLine_pref;
    Ref<PetBagItemData> petBagItem_pref;
    Ref<RunningBar> bar;
    Ref<Label> points_lbl;
    Ref<Sprite> cost_spr;
    Ref<Sprite> preview_spr;  // the bar behind the other one shows how far the marked food leads

protected:
    void onCreate() override;
    void onDisable() override;

private:
    List<Piece> worn() const;
    bool isMain(const Piece& piece) const;
    void refresh();
    void redrawSoon();
    void UpdateEquipHoleStatus();
    void Process_Item_Change(const ChangedItem& change);
    void Process_Item_Status_Change(const Piece& piece);

    void OnBagItemSelect(const Piece& piece);
    void OnBagItemDoubleSelect(const Piece& piece);
    void SignLowQualityBagItems();
    void UnSignAllBagItems();

    void ShowMainAttributeData();
    void showAttributes(int32_t nextUpgrades);
    void ShowBagData();
    void ShowConsumeData();
    void markWorn() const;
    int64_t foodMarked() const;
    void playResult();
    Routine SliderAnim(PieceTraining from);

    Ref<LogicLibrary::PetData> pet;
    Piece currentEquipItem, currentBagItem;
    int32_t currentType = 0;  // tells when the record of currentEquipItem has become another piece
    List<int32_t> want2TrainPosList;
    Attributes attributesBefore;  // those that training had added before the last one
    // The piece before its training, while the result is awaited.
    std::optional<PieceTraining> trainedFrom;
    bool SelectLowQualityStatus = false;
    DeedSlot training;
    RoutineSlot rising{this};
    RefreshSlot redraw{this, &PetTrainPanelData::refresh};
};
