#pragma once

#include "core/custom_behavior.h"
#include "core/time/answer_slot.h"
#include "engine/widgets/list.h"
#include "social/gifts/flower_rows.h"

namespace FlowerSystem {
struct S_C_GivePlayerInfo;
struct S_C_SendFlowerPanel;
}
namespace engine {
class ScrollView;
}
class PubPowerData;
class UI3DModel;

// The page where the player gives flowers to a recent receiver, a friend or a member of the guild.
class FlowerSystemPanelData : public CustomBehavior {
public:
    // With a Ranking3DDetailData::OpenParam, that player stands first in the list and is chosen.
    void Init(const Value& param) override;

    void RecentClick();
    void FriendClick();
    void UnionClick();
    void WatchClick();
    void FlowerEventClick();

    List<Ref<Sprite>> tabs;  // in the order of TabType
    Ref<ScrollView> infoItem_sv;
    Ref<Grid> infoItem_grid, flowerItem_grid;
    Ref<FlowerMemberItemData> flowerMemberItem_pref;
    Ref<FlowerItemData> flowerItem_pref;
    Ref<Node> infoSelect_go;  // the mark of the chosen player
    Ref<Node> noPlayerInfo_go, nullEvent_go;

    Ref<Node> chosen_go;  // all that tells of the chosen player
    Ref<Label> name_lbl, charm_lbl;
    Ref<Sprite> model_go;
    Ref<Node> power_tf;
    Ref<Label> flowerEvent_lbl;

protected:
    void onCreate() override;
    void onStart() override;

private:
    using Member = Ref<LogicLibrary::FlowerMember>;
    enum TabType : int32_t { RECENT_TYPE_ID = 1, FRIEND_TYPE_ID, UNION_TYPE_ID };

    void askEvents();  // called again whenever somebody has given the player flowers
    void cResInfoPlayer(const ValueMap& details);
    void UpdateGivenEvent(const Ref<FlowerSystem::S_C_SendFlowerPanel>& events);
    void UpdateGivenMemData(const Ref<FlowerSystem::S_C_GivePlayerInfo>& receiver);

    List<Member> membersOf(int32_t tab) const;
    int32_t firstFilledTab() const;
    void chooseTab(int32_t tab);
    void SelectToggleList(int32_t tab);
    void showMembers();
    // Keeps the chosen player. If he has left the list, nobody is chosen. If the list was empty,
    // the first player who comes into it is chosen.
    void refresh();
    void OnMemberItemSelect(const Member& member);

    // flower_giving.cpp: what happens when the player taps a flower.
    void OnFlowerItemSelect(const Ref<flower_systemDB>& flower);
    void askHowMany(const Ref<flower_systemDB>& flower);
    void send(const Ref<flower_systemDB>& flower, const Member& receiver, int64_t count);

    Ref<LogicLibrary::FlowerSystemLogic> logic;
    // The player for whom the window was opened, until his details have come.
    int64_t reqRoleID = 0;
    Map<Text, int64_t> givers;  // the role ids of the players whom the news name
    int32_t currentToggleID = RECENT_TYPE_ID;
    bool hasChosenTab = false;
    Member currentMem;
    Ref<PubPowerData> pubPowerData;
    Ref<UI3DModel> ui3DModel;
    std::array<int64_t, 5> shownFigure{};  // the role id and looks of the figure
    DeedSlot giving;
};
