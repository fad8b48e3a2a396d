#pragma once

#include "core/custom_behavior.h"
#include "core/time/slots.h"
#include "growth/artifacts/artifact_news.h"
#include "ui/kit/effect_slot.h"

namespace engine {
class Grid;
class Label;
class ScrollView;
}
namespace InterMsg {
struct InterItem;
struct InterItemDef;
}
namespace Shenqi {
struct hjwq;
struct new_item;
}
struct ChangedItem;

// A row of the log 打造记录, which tells who has made which artifact.
class ArtifactRecordItemData : public BQBaseData {
public:
    void SetData(const Text& record);  // "anything$player$type id"
    void ClickItem();                  // shows the artifact's tip

    Ref<Label> label_name_lbl, label_des_lbl, label_item_lbl;

private:
    int32_t typeId = 0;
};

// A row of the preview: an artifact that can be made, and what is special about it.
class ArtifactPreviewItemData : public BQBaseData {
public:
    void SetData(const Ref<InterMsg::InterItemDef>& def);
    Text GetEquipAttr(const Ref<InterMsg::InterItemDef>& def) const;

    Ref<Node> item_tf;
    Ref<Label> name_lbl, attr_lbl;
};

// The page 打造, where the player makes new artifacts of fragments.
class BuildArtifactPanelData : public CustomBehavior {
public:
    void ClickBtnA();  // makes an artifact
    void ClickPreview();
    void ClickBuildLog();
    void ClickClosePreviewPanel();
    void ClickCloseLogPanel();

    Ref<Node> tf_materialAParent_tf;
    Ref<Label> label_tip_lbl;
    Ref<Sprite> effectParent_tf;
    List<Ref<Sprite>> ui3DModelParentArr;  // show some artifacts that can be made
    List<Ref<Node>> unknowGoArr;           // question marks where no model stands
    Ref<Node> preview_Panel_go, log_Panel_go, noTip_go;
    Ref<Grid> preview_grid, grid_LogParent_grid;
    Ref<ScrollView> preiew_sv, sv_LogScrollView_sv;
    Ref<ArtifactPreviewItemData> Go_PreviewItem;
    Ref<ArtifactRecordItemData> Go_RecordItem;

protected:
    void onCreate() override;
    void onStart() override;
    void onDestroy() override;

private:
    void UpdateBuildLogData(const Ref<Shenqi::hjwq>& log);
    void OnGetNewItem(const Ref<Shenqi::new_item>& made);
    void itemsChanged(const ChangedItem& change);
    void MakeNeedItems();
    void MakePreview();
    Routine LoadShow3DModel();
    Routine ShowGetNewItemAnimation(Ref<InterMsg::InterItem> newEquip);

    ArtifactNews news;
    EffectSlot flash{this};
    RoutineSlot models{this}, revealing{this};
};
