#pragma once

#include "core/custom_behavior.h"
#include "core/time/answer_slot.h"
#include "growth/artifacts/artifact.h"
#include "items/chosen_piece.h"

namespace engine {
class Grid;
class Label;
class ScrollView;
class Sprite;
}
namespace Shenqi {
struct new_item;
}
class ArtifactUpLevelPanelData;
class AttributeRow;
class PubPowerData;
class UI3DModel;
struct ChangedItem;

// A row of the list of types, with the best artifact that the player has of the type.
class ArtifactTypeItemData : public BQBaseData {
public:
    enum State { Nothing, Wearable, Worn };
    void show(artifacts::Kind kind, const artifacts::Type& type, int32_t level, State state);
    void mark(bool isChosen, bool hasRedPoint);
    void ClickTypeItem();

    Ref<TextureWidget> tex_icon_tex;
    Ref<Label> label_name_lbl, label_level_lbl, label_state_lbl;
    Ref<Node> select_go, sprite_redPoint_spr;
    Callback<int32_t> choose;

private:
    int32_t type_ = 0;
};

// One artifact of the chosen type, or an empty cell.
class ArtifactItemData : public BQBaseData {
public:
    void show(const Ref<EquipDate>& artifact, bool isBetter);
    void mark(const Ref<EquipDate>& chosen);
    void ClickItem();

    Ref<TextureWidget> icon_tex;
    Ref<Label> label_state_lbl;
    Ref<Node> sprite_up_spr, select_go;
    Callback<Ref<EquipDate>> choose;

private:
    Ref<EquipDate> mDate;
};

// A page for one kind of artifacts. Here the player wears them, takes them off and raises them.
class ArtifactPage : public CustomBehavior {
public:
    void Init(const Value& param) override;  // the type id of an artifact to begin with
    void ClickBtnA();                        // raises the artifact, or leads to where one is made
    void ClickBtnB();                        // wears the artifact, or takes it off
    void ClickHelp();

    Ref<ScrollView> scrollView_sv, itemScrollView_sv;
    Ref<Grid> grid_leftParent_grid, itemGrid_grid, attr_grid;
    Ref<ArtifactTypeItemData> Go_typeItem;
    Ref<ArtifactItemData> Go_Item;
    Ref<AttributeRow> attribute_pref;
    Ref<Label> label_level_lbl, label_name_lbl, special_lbl, label_innateDes_lbl, label_tip_lbl;
    Ref<Sprite> tf_ModelParent_tf, sprite_innate_spr;
    Ref<Node> tf_PubPowerParent_tf, sprite_noTip_spr, upRedPoint_go;
    Ref<Sprite> sprite_btnA_spr, sprite_btnB_spr;
    Ref<Label> label_btnA_lbl, label_btnB_lbl;
    Ref<ArtifactUpLevelPanelData> mUpLevelPanel;

protected:
    explicit ArtifactPage(artifacts::Kind kind = artifacts::GodSoldier) : kind_(kind) {}
    void onCreate() override;

    using Held = List<Ref<EquipDate>>;
    virtual bool isMarked(const EquipDate& artifact) const;  // whether its cell has an arrow
    virtual void showAttributesOf(const itemdefDB& row);

private:
    void OnItemChange(const ChangedItem& change);
    void OnGetNewItem(const Ref<Shenqi::new_item>& made);
    void refresh();
    void chooseFirst(int32_t wantedItem);
    void chooseType(int32_t type);
    void choose(const Ref<EquipDate>& artifact);
    void showTypes();
    void showChosenType();
    void showItem(const itemdefDB& row, bool isOwned);
    void showModel(int32_t model);
    static bool canWear(const Held& held);
    static bool canRaise(const Held& held);
    static bool isWorn(const Held& held);

    artifacts::Kind kind_;
    Map<int32_t, Held> held_;
    std::optional<int32_t> type_;
    ChosenPiece piece_;      // the artifact that the player has chosen himself
    Ref<EquipDate> chosen_;  // the one on show; none if he has none of the type
    DeedSlot dressing_;
    Ref<UI3DModel> model_;
    int32_t shownModel_ = 0;
    Ref<PubPowerData> power_;
    RefreshSlot redraw_{this, &ArtifactPage::refresh};
};

// The page 神兵 with the god soldiers, weapons that follow the hero. Each type has a place of its
// own. An arrow marks a god soldier that is better than the one worn there.
class GodSoldierPanelData : public ArtifactPage {};

// The page 圣器 with the holy devices, which ward off harm. An arrow marks one that can be raised.
class HolyDevicePanelData : public ArtifactPage {
public:
    HolyDevicePanelData() : ArtifactPage(artifacts::HolyDevice) {}

protected:
    bool isMarked(const EquipDate& artifact) const override;
    void showAttributesOf(const itemdefDB& row) override;
};
