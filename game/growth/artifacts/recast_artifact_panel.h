#pragma once

#include "core/custom_behavior.h"
#include "core/time/slots.h"
#include "growth/artifacts/artifact.h"
#include "growth/artifacts/artifact_news.h"
#include "items/chosen_piece.h"

namespace engine {
class Grid;
class Label;
class ScrollView;
class Sprite;
}
namespace InterMsg {
struct InterItem;
}
namespace Shenqi {
struct new_item;
}
struct ChangedItem;

// An artifact in the bag that can be recast, or an empty cell.
class RecastArtifactItemData : public BQBaseData {
public:
    void show(const Ref<EquipDate>& artifact, bool isChosen);
    void ClcikItem();

    Ref<TextureWidget> icon_tex;
    Ref<Label> label_state_lbl;
    Ref<Node> select_go;
    Callback<Ref<EquipDate>> choose;

private:
    Ref<EquipDate> mDate;
};

// An artifact that is worn, with what it lacks to be raised.
class WornArtifact : public Component {
public:
    void show();
    void ClickUpLevel();
    void ClickNeed();

    int32_t position = 0;
    Ref<Node> item_tf;
    Ref<Sprite> up_btn;
    Ref<Label> upWord_lbl, need_lbl;

private:
    Ref<InterMsg::InterItem> worn;
    int32_t material = 0;
};

// The page 重铸, where the player turns an artifact of his bag into another one by chance.
class RecastArtifactPanelData : public CustomBehavior {
public:
    void OnStart() override;
    void ClickGodSoldierPage();
    void ClickHolyDevicePage();
    void AutoBuyClick();
    void ClickRecast();
    void ClickHelp();

    Ref<Sprite> btn_GodSoldier_spr, btn_HolyDevice_spr;
    Ref<ScrollView> items_sv;
    Ref<Grid> items_grid;
    Ref<RecastArtifactItemData> Go_item;
    Ref<TextureWidget> selectIcon_tex, randomItem_tex;
    Ref<Node> unknow_spr, selectAuto_go, deleteItemParent_tf;
    Ref<Label> label_name_lbl, label_tip_lbl;
    Ref<WornArtifact> dressGS, dressHD;
    float switchSpeed = 0.18F, switchTime = 2;

protected:
    void onCreate() override;
    void onStart() override;
    void onDestroy() override;

private:
    void LoadTextrues();
    void OnGetNewArtifact(const Ref<Shenqi::new_item>& made);
    void itemsChanged(const ChangedItem& change);
    void showPage(artifacts::Kind kind);
    void choose(const Ref<EquipDate>& artifact);
    void refresh();
    void showChosen();
    Routine SwitchIcon(Ref<InterMsg::InterItem> result);
    void showResult();

    artifacts::Kind page = artifacts::GodSoldier;
    ChosenPiece piece;
    Ref<EquipDate> chosen;
    ArtifactNews news;
    RoutineSlot shuffle{this};
    RefreshSlot redraw{this, &RecastArtifactPanelData::refresh};
    List<Text> heldPictures;  // loaded ahead for the shuffle
};
