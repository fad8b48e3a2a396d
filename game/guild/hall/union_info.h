#pragma once

#include "core/custom_behavior.h"
#include "engine/widgets/label.h"
#include "guild/members/union_member_info.h"

class UI3DModel;

// The page about the player's guild: its figures, its notice, and the figure of its leader.
class UnionInfoData : public CustomBehavior {
public:
    void Init(const Value& param) override;
    void OnStart() override;
    void LogClick();
    void InputClick();  // opens the panel for writing the notice
    void HelpClick();
    void DonateClick();
    void StorageClick();
    void CityClick();  // leads to the guild's territory

    Ref<Label> unionName_lbl, rank_lbl, level_lbl, memberNum_lbl, onlineNum_lbl;
    Ref<Label> buildMoney_lbl;    // what has been built on the way to the next level
    Ref<Label> contribution_lbl;  // the player's own contribution
    Ref<Label> notice_lbl;
    Ref<Label> leaderName_lbl, titleName_lbl;
    Ref<Sprite> model_go;
    Ref<UI3DModel> ui3DModel;

protected:
    void onCreate() override;
    void onStart() override;

private:
    using Member = Ref<LogicLibrary::UnionMemberInfo>;

    void GetmUnionInfo();
    void askAnew();  // a new level changes more of the guild
    void GetmUnionMember();
    void ShowModel(const ValueMap& looks);
};
