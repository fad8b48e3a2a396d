#pragma once

#include "core/custom_behavior.h"
#include "core/time/answer_slot.h"
#include "engine/widgets/label.h"
#include "engine/widgets/list.h"
#include "engine/widgets/scroll.h"
#include "settings/preview/function_picture.h"
#include "settings/preview/function_preview_proxy.h"
#include "ui/kit/effect_slot.h"

// A function with its level and its reward.
class FunctionPreviewItemData : public CustomBehavior {
public:
    // The pet panels choose their rows by the same event.
    static constexpr char selectEvent[] = "PetSystemLogic_CLICK_INFO_ITEM";

    void SetData(const Ref<level_noticeDB>& config, int32_t configKey);
    void SetServerInfo(SystemOpenAwardsGetStates state);  // until then it has no button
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

// All functions in the order in which they open; it shows the first whose reward is waiting.
class FunctionPreviewPanelData : public CustomBehavior {
public:
    void Init(const Value& param) override;  // the level of the function to show otherwise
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
    int32_t CanGetIndex = -1;  // the first key that could be claimed
};
