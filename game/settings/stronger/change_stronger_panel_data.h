#pragma once

#include "engine/widgets/scroll.h"
#include "settings/stronger/change_stronger_logic.h"
#include "settings/stronger/change_stronger_rows.h"

// The guide to more strength: the player's rating, and the ways to raise it, the best first.
class ChangeStrongerPanelData : public CustomBehavior {
public:
    void OnAllData(const Ref<ChangeStronger::S_C_ChangeStrongeData>& values);
    void OnTypeClick(const Ref<ChangeStrongerTypeItemData>& tab);
    void OnArrowClick();
    void FreshPanel();  // the list stays empty until the server has answered
    void CloseClick();

    Ref<Grid> typeItem_grid;
    Ref<TextureWidget> upperRightBg_tex;
    Ref<Label> myPower_lbl, score_lbl, recommendPower_lbl;
    Ref<ScrollView> itemScrollView_sv;
    Ref<Table> table_tb;
    Ref<ChangeStrongerTypeItemData> ChangeStrongerTypeItem_pref;
    Ref<ChangeStrongerItemData> ChangeStrongerItem_pref;

protected:
    void onCreate() override;
    void onStart() override;

private:
    void levelChanged();
    void showRating();
    Ref<ChangeStronger::ChangeStrongerInfo> valueOf(const BecomeStrong_infoDB& way) const;
    float progressOf(const Ref<BecomeStrong_infoDB>& way) const;

    Ref<LogicLibrary::ChangeStrongerLogic> mLogic;
    Ref<ChangeStronger::S_C_ChangeStrongeData> mInfo;
    Ref<ChangeStrongerTypeItemData> curTypeItem;
};
