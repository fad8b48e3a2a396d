#pragma once

#include "dungeons/side_panel/side_panel_logic.h"
#include "messages/FuBenDisplayInfo.h"
#include "tests/kit/playing.h"

// Stands in for every panel that other features bring, and writes down what it is told.
class SidePanelGuest : public Component {
public:
    void Init(const Value& news);
    void InitExp(const Value& news);
    void InitBossTime(const Value& news);
    void InitCamp(const Value& news);
    void UpdateCamp(const Value& news);
    void InitMain(const Value& news);
    void InitLeftItem();
    void SetScoreText(const Value& news);
    void SetWaitingState(bool waits);
    void InitTopScore(const Value& news);
    void InitItem(const Value& news);
    void AddTip(const Value& news);
    void SetStatusData(const Value& news);
    void SetScoreData(const Value& news);
    void SetMonsterData(const Value& news);
    void FreshPanel(const Value& bosses);
    void FreshSingleBossInfo(const Value& boss);
    void FreshCrossServerBossPanel(const Value& bosses, const Map<Text, int64_t>& revivals);
    void ShowNormalMonster(int32_t firstRow);
    void SetLeftParent(const Ref<Node>& parent);
    void ShowLeftQuestion(const Value& news);
    void HandleTalk2(const Value& news);
    void HandleTalk3(const Value& news);
    void UpdateGift(const Value& news);
    void UpdateRightNum(const Value& news);
    void HandleTalk6(const Value& news);
    void HandleTalk8(const Value& news);

    Lines told;
    Ref<Sprite> selectEffect_spr;
};

// A player on the map of an event, where the test speaks for the server.
class SidePanel : public Playing {
protected:
    SidePanel();

    void enter(const Text& map, const Text& special = {});
    FBTipCtrlData& panel() const;
    LogicLibrary::FBTipCtrlLogic& logic() const;
    void describe(const List<Text>& lines) const;

    // Holds the templates of guests back until the test calls bringTemplates().
    void holdTemplates();
    void bringTemplates();
    Lines templatesAsked() const;

private:
    Ref<Calls> asked_;
    Ref<Node> guest_;
};
