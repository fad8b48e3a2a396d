#pragma once

#include "core/custom_behavior.h"
#include "core/time/answer_slot.h"
#include "engine/widgets/label.h"
#include "engine/widgets/list.h"
#include "engine/widgets/scroll.h"
#include "settings/preview/function_picture.h"
#include "settings/preview/function_preview_proxy.h"
#include "ui/kit/effect_slot.h"

// A row of the preview: a function of the game, the level that opens it, and its reward.
class FunctionPreviewItemData : public CustomBehavior {
public:
    // The pet panels choose their rows by the same event.
    static constexpr char selectEvent[] = "PetSystemLogic_CLICK_INFO_ITEM";

    void SetData(const Ref<level_noticeDB>& config, int32_t configKey);
    void SetServerInfo(SystemOpenAwardsGetStates state);  // the row has no button before
    void OnClickGetAwards();
    void BgClick();
    void SetSelectStatus(bool isSelect);

    Ref<TextureWidget> bg_tex, icon_tex;
    Ref<Sprite> model_go, iconEffect_tf;
    Ref<Label> name_lbl, level_lbl, desp_lbl;
    Ref<ScrollView> award_sv;
    Ref<Grid> awardGrid;
    Ref<Sprite> btn_getAwards;
    Ref<Node> hasGet_go, redPoint;

protected:
    void onCreate() override;

private:
    void showReached(bool isReached);

    int32_t configKey = 0;
    SystemOpenAwardsGetStates systemOpenAwardsGetStates = SystemOpenAwardsGetStates::None;
    FunctionPicture picture{UI3DModelMgr::NewFunctionPreviewSystem2, 0.4f};
    EffectSlot effectGo{this};
    DeedSlot claiming;
};

// The panel 功能预告, with all functions in the order in which they open. It begins at the first
// one whose reward is waiting.
class FunctionPreviewPanelData : public CustomBehavior {
public:
    void Init(const Value& param) override;  // the level to begin at if no reward is waiting
    void OnRefreshItems(const List<Ref<Misc::SystemOpenAwardState>>& states);
    void OnItemSelect(const Value& param);
    void CloseClick();

    Ref<TextureWidget> title_tex, bg_tex;
    Ref<ScrollView> item_sv;
    Ref<Grid> item_grid;
    Ref<FunctionPreviewItemData> functionPreviewItem_pref;

protected:
    void onCreate() override;
    void onStart() override;

private:
    Map<int32_t, Ref<FunctionPreviewItemData>> funcItemDict;  // by the key of the table
    Map<int32_t, SystemOpenAwardsGetStates> configKey_states_pairs;
    Ref<FunctionPreviewItemData> selectItemData, currentFuncItemData;
    int32_t locateIndex = 0;
    int32_t CanGetIndex = -1;  // the key of the first function whose reward was waiting
};
